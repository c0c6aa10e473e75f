#include "game/account/lost_tries.h"

#include <algorithm>

#include "game/account/character_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"

namespace {

constexpr const char *kTries = "_LostTries", *kLevel = "_LostAtLevel", *kAtLevel = "_LostTriesAtLevel",
                     *kFog = "_FogSinceLost";

}  // namespace

void LostTries::Add() {
    OwnRecords::Set(kTries, Count() + 1);
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int level = leader ? leader->powerLevel : 0;
    OwnRecords::Set(kAtLevel, level == LevelOfLast() ? CountAtLevel() + 1 : 1);
    OwnRecords::Set(kLevel, level);
    OwnRecords::Set(kFog, 0);
}

void LostTries::Forget() {
    OwnRecords::Set(kTries, 0);
    OwnRecords::Set(kLevel, 0);
    OwnRecords::Set(kAtLevel, 0);
    OwnRecords::Set(kFog, 0);
}

int LostTries::Count() {
    return OwnRecords::Get(kTries);
}

int LostTries::LevelOfLast() {
    return OwnRecords::Get(kLevel);
}

int LostTries::CountAtLevel() {
    return OwnRecords::Get(kAtLevel);
}

void LostTries::AddWalkThroughFog() {
    OwnRecords::Set(kFog, WalksThroughFog() + 1);
}

int LostTries::WalksThroughFog() {
    return OwnRecords::Get(kFog);
}

/// No try is in vain: each one makes the next a little easier. On the first roads nobody falls again and again, least
/// of all who has raised nobody.
float LostTries::Help() {
    const PlayerData& player = PlayerData::instance();
    const bool growsNobody = std::ranges::all_of(
        player.listCharacterData, [](const CharacterDataPtr& character) { return character->powerLevel <= 2; });
    constexpr int kLastEasyChapter = 8;  // behind it the fog is easy enough
    const int falls = std::min(Count(), growsNobody ? 20 : 10);
    const bool isEasy = growsNobody || player.selectedChapter <= kLastEasyChapter;
    const bool helps =
        falls > 0 && player.selectedChapter == player.highestPlayChapter && (isEasy || !player.currentChaosMode());
    return helps ? (growsNobody ? 0.3f : isEasy ? 0.15f : 0.12f) * float(falls) : 0;
}
