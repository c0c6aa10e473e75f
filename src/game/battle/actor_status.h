#pragma once
#include <memory>
#include <optional>
#include <string>

#include "engine/core/component.h"
#include "game/account/status_base.h"

class Actor;
class PlayerActor;
struct CharacterData;

/// HP, SP and status values of an actor. What counts in a fight is `GetValue`: the stored value together with the
/// affectors in force. HP and SP change through `AddHP` and `AddSP` alone, which tell the actor.
class ActorStatus : public Component {
public:
    Ref<Actor> actor;
    int powerLevel = 1;

    void OnCreated() override;

    /// A character's values from tables and the player's progress.
    void InitializeActorStatus();
    void InitializeMonsterStatus(bool eliteMonster, bool bossMonster);
    /// Turns a monster into a training target for that attacker.
    void ChangeExperienceMode(PlayerActor& attackerPlayerActor, float attacks = 1.2f);

    float GetValue(eActorStatus eType) const;
    float GetCachedValue(eActorStatus eType) const { return _statusBase->Get(eType); }
    float GetMaxHpWithoutLevelPack() const;
    /// Applies what follows from a changed kind: speeds, attack speed, HP with its maximum.
    void OnChangedStatus(eActorStatus eType);

    float GetHP() const { return _statusBase->_hp; }
    float GetSP() const { return _statusBase->_sp; }
    float GetHPRatio() const;
    float GetSPRatio() const;
    bool IsDie() const { return _statusBase->_hp <= 0; }
    virtual void AddHP(float addHP);
    virtual void AddSP(float addSP);
    /// These two neither clamp nor tell anyone.
    void SetHpRatio(float hpRatio);
    void SetSpRatio(float spRatio);

    /// The effective values, HP and SP as a snapshot.
    std::shared_ptr<const StatusBase> CopyStatusBase() const;

    float GetDisplayAttack() const { return StatusBase::GetDisplayAttack(GetValue(eActorStatus::Attack)); }
    float GetDisplayMaxHp() const { return StatusBase::GetDisplayMaxHp(GetValue(eActorStatus::MaxHp)); }
    void GetNextPowerLevelDisplayValue(float& nextAttack, float& nextMaxHp, int levels = 1);
    /// What they would be if the character had grown like that, outside of any fight. Nobody needs a body for it.
    static void GetDisplayValueOf(const CharacterData& grown, float& attack, float& maxHp);
    /// Power points beyond the last level still make stronger, ever more slowly: up to a tenth.
    static float GetAttackAddRateByOverPP(const CharacterData& character, int powerLevel);

    /// The stored values as they change, for effects that always look at the actor as it is.
    std::shared_ptr<const StatusBase> statusBase() const { return _statusBase; }

private:
    float GetValueByCriticalPower(eActorStatus eType) const;
    bool CheckDontDie() const;
    /// None, and a line in the log, for whom the tables do not know.
    static std::optional<ActorStatusList> InitialStatusOf(const std::string& actorId, const CharacterData* character);
    /// With new values, full HP and whatever affectors are in force.
    void Begin(const StatusBase& status);

    std::shared_ptr<StatusBase> _statusBase = std::make_shared<StatusBase>();
    float _lastMaxHp = 0;
};
