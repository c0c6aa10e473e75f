/*
 * Runs the portal in the lobby: it shows whether today's walk is open, counts down to the next day
 * when it is not, and sends off a player who waits in the ring. The trigger methods decide whether
 * to open, to offer a second walk or to turn him away. StartOpen sets a timer; OnUpdate breaks it
 * off when he steps out or gets busy, and starts MoveProcess when it is due. enteredPortal and
 * _openRemainTime together say whether the portal is opening, and the gauge follows them.
 */
#include "game/nodewar/node_war_portal.h"

#include "data/utc_time.h"
#include "engine/content/read_ahead.h"
#include "engine/core/game_time.h"
#include "engine/core/remaining_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/text.h"
#include "engine/ui/widgets/tween_animation.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/indicator_owner.h"
#include "game/battle/field/player_side.h"
#include "game/battle/field/portal_gauge.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/player_actor.h"
#include "game/equip/equip_sell_canvas.h"
#include "game/looks/disable_particle_emission.h"
#include "game/run/player_busy.h"
#include "game/run/told_nearby.h"

// The portal in the lobby. The way through it stands in a file of its own.

namespace {

/// What is left of the day has to be worth the Pearls.
constexpr std::int64_t kLeastTime = 5 * 60 * kSecond;

bool IsStriking() {
    const Ref<PlayerActor>& hero = BattleInstanceManager::instance().playerActor;
    return hero && hero->actionController->mecanimState->IsState(eMecanimState::Attack);
}

/// He stands in the ring, not at its edge, and does nothing else meanwhile.
bool WaitsIn(const Vec3& ring) {
    constexpr float kRadius = 0.9f;
    return !IsPlayerBusy() && !IndicatorOwner::IsPlayerBeyond(ring, kRadius) && !IsStriking();
}

bool IsMenuCovered() {
    const Ref<SceneObject>& menu = CurrentScene::instance().menu;
    return menu && StackCanvas::IsInStack(menu, true);
}

}  // namespace

void NodeWarPortal::Describe(Fields& fields) {
    using N = NodeWarPortal;
    fields.Add<&N::standbyEffectObject, &N::sign, &N::signText, &N::openingEffectObject, &N::canvasGroup,
               &N::fadeTweenAnimation, &N::remainTimeText>();
}

// ---- Once a day

void NodeWarPortal::OnStart() {
    canvasGroup->alpha = 0;
    RefreshRemainTime();
}

// Shows either the countdown or the standby effect, never both. To be called whenever
// nodeWarCleared may have changed, as after a paid second entry or at the end of the countdown.
void NodeWarPortal::RefreshRemainTime() {
    const PlayerData& player = PlayerData::instance();
    if (player.nodeWarCleared)
        _countdown.Start(player.nodeWarResetTime);
    else
        _countdown.Stop();
    remainTimeText->object().SetActive(player.nodeWarCleared);
    standbyEffectObject->SetActive(!player.nodeWarCleared);
    ShowSign();
}

void NodeWarPortal::ShowSign() {
    const PlayerData& player = PlayerData::instance();
    // The sign advertises the level after the last one cleared: after level 7, the rewards of row
    // 8. Past the last row nothing is found, and only the name is left.
    const NodeWarTableData* next = TableDataManager::instance().FindNodeWarTableData(player.nodeWarClearLevel + 1);
    const std::string name = GetString("GameUI_NodeWarMode");
    SetLocalizedText(signText, next ? name + ": " +
                                          GetString("GameUI_NodeWarCatch",
                                                    player.GoldOfToday(next->firstRewardGold + next->repeatRewardGold),
                                                    next->firstRewardDiamond)
                                    : name);
}

void NodeWarPortal::OnUpdate() {
    constexpr float kRest = 6;
    // Held at 6 s as long as he strikes, then counted down. OnTriggerStay does not open before it
    // is 0, so somebody who fights in the ring is not carried off between two blows.
    _restRemainTime = IsStriking() ? kRest : std::max(0.f, _restRemainTime - Time::delta());
    // Comes before the timer is asked, so that stepping out in the last frame still counts.
    // StopOpen clears enteredPortal, and the next line then does nothing.
    if (enteredPortal && _openRemainTime > 0 && !WaitsIn(transform().position())) StopOpen();
    if (enteredPortal && IsDue(_openRemainTime)) Scheduler::Run(MoveProcess(this));
    UpdateGauge();
    if (IsDue(_canvasRemainTime)) fadeTweenAnimation->Restart();
    // An offer that is already up is withdrawn at the same limit below which OfferAgain refuses to
    // make one.
    if (_indicator.IsShown() && _countdown.Remaining() < kLeastTime) HideIndicator();
    // The end of the countdown is only noted. The refresh waits until the player's data says that
    // the new day has begun, or it would start the old countdown again.
    if (_countdown.Update(remainTimeText)) _needRefresh = true;
    if (_needRefresh && !PlayerData::instance().nodeWarCleared) {
        _needRefresh = false;
        RefreshRemainTime();
    }
}

