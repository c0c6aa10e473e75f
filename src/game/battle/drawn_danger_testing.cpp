/*
 * Sorts the renderers that exist at the moment of construction into red shapes, light fans,
 * warning bursts and safe places, then answers questions about single points from those lists.
 * Nothing is refreshed later and the lists hold bare pointers, so make a new one for each look and
 * drop it before the scene changes.
 */
#include "game/battle/drawn_danger_testing.h"

#include <algorithm>

#include "engine/core/scene_object.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/spent_ground.h"

DrawnDanger::DrawnDanger() {
    for (const Renderer* renderer : Renderer::All()) {
        if (const auto* shape = dynamic_cast<const SoftShape*>(renderer)) Add(*shape);
        if (const auto* fan = dynamic_cast<const LightFan*>(renderer)) _fans.push_back(fan);
        const auto* particles = dynamic_cast<const ParticleSystem*>(renderer);
        if (particles && particles->particles.look == eEffectShape::Warning && particles->particleCount() > 0)
            _bursts.push_back(particles);
    }
}

void DrawnDanger::Add(const SoftShape& shape) {
    // A pool or seething ground counts as red whatever its colour; other shapes need much red and
    // little green.
    const bool isRed = shape.shape == eEffectShape::Pool || shape.shape == eEffectShape::Seething ||
                       (shape.color.r > 0.8f && shape.color.g < 0.4f);
    // Spent ground is left out before its name is looked at, so it can neither endanger nor
    // protect.
    if (shape.object().Get<SpentGround>()) return;
    if (shape.object().name == "Safe")
        _safe.push_back(&shape);
    else if (isRed && !shape.facesCamera)
        _red.push_back(&shape);
}

bool DrawnDanger::Covers(const Vec3& place) const {
    const auto covers = [&](const auto* shape) { return shape->Covers(place); };
    const auto burns = [&](const ParticleSystem* burst) {
        return Length(Flat(place - burst->transform().position())) < burst->particles.size.to;
    };
    // One safe shape over the place outweighs all danger there.
    return std::none_of(_safe.begin(), _safe.end(), covers) &&
           (std::any_of(_red.begin(), _red.end(), covers) || std::any_of(_fans.begin(), _fans.end(), covers) ||
            std::any_of(_bursts.begin(), _bursts.end(), burns));
}

float DrawnDanger::WayOut(const Vec3& from) const {
    // Tries rings of sixteen points, each 0.1 m wider than the last, so the first free point gives
    // the shortest way to within a step. If nothing is free the answer is 12.
    constexpr float kStep = 0.1f, kFurthest = 12;
    constexpr int kDirections = 16;
    for (float way = 0; way < kFurthest; way += kStep)
        for (int i = 0; i < kDirections; ++i)
            if (!Covers(from + AngleAxis(360.f / kDirections * float(i), kUp) * kForward * way)) return way;
    return kFurthest;
}
