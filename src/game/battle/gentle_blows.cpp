#include "game/battle/gentle_blows.h"

#include <algorithm>
#include <cmath>

#include "game/account/contents_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"

namespace {

bool IsOnOpenWater() {
    return StageManager::Exists() && !BattleManager::IsNodeWar() &&
           !ContentsManager::HasClearRoad(StageManager::instance().playChapter);
}

/// Foes on Open Water strike many times as hard as anybody can bear: each level still takes something off their blows.
/// Far beyond what he is ready for, three of them send him home.
float LimitFarBlow(float damage, float most) {
    constexpr float kGrows = 0.18f, kFarBeyond = 4.f / 3;
    const float half = most / 2;
    return damage <= half ? damage : std::min(kFarBeyond * most, half * (1 + kGrows * std::log(damage / half)));
}

}  // namespace

float LimitBlow(float damage, float most) {
    const float half = most / 2;
    return damage <= half ? damage : most - half * std::exp(1 - damage / half);
}

bool GentleBlows::AreHere() {
    return StageManager::Exists() &&
           StageManager::instance().playChapter <=
               BattleInstanceManager::instance().GetCachedGlobalConstantInt("GentleChapterLimit");
}

float GentleBlows::MostOfOne(int chapter) {
    constexpr int kLearnsUntil = 4;  // chapters
    constexpr float kLearning = 0.2f;
    return chapter > 0 && chapter <= kLearnsUntil
               ? kLearning
               : BattleInstanceManager::instance().GetCachedGlobalConstantFloat("HeroHitLimit");
}

float GentleBlows::Soften(float damage, const ActorStatus& hero) {
    constexpr float kFirstRoad = 0.25f, kTogether = 0.34f, kFelt = 0.01f;  // no blow is for nothing
    constexpr float kLow = 0.5f, kHeldBack = 0.5f;
    const float maxHp = hero.GetValue(eActorStatus::MaxHp);
    const int chapter = StageManager::Exists() ? StageManager::instance().playChapter : 0;
    const float single = MostOfOne(chapter);
    if (!AreHere()) return (IsOnOpenWater() ? LimitFarBlow : LimitBlow)(damage, single * maxHp);
    float left = chapter == 0 ? kFirstRoad : kTogether;
    if (chapter == 0 && hero.GetHPRatio() < kLow) left *= kHeldBack;
    left -= _losses.Sum();
    left = std::min(left, single);
    const float share = LimitBlow(damage / maxHp, std::max(left, kFelt));
    _losses.Add(share);
    return share * maxHp;
}
