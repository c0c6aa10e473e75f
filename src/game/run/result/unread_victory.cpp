/*
 * Keeps a first victory as JSON text in the player's own records, so that its result page can be
 * shown again after a new start. Keep writes the text, Exists looks whether there is one, and
 * Forget empties it. Show puts stage, map and drops back from the text and fills the page while
 * AccountBefore holds the account in its earlier state.
 */
#include "game/run/result/unread_victory.h"

#include <algorithm>

#include "data/json.h"
#include "engine/core/scene_object.h"
#include "game/account/client_save_data.h"
#include "game/account/event_manager.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/holds_player.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/drops/drop_manager.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/result/battle_result_canvas.h"
#include "game/run/run_outcome.h"

namespace {

constexpr const char* kVictory = "_UnreadVictory";

/// The account as it was when he won. The page compares with that.
class AccountBefore {
public:
    // After a win in chapter 4 the highest chapter is 4 again, so the page sees a road being
    // opened. Whoever joins at chapter 5 is taken out of the company; if nobody does, the company
    // stays whole.
    AccountBefore(int chapter, int seals)
        : _highest(_player.highestPlayChapter), _selected(_player.selectedChapter), _seals(seals) {
        _player.highestPlayChapter = _player.selectedChapter = chapter;
        _player.chaosMode = false;
        _player.sealCount -= seals;
        const ActorTableData* joined = TableDataManager::instance().FindActorJoiningAt(chapter + 1);
        std::erase_if(_player.listCharacterData,
                      [&](const CharacterDataPtr& hero) { return joined && hero->actorId == joined->actorId; });
    }
    AccountBefore(const AccountBefore&) = delete;
    // The seals are added again and not overwritten, so a change made to them meanwhile survives.
    // The other values go back to exactly what was copied.
    ~AccountBefore() {
        _player.highestPlayChapter = _highest;
        _player.selectedChapter = _selected;
        _player.chaosMode = _chaosMode;
        _player.sealCount += _seals;
        _player.listCharacterData = _company;
    }

private:
    // Has to stay the first field: the copies below are read through it, before the body of the
    // constructor changes the account.
    PlayerData& _player = PlayerData::instance();
    const std::vector<CharacterDataPtr> _company = _player.listCharacterData;
    const int _highest, _selected, _seals;
    const bool _chaosMode = _player.chaosMode;
};

}  // namespace

void UnreadVictory::Keep(int chapter, const RunOutcome& run) {
    if (!run.clear || !ChapterGoal::IsFirstVictory(chapter)) return;
    // The stage is stored as clearedStage + 1, because Show hands it to playStage: 9 cleared
    // before the last one give 10.
    OwnRecords::SetText(kVictory, Json::Object({{"chapter", chapter},
                                                {"stage", run.clearedStage + 1},
                                                {"gold", run.gold},
                                                {"seals", run.seals},
                                                {"items", run.itemGrantString},
                                                {"maps", ClientSaveData::instance().GetCachedMapData()}})
                                      .Dump());
}

void UnreadVictory::Forget() {
    OwnRecords::SetText(kVictory, "");
}

bool UnreadVictory::Exists() {
    return !OwnRecords::GetText(kVictory).empty();
}

Routine UnreadVictory::Show() {
    HoldsPlayer held;
    held = true;
    co_await Until([] { return CurrentScene::instance().IsDoneLateInitialized(); });
    const Json run = Json::ParseOrNull(OwnRecords::GetText(kVictory));
    const int chapter = run["chapter"].ToInt();
    const std::string items = run["items"].ToText();
    TimeSpaceData::instance().RecallNew(items);
    {
        // Lives just as long as this block, which has no co_await: a pause in here would let the
        // game run on with the account set back. Stage, map and drops are put in place before
        // RefreshChapterInfo builds the page.
        const AccountBefore before(chapter, run["seals"].ToInt());
        SceneNews::lobbyLeft();
        if (GatePillar::Exists()) GatePillar::instance().object().SetActive(false);
        StageDataManager::instance().SetCachedMapData(run["maps"].ToText());
        StageManager::instance().playChapter = chapter;
        StageManager::instance().playStage = run["stage"].ToInt();
        DropManager::instance().AddDropGold(run["gold"].ToFloat());
        DropManager::instance().AddDropSeal(run["seals"].ToInt());
        BattleResultCanvas::instance().RefreshChapterInfo(items);
    }
    // After the block, so that it finds the account as it really is, with the opened chapter and
    // the whole company.
    EventManager::instance().RecallCompany(chapter + 1);
}
