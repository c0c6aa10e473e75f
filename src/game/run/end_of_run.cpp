#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/button.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/waiting_network_canvas.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/scene_news.h"
#include "game/basics/sound/sound_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/widgets/hurry_button.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/lamp_out_canvas.h"
#include "game/battle/growth_lately.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/screen_joystick.h"
#include "game/drops/drop_manager.h"
#include "game/run/battle_mode_processor_base.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/result/unread_victory.h"
#include "game/run/run_outcome.h"

// How a run ends: won, lost, or pulled back to the last well.

namespace {

/// The result shows them while they are still on their way into the inventory.
void LoadIcons(const std::vector<std::string>& equipIds) {
    for (const std::string& equipId : equipIds)
        if (const EquipTableData* row = TableDataManager::instance().FindEquipTableData(equipId))
            AddressableAssetLoadManager::GetAddressableSprite(row->shotAddress);
}

void DisablePause() {
    SceneNews::pausable(false);
}

}  // namespace

void BattleModeProcessorBase::OnDiePlayer(PlayerActor& playerActor) {
    if (!_mapLoaded) return;  // a fight that is no run
    const StageManager& stage = StageManager::instance();
    if (!stage.IsUsableReturnScroll() || !stage.IsSavedReturnScrollPoint()) {
        LampOutCanvas::Show();
        return StartEndProcess(2);
    }
    DisablePause();
    _endProcess = false;  // he may fall after his victory
    RememberHurtBoss();
    PrepareReturnScroll(playerActor);
}

void BattleModeProcessorBase::StartEndProcess(float wait) {
    DisablePause();
    LevelUpIndicatorCanvas::Show(false, 0, 0, 0);
    _endProcess = true;
    _endProcessWaitRemainTime = wait;
    _endBegan = Time::now();
}

/// Whoever has seen how it ended and taps wants to know what it has brought.
void BattleModeProcessorBase::HurryEnd() const {
    constexpr double kSeen = 0.8;
    const bool isTapped = ScreenJoystick::Exists() && ScreenJoystick::instance().CheckInput(eInputType::Tab);
    if (isTapped && Time::now() > _endBegan + kSeen) HurryButton::Hurry(true);
}

void BattleModeProcessorBase::UpdateEndProcess() {
    if (!_endProcess) return;
    HurryEnd();
    if (_endProcessWaitRemainTime > 0) {
        _endProcessWaitRemainTime -= Time::delta() / Time::pace();  // a boss falls slowly enough
        return;
    }
    if (DropManager::instance().IsExistAcquirableDropObject()) {
        HurryButton::Hurry(true);  // a tool that lies far off would hold up everybody for seconds
        _endProcessWaitRemainTime = 0.333f;
        return;
    }
    _endProcess = false;
    HurryButton::Hurry(false);
    if (PlayerData::instance().clientOnly)
        BattleResultCanvas::instance().object().SetActive(true);
    else
        SendEndGame();
}

void BattleModeProcessorBase::SendEndGame() {
    const StageManager& stage = StageManager::instance();
    const DropManager& drops = DropManager::instance();
    const PlayerActor* player = BattleInstanceManager::instance().playerActor.Get();
    const bool alive = player && !player->actorStatus->IsDie();
    if (alive) HitObject::EnableRigidbodyAndCollider(false, nullptr, player->GetCollider());
    LoadIcons(drops.GetStackedDropEquipList());
    SoundManager::instance().StopBGM(3);
    PlayFabApiManager::instance().RequestEndGame(
        alive && stage.playStage == stage.GetCurrentMaxStage(), PlayerData::instance().currentChaosMode(),
        stage.playChapter, stage.playStage - 1, drops.GetStackedDropGold(), drops.GetStackedDropSeal(),
        drops.GetStackedDropEquipList(),
        [](bool clear, const std::string& newCharacterId, const std::string& itemGrantString) {
            // The result compares with what the account was before.
            BattleResultCanvas::instance().RefreshChapterInfo(itemGrantString);
            const RunOutcome run{clear,
                                 StageManager::instance().playStage - 1,
                                 DropManager::instance().GetStackedDropGold(),
                                 DropManager::instance().GetStackedDropSeal(),
                                 newCharacterId,
                                 itemGrantString};
            UnreadVictory::Keep(StageManager::instance().playChapter, run);
            run.Apply();
        });
}

// ---- The lifeline

/// It is spent for what was won so far, and a boss's wounds are most of that. But he has caught his breath too: whoever
/// comes back whole has to win. The first boss is whole again: he falls to who has learnt to step aside.
void BattleModeProcessorBase::RememberHurtBoss() {
    constexpr float kRested = 0.25f;
    ClientSaveData& save = ClientSaveData::instance();
    if (ContentsManager::IsTutorialChapter()) {
        save.hurtBossStage = 0;
        return;
    }
    const float left = BossMonsterGaugeCanvas::GetHpRatio();
    if (left == 1) return;
    save.hurtBossStage = StageManager::instance().playStage;
    save.hurtBossHpRatio = std::max(left, kRested);
    save.hurtBossHits = HitsHere::instance().Count();
}

void BattleModeProcessorBase::HurtBossAgain() {
    const float left = ClientSaveData::instance().hurtBossHpRatio();
    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList()) {
        if (!monster->bossMonster) continue;
        monster->GoOnTired();
        ActorStatus& status = *monster->actorStatus;
        status.AddHP(std::min(left * status.GetValue(eActorStatus::MaxHp) - status.GetHP(), 0.f));
    }
}

/// The fight stands still until the player is back at the well. If the line does not hold, the run ends as it would
/// have.
void BattleModeProcessorBase::PrepareReturnScroll(PlayerActor& playerActor) {
    Time::SetScale(0);
    WaitingNetworkCanvas::Show(true);
    StageManager::instance().PrepareReturnScroll();
    const auto giveUp = [player = Ref<PlayerActor>(playerActor)] {
        WaitingNetworkCanvas::Show(false);
        Time::SetScale(1);
        if (!player || !BattleManager::Exists()) return;
        StageManager::instance().returnScrollUsed = true;
        BattleManager::instance().OnDiePlayer(*player);
    };
    PlayFabApiManager::instance().RequestNetwork([giveUp] {
        PlayFabApiManager::instance().RequestUseReturnScroll(
            [] { StageManager::instance().ReturnLastPowerSourcePoint(); }, giveUp);
    });
}
