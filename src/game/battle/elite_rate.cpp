/*
 * Reads from the chapter table how much stronger elites are, with a neutral 1 when there is no
 * stage or no row.
 */
#include "game/battle/elite_rate.h"

#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/field/stage_manager.h"

float EliteRate(bool bossMonster) {
    if (!StageManager::Exists()) return 1;
    // In chaos mode the row before is read: playChapter 5 takes row 4.
    const int chapter = StageManager::instance().playChapter - (PlayerData::instance().currentChaosMode() ? 1 : 0);
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(chapter);
    if (!row) return 1;
    return bossMonster ? row->bossEliteHpRate : row->normalEliteAtkRate;
}
