// What stands above the characters: what comes next, and what to think of before it.

#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/addressable_asset_load_manager.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/run/gate_pillar.h"
#include "game/run/swap_canvas.h"

namespace {

constexpr float kTooltipWidth = 400;
constexpr Vec2 kBelowButton{0, -35};
constexpr float kBesideBoss = 204, kAcross = 56;

void ShowTooltip(const Ref<SceneObject>& button, const std::string& text) {
    // Callers may pass an empty text, which opens nothing.
    if (!text.empty()) TooltipCanvas::Show(true, TooltipCanvas::Bottom, text, kTooltipWidth, button, kBelowButton);
}

}  // namespace

void SwapCanvas::ShowLayout(bool chapter) {
    chapterRootObject->SetActive(chapter);
    swapRootObject->SetActive(!chapter);
    Rect& info = stagePenaltyText->object().parent()->Need<Rect>();
    // Both looks share this text, and only its right edge moves: 56 in from the side under a
    // chapter, 204 beside a boss, where the line is therefore 148 narrower. The other three
    // offsets are written back as they were.
    info.SetOffsets(info.offsetMin(), {chapter ? -kAcross : -kBesideBoss, info.offsetMax().y});
}

void SwapCanvas::ShowChapter() {
    ShowLayout(true);
    const int chapter = StageManager::instance().playChapter;
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row) return;
    SetLocalizedText(chapterRomanNumberText, GetChapterRomanNumberString(chapter));
    SetLocalizedText(chapterNameText, GetChapterNameString(*row));
    ShowCommonInfo();
}

void SwapCanvas::ShowNodeWar() {
    ShowLayout(true);
    const int reached = PlayerData::instance().nodeWarCurrentLevel;
    const int most = BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxNodeWarLevel");
    // Shows the level to be tried next, but never one above the last: with a most of 10, a player
    // who reached 7 reads LEVEL 8, and one who reached 10 still reads LEVEL 10.
    chapterRomanNumberText->text = "LEVEL " + std::to_string(reached == most ? most : reached + 1);
    SetLocalizedText(chapterNameText, GetString("GameUI_NodeWarMode"));
    // This look does not go through the common part, so what an earlier opening left in the shared
    // lines is cleared here.
    stagePenaltyText->object().SetActive(false);
    selectResultText->text = suggestPowerLevelText->text = "";
}

void SwapCanvas::ShowBoss() {
    ShowLayout(false);
    // The old picture goes at once, before the new one is loaded and even if there is no next
    // boss, so a name never stands beside the wrong monster.
    if (_cachedPreviewObject) _cachedPreviewObject->SetActive(false);
    _cachedPreviewObject = nullptr;
    const MapTableData* map = StageManager::instance().nextBossMapTableData();
    if (!map) return;
    if (!map->bossName.empty())
        AddressableAssetLoadManager::GetAddressableGameObject(
            "Preview_" + map->bossName, Bind([this](const Ref<SceneObject>& preview) {
                // Loading may take a while, and another opening can have put up its own picture by
                // then; hiding that one keeps a single preview visible.
                if (_cachedPreviewObject) _cachedPreviewObject->SetActive(false);
                _cachedPreviewObject = UIInstanceManager::instance().GetCachedObject(preview, previewRootTransform);
            }));
    SetLocalizedText(bossNameText, GetString(map->nameId));
    ShowCommonInfo();
}

void SwapCanvas::ShowCommonInfo() {
    const std::string penalty = GetPenaltyText();
    // The whole object is switched off when there is nothing to tell, not just its text emptied.
    stagePenaltyText->object().SetActive(!penalty.empty());
    SetLocalizedText(stagePenaltyText, penalty);
    selectResultText->text = "";
    const ChapterTableData* row =
        TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
    if (row) SetLocalizedText(suggestPowerLevelText, GetLevelString(*row));
}

