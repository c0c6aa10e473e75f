/*
 * Measures the leader's power level against what a chapter asks and answers with a level or a
 * chapter to aim for, where 0 means that there is nothing to advise. LevelForChallenge asks
 * IsFogWalked and IsNearlyWon before it names a level, and EasierRoadThan builds on LevelToTell.
 * Nothing is stored here: each call reads the player, the tables and the lost tries afresh.
 */
#include "game/account/newest_road.h"

#include <algorithm>

#include "game/account/character_data.h"
#include "game/account/contents_manager.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"

bool IsNearlyWon(int chapter, int lampsLit) {
    constexpr int kLamps = 3, kLevels = 1;
    const PlayerData& player = PlayerData::instance();
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    // For maxStage 20 and fairPowerLevel 15, 17 lamps at level 14 are enough, but 16 lamps or
    // level 13 are not.
    return row && leader && lampsLit + kLamps >= row->maxStage && leader->powerLevel + kLevels >= row->fairPowerLevel;
}

bool IsFogWalked() {
    return LostTries::WalksThroughFog() > 0;
}

int LevelForChallenge() {
    const PlayerData& player = PlayerData::instance();
    const int chapter = player.selectedChapter;
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row || !leader || !ContentsManager::HasClearRoad(chapter) || IsFogWalked()) return 0;
    if (IsNearlyWon(chapter, player.highestClearStage) && LostTries::CountAtLevel() < 2) return 0;
    // If LevelToWin gives 12 and LevelOfLast gives 14, 15 is needed: a leader at 14 is told 15,
    // one at 15 gets 0.
    const int needed = std::max(player.LevelToWin(chapter), LostTries::LevelOfLast() + 1);
    return leader->powerLevel < needed ? needed : 0;
}

int LevelToTell(int chapter) {
    const PlayerData& player = PlayerData::instance();
    const int level = player.LevelToGrowTo(chapter);
    return level > 0 && player.GetCharacterData(player.mainCharacterId)->powerLevel + 1 < level ? level : 0;
}

int EasierRoadThan(int chapter) {
    const PlayerData& player = PlayerData::instance();
    const int before = chapter - 1;
    const bool isNeeded = before > 0 && ContentsManager::HasClearRoad(chapter) && LevelToTell(chapter) > 0;
    return isNeeded && !player.HasOutgrown(before, player.GetCharacterData(player.mainCharacterId)->powerLevel) ? before
                                                                                                                : 0;
}
