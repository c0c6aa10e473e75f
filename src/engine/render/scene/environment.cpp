#include "engine/render/scene/environment.h"

#include "engine/core/fields.h"
#include "engine/render/scene/light.h"

void Air::Describe(Fields& fields) {
    fields("sky", &Air::sky)("ground", &Air::ground)("rim", &Air::rim)("rimIntensity", &Air::rimIntensity)(
        "fogLow", &Air::fogLow)("fogHigh", &Air::fogHigh)("fogHeight", &Air::fogHeight)("fogDepth", &Air::fogDepth)(
        "fogDistance", &Air::fogDistance)("fogReach", &Air::fogReach);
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
