#pragma once
#include "game/battle/affector/continuous_affector.h"

/// Gives HP or SP at once.
///
/// iValue1 0 HP, 1 SP · fValue2 share of what is there · fValue3 of the maximum · fValue4 of the damage that caused it
class HealAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::Heal;
    /// HP, or SP, by a share of the maximum.
    static void Apply(Actor& actor, float ofMaximum, bool sp = false);
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Lies on the one who is struck and heals the attacker.
///
/// iValue1 0 HP, 1 SP · fValue3 share of the maximum · fValue2 seconds until the same attacker gets it again · sValue4
/// effect on the attacker
class HealForAttackerAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::HealForAttacker;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Gives HP or SP bit by bit.
///
/// fValue1 duration · fValue2 seconds between two times · iValue1 1 SP, else HP · fValue3 share of the maximum ·
/// fValue4 of the damage that caused it · iValue2 1: the skill button does not blink
class HealOverTimeAffector final : public Continuous<eAffectorType::HealOverTime> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;

    float _remainTickTime = 0;
    float _hitParameterDamage = 0;
};

/// SP for every hit that is taken.
///
/// fValue1 duration · fValue2 share of the maximum · iValue1 1: only from bosses
class HealSpOnDamageAffector final : public Continuous<eAffectorType::HealSpOnDamage> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor, bool byBossMonsterActor);
};

/// Now and then a hit gives SP.
///
/// fValue1 duration · fValue2 shortens the time between · fValue3 raises the chance
class HealSpOnHitAffector final : public Continuous<eAffectorType::HealSpOnHit> {
public:
    static void OnHit(AffectorProcessor& affectorProcessor);
};

/// Hits heal the attacker. Strengths add up, but ever more slowly.
///
/// fValue1 duration · fValue2 strength for critical hits · fValue3 for kills · fValue4 for all hits
class VampireAffector final : public Continuous<eAffectorType::Vampire> {
public:
    static void OnCritical(AffectorProcessor& affectorProcessor);
    static void OnHit(AffectorProcessor& affectorProcessor, float damage);
    static void OnKill(AffectorProcessor& affectorProcessor);
};

/// A part of the ultimate's cost comes back.
///
/// fValue1 duration · fValue2 to fValue3 that part
class PaybackSpAffector final : public Continuous<eAffectorType::PaybackSp> {
public:
    /// Another part each time.
    static float GetValue(const AffectorProcessor& affectorProcessor);
};

/// The first ultimate of each stage is free. fValue1 duration
class PaybackSpFullAffector final : public Continuous<eAffectorType::PaybackSpFull> {
public:
    static void OnEventStartStage(AffectorProcessor& affectorProcessor);
    /// True when this one costs nothing.
    static bool OnUseUltimateSp(AffectorProcessor& affectorProcessor);

private:
    bool _readyForPayback = false;
};
