/*
 * Shows how far SP has filled, plays the action on its gesture and lets itself be carried about.
 * OnChangedSP switches the parts of the icon, and their active flags then serve as state: Remind
 * and UpdateAlpha read from them whether it is full and whether it is calling. Pointer events go
 * to the input processor first, whose callbacks end in PlayAction; drags then go either to the
 * icon or to the joystick, depending on _isLifted. Initialize has to run before a gesture can play
 * anything.
 */
#include "game/battle/gauges/skill_slot_icon.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/option_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"

namespace {

constexpr const char* kLastMovedPositionX = "_LastMovedSkillSlotPositionX";
constexpr const char* kLastMovedPositionY = "_LastMovedSkillSlotPositionY";
constexpr const char* kUltimatesUsed = "_UltimatesUsed";
constexpr int kUsesUntilKnown = 3;
constexpr Color kDisableColor{0, 0, 0, 0.65f};
constexpr float kLerpSpeed = 10;

}  // namespace

void SkillSlotIcon::Describe(Fields& fields) {
    using S = SkillSlotIcon;
    fields.Add<&S::powerSourceIconImage, &S::activeAlarmObject, &S::activeSkillOutlineImage, &S::spGaugeObject,
               &S::spGaugeValueImage, &S::blinkObject, &S::tapObject, &S::tapWordObject, &S::tapHandObject,
               &S::firstTapObject, &S::movable, &S::cachingLastMovedPosition, &S::downScale, &S::clickScale,
               &S::clickAnimationDuration, &S::heldScale>();
}

void SkillSlotIcon::OnCreated() {
    // All six gestures are wired, whatever the action wants. PlayAction drops those that are not
    // its own.
    _inputProcessor.tabAction = [this](const Vec2&) { PlayAction(eInputType::Tab); };
    _inputProcessor.doubleTabAction = [this] { PlayAction(eInputType::DoubleTab); };
    _inputProcessor.holdAction = [this] { PlayAction(eInputType::Hold); };
    _inputProcessor.swipeAction = [this] { PlayAction(eInputType::Swipe); };
    _inputProcessor.pressAction = [this] { PlayAction(eInputType::Press); };
    _inputProcessor.releaseAction = [this] { PlayAction(eInputType::Release); };
}

void SkillSlotIcon::OnStart() {
    if (movable && cachingLastMovedPosition) RestorePosition();
}

void SkillSlotIcon::OnDisabled() {
    // A click cut short would otherwise leave _ignoreLerp set and the scale somewhere between, and
    // the icon would come back that way when it is next switched on.
    _click.Kill();
    _ignoreLerp = _isLifted = false;
    _heldSince = -1;
    _targetScale = 1;
    transform().SetLocalScale(Vec3(1));
}

void SkillSlotIcon::Initialize(PlayerActor& playerActor, const ActionInfo& actionInfo) {
    _playerActor = &playerActor;
    _actionInfo = actionInfo;
    // The icon may come from a cache and have served another hero, so what he did is forgotten
    // here.
    _wasUsed = false;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(playerActor.actorId);
    // An actor without a row in the table gets the first sprite of the list.
    powerSourceIconImage->sprite =
        CommonCanvasGroup::instance().powerSourceIconSpriteList.at(row ? row->powerSource : 0);
    // The first fill is no gain of SP and must not blink. Afterwards the flag is down, even if
    // SetIgnoreSpBlink had raised it before.
    _ignoreBlink = true;
    OnChangedSP(playerActor);
    _ignoreBlink = false;
}

void SkillSlotIcon::OnChangedSP(const PlayerActor& playerActor) {
    const float ratio = playerActor.actorStatus->GetSPRatio();
    // The gauge is hidden exactly when SP was full at the last call, so its flag tells the state
    // before this change. It has to be read before SetActive below overwrites it.
    const bool isFull = ratio >= 1, wasFilling = spGaugeObject->activeSelf();
    ClientSaveData& save = ClientSaveData::instance();
    // Compared with the fill still shown from the last call, so it must stay above SetFillAmount.
    // Only a drop is saved: from 1 to 0.2 stores 0.2, while a rise from 0.2 to 0.3 stores nothing.
    if (ratio < spGaugeValueImage->fillAmount() && !save.IsLoadingInProgressGame()) save.spRatio = ratio;
    spGaugeValueImage->SetFillAmount(ratio);
    spGaugeObject->SetActive(!isFull);
    activeAlarmObject->SetActive(isFull);
    activeSkillOutlineImage->SetActive(isFull);
    const bool isLesson = ContentsManager::IsTutorialChapter();
    firstTapObject->SetActive(isLesson && !Settings::Has(kUltimatesUsed));
    if (!isFull) _fullFor = 0;
    // In the tutorial the call follows the gauge directly. Elsewhere this line only takes the call
    // away, and Remind decides when it appears.
    if (!isFull || isLesson) Call(isFull);
    powerSourceIconImage->color = isFull ? Color() : kDisableColor;
    _inputProcessor.SetEnabled(isFull);
    const bool isAllSpent = !wasFilling && ratio <= 0;  // else some of it came back at once
    if (_ignoreBlink || isAllSpent) return;
    // Off and on again, because an object that is already on would not start its effect anew.
    blinkObject->SetActive(false);
    blinkObject->SetActive(true);
}

