/*
 * Translates between status kinds and their names. Both directions use one array whose index is
 * the number of the kind.
 */
#include "data/actor_status.h"

#include <algorithm>
#include <array>

namespace {

// The order must follow eActorStatus: a name in the wrong place shifts the meaning of stored
// options. Too few names would still compile and leave empty ones at the end.
constexpr std::array<std::string_view, static_cast<std::size_t>(eActorStatus::ExAmount)> kNames = {
    "MaxHp",
    "Attack",
    "AttackDelay",
    "AttackSpeedAddRate",
    "EvadeRate",
    "MoveSpeed",
    "MaxSp",
    "SpGainAddRate",
    "SpRegenOnBoss",
    "CriticalRate",
    "CriticalDamageAddRate",
    "MoveSpeedAddRate",
    "NormalMonsterDamageIncreaseAddRate",
    "NormalMonsterDamageDecreaseAddRate",
    "BossMonsterDamageIncreaseAddRate",
    "BossMonsterDamageDecreaseAddRate",
    "PowerSourceHealAddRate",
    "SwapHealAddRate",
    "LevelUpHealAddRate",
    "MaxHpAddRate",
    "AttackAddRate",
    "CriticalPower"};

}  // namespace

std::string_view ActorStatusName(eActorStatus status) {
    // A negative number becomes a huge index, so one comparison covers both ends.
    const auto index = static_cast<std::size_t>(status);
    return index < kNames.size() ? kNames[index] : std::string_view();
}

bool ParseActorStatus(std::string_view name, eActorStatus& status) {
    // These share the numbers 6 and 19 with real kinds, and the array holds only the real names.
    if (name == "MonsterStatusAmount") name = "MaxSp";
    if (name == "BaseAmount") name = "MaxHpAddRate";
    const auto found = std::find(kNames.begin(), kNames.end(), name);
    if (found == kNames.end()) return false;
    status = static_cast<eActorStatus>(found - kNames.begin());
    return true;
}
