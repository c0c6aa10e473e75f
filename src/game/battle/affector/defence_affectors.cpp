/*
 * Answers the questions asked while damage is worked out: how much is taken off, added, thrown
 * back or ignored. The static methods look up the effects of their type on the processor; some add
 * up all of them, others go by the first alone. Many also act while answering, by showing effects
 * or words, starting timers or rolling a chance, so they should be asked once for each hit.
 */
#include "game/battle/affector/defence_affectors.h"

#include <algorithm>
#include <limits>

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/damage_steps.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"

// ---- Less damage

float ReduceDamageAffector::OnDamage(const AffectorProcessor& affectorProcessor, eReduceDamageType eType) {
    // Indexed by eReduceDamageType, so the order of the slots must match the values of that enum.
    static constexpr float Row::*kSlots[] = {&Row::fValue1, &Row::fValue2, &Row::fValue3, &Row::fValue4};
    affectorProcessor.ForEach<ReduceDamageAffector>(
        [](const ReduceDamageAffector& own) { own.ShowFollowingEffect(own.sValue4()); });
    return affectorProcessor.Sum<ReduceDamageAffector>(kSlots[eType]);
}

void ReduceDamageAffector::Start(const HitParameter& /*hitParameter*/) {
    // iValue1 is in milliseconds: 1500 ends it after 1.5 s. At zero or less no such end is set.
    if (_row.iValue1 > 0) EndIn(float(_row.iValue1) * 0.001f);
}

// Every hit opens the window of fValue3 seconds anew; windows do not add up. GetValue counts only
// effects whose window is open, so the hit that opens it is reduced only if this is called first.
void ReduceContinuousDamageAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    affectorProcessor.ForEach<ReduceContinuousDamageAffector>(
        [](ReduceContinuousDamageAffector& own) { own._reduceDamageTime = Time::now() + own._row.fValue3; });
}

float ReduceContinuousDamageAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    float value = 0;
    affectorProcessor.ForEach<ReduceContinuousDamageAffector>([&](const ReduceContinuousDamageAffector& own) {
        if (Time::now() < own._reduceDamageTime) value += own._row.fValue2;
    });
    return value;
}

// Holds only during the actions named "Attack" and "Ultimate"; without the effect or a current
// action it is false.
bool StandFastAffector::Stands(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<StandFastAffector>();
    const ActionInfo* action = own ? own->_actor->actionController->GetCurrentActionInfo() : nullptr;
    return action && (action->actionName == "Attack" || action->actionName == "Ultimate");
}

float StandFastAffector::OnDamage(const AffectorProcessor& affectorProcessor) {
    if (!Stands(affectorProcessor)) return 0;
    // First cannot be null here, since Stands is true only when there is such an effect.
    const auto& own = *affectorProcessor.First<StandFastAffector>();
    own.ShowEffect(own.sValue4(), own._actor->transform().position(), kNoRotation);
    return own._row.fValue2;
}

// Limits one hit in two ways, the shell first. With 1000 MaxHp, 800 HP and fValue3 at 0.7, a hit
// of 250 is cut to the 100 outside the shell. At 700 HP the next hit does 0, and so on until the
// effect ends. Damage that does not reach the shell is still capped at the share fValue2 of full
// health.
float DefenseStrongDamageAffector::OnDamage(const AffectorProcessor& affectorProcessor, float damage) {
    auto* own = affectorProcessor.First<DefenseStrongDamageAffector>();
    if (!own) return damage;
    if (const float outside = own->OutsideShell(); damage > outside) {
        own->ShowShell();
        return outside;
    }
    const float most = own->_actor->actorStatus->GetValue(eActorStatus::MaxHp) * own->_row.fValue2;
    if (damage <= most) return damage;
    ShowWord(eFloatingDamageType::DefenseStrongDamage, *own->_actor);
    return most;
}

/// A shell is a lesson of the first road: elsewhere nobody needs it.
void DefenseStrongDamageAffector::Start(const HitParameter& /*hitParameter*/) {
    // Having no StageManager counts as elsewhere too. Rows without a shell, with fValue3 at zero,
    // stay everywhere.
    const bool isFirstRoad = StageManager::Exists() && StageManager::instance().playChapter == 0;
    if (_row.fValue3 > 0 && !isFirstRoad) SetFinalized();
}

float DefenseStrongDamageAffector::OutsideShell() const {
    constexpr float kRounding = 0.001f;
    const ActorStatus& status = *_actor->actorStatus;
    // Health brought down exactly to the shell may come out a hair below it by rounding. Without
    // the tolerance the shell would then vanish and let the next hit through.
    const bool hasShell = _row.fValue3 > 0 && status.GetHPRatio() > _row.fValue3 - kRounding;
    // No damage is greater than this, so the caller goes on to its second limit.
    if (!hasShell) return std::numeric_limits<float>::max();
    // Within that tolerance the difference can be slightly negative, which would turn the hit into
    // healing.
    return std::max(status.GetHP() - _row.fValue3 * status.GetValue(eActorStatus::MaxHp), 0.f);
}

