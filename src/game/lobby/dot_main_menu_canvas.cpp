/*
 * Runs the ring of buttons around the character: it lays them out by what the account has opened,
 * grows and turns them in, and lets them trail behind whoever walks. Switching the object on or
 * off does the setting up and the clearing away, so closing only starts an animation, and its end
 * switches the object off. OnLateUpdate follows the target and starts the opening again when
 * another one is set. Calls for attention are noted in flags and dealt with there, once the menu
 * is free to move.
 */
#include "game/lobby/dot_main_menu_canvas.h"

#include "engine/core/game_time.h"
#include "engine/ui/canvas/canvas_group.h"
#include "game/account/contents_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/environment_setting.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/visit_calls.h"
#include "game/shop/cash_shop_canvas.h"

namespace {

constexpr float AnimationTime = 0.2f;
constexpr float RotateAnimationValue = 90;
constexpr float kAdjustDirectionRatio = 0.2f;
constexpr float kMovingSlerpSpeed = 0.8f;
constexpr float kSlerpSpeed = 1.2f;
constexpr float kStill = 0.001f;  // metres in a frame: whoever stands at a wall trembles a little

// The lobby is dimmed while the menu is the topmost thing.
constexpr float kLightRatio = 0.3f;
constexpr float kSoftly = 3;
constexpr float kAtOnce = 100;

/// What the ring holds, by how much of the game is open.
struct Ring {
    std::vector<DotMainMenuCanvas::eButtonType> buttons;
    float startAngle;
    float radius;
};

// Asks for the latest content first, since each larger ring holds all buttons of the smaller ones.
// The sizes differ as well, and Initialize relies on that to notice a change.
const Ring& CurrentRing() {
    using D = DotMainMenuCanvas;
    // Angles count from straight ahead. Three buttons stand 120 degrees apart, at 60, 180 and 300,
    // in the order of the list.
    static const Ring s_three{{D::Shop, D::Character, D::Mail}, 60, 1.5f};
    static const Ring s_four{{D::Chapter, D::Shop, D::Character, D::Mail}, 0, 1.75f};
    static const Ring s_five{{D::Chapter, D::Shop, D::Character, D::Research, D::Mail}, 0, 2};
    static const Ring s_six{{D::Chapter, D::Balance, D::Shop, D::Character, D::Research, D::Mail}, -30, 2};
    if (ContentsManager::IsKnown(ContentsManager::Balance)) return s_six;
    if (ContentsManager::IsKnown(ContentsManager::Research)) return s_five;
    return ContentsManager::IsOpen(ContentsManager::Chapter) ? s_four : s_three;
}

/// Beside the fence the ring would lie half outside the picture.
void LetCameraPassTheEdge(bool pass) {
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().checkPlaneLeftRightQuad = !pass;
}

}  // namespace

void DotMainMenuCanvas::Describe(Fields& fields) {
    using D = DotMainMenuCanvas;
    fields.Add<&D::scaleAniRootTransform, &D::canvasGroup, &D::ringLineTransform, &D::mainMenuButtonTransformList,
               &D::alarmRootTransformList, &D::OnClickBackButton, &D::OnClickShopButton, &D::OnClickCharacterButton,
               &D::OnClickChapterButton, &D::OnClickResearchButton, &D::OnClickMailButton, &D::OnClickBalanceButton>();
}

// ---- Opening and closing

void DotMainMenuCanvas::OnEnabled() {
    CurrentScene::instance().menu = object();
    StackCanvas::Push(
        object(), true, [] { EnvironmentSetting::SetGlobalLightIntensityRatio(kLightRatio, 0, kAtOnce); },
        [] { EnvironmentSetting::ResetGlobalLightIntensityRatio(kAtOnce); });
    EnvironmentSetting::SetGlobalLightIntensityRatio(kLightRatio, 0, kSoftly);
    LetCameraPassTheEdge(true);
    Initialize();
    RefreshCashShopAlarmObject(false);
    RefreshCharacterAlarmObject(false);
    RefreshResearchAlarmObject(false);
    RefreshMailAlarmObject(false);
    RefreshBalanceAlarmObject(false);
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnToggleMenu(true);
}

