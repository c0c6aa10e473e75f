#include "game/account/open_water.h"

#include <algorithm>
#include <cmath>

#include "engine/core/settings.h"
#include "game/account/contents_manager.h"

namespace {

constexpr const char *kFurthest = "_LampsOnOpenWater", *kWins = "_WinsOnOpenWater";
constexpr int kFirstBoss = 6, kHalfWay = 12;  // lamps
constexpr float kSwell = 1.2f, kPay = 1.1f;   // as much as a level makes of a hero, and of what the next one costs
constexpr int kMostPaid = 20;                 // crossings

}  // namespace

int OpenWater::Furthest() {
    return Settings::GetInt(kFurthest);
}

int OpenWater::Wins() {
    return Settings::GetInt(kWins);
}

bool OpenWater::IsStep(int lampsLit) {
    return lampsLit >= kHalfWay || (lampsLit >= kFirstBoss && lampsLit > Furthest());
}

void OpenWater::Remember(int lampsLit, bool won) {
    Settings::Set(kFurthest, std::max(Furthest(), lampsLit));
    if (won) Settings::Set(kWins, Wins() + 1);
}

float OpenWater::Swell(int chapter) {
    return ContentsManager::HasClearRoad(chapter) ? 1 : std::pow(kSwell, float(Wins()));
}

float OpenWater::Pay(int chapter) {
    return ContentsManager::HasClearRoad(chapter) ? 1 : std::pow(kPay, float(std::min(Wins(), kMostPaid)));
}
