#pragma once
#include "engine/content/assets.h"
#include "game/battle/affector/continuous_affector.h"

class CapsuleCollider;
struct MeHitObject;

// What a character's attacks can do more. The numbers are read when it fires, and again when the hit is weighed: the
// first effect of a kind counts.

/// Shots pass through iValue1 more monsters.
class MonsterThroughHitObjectAffector final : public Upgrade<eAffectorType::MonsterThroughHitObject> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
    static float GetDamageRate(int piercingAddCount, int index, int actorInstanceId);
    /// What the hit of that index still does, by the DamageRateTable.
    static float GetDamageRate(const std::string& id, int addCount, int index, int actorInstanceId);
};

/// Shots go on to iValue1 more targets.
class RicochetHitObjectAffector final : public Upgrade<eAffectorType::RicochetHitObject> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
    static float GetDamageRate(int ricochetAddCount, int index, int actorInstanceId);
};

/// They find these within fValue2 metres.
class RicochetDistanceHitObjectAffector final : public Upgrade<eAffectorType::RicochetDistanceHitObject> {
public:
    static float GetRicochetDistance(const AffectorProcessor& affectorProcessor);
};

/// Shots bounce off walls iValue1 times more.
class BounceWallQuadHitObjectAffector final : public Upgrade<eAffectorType::BounceWallQuadHitObject> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
    static float GetDamageRate(int bounceWallQuadAddCount, int index, int actorInstanceId);
};

/// iValue1 shots side by side, fValue2 metres apart.
class ParallelHitObjectAffector final : public Upgrade<eAffectorType::ParallelHitObject> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
    static float GetDistance(const AffectorProcessor& affectorProcessor);
    static float GetDamageRate(int parallelAddCount, int actorInstanceId);
};

/// Each attack comes iValue1 times more, fValue2 seconds apart.
class RepeatHitObjectAffector final : public Upgrade<eAffectorType::RepeatHitObject> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
    static float GetInterval(const AffectorProcessor& affectorProcessor);
    static float GetDamageRate(int repeatAddCount, int index, int actorInstanceId);
};

/// Fans of iValue1 ways each, half to the left and to the right of the shot.
class DiagonalNwayGeneratorAffector final : public Upgrade<eAffectorType::DiagonalNwayGenerator> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
};

/// Fans of iValue1 ways to both sides.
class LeftRightNwayGeneratorAffector final : public Upgrade<eAffectorType::LeftRightNwayGenerator> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
};

/// A fan of iValue1 ways to the back.
class BackNwayGeneratorAffector final : public Upgrade<eAffectorType::BackNwayGenerator> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
};

/// Every pattern has iValue1 shots more. These add up.
class AddGeneratorCreateCountAffector final : public Upgrade<eAffectorType::AddGeneratorCreateCount> {
public:
    static int GetAddCount(const AffectorProcessor& affectorProcessor);
};

/// Arcs of shots are followed by another one of iValue1 ways after fValue1 seconds.
class ArcFormHitObjectAffector final : public Upgrade<eAffectorType::ArcFormHitObject> {
public:
    static bool GetInfo(const AffectorProcessor& affectorProcessor, int& count, float& delay);
};

/// Shots pass walls (iValue1 1) and the edges of the map (iValue2 1), and aiming may follow suit.
///
/// fValue1 above 0: a wall in the way counts from the radius fValue2 on · fValue3 above 0: whether a target has to be
/// reachable on foot is fValue4
class WallThroughHitObjectAffector final : public Upgrade<eAffectorType::WallThroughHitObject> {
public:
    /// Nothing changes without such an effect.
    static void CheckThrough(const AffectorProcessor& affectorProcessor, bool& wallThrough, bool& quadThrough);

private:
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;
};

/// His own strikes take another form: all of them, or those for which he does something.
///
/// iValue1 which: an eWhich, with its number fValue2 · fValue1 strength of each, fValue3 size: it strikes as much
/// harder, fValue4 how much harder with each metre, and it grows · iValue2 how many more fly beside it, as many to the left as to the
/// right; from kAllAround on to all sides · iValue3 1: they come back, 2: nothing stops them · sValue4 effect on the
/// owner while his next one has that form
class StrikeFormAffector final : public Continuous<eAffectorType::StrikeForm> {
public:
    /// From one spot each brings two more beside it. Close: at whom is no farther off than so many metres.
    enum eWhich { All, AfterMetres, FromOneSpot, EachNth, Close };

