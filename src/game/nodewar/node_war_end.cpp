/*
 * Brings a walk to its end, from the moment it is decided to the result on the screen. A victory
 * or a death starts a short countdown; when it is over, the phase and the player's health decide
 * between the two endings. A defeat cancels the run and shows the result at once. A victory is
 * reported first, and the answer starts a routine that leads the player through a portal to a box,
 * after which the result is shown and the account is updated. The reward is rolled when the exit
 * succeeds, because the report must already name the items.
 */
#include "data/drops.h"
#include "data/nodewar_rows.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/core/tween.h"
#include "engine/ui/widgets/button.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/field/node_war_trap.h"
#include "game/battle/gauges/player_gauge_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/looks/utility/tail_animator_updater.h"
#include "game/nodewar/node_war_ground.h"
#include "game/nodewar/node_war_item.h"
#include "game/nodewar/node_war_processor.h"
#include "game/nodewar/node_war_result_canvas.h"
#include "game/shop/random_box_screen_canvas.h"

// How a walk on the Far Flats ends: lost, or won, and then by way of a portal and a box.

namespace {

/// What is still to be shown and booked.
struct Victory {
    const NodeWarTableData* level;
    bool firstClear;
    Ref<DropProcessor> reward;
    std::string itemGrantString;
};

Ref<SceneObject> Place(const Ref<SceneObject>& prefab, const Vec3& position) {
    return BattleInstanceManager::instance().GetCachedObject(prefab, position, kNoRotation);
}

/// To a point, at the usual speed. Answers how long that takes.
float WalkTo(PlayerActor& player, const Vec3& point) {
    // The height is left out, so he stays on his level. The time is length by speed: a way of (-1,
    // 0, 1) is about 1.41 long and takes about 0.35 seconds at a speed of 4.
    const Vec3 way = Flat(point - player.transform().position());
    const float seconds = Length(way) / player.baseCharacterController->speed();
    player.transform().SetForward(way);
    // The tween runs on by itself; the caller has to wait for the returned seconds before it moves
    // the player again.
    Tween::Move(player.object(), player.transform().position() + way, seconds).SetEase(eEase::Linear);
    return seconds;
}

// Brings the local account up to date after the server has answered. The first reward comes once
// per level, the repeat reward with every victory, the first one included.
void OnRecvEndNodeWar(const Victory& victory) {
    const NodeWarTableData& level = *victory.level;
    PlayerData& player = PlayerData::instance();
    CurrencyData& wallet = CurrencyData::instance();
    if (victory.firstClear) {
        // Also opens the next level, since the ground admits levels up to one above this.
        player.nodeWarClearLevel = level.level;
        wallet.dia += level.firstRewardDiamond;
        wallet.gold += player.GoldOfToday(level.firstRewardGold);
    }
    player.nodeWarCurrentLevel = level.level;
    int times = 1;
    // One boost is used up per victory. It multiplies the repeat gold only: with a constant of 3
    // and 100 gold for today, 300 are added, while the first reward stays as it is.
    if (player.nodeWarBoostRemainCount > 0) {
        --player.nodeWarBoostRemainCount;
        times = BattleInstanceManager::instance().GetCachedGlobalConstantInt("NodeWarRepeatBoost");
    }
    wallet.gold += times * player.GoldOfToday(level.repeatRewardGold);
    if (!victory.itemGrantString.empty()) TimeSpaceData::instance().OnRecvGrantEquip(victory.itemGrantString);
}

/// The result compares with what the account was before.
void ShowVictory(const Victory& victory) {
    UIInstanceManager::instance().ShowCanvasAsync("NodeWarResultCanvas", [victory] {
        NodeWarResultCanvas::instance().RefreshInfo(true, victory.level, victory.firstClear, victory.itemGrantString);
        OnRecvEndNodeWar(victory);
    });
}

/// Out through a portal, to the box that waits behind it.
Routine ClearProcess(Ref<PlayerActor> player, Victory victory) {
    // The routine spans several seconds in which the player may vanish, so his reference is tested
    // after each wait before it is used again.
    const Ref<NodeWarGround> ground = NodeWarGround::instance();
    const Ref<SceneObject> portalMoveEffect = BattleManager::instance().portalMoveEffectPrefab;
    constexpr Vec3 kFarAway(100, 0, 0), kBeside(-1, 0, 1), kThroughPortal(20, 0, 0);
    // Stops him where he stands while the portal appears; the controller itself is switched off
    // only just before the tween takes over.
    if (LocalPlayerController* controller = player->Get<LocalPlayerController>()) controller->dontMove = true;
    // Shown once where nobody looks, so that they do not stall later.
    Place(portalMoveEffect, player->transform().position() + kFarAway);
    const Ref<SceneObject> safeArea =
        Place(ground->nodeWarEndSafeAreaPrefab, player->transform().position() + kFarAway);
    co_await NextFrame();
    if (!player) co_return;
    // One step to the side and one ahead, so the portal opens next to the player and not on top of
    // him.
    const Vec3 portal = player->transform().position() + kBeside;
    Place(ground->nodeWarEndPortalEffectPrefab, portal);
    co_await Seconds(1);
    if (!player) co_return;
    // The area placed far away has done its work and goes back to the cache, from which the real
    // one is fetched after the jump.
    safeArea->SetActive(false);
    if (LocalPlayerController* controller = player->Get<LocalPlayerController>()) controller->SetEnabled(false);
    // The tween moves only the object, so the walking animation has to be started by hand, and
    // ended with Idle below.
    player->actionController->PlayActionByActionName("Move");
    co_await Seconds(WalkTo(*player, portal));
    if (!player) co_return;

    // He stands in the portal now, at (-1, 0, 1) from where he began; the jump of 20 along x puts
    // him at (19, 0, 1) from there.
    player->transform().SetPosition(player->transform().position() + kThroughPortal);
    TailAnimatorUpdater::UpdateAnimator(player->object(), 15);
    // Set right after the jump, so that the camera is with him on arrival instead of trailing over
    // the distance.
    CustomFollowCamera::instance().immediatelyUpdate = true;
    const Vec3 arrival = player->transform().position();
    Place(portalMoveEffect, arrival);
    NodeWarItem::DisableAllItem();
    Place(ground->nodeWarEndSafeAreaPrefab, arrival + kBeside);
    co_await Seconds(WalkTo(*player, arrival + kBeside));
    if (!player) co_return;
    player->actionController->PlayActionByActionName("Idle");
    PlayerGaugeCanvas::instance().object().SetActive(false);  // the box stands behind it
    // The callback holds its own copy of the victory, since this routine has ended by the time the
    // box is done. Only then is the account updated.
    RandomBoxScreenCanvas::Reveal(RandomBoxScreenCanvas::NodeWar, victory.reward, [victory] { ShowVictory(victory); });
}

}  // namespace

