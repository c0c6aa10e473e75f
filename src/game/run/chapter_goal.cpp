/*
 * Finds what the player can look forward to and gives it as a text, a picture address or a table
 * row. Of() tries its candidates in a fixed order and the first that fits wins; PictureOf()
 * follows the same order for actor, chest and tool. Chapters without a clear road are told through
 * OpenWater instead. Nothing is stored here: the answers come from the account and the tables at
 * the moment of the call, so they change once an actor has joined or a lamp is lit.
 */
#include "game/run/chapter_goal.h"

#include <algorithm>
#include <climits>

#include "data/equip_rows.h"
#include "game/account/contents_manager.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/run/sea_wish.h"

namespace {

/// There a reward is nearer than the end of the road, and known best. One that waits comes before all others.
std::string TellOfOpenWater() {
    // A finished errand goes first. If its text is empty, the choice falls to SeaWish after at
    // least one win, and to the goal of OpenWater before that.
    const std::string errand = QuestData::instance().IsCompleteQuest() ? ChapterGoal::TellErrand() : "";
    return !errand.empty() ? errand : OpenWater::Wins() > 0 ? SeaWish::Tell() : OpenWater::TellGoal();
}

bool HasChest(int chapter) {
    const ChapterTableData* road = TableDataManager::instance().FindChapterTableData(chapter);
    return road && road->chestDiamond > 0;
}

}  // namespace

const ActorTableData* ChapterGoal::WhoWaits(int chapter) {
    const PlayerData& player = PlayerData::instance();
    if (const ActorTableData* actor = player.FindWhoWaits(chapter)) return actor;
    // The fallback looks one chapter on: for chapter 3 it takes the actor who joins at 4, unless
    // he is owned already.
    const ActorTableData* actor = TableDataManager::instance().FindActorJoiningAt(chapter + 1);
    return actor && !player.ContainsActor(actor->actorId) ? actor : nullptr;
}

const ActorTableData* ChapterGoal::WhoWaitsBeyond(int chapter, int lamp) {
    const TableDataManager& tables = TableDataManager::instance();
    // The predicate names those to pass over: actors already owned, and those whose lamp is not
    // beyond the given one. With lamp 30 an actor at 30 is passed over, one at 31 is not.
    return tables.FindActorAtLamps(chapter, INT_MAX, [&](const std::string& id) {
        return PlayerData::instance().ContainsActor(id) || tables.FindActorTableData(id)->joinsAtStage <= lamp;
    });
}

std::vector<const ActorTableData*> ChapterGoal::WhoComesHome(int chapter) {
    std::vector<const ActorTableData*> met;
    const ActorTableData* next = WhoWaitsBeyond(chapter, 0);
    // Each search starts behind the lamp just found, so the lamps rise and the loop ends. With
    // Furthest() at 40 and actors waiting at 10, 25 and 60, the first two are collected and the
    // third stops it.
    for (; next && next->joinsAtStage <= OpenWater::Furthest(); next = WhoWaitsBeyond(chapter, next->joinsAtStage))
        met.push_back(next);
    return met;
}

std::string ChapterGoal::TellWhoWaits(const ActorTableData& actor) {
    const std::string name = GetString(actor.lowNameId);
    // A joinsAtStage of 0 means the end of the road. A lamp up to Furthest() has been reached
    // already, so no number is told; a lamp beyond it is named.
    if (actor.joinsAtStage > 0 && actor.joinsAtStage <= OpenWater::Furthest())
        return GetString("GameUI_JoinsNext", name);
    return actor.joinsAtStage > 0 ? GetString("GameUI_JoinsAtLamp", name, actor.joinsAtStage)
                                  : GetString("GameUI_JoinsAtEnd", name);
}

const ActorTableData* ChapterGoal::WhoComesNext() {
    const ActorTableData* next = nullptr;
    for (const ActorTableData& actor : TableDataManager::instance().actorTable.dataArray)
        if (actor.joinsAtChapter > 0 && (!next || actor.JoinsAt() < next->JoinsAt()) &&
            !PlayerData::instance().ContainsActor(actor.actorId))
            next = &actor;
    return next;
}

