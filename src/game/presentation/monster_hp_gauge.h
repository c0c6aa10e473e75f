#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class MonsterActor;

/// The health of one monster, above it. Pooled.
class MonsterHPGauge final : public Component {
public:
    static void Describe(Fields& fields);

    void InitializeGauge(MonsterActor& monsterActor);
    void OnChangedHP(float hpRatio);
};