// ---- Gestures

void SkillSlotIcon::PlayAction(eInputType inputType) {
    // Gestures other than the action's own end here, as do those of a dead hero. Uses are counted
    // further down, once the controller has accepted the action, so a refused tap teaches nothing.
    if (inputType != _actionInfo.inputType || !_playerActor || _playerActor->actorStatus->IsDie()) return;
    if (!_playerActor->actionController->PlayActionByControl(_actionInfo.controllerType, inputType)) return;
    Settings::CountUpTo(kUsesUntilKnown, kUltimatesUsed);
    _wasUsed = true;
    PlayClickAnimation();
}

void SkillSlotIcon::PlayClickAnimation() {
    // Keeps OnUpdate from pulling at the scale while the tweens write it. With the defaults it
    // grows to 1.1 in 0.1 seconds and returns to 1 in another 0.1; only the end of the second half
    // gives the scale back to OnUpdate.
    _ignoreLerp = true;
    _click.Kill();
    _click = Tween::Scale(object(), Vec3(clickScale), clickAnimationDuration / 2).OnDone([this] {
        _click = Tween::Scale(object(), Vec3(1), clickAnimationDuration / 2).OnDone([this] { _ignoreLerp = false; });
    });
}

void SkillSlotIcon::OnPointerDown(const PointerEvent& event) {
    _inputProcessor.OnPointerDown(event);
    _targetScale = downScale;
    _heldSince = Time::unscaledNow();
}

void SkillSlotIcon::OnPointerUp(const PointerEvent& event) {
    _inputProcessor.OnPointerUp(event);
    _targetScale = 1;
    _heldSince = -1;
}

void SkillSlotIcon::OnUpdate() {
    // The order matters: lifting may set a new target scale for the lines below, and Remind
    // switches tapObject, which UpdateAlpha reads in the same frame.
    _inputProcessor.Update();
    LiftWhenHeld();
    Remind();
    UpdateAlpha();
    const float scale = transform().localScale().x;
    if (_ignoreLerp || scale == _targetScale) return;
    const float next = Lerp(scale, _targetScale, Time::delta() * kLerpSpeed);
    // Each step covers just a part of the remaining way, so the last hundredth is jumped; the test
    // above can then find both equal and stop.
    const float shown = std::fabs(next - _targetScale) < 0.01f ? _targetScale : next;
    transform().SetLocalScale({shown, shown, 1});
}

// ---- Whoever has his eyes on the fight

bool SkillSlotIcon::SeemsForgotten() const {
    constexpr float kLowHp = 0.35f, kNotices = 1, kForgets = 6, kGivesUp = 14;
    if (_fullFor < kNotices || !_playerActor || _playerActor->actorStatus->IsDie()) return false;
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    if (battle.GetLiveMonsterList().empty()) return false;
    // With an experienceActor or HP below 0.35 it calls after one second and goes on calling.
    // Otherwise it takes a boss gauge on show, and the call lasts from 6 to 14 seconds after SP
    // became full, then gives up.
    return battle.experienceActor || _playerActor->actorStatus->GetHPRatio() < kLowHp ||
           (_fullFor > kForgets && _fullFor < kGivesUp && BossMonsterGaugeCanvas::IsShow());
}

void SkillSlotIcon::Remind() {
    if (ContentsManager::IsTutorialChapter()) return;
    // Only time spent full is counted; OnChangedSP sets it back to 0 as soon as SP is no longer
    // full.
    if (activeAlarmObject->activeSelf()) _fullFor += Time::delta();
    const bool reminds = SeemsForgotten();
    if (reminds != tapObject->activeSelf()) Call(reminds);
}

/// A ring is enough for whoever has used it a few times. Somebody new is tried out for his ultimate: until it is seen,
/// a hand shows where it is.
void SkillSlotIcon::Call(bool calls) {
    const bool isTried = BattleInstanceManager::instance().experienceActor && !_wasUsed;
    tapWordObject->SetActive(isTried || Settings::GetInt(kUltimatesUsed) < kUsesUntilKnown);
    tapHandObject->SetActive(isTried || ContentsManager::IsTutorialChapter());
    tapObject->SetActive(calls);
}

// ---- What lies behind it

bool SkillSlotIcon::HidesSomething() const {
    constexpr float kBehind = 0.8f, kBody = 0.9f;  // metres around its middle
    const Camera* camera = Camera::main();
    if (!camera || !BattleInstanceManager::Exists()) return false;
    const Ray ray = camera->ScreenPointToRay(Vec2(transform().position()));
    // Follows the ray to the ground at height 0. From a height of 10 with a direction of -0.8
    // downwards, the quotient is -12.5, so the place lies 12.5 along the ray.
    const Vec3 place = ray.origin - ray.direction * (ray.origin.y / ray.direction.y);
    const auto isThere = [&](const Actor* actor) {
        return actor && Length(Flat(actor->transform().position() - place)) < kBehind + kBody;
    };
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const auto& foes = battle.GetLiveMonsterList();
    return isThere(_playerActor.Get()) || WarnedGround::instance().IsNear(place, kBehind) ||
           (CustomFollowCamera::Exists() && CustomFollowCamera::instance().HasToTakeNear(place, kBehind)) ||
           std::any_of(foes.begin(), foes.end(), [&](const auto& foe) { return isThere(foe.Get()); });
}

