/*
 * Works out what an actor's values are at this moment and moves HP and SP within them. Reads leave
 * the stored base alone: GetValue adds the affectors' share afresh on each call. A changed value
 * therefore reaches movement speed, attack speed and HP only through OnChangedStatus, which has to
 * be called after the change. AddHP is where an actor dies, and OnChangedStatus goes through it
 * too when the maximum moves.
 */
#include "game/battle/actor_status.h"

#include <cmath>

#include "engine/core/scene_object.h"
#include "engine/movement/base_character_controller.h"
#include "game/account/player_data.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/affector/cold_affector.h"
#include "game/battle/affector/defence_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/mecanim_state.h"

void ActorStatus::OnCreated() {
    actor = Get<Actor>();
}

// ---- Values in force

float ActorStatus::GetValue(eActorStatus eType) const {
    using enum eActorStatus;
    // Needs the actor's affector processor, so no value can be asked for before
    // Actor::InitializeComponent has filled it.
    const AffectorProcessor& affectorProcessor = *actor->affectorProcessor;
    float value = _statusBase->Get(eType) + ChangeActorStatusAffector::GetValue(affectorProcessor, eType);
    // A case that calls GetValue again asks for a rate or for CriticalPower, never for a value
    // built on its own result, so the recursion in this switch ends.
    switch (eType) {
        case MaxHp:
            return value * (1 + GetValue(MaxHpAddRate));
        case Attack:
            return value * (1 + GetValue(AttackAddRate));
        case AttackDelay:
            // A rate shortens the delay by division: 0.8 seconds at a rate of 1 become 0.4.
            return value / (1 + GetValue(AttackSpeedAddRate));
        case EvadeRate:
            return value + PositionBuffAffector::GetEvadeAddRate(affectorProcessor) +
                   OnMoveBuffAffector::GetEvadeAddRate(affectorProcessor);
        case MoveSpeed:
            // Both replace the base and what affectors add to it, and the later line wins when
            // both are in force. The rate still applies: a rooted actor with a rate of 0.5 moves
            // at 0.075.
            if (affectorProcessor.IsContinuousAffectorType(eAffectorType::CannotAction)) value = 0.00001f;
            if (affectorProcessor.IsContinuousAffectorType(eAffectorType::CannotMove)) value = 0.05f;
            return value * (1 + GetValue(MoveSpeedAddRate));
        case MoveSpeedAddRate:
        case AttackSpeedAddRate:
            // Cold works on the rates: a slowness of 0.3 on a rate of 0 leaves 0.7 of the move
            // speed and makes the attack delay 1 / 0.7 times as long.
            return value - ColdAffector::GetSlowness(affectorProcessor);
        case SpGainAddRate:
            return value + AddSpGainByHpAffector::GetValue(affectorProcessor);
        case CriticalRate:
        case CriticalDamageAddRate:
            return value + GetValueByCriticalPower(eType);
        case AttackAddRate:
            return value + AddAttackByHpAffector::GetValue(affectorProcessor) +
                   PositionBuffAffector::GetAttackAddRate(affectorProcessor) +
                   AddAttackByContinuousKillAffector::GetValue(affectorProcessor) +
                   OnMoveBuffAffector::GetAttackAddRate(affectorProcessor);
        default:
            return value;
    }
}

// One rating gives both: more critical hits, each time less, and stronger ones.
float ActorStatus::GetValueByCriticalPower(eActorStatus eType) const {
    // With a default damage rate of 0.5, a power of 0.3 adds 0.5 to the damage and 0.3 / (0.5 +
    // 0.5) = 0.3 to the chance. Twice the power adds only 0.6 / 1.5 = 0.4, and the chance from
    // power stays below 1 / kRating = 0.6.
    constexpr float kRating = 5.f / 3;
    const float power = GetValue(eActorStatus::CriticalPower);
    if (power == 0) return 0;
    if (eType == eActorStatus::CriticalDamageAddRate) return power * kRating;
    return power / (power * kRating +
                    BattleInstanceManager::instance().GetCachedGlobalConstantFloat("DefaultCriticalDamageRate"));
}

// Reads the stored maximum and the stored rate alone, so nothing that an affector adds is in it.
float ActorStatus::GetMaxHpWithoutLevelPack() const {
    return GetCachedValue(eActorStatus::MaxHp) * (1 + GetCachedValue(eActorStatus::MaxHpAddRate));
}

