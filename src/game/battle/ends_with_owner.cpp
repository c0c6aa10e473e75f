/*
 * Switches an effect's object off once the actor it watches is dead; with no owner set it is left
 * alone.
 */
#include "game/battle/ends_with_owner.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"

void EndsWithOwner::Watch(SceneObject& effect, Actor& owner) {
    if (auto* self = effect.Get<EndsWithOwner>()) self->_owner = &owner;
}

void EndsWithOwner::OnUpdate() {
    if (_owner && _owner->actorStatus->IsDie()) object().SetActive(false);
}
