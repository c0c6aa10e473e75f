#pragma once
#include <vector>

#include "engine/content/assets.h"
#include "game/battle/affector/continuous_affector.h"

class EchoDouble;
struct MeHitObject;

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

/// Shots hurt more the more of them have struck the same one. Only whom the owner aims at counts, so shots that go
/// astray cool nothing. A ray shows how hot it is.
///
/// fValue1 duration · fValue2 value for each hit before · iValue1 the most hits that count · fValue3 seconds without a
/// hit after which it has cooled · fValue4 share of the heat that goes on to the next one · sValue1 template of the ray
/// sValue2 what one suffers who is as hot as can be · iValue2 1: only the owner's own strikes count, and after that
/// they begin anew
class AddAttackOnSameTargetAffector final : public Continuous<eAffectorType::AddAttackOnSameTarget> {
public:
    /// A mark on the owner: so much more of the heat goes on to the next one.
    static constexpr const char* kKept = "KeepsHeat";
    /// With this one, `sValue2` comes.
    static constexpr const char* kSpreads = "SpreadsHeat";

    static float GetValue(const AffectorProcessor& affectorProcessor, const AffectorProcessor& struck,
                          eTargetDetectType targetDetectType);
    static void OnHit(AffectorProcessor& affectorProcessor, AffectorProcessor& struck,
                      const StatusStructForHitObject& hit);

private:
    AffectorRules rules() const override { return {.undoneBySwap = true}; }
    void Update() override;
    void Undo() override;

    bool isCounting() const { return _row.iValue2 == 1; }
    bool IsAimedAt(const AffectorProcessor& struck) const;
    int HeatFor(const AffectorProcessor& struck) const;
    void Heat(AffectorProcessor& struck);
    /// Not while the owner walks: then only the spot is left.
    bool IsShining() const;
    Vec3 PlaceOfSpot() const;

    Ref<AffectorProcessor> _target;
    int _heat = 0;
    double _lastHitTime = -100;
    float _strength = 0;
    Ref<SceneObject> _ray;
};

/// Whenever the owner walks away from where he has struck, a double stays there and repeats his blows. Who stands
/// between the two is struck harder.
///
/// iValue1 how many stay · fValue2 value for whoever is between · fValue3 metres until one stays · fValue4 metres at
/// most to the owner · sValue1 template of a double · sValue2 template of its blow; without one it strikes as he does,
/// with the share fValue1 of his strength · sValue3 the last one of a double
class EchoAffector final : public Continuous<eAffectorType::Echo> {
public:
    /// A mark on the owner: one more stays.
    static constexpr const char* kOneMore = "OneMoreEcho";
    /// With this one, `sValue3` comes.
    static constexpr const char* kBursts = "EchoBursts";

    /// The owner's own blow.
    static void OnFire(AffectorProcessor& affectorProcessor, const MeHitObject& meHit, const HitOrigin& origin);
    /// Answers the value that counts for this one.
    static float OnHit(AffectorProcessor& affectorProcessor, const AffectorProcessor& struck);

private:
    AffectorRules rules() const override { return {.timed = false, .undoneBySwap = true}; }
    void Update() override;
    void Undo() override;

    void Stay();
    void Fire(const Asset<MeHitObject>& meHit, const EchoDouble& echo, const HitOrigin& origin) const;
    void FollowBlows();

    static constexpr float kNoBlow = 1e9f;
    std::vector<Ref<EchoDouble>> _echoes;  // the oldest first
    Vec3 _stand{0};                        // where he has struck last
    bool _hasStruck = false;               // since the last one stayed
    float _blowTime = kNoBlow;             // of his running attack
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
