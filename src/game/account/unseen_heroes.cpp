/*
 * Keeps a flag for each hero in `OwnRecords`, under a prefix and the actor id, where 1 means not
 * yet introduced. `List` goes through the player's characters rather than the records, so a flag
 * for a hero he does not have shows nothing.
 */
#include "game/account/unseen_heroes.h"

#include "data/actor_rows.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"

namespace {

constexpr const char* kUnseen = "_Unseen";

}  // namespace

bool UnseenHeroes::IsIntroduced(const ActorTableData& actor) {
    constexpr int kFirstFriends = 4;  // the chapter with which the third one comes
    return actor.joinsAtStage > 0 || actor.joinsAtChapter <= kFirstFriends;
}

void UnseenHeroes::Add(const std::string& actorId) {
    OwnRecords::Set(kUnseen + actorId, 1);
}

void UnseenHeroes::Remove(const std::string& actorId) {
    if (OwnRecords::Get(kUnseen + actorId) > 0) OwnRecords::Set(kUnseen + actorId, 0);
}

std::vector<std::string> UnseenHeroes::List() {
    std::vector<std::string> unseen;
    // A hero with transcend points is left out even while his flag is still set.
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        if (hero->transcendPoint == 0 && OwnRecords::Get(kUnseen + hero->actorId) > 0) unseen.push_back(hero->actorId);
    return unseen;
}
