#pragma once
#include <vector>

#include "game/battle/affector/continuous_affector.h"

class MonsterActor;
class Renderer;

/// A hit. The order of its steps is what balances the game: see `ExecuteAffector`.
///
/// fValue1 weight of the attack · iValue1 1: one weight for each hit signal, in sValue1 ("0.5,0.5"), 2: fValue1 counts
/// plain hits of the hero, so that what his hits set off is worth as much to who strikes seldom
/// fValue2 so much stronger on bosses · fValue3 more critical hits on them · sValue4 any text: never critical
/// fValue4 what weakens it on players: 0 protection from shots, 1 from close hits, else nothing
/// iValue3 not 0: cannot be evaded · iValue2 1: a kill applies the values of sValue2 to the killed
class BaseDamageAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::BaseDamage;
    static constexpr int kInPlainHits = 2;  // of iValue1

    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;

    static float WeightOfPlainHit(const std::string& actorId);
    /// What a hero's plain hit does to a monster, without luck: with that attack, so much more on its kind, and so many
    /// levels below the chapter.
    static float PlainHit(const std::string& actorId, float attack, float addRate, float powerGap);
    /// By plain hits of that hero as he is now; he is unhurt.
    static int HitsToFell(const MonsterActor& monster, const Actor& hero);
    static int CountHits(float hp, float hit);
    /// How many times less a player does who is that many power levels below the chapter.
    static float AdjustAttackByStandardPowerLevel_Player(float diffStandard);
    /// How many times more monsters do to him.
    static float AdjustAttackByStandardPowerLevel_Monster(float diffStandard);
};

/// Touching a monster, traps, places that hurt. Always from a row built in code.
///
/// fValue1 share of the stage's attack · iValue1 0 crash, 1 trap, else nothing protects · iValue2 1: the attacker's
/// attack in place of the stage's
class CollisionDamageAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::CollisionDamage;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// Carries ordinary monsters off at once and hurts bosses.
///
/// fValue1, iValue3, sValue4 as for a hit
class TransportAttackAffector final : public AffectorBase {
public:
    static constexpr eAffectorType kType = eAffectorType::TransportAttack;
    void ExecuteAffector(const Row& row, const HitParameter& hitParameter) override;
};

/// A charge that goes off later. Applied again it adds another one.
///
/// fValue1 weight of the attack · fValue2 seconds until then · iValue3 not 0: cannot be evaded · sValue4 effect
class DelayedBaseDamageAffector final : public Continuous<eAffectorType::DelayedBaseDamage> {
    AffectorRules rules() const override { return {.timed = false, .endsWithOwner = true}; }
    void Start(const HitParameter& hitParameter) override;
    void Renew(const Row& row, const HitParameter& hitParameter) override;
    void Update() override;
    void Finish() override;

    void Detonate();
    void CallBaseDamageAffector();

    int _attackerInstanceId = 0;
    std::vector<double> _stackedTimes;  // of earlier charges, the next one first
};

/// The attacker's chance to kill an untouched monster at once.
///
/// fValue1 duration · fValue2 strength
class InstantDeathAffector final : public Continuous<eAffectorType::InstantDeath> {
public:
    static bool CheckInstantDeath(const AffectorProcessor& attackerProcessor, const Actor& defenderActor);
};

/// A monster that ends itself.
///
/// sValue1 state that it plays · fValue1 seconds until it is gone · iValue1 hides 1 its first renderer, 2 all of them
class SuicideAffector final : public Continuous<eAffectorType::Suicide> {
public:
    /// False, and nothing changed, when it dies for another reason.
    static bool CheckSuicide(const AffectorProcessor& affectorProcessor, float& suicideLifeTime,
                             bool& needRestoreSuicide);
    static void RestoreRenderer(const AffectorProcessor& affectorProcessor);

private:
    AffectorRules rules() const override { return {.timed = false}; }
    void Start(const HitParameter& hitParameter) override;
    void Undo() override;

    std::vector<Ref<Renderer>> _hidden;
};
