#pragma once
#include <array>

#include "engine/core/instances.h"

/// What the player was hurt by: the ground under him, a shot, or something that he touched.
enum class eHurtBy { Ground, Shot, Touch, Amount };

/// Counts that for the stage he is on: who has fallen is told how to avoid it.
class HurtCauses final : public SceneService<HurtCauses> {
public:
    void Add(eHurtBy cause);
    eHurtBy Most() const;

private:
    std::array<int, std::size_t(eHurtBy::Amount)> _counts{};
    int _stage = 0;
};
