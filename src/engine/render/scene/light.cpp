/*
 * Keeps the list of lights that are switched on and turns a light's colour into linear brightness.
 */
#include "engine/render/scene/light.h"

#include "engine/core/fields.h"

namespace {
std::vector<Light*> s_lights;
}

void Light::Describe(Fields& fields) {
    fields.Add<&Light::kind, &Light::color, &Light::intensity, &Light::range>();
}

const std::vector<Light*>& Light::All() {
    return s_lights;
}

Vec3 Light::Brightness() const {
    // Squaring stands in for the gamma curve: 0.5 becomes 0.25.
    return Vec3(color.r * color.r, color.g * color.g, color.b * color.b) * intensity;
}

void Light::OnEnabled() {
    s_lights.push_back(this);
}

void Light::OnDisabled() {
    std::erase(s_lights, this);
}
