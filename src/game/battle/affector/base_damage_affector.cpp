/*
 * Turns one hit into lost HP. ExecuteAffector first drops what comes to nothing, such as a dead
 * target, a barrier or an evaded hit, and then builds a Blow for the rest. Its Strike carries a
 * single running damage value through weight, critical, bonuses, limits and protections, takes the
 * result from the defender's HP, and then tells the effects of both sides and shows the impact.
 * The steps share that one value, so their order is part of the result. The static methods at the
 * end give plain hits and the curves for a power gap, to Strike as well as to estimates.
 */
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/affector/damage_affectors.h"
#include "game/battle/affector/damage_steps.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/heal_affectors.h"
#include "game/battle/affector/impact.h"
#include "game/battle/affector/shot_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/boss_pace.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/group_monster.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/quest_battle.h"

namespace {

float Constant(const char* id) {
    return BattleInstanceManager::instance().GetCachedGlobalConstantFloat(id);
}

/// How far the player is behind what the chapter asks for.
float PowerGap() {
    // Zero means that nothing is adjusted, and so it is in the lobby, in a node war, or when the
    // stage, chapter row or player is missing. Otherwise a chapter of level 12 against a player of
    // 9 gives 3. Who is ahead gets a negative number, which the callers treat like 0.
    const bool isTrial = CurrentScene::IsInLobby() || BattleInstanceManager::instance().experienceActor;
    if (isTrial || BattleManager::IsNodeWar() || !StageManager::Exists()) return 0;
    const auto* chapter = TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    return chapter && player ? chapter->standardPowerLevel - player->actorStatus->powerLevel : 0;
}

/// One hit on its way from the attacker's strength to the defender's HP.
struct Blow {
    // References are enough, since a blow lives only as long as the call of ExecuteAffector that
    // builds it.
    const AffectorValueLevelTableData& row;
    const HitParameter& hitParameter;
    Actor& defender;
    AffectorProcessor& processor;
    // Null for a hero; the steps below use it to choose between the rules for monsters and those
    // for players.
    MonsterActor* monster = defender.IsMonsterActor() ? static_cast<MonsterActor*>(&defender) : nullptr;
    // Has to stay below hitParameter, which hit() reads, because members are initialised in the
    // order of their declaration. It may be null, for a trap or when the attacker is gone, so a
    // step checks it before going through it.
    Ref<Actor> attacker = BattleInstanceManager::instance().FindActorByInstanceId(hit().actorInstanceId);
    float powerGap = PowerGap();
    float weight = 1;
    float damage = 0;
    bool critical = false;

    const StatusStructForHitObject& hit() const { return hitParameter.statusStructForHitObject; }
    const StatusBase& snapshot() const { return *hitParameter.statusBase; }
    bool isBoss() const { return monster && monster->bossMonster; }
    void Raise(float rate) { damage *= 1 + rate; }
    // Divides, so 100 with a value of 1 leaves 50 and with 3 leaves 25. No positive value brings a
    // blow down to nothing.
    void Protect(float value) { damage /= 1 + value; }

