#include "game/account/lost_tries.h"

#include <algorithm>

#include "game/account/character_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"

namespace {

constexpr const char *kTries = "_LostTries", *kLevel = "_LostAtLevel", *kAtLevel = "_LostTriesAtLevel",
                     *kFog = "_FogSinceLost", *kInARow = "_LostInARow", *kAttack = "_LostWithAttack";

}  // namespace

void LostTries::Add(float attack) {
    if (Count() == 0) OwnRecords::Set(kAttack, int(attack));
    OwnRecords::Set(kTries, Count() + 1);
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int level = leader ? leader->powerLevel : 0;
    OwnRecords::Set(kAtLevel, level == LevelOfLast() ? CountAtLevel() + 1 : 1);
    OwnRecords::Set(kLevel, level);
    OwnRecords::Set(kFog, 0);
    OwnRecords::Set(kInARow, InARow() + 1);
}

void LostTries::Forget() {
    OwnRecords::Set(kTries, 0);
    OwnRecords::Set(kLevel, 0);
    OwnRecords::Set(kAtLevel, 0);
    OwnRecords::Set(kFog, 0);
    OwnRecords::Set(kInARow, 0);
}

int LostTries::Count() {
    return OwnRecords::Get(kTries);
}

int LostTries::LevelOfLast() {
    return OwnRecords::Get(kLevel);
}

float LostTries::AttackOfFirst() {
    return Count() > 0 ? float(OwnRecords::Get(kAttack)) : 0;
}

int LostTries::CountAtLevel() {
    return OwnRecords::Get(kAtLevel);
}

void LostTries::AddWalkThroughFog(bool won) {
    OwnRecords::Set(kFog, WalksThroughFog() + 1);
    OwnRecords::Set(kInARow, won ? 0 : InARow() + 1);
}

int LostTries::WalksThroughFog() {
    return OwnRecords::Get(kFog);
}

int LostTries::InARow() {
    return OwnRecords::Get(kInARow);
}

float LostTries::Help() {
    return HelpOn(PlayerData::instance().currentChaosMode());
}

/// No try is in vain: each one makes the next a little easier. On the first roads nobody falls again and again, least
/// of all who has raised nobody. Behind them a level is worth half as much strength again, and who falls brings home
/// too little for one: several falls in a row help as much as levels, on the road and in its fog, until he wins.
float LostTries::HelpOn(bool isFog) {
    const PlayerData& player = PlayerData::instance();
    if (Count() == 0 || player.selectedChapter != player.highestPlayChapter) return 0;
    const bool growsNobody = std::ranges::all_of(
        player.listCharacterData, [](const CharacterDataPtr& character) { return character->powerLevel <= 2; });
    const int falls = std::min(Count(), growsNobody ? 20 : 10);
    if (growsNobody) return 0.3f * float(falls);
    constexpr int kLastEasyChapter = 8;  // behind it the fog is easy enough
    if (player.selectedChapter <= kLastEasyChapter) return 0.15f * float(falls);
    const float usual = isFog ? 0 : 0.12f * float(falls);
    return usual + 0.4f * float(std::clamp(InARow() - 1, 0, 5));
}
