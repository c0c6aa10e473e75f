/*
 * Counts foes who fall in a row and, when three fall at nearly the same time, shows one effect
 * amid them. Add keeps the falls of the last moment, from which shareOfEach works out how many
 * pieces each may show.
 */
#include "game/battle/felled_row.h"

#include "engine/core/game_time.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/team.h"

namespace {

constexpr double kPause = 1.5, kAtOnce = 0.2;  // seconds

}  // namespace

void FelledRow::Add(const Vec3& place) {
    constexpr std::size_t kMany = 3;
    const double now = Time::now();
    // The exchange gives the time of the fall before while storing this one; 1.5 seconds or more
    // between them start again at 1.
    _length = now - std::exchange(_last, now) < kPause ? _length + 1 : 1;
    std::erase_if(_together, [&](const Felled& felled) { return now - felled.time > kAtOnce; });
    _together.push_back({now, place});
    if (_together.size() != kMany || !BattleManager::Exists()) return;  // those after them belong to the same moment
    Vec3 middle(0);
    for (const Felled& felled : _together) middle += felled.place / float(kMany);
    auto& battle = BattleInstanceManager::instance();
    Team::SetOwner(*battle.GetCachedObject(BattleManager::instance().manyFallPrefab, middle, kNoRotation),
                   Team::DefaultAlly);
}

float FelledRow::shareOfEach() const {
    constexpr float kFew = 4, kMany = 9, kAmidMany = 0.35f;
    const double now = Time::now();
    const auto others =
        std::ranges::count_if(_together, [&](const Felled& felled) { return now - felled.time <= kAtOnce; });
    const auto stand = float(BattleInstanceManager::instance().GetLiveMonsterList().size());
    // One fall alone gives 1, two at once 2/3 each, three 1/2. From 4 to 9 living foes this
    // shrinks further, down to 0.35 of it.
    return 2 / float(std::max<std::ptrdiff_t>(others, 1) + 1) *
           Lerp(1.f, kAmidMany, Clamp01((stand - kFew) / (kMany - kFew)));
}
