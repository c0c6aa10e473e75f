/*
 * Rewrites one row of the condition table for each case and checks what CheckCondition makes of
 * it, with an attacker at 40 of 100 hp and a hero or a monster as the defender. Besides plain
 * comparisons, the cases cover a compare type outside the enum, a state the defender is not in,
 * and a condition about the attacker's state, which does not hold.
 */
#include "game/battle/condition.h"

#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

TEST(Condition, MeasuresAttackerAndDefender) {
    BattleScene scene;
    const PlayerActor& hero = scene.AddHero("Actor0201");
    const MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 8});
    scene.Frames(2);
    HitParameter hit;
    const auto attacker = std::make_shared<StatusBase>();
    attacker->_hp = 40;
    attacker->Set(eActorStatus::MaxHp, 100);
    hit.statusBase = attacker;

    // Read from the table, so that the test survives a change of the hero's power source.
    const std::string powerSource =
        std::to_string(TableDataManager::instance().FindActorTableData("Actor0201")->powerSource);
    // NotEqual with "Nothing" is expected to fail because state conditions ignore the compare
    // type: the hero would have to be in that state.
    struct Case {
        int condition, compare;
        std::string value;
        const Actor* defender;
        bool holds;
    } const cases[] = {
        {Condition::AttackerHpRatio, Condition::LittleOrEqual, "0.5", &monster, true},
        {Condition::AttackerHpRatio, Condition::Greater, "0.4", &monster, false},
        {Condition::AttackerHpRatio, 7, "0.4", &monster, false},
        {Condition::DefenderHpRatio, Condition::Equal, "1", &monster, true},
        {Condition::DefenderPowerSource, Condition::Equal, powerSource, &hero, true},
        {Condition::DefenderPowerSource, Condition::Equal, powerSource, &monster, false},
        {Condition::DefenderActorState, Condition::NotEqual, "Nothing", &hero, false},
        {Condition::DistanceOnFire, Condition::LittleOrEqual, "3", &hero, true},
        {Condition::AttackerActorState, Condition::Equal, "", &hero, false},
    };
    // The row belongs to the shared table. Every case sets all three fields, so nothing is left
    // over from the case before.
    ConditionValueTableData& row = *TableDataManager::instance().conditionValueTable.Edit(std::string("IsMachine"));
    for (const Case& one : cases) {
        row.conditionId = one.condition;
        row.compareType = one.compare;
        row.value = one.value;
        EXPECT_EQ(Condition::CheckCondition("IsMachine", hit, one.defender->affectorProcessor.Get(), one.defender),
                  one.holds)
            << one.condition << ' ' << one.compare << ' ' << one.value;
    }
}
