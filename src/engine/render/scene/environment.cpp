/*
 * Lists the fields of Air and Atmosphere and finds the light that counts as the sun.
 */
#include "engine/render/scene/environment.h"

#include "engine/core/fields.h"
#include "engine/render/scene/light.h"

void Air::Describe(Fields& fields) {
    fields.Add<&Air::sky, &Air::ground, &Air::rim, &Air::rimIntensity, &Air::fogLow, &Air::fogHigh, &Air::fogHeight,
               &Air::fogDepth, &Air::fogDistance, &Air::fogReach, &Air::outline>();
}

const Light* Environment::FindSun() {
    if (sun) return sun.Get();
    // Without a sun that was set, the first directional light in the list wins; null when there is
    // none.
    for (const Light* light : Light::All())
        if (light->kind == eLight::Directional) return light;
    return nullptr;
}

void Atmosphere::Describe(Fields& fields) {
    fields.Add<&Atmosphere::air>();
}
