/*
 * Measures how much stronger a hero has become against two marks: the first lost try and the last
 * victory. `RememberVictory` writes the attack and the hit count of a victory to the own records,
 * and `GrowthSinceVictory` and `HitsOfVictory` read them back. The hits come from `HitsHere`,
 * which counts per room.
 */
#include "game/battle/growth_lately.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/account/client_save_data.h"
#include "game/account/lost_tries.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/foe_ahead.h"
#include "game/battle/player_actor.h"

namespace {

constexpr const char* kWonWithAttack = "_WonWithAttack";
constexpr const char* kWonWithHits = "_WonWithHits";

}  // namespace

float GrowthSinceFall() {
    constexpr float kMost = 2.5f;
    const float before = LostTries::AttackOfFirst();
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (before <= 0 || !player) return 1;
    const CharacterDataPtr hero = PlayerData::instance().GetCharacterData(player->actorId);
    // Never below 1, so a weaker hero is not told of a loss: 100 before and 300 now give 2.5, 80
    // now gives 1.
    return hero ? std::clamp(FoeAhead::Hero::Of(*hero).attack / before, 1.f, kMost) : 1;
}

float GrowthSinceVictory(float attack) {
    const int before = OwnRecords::Get(kWonWithAttack);
    return before > 0 ? std::max(attack / float(before), 1.f) : 1;
}

int HitsOfVictory() {
    constexpr int kFewest = 12;  // less is no fight that anybody remembers so
    const int hits = OwnRecords::Get(kWonWithHits);
    // Too few hits become 0, the same answer as when none were recorded.
    return hits < kFewest ? 0 : hits;
}

int HitsOfVictory(float attack) {
    const float strength = float(OwnRecords::Get(kWonWithAttack));
    // Rounded up, as a started hit is a whole one: 20 hits at 100 are 2000, which takes 14 hits at
    // 150.
    return attack > 0 ? int(std::ceil(float(HitsOfVictory()) * strength / attack)) : 0;
}

float AttackKnownAt(const StageTableData& lamp, float fromHome, float there) {
    // With 100 from home and 400 there, foes that match skills reckon with 200.
    return StageManager::MatchesSkills(lamp) ? std::sqrt(fromHome * there) : fromHome;
}

int& HitsHere::Count() {
    const int stage = StageManager::instance().playStage;
    // The exchange notes the new room while comparing it with the old one. Within a room the count
    // is kept; on a change it starts from the saved hits if the save is about this very room,
    // otherwise from 0.
    if (std::exchange(_stage, stage) == stage) return _count;
    const ClientSaveData& save = ClientSaveData::instance();
    return _count = save.hurtBossStage() == stage ? save.hurtBossHits() : 0;
}

void RememberVictory() {
    // Who left before his victory was told has no room any more that knows.
    OwnRecords::Set(kWonWithHits, StageManager::Exists() ? HitsHere::instance().Count() : 0);
    const PlayerData& player = PlayerData::instance();
    if (const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId))
        OwnRecords::Set(kWonWithAttack, int(FoeAhead::Hero::Of(*leader).attack));
}
