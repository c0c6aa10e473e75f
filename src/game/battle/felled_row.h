#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"

/// Foes who fall soon after one another: each is heard a step higher than the last, and several at once are a moment.
class FelledRow final : public SceneService<FelledRow> {
public:
    void Add(const Vec3& place);
    /// Without a pause, with the last one.
    int length() const { return _length; }
    /// How much of his pieces each of those shows who fall at once: together they would hide who still stands, and the
    /// more do, the fewer pieces fly.
    float shareOfEach() const;

private:
    struct Felled {
        double time;
        Vec3 place;
    };
    std::vector<Felled> _together;
    double _last = 0;
    int _length = 0;
};
