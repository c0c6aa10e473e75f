#pragma once
#include <optional>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"

class AttackIndicator;

/// All the ground that is red at the moment. Where that is much of what one sees, the rest is lit, and where warnings
/// lie over or beside each other, the one that strikes first is the clearest.
class WarnedGround final : public SceneService<WarnedGround> {
public:
    static void Describe(Fields&) {}

    void Add(AttackIndicator& warning) { _warnings.push_back(&warning); }
    void Remove(AttackIndicator& warning) { std::erase(_warnings, &warning); }

    bool IsAny() const { return !_warnings.empty(); }
    /// Whether some of it lies within so many metres of a place.
    bool IsNear(const Vec3& place, float distance) const;
    /// Whether a blow has only just been announced there: another one that falls with it could not be told from it.
    bool IsFresh(const Vec3& place) const;
    /// Somebody begins to strike there: his warning is seen a moment later.
    void Announce(const Vec3& place);

    /// Whether one lands there before so many seconds have passed: what comes later is pale until then.
    bool StrikesBefore(const Vec3& place, float seconds) const;
    /// Whether a blow will land exactly there.
    bool Covers(const Vec3& place) const;
    struct Refuge {
        Vec3 middle{0};
        float away = 0;  // metres to where it begins
    };
    /// For somebody who stands where a blow will land: the nearest place on the floor with room for him where none
    /// does. Nothing for others, and when there is no such place.
    std::optional<Refuge> FindRefuge(const Vec3& from) const;

    /// The part of the floor in the picture where a blow will land.
    float MeasureSeen() const;

    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void PutInOrder();
    Vec3 InMiddle(const Vec3& place, const Vec3& ahead) const;

    std::vector<AttackIndicator*> _warnings;
    double _looksAt = 0;
    bool _isFlooded = false;
    Vec3 _announced{0};  // the last one
    double _announcedAt = -1;
};
