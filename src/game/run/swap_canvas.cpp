/*
 * Lets the player pick another character and puts that one in the place of the current fighter.
 * Opening it first chooses what to tell about the road ahead, then fills the grid and preselects
 * somebody who is not fighting. A click on a card only marks it and explains the choice; the
 * confirming button starts a routine that loads the character if needed, hands over the fight and
 * closes the canvas. The selected id is the link between these steps and survives a new sorting.
 */
#include "game/run/swap_canvas.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/settings.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/screens/drag_threshold_controller.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/player_actor.h"
#include "game/battle/quest_battle.h"
#include "game/hero/swap_canvas_list_item.h"
#include "game/run/gate_pillar.h"
#include "game/run/player_indicator_canvas.h"
#include "game/showcase/character_order.h"
#include "game/showcase/sort_button.h"

namespace {

constexpr const char* kSortSetting = "_SwapSort";

const ChapterTableData* FindPlayedChapter() {
    return TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
}

/// Who fights now.
bool IsPlaying(const std::string& actorId) {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    return player && player->actorId == actorId;
}

}  // namespace

void SwapCanvas::Describe(Fields& fields) {
    using S = SwapCanvas;
    fields.Add<&S::chapterRootObject, &S::chapterRomanNumberText, &S::chapterNameText, &S::chapterInfoButton,
               &S::swapRootObject, &S::previewRootTransform, &S::bossNameText, &S::bossInfoButton,
               &S::suggestPowerLevelText, &S::stagePenaltyText, &S::selectResultText, &S::sortButton,
               &S::contentItemPrefab, &S::contentRootRectTransform, &S::OnClickYesButton, &S::OnClickChapterInfoButton,
               &S::OnClickBossInfoButton>();
}

std::string SwapCanvas::GetChapterRomanNumberString(int chapter) {
    return GetString("GameUI_Chapter", GetChapterNumber(chapter));
}

std::string SwapCanvas::GetChapterNameString(const ChapterTableData& row) {
    const bool isFogNews = PlayerData::instance().currentChaosMode() && ContentsManager::HasClearRoad(row.chapter);
    return GetString(isFogNews ? "GameUI_ChaosMode" : row.nameId);
}

void SwapCanvas::ShowFor(const std::string& actorId) {
    // The id is captured by value, because the canvas may come up after the caller's string is
    // gone.
    UIInstanceManager::instance().ShowCanvasAsync("SwapCanvas", [actorId] { instance().OnClickListItem(actorId); });
}

void SwapCanvas::OnEnabled() {
    // The callback also marks that the button is set up, so this happens once. The stored order is
    // restored before it is attached, which keeps the restoring from saving again or filling the
    // grid too early.
    if (!sortButton->onChangedCallback) {
        sortButton->SetSortType(Settings::GetInt(kSortSetting));
        sortButton->onChangedCallback = Bind([this](int sortType) {
            Settings::Set(kSortSetting, sortType);
            RefreshGrid(false);
        });
    }
    const MapTableData* nextMap = StageManager::instance().nextMapTableData;
    // The order matters: a node war is told first, since it has a level instead of a chapter. The
    // lobby shows the chapter, and so does fog unless the next map has a boss. All other stages
    // show the boss.
    if (!CurrentScene::IsInLobby() && BattleManager::IsNodeWar())
        ShowNodeWar();
    else if (CurrentScene::IsInLobby() ||
             (PlayerData::instance().currentChaosMode() && (!nextMap || nextMap->bossName.empty())))
        ShowChapter();
    else
        ShowBoss();
    // Has to follow the layout: each of the looks may empty the result text, which the
    // preselection in here then writes.
    RefreshGrid(true);
    DragThresholdController::instance().ApplyUIDragThreshold();
}

void SwapCanvas::OnDisabled() {
    if (!Scene::ending()) DragThresholdController::instance().ResetUIDragThreshold();
}

// ---- The characters

void SwapCanvas::RefreshGrid(bool onEnable) {
    // Cards are taken from a cache, so all are hidden first and only those handed out again below
    // are seen. Without a row for the chapter the grid stays empty.
    _container.HideAll();
    if (!FindPlayedChapter()) return;
    const MapTableData* nextMap = StageManager::instance().nextMapTableData;
    const bool beforeBoss =
        !CurrentScene::IsInLobby() && !BattleManager::IsNodeWar() && nextMap && !nextMap->bossName.empty();
    if (beforeBoss) RefreshPenaltyPowerSource();

    std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    // This sorts the account's own list, not a copy, so the new order stays there after the canvas
    // closes.
    SortCharacters(characters, sortButton->sortType());
    std::string firstOther;
    for (const CharacterDataPtr& one : characters) {
        _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)
            ->Initialize(one->actorId, one->powerLevel, one->transcendLevel,
                         beforeBoss ? nextMap->suggestedActorId : std::vector<std::string>(),
                         _listCachedPenaltyPowerSource, Bind([this](const std::string& id) { OnClickListItem(id); }));
        // The first in the sorted order who does not fight now, as the fighter himself cannot be
        // chosen.
        if (firstOther.empty() && !IsPlaying(one->actorId)) firstOther = one->actorId;
    }
    // On opening the first other one is chosen; after a new sorting the former choice stays. The
    // string is copied for the call because it may refer to the very member that the call writes.
    const std::string& selected = onEnable && !firstOther.empty() ? firstOther : _selectedActorId;
    if (selected.empty())
        selectResultText->text = "";
    else
        OnClickListItem(std::string(selected));
}

