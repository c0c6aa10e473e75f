/*
 * Counts the time since the effect was enabled, and hides its renderers, ends its trails and
 * switches off its object as each lifetime is passed. Enabling sets the clock to 0 and brings
 * renderers and trails back, so the object can be used again.
 */
#include "game/looks/utility/effect_25_controller.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/trail_renderer.h"
#include "game/looks/disable_particle_emission.h"

void Effect25Controller::Describe(Fields& fields) {
    using E = Effect25Controller;
    fields.Add<&E::totalLifeTime, &E::mainParticleLifeTime, &E::mainParticleSystemRendererList, &E::trailLifeTime,
               &E::trailList>();
}

void Effect25Controller::OnEnabled() {
    _time = 0;
    for (const Ref<Renderer>& renderer : mainParticleSystemRendererList) renderer->visible = true;
    for (const Ref<TrailRenderer>& trail : trailList) trail->growing = true;
}

void Effect25Controller::OnUpdate() {
    const float before = std::exchange(_time, _time + Time::delta());
    // True only in the frame that crosses the lifetime: for 0.5, a step from 0.49 to 0.51. A
    // lifetime of 0 is never crossed, since the clock starts there, so that part is not ended.
    const auto ends = [&](float lifeTime) { return before < lifeTime && _time >= lifeTime; };
    if (ends(mainParticleLifeTime))
        for (const Ref<Renderer>& renderer : mainParticleSystemRendererList) renderer->visible = false;
    if (ends(trailLifeTime)) EndTrails();
    if (ends(totalLifeTime)) object().SetActive(false);
}

void Effect25Controller::EndTrails() {
    for (const Ref<TrailRenderer>& trail : trailList) {
        trail->growing = false;
        // Only the first child is handed on.
        const std::vector<SceneObject*>& below = trail->object().children();
        if (!below.empty()) DisableParticleEmission::DisableEmission(*below[0]);
    }
}