    float Weight() const;
    void Strike();
    void CheckCritical();
    void WeighMonster();
    void WeighUltimate();
    void WeighShot();
    void LimitOnHero();
    void LimitOnBoss();
    void DefendPlayer();
    void CheckHeadshot();
    void TellDefender();
    void TellAttacker();
    void TellKill();
};

// iValue1 chooses the source: 0 takes fValue1 as it is, kInPlainHits takes it as a multiple of the
// attacker's plain hit, and 1 looks up the hit's place in the list named by sValue1. With weights
// 0.5 and 1.5 the second hit, index 1, gets 1.5. Anything else weighs 1.
float Blow::Weight() const {
    if (row.iValue1 == 0) return row.fValue1;
    if (row.iValue1 == BaseDamageAffector::kInPlainHits)
        return row.fValue1 * (attacker ? BaseDamageAffector::WeightOfPlainHit(attacker->actorId) : 1);
    if (row.iValue1 != 1) return 1;
    const std::vector<float>& weights = BattleInstanceManager::instance().GetCachedMultiHitDamageRatioList(row.sValue1);
    // A negative index would become huge in the cast, so this one comparison catches both ends.
    if (std::size_t(hit().hitSignalIndexInAction) < weights.size()) return weights[hit().hitSignalIndexInAction];
    Log::Error("Invalid hitSignalIndexInAction. index = {}", hit().hitSignalIndexInAction);
    return 1;
}

void Blow::CheckCritical() {
    // Only a text that is present and empty allows criticals; a missing one forbids them just as a
    // filled one does.
    const bool mayBeCritical = row.sValue4 && row.sValue4->empty();
    // A snapshot can be too short to hold a critical rate, and must then not be asked for it.
    if (snapshot().count() <= int(eActorStatus::CriticalRate) || !mayBeCritical) return;
    float rate = snapshot().Get(eActorStatus::CriticalRate);
    // The least rate helps everybody but monsters. With a minimum of 0.05 a rate of 0.02 counts as
    // 0.05, and an fValue3 of 0.1 makes that 0.15 against a boss.
    if (!hit().monsterActor) rate = std::max(rate, Constant("MinimumCriticalRate")) + (isBoss() ? row.fValue3 : 0);
    if (rate <= 0 || Random::global().Value() > rate) return;

    float bonus = Constant("DefaultCriticalDamageRate") + snapshot().Get(eActorStatus::CriticalDamageAddRate);
    if (attacker) {
        bonus += AddCriticalDamageByTargetHpAffector::GetValue(*attacker->affectorProcessor,
                                                               defender.actorStatus->GetHPRatio());
        // Told as soon as the roll succeeds, so also when the bonus below turns out to be nothing
        // and the blow isn't marked as critical.
        VampireAffector::OnCritical(*attacker->affectorProcessor);
    }
    if (bonus <= 0) return;
    critical = true;
    if (BattleManager::Exists())
        FloatingDamageTextRootCanvas::instance().ShowRarely(eFloatingDamageType::Critical, defender);
    ReportForQuests(QuestData::eQuestClearType::Critical);
    Raise(bonus);
}

void Blow::WeighMonster() {
    if (powerGap > 0) damage /= BaseDamageAffector::AdjustAttackByStandardPowerLevel_Player(powerGap);
    Raise(snapshot().Get(isBoss() ? eActorStatus::BossMonsterDamageIncreaseAddRate
                                  : eActorStatus::NormalMonsterDamageIncreaseAddRate));
    if (isBoss()) Raise(row.fValue2);
    Raise(MonsterSleepingAffector::GetDamageValue(processor));
    WeighUltimate();
    damage *= monster->weariness();
}

/// Far out a boss bears many times as many blows of whoever is behind. An ultimate takes its bite all the same.
void Blow::WeighUltimate() {
    constexpr float kMost = 180;  // blows without skills: as if he bore no more
    const float attack = snapshot().Get(eActorStatus::Attack);
    if (!isBoss() || !hit().ultimate || !StageManager::IsOnOpenWater() || attack <= 0) return;
    // A boss with 36000 HP against an attack of 100 bears 360 blows, twice kMost, so the ultimate
    // counts double. One who bears fewer than 180 leaves it as it is.
    damage *= std::max(monster->actorStatus->GetValue(eActorStatus::MaxHp) / attack / kMost, 1.f);
}

/// Shots that have passed, jumped or come again are weaker, and so is a bite.
void Blow::WeighShot() {
    damage *= hit().strength;
    if (monster) damage /= float(hit().bites);  // a hero loses a part of what is left of the blow
    const int attackerId = hit().actorInstanceId;
    if (hit().monsterThroughAddCountByLevelPack > 0 || hit().monsterThroughIndex > 0)
        damage *= MonsterThroughHitObjectAffector::GetDamageRate(hit().monsterThroughAddCountByLevelPack,
                                                                 hit().monsterThroughIndex, attackerId);
    if (hit().ricochetAddCountByLevelPack > 0 || hit().ricochetIndex > 0)
        damage *= RicochetHitObjectAffector::GetDamageRate(hit().ricochetAddCountByLevelPack, hit().ricochetIndex,
                                                           attackerId);
    if (hit().bounceWallQuadAddCountByLevelPack > 0 || hit().bounceWallQuadIndex > 0)
        damage *= BounceWallQuadHitObjectAffector::GetDamageRate(hit().bounceWallQuadAddCountByLevelPack,
                                                                 hit().bounceWallQuadIndex, attackerId);
    if (hit().parallelAddCountByLevelPack > 0)
        damage *= ParallelHitObjectAffector::GetDamageRate(hit().parallelAddCountByLevelPack, attackerId);
    // Needs both, unlike the cases above: the first shot of a repetition has index 0 and keeps its
    // full strength.
    if (hit().repeatAddCountByLevelPack > 0 && hit().repeatIndex > 0)
        damage *=
            RepeatHitObjectAffector::GetDamageRate(hit().repeatAddCountByLevelPack, hit().repeatIndex, attackerId);
}

/// No single hit takes more than a quarter of his HP, also where he is too weak for the chapter, unless the fight drags
/// on.
void Blow::LimitOnHero() {
    if (monster) return;
    const ActorStatus& hero = *defender.actorStatus;
    // What monsters do goes through GentleBlows, which also learns who strikes. Everything else
    // goes through LimitBlow with a share of max HP, and fury is multiplied on afterwards, outside
    // that limit.
    damage = hit().monsterActor ? GentleBlows::instance().Soften(
                                      damage, hero, GentleBlows::KindOf(hit().monsterId, hit().bossMonsterActor),
                                      attacker.Get(), hit().bites)
                                : MonsterActor::FuryOf(attacker.Get()) *
                                      LimitBlow(damage, Constant("HeroHitLimit") * hero.GetValue(eActorStatus::MaxHp));
}

/// However many skills an ultimate comes with, bosses show what they can do.
void Blow::LimitOnBoss() {
    if (!isBoss()) return;
    if (StageManager::IsOnOpenWater() && StageManager::instance().bossesMatchGuest())
        damage =
            std::min(damage, Constant("OpenWaterBossHitLimit") * monster->actorStatus->GetValue(eActorStatus::MaxHp));
    // BossPace comes first and the boss's own defence gets its result, so that this defence has
    // the last word here as it has in DefendPlayer.
    damage = DefenseStrongDamageAffector::OnDamage(processor, BossPace::instance().Soften(damage, *monster));
}

/// Counts on what the limits leave: who is hurt "30% less" loses that much less, wherever he is.
void Blow::DefendPlayer() {
    if (monster) return;
    // Kept for the last line: if protections turn 100 into 60, GentleBlows is handed back the 40
    // that he didn't lose.
    const float bare = damage;
    damage *= ProtectionFromMonsters(defender, hitParameter);
    // 0 stands for a shot and 1 for melee; with another value neither protection applies.
    if (row.fValue4 == 0)
        Protect(ReduceDamageAffector::OnDamage(processor, ReduceDamageAffector::Collider));
    else if (std::lround(row.fValue4) == 1)
        Protect(ReduceDamageAffector::OnDamage(processor, ReduceDamageAffector::Melee));
    if (const float value = ReduceContinuousDamageAffector::GetValue(processor); value != 0) {
        ShowWord(eFloatingDamageType::ReduceContinuousDamage, defender);
        Protect(value);
    }
    Protect(StandFastAffector::OnDamage(processor));
    damage = DefenseStrongDamageAffector::OnDamage(processor, damage);
    if (hit().monsterActor) GentleBlows::instance().GiveBack(bare - damage, *defender.actorStatus);
}

void Blow::CheckHeadshot() {
    const float hp = defender.actorStatus->GetHP();
    // Only an untouched defender qualifies, and only if the blow wouldn't fell him anyway. It has
    // to be asked after the limits, which would cut hp + 1 down again.
    if (!attacker || damage >= hp || hp != defender.actorStatus->GetValue(eActorStatus::MaxHp) ||
        !InstantDeathAffector::CheckInstantDeath(*attacker->affectorProcessor, defender))
        return;
    damage = hp + 1;
    ShowWord(eFloatingDamageType::Headshot, defender);
}

/// Effects of the defender that live on being hurt, in an order that they rely on.
void Blow::TellDefender() {
    ChangeActorStatusAffector::OnDamage(processor);
    HealSpOnDamageAffector::OnDamage(processor, hit().bossMonsterActor);
    CallAffectorValueAffector::OnEvent(processor, CallAffectorValueAffector::OnDamage, damage);
    // Learns of the hit after its damage is settled, so a hit calls up protection against the next
    // one and not against itself.
    ReduceContinuousDamageAffector::OnDamage(processor);
    TellHurt(processor, damage);
}

/// Each of them may end the attacker.
void Blow::TellAttacker() {
    // The attacker is checked anew before each call. Once one effect has ended him, the remaining
    // ones are skipped instead of reaching through a null reference.
    const auto tell = [this](auto call) {
        if (attacker) call(*attacker->affectorProcessor);
    };
    tell([&](AffectorProcessor& own) { VampireAffector::OnHit(own, damage); });
    tell([&](AffectorProcessor& own) { HealSpOnHitAffector::OnHit(own); });
    tell([&](AffectorProcessor& own) { AddAttackOnSameTargetAffector::OnHit(own, processor, hit()); });
    tell([&](AffectorProcessor& own) { HitFlagAffector::OnHit(own, hit().targetDetectType); });
    // It is the defender who reflects, so his processor is passed and the attacker's own goes
    // unused; tell is still needed for its check.
    tell(
        [&](AffectorProcessor&) { ReflectDamageAffector::OnDamage(processor, *attacker, damage, hit().normalAttack); });
    tell([&](AffectorProcessor& own) {
        CallAffectorValueAffector::OnEvent(own, CallAffectorValueAffector::OnHit, damage, hit().targetDetectType);
    });
    if (hit().normalAttack) {
        tell([](AffectorProcessor& own) {
            CallAffectorValueAffector::OnEvent(own, CallAffectorValueAffector::OnStrike);
        });
        tell([&](AffectorProcessor& own) { ToolStrikeAffector::OnStrike(own, processor); });
        if (critical)
            tell([](AffectorProcessor& own) {
                CallAffectorValueAffector::OnEvent(own, CallAffectorValueAffector::OnCritical);
            });
    }
    tell([&](AffectorProcessor& own) {
        AttackWeightHitObjectAffector::OnEvent(own, processor, weight, hit().normalAttack);
    });
    tell([&](AffectorProcessor& own) {
        // The ratio is read after the loss: 600 off a full 1000 HP counts as 0.4.
        CertainHpHitObjectAffector::OnEvent(own, processor, defender.actorStatus->GetHPRatio(), hit().normalAttack);
    });
    tell([&](AffectorProcessor& own) { TeleportingHitObjectAffector::OnEvent(own, processor); });
}

void Blow::TellKill() {
    // In a group only the death of the last one counts as a kill; for the others neither the row's
    // effects nor the attacker's are called.
    if (monster && monster->groupMonster() && !monster->group->IsLastAliveMonster(*monster)) return;
    // These effects go to the slain one's processor, and they need no attacker.
    if (row.iValue2 == 1 && !row.sValue2.empty())
        for (const std::string& id : BattleInstanceManager::instance().GetCachedString2StringList(row.sValue2))
            processor.ApplyAffectorValue(id, hitParameter);
    if (!attacker) return;
    VampireAffector::OnKill(*attacker->affectorProcessor);
    AddAttackByContinuousKillAffector::OnKill(*attacker->affectorProcessor);
    CallAffectorValueAffector::OnEvent(*attacker->affectorProcessor, CallAffectorValueAffector::OnKill);
}

// Bonuses come before the limits, or they would carry a blow past them; a hero's protections come
// after, so that they still count on a blow that was cut. For example, attack 100 with weight 2
// starts at 200, and a critical bonus of 1 makes it 400 before the rest.
void Blow::Strike() {
    weight = Weight();
    damage = snapshot().Get(eActorStatus::Attack) * weight;
    CheckCritical();
    if (monster)
        WeighMonster();
    else if (powerGap > 0)
        damage *= BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(powerGap);
    WeighShot();
    Raise(EnlargeDamageAffector::GetValue(processor));
    const float hpRatio = defender.actorStatus->GetHPRatio();
    if (monster && attacker && hpRatio > 0.5f)
        Raise(AddAttackByHpAffector::GetValueType2(*attacker->affectorProcessor, hpRatio));
    if (attacker) {
        Raise(AddAttackOnSameTargetAffector::GetValue(*attacker->affectorProcessor, processor, hit().targetDetectType));
        Raise(EchoAffector::OnHit(*attacker->affectorProcessor, processor));
    }
    // Rates may be negative, and a blow below zero would heal, since AddHP gets the negated
    // damage.
    damage = std::max(damage, 0.f);
    LimitOnHero();
    DefendPlayer();
    LimitOnBoss();
    CheckHeadshot();
    if (monster) damage = monster->Bear(damage);
    // Stands behind every limit and behind Bear, which could otherwise take back what was
    // promised.
    damage = AtLeastAsPromised(damage, defender, hitParameter);

    if (!monster)
        CountHitOnPlayer(defender, damage,
                         hit().flies   ? eHurtBy::Shot
                         : hit().lasts ? eHurtBy::Lasting
                                       : eHurtBy::Ground,
                         attacker.Get(), hit().monsterId, hit().attackState, hit().answerId);
    // Asked before the HP is taken but used only at the end: a burrowed one is hurt and the
    // effects are told, yet no impact is shown.
    const bool burrowed = BurrowAffector::CheckBurrow(processor);
    const float left = defender.actorStatus->GetHP();
    defender.actorStatus->AddHP(-damage);
    // Noted before the effects run, so that the kill and the throw go by this blow, whatever those
    // effects do to the HP.
    const bool killed = defender.actorStatus->IsDie();
    TellDefender();
    TellAttacker();
    if (killed) TellKill();
    if (burrowed) return;
    if (damage == 0 && isBoss()) return;  // his shell shows it
    const Impact impact(defender, hitParameter, damage, left, critical);
    impact.Show();
    if (killed && !ResurrectAffector::IsProcessingResurrect(processor)) impact.ThrowOff();
}

}  // namespace