void SkillSlotIcon::UpdateAlpha() {
    constexpr float kFilling = 0.35f, kReady = 0.6f;
    const bool calls = tapObject->activeSelf(), isReady = activeAlarmObject->activeSelf();
    const bool isBehindCards = LevelUpIndicatorCanvas::IsShow() &&  // in some windows only in part
                               LevelUpIndicatorCanvas::instance().buttonRootObject->activeInHierarchy();
    // Nobody is left to strike, and what he leaves has all of the picture.
    const bool isBossBeaten = BattleManager::IsWon() && StageManager::Exists() && StageManager::instance().bossStage();
    // The first match wins: cards or a beaten boss hide it altogether, a call shows it in full
    // even over a foe, and only then does what lies behind it count. HidesSomething is not asked
    // while it calls.
    const float seen = isBehindCards || isBossBeaten ? 0 : calls || !HidesSomething() ? 1 : isReady ? kReady : kFilling;
    CanvasGroup& group = Need<CanvasGroup>();
    group.alpha = Lerp(group.alpha, seen, std::min(Time::delta() * kLerpSpeed, 1.f));
}

// ---- Its place

/// Longer than a thumb rests there by chance before it steers.
void SkillSlotIcon::LiftWhenHeld() {
    constexpr float kUntilLifted = 1;
    // Unscaled time, so that slowed or halted game time does not lengthen the hold.
    if (_heldSince < 0 || _isLifted || Time::unscaledNow() - _heldSince < kUntilLifted) return;
    _isLifted = movable && OptionManager::instance().lockIcon != 1;
    if (_isLifted) _targetScale = heldScale;
}

void SkillSlotIcon::OnBeginDrag(const PointerEvent& event) {
    _inputProcessor.OnBeginDrag(event);
    // A drag that begins within the first second ends the wait. It goes on steering and cannot
    // turn into carrying halfway.
    _heldSince = -1;
    if (!_isLifted && ScreenJoystick::Exists()) ScreenJoystick::instance().OnBeginDrag(event);
}

void SkillSlotIcon::OnDrag(const PointerEvent& event) {
    _inputProcessor.OnDrag(event);
    if (_isLifted)
        transform().SetPosition(Vec3(event.position, 0));
    else if (ScreenJoystick::Exists())
        ScreenJoystick::instance().OnDrag(event);
}

void SkillSlotIcon::OnEndDrag(const PointerEvent& event) {
    _inputProcessor.OnEndDrag(event);
    // The flag is read and cleared in one step. The joystick was given the beginning of a drag
    // that did not lift the icon, so it has to get the end as well.
    if (!std::exchange(_isLifted, false)) {
        if (ScreenJoystick::Exists()) ScreenJoystick::instance().OnEndDrag(event);
        return;
    }
    LieAtEdge();
    if (!cachingLastMovedPosition) return;
    // Saved after LieAtEdge, so the stored place is the one at the edge and not where the finger
    // let go.
    Settings::Set(kLastMovedPositionX, transform().localPosition().x);
    Settings::Set(kLastMovedPositionY, transform().localPosition().y);
}

void SkillSlotIcon::RestorePosition() {
    // Both coordinates are written together, so asking for one is enough.
    if (!Settings::Has(kLastMovedPositionX)) return;
    transform().SetLocalPosition({Settings::GetFloat(kLastMovedPositionX), Settings::GetFloat(kLastMovedPositionY), 0});
    LieAtEdge();
}

/// In the middle it would lie on the hero. The screen may also have another shape than when it was put there.
void SkillSlotIcon::LieAtEdge() {
    constexpr float kFromEdge = 96, kAboveWayBack = 230, kBelowGauges = 260;  // units to its middle
    const Transform& canvas = object().GetInParents<Canvas>()->transform();
    const Area& whole = canvas.object().Need<Rect>().area();
    Vec3 place = canvas.InverseTransformPoint(transform().position());
    const bool isLeft = place.x < whole.center().x;
    place.x = isLeft ? whole.min.x + kFromEdge : whole.max.x - kFromEdge;
    // In an area from -540 to 540 and -960 to 960, an icon dropped at (-100, -900) goes to (-444,
    // -730). Dropped at (100, -900) it goes to (444, -864), as the right side keeps less room free
    // below.
    place.y = std::clamp(place.y, whole.min.y + (isLeft ? kAboveWayBack : kFromEdge), whole.max.y - kBelowGauges);
    transform().SetPosition(canvas.TransformPoint(place));
}
