#pragma once
#include "game/battle/affector/continuous_affector.h"

class Collider;

// Effects that move the owner's body themselves. They write its velocity in each physics step, after its own
// controller.

/// Some actors have no body.
void SetBodyVelocity(const Actor& actor, const Vec3& velocity);
/// 1, more for the hasty, less for the slow.
float SpeedFactor(const Actor& actor);

/// A push.
///
/// iValue1 0 away from the hit, 1 away from the attacker, both with the force fValue1; 2 fValue2 to its right and
/// fValue3 forwards; 3 with fValue1 to the middle of the other monsters within fValue2 metres · iValue2 1: it stops
/// first · iValue3 1: again and again for fValue4 seconds
class AddForceAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::AddForce;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Carries the owner along. fValue1 duration, 0 for ever · fValue2 to its right and fValue3 forwards, metres a second
class VelocityAffector final : public Continuous<eAffectorType::Velocity> {
public:
    void FixedUpdateAffector() override;

private:
    AffectorRules rules() const override { return {.timed = false, .renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Undo() override;

    float _endRemainTime = 0;
};

/// Turns the owner on the spot by fValue2 degrees in fValue1 seconds. sValue1 state that follows
class RotateAffector final : public Continuous<eAffectorType::Rotate> {
    AffectorRules rules() const override {
        return {
            .refusal = "Invalid call. Duplicated Rotate Affector.", .endsWithOwner = true, .waitsWhileStunned = true};
    }
    void Update() override;
    void Finish() override { CrossFade(_row.sValue1); }
};

/// The player rolls out of the way, steered by the joystick.
///
/// fValue1 duration · fValue2 metres a second · sValue1 state that follows
class RollAffector final : public Continuous<eAffectorType::Roll> {
public:
    void FixedUpdateAffector() override;

private:
    AffectorRules rules() const override {
        return {.refusal = "Invalid call. Duplicated Roll Affector.",
                .endsWithOwner = true,
                .waitsWhileStunned = true,
                .undoneBySwap = true};
    }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Finish() override { CrossFade(_row.sValue1); }

    Vec3 _moveDirection{0, 0, 1};
};

/// A charge.
///
/// iValue1 to where: 0 past the target · 1 as far as the target is, straight on · 2 somewhere ahead · 3 to the target ·
/// 4 to the place sValue3 ("x,z")
/// fValue1 metres a second · fValue2 least way · fValue3 how far beyond · fValue4 turns after the target, degrees a
/// second · iValue2 ends that many hundredths of a metre before the target, -1 does not · iValue3 1: ends at once where
/// something stops it · sValue1 state that follows · sValue4 instead, when it has missed its target · sValue2 factor on
/// the damage of touching it
class RushAffector final : public Continuous<eAffectorType::Rush> {
public:
    /// How much more its body hurts meanwhile.
    float GetCollisionDamageRate() const;
    void FixedUpdateAffector() override;

private:
    enum eDestination { PastTarget, AsFarAsTarget, RandomAhead, Target, WorldPoint };

    AffectorRules rules() const override {
        return {.timed = false,
                .refusal = "Invalid call. Duplicated Rush Affector.",
                .endsWithOwner = true,
                .waitsWhileStunned = true};
    }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Finish() override;

    Vec3 ChooseWay();
    bool HasArrived();

    Vec3 _startPosition{0};
    Vec3 _targetPosition{0};
    Ref<Collider> _targetCollider;
    float _targetRadius = 0;
    float _minimumRushTime = 0;
    float _lastDiffSqrMagnitude = 0;
    bool _hasStruck = false;  ///< its target
    bool _hasMoved = false;   ///< since it was last asked whether it has arrived
    Vec3 _lastPosition{0};
    int _stepsHeld = 0;  ///< steps of physics in which it has hardly got on
};

/// A jump, out of reach while in the air.
///
/// iValue1 0 to the target, 1 within fValue4 metres of it, 2 fValue4 metres ahead · fValue1 metres a second · fValue2
/// height · sValue1 state that follows
class JumpAffector final : public Continuous<eAffectorType::Jump> {
public:
    static bool CheckJump(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override {
        return {.timed = false, .refusal = "Invalid call. Duplicated Jump Affector.", .endsWithOwner = true};
    }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Finish() override;
    Vec3 ChoosePlace() const;

    Vec3 _velocity{0};
    bool _inAir = false;
};