void NodeWarPortal::OnDisabled() {
    // No OnUpdate follows to put the gauge away. UpdateGauge asks activeAndEnabled, so this call
    // gives it back.
    UpdateGauge();
    _indicator.Forget();
}

void NodeWarPortal::HideIndicator() {
    _indicator.Hide();
}

// ---- The player comes

void NodeWarPortal::OnTriggerEnter(Collider& other) {
    _restRemainTime = 0;
    if (!FindPlayerSideActor(other) || DelayedLoadingCanvas::IsShow() || HoldsPlayer::IsAny() || IsMenuCovered())
        return;
    const PlayerData& player = PlayerData::instance();
    // The order of the checks matters: first whether both walks are used up, then the room in the
    // inventory, and only then the offer, so that nobody pays for a walk that a full inventory
    // would hold up.
    if (player.nodeWarCleared && player.nodeWarAgainOpened) {
        ShowPanel();
        return ShowToast("GameUI_NodeWarDone");
    }
    if (TimeSpaceData::instance().IsInventoryVisualMax()) return EquipSellCanvas::MakeRoom();
    if (player.nodeWarCleared) return OfferAgain();
    SceneNews::menuLeft();
    // If he is still at the edge or busy, OnTriggerStay opens later.
    if (WaitsIn(transform().position())) StartOpen();
}

/// What was in the way may be gone by now.
void NodeWarPortal::OnTriggerStay(Collider& other) {
    // enteredPortal keeps the timer from starting over in each frame that he stays.
    if (enteredPortal || _restRemainTime > 0 || !FindPlayerSideActor(other) || !WaitsIn(transform().position())) return;
    // Once the day's walk is done, staying here does nothing, so the offer and its messages come
    // only on entering.
    if (!PlayerData::instance().nodeWarCleared && !TimeSpaceData::instance().IsInventoryVisualMax()) StartOpen();
}

void NodeWarPortal::OnTriggerExit(Collider& other) {
    // Once processing is set, leaving the ring no longer calls anything off.
    if (processing || !FindPlayerSideActor(other)) return;
    if (_indicator.IsShown()) return HideIndicator();
    StopOpen();
}

void NodeWarPortal::ShowPanel() {
    canvasGroup->alpha = 1;
    // OnUpdate starts the fade when these seconds are over.
    _canvasRemainTime = 5;
}

void NodeWarPortal::OfferAgain() {
    ShowPanel();
    if (_countdown.Remaining() < kLeastTime) return ShowToast("GameUI_NodeWarNotEnoughTime");
    _indicator.Show(*this, "NodeWarEnterAgainIndicator");
}

void NodeWarPortal::StartOpen() {
    enteredPortal = true;
    _openRemainTime = PortalOpenTime;
    // Loading starts while he still waits, which shortens the way through. A valid handle is kept,
    // so a second try does not read again.
    if (!_groundAhead.IsValid()) _groundAhead = ReadAhead({"FlatsPlane", "NodeWarGround"});
    // After a broken-off try the object may still be active with only its emission stopped; off
    // and on again plays it from the start.
    openingEffectObject->SetActive(false);
    openingEffectObject->SetActive(true);
}

/// He has left, or has opened something while he stands there.
void NodeWarPortal::StopOpen() {
    enteredPortal = false;
    // Only the emission stops, so particles already in the air can finish.
    if (openingEffectObject->activeSelf()) DisableParticleEmission::DisableEmission(*openingEffectObject);
}

void NodeWarPortal::UpdateGauge() {
    const bool opens = enteredPortal && _openRemainTime > 0 && activeAndEnabled();
    if (opens && !_gauge) {
        const Ref<SceneObject>& prefab = BattleManager::instance().portalGaugePrefab;
        _gauge = UIInstanceManager::instance().GetCachedGauge(prefab)->Get<PortalGauge>();
        _gauge->InitializeGauge(transform().position(), GetString("GameUI_NodeWarLeaving"));
    }
    if (!_gauge) return;
    // Fills as the time runs down: if PortalOpenTime were 2 s, 0.5 s left would give 0.75. It is
    // also set once more on the frame in which the opening ends.
    _gauge->OnChanged(1 - _openRemainTime / PortalOpenTime);
    if (opens) return;
    // The gauge comes from a cache, so it is turned off rather than destroyed. Forgetting it makes
    // the next opening fetch one and place it anew.
    _gauge->object().SetActive(false);
    _gauge = nullptr;
}
