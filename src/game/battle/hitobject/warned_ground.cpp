#include "game/battle/hitobject/warned_ground.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/hitobject/attack_indicator.h"

bool WarnedGround::IsNear(const Vec3& place, float distance) const {
    return std::any_of(_warnings.begin(), _warnings.end(),
                       [&](const AttackIndicator* warning) { return warning->IsNear(place, distance); });
}

bool WarnedGround::IsFresh(const Vec3& place) const {
    constexpr float kFresh = 0.5f, kSoon = 0.3f, kThere = 1;  // of the time until it strikes; seconds; metres
    if (Time::now() < _announcedAt + kSoon && Length(Flat(place - _announced)) < kThere) return true;
    return std::any_of(_warnings.begin(), _warnings.end(), [&](const AttackIndicator* warning) {
        return warning->progress() < kFresh && warning->IsNear(place, 0);
    });
}

void WarnedGround::Announce(const Vec3& place) {
    _announced = place;
    _announcedAt = Time::now();
}

bool WarnedGround::Covers(const Vec3& place) const {
    return std::ranges::any_of(_warnings, [&](const AttackIndicator* warning) { return warning->Covers(place); }) &&
           std::ranges::none_of(_warnings, [&](const AttackIndicator* warning) { return warning->Spares(place); });
}

/// Of the free ground that begins there, as far as one looks.
Vec3 WarnedGround::InMiddle(const Vec3& place, const Vec3& ahead) const {
    constexpr float kStep = 0.5f, kMost = 2.5f;
    const Ground* ground = BattleInstanceManager::instance().currentGround.Get();
    float free = 0;
    while (free < kMost) {
        const Vec3 next = place + ahead * (free + kStep);
        if (Covers(next) || (ground && !ground->IsInQuadBound(next))) break;
        free += kStep;
    }
    return place + ahead * (free / 2);
}

std::optional<WarnedGround::Refuge> WarnedGround::FindRefuge(const Vec3& from) const {
    if (!Covers(from)) return {};
    constexpr float kStep = 0.5f, kFurthest = 16, kRoom = 0.8f;  // a sliver at the edge of the floor is none
    constexpr int kDirections = 24;
    const Ground* ground = BattleInstanceManager::instance().currentGround.Get();
    for (float way = kStep; way < kFurthest; way += kStep)
        for (int i = 0; i < kDirections; ++i) {
            const Vec3 ahead = AngleAxis(360.f / kDirections * float(i), kUp) * kForward;
            const Vec3 place = from + ahead * way, aside = Vec3(ahead.z, 0, -ahead.x) * kRoom;
            if ((!ground || ground->IsInQuadBound(place)) && !Covers(place) && !Covers(place + ahead * kRoom) &&
                !Covers(place - ahead * kRoom) && !Covers(place + aside) && !Covers(place - aside))
                return Refuge{InMiddle(place, ahead), way};
        }
    return {};
}
