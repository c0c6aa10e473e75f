#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"

class Text;
class TweenAnimation;

/// Something free, once a day.
class DailyFreeItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<TweenAnimation> iconTweenAnimation;
    Ref<SceneObject> goldIconObject;
    Ref<SceneObject> diaIconObject;
    Ref<SceneObject> energyIconObject;
    Ref<Text> countText;
    Ref<SceneObject> freeText;
    Ref<SceneObject> completeText;
    Ref<SceneObject> alarmRootTransform;
    Ref<SceneObject> tabAlarmRootTransform;  ///< on the way to it

    void RefreshInfo();
    void OnClickButton();
    /// Wherever he asks for it, as long as it waits.
    static void Take(Action taken);

    /// In which amounts of gold and Pearls are written.
    static Color GetGoldTextColor() { return Color::Hex(0xFFDC6A); }
    static Color GetDiaTextColor() { return Color::Hex(0xF5C8E4); }
};