// ---- It is decided

void NodeWarProcessor::OnSuccessExitArea() {
    // Only the phase of the sacrifices can be won, and the change of phase below makes a second
    // call do nothing.
    if (_phase != eNodeWarPhase::Sacrifice) return;
    ChangePhase(eNodeWarPhase::Success);
    // A copy of the list, so that monsters who die in the loop cannot change what it runs over.
    const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) {
        if (!monster || !monster->countsAsEnemy()) continue;
        monster->actorStatus->SetHpRatio(0);
        monster->DieForNodeWar();
    }
    BattleInstanceManager::instance().FinalizeAllHitObject();
    NodeWarTrap::DisableAllTrap();
    // The wait that begins here also gives the pictures requested by the next call time to load.
    StartEndProcess();
    PrepareDropProcessor();
}

// Leaves the phase alone. UpdateEndProcess looks at his health as well, so a death during the
// countdown after a success still counts as lost.
void NodeWarProcessor::OnDiePlayer(PlayerActor& /*playerActor*/) {
    StartEndProcess();
}

void NodeWarProcessor::StartEndProcess() {
    SceneNews::pausable(false);
    _endProcess = true;
    _endProcessWaitRemainTime = 3;
    _endBegan = Time::now();
}

void NodeWarProcessor::UpdateEndProcess() {
    if (!_endProcess) return;
    HurryEnd();
    if (_endProcessWaitRemainTime > 0) {
        // Stops at zero and leaves the rest to the next update: with 0.01 left and a frame of
        // 0.016 the value becomes 0, and the ending follows one frame later.
        _endProcessWaitRemainTime = std::max(_endProcessWaitRemainTime - Time::delta(), 0.f);
        return;
    }
    // Cleared before the ending starts, so that it starts once.
    _endProcess = false;
    HurryButton::Hurry(false);
    const PlayerActor& player = *BattleInstanceManager::instance().playerActor;
    const bool alive = !player.actorStatus->IsDie();
    if (alive) HitObject::EnableRigidbodyAndCollider(false, nullptr, player.GetCollider());
    if (alive && _phase == eNodeWarPhase::Success)
        SendEndNodeWar();
    else
        ShowFailure();
}

// ---- Lost

void NodeWarProcessor::ShowFailure() const {
    SoundManager::instance().StopBGM(2);
    PlayFabApiManager::instance().RequestCancelNodeWar();
    UIInstanceManager::instance().ShowCanvasAsync(
        "NodeWarResultCanvas", [level = _selectedNodeWarTableData, firstClear = _firstClear] {
            // Level and first clear were copied when the canvas was asked for, so the result does
            // not depend on this processor still being there. No items are granted, hence the
            // empty string.
            NodeWarResultCanvas::instance().RefreshInfo(false, level, firstClear, "");
        });
}

// ---- Won

/// Rolled now, so that the back end can book it; spilled by the box.
void NodeWarProcessor::PrepareDropProcessor() {
    const int level = _selectedNodeWarTableData->level;
    // Read while the boost is still in the account; it is taken off only when the victory is
    // booked.
    const bool boosted = PlayerData::instance().nodeWarBoostRemainCount > 0;
    // Level 10 still passes 0 as the last argument, level 11 passes 3.2.
    _cachedDropProcessor = DropProcessor::DropReward(DropIds::FlatsBox(level, boosted), level > 10 ? 3.2f : 0);
    // Asks for the pictures of the dropped equipment ahead of time. The results are not needed
    // here, and ids without a row in the table are passed over.
    for (const std::string& equipId : DropManager::instance().GetLobbyDropItemInfo())
        if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId))
            AddressableAssetLoadManager::GetAddressableSprite(row->shotAddress);
}

void NodeWarProcessor::SendEndNodeWar() const {
    // The grant string stays empty until the server answers.
    const Victory victory{_selectedNodeWarTableData, _firstClear, _cachedDropProcessor, ""};
    PlayFabApiManager::instance().RequestEndNodeWar(
        true, victory.level->level, DropManager::instance().GetLobbyDropItemInfo(),
        [victory](bool /*clear*/, const std::string& itemGrantString) {
            // What a lambda captures by value is constant in it, so the answer is written into a
            // copy.
            Victory booked = victory;
            booked.itemGrantString = itemGrantString;
            Scheduler::Run(ClearProcess(BattleInstanceManager::instance().playerActor, std::move(booked)));
        });
}
