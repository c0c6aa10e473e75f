/*
 * Caps the share of HP a blow takes, alone and together with those just before it, up to a chapter
 * given by a global constant.
 */
#include "game/battle/gentle_bosses.h"

#include <algorithm>

#include "engine/core/game_time.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"

float GentleBosses::Soften(float share) {
    constexpr float kOneBlow = 0.33f, kTogether = 0.5f;
    constexpr double kTogetherWithin = 1;  // seconds
    const int lastChapter = BattleInstanceManager::instance().GetCachedGlobalConstantInt("GentleChapterLimit");
    if (!StageManager::Exists() || StageManager::instance().playChapter > lastChapter) return share;
    if (Time::now() >= _calmFrom) _lost = 0;
    // Three quick blows of 0.4 take 0.33, 0.17 and 0.
    share = std::min({share, kOneBlow, kTogether - _lost});
    // A blow that takes nothing does not prolong the second in which losses add up.
    if (share <= 0) return 0;
    _lost += share;
    _calmFrom = Time::now() + kTogetherWithin;
    return share;
}
