#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/equip/running_number.h"

class Text;

/// How much attack the best tools have brought to whoever leads.
class AutoEquipResultCanvas final : public SceneInstance<AutoEquipResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> textRootObject;
    Ref<Text> diffValueText;       // while it counts
    Ref<Text> scaleDiffValueText;  // at the end
    Ref<Text> fallText;            // what comes of it in the next fights

    void ShowInfo(int gain, const std::string& fall);
    /// The window has opened.
    void OnCompleteScaleAnimation();

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    int _targetValue = 1;
    float _rest = 0;  // until the window closes by itself
    RunningNumber _value;
};
