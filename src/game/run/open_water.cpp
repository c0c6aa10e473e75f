#include "game/run/open_water.h"

#include <algorithm>
#include <string>

#include "engine/core/settings.h"
#include "game/basics/table_data_manager.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater";
constexpr int kFirstBoss = 6;  // lamps

/// It lies behind all roads: when there are more, it is further away and harder.
std::string Here(const char* record) {
    return record + std::to_string(TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit"));
}

}  // namespace

int OpenWater::Furthest() {
    return Settings::GetInt(Here(kFurthest));
}

int OpenWater::Wins() {
    return Settings::GetInt(Here(kWins));
}

bool OpenWater::IsStep(int lampsLit) {
    return lampsLit >= std::max(kFirstBoss, Furthest());
}

void OpenWater::Remember(int lampsLit, bool won) {
    Settings::Set(Here(kFurthest), std::max(Furthest(), lampsLit));
    if (won) Settings::Set(Here(kWins), Wins() + 1);
}