// The barrier is asked before invincibility and evasion, so it is also spent on hits that would
// have missed. A row with iValue3 other than 0 can't be evaded, but barrier and invincibility
// still stop it.
void BaseDamageAffector::ExecuteAffector(const Row& row, const HitParameter& hitParameter) {
    AffectorProcessor& processor = *_affectorProcessor;
    const bool isActor = bool(_actor);
    if (isActor && _actor->actorStatus->IsDie()) return;
    if (!isActor || IsExcludedMonster(*_actor)) {
        Impact::ShowBlink(processor.object(), hitParameter);
        return;
    }
    if (_actor->IsPlayerActor() && BattleManager::IsWon()) return;
    if (CountBarrierAffector::CheckBarrier(processor, hitParameter)) return;
    bool missed = InvincibleAffector::CheckInvincible(processor);
    if (!missed && row.iValue3 == 0) {
        const float evadeRate = _actor->actorStatus->GetValue(eActorStatus::EvadeRate);
        // The comparison with 0 is needed, since a roll of exactly 0 would otherwise count as
        // evaded by somebody without any evasion.
        missed = evadeRate > 0 && Random::global().Value() <= evadeRate;
        if (missed) ShowWord(eFloatingDamageType::Miss, *_actor);
    }
    if (missed) {
        if (Body* body = _actor->GetRigidbody()) body->SetVelocity(Vec3(0));
        return;
    }
    if (!hitParameter.statusBase) return;  // nobody's attack has no strength
    Blow{row, hitParameter, *_actor, processor}.Strike();
}