void SwapCanvas::OnClickListItem(const std::string& actorId) {
    // Returns before anything is stored, so a click on the fighter leaves the former choice and
    // its mark as they were.
    if (IsPlaying(actorId)) return ToastCanvas::instance().ShowToast(GetString("GameUI_NowPlayingCharacter"), 1);
    _selectedActorId = actorId;
    bool suggested = false;
    for (const Ref<SwapCanvasListItem>& card : _container.items()) {
        // A hidden card in the cache may still carry the same id from an earlier filling, so only
        // one that is shown counts.
        const bool chosen = card->actorId == actorId && card->object().activeSelf();
        card->ShowSelectObject(chosen);
        // Whether he is suggested is read from the label of his card, so the text below agrees
        // with what the player sees there.
        suggested |= chosen && card->recommandedText->object().activeSelf();
    }
    SetLocalizedText(selectResultText, GetResultText(actorId, suggested));
}

std::string SwapCanvas::GetResultText(const std::string& actorId, bool suggested) const {
    std::string text;
    if (!CurrentScene::IsInLobby() && BattleInstanceManager::instance().IsInBattlePlayerList(actorId))
        text = GetString("GameUI_FirstSwapHealNotApplied");
    const ChapterTableData* chapter = FindPlayedChapter();
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actorId);
    // A node war has neither a level to outgrow nor a boss to be too weak for, so only the remark
    // about healing can remain.
    if (!chapter || !character || BattleManager::IsNodeWar()) return text;
    std::string warning;
    // Being too strong goes first and hides the other warning. Too weak is said only of suggested
    // ones: if the chapter asks for level 40, a suggested hero of level 35 is warned about,
    // another of level 35 is not.
    if (PlayerData::instance().HasOutgrown(chapter->chapter, character->powerLevel))
        warning = GetString("GameUI_TooPowerfulToReward");
    else if (suggested && character->powerLevel < chapter->suggestedPowerLevel)
        warning = GetString("GameUI_TooWeakToBoss");
    // The line break comes only between two texts, so a single one never has an empty line beside
    // it.
    return text + (text.empty() || warning.empty() ? "" : "\n") + warning;
}

/// Elements that the weather of this stage is against.
void SwapCanvas::RefreshPenaltyPowerSource() {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    const StagePenaltyTableData* penalty = player ? player->currentStagePenaltyTableData : nullptr;
    // Without a fighter or a penalty the list is emptied, so nothing of an earlier stage is greyed
    // out.
    _listCachedPenaltyPowerSource = penalty ? PlayerActor::PowerSourcesHitBy(*penalty) : std::vector<int>();
}

// ---- The change

/// On the Landing he leads from now on: the levels that it offers are his, and he is there after the walk.
void SwapCanvas::OnClickYesButton() {
    if (_selectedActorId.empty()) return;
    // In the lobby the choice also becomes the account's main character; between stages only the
    // fighter changes.
    if (CurrentScene::IsInLobby()) {
        GatePillar::KeepWhoWalks(PlayerData::instance().selectedChapter);
        PlayFabApiManager::instance().RequestSelectMainCharacter(_selectedActorId, [] {});
    }
    Scheduler::Run(SwapCharacter(this, _selectedActorId));
}

// Both arguments are held by value, since the routine goes on after the click has returned and its
// references may be gone.
Routine SwapCanvas::SwapCharacter(Ref<SwapCanvas> self, std::string actorId) {
    const double clicked = Time::unscaledNow();
    DelayedLoadingCanvas::Show(true);
    Ref<SceneObject> character;
    // Somebody who was already in this battle is taken from there and comes back as the same
    // object; only a new one has to be loaded.
    if (PlayerActor* known = BattleInstanceManager::instance().GetCachedPlayerActor(actorId)) {
        character = known->object();
    } else {
        auto load = AddressableAssetLoadManager::GetAddressableGameObject(CharacterData::GetAddressByActorId(actorId));
        co_await load;
        // The canvas may have been destroyed during the wait. Then no character is made, and the
        // return below comes before self is used again.
        if (self && !load.Failed()) character = Instantiate(load.Result());
    }
    // Taken away before the result is looked at, so a failed load does not leave the cover over a
    // canvas that is still open.
    DelayedLoadingCanvas::Show(false);
    if (!character) co_return;  // the player may choose somebody else

    PlayerIndicatorCanvas::Show(false);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Set before the character is activated, so it is already there when his own start runs. His
    // place is read from the current fighter, who has not been replaced yet.
    battle.standbySwapPlayerActor = true;  // he takes over as soon as he is there
    character->transform.SetPosition(battle.playerActor->transform().position());
    character->SetActive(true);
    Log::Info("Change Time : {:.3f}", Time::unscaledNow() - clicked);
    if (!CurrentScene::IsInLobby()) {
        if (GatePillar::IsShown()) GatePillar::instance().OnCompleteStageSwap();
        battle.FinalizeAllSummonObject();
        ClientSaveData::instance().closeSwap = true;
        ReportForQuests(QuestData::eQuestClearType::Swap);
    }
    self->object().SetActive(false);
}
