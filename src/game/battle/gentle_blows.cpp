#include "game/battle/gentle_blows.h"

#include <algorithm>
#include <cmath>

#include "game/account/contents_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"

namespace {

/// How a hero bears blows, in shares of his HP: so much he feels whole, from there on ever less, and never more than
/// that.
struct Bearing {
    float whole, grows, most;

    static Bearing In(int chapter) {
        constexpr int kLearnsUntil = 4;  // chapters
        // Foes on Open Water strike many times as hard as anybody can bear.
        if (!BattleManager::IsNodeWar() && !ContentsManager::HasClearRoad(chapter)) return {0.125f, 0.18f, 1.f / 3};
        return chapter > 0 && chapter <= kLearnsUntil ? Bearing{0.14f, 0.35f, 0.2f} : Bearing{0.15f, 0.35f, 0.45f};
    }
};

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

float GentleBlows::TakenBy(float blow, int chapter) {
    const auto [whole, grows, most] = Bearing::In(chapter);
    return blow <= whole ? blow : std::min(most, whole * (1 + grows * std::log(blow / whole)));
}

float GentleBlows::Soften(float damage, const ActorStatus& hero) {
    constexpr float kFirstRoad = 0.25f, kTogether = 0.34f, kFelt = 0.01f;  // no blow is for nothing
    constexpr float kLow = 0.5f, kHeldBack = 0.5f;
    const float maxHp = hero.GetValue(eActorStatus::MaxHp);
    const int chapter = StageManager::Exists() ? StageManager::instance().playChapter : 0;
    const float single = TakenBy(damage / maxHp, chapter);
    if (!AreHere()) return single * maxHp;
    float left = chapter == 0 ? kFirstRoad : kTogether;
    if (chapter == 0 && hero.GetHPRatio() < kLow) left *= kHeldBack;
    left -= _losses.Sum();
    const float share = std::min(single, std::max(left, kFelt));
    _losses.Add(share);
    return share * maxHp;
}