// Reads level 1 of the row named after the actor, as "PuddleAttack" for "Puddle"; without such a
// row a hit weighs 1.
float BaseDamageAffector::WeightOfPlainHit(const std::string& actorId) {
    const auto* row = TableDataManager::instance().FindAffectorValueLevelTableData(actorId + "Attack", 1);
    return row ? row->fValue1 : 1;
}

// Leaves out criticals, limits and protection. Attack 100 with weight 1 and a rate of 0.4 gives
// 140, and a gap of 5.5 divides that by 3 to about 46.7.
float BaseDamageAffector::PlainHit(const std::string& actorId, float attack, float addRate, float powerGap) {
    const float damage = attack * WeightOfPlainHit(actorId) * (1 + addRate);
    return powerGap > 0 ? damage / AdjustAttackByStandardPowerLevel_Player(powerGap) : damage;
}

int BaseDamageAffector::HitsToFell(const MonsterActor& monster, const Actor& hero) {
    const ActorStatus& status = *hero.actorStatus;
    const eActorStatus kind = monster.bossMonster ? eActorStatus::BossMonsterDamageIncreaseAddRate
                                                  : eActorStatus::NormalMonsterDamageIncreaseAddRate;
    const float hit = PlainHit(hero.actorId, status.GetValue(eActorStatus::Attack), status.GetValue(kind), PowerGap());
    return CountHits(monster.actorStatus->GetValue(eActorStatus::MaxHp), hit);
}

// The factor forgives rounding: 300.2 HP against hits of 100 count as 3 hits instead of 4. The
// result is at least 1, also for no HP.
int BaseDamageAffector::CountHits(float hp, float hit) {
    constexpr float kRounding = 0.999f;
    return std::max(int(std::ceil(kRounding * hp / hit)), 1);
}

// An S-curve from about 1 to nearly 5, used as a divisor: hardly 1.01 at a gap of 0, 3 at 5.5. Who
// is far behind deals about a fifth.
float BaseDamageAffector::AdjustAttackByStandardPowerLevel_Player(float diffStandard) {
    return 4 / (1 + std::exp(-1.1f * (diffStandard - 5.5f))) + 1;
}

// The same shape from about 1 to nearly 3, used as a factor on what a hero suffers: 2 at a gap of
// 6.05.
float BaseDamageAffector::AdjustAttackByStandardPowerLevel_Monster(float diffStandard) {
    return 2 / (1 + std::exp(-0.8f * (diffStandard - 6.05f))) + 1;
}