void ActorStatus::OnChangedStatus(eActorStatus eType) {
    using enum eActorStatus;
    if (eType == MoveSpeed || eType == MoveSpeedAddRate || eType == ExAmount)
        if (actor->baseCharacterController) actor->baseCharacterController->SetSpeed(GetValue(MoveSpeed));
    if (eType == AttackSpeedAddRate || eType == ExAmount)
        actor->actionController->OnChangedAttackSpeedAddRatio(GetValue(AttackSpeedAddRate));
    if (eType != MaxHp && eType != MaxHpAddRate) return;

    const float newMaxHp = GetValue(MaxHp);
    // The new maximum is noted even for the dead, so a rise during death is not paid out at a
    // later change.
    const float gained = newMaxHp - std::exchange(_lastMaxHp, newMaxHp);
    if (IsDie()) return;  // only a resurrection gives the dead HP
    // 800 of 1000 HP become 900 when the maximum rises to 1100. A falling maximum takes only what
    // lies above it. AddHP tells the actor itself, so just the last branch has to.
    if (gained > 0)
        AddHP(gained);
    else if (GetHP() > newMaxHp)
        AddHP(newMaxHp - GetHP());
    else
        actor->OnChangedHP();
}

// ---- HP and SP

float ActorStatus::GetHPRatio() const {
    return GetHP() / GetValue(eActorStatus::MaxHp);
}

float ActorStatus::GetSPRatio() const {
    return GetSP() / GetValue(eActorStatus::MaxSp);
}

// Damage is a negative amount. A positive one would lift HP from zero as well, which is why
// OnChangedStatus leaves before it for the dead.
void ActorStatus::AddHP(float addHP) {
    if (addHP == 0) return;
    const bool alive = !IsDie();
    _statusBase->_hp = std::clamp(GetHP() + addHP, 0.f, GetValue(eActorStatus::MaxHp));
    // Asked only about a blow that would kill, and before the actor hears of it, so nobody sees
    // the zero in between.
    if (alive && IsDie() && CheckDontDie()) _statusBase->_hp = 1;
    actor->OnChangedHP();
    // Since alive was taken before the change, further blows on the dead do not call OnDie again.
    if (alive && IsDie()) actor->OnDie();
}

bool ActorStatus::CheckDontDie() const {
    const MecanimState* state = actor->actionController->mecanimState.Get();
    return (state && state->IsState(eMecanimState::DontDie)) ||
           ImmortalWillAffector::CheckImmortal(*actor->affectorProcessor);
}

void ActorStatus::AddSP(float addSP) {
    _statusBase->_sp = std::clamp(GetSP() + addSP, 0.f, GetValue(eActorStatus::MaxSp));
    actor->OnChangedSP();
}

// A ratio of 0 makes IsDie true without OnDie being called.
void ActorStatus::SetHpRatio(float hpRatio) {
    _statusBase->_hp = GetValue(eActorStatus::MaxHp) * hpRatio;
}

void ActorStatus::SetSpRatio(float spRatio) {
    _statusBase->_sp = GetValue(eActorStatus::MaxSp) * spRatio;
}

std::shared_ptr<const StatusBase> ActorStatus::CopyStatusBase() const {
    auto copy = std::make_shared<StatusBase>();
    // Affectors are already counted in the copied numbers, and later changes to the actor do not
    // reach them.
    for (int i = 0; i < _statusBase->count(); ++i) copy->Set(eActorStatus(i), GetValue(eActorStatus(i)));
    copy->_hp = GetHP();
    copy->_sp = GetSP();
    return copy;
}

// ---- What screens show

void ActorStatus::GetNextPowerLevelDisplayValue(float& nextAttack, float& nextMaxHp, int levels) {
    // Growth is tried on a copy, so the player's progress stays as it is. PlayerData must have an
    // entry for this actor.
    CharacterData grown = *PlayerData::instance().GetCharacterData(actor->actorId);
    grown.powerLevel += levels;
    GetDisplayValueOf(grown, nextAttack, nextMaxHp);
}

void ActorStatus::GetDisplayValueOf(const CharacterData& grown, float& attack, float& maxHp) {
    const std::optional<ActorStatusList> status = InitialStatusOf(grown.actorId, &grown);
    // For an unknown character both outputs keep what the caller had put in them.
    if (!status) return;
    attack = StatusBase::GetDisplayAttack(status->Get(eActorStatus::Attack));
    maxHp = StatusBase::GetDisplayMaxHp(status->Get(eActorStatus::MaxHp));
}