void DefenseStrongDamageAffector::ShowShell() {
    constexpr float kRead = 2.5f, kAgain = 6;  // seconds
    ShowFollowingEffect(sValue4());
    ShowWord(eFloatingDamageType::DefenseStrongDamage, *_actor);
    // The effect and the word come with every held hit, the toast at most once in 6 s. The wait
    // starts only when a toast is really shown, so a hit while the hero is not standing does not
    // use it up.
    if (_row.sValue1.empty() || Time::now() < _tellsAt || !BattleToastCanvas::IsHeroStanding()) return;
    _tellsAt = Time::now() + kAgain;
    BattleToastCanvas::instance().ShowToast(GetString(_row.sValue1), kRead, 1, _actor.Get());
}

// Any message ends the effect, whatever its text; this is how a shell is broken from outside.
void DefenseStrongDamageAffector::SendInfo(const std::string& /*arg*/) {
    SetFinalized();
}

// ---- More damage, and back to the attacker

float EnlargeDamageAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    return affectorProcessor.Sum<EnlargeDamageAffector>(&Row::fValue2);
}

void ReflectDamageAffector::OnDamage(AffectorProcessor& affectorProcessor, Actor& attackerActor, float damage,
                                     bool normalAttack) {
    constexpr float kVolley = 0.5f;  // seconds
    const float share = affectorProcessor.Sum<ReflectDamageAffector>(&Row::fValue2);
    const float attackerHp = attackerActor.actorStatus->GetHP();
    // An attacker with 1 HP or less has nothing that could be taken, see the limit below.
    if (share == 0 || attackerHp <= 1) return;
    float thrownBack = share * damage;
    if (attackerActor.IsPlayerActor()) {
        // The pause between volleys is kept in the first effect only, though the share is the sum
        // of all. A player is thus hurt at most once in 0.5 s, however many effects there are, and
        // only for normal attacks.
        auto* own = affectorProcessor.First<ReflectDamageAffector>();
        if (!normalAttack || Time::now() < own->_nextVolley) return;
        own->_nextVolley = Time::now() + kVolley;
        const float limit = BattleInstanceManager::instance().GetCachedGlobalConstantFloat("ThrownBackLimit");
        // Caps what a player gets back at a share of his own full health, since his damage can be
        // far greater than that.
        thrownBack = std::min(thrownBack, limit * attackerActor.actorStatus->GetValue(eActorStatus::MaxHp));
        CountHitOnPlayer(attackerActor, thrownBack, eHurtBy::Touch, affectorProcessor.actor.Get());
    }
    // Thrown-back damage never kills: with 30 HP left and 50 thrown back, the attacker loses 29.
    attackerActor.actorStatus->AddHP(-std::min(thrownBack, attackerHp - 1));
    ChangeActorStatusAffector::OnDamage(*attackerActor.affectorProcessor);
    CallAffectorValueAffector::OnEvent(*attackerActor.affectorProcessor, CallAffectorValueAffector::OnDamage, damage);
}

// ---- No damage

bool ImmortalWillAffector::CheckImmortal(const AffectorProcessor& affectorProcessor) {
    static constexpr float kHitsUntilDeath = 4.5f;  // of monsters on a player as strong as the chapter asks for
    const auto* first = affectorProcessor.First<ImmortalWillAffector>();
    if (!first) return false;
    bool immortal = false;
    // A single effect with iValue1 at 1 makes it certain, and no chance is rolled.
    affectorProcessor.ForEach<ImmortalWillAffector>(
        [&](const ImmortalWillAffector& own) { immortal = immortal || own._row.iValue1 == 1; });
    if (!immortal) {
        const float will = kHitsUntilDeath * affectorProcessor.Sum<ImmortalWillAffector>(&Row::fValue2);
        // A summed fValue2 of 0.2 gives a will of 0.9 and a chance of 0.9 / 1.9, about 47 percent.
        // Zero is ruled out on its own, because a roll of exactly 0 would pass the comparison.
        immortal = will != 0 && Random::global().Value() <= will / (will + 1);
    }
    if (immortal) ShowWord(eFloatingDamageType::Immortal, *first->_actor);
    return immortal;
}

bool InvincibleAffector::CheckInvincible(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<InvincibleAffector>();
    // With iValue3 at 1 it protects without showing the word. Only the first effect decides that.
    if (own && own->_row.iValue3 != 1) ShowWord(eFloatingDamageType::Invincible, *own->_actor);
    return own;
}
