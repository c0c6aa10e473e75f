#pragma once
#include <vector>

#include "data/actor_status.h"
#include "game/battle/affector/continuous_affector.h"

class ParticleSystem;
class Transform;

/// Adds to one of the owner's status kinds.
///
/// fValue1 duration · iValue1 kind, an eActorStatus · fValue2 what is added · iValue2 hits that end it, 0 none
/// sValue4 effect at its beginning, iValue3 1: hung on the owner
class ChangeActorStatusAffector final : public Continuous<eAffectorType::ChangeActorStatus> {
public:
    static Row Adding(eActorStatus status, float value, float seconds = -1);
    /// For ever, or until the result is finished.
    static std::shared_ptr<AffectorBase> Add(Actor& actor, eActorStatus status, float value);
    static float GetValue(const AffectorProcessor& affectorProcessor, eActorStatus eType);
    static void OnDamage(AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Ended() override;
    void ShowStartEffect();

    int _onDamageRemainCount = 0;
    double _effectShowTime = 0;
};

/// Attack and evasion while the owner walks.
///
/// fValue1 duration · fValue3 attack rate · fValue4 evade rate · sValue2 effect of each start · sValue3 effect for all
/// the time · sValue4 effect while it walks
class OnMoveBuffAffector final : public Continuous<eAffectorType::OnMoveBuff> {
public:
    static float GetAttackAddRate(const AffectorProcessor& affectorProcessor);
    static float GetEvadeAddRate(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Resume() override { Start({}); }

    void SetMovingEffect(bool on);

    bool _applied = false;
    Ref<SceneObject> _movingEffect;
    std::vector<Ref<ParticleSystem>> _movingParticles;
};

/// A zone where the owner began it, in which it fights better. Applied again the zone comes along.
///
/// fValue1 duration · fValue2 radius · fValue3 attack rate · fValue4 evade rate · iValue1 ways of a fan in place of the
/// normal attack · iValue2 more shots for each pattern · sValue3 effect there · sValue4 effect of its end
class PositionBuffAffector final : public Continuous<eAffectorType::PositionBuff> {
public:
    /// The map changes: it ends without a sign.
    bool ignoreFinalizeEffect = false;

    ~PositionBuffAffector() override { Unregister(); }

    static float GetAttackAddRate(const AffectorProcessor& affectorProcessor);
    static float GetEvadeAddRate(const AffectorProcessor& affectorProcessor);
    static int GetCircularSectorCount(const AffectorProcessor& affectorProcessor);
    static int GetGeneratorAddCount(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Undo() override;
    void Finish() override;

    /// The row while the owner is inside, else null.
    static const Row* RowInRange(const AffectorProcessor& affectorProcessor);
    void Open();
    void Unregister();

    bool _registered = false;
    Vec3 _center{0};
    Ref<SceneObject> _startEffect;
};

/// The world slows down around its owner.
///
/// fValue1 real seconds · fValue2 speed of the world · sValue3 effect for all the time
class TimeSlowAffector final : public Continuous<eAffectorType::TimeSlow> {
    AffectorRules rules() const override { return {.timed = false, .endsWithOwner = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    bool IsWorldStopped() const;
    void SetOwnTime(bool on);
    void SetAttackTime(bool on);

    float _remainTime = 0;
    float _angularSpeed = 0;  // to go back to
    bool _slowed = false;
};

/// More drops for the player.
///
/// fValue2 gold · fValue3 chance of items · fValue4 chance of hearts
class DropAdjustAffector final : public Upgrade<eAffectorType::DropAdjust> {
public:
    enum eDropAdjustType { GoldDropAmount, ItemDropRate, HeartDropRate };
    static float GetValue(const AffectorProcessor& affectorProcessor, eDropAdjustType eType);
};

/// The player attacks from farther away.
///
/// fValue1 duration · fValue2 metres · sValue4 effect at its beginning · sValue3 effect for all the time
/// sValue1 another hit, where what he throws turns back
class AddAttackRangeAffector final : public Continuous<eAffectorType::AddAttackRange> {
public:
    static void OnTurnBack(Actor& thrower, Transform& thrown);

private:
    AffectorRules rules() const override { return {.renewable = true, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Undo() override;
    void Resume() override;
    void SetRange(float range);
    void ShowStartEffect();

    Ref<SceneObject> _startEffect;
};
