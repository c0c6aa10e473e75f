/*
 * Measures which share of the hero's HP one blow costs in different places of the game, and how
 * far cards and tools change it. A Visit sets the stage and adds a hero of the level that belongs
 * there; LosesTo then strikes once and returns the loss. ForEachPlace hands each check the loss of
 * the still unprotected hero as "bare". The check adds a card or a status, strikes again and
 * compares, so several limits are ratios that do not depend on exact HP.
 */
#include <array>

#include "game/battle/affector/damage_affectors.h"

#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/elite_rate.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/skill_processor.h"

// What cards, tools and foes promise holds wherever a blow lands: limits that came later had taken it back, and "Foes
// hurt you 30% less" saved nothing from the eighth road on.

namespace {

// At sea the road is only a label: ChapterOf takes the chapter from a global constant, and the
// lamp decides the hero's level.
struct Place {
    int road, lamp;
    bool isSea = false;
};

constexpr Place kPlaces[] = {{2, 4}, {2, 10}, {8, 5}, {8, 11}, {12, 5}, {12, 11}, {0, 4, true}, {0, 30, true}};

/// A hero as strong as those who come there for the first time, and one blow of whoever waits there.
class Visit : public TestFight {
public:
    // The hero is added in the initializer, so before the body sets the stage. Both go by the same
    // place, and LosesTo needs the stage row set here.
    explicit Visit(const Place& place) : hero(AddHeroFor(place)) {
        StageManager& field = StageManager::instance();
        field.playChapter = ChapterOf(place);
        field.playStage = place.lamp;
        field.currentStageTableData =
            TableDataManager::instance().FindStageTableData(field.playChapter, place.lamp, place.isSea);
    }

    enum eFoe { Plain, Elite, Boss };

    /// Of his HP.
    float LosesTo(eFoe foe) {
        Run(6);  // what came before is forgotten
        MonsterActor& striker = AddMonster();
        striker.bossMonster = foe == Boss;
        striker.eliteMonster = foe == Elite;
        // The blow's strength comes from the stage row, not from the monster that was added. An
        // elite's rate is multiplied in here, while a boss strikes with the plain figure and
        // differs by its flag.
        const float attack = StageManager::instance().currentStageTableData->standardAtk;
        const float times = foe == Elite ? EliteRate(false) : 1;
        // Full HP before each blow keeps the losses from adding up: a hero left with 0.85 has lost
        // 0.15, however often he was struck before.
        hero.actorStatus->SetHpRatio(1);
        hero.affectorProcessor->ExcuteAffector(eAffectorType::BaseDamage, TableRow(1), HitOf(&striker, times * attack));
        // Takes the striker out of the fight, since the same visit is struck again by a new one.
        striker.object().SetActive(false);
        return 1 - hero.actorStatus->GetHPRatio();
    }

    PlayerActor& hero;

private:
    static int ChapterOf(const Place& place) {
        return place.isSea ? TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit") : place.road;
    }
    PlayerActor& AddHeroFor(const Place& place) {
        const ChapterTableData& road = *TableDataManager::instance().FindChapterTableData(ChapterOf(place));
        // The level is stored with the character data before the player is added: the road's
        // arrival level, or the one to win with at this lamp at sea.
        const int level = place.isSea ? OpenWater::LevelToWin(place.lamp) : road.arrivalPowerLevel;
        PlayerData::instance().AddNewCharacter("Actor0201", "", level, false);
        return AddPlayer();
    }
};

void ForEachPlace(const auto& check) {
    for (const Place& place : kPlaces)
        for (const Visit::eFoe foe : {Visit::Plain, Visit::Boss}) {
            // The expectations sit in the callers' lambdas, so this trace is what tells a
            // failure's place and foe.
            SCOPED_TRACE(testing::Message() << (place.isSea ? "Open Water" : "road ") << place.road << ", lamp "
                                            << place.lamp << (foe == Visit::Boss ? ", boss" : ""));
            // Built anew for each pair, so that a card given to one hero does not protect the
            // next.
            Visit visit(place);
            check(visit, foe, visit.LosesTo(foe));
        }
}

}  // namespace

TEST(Promises, WhatProtectsTakesItsShareOffEachBlow) {
    ForEachPlace([](Visit& visit, Visit::eFoe foe, float bare) {
        visit.hero.skillProcessor->AddLevelPack("ThickCoat", false, 0);
        EXPECT_NEAR(visit.LosesTo(foe) / bare, 0.7f, 0.01f) << "30% less";
        // Bosses and other monsters are covered by separate statuses, so the one that fits the foe
        // has to be set.
        const eActorStatus ofTools = foe == Visit::Boss ? eActorStatus::BossMonsterDamageDecreaseAddRate
                                                        : eActorStatus::NormalMonsterDamageDecreaseAddRate;
        TestFight::SetStatus(visit.hero, ofTools, 0.2f);
        // The two protections multiply: 0.7 times 0.8 leaves 0.56 of the bare loss, where adding
        // 30% and 20% would leave 0.5.
        EXPECT_NEAR(visit.LosesTo(foe) / bare, 0.7f * 0.8f, 0.01f) << "and tools";
    });
}

TEST(Promises, MoreHpIsFeltInEachRoom) {
    ForEachPlace([](Visit& visit, Visit::eFoe foe, float bare) {
        visit.hero.skillProcessor->AddLevelPack("MaxHpBest", false, 0);
        // If only the HP grow, the lost share shrinks by the same factor: 15% more HP give 1 /
        // 1.15, about 0.87.
        EXPECT_LT(visit.LosesTo(foe) / bare, 0.87f);
    });
}

TEST(Promises, NoHitTakesMoreThanTheCardSays) {
    ForEachPlace([](Visit& visit, Visit::eFoe foe, float bare) {
        visit.hero.skillProcessor->AddLevelPack("DikeBlood", false, 0);
        // The card is a ceiling, not a discount: a bare loss of 0.10 stays 0.10, while one of 0.40
        // becomes 0.15.
        EXPECT_NEAR(visit.LosesTo(foe), std::min(bare, 0.15f), 0.001f);
        constexpr int kGentleRoad = 2;  // the Toll Keeper is many players' first hard fight
        if (foe == Visit::Boss && StageManager::instance().playChapter > kGentleRoad)
            EXPECT_GT(bare, 0.16f) << "it is worth something";
    });
}

TEST(Promises, AnEliteStrikesAQuarterHarder) {
    ForEachPlace([](Visit& visit, Visit::eFoe foe, float bare) {
        // The elite is measured against a plain foe's blow, so the boss rounds of ForEachPlace are
        // left out.
        if (foe == Visit::Plain) EXPECT_NEAR(visit.LosesTo(Visit::Elite) / bare, 1.25f, 0.01f);
    });
}

// It took three percent on some roads and a quarter on their neighbours.
TEST(Promises, APlainBlowIsFeltOnEachRoadAndMoreTowardsItsEnd) {
    constexpr int kFirstRoad = 2, kLastRoad = 17, kEarly = 2, kLate = 7;
    for (int road = kFirstRoad; road <= kLastRoad; ++road) {
        // Each temporary Visit ends with its statement, so the two fights do not overlap.
        const float early = Visit({road, kEarly}).LosesTo(Visit::Plain);
        const float late = Visit({road, kLate}).LosesTo(Visit::Plain);
        EXPECT_GT(early, 0.07f) << road;
        // With an early loss of 0.08 the late one must lie between 0.10 and 0.25.
        EXPECT_GT(late, 1.25f * early) << road;
        EXPECT_LT(late, 0.25f) << road;
    }
}
