#pragma once
#include <optional>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/core/ref.h"

class Fields;
class Image;
class TweenAnimation;

/// The red mark on what needs attention. It hangs on an empty object that the button has for it.
class AlarmObject final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> backgroundImage;
    Ref<Image> alarmImage;
    Ref<TweenAnimation> tweenAnimation;
    bool ignoreAutoDisable = false;  ///< comes back with its screen

    static void Show(const Ref<SceneObject>& parent, bool useTweenAnimation = true, bool ignoreAutoDisable = false,
                     bool usePlusSprite = false, bool useBlackColor = false,
                     const std::optional<Color>& backgroundColor = {});
    static void ShowTutorialPlusAlarm(const Ref<SceneObject>& parent);
    /// A small pale dot in place of the mark: its turn comes later, as something else calls first.
    static void SetWaiting(const Ref<SceneObject>& parent, bool waits);
    static void Hide(const Ref<SceneObject>& parent);
    static bool IsShown(const SceneObject& parent);

    void OnDisabled() override;

private:
    void Look(bool waits);

    Color _background{0, 0, 0, 0};  // transparent: there is none
    bool _moves = false;
    bool _waits = false;
};
