#include "game/account/lost_tries.h"

#include <algorithm>
#include <cmath>

#include "engine/core/settings.h"
#include "game/account/player_data.h"

namespace {

constexpr const char* kTries = "_LostTries";
constexpr float kWear = 0.9f;
constexpr int kMostWorn = 6;  // tries

}  // namespace

void LostTries::Add() {
    Settings::Set(kTries, Count() + 1);
}

void LostTries::Forget() {
    Settings::Set(kTries, 0);
}

int LostTries::Count() {
    return Settings::GetInt(kTries);
}

float LostTries::Wear() {
    if (!PlayerData::instance().currentChallengeMode()) return 1;
    return std::pow(kWear, float(std::min(Count(), kMostWorn)));
}
