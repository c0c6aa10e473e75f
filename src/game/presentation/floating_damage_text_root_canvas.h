#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Actor;

enum class eFloatingDamageType {
    Miss,
    Invincible,
    Headshot,
    Immortal,
    ReduceContinuousDamage,
    DefenseStrongDamage,
    PaybackSp,
    HealSpOnAttack,
    Critical,
    MaxHpIncrease,
};

/// Short words that pop up over actors: a miss, a critical hit.
class FloatingDamageTextRootCanvas final : public SceneService<FloatingDamageTextRootCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    void ShowText(eFloatingDamageType floatingDamageType, Actor& actor);
};
