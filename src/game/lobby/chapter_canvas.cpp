/*
 * Lists the chapters up to the frontier, tells about the chosen one and asks the server to move
 * the player there. Opening the screen builds the items, then sends the saved chapter through
 * OnClickListItem, the same way as a touch, which sets _selectedChapter, the texts and the marks.
 * Nothing in the account changes until OnClickYesButton sends the request. The frontier,
 * highestPlayChapter, decides nearly everything here: what may be chosen, which warning is shown
 * and whether a next hero is looked for.
 */
#include "game/lobby/chapter_canvas.h"

#include "engine/content/load.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/scroll_view.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/newest_road.h"
#include "game/account/open_water.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/delayed_loading_canvas.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/lobby/lobby_canvas.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/swap_canvas.h"

namespace {

constexpr float kShortToast = 1;

// An empty string hides the whole line, so callers leave a text empty to say that there is nothing
// to tell.
void ShowLine(const Ref<Text>& line, const std::string& words) {
    line->object().SetActive(!words.empty());
    SetLocalizedText(line, words);
}

/// Of who joins next, or once all are aboard, of who has no light on the sea yet.
const ActorTableData* FindNextFace() {
    if (const ActorTableData* actor = ChapterGoal::WhoComesNext()) return actor;
    const CharacterData* hero = OpenWater::IsReached() ? OpenWater::WhoseTurn() : nullptr;
    return hero ? TableDataManager::instance().FindActorTableData(hero->actorId) : nullptr;
}

}  // namespace

void ChapterCanvas::Describe(Fields& fields) {
    using C = ChapterCanvas;
    LobbyScreen::Describe(fields);
    fields.Add<&C::goalText, &C::whoWaitsImage, &C::suggestPowerLevelText, &C::stagePenaltyText, &C::selectResultText,
               &C::contentItemPrefab, &C::contentRootRectTransform, &C::OnClickYesButton>();
}

void ChapterCanvas::OnEnabled() {
    RefreshGrid();
    LobbyScreen::OnEnabled();
    Run(ScrollToSelected(this));
}

Routine ChapterCanvas::ScrollToSelected(Ref<ChapterCanvas> self) {
    co_await NextFrame();  // then the list is laid out
    ScrollView& list = *self->contentRootRectTransform->GetInParents<ScrollView>();
    // What is shown last decides where the list rests: with 4 selected, 5 is brought into view
    // first and then 4, so the selected one wins if both don't fit. Hidden items are passed over
    // even when their number matches.
    for (const int chapter : {self->_selectedChapter + 1, self->_selectedChapter})  // and what comes after it
        for (const Ref<ChapterCanvasListItem>& item : self->_container.items())
            if (item->chapter == chapter && item->object().activeSelf()) list.Show(*item->Get<Rect>());
    list.BeginWithWholeParts();
}

/// Up to the first chapter that is still closed, or to where the coast has no maps yet.
void ChapterCanvas::RefreshGrid() {
    _container.HideAll();
    for (const ChapterTableData& row : TableDataManager::instance().chapterTable.dataArray) {
        // The item is made before the test, so the row that ends the loop is still listed: with a
        // frontier of 3 and rows in rising order, 4 gets its item and nothing after it does.
        _container.GetCachedItem(contentItemPrefab, contentRootRectTransform)->Initialize(row.chapter);
        if (row.chapter > PlayerData::instance().highestPlayChapter || !ContentsManager::HasClearRoad(row.chapter))
            break;
    }
    // This has to follow the loop, because it marks the items made there.
    OnClickListItem(PlayerData::instance().selectedChapter);
}

void ChapterCanvas::OnClickListItem(int chapter) {
    const int frontier = PlayerData::instance().highestPlayChapter;
    // A refused touch returns before _selectedChapter is set, so the former choice keeps its mark
    // and its texts.
    if (chapter > frontier)
        return ToastCanvas::instance().ShowToast(GetString("GameUI_CannotGoChapter", GetChapterNumber(frontier)),
                                                 kShortToast);
    // Training can be chosen only while it is itself the frontier.
    if (chapter == 0 && frontier > 0)
        return ToastCanvas::instance().ShowToast(GetString("GameUI_CannotGoTrainingChapter"), kShortToast);
    _selectedChapter = chapter;
    RefreshInfo();
    for (const Ref<ChapterCanvasListItem>& item : _container.items()) item->ShowSelectObject(item->chapter == chapter);
}

void ChapterCanvas::RefreshInfo() {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(_selectedChapter);
    const int frontier = PlayerData::instance().highestPlayChapter;
    std::string power, penalty, result;
    // Without a clear road there is just the word about the lights; power and penalty stay empty
    // and their lines vanish.
    if (!ContentsManager::HasClearRoad(_selectedChapter)) {
        result = OpenWater::TellLights();
    } else if (row) {
        // Fog counts at the frontier alone. Chapters behind it are looked up as ordinary ones even
        // in chaosMode.
        const bool isFog = _selectedChapter == frontier && PlayerData::instance().chaosMode;
        const StageTableData* stage =
            BattleInstanceManager::instance().GetCachedStageTableData(_selectedChapter, 1, isFog);
        if (stage) penalty = SwapCanvas::GetPenaltyString(*stage);
        power = SwapCanvas::GetLevelString(*row);
        // With a frontier of 5, choosing chapter 3 gives the warning built from chapter 4, the
        // last one already passed.
        if (_selectedChapter < frontier) result = GetString("GameUI_ChapterTooLow", GetChapterNumber(frontier - 1));
    }
    const bool isClosed = PlayerData::instance().chaosMode && _selectedChapter == frontier && LevelForChallenge() > 0;
    const std::string goal = isClosed ? GatePillar::TellFogLifts() : ChapterGoal::Of(_selectedChapter);
    ShowLine(goalText, goal);
    const ActorTableData* actor = _selectedChapter == frontier ? FindNextFace() : nullptr;
    const std::string prize = isClosed ? "" : ChapterGoal::PictureOf(_selectedChapter);
    // A prize of the chapter goes before the face of the next hero, who is sought at the frontier
    // alone. When the chapter is closed the prize is left empty, so the face may take its place.
    const std::string picture = prize.empty() && actor ? actor->portraitAddress : prize;
    whoWaitsImage->object().parent()->SetActive(!picture.empty());
    if (!picture.empty()) whoWaitsImage->sprite = LoadNow<Sprite>(picture);
    // Where to meet him fills a free line only, and not when the goal already says that he waits
    // here.
    if (actor && result.empty() && goal != ChapterGoal::TellWhoWaits(*actor))
        result = CharacterData::TellWhereToMeet(*actor);
    ShowLine(suggestPowerLevelText, power);
    ShowLine(stagePenaltyText, penalty);
    // The goal may have come out in the same words; they shouldn't stand there twice.
    ShowLine(selectResultText, result == goal ? "" : result);
}

void ChapterCanvas::OnClickYesButton() {
    const PlayerData& player = PlayerData::instance();
    // The lobby is already there, so neither a request nor a new scene is needed.
    if (_selectedChapter == player.selectedChapter) return LobbyCanvas::Home();
    if (_selectedChapter == 0 || _selectedChapter > player.highestPlayChapter) return;
    // The scene is loaded in the callback and not right after the call, so the lobby isn't rebuilt
    // before the request has been answered.
    PlayFabApiManager::instance().RequestChangeChapter(_selectedChapter, [] {
        DelayedLoadingCanvas::Show(true);
        Scene::Load();
    });
}
