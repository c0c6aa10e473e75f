/*
 * Registers with Fields the flag and the two lists that say what a hit object drops once it has
 * struck something.
 */
#include "game/battle/hitobject/hit_object_disable_after_collision.h"

#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"

void HitObjectDisableAfterCollision::Describe(Fields& fields) {
    fields.Add<&HitObjectDisableAfterCollision::disableHitObjectAfterCollision,
               &HitObjectDisableAfterCollision::DeactivateObjectsAfterCollision,
               &HitObjectDisableAfterCollision::DisableParticlesAfterCollision>();
}
