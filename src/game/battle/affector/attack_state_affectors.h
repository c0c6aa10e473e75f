#pragma once
#include <vector>

#include "game/battle/affector/continuous_affector.h"

class ParticleSystem;

// Other attacks in place of the normal one. Each `CheckChange` may replace the animator's state that is about to be
// played; they are asked in the order in which they stand here.

/// Every n-th attack is another one, or all are, or the ultimate is.
///
/// fValue1 duration · sValue1 state of the other attack · iValue3 1: every iValue1-th · sValue2 mark with which stages
/// begin with it · iValue2 1: in place of the ultimate, with a cooldown of fValue2 · sValue3 part of the model whose
/// particles show it · sValue4 "1": attacks also wipe off enemy shots
class ChangeAttackStateAffector final : public Continuous<eAffectorType::ChangeAttackState> {
public:
    static void OnEventNormalAttack(AffectorProcessor& affectorProcessor);
    static void OnEventStartStage(AffectorProcessor& affectorProcessor);
    static void CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash);
    static void CheckChangeUltimate(const AffectorProcessor& affectorProcessor, int& actionNameHash);
    /// The other attack; without one 0.
    static int SpecialAttack(const AffectorProcessor& affectorProcessor);
    /// How many attacks have come since the last special one.
    static int CountAttacks(const AffectorProcessor& affectorProcessor);
    static void CheckUltimateCooltime(const AffectorProcessor& affectorProcessor, float& ultimateCooltime);
    /// The next attacks are all of the other kind.
    static void CheckBulletBoost(AffectorProcessor& affectorProcessor);
    static bool CheckBulletRemovable(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override { SetParticles(false); }
    void Resume() override { SetParticles(true); }

    bool isUltimate() const { return _row.iValue2 == 1; }
    bool isCounting() const { return _row.iValue3 == 1; }
    void SetParticles(bool on);

    std::vector<Ref<ParticleSystem>> _particles;
    int _count = 0;
    int _remainBoostCount = 0;
};

/// Another attack for far targets.
///
/// fValue1 metres · iValue1 1: also for those below the ground · sValue1 its state
class ChangeAttackStateByDistanceAffector final : public Upgrade<eAffectorType::ChangeAttackStateByDistance> {
public:
    static void CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash);
};

/// Walking charges the next attack.
///
/// fValue2 seconds · sValue1 state of the charged attack · sValue2 mark with which stages begin charged
class ChangeAttackStateByTimeAffector final : public Continuous<eAffectorType::ChangeAttackStateByTime> {
public:
    static void OnEventNormalAttack(AffectorProcessor& affectorProcessor);
    static void OnEventStartStage(AffectorProcessor& affectorProcessor);
    static void CheckChange(const AffectorProcessor& affectorProcessor, int& actionNameHash);

private:
    AffectorRules rules() const override { return {.timed = false, .undoneBySwap = true}; }
    void Update() override;
    void Undo() override;

    void ShowGauge();

    float _movedTime = 0;
    bool _canvasShowState = false;
};
