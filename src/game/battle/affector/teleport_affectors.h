#pragma once
#include <vector>

#include "game/battle/affector/continuous_affector.h"

// Effects that take their owner out of reach: high above the map, or below the ground.

constexpr float kAwayHeight = 500;
/// Neither falls nor stands on the ground.
void SetFloating(const Actor& actor, bool floating);

/// A monster vanishes and appears elsewhere.
///
/// fValue1 seconds between · sValue1 state in which it arrives · sValue4 effect at both places
/// iValue1 to where: 0 fValue2 metres from its target · 1 (fValue3, fValue4) · 2 the place of sValue2 ("x,z,x,z") that
/// is next to the target, 3 the farthest one, both within fValue2 metres · 4 anywhere, at least fValue2 metres from the
/// player
class TeleportTargetPositionAffector final : public Continuous<eAffectorType::TeleportTargetPosition> {
    AffectorRules rules() const override {
        return {.refusal = "Invalid call. Duplicated TeleportTargetPosition Affector."};
    }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;
    void Finish() override;

    Vec3 GetTeleportPosition(const Vec3& targetPosition) const;
    Vec3 GetNearestTeleportPosition(const Vec3& targetPosition, bool nearest) const;
    Vec3 GetRandomWorldPosition() const;
    Vec3 ReportNoPlace() const;

    Vec3 _origPosition{0};
    std::vector<Vec3> _listCandidatePosition;
    bool _away = false;
};

/// Away from the field for a while.
///
/// fValue1 duration · fValue2 seconds until it may happen again · sValue2 mark at the place · sValue3 effect of leaving
/// · sValue4 effect of coming back
class TeleportedAffector final : public Continuous<eAffectorType::Teleported> {
public:
    bool bossMonster = false;

    ~TeleportedAffector() override { Unregister(); }

private:
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;
    void Finish() override;

    void Unregister();

    Vec3 _prevPosition{0};
    bool _applied = false;
    Ref<SceneObject> _positionEffect;
};

/// Hits send monsters away.
///
/// sValue2 the effect that does · fValue2 chance · fValue3 share of HP that a monster must have, fValue4 a boss ·
/// iValue1 how many may be away at once, iValue3 how many bosses · iValue2 1: not those out of reach
class TeleportingHitObjectAffector final : public Continuous<eAffectorType::TeleportingHitObject> {
public:
    static void OnEvent(AffectorProcessor& affectorProcessor, AffectorProcessor& defenderAffectorProcessor);
    /// Out of reach for effects that hits bring.
    static bool CheckIgnore(const AffectorProcessor& defenderAffectorProcessor);

private:
    AffectorRules rules() const override { return {.timed = false}; }
    void Update() override;
    bool MayTeleport(const AffectorProcessor& defenderAffectorProcessor) const;
};

/// A monster digs in, bites from below and comes up again.
///
/// fValue3 seconds until the first bite · fValue1 between two · iValue2 how many · fValue4 seconds until it comes up ·
/// iValue3 hits that drive it up · sValue1 state of digging in, sValue2 of coming up, sValue4 of a bite · sValue3 what
/// marks the place
class BurrowAffector final : public Continuous<eAffectorType::Burrow> {
public:
    static constexpr float s_BurrowPositionY = -5;

    /// Below the ground, on the way there or back, or not yet up for the first time.
    static bool IsDugIn(const AffectorProcessor& affectorProcessor);
    /// It is below the ground.
    static bool CheckBurrow(const AffectorProcessor& affectorProcessor);
    /// Asked when it dies: true when its end below the ground has been shown here.
    static bool CheckDie(AffectorProcessor& affectorProcessor);
    static void OnDamage(AffectorProcessor& affectorProcessor);

private:
    static constexpr float BurrowAnimationPositionY = -2;

    AffectorRules rules() const override { return {.timed = false}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Finish() override;

    bool HasAnimatorSettledAt(float height);
    void GoBelow();
    void ComeUp();
    void UpdateBurrowAttack();

    enum eStep { DiggingIn, Below, ComingUp };
    eStep _step = DiggingIn;
    float _lastAnimatorHeight = 0;
    Ref<SceneObject> _mark;
    float _burrowEndRemainTime = 0;
    float _attackDelayRemainTime = 0;
    int _remainAttackCount = 0;
    int _damageCountForCancel = 0;
};

/// A monster waits below the ground until its animation calls it up.
class BurrowOnStartAffector final : public Continuous<eAffectorType::BurrowOnStart> {
public:
    static bool CheckBurrow(const AffectorProcessor& affectorProcessor);
    static void CheckDie(AffectorProcessor& affectorProcessor);

    void SendInfo(const std::string& arg) override;

private:
    AffectorRules rules() const override { return {.timed = false}; }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;

    void SetStandby(bool standby);

    bool _standby = false;
};
