/*
 * Performs one random play per step and settles everything that follows from it: the back end's
 * answers, the questions to retry and, after a lost reply, a restart with a new login. Step fails
 * the test on any logged error except a missing template. The other functions supply the plays
 * with random items, heroes and box contents taken from the current account and the tables.
 */
#include "game/account/random_client_testing.h"

#include "data/utc_time.h"

std::string RandomClient::Step() {
    // Collected once and shared by all clients; each play in it is equally likely to be picked.
    static const std::vector<Play> s_plays = [] {
        std::vector<Play> all;
        for (const auto& plays : {RunPlays(), HeroPlays(), ItemPlays(), LobbyPlays()})
            all.insert(all.end(), plays.begin(), plays.end());
        return all;
    }();
    for (;;) {
        const Play& play = Pick(s_plays);
        // A play that is not possible costs no step, and another is drawn. At least one has to be
        // possible, or this never ends.
        if (!play.play(*this)) continue;
        Answer();
        AnswerQuestions();
        // Some requests end in a screen, which may not be there yet.
        for (const std::string& line : Log::TakeErrors()) EXPECT_TRUE(line.starts_with("there is no template")) << line;
        return play.name;
    }
}

/// The player tries again, or starts over where the game says so.
void RandomClient::AnswerQuestions() {
    // The retry can lose its reply as well and ask again, hence the loop.
    while (Dialogs::Ask()) {
        Dialogs::Yes();
        Answer();
    }
    if (!Dialogs::Tell()) return;
    const auto& calls = backend->executed();
    // Searches from the back for the latest call that was not done. Only a lost reply may be the
    // cause of a restart; any other outcome fails the test.
    const auto why =
        std::find_if(calls.rbegin(), calls.rend(), [](const auto& call) { return call.outcome != "done"; });
    ASSERT_NE(why, calls.rend());
    EXPECT_EQ(why->outcome, "the reply got lost") << why->name;
    // Takes out the errors of the lost call, which would otherwise fail the check in Step.
    Log::TakeErrors();
    ++restarts;
    Dialogs::Ok();
    Answer();
    EXPECT_FALSE(player().loginned);
    Login();
}

bool RandomClient::IsMidnight() const {
    // True within about ten seconds of midnight on either side: at 23:59:55 the two times fall on
    // different dates.
    return !(UtcDateOf(now - 10 * kSecond) == UtcDateOf(now + 10 * kSecond));
}

std::vector<EquipDataPtr> RandomClient::AllItems() {
    // Locked and equipped items are left out here, unlike in AnyItem, and the list ends at 1000.
    return Materials(1000, [](const EquipData&) { return true; });
}

EquipDataPtr RandomClient::AnyItem() {
    std::vector<EquipDataPtr> all;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        for (const EquipDataPtr& item : inventory().GetEquipListByType(slot)) all.push_back(item);
    return all.empty() ? nullptr : Pick(all);
}

// Takes the first that fit, in order of slots, and may return fewer than `most` or none.
std::vector<EquipDataPtr> RandomClient::Materials(int most, const std::function<bool(const EquipData&)>& fits) {
    std::vector<EquipDataPtr> found;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        for (const EquipDataPtr& item : inventory().GetEquipListByType(slot))
            if (int(found.size()) < most && !item->isLock && !inventory().IsEquipped(*item) && fits(*item))
                found.push_back(item);
    return found;
}

std::string RandomClient::AnyEquipId(int highestGrade) {
    std::vector<std::string> ids;
    for (const EquipTableData& row : tables().equipTable.dataArray)
        if (row.grade <= highestGrade) ids.push_back(row.equipId);
    // Pick needs at least one element, so some row must have this grade or a lower one.
    return Pick(ids);
}

LobbyDropInfo RandomClient::RollBox(const char* dropId) {
    LobbyDropInfo box;
    const DropTableData* row = tables().FindDropTableData(dropId);
    const auto holds = [&](int kind) {
        return row && std::find(row->dropEnum.begin(), row->dropEnum.end(), kind) != row->dropEnum.end();
    };
    constexpr int origin = 9, powerPoint = 10;
    if (holds(powerPoint)) {
        const CharacterDataPtr hero = AnyHero();
        box.listCharacterPpRequest.push_back({hero->serverCharacterId, hero->pp + 1, 1, hero->actorId});
    }
    // Even a box that can hold a character gives one only half of the time.
    if (!holds(origin) || !Chance(50)) return box;
    std::vector<std::string> drawn;
    for (const ActorTableData& actor : tables().actorTable.dataArray)
        if (CharacterData::CanBeDrawn(actor)) drawn.push_back(actor.actorId);
    const std::string actorId = Pick(drawn);
    const CharacterDataPtr owned = player().GetCharacterData(actorId);
    // A character not yet owned is granted. One already owned gets a transcend point instead, and
    // at 6 points nothing.
    if (!owned)
        box.listGrantCharacterRequest.push_back(actorId);
    else if (owned->transcendPoint < 6)
        box.listCharacterTrpRequest.push_back({owned->serverCharacterId, owned->transcendPoint + 1, actorId});
    return box;
}
