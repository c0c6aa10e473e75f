/*
 * Moves the player between the lobby and the Loft and keeps the badge on the stair up to date. A
 * visitor in the trigger starts MoveProcess, which switches the room on or off behind a fade, or
 * creates it on the first visit. One portal is the instance, and its processing flag and badge
 * serve for all; the button's way home goes without the routine and waits for no fade.
 */
#include "game/equip/loft/time_space_portal.h"

#include "engine/core/remaining_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/scene_news.h"
#include "game/battle/field/indicator_owner.h"
#include "game/equip/leader_score.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/equip/loft/time_space_ground.h"

namespace {

constexpr Vec3 kRootOffsetPosition{0, 0, -75};
constexpr float kAlarmDelay = 1;

}  // namespace

void TimeSpacePortal::Describe(Fields& fields) {
    fields.Add<&TimeSpacePortal::worldCanvas, &TimeSpacePortal::alarmRootTransform>();
}

void TimeSpacePortal::OnCreated() {
    if (!s_instance) s_instance = this;
}

void TimeSpacePortal::OnEnabled() {
    // The first enabling comes before OnStart and is left to it, as OnStart sets no delay while an
    // OpenTimeSpacePortal exists.
    if (_started && s_instance == this) _autoRefreshAlarmRemainTime = kAlarmDelay;
}

void TimeSpacePortal::OnStart() {
    _started = true;
    if (!OpenTimeSpacePortal::Exists()) _autoRefreshAlarmRemainTime = kAlarmDelay;
}

void TimeSpacePortal::OnUpdate() {
    if (IsDue(_autoRefreshAlarmRemainTime)) RefreshAlarmObject();
}

void TimeSpacePortal::RefreshAlarmObject() {
    if (s_instance != this) return;
    const TimeSpaceData& tools = TimeSpaceData::instance();  // whatever is no better waits without a call
    const bool calls = (tools.grantNewEquip && IsBestWorthATap()) || tools.IsInventoryNearlyMax();
    if (!calls) return AlarmObject::Hide(alarmRootTransform);
    worldCanvas->SetActive(true);
    AlarmObject::Show(alarmRootTransform);
}

// ---- There and back

void TimeSpacePortal::OnTriggerEnter(Collider& other) {
    if (!HoldsPlayer::IsAny() && IndicatorOwner::IsVisitor(other)) Scheduler::Run(MoveProcess());
}

/// Where it leads is settled at its start, whatever the player presses meanwhile.
Routine TimeSpacePortal::MoveProcess() {
    // Held through all waits, as s_instance may be another one or gone by the end. Hence the check
    // before the flag is cleared.
    const Ref<TimeSpacePortal> portal = s_instance;
    const bool enter = !TimeSpaceGround::IsShown();
    portal->processing = true;
    AsyncOperationGameObjectResult ground;
    // Loading starts before the fade, so that both run at the same time and the dark lasts only
    // for what is left.
    if (!TimeSpaceGround::Exists()) ground = AddressableAssetLoadManager::GetAddressableGameObject("TimeSpaceGround");
    co_await Seconds(0.1f);
    FadeCanvas::instance().FadeOut(0.2f, 0.7f);
    co_await Seconds(0.2f);
    co_await ground;
    // Asked again after the waits. A new room needs no SetActive, as a missing one was not shown
    // and the way could only lead in.
    if (TimeSpaceGround::Exists())
        TimeSpaceGround::instance().object().SetActive(enter);
    else if (!ground.Failed())
        Instantiate(ground.Result(), kRootOffsetPosition, kNoRotation);
    // Tells what is really shown and not what was wanted: if loading failed, this is false.
    SceneNews::loftEntered(TimeSpaceGround::IsShown());
    FadeCanvas::instance().FadeIn(0.4f);
    if (portal) portal->processing = false;
}

void TimeSpacePortal::HomeProcessByCanvas() {
    // While MoveProcess is on its way the button does nothing, or both would switch the room.
    if (!TimeSpaceGround::IsShown() || (Exists() && instance().processing)) return;
    TimeSpaceGround::instance().object().SetActive(false);
    SceneNews::loftEntered(false);
    FadeCanvas::instance().FadeInOnly(0.5f, 0.9f);
}
