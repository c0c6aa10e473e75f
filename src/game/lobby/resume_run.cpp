// How the lobby offers to go on with a run that was cut short.

#include "game/account/client_save_data.h"
#include "game/account/event_manager.h"
#include "game/account/newest_road.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_pack_data_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/start/title_canvas.h"
#include "game/run/gate_pillar.h"

namespace {

/// The frontier goes back into its fog, and the post of the lobby with it.
void ShowPostOfFog() {
    // The post that stands there is hidden before another is placed at the same spawn position, so
    // that two don't show at once.
    if (GatePillar::Exists()) GatePillar::instance().object().SetActive(false);
    StageManager& stage = StageManager::instance();
    BattleInstanceManager::instance().GetCachedObject(stage.gatePillarPrefab, stage.currentGatePillarSpawnPosition,
                                                      kNoRotation);
    stage.ChangeChallengeMode();
}

/// What whoever gives it up loses.
std::string AskToGoOn(ClientSaveData& save) {
    const int gold = int(save.dropGold()), tools = int(save.GetCachedDropItemList().size());
    // Tools come first and bring the gold along, even when it is 0. One tool and several have
    // separate texts. Gold alone is named only above 0, and with nothing to lose the plain
    // question remains.
    if (tools > 0) return GetString(tools > 1 ? "GameUI_ReenterOrTools" : "GameUI_ReenterOrTool", gold, tools);
    return gold > 0 ? GetString("GameUI_ReenterOrGold", gold) : GetString("GameUI_Reenter");
}

// A challenge is cancelled by a request to the server, with ShowPostOfFog handed over as its
// callback. Any other run is ended in the local save.
void CancelClientSaveData(bool needCancelChallengeMode) {
    if (needCancelChallengeMode)
        PlayFabApiManager::instance().RequestCancelChallenge(&ShowPostOfFog);
    else
        ClientSaveData::instance().OnEndGame();
}

}  // namespace

// Leaves at once when no run is saved. A run that has hardly begun, or whose maps aren't known, is
// dropped without asking, and for the rest the player chooses between going on and giving up.
void LobbyCanvas::CheckClientSaveData() {
    ClientSaveData& save = ClientSaveData::instance();
    if (!save.IsCachedInProgressGame()) return;
    const bool needCancelChallengeMode = PlayerData::instance().currentChallengeMode() &&
                                         EventManager::instance().IsCompleteServerEvent(EventManager::chaos);
    // The flag is captured by value because the dialog calls this after the function has returned.
    const auto drop = [needCancelChallengeMode] { CancelClientSaveData(needCancelChallengeMode); };
    // Who has not left the first stage of all has nothing to go on with.
    if (save.chapter() == 0 && save.stage() == 1 && !save.gatePillar()) return drop();
    // This comes before the question, so the player isn't offered a run whose maps can't be found.
    if (!StageDataManager::KnowsMaps(save.GetCachedMapData(), StageManager::instance().GetCurrentMaxStage())) {
        drop();
        return TitleCanvas::FadeIfShown();
    }

    std::string message = AskToGoOn(save);
    // The warning about the challenge is added only when giving up would cancel one and its level
    // is above 0.
    if (needCancelChallengeMode && LevelForChallenge() > 0) message += '\n' + GetString("GameUI_ReenterChallenge");
    YesNoCanvas::instance().ShowCanvas(
        true, GetString("SystemUI_LastWalk"), message, GetString("SystemUI_GoOn"),
        [] {
            TitleCanvas::FadeIfShown();
            ClientSaveData::instance().MoveToInProgressGame();
        },
        [drop] {
            TitleCanvas::FadeIfShown();
            drop();
        },
        true);
    // The button gets words of its own because pressing it drops the run.
    SetLocalizedText(YesNoCanvas::instance().noText, GetString("GameUI_ReenterGiveUp"));
    // Going back leads to the question about leaving, and so doesn't count as giving up the run.
    YesNoCanvas::instance().whenBack = &LobbyCanvas::AskToLeave;
    const std::string levelPacks = save.levelPackData();
    // Loading starts while the question is still open, before the player has answered.
    if (!levelPacks.empty()) LevelPackDataManager::instance().PreloadInProgressLevelPackData(levelPacks);
}
