#pragma once
#include <vector>

#include "engine/core/math.h"

class LightFan;
class ParticleSystem;
class SoftShape;

/// Everything red that lies on the ground at the moment, and the places in it that are marked as safe.
class DrawnDanger {
public:
    DrawnDanger();
    bool Covers(const Vec3& place) const;
    /// Metres from there to the nearest place that is free.
    float WayOut(const Vec3& from) const;

private:
    void Add(const SoftShape& shape);

    std::vector<const SoftShape*> _red, _safe;
    std::vector<const LightFan*> _fans;
    std::vector<const ParticleSystem*> _bursts;
};
