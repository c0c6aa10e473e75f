/*
 * Declares the player's gauge, which is handed the actor itself on a change of health, where
 * MonsterHPGauge gets a ratio.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PlayerActor;

/// The player's health, above the character.
class PlayerGaugeCanvas final : public SceneService<PlayerGaugeCanvas> {
public:
    static void Describe(Fields& fields);
    static Ref<SceneObject> Template();

    void InitializeGauge(PlayerActor& playerActor);
    void OnChangedHP(PlayerActor& playerActor);
};
