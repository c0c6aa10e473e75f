#include "game/run/open_water.h"

#include <algorithm>

#include "engine/core/settings.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater";
constexpr int kFirstBoss = 6;  // lamps

}  // namespace

int OpenWater::Furthest() {
    return Settings::GetInt(kFurthest);
}

int OpenWater::Wins() {
    return Settings::GetInt(kWins);
}

bool OpenWater::IsStep(int lampsLit) {
    return lampsLit >= std::max(kFirstBoss, Furthest());
}

void OpenWater::Remember(int lampsLit, bool won) {
    Settings::Set(kFurthest, std::max(Furthest(), lampsLit));
    if (won) Settings::Set(kWins, Wins() + 1);
}