/// From where on one may win. Whoever has been further also hears up to where it pays, when he is nearly there.
std::string SwapCanvas::GetLevelString(const ChapterTableData& row) {
    constexpr int kNear = 3;
    // A road without a clear end cannot be won as a whole, so the level is told for the next lamp
    // with a prize, counted from the current stage. If no positive level comes back, the line
    // stays empty.
    if (!ContentsManager::HasClearRoad(row.chapter)) {
        const int lamp = OpenWater::NextPrize(StageManager::instance().playStage);
        const int level = OpenWater::LevelToWin(lamp);
        return level > 0 ? GetString("GameUI_LampLevel", level, lamp) : "";
    }
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    // What the gate has to say about the difficulty goes before both lines below; they are reached
    // only when it is silent.
    if (std::string hard = GatePillar::TellHowHard(row.chapter); !hard.empty()) return hard;
    // Asks as if the leader were three levels higher, so the limit is told early: at level 47 he
    // hears of it once 50 would be too much. The text still names his real level.
    if (leader && player.HasOutgrown(row.chapter, leader->powerLevel + kNear))
        return GetString("GameUI_PaysUpTo", row.suggestedMaxPowerLevel,
                         CharacterData::GetLowNameByActorId(leader->actorId), leader->powerLevel);
    return GetString("GameUI_WinningLevel", player.LevelToWin(row.chapter));
}

std::string SwapCanvas::GetPenaltyString(const StageTableData& stage) {
    // A text written for the stage as a whole wins over its single penalties, however many there
    // are.
    if (!stage.penaltyRepresentative.empty()) return GetString(stage.penaltyRepresentative, stage.repreParameter);
    if (stage.stagePenaltyId.size() != 1) return "";  // which of several it is, nobody knows before
    const StagePenaltyTableData* row =
        TableDataManager::instance().FindStagePenaltyTableData(stage.stagePenaltyId.front());
    // Told with the main character in mind, so the same stage may read differently after another
    // leader is chosen.
    return row ? TellWhoFitsAhead(*row, PlayerData::instance().mainCharacterId) : "";
}

std::string SwapCanvas::GetPenaltyText() const {
    // On the road the fighter knows the penalty that he is under. In the lobby it has to be read
    // from the table row of the stage to come.
    if (!CurrentScene::IsInLobby()) {
        const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
        return player ? player->GetStagePenaltyName() : "";
    }
    const StageTableData* stage = StageDataManager::instance().nextStageTableData;
    return stage ? GetPenaltyString(*stage) : "";
}

void SwapCanvas::OnClickChapterInfoButton() {
    // The cases follow the same order as the title above the button: node war, then fog, then the
    // chapter itself. Keep them in step, or the tooltip would explain something other than the
    // name beside it.
    if (!CurrentScene::IsInLobby() && BattleManager::IsNodeWar())
        return ShowTooltip(chapterInfoButton, GetString("GameUI_NodeWarModeDesc"));
    const int chapter = StageManager::instance().playChapter;
    if (PlayerData::instance().currentChaosMode() && ContentsManager::HasClearRoad(chapter))
        return ShowTooltip(chapterInfoButton, GetString("GameUI_ChaosModeDesc"));
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (row && !row->descriptionId.empty()) ShowTooltip(chapterInfoButton, GetString(row->descriptionId));
}

void SwapCanvas::OnClickBossInfoButton() {
    // Asks for the same map as the boss look does, so the picture, the name and this text belong
    // together.
    if (const MapTableData* map = StageManager::instance().nextBossMapTableData())
        ShowTooltip(bossInfoButton,
                    GetString(map->descriptionId) + " " + GetString("GameUI_GoodAgainst", GetSuggestString(*map)));
}

/// The short names of who would do well, in grey where the weather is against them.
std::string SwapCanvas::GetSuggestString(const MapTableData& bossMap) const {
    const auto written = [this](const std::string& actorId) {
        const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
        // Compares with the power sources that were collected when the grid was filled. A name
        // without a table row counts as not hindered and stays green.
        const bool inVain = row && std::find(_listCachedPenaltyPowerSource.begin(), _listCachedPenaltyPowerSource.end(),
                                             row->powerSource) != _listCachedPenaltyPowerSource.end();
        return (inVain ? "<color=#707070>" : "<color=#00AB00>") + CharacterData::GetLowNameByActorId(actorId) +
               "</color>";
    };
    std::string text;
    // Ids without a short name are left out before the comma is added, so of three ids whose
    // second has no name the result is two names with one comma between them.
    for (const std::string& actorId : bossMap.suggestedActorId)
        if (!CharacterData::GetLowNameByActorId(actorId).empty()) text += (text.empty() ? "" : ", ") + written(actorId);
    return text;
}
