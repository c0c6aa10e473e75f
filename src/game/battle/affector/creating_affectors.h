#pragma once
#include <array>
#include <map>
#include <vector>

#include "engine/content/assets.h"
#include "game/battle/affector/continuous_affector.h"

class HitObject;
struct MeHitObject;

// Effects that bring something into the world. What they fire is described by a template with a MeHitObjectInfo.

/// Fires at once.
///
/// sValue1 template · iValue1 1: also when the owner is dead · iValue2 1: for the one who struck the owner, and off to
/// the next target · iValue3 1: the hit stays with the owner · level that of the hit
class CreateHitObjectAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::CreateHitObject;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Fires every fValue2 metres that the owner walks while there are foes. fValue1 duration · sValue1 template
/// iValue1 1: when he stops after so many, and has somebody to strike
class CreateHitObjectMovingAffector final : public Continuous<eAffectorType::CreateHitObjectMoving> {
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    bool IsDue(bool isMoving) const;

    float _movedDistance = 0;
    Vec3 _lastPosition{0};
};

/// Fires when it ends. fValue1 delay · sValue1 template · iValue3 1: the hit stays with its shooter
class DelayedCreateHitObjectAffector final : public Continuous<eAffectorType::DelayedCreateHitObject> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true}; }
    void Finish() override;
};

/// Attacks while walking, as often as it would standing. His own strikes cost none of those when he stands.
///
/// fValue1 duration · sValue1 template of the hit, without one it is as his own · fValue2 seconds from trigger to hit ·
/// fValue3 factor on both times sValue2 muzzle effect · sValue3 effect while it does, on the parts of the model that
/// sValue4 names
class AttackOnMovingAffector final : public Continuous<eAffectorType::AttackOnMoving> {
public:
    /// The owner strikes like that when he stands.
    static void OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit);

private:
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;

    float timeFactor() const { return _row.fValue3 > 0 ? _row.fValue3 : 1; }
    void UpdateAttackOnMoving();
    void UpdateSignalDelay();
    void UpdateLoopEffect();
    std::vector<Asset<MeHitObject>> NextBlows() const;
    void Fire();

    std::map<int, std::vector<Asset<MeHitObject>>> _own;  // all that each of his attacks fires, by its state
    float _signalDelayRemainTime = 0;
    std::vector<Ref<SceneObject>> _loopEffects;
};

/// Fires every fValue2 seconds while there is a target. sValue1 template · fValue3 not before it is so many metres
/// close
class AutoSideAttackAffector final : public Continuous<eAffectorType::AutoSideAttack> {
public:
    static void OnEventStartStage(AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.timed = false, .endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;

    float _remainTime = 0;
};

/// Walls that rise around the owner, one side after the other, and go with it.
///
/// fValue1 duration · fValue2 seconds between two walls · fValue3 how long each stands · sValue1 template
class CreateWallAffector final : public Continuous<eAffectorType::CreateWall> {
    AffectorRules rules() const override { return {.undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;

    struct Wall {
        Ref<SceneObject> object;
        double endTime = 0;
    };
    void CreateWall(int side);
    void MoveWalls();

    std::array<Wall, 4> _walls;
    int _nextSide = 0;
    double _nextCreateTime = 0;
};

/// Throws something to a place and summons there what comes out of it.
///
/// fValue1 seconds until then · sValue1 template of what is thrown · sValue2 template of what is summoned
class TransportSummonAffector final : public Continuous<eAffectorType::TransportSummon> {
    void Start(const HitParameter& hitParameter) override;
    void Finish() override;

    Vec3 ChoosePosition() const;

    Vec3 _transportPosition{0};
    int _spawnStage = 0;
};

/// Nobody can touch the monster until the player lights it.
///
/// fValue1 duration · iValue1 1: it is black meanwhile · sValue3 effect then · sValue4 effect of the light
class OnOffColliderAffector final : public Continuous<eAffectorType::OnOffCollider> {
public:
    static bool OnLight(AffectorProcessor& affectorProcessor, float duration);
    static void CheckDie(AffectorProcessor& affectorProcessor);
    /// It cannot be touched now.
    static bool IsActive(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override;
    void Hide();

    bool _hidden = false;
    Ref<SceneObject> _feet;  // no wall lets through who can't be touched
    float _lightAppliedRemainTime = 0;
};
