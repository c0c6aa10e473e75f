#include "game/account/lost_tries.h"

#include "game/account/character_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"

namespace {

constexpr const char *kTries = "_LostTries", *kLevel = "_LostAtLevel", *kAtLevel = "_LostTriesAtLevel";

}  // namespace

void LostTries::Add() {
    OwnRecords::Set(kTries, Count() + 1);
    const PlayerData& player = PlayerData::instance();
    const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
    const int level = leader ? leader->powerLevel : 0;
    OwnRecords::Set(kAtLevel, level == LevelOfLast() ? CountAtLevel() + 1 : 1);
    OwnRecords::Set(kLevel, level);
}

void LostTries::Forget() {
    OwnRecords::Set(kTries, 0);
    OwnRecords::Set(kLevel, 0);
    OwnRecords::Set(kAtLevel, 0);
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