std::string ChapterGoal::Of(int chapter, int lampsLit) {
    const PlayerData& player = PlayerData::instance();
    if (chapter != player.highestPlayChapter) return "";
    const ActorTableData* actor = WhoWaits(chapter);
    if (!ContentsManager::HasClearRoad(chapter)) {
        // With GoalLamp() at 20 and Furthest() at 12, an actor at lamp 18 is told of, while one at
        // 25 gives way to TellOfOpenWater().
        const bool isNear = actor && actor->joinsAtStage <= std::max(OpenWater::GoalLamp(), OpenWater::Furthest());
        return isNear ? TellWhoWaits(*actor) : TellOfOpenWater();
    }
    // Asked before the actor, so a loft opened by the lamps just lit is told even while somebody
    // waits.
    if (ContentsManager::IsPlayable(ContentsManager::TimeSpace, chapter, player.highestClearStage, lampsLit))
        return GetString("GameUI_ChapterGoalLoftGot");
    if (actor) return TellWhoWaits(*actor);
    const bool isLoft =
        chapter == ContentsManager::TimeSpaceChpater && !ContentsManager::IsOpen(ContentsManager::TimeSpace);
    const std::string id = isLoft ? "GameUI_ChapterGoalLoft" : "GameUI_ChapterGoal" + std::to_string(chapter);
    // The id is built from the number, as GameUI_ChapterGoal7 for chapter 7. A chapter without
    // such a string falls through to chest, tool and next chapter.
    if (UIString::instance().HasString(id)) return GetString(id);
    if (HasChest(chapter)) return GetString("GameUI_ChestAtEnd");
    if (const EquipTableData* tool = DropManager::instance().PromisePrize(chapter))
        return GetString("GameUI_ToolAtEnd", GetString(tool->nameId));
    const ChapterTableData* next = TableDataManager::instance().FindChapterTableData(chapter + 1);
    return next ? GetString("GameUI_ChapterGoalNext", GetString(next->nameId)) : "";
}

std::string ChapterGoal::TellErrand() {
    const QuestData& errands = QuestData::instance();
    const QuestData::QuestInfo* errand = errands.currentQuestStep == QuestData::Proceeding
                                             ? errands.FindQuestInfoByIndex(errands.currentQuestIndex)
                                             : nullptr;
    if (!errand) return "";
    // The count of the current walk is added to the recorded one. For an errand of 10 with 7
    // recorded, 2 more give "9 / 10", and 3 more make it done.
    const int done = errands.currentQuestProceedingCount + errands.temporaryAddCount();
    if (done >= errand->cnt) return GetString("GameUI_ErrandDone", errand->rwd);
    const std::string howFar = std::to_string(done) + " / " + std::to_string(errand->cnt);
    const SubQuestTableData* row = TableDataManager::instance().FindSubQuestTableData(errand->tp);
    return row ? GetString("GameUI_ErrandGoal", GetString(row->descriptionId, howFar), errand->rwd) : "";
}

std::string ChapterGoal::PictureOf(int chapter) {
    if (chapter != PlayerData::instance().highestPlayChapter) return "";
    if (const ActorTableData* actor = WhoWaits(chapter)) return actor->portraitAddress;
    if (HasChest(chapter)) return "PictureToolChest";
    const EquipTableData* tool = DropManager::instance().PromisePrize(chapter);
    return tool ? tool->shotAddress : "";
}

bool ChapterGoal::IsFirstVictory(int chapter) {
    const PlayerData& player = PlayerData::instance();
    // Holds only until highestPlayChapter moves on, so it has to be asked before the account takes
    // in the victory.
    return ContentsManager::HasClearRoad(chapter) && chapter == player.highestPlayChapter && !player.currentChaosMode();
}

std::string ChapterGoal::TellLastLamp(int chapter) {
    if (!ContentsManager::HasClearRoad(chapter))
        return GetString(OpenWater::Wins() == 0 ? "GameUI_OpenWaterLit" : "GameUI_ResultClear");
    if (!IsFirstVictory(chapter)) return GetString("GameUI_ResultClear");
    return GetString("ChapterSeen_" + std::to_string(chapter));
}

std::string ChapterGoal::TellOfLamp(int chapter, int lamp) {
    // Looks back over the water just lit, from behind its start up to this lamp. Were kWater 10,
    // lamp 30 would find somebody at 21 to 30.
    const ActorTableData* met = WhoWaitsBeyond(chapter, lamp - OpenWater::kWater);
    if (met && met->joinsAtStage <= lamp) return GetString("GameUI_ComesHome", GetString(met->lowNameId));
    // Starting from the larger of the two passes over actors whose lamps were reached on an
    // earlier walk. Whoever is found is told of only if he joins no later than the next prize;
    // otherwise the prize itself is.
    const ActorTableData* ahead = WhoWaitsBeyond(chapter, std::max(lamp, OpenWater::Furthest()));
    const int next = OpenWater::NextPrize(lamp);
    return GetString("GameUI_WaterAhead", OpenWater::NameAt(next),
                     ahead && ahead->joinsAtStage <= next ? TellWhoWaits(*ahead) : OpenWater::TellPrize(next));
}
