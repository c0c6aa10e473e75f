#pragma once
#include "engine/core/routine.h"
#include "game/battle/affector/continuous_affector.h"

/// A stun: the owner stands frozen and trembles. fValue1 duration
class CannotActionAffector final : public Continuous<eAffectorType::CannotAction> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Ended() override;

    bool _applied = false;
    double _shakeStartTime = 0;
    Vec3 _defaultAnimatorLocalPosition{0};
};

/// Roots the owner. fValue1 duration · sValue3 what holds it
class CannotMoveAffector final : public Continuous<eAffectorType::CannotMove> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Ended() override;

    Ref<SceneObject> _snare;
};

/// Ends stuns and lets none begin.
///
/// fValue1 duration · sValue3 effect for all the time · sValue4 and sValue2 effects at its beginning
class RemoveCannotActionAffector final : public Continuous<eAffectorType::RemoveCannotAction> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;

    Ref<SceneObject> _startEffect;
    Ref<SceneObject> _secondStartEffect;
};

/// A monster sleeps until something hurts it.
///
/// fValue1 duration · sValue1 state of sleep · sValue2 state when a hit wakes it · sValue3 when it wakes by itself
/// fValue2 how much more the waking hit hurts
class MonsterSleepingAffector final : public Continuous<eAffectorType::MonsterSleeping> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor);
    static float GetDamageValue(const AffectorProcessor& affectorProcessor);
    /// Who sleeps there has slept long enough.
    static void EndSleep(AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.refusal = "Invalid call. Duplicated Sleep Affector."}; }
    void Start(const HitParameter& hitParameter) override;
    void Finish() override;
    static Routine WaitIdleState(std::shared_ptr<MonsterSleepingAffector> self);

    bool _wokenByDamage = false;
};

/// Something takes time, and a hit interrupts it.
///
/// fValue1 duration · sValue1 state when it is done · sValue2 state when it was interrupted
class CastAffector final : public Continuous<eAffectorType::Cast> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override {
        return {.refusal = "Invalid call. Duplicated CastAffector.", .endsWithOwner = true};
    }
    void Finish() override;

    bool _onDamaged = false;
};

/// A boss gathers strength. Enough damage breaks it.
///
/// fValue1 duration · sValue1 state that follows · iValue1 1: nothing breaks it · fValue2 share of the maximum HP that
/// does · sValue2 state then · sValue3 effect for all the time
class ChargingActionAffector final : public Continuous<eAffectorType::ChargingAction> {
public:
    static void OnDamage(AffectorProcessor& affectorProcessor, float damage);

private:
    AffectorRules rules() const override {
        // What nothing breaks may come from several sides at once, as from pools that burn beside each other.
        return {.refusal = isBreakable() ? "Invalid call. Duplicated ChargingActionAffector." : nullptr,
                .endsWithOwner = true,
                .waitsWhileStunned = true};
    }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;
    void Finish() override;

    bool isBreakable() const { return _row.iValue1 == 0; }

    float _targetDamage = 0;
    float _sumDamage = 0;
    bool _breaked = false;
};
