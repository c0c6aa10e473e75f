/*
 * Makes a character the one that the player guides, either as the first of a battle or in place of
 * another. RegisterBattleInstance tells the two apart by standbySwapPlayerActor. In a swap
 * TakeOver carries the state across, the previous object is switched off, and
 * OnChangedMainCharacter then makes the new character the current one. The order matters because
 * battle.playerActor must still hold the previous character until the state has been carried over.
 */
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/flash_canvas.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/drop_in.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/battle/player_actor.h"

// How a character becomes the one that the player guides.

Ref<SceneObject> PlayerActor::Spawn(const Ref<SceneObject>& prefab, bool attached) {
    // An empty prefab gives an empty reference. One that is not attached is placed where the
    // character stands at that moment, without its object being passed along.
    return prefab ? BattleInstanceManager::instance().GetCachedObject(prefab, transform().position(), kNoRotation,
                                                                      attached ? &object() : nullptr)
                  : Ref<SceneObject>();
}

void PlayerActor::RegisterBattleInstance() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    battle.OnInitializePlayerActor(*this);
    if (!battle.standbySwapPlayerActor) {
        // With no swap pending, a character that registers while another is current does not
        // replace it.
        if (!battle.playerActor) OnChangedMainCharacter();
        return;
    }
    // With no previous character, or with the same one, there is nothing to take over or to switch
    // off.
    if (const Ref<PlayerActor> previous = battle.playerActor; previous && previous != this) {
        if (!CurrentScene::IsInLobby()) TakeOver(*previous);
        previous->object().SetActive(false);
    }
    OnChangedMainCharacter();
    battle.standbySwapPlayerActor = false;
    if (BattleManager::Exists()) DropIn(*this, 4, 0, BattleManager::instance().playerSpawnEffectPrefab);
}

// The run goes on with another character: with the level packs, the wounds and the penalty of the one before.
void PlayerActor::TakeOver(PlayerActor& previous) {
    // A node war applies its own level pack, and nothing of the previous character is carried
    // over, not even the wounds.
    if (BattleManager::IsNodeWar()) return BattleManager::instance().ApplyNodeWarLevelPack(*this);
    // Has to be read before OnChangedMainCharacter adds this id to the list; after that no swap
    // would count as the first.
    const bool first = !BattleInstanceManager::instance().IsInBattlePlayerList(actorId);
    LevelPackDataManager::instance().TransferLevelPackList(previous, *this);
    // What changes his health comes first: he has the same share of it.
    if (previous.currentStagePenaltyTableData)
        RefreshStagePenaltyAffector(previous.currentStagePenaltyTableData->stagePenaltyId, false);
    // Shares are handed on, not amounts: 300 of 1000 HP become 600 of 2000.
    actorStatus->SetHpRatio(previous.actorStatus->GetHPRatio());
    actorStatus->SetSpRatio(previous.actorStatus->GetSPRatio());
    if (first) HealByFirstSwap();
}

void PlayerActor::HealByFirstSwap() {
    // Replaces the SP share that TakeOver has just copied, so the first swap to a character starts
    // with full SP. The HP copied there stay as they are and are healed on top.
    actorStatus->SetSpRatio(1);
    HealAffector::Apply(*this, BattleInstanceManager::instance().GetCachedGlobalConstantFloat("SwapHeal") +
                                   actorStatus->GetValue(eActorStatus::SwapHealAddRate));
    if (BattleManager::Exists()) Spawn(BattleManager::instance().healEffectPrefab, true);
    // Saved after the healing, so that the stored shares include it.
    ClientSaveData::instance().hpRatio = actorStatus->GetHPRatio();
    ClientSaveData::instance().spRatio = actorStatus->GetSPRatio();
    Scheduler::Run(ShowScreenHeal(this));
}

Routine PlayerActor::ShowScreenHeal(Ref<PlayerActor> self) {
    FlashCanvas::Flash(0.4f, 1);
    co_await Seconds(0.2f);
    // The character may have been swapped out or destroyed during the wait; then there is no
    // toast.
    if (self && self->object().activeInHierarchy())
        BattleToastCanvas::instance().ShowToast(GetVariedString("AfterSwapUI_Heal"), 2.3f);
}

void PlayerActor::OnChangedMainCharacter() {
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const bool lobby = CurrentScene::IsInLobby();
    if (!lobby) battle.AddBattlePlayer(actorId);
    // Set before the news goes out and the canvases are bound, so whoever asks for the current
    // character from there on gets this one.
    battle.playerActor = this;
    if (CustomFollowCamera::Exists()) CustomFollowCamera::instance().targetTransform = object();
    SceneNews::heroChanged();
    // These scenes bind the canvases themselves, once they are ready.
    const bool bindsItself = NextScene::instance().buildReturnScrollUsedScene ||
                             (CurrentScene::Exists() && CurrentScene::instance().buildTutorialScene);
    if (!lobby && !bindsItself) InitializeCanvas();
    if (StageManager::Exists()) StageManager::instance().PreparePowerSource();
}