    /// How he strikes now, if he was to strike like that.
    static Asset<MeHitObject> OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit, HitOrigin& origin);

private:
    static constexpr int kAllAround = 8;

    AffectorRules rules() const override { return {.timed = false, .undoneBySwap = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Update() override;
    void Undo() override { Show(false); }

    bool IsNext() const;
    void CountStrike();
    void Show(bool isNext);
    void Shape(MeHitObject& meHit, HitOrigin& origin) const;

    float _metres = 0;  // on foot since his last strike
    int _strikes = 0;   // since he walked, or since the last one of that form
    bool _isOn = false;
    bool _isShown = false;
    Vec3 _lastPosition{0};
};

/// Everything that the owner fires lasts fValue2 seconds longer. fValue1 duration · sValue4 effect at its beginning
class LifeTimeHitObjectAffector final : public Continuous<eAffectorType::LifeTimeHitObject> {
public:
    static float GetAddLifeTime(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;

    Ref<SceneObject> _startEffect;
};

/// Monsters' shots are slower by fValue2. These add up.
///
/// fValue1 duration · sValue4 effect that goes out against a shot
class SlowHitObjectSpeedAffector final : public Continuous<eAffectorType::SlowHitObjectSpeed> {
public:
    /// Also shows that it helps against a shot from there.
    static float OnShot(AffectorProcessor& affectorProcessor, const Vec3& from);

private:
    double _nextEffect = 0;
};

/// The owner is easier or harder to hit: its body is fValue2 times as wide. fValue1 duration
class ChangeHitColliderSizeAffector final : public Continuous<eAffectorType::ChangeHitColliderSize> {
    AffectorRules rules() const override { return {.renewable = true, .endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;

    Ref<CapsuleCollider> _capsule;
};

/// Hits apply sValue2 to their target now and then.
///
/// Chance for a hit of weight 1: fValue2, on bosses fValue3 · iValue2 1: not on those out of reach · iValue3 1: only
/// his own strikes, else what follows would follow itself
class AttackWeightHitObjectAffector final : public Upgrade<eAffectorType::AttackWeightHitObject> {
public:
    static void OnEvent(AffectorProcessor& affectorProcessor, AffectorProcessor& defenderAffectorProcessor,
                        float attackWeight, bool isStrike = true);
};

/// Hits apply sValue2 when they take their target below certain shares of its HP.
///
/// sValue3 these shares ("0.75,0.5"), sValue4 those of bosses · fValue2 chance · iValue2 1: not on those out of reach ·
/// iValue1 1: only his own strikes, so that what follows cannot run through a whole crowd
class CertainHpHitObjectAffector final : public Upgrade<eAffectorType::CertainHpHitObject> {
public:
    static void OnEvent(AffectorProcessor& affectorProcessor, AffectorProcessor& defenderAffectorProcessor,
                        float hpRatio, bool isStrike = true);

private:
    void OnEvent(AffectorProcessor& defenderAffectorProcessor, float hpRatio, bool isStrike) const;
};

/// Wipes off enemy shots around its owner.
///
/// fValue1 duration · fValue2 radius · fValue3 full angle, 0 all around · iValue2 1: shots that touch the owner do
/// nothing iValue3 1: the area goes along · sValue1 animator parameter set when it has wiped off one · sValue4 effect
class RemoveColliderHitObjectAffector final : public Continuous<eAffectorType::RemoveColliderHitObject> {
public:
    static bool IsIgnoreColliderHitObject(const AffectorProcessor& affectorProcessor);
    /// Sets `removed` when there was one.
    static void Remove(const Vec3& centerPosition, float areaDistance, float areaAngle, const Vec3& areaForward,
                       int teamId, bool& removed);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;

    bool isFollowing() const { return _row.iValue3 == 1; }
    void OnRemoved();

    Ref<SceneObject> _startEffect;
    Vec3 _startPosition{0};
    Vec3 _startForward{0, 0, 1};
};
