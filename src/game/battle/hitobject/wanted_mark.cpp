#include "game/battle/hitobject/wanted_mark.h"

#include "engine/core/scene_object.h"
#include "game/battle/actor_status.h"
#include "game/battle/monster_actor.h"

void WantedMark::Describe(Fields& fields) {
    fields.Add<&WantedMark::ring>();
}

void WantedMark::OnEnabled() {
    _bearer = object().GetInParents<MonsterActor>();
    if (_bearer) _bearer->wanted = true;
    ring->SetActive(true);
}

void WantedMark::OnUpdate() {
    if (_bearer && _bearer->actorStatus->IsDie()) ring->SetActive(false);
}

void WantedMark::OnDisabled() {
    if (_bearer) _bearer->wanted = false;
}
