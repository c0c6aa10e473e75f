#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"

class AttackIndicator;

/// All the ground that is red at the moment.
class WarnedGround final : public SceneService<WarnedGround> {
public:
    void Add(const AttackIndicator& warning) { _warnings.push_back(&warning); }
    void Remove(const AttackIndicator& warning) { std::erase(_warnings, &warning); }

    /// Whether some of it lies within so many metres of a place.
    bool IsNear(const Vec3& place, float distance) const;
    /// Whether a blow has only just been announced there: another one that falls with it could not be told from it.
    bool IsFresh(const Vec3& place) const;

private:
    std::vector<const AttackIndicator*> _warnings;
};
