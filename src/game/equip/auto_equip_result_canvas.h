#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/equip/running_number.h"

class Text;

/// How much attack the best tools have brought.
class AutoEquipResultCanvas final : public SceneInstance<AutoEquipResultCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<SceneObject> textRootObject;
    Ref<Text> diffValueText;       // while it counts
    Ref<Text> scaleDiffValueText;  // at the end

    /// The sums of the main values of what was worn, and of what is.
    void ShowInfo(float sumPrevValue, float sumNextValue);
    /// The window has opened.
    void OnCompleteScaleAnimation();

    void OnUpdate() override;
    void OnDisabled() override;

private:
    int _targetValue = 1;
    const char* _format = "";
    float _rest = 0;  // until the window closes by itself
    RunningNumber _value;
};
