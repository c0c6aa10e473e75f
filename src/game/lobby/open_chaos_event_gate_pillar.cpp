/*
 * Swaps the resting particles for those of a touch and restarts the shake; nothing here swaps them
 * back, so later touches only repeat the shake.
 */
#include "game/lobby/open_chaos_event_gate_pillar.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/tween_animation.h"

void OpenChaosEventGatePillar::Describe(Fields& fields) {
    using O = OpenChaosEventGatePillar;
    fields.Add<&O::shakeTweenAnimation, &O::baseParticleRootObject, &O::touchParticleRootObject>();
}

void OpenChaosEventGatePillar::OnTouch() {
    baseParticleRootObject->SetActive(false);
    touchParticleRootObject->SetActive(true);
    shakeTweenAnimation->Restart();
}
