/*
 * Puts a badge on a holder object and changes, shrinks or hides it there. Show takes a badge from
 * UIInstanceManager, fills in its options and has Look draw it. The holder's first child is taken
 * to be its badge, and the other calls find it by that alone, so a holder should have nothing else
 * in that place.
 */
#include "game/basics/dialogs/alarm_object.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/screens/ui_instance_manager.h"

namespace {

constexpr Color kGrowth = Color::Hex(0x2F86F0);  // red calls, blue grows
constexpr Color kLater = Color::Hex(0xC9D4FF);
constexpr float kSmall = 0.4f;

}  // namespace

void AlarmObject::Describe(Fields& fields) {
    fields.Add<&AlarmObject::backgroundImage, &AlarmObject::alarmImage, &AlarmObject::tweenAnimation>();
}

void AlarmObject::Show(const Ref<SceneObject>& parent, bool useTweenAnimation, bool ignoreAutoDisable,
                       bool usePlusSprite, bool useBlackColor, const std::optional<Color>& backgroundColor) {
    // A badge that is already up keeps its options. To change them, hide it first.
    if (IsShown(*parent)) return;
    const Ref<AlarmObject> alarm = UIInstanceManager::instance().GetCachedAlarmObject(parent);
    alarm->ignoreAutoDisable = ignoreAutoDisable;
    alarm->alarmImage->sprite = CommonCanvasGroup::instance().alarmObjectSpriteList[usePlusSprite ? 1 : 0];
    alarm->alarmImage->color = useBlackColor ? Color{0, 0, 0} : Color{1, 1, 1};
    // A colour that is passed in wins; otherwise a plus gets blue and a plain mark gets none.
    alarm->_background = backgroundColor.value_or(usePlusSprite ? kGrowth : Color{0, 0, 0, 0});
    alarm->_moves = useTweenAnimation;
    // After the colour and the motion have been set, since Look reads both.
    alarm->Look(false);
    // IsShown, Hide and SetWaiting look at the first child only.
    alarm->object().SetAsFirstSibling();
}

void AlarmObject::ShowTutorialPlusAlarm(const Ref<SceneObject>& parent) {
    if (IsShown(*parent)) return;
    const Ref<AlarmObject> alarm = UIInstanceManager::instance().GetCachedTutorialPlusAlarmObject(parent);
    alarm->ignoreAutoDisable = false;
    alarm->object().SetAsFirstSibling();
}

void AlarmObject::SetWaiting(const Ref<SceneObject>& parent, bool waits) {
    if (!IsShown(*parent)) return;
    AlarmObject& alarm = parent->children().front()->Need<AlarmObject>();
    // Skipped when nothing changes, as Look would start the motion over.
    if (alarm._waits != waits) alarm.Look(waits);
}

void AlarmObject::Look(bool waits) {
    _waits = waits;
    // A waiting badge holds still; one that moves starts from the beginning when its turn comes.
    _moves && !waits ? tweenAnimation->Restart() : tweenAnimation->Rewind();
    Need<Image>().color.a = waits ? 0 : 1;
    alarmImage->object().SetActive(!waits);
    // The pale dot is this background at 0.4 of its size, so it is needed while waiting even if
    // the mark has none.
    backgroundImage->object().SetActive(waits || _background.a > 0);
    backgroundImage->color = waits ? kLater : _background;
    backgroundImage->transform().SetLocalScale(Vec3(waits ? kSmall : 1));
}

/// The badge on a holder is its first child.
bool AlarmObject::IsShown(const SceneObject& parent) {
    return !parent.children().empty() && parent.children().front()->activeSelf();
}

void AlarmObject::Hide(const Ref<SceneObject>& parent) {
    if (IsShown(*parent)) parent->children().front()->SetActive(false);
}

void AlarmObject::OnDisabled() {
    // Switches itself off along with its screen, so it does not come back until somebody calls
    // Show again.
    if (!ignoreAutoDisable) object().SetActive(false);
}