void DotMainMenuCanvas::OnDisabled() {
    // When the whole scene goes down, the others called here may be gone already.
    if (Scene::ending()) return;
    CurrentScene::instance().menu = nullptr;
    LetCameraPassTheEdge(false);
    StackCanvas::Pop(object());
    EnvironmentSetting::ResetGlobalLightIntensityRatio(kSoftly);
    // Back to full size, or a menu switched off while hidden would open invisibly.
    HideCanvas(false);
    // Left set, it would make the next opening switch itself off at the end of its animation.
    _reservedHide = false;
    _reserveCharacterPlusAlarm = false;
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnToggleMenu(false);
}

/// Lays the ring out around its target and lets it grow.
void DotMainMenuCanvas::Initialize() {
    // Noted even when there is no target, so that OnLateUpdate sees the difference once one is set
    // and comes back here.
    _prevTargetTransform = targetTransform;
    if (!targetTransform) return;
    // Starts a quarter turn back, so that the turn of 90 degrees ends at 0, where the angles of
    // the ring hold.
    _turned = -RotateAnimationValue;
    // Scale and alpha have to be zero before Animate, which takes its starting values from them.
    scaleAniRootTransform->transform.SetLocalScale(Vec3(0));
    canvasGroup->alpha = 0;
    Animate(1, RotateAnimationValue, AnimationTime, eEase::Linear);

    _targetPrevPosition = targetTransform->transform.position();
    _adjustTargetDirection = Vec3(0);
    _immediatelyUpdate = true;
    if (_listElement.size() != CurrentRing().buttons.size()) FillRing();
}

void DotMainMenuCanvas::FillRing() {
    _listElement.clear();
    const Ring& ring = CurrentRing();
    // Those that stay are not switched off in between: that would take their badges away.
    for (std::size_t type = 0; type < mainMenuButtonTransformList.size(); ++type)
        mainMenuButtonTransformList[type]->SetActive(
            std::find(ring.buttons.begin(), ring.buttons.end(), eButtonType(type)) != ring.buttons.end());
    _radius = ring.radius;
    // A radius of 2 gives scale 1; the ring of three, with 1.5, gets 0.75.
    ringLineTransform->transform.SetLocalScale(Vec3(_radius / 2));
    // Whole degrees are enough: 3, 4, 5 and 6 buttons divide 360 evenly into 120, 90, 72 and 60.
    const int step = 360 / int(ring.buttons.size());
    for (const eButtonType type : ring.buttons) {
        _listElement.push_back(
            {mainMenuButtonTransformList[type], ring.startAngle + float(step * int(_listElement.size()))});
    }
}

void DotMainMenuCanvas::Animate(float scale, float degrees, float seconds, eEase ease) {
    // Both old tweens go first, or two of them would write the same scale, turn and alpha in each
    // frame.
    _scaleTween.Kill();
    _fadeTween.Kill();
    Transform& root = scaleAniRootTransform->transform;
    const float fromScale = root.localScale().x, fromDegrees = _turned;
    // `root` is captured by reference because a plain copy would move a duplicate of the
    // transform. It refers to the scene's own transform, so it outlives this call.
    _scaleTween = Tween::Run(this, seconds, [=, this, &root](float t) {
        root.SetLocalScale(Vec3(Lerp(fromScale, scale, t)));
        _turned = fromDegrees + degrees * t;
        root.SetLocalRotation(AngleAxis(_turned, kUp));
    });
    _scaleTween.SetEase(ease).OnDone([this] {
        // Asked at the end and not at the start: an opening finds the flag down and leaves the
        // menu on, a closing switches it off and so leads to OnDisabled.
        if (_reservedHide) object().SetActive(false);
    });
    _fadeTween = Tween::Run(this, seconds, [this, from = canvasGroup->alpha, scale](float t) {
        canvasGroup->alpha = Lerp(from, scale, t);
    });
    _fadeTween.SetEase(eEase::InQuad);
}

void DotMainMenuCanvas::ToggleShow() {
    if (!object().activeSelf()) {
        object().SetActive(true);
        return SoundManager::instance().PlaySFX("7DotOpen");
    }
    // The scale tells how far the menu is open, and time and turn are cut to match. Closed again
    // at 0.25, it takes 0.05 seconds and turns back 22.5 degrees, from -67.5 to -90. Scale and
    // turn share one curve, so they agree wherever a click reverses them.
    const float shown = scaleAniRootTransform->transform.localScale().x;
    _reservedHide = !_reservedHide;
    if (_reservedHide)
        Animate(0, -RotateAnimationValue * shown, AnimationTime * shown, eEase::OutQuad);
    else
        Animate(1, RotateAnimationValue * (1 - shown), AnimationTime * (1 - shown), eEase::Linear);
    SoundManager::instance().PlaySFX(_reservedHide ? "7DotClose" : "7DotOpen");
}

