#pragma once
#include <vector>

#include "game/battle/affector/continuous_affector.h"

class Collider;
class Material;

/// Weakens what strikes the owner: a value of 1 halves it, 3 leaves a quarter.
///
/// fValue1 close hits · fValue2 shots · fValue3 touching monsters · fValue4 traps · iValue1 milliseconds, 0 for ever
/// sValue4 effect of a hit
class ReduceDamageAffector final : public Continuous<eAffectorType::ReduceDamage> {
public:
    enum eReduceDamageType { Melee, Collider, Crash, Trap };
    /// Also shows that it helps.
    static float OnDamage(const AffectorProcessor& affectorProcessor, eReduceDamageType eType);

private:
    AffectorRules rules() const override { return {.timed = false}; }
    void Start(const HitParameter& hitParameter) override;
};

/// Weakens hits that follow soon after another one.
///
/// fValue1 duration · fValue2 value, as above · fValue3 seconds for which one hit protects from the next
class ReduceContinuousDamageAffector final : public Continuous<eAffectorType::ReduceContinuousDamage> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor);
    static float GetValue(const AffectorProcessor& affectorProcessor);

private:
    double _reduceDamageTime = 0;
};

/// Who stands and strikes is hurt less, and nothing pushes him.
///
/// fValue1 duration · fValue2 value, as above · sValue4 effect of a hit then
class StandFastAffector final : public Continuous<eAffectorType::StandFast> {
public:
    static bool Stands(const AffectorProcessor& affectorProcessor);
    /// Also shows that it helps.
    static float OnDamage(const AffectorProcessor& affectorProcessor);
};

/// Gives a share of each hit back to the attacker, which never kills it. A player is only paid back for what he can
/// leave: his normal attacks, each volley as one blow, and never with much of his HP.
///
/// fValue1 duration · fValue2 share
class ReflectDamageAffector final : public Continuous<eAffectorType::ReflectDamage> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor, Actor& attackerActor, float damage, bool normalAttack);

private:
    double _nextVolley = 0;
};

/// Every hit hurts more.
///
/// fValue1 duration · fValue2 share that is added
class EnlargeDamageAffector final : public Continuous<eAffectorType::EnlargeDamage> {
public:
    static float GetValue(const AffectorProcessor& affectorProcessor);
};

/// No single hit takes more than a share of the maximum HP. Whoever has a shell keeps another share of it, until he is
/// sent any word.
///
/// fValue1 duration · fValue2 share · fValue3 share that the shell keeps · sValue1 says how to open it
/// sValue4 effect of a hit on the shell
class DefenseStrongDamageAffector final : public Continuous<eAffectorType::DefenseStrongDamage> {
public:
    /// What is left of the damage.
    static float OnDamage(const AffectorProcessor& affectorProcessor, float damage);

    void SendInfo(const std::string& arg) override;

private:
    void Start(const HitParameter& hitParameter) override;
    /// Never less than nothing. Whoever has lost more already has no shell.
    float OutsideShell() const;
    void ShowShell();

    double _tellsAt = 0;
};

/// Keeps the owner at 1 HP when it would die.
///
/// fValue1 duration · fValue2 strength of will · iValue1 1: always
class ImmortalWillAffector final : public Continuous<eAffectorType::ImmortalWill> {
public:
    static bool CheckImmortal(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
};

/// Nothing hurts the owner.
///
/// fValue1 duration · iValue3 1: without the word for it
class InvincibleAffector final : public Continuous<eAffectorType::Invincible> {
public:
    /// Also shows the word for it.
    static bool CheckInvincible(const AffectorProcessor& affectorProcessor);
};

/// Hides in its shell: cannot be hurt, and holds a pose meanwhile.
///
/// fValue1 duration · sValue1 pose · sValue2 state that follows
class InvincibleTortoiseAffector final : public Continuous<eAffectorType::InvincibleTortoise> {
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;
    void Finish() override;

    std::weak_ptr<AffectorBase> _invincible;
};

/// Takes whole hits in the owner's place. It flickers before the last one.
///
/// fValue1 duration · iValue2 hits · sValue3 its look · sValue4 effect of a hit · sValue1 actor state added when it is
/// renewed
class CountBarrierAffector final : public Continuous<eAffectorType::CountBarrier> {
public:
    /// True when a barrier has taken the hit.
    static bool CheckBarrier(const AffectorProcessor& affectorProcessor, const HitParameter& hitParameter);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;

    void OnBarrier(const HitParameter& hitParameter);
    void SetTint(const Color& color);

    int _remainCount = 0;
    Ref<SceneObject> _bone;
    Ref<SceneObject> _barrier;
    Color _tint;
    Color _targetTint;
    float _blinkRemainTime = 0;
    float _flickerRemainTime = 0;
    bool _flickerDark = false;
};

/// A monster that gets up again once.
///
/// fValue1 duration · sValue1 state in which it does
class ResurrectAffector final : public Continuous<eAffectorType::Resurrect> {
public:
    /// Asked when it dies: true while it rises instead.
    static bool CheckResurrect(const AffectorProcessor& affectorProcessor);
    static bool IsProcessingResurrect(const AffectorProcessor& affectorProcessor);

    void SendInfo(const std::string& arg) override;

private:
    bool _processing = false;
};

/// Shows the player how his aim at an evasive target grows during an attack. It changes no damage.
///
/// fValue1 duration · fValue3, fValue4 seconds of attack and of ultimate until he never misses, 0 without
class IgnoreEvadeVisualAffector final : public Continuous<eAffectorType::IgnoreEvadeVisual> {
    void Update() override;
    void Undo() override;

    void UpdateTargetMonster();
    void UpdateMecanimState();
    void SetIgnoreEvade(float ignoreEvade);

    Ref<::Collider> _lastTargetCollider;
    bool _canvasShowState = false;
    float _initEvade = 0;
    float _currentIgnoreEvade = 0;
    float _addSpeed = 0;   // while an attack runs
    int _attackState = 0;  // the one that runs
};
