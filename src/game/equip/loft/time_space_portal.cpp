#include "game/equip/loft/time_space_portal.h"

#include "engine/core/game_time.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/dialogs/common_canvas_group.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/battle/field/indicator_owner.h"
#include "game/equip/loft/open_time_space_portal.h"
#include "game/equip/loft/time_space_ground.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/nodewar/node_war_portal.h"
#include "game/run/gate_pillar.h"
#include "game/shop/random_box_screen_canvas.h"

namespace {

constexpr Vec3 kRootOffsetPosition{0, 0, -75};
constexpr float kAlarmDelay = 1;
constexpr float kRetryDelay = 0.1f;

/// Something else leads the player away, or a box is being opened.
bool IsSomebodyBusy() {
    return (GatePillar::Exists() && GatePillar::instance().processing()) ||
           (NodeWarPortal::Exists() && NodeWarPortal::instance().processing) || RandomBoxScreenCanvas::IsShown();
}

}  // namespace

void TimeSpacePortal::Describe(Fields& fields) {
    fields.Add<&TimeSpacePortal::worldCanvas, &TimeSpacePortal::alarmRootTransform>();
}

void TimeSpacePortal::OnCreated() {
    if (!s_instance) s_instance = this;
}

void TimeSpacePortal::OnEnabled() {
    if (_started && s_instance == this) _autoRefreshAlarmRemainTime = kAlarmDelay;
}

void TimeSpacePortal::OnStart() {
    _started = true;
    if (!OpenTimeSpacePortal::Exists()) _autoRefreshAlarmRemainTime = kAlarmDelay;
}

void TimeSpacePortal::OnUpdate() {
    if (_autoRefreshAlarmRemainTime <= 0) return;
    _autoRefreshAlarmRemainTime -= Time::delta();
    if (_autoRefreshAlarmRemainTime > 0) return;
    if (CommonCanvasGroup::Exists())
        RefreshAlarmObject();
    else
        _autoRefreshAlarmRemainTime += kRetryDelay;
}

void TimeSpacePortal::RefreshAlarmObject() {
    if (s_instance != this) return;
    if (!TimeSpaceData::instance().grantNewEquip) return AlarmObject::Hide(alarmRootTransform);
    worldCanvas->SetActive(true);
    AlarmObject::Show(alarmRootTransform);
}

// ---- There and back

void TimeSpacePortal::OnTriggerEnter(Collider& other) {
    if (!s_instance->processing && IndicatorOwner::IsVisitor(other) && !IsSomebodyBusy()) Scheduler::Run(MoveProcess());
}

/// Where it leads is settled at its start, whatever the player presses meanwhile.
Routine TimeSpacePortal::MoveProcess() {
    const Ref<TimeSpacePortal> portal = s_instance;
    const bool enter = !TimeSpaceGround::IsShown();
    portal->processing = true;
    AsyncOperationGameObjectResult ground;
    if (!TimeSpaceGround::Exists())
        ground = AddressableAssetLoadManager::GetAddressableGameObject("TimeSpaceGround", "Map");
    co_await Seconds(0.1f);
    FadeCanvas::instance().FadeOut(0.2f, 0.7f);
    co_await Seconds(0.2f);
    if (TitleCanvas::Exists()) TitleCanvas::instance().object().SetActive(false);
    co_await ground;
    if (TimeSpaceGround::Exists())
        TimeSpaceGround::instance().object().SetActive(enter);
    else if (!ground.Failed())
        Instantiate(ground.Result(), kRootOffsetPosition, kNoRotation);
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterTimeSpace(TimeSpaceGround::IsShown());
    FadeCanvas::instance().FadeIn(0.4f);
    if (portal) portal->processing = false;
}

void TimeSpacePortal::HomeProcessByCanvas() {
    if (!TimeSpaceGround::IsShown() || (Exists() && instance().processing)) return;
    TimeSpaceGround::instance().object().SetActive(false);
    if (LobbyCanvas::Exists()) LobbyCanvas::instance().OnEnterTimeSpace(false);
    FadeCanvas::instance().FadeInOnly(0.5f, 0.9f);
}
