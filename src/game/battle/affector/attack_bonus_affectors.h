#pragma once
#include "game/battle/affector/continuous_affector.h"

/// Attack that depends on HP.
///
/// fValue1 duration · fValue2 value · iValue1 0: grows with what the owner has lost, 1: only unhurt, 2: against
/// monsters that have at least fValue3 of their HP
class AddAttackByHpAffector final : public Continuous<eAffectorType::AddAttackByHp> {
public:
    static float GetValue(const AffectorProcessor& affectorProcessor);
    static float GetValueType2(const AffectorProcessor& affectorProcessor, float defenderActorHpRatio);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
};

/// Critical hits grow with what the target has lost.
///
/// fValue1 duration · fValue2 value
class AddCriticalDamageByTargetHpAffector final : public Continuous<eAffectorType::AddCriticalDamageByTargetHp> {
public:
    static float GetValue(const AffectorProcessor& affectorProcessor, float targetHpRate);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
};

/// Attack grows with each kill until the owner is hurt. The player's side counts together.
///
/// fValue1 duration · fValue2 value for each kill
class AddAttackByContinuousKillAffector final : public Continuous<eAffectorType::AddAttackByContinuousKill> {
public:
    static float GetValue(const AffectorProcessor& affectorProcessor);
    static void OnKill(AffectorProcessor& affectorProcessor);
    static void OnDamage(AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    bool isAlly() const;
    int killCount() const;
    void SetKillCount(int count);

    int _continuousKillCount = 0;
};

/// SP gain that depends on the owner's HP.
///
/// fValue1 duration · fValue2 value · iValue1 0: grows with what it has lost, 1: only unhurt, 2: from half HP on
class AddSpGainByHpAffector final : public Continuous<eAffectorType::AddSpGainByHp> {
public:
    static float GetValue(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
};

/// Remembers whether the owner has struck since its last attack.
///
/// iValue1 the hits that count, iValue2 the attacks that begin anew: 1 flying ones, 2 areas, else all
class HitFlagAffector final : public Upgrade<eAffectorType::HitFlag> {
public:
    static void OnHit(AffectorProcessor& affectorProcessor, eTargetDetectType targetDetectType);
    static void OnEventAttack(AffectorProcessor& affectorProcessor, eTargetDetectType targetDetectType);
    static bool GetHitted(const AffectorProcessor& affectorProcessor);

private:
    bool _hitted = false;
};
