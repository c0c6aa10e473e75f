/*
 * Keeps the furthest walk and the number of wins in the device's settings. Both keys end in the
 * chapter limit, so a new limit starts from zero while the old entries stay untouched. Remember
 * never lowers the furthest count.
 */
#include "game/run/open_water.h"

#include <algorithm>

#include "engine/core/settings.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater";
constexpr int kFirstBoss = 6;  // lamps

int Chapter() {
    return TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
}

/// It lies behind all roads: when there are more, it is further away and harder.
std::string Here(const char* record) {
    return record + std::to_string(Chapter());
}

}  // namespace

int OpenWater::Furthest() {
    return Settings::GetInt(Here(kFurthest));
}

int OpenWater::Wins() {
    return Settings::GetInt(Here(kWins));
}

std::string OpenWater::TellRecord() {
    const ChapterTableData* row = TableDataManager::instance().FindChapterTableData(Chapter());
    if (!row || Furthest() == 0) return "";
    return Wins() > 0 ? GetString("GameUI_ChapterWins", Wins())
                      : GetString("GameUI_ChapterFurthest", Furthest(), row->maxChaosStage);
}

bool OpenWater::IsStep(int lampsLit) {
    // With a record of 4 it takes 6 lamps, with a record of 9 it takes 9. An equal count passes,
    // so the answer for a walk is the same before and after Remember.
    return lampsLit >= std::max(kFirstBoss, Furthest());
}

void OpenWater::Remember(int lampsLit, bool won) {
    Settings::Set(Here(kFurthest), std::max(Furthest(), lampsLit));
    if (won) Settings::Set(Here(kWins), Wins() + 1);
}
