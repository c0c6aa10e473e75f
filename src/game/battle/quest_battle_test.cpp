/*
 * Checks that fallen monsters count for a quest, up to the number it asks for and only if the hero
 * fits its condition. Accept prepares a run and feeds QuestData a single quest as if it had been
 * received. The tests then kill monsters in a BattleScene and read the count back from
 * ClientSaveData.
 */
#include "data/utc_time.h"
#include "game/account/client_save_data.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// In the fog, where quests are open, with one that asks for so many fallen monsters.
void Accept(int count, QuestData::eQuestCondition condition, int param) {
    ClientSaveData::instance().OnEnterGame(false, "run");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 3;
    player.chaosMode = true;
    const QuestData::QuestInfo quest{0, "1", count, 250, condition, param};
    const auto record = [](const std::string& value) { return Json::Object({{"Value", value}}); };
    // The quest list goes in as JSON text inside a JSON value, and LateInitialize follows once the
    // data is there.
    QuestData::instance().OnRecvQuestData(Json::Object({{"lasUnfxQstDat", record(UtcText(ServerTime::UtcNow()))},
                                                        {"qstLst", record(QuestData::ToJson({quest}).Dump())},
                                                        {"qstIdx", record("0")}}));
    QuestData::instance().LateInitialize();
}

int Counted() {
    return ClientSaveData::instance().questTemporaryAddCount();
}

}  // namespace

TEST(Quests, CountWhatTheyAskForUntilItIsEnough) {
    BattleScene scene;
    scene.AddHero("Actor0201");
    Accept(2, QuestData::None, 0);
    // The third kill must leave the count at 2, because the quest asks for no more.
    for (const int counted : {1, 2, 2}) {
        MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 5});
        scene.Frames(2);
        // HP are taken straight from the status, so the kill does not depend on the hero's
        // strength or aim.
        monster.actorStatus->AddHP(-100000);
        EXPECT_EQ(Counted(), counted);
    }
}

TEST(Quests, MayAskForAKindOfHero) {
    BattleScene scene;
    const int own = 0, other = 1;
    scene.AddHero("Actor0201");
    // The kind that does not fit comes first and must count nothing. Accept then sets up a new
    // run, in which the same hero's kill counts once.
    for (const int powerSource : {other, own}) {
        Accept(5, QuestData::PowerSource, powerSource);
        MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 5});
        scene.Frames(2);
        monster.actorStatus->AddHP(-100000);
        EXPECT_EQ(Counted(), powerSource == own ? 1 : 0);
    }
}
