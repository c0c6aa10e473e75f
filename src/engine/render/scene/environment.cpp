#include "engine/render/scene/environment.h"

#include "engine/core/fields.h"
#include "engine/render/scene/light.h"

void Air::Describe(Fields& fields) {
    fields("sky", &Air::sky);
    fields("ground", &Air::ground);
    fields("rim", &Air::rim);
    fields("rimIntensity", &Air::rimIntensity);
    fields("fogLow", &Air::fogLow);
    fields("fogHigh", &Air::fogHigh);
    fields("fogHeight", &Air::fogHeight);
    fields("fogDepth", &Air::fogDepth);
    fields("fogDistance", &Air::fogDistance);
    fields("fogReach", &Air::fogReach);
}

const Light* Environment::FindSun() {
    if (sun) return sun.Get();
    for (const Light* light : Light::All())
        if (light->kind == eLight::Directional) return light;
    return nullptr;
}

void Atmosphere::Describe(Fields& fields) {
    fields("air", &Atmosphere::air);
}
