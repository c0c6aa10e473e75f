#pragma once
#include "engine/core/instances.h"

/// What has been bought since the last walk shows on the next one: foes who would have stood one hit more break in
/// gold.
class NewStrength final : public SceneService<NewStrength> {
public:
    /// So many times as hard he hits as on his last walk.
    float times = 1;

    /// `surplus` is what the blows on a foe who falls were worth beyond his health, as a part of it.
    bool Fells(float surplus) const { return 1 + surplus < times; }
};
