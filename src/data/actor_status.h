#pragma once
#include <string_view>

/// The kinds of status value that actors and equipment have.
enum class eActorStatus {
    MaxHp,
    Attack,
    AttackDelay,
    AttackSpeedAddRate,
    EvadeRate,
    MoveSpeed,
    MaxSp,
    MonsterStatusAmount = MaxSp,  ///< how many kinds a monster has
    SpGainAddRate,
    SpRegenOnBoss,
    CriticalRate,
    CriticalDamageAddRate,
    MoveSpeedAddRate,
    NormalMonsterDamageIncreaseAddRate,
    NormalMonsterDamageDecreaseAddRate,
    BossMonsterDamageIncreaseAddRate,
    BossMonsterDamageDecreaseAddRate,
    PowerSourceHealAddRate,
    SwapHealAddRate,
    LevelUpHealAddRate,
    MaxHpAddRate,
    BaseAmount = MaxHpAddRate,  ///< how many kinds a character has
    AttackAddRate,
    CriticalPower,
    ExAmount,  ///< how many kinds there are; also stands for all of them, or for none
};

/// The name of the kind, as equipment options store it; empty for the count and for anything else.
std::string_view ActorStatusName(eActorStatus status);
/// Also takes the names of the counts that share a number. Leaves the status alone and answers false for other texts.
bool ParseActorStatus(std::string_view name, eActorStatus& status);
