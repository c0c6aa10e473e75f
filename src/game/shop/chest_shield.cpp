/*
 * Moves one shader value over time to close or open the shield on both renderers, and switches its
 * particles at once. Activate sets the direction only; OnUpdate then moves the value a little each
 * frame until it reaches its end.
 */
#include "game/shop/chest_shield.h"

#include "engine/core/game_time.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/shader_property.h"

namespace {

constexpr float kActivationSpeed = 0.8f;
constexpr float kActivationRim = 0.2f;  // beyond its lower end, so that nothing of it stays

}  // namespace

void ChestShield::Describe(Fields& fields) {
    fields.Add<&ChestShield::topRenderer, &ChestShield::bottomRenderer, &ChestShield::particleSystemList>();
}

void ChestShield::Activate(bool active) {
    _activationDir = active ? 1 : -1;
    WriteActivationTime();
    for (const Ref<ParticleSystem>& particles : particleSystemList) particles->SetEmission(active);
}

void ChestShield::OnUpdate() {
    if (_activationDir == 0) return;
    // Opening runs from 1 down to -0.2, a way of 1.2, which at 0.8 per second takes 1.5 seconds.
    const float end = _activationDir > 0 ? 1 : -kActivationRim;
    _activationTime = MoveTowards(_activationTime, end, kActivationSpeed * Time::delta());
    // The exact comparison relies on MoveTowards answering the end itself once it is within reach.
    // A direction of 0 then ends the writing to the materials.
    if (_activationTime == end) _activationDir = 0;
    WriteActivationTime();
}

void ChestShield::WriteActivationTime() {
    static const int s_activationTime = ShaderPropertyId("_ActivationTime");
    for (const Ref<Renderer>& part : {topRenderer, bottomRenderer})
        for (const MaterialRef& material : part->materials()) material->SetFloat(s_activationTime, _activationTime);
}
