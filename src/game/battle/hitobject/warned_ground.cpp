#include "game/battle/hitobject/warned_ground.h"

#include <algorithm>

#include "game/battle/hitobject/attack_indicator.h"

bool WarnedGround::IsNear(const Vec3& place, float distance) const {
    return std::any_of(_warnings.begin(), _warnings.end(),
                       [&](const AttackIndicator* warning) { return warning->IsNear(place, distance); });
}

bool WarnedGround::IsFresh(const Vec3& place) const {
    constexpr float kFresh = 0.5f;
    return std::any_of(_warnings.begin(), _warnings.end(), [&](const AttackIndicator* warning) {
        return warning->progress() < kFresh && warning->IsNear(place, 0);
    });
}
