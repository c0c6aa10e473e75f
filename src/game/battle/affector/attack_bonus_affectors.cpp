/*
 * Turns the HP of owner or target, kill streaks and earlier hits into bonus values and flags for
 * the battle code. The value functions add up the matching effects on one processor and give 0
 * when there are none. The streak grows in OnKill and falls to zero in OnDamage, while GetValue
 * only reads it. The hit flag works alike: a matching hit raises it and a matching attack lowers
 * it again.
 */
#include "game/battle/affector/attack_bonus_affectors.h"

#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/team.h"

namespace {

/// The part of a value that the owner's HP gives it: with what it has lost, or only from a share of it on.
float PartByHp(const Actor& owner, int type) {
    // With type 0 and fValue2 0.5, an owner at 70% HP has lost 0.3 and so gains 0.15.
    const float hpRatio = owner.actorStatus->GetHPRatio();
    switch (type) {
        case 0:
            return 1 - hpRatio;
        case 1:
            // The comparison becomes 1 or 0, so the bonus is granted whole or not at all.
            return hpRatio >= 1;
        case 2:
            return hpRatio >= 0.5f;
        default:
            return 0;
    }
}

}  // namespace

float AddAttackByHpAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    float value = 0;
    affectorProcessor.ForEach<AddAttackByHpAffector>([&](const AddAttackByHpAffector& own) {
        // Type 2 is left to GetValueType2, since it depends on the defender. PartByHp would
        // measure the owner's half HP instead.
        if (own._row.iValue1 != 2) value += own._row.fValue2 * PartByHp(*own._actor, own._row.iValue1);
    });
    return value;
}

float AddAttackByHpAffector::GetValueType2(const AffectorProcessor& affectorProcessor, float defenderActorHpRatio) {
    float value = 0;
    affectorProcessor.ForEach<AddAttackByHpAffector>([&](const AddAttackByHpAffector& own) {
        // The threshold itself counts: with fValue3 0.7, a defender at exactly 70% HP still brings
        // the whole fValue2.
        if (own._row.iValue1 == 2 && own._row.fValue3 <= defenderActorHpRatio) value += own._row.fValue2;
    });
    return value;
}

float AddCriticalDamageByTargetHpAffector::GetValue(const AffectorProcessor& affectorProcessor, float targetHpRate) {
    return (1 - targetHpRate) * affectorProcessor.Sum<AddCriticalDamageByTargetHpAffector>(&Row::fValue2);
}

float AddSpGainByHpAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    float value = 0;
    affectorProcessor.ForEach<AddSpGainByHpAffector>(
        [&](const AddSpGainByHpAffector& own) { value += own._row.fValue2 * PartByHp(*own._actor, own._row.iValue1); });
    return value;
}

// ---- Kills in a row

bool AddAttackByContinuousKillAffector::isAlly() const {
    return _actor->team->teamId() == Team::DefaultAlly;
}

// Allies read the one count kept by the battle manager, others the count in this effect.
// SetKillCount has to choose the same place.
int AddAttackByContinuousKillAffector::killCount() const {
    return isAlly() ? BattleInstanceManager::instance().allyContinuousKillCount() : _continuousKillCount;
}

void AddAttackByContinuousKillAffector::SetKillCount(int count) {
    if (isAlly())
        BattleInstanceManager::instance().SetAllyContinuousKillCount(count);
    else
        _continuousKillCount = count;
}

float AddAttackByContinuousKillAffector::GetValue(const AffectorProcessor& affectorProcessor) {
    float value = 0;
    affectorProcessor.ForEach<AddAttackByContinuousKillAffector>(
        [&](const AddAttackByContinuousKillAffector& own) { value += own._row.fValue2 * float(own.killCount()); });
    return value;
}

void AddAttackByContinuousKillAffector::OnKill(AffectorProcessor& affectorProcessor) {
    bool counted = false;  // several effects of an ally share one count
    affectorProcessor.ForEach<AddAttackByContinuousKillAffector>([&](AddAttackByContinuousKillAffector& own) {
        // Two effects on an ally raise a shared count of 4 to 5, not 6. For others the flag stays
        // false, so each effect raises its own.
        if (!counted) own.SetKillCount(own.killCount() + 1);
        counted = own.isAlly();
    });
}

void AddAttackByContinuousKillAffector::OnDamage(AffectorProcessor& affectorProcessor) {
    affectorProcessor.ForEach<AddAttackByContinuousKillAffector>([](AddAttackByContinuousKillAffector& own) {
        if (own.killCount() != 0) own.SetKillCount(0);
    });
}

// ---- Whether it has struck

namespace {

// Types other than 1 and 2 match whatever the detect type is.
bool Matches(int type, eTargetDetectType targetDetectType) {
    if (type == 1) return targetDetectType == eTargetDetectType::Collider;
    return type != 2 || targetDetectType == eTargetDetectType::Area;
}

}  // namespace

void HitFlagAffector::OnHit(AffectorProcessor& affectorProcessor, eTargetDetectType targetDetectType) {
    auto* own = affectorProcessor.First<HitFlagAffector>();
    if (own && own->IsOwnerAlive() && Matches(own->_row.iValue1, targetDetectType)) own->_hitted = true;
}

void HitFlagAffector::OnEventAttack(AffectorProcessor& affectorProcessor, eTargetDetectType targetDetectType) {
    auto* own = affectorProcessor.First<HitFlagAffector>();
    // Unlike OnHit, this doesn't ask whether the owner lives, and it filters by iValue2 rather
    // than iValue1.
    if (own && Matches(own->_row.iValue2, targetDetectType)) own->_hitted = false;
}

bool HitFlagAffector::GetHitted(const AffectorProcessor& affectorProcessor) {
    const auto* own = affectorProcessor.First<HitFlagAffector>();
    return own && own->_hitted;
}
