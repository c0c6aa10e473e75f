#pragma once
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/held_affectors.h"

/// A mark with a number and a time, for other effects to remember by.
///
/// fValue1 duration · sValue1 its name · fValue2 the number
class DefaultContainerAffector final : public Continuous<eAffectorType::DefaultContainer> {
public:
    static bool ContainsValue(const AffectorProcessor& affectorProcessor, const std::string& sValue1);
    /// 0 without such a mark.
    static float GetFloatValue2(const AffectorProcessor& affectorProcessor, const std::string& sValue1);
    /// Puts a mark on an actor, or renews the one of that name.
    static void Mark(Actor& actor, const std::string& name, float duration, float number = 0);

private:
    AffectorRules rules() const override { return {.renewable = true}; }
    void Renew(const Row& row, const HitParameter& /*hitParameter*/) override { _row = row; }
};

/// Several effects at once, as a state of the actor. sValue1 its id
class AddActorStateAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::AddActorState;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// A monster gives effects to all others that are not of its kind.
///
/// sValue2 what it gives, iValue1 0: effects, 1: states · sValue1 text of a toast · sValue4 effect on the giver
class GiveAffectorValueAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::GiveAffectorValue;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Applies effects to its owner whenever something happens.
///
/// iValue3 what: an eEventType · sValue2 the effects · iValue2 how often, 0 always · fValue1 duration
/// fValue2 only each so-manieth time
/// OnHit: iValue1 1: only hits of areas · HpRate: at most fValue1 of the HP are left; it lasts for ever then
class CallAffectorValueAffector final : public Continuous<eAffectorType::CallAffectorValue> {
public:
    /// The last three are what players do on purpose: a hit of his own attack, one that was critical, the ultimate.
    enum eEventType { None, OnStartStage, OnDie, HpRate, OnDamage, OnHit, OnKill, OnStrike, OnCritical, OnUltimate };

    /// `argument` is the damage or the HP ratio.
    static void OnEvent(AffectorProcessor& affectorProcessor, eEventType eventType, float argument = 0,
                        eTargetDetectType targetDetectType = eTargetDetectType::Preset);
    /// Only for these.
    static void OnEvent(const HeldAffectors& affectors, eEventType eventType);
    /// His next hit brings what these bring, whatever they wait for otherwise.
    static void ShowWithNextHit(const HeldAffectors& affectors);

private:
    AffectorRules rules() const override { return {.timed = false}; }
    void Start(const HitParameter& hitParameter) override;
    void OnEvent(eEventType eventType, float argument, eTargetDetectType targetDetectType);
    void Call(eEventType eventType, float argument);

    static constexpr int kAlways = -1;
    int _eventRemainCount = kAlways;
    float _timesSinceCall = 0;
    bool _showsWithNextHit = false;
};

/// The tool that a hero carries joins in when he strikes.
///
/// fValue2 seconds between its blows · sValue1 templates that it needs · sValue2 effects for whom he has struck
/// sValue3 effects for himself · iValue1 1: a boss suffers only the first
class ToolStrikeAffector final : public Upgrade<eAffectorType::ToolStrike> {
public:
    static void OnStrike(AffectorProcessor& affectorProcessor, AffectorProcessor& struck);
    /// The effect of the tool that has joined in last.
    static std::string FindLatest(const AffectorProcessor& affectorProcessor);

private:
    void Start(const HitParameter& hitParameter) override;
    void JoinIn(AffectorProcessor& struck);

    double _lastTime = -kNever;
};
