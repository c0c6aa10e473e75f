#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class MonsterActor;
class SequentialMonster;

/// The health of the bosses, across the screen.
class BossMonsterGaugeCanvas final : public SceneInstance<BossMonsterGaugeCanvas> {
public:
    static void Describe(Fields& fields);

    static bool IsShow();
    static void InitializeGauge(MonsterActor& monsterActor);
    static void InitializeSequentialGauge(SequentialMonster& sequentialMonster);
    static void OnChangedHP(MonsterActor& monsterActor);
    static void OnDie(MonsterActor& monsterActor);
    /// Of those on the gauge, what a spawner will still release included.
    static bool IsLastAliveMonster(const MonsterActor& monsterActor);
};