void DotMainMenuCanvas::OnClickBackButton() {
    // While it is closing, another toggle would open it again.
    if (!_reservedHide) ToggleShow();
}

void DotMainMenuCanvas::HideCanvas(bool hide) {
    // Scaled to nothing instead of switched off, so that OnDisabled does not run and the menu
    // keeps its place in the stack.
    transform().SetLocalScale(Vec3(hide ? 0 : 1));
}

// ---- Following the character

void DotMainMenuCanvas::ForceSetTargetTransform(SceneObject& newTransform) {
    // Both are set together, so OnLateUpdate sees no new target and the opening is not played
    // again.
    targetTransform = _prevTargetTransform = newTransform;
}

void DotMainMenuCanvas::OnLateUpdate() {
    const bool hidden = transform().localScale() == Vec3(0);
    if (!hidden && StackCanvas::IsInStack(object(), true)) return;
    if (!targetTransform) return;
    if (targetTransform != _prevTargetTransform) Initialize();

    const Vec3 position = targetTransform->transform.position();
    // Squares are compared, which saves the root.
    const bool still = SquaredLength(position - _targetPrevPosition) < kStill * kStill;
    _adjustTargetDirection = still ? Vec3(0) : -targetTransform->transform.forward();
    _targetPrevPosition = position;
    if (_immediatelyUpdate || _adjustTargetDirection != _lastAdjustTargetDirection) UpdateTargetPositions();
    transform().SetPosition(position);
    MoveElements();
    // The flag is taken down whether or not a level is for sale. The early returns above leave it
    // up, so the badge waits until the menu moves again.
    if (std::exchange(_reserveCharacterPlusAlarm, false) && IsAnyLevelForSale())
        AlarmObject::Show(alarmRootTransformList[Character], false, false, true);
    if (std::exchange(_alarmsChanged, false)) CallForOneThing();
}

void DotMainMenuCanvas::UpdateTargetPositions() {
    _lastAdjustTargetDirection = _adjustTargetDirection;
    for (Element& element : _listElement) {
        Vec3 direction = AngleAxis(element.angle, kUp) * kForward;
        // Each button is drawn a fifth of the way towards the character's back. Only the direction
        // is bent; the radius is applied afterwards.
        if (_adjustTargetDirection != Vec3(0))
            direction = SlerpVector(direction, _adjustTargetDirection, kAdjustDirectionRatio);
        element.targetPosition = direction * _radius;
    }
}

void DotMainMenuCanvas::MoveElements() {
    const bool growing = scaleAniRootTransform->transform.localScale().x < 1;
    const float speed = _adjustTargetDirection == Vec3(0) ? kSlerpSpeed : kMovingSlerpSpeed;
    for (Element& element : _listElement) {
        Transform& button = element.transform->transform;
        // Undoes the turn of the root in the world, so the icons stay upright while their places
        // swing round.
        button.SetRotation(kNoRotation);
        // The first frame puts the buttons in place even while the ring grows. After that they
        // slide only at full scale, so the slide does not mix with opening or closing.
        if (_immediatelyUpdate)
            button.SetLocalPosition(element.targetPosition);
        else if (!growing)
            button.SetLocalPosition(SlerpVector(button.localPosition(), element.targetPosition, Time::delta() * speed));
    }
    _immediatelyUpdate = false;
}

// ---- What it opens

void DotMainMenuCanvas::Open(const char* screen, Action there) {
    // A button touched while the ring is closing does nothing.
    if (_reservedHide) return;
    if (LobbyCanvas::Exists() && LobbyCanvas::instance().isMenuCalling()) VisitCalls::instance().OnFollowed();
    _alarmsChanged = true;  // the rest may wait now
    UIInstanceManager::instance().ShowCanvasAsync(screen, std::move(there));
}

void DotMainMenuCanvas::OnClickShopButton() {
    Open("CashShopCanvas", &CashShopCanvas::TakeGiftIfShown);
}
