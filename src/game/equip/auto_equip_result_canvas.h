#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/equip/running_number.h"

class Text;

/// What whoever leads has just gained on the spot: by the best tools, a level, a page.
class AutoEquipResultCanvas final : public SceneInstance<AutoEquipResultCanvas> {
public:
    static void Describe(Fields& fields);

    struct Gain {
        std::string title;
        const char* statId = "HeroUI_Attack";
        int percent = 0;
        std::string use;  ///< what comes of it in the next fights
    };

    Ref<Text> titleText;
    Ref<Text> statText;
    Ref<SceneObject> textRootObject;
    Ref<Text> diffValueText;       // while it counts
    Ref<Text> scaleDiffValueText;  // at the end
    Ref<Text> fallText;

    /// As soon as no other note is read.
    static void Tell(Gain gain);
    /// The window has opened.
    void OnCompleteScaleAnimation();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    static Routine TellAfterOthers(Gain gain);
    void ShowInfo(const Gain& gain);

    int _targetValue = 1;
    float _roomBelow = 0;  // the numbers, for words
    float _rest = 0;       // until the window closes by itself
    RunningNumber _value;
};
