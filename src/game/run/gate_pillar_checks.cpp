#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/spending.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fullscreen_yes_no_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/player_busy.h"
#include "game/run/swap_canvas.h"

// Whom the post lets through.

namespace {

/// A penalty of the first stage may strike the character's element. Which one it will be is drawn there.
bool IsPenaltyAhead() {
    const StageTableData* stage = StageDataManager::instance().nextStageTableData;
    if (!stage || stage->stagePenaltyId.empty()) return false;
    const int drawn = Random::global().Below(0, int(stage->stagePenaltyId.size()));
    const StagePenaltyTableData* penalty =
        TableDataManager::instance().FindStagePenaltyTableData(stage->stagePenaltyId[std::size_t(drawn)]);
    return penalty &&
           PlayerActor::IsPenaltyForPowerSource(*penalty, BattleInstanceManager::instance().playerActor->actorId);
}

bool Contains(const std::vector<std::string>& list, const std::string& text) {
    return std::find(list.begin(), list.end(), text) != list.end();
}

}  // namespace

bool GatePillar::CheckNextMap() {
    if (IsPlayerBusy()) return false;
    return CurrentScene::IsInLobby() ? CheckLobby() : CheckStageSwap();
}

bool GatePillar::CheckLobby() {
    const auto refuse = [](const char* stringId) {
        ShowToast(stringId);
        return false;
    };
    if (PlayerData::instance().lobbyDownloadState) return refuse("GameUI_PossibleAfterDownload");
    if (IsMaxPurify()) {
        UIInstanceManager::instance().ShowCanvasAsync("FullChaosSelectCanvas");
        return false;
    }
    if (TimeSpaceData::instance().IsInventoryVisualMax()) return refuse("GameUI_ManageInventory");
    return CheckEnergy() && CheckPowerLevel();
}

int GatePillar::RequiredEnergy() {
    return BattleInstanceManager::instance().GetCachedGlobalConstantInt("RequiredEnergyToPlay");
}

bool GatePillar::CheckEnergy() {
    if (PlayerData::instance().clientOnly || ContentsManager::IsTutorialChapter() ||
        CurrencyData::instance().energy >= RequiredEnergy())
        return true;
    ShowRefillEnergyCanvas();
    return false;
}

bool GatePillar::CheckPowerLevel() {
    const PlayerData& player = PlayerData::instance();
    const int chapter = StageManager::instance().playChapter;
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    const CharacterDataPtr main = player.GetCharacterData(player.mainCharacterId);
    if (s_suggestedChapter == chapter || !player.swappable() || !row || !main ||
        !ContentsManager::IsOpen(ContentsManager::Chapter))
        return true;
    const char* message = nullptr;
    if (main->powerLevel > row->suggestedMaxPowerLevel)
        message = "GameUI_EnterTooPowerfulDesc";
    else if (main->powerLevel < row->suggestedPowerLevel)
        message = "GameUI_EnterInfoDesc";
    else if (!player.currentChaosMode() && IsPenaltyAhead())
        message = "GameUI_EnterPenaltyDesc";
    if (!message) return true;
    Advise(GetString(message), {}, [chapter] { s_suggestedChapter = chapter; });
    return false;
}

bool GatePillar::CheckSuggestedActor(const std::vector<std::string>& suggestedActorIdList, const std::string& actorId) {
    return Contains(suggestedActorIdList, actorId);
}

std::vector<std::string> GatePillar::SuggestedCompanions(const std::vector<std::string>& suggestedActorIdList) {
    std::vector<std::string> companions = suggestedActorIdList;
    std::erase_if(companions, [](const std::string& actorId) {
        return actorId == BattleInstanceManager::instance().playerActor->actorId ||
               !PlayerData::instance().ContainsActor(actorId);
    });
    const auto level = [](const std::string& actorId) {
        return PlayerData::instance().GetCharacterData(actorId)->powerLevel;
    };
    std::ranges::stable_sort(companions, std::ranges::greater(), level);
    return companions;
}

/// Before a boss somebody else may do better.
bool GatePillar::CheckStageSwap() {
    const StageManager& stage = StageManager::instance();
    const MapTableData* next = stage.nextMapTableData;
    if (_checkedStageSwapSuggest || !stage.currentStageTableData->swap || !PlayerData::instance().swappable() ||
        !next || next->bossName.empty() ||
        CheckSuggestedActor(next->suggestedActorId, BattleInstanceManager::instance().playerActor->actorId) ||
        !HasSuggestedActor(next->suggestedActorId))
        return true;
    const std::vector<std::string> companions = SuggestedCompanions(next->suggestedActorId);
    std::string names;
    for (const std::string& actorId : companions)
        names += (names.empty() ? "" : ", ") + CharacterData::GetLowNameByActorId(actorId);
    Advise(GetString("GameUI_EnterRecommendDesc", GetString(next->nameId), GetString(next->descriptionId, names)),
           companions, [this] { _checkedStageSwapSuggest = true; });
    return false;
}

/// Once: whatever the player answers, the next strike counts. Who says yes finds the best companion chosen.
void GatePillar::Advise(const std::string& message, const std::vector<std::string>& companions, Action answered) {
    ResetFlag();
    answered = Bind(std::move(answered));
    FullscreenYesNoCanvas& question = FullscreenYesNoCanvas::instance();
    question.ShowCanvas(
        true, GetString("GameUI_EnterInfo"), message,
        [answered, best = companions.empty() ? "" : companions.front()] {
            answered();
            FullscreenYesNoCanvas::instance().ShowCanvas(false);
            UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", [best] {
                if (!best.empty()) SwapCanvas::instance().OnClickListItem(best);
            });
        },
        answered);
    question.ShowFaces(companions);
}

void GatePillar::ShowRefillEnergyCanvas() {
    ResetFlag();
    UIInstanceManager::instance().ShowCanvasAsync(
        "ConfirmSpendCanvas", Bind([] {
            const int price = BattleInstanceManager::instance().GetCachedGlobalConstantInt("RefillEnergyDiamond");
            const int energy = RequiredEnergy();
            ConfirmSpendCanvas::instance().ShowCanvas(
                true, GetString("SystemUI_Info"), GetString("GameUI_RefillEnergy", energy, energy),
                CurrencyData::Diamond, price, true, [=] {
                    if (!CheckCurrency(CurrencyData::Diamond, price)) return;
                    PlayFabApiManager::instance().RequestRefillEnergy(price, energy, [] {
                        CurrencySmallInfoCanvas::RefreshInfo();
                        ConfirmSpendCanvas::instance().ShowCanvas(false);
                    });
                });
        }));
}
