#pragma once
#include <optional>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"

class AttackIndicator;

/// All the ground that is red at the moment.
class WarnedGround final : public SceneService<WarnedGround> {
public:
    void Add(const AttackIndicator& warning) { _warnings.push_back(&warning); }
    void Remove(const AttackIndicator& warning) { std::erase(_warnings, &warning); }

    bool IsAny() const { return !_warnings.empty(); }
    /// Whether some of it lies within so many metres of a place.
    bool IsNear(const Vec3& place, float distance) const;
    /// Whether a blow has only just been announced there: another one that falls with it could not be told from it.
    bool IsFresh(const Vec3& place) const;
    /// Somebody begins to strike there: his warning is seen a moment later.
    void Announce(const Vec3& place);

    /// Whether a blow will land exactly there.
    bool Covers(const Vec3& place) const;
    struct Refuge {
        Vec3 middle{0};
        float away = 0;  // metres to where it begins
    };
    /// For somebody who stands where a blow will land: the nearest place on the floor with room for him where none
    /// does. Nothing for others, and when there is no such place.
    std::optional<Refuge> FindRefuge(const Vec3& from) const;

private:
    Vec3 InMiddle(const Vec3& place, const Vec3& ahead) const;

    std::vector<const AttackIndicator*> _warnings;
    Vec3 _announced{0};  // the last one
    double _announcedAt = -1;
};
