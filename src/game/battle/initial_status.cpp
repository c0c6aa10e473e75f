/*
 * Works out the values that actors start with and fills their health. For characters,
 * InitialStatusOf takes the base of the power level, lets AddGrowth put equipment, research,
 * stats, wings and training on top, and multiplies by the actor's row last. For monsters,
 * StandardOfMonster finds a measure of health and attack, which the monster's row then scales.
 * Both ways end in Begin, which replaces the whole status, so whatever has to survive or override
 * it must be handled around that call.
 */
#include <cmath>

#include "engine/core/log.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/elite_rate.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"

// The values with which characters and monsters begin. Everything that changes them later is an affector.

namespace {

using enum eActorStatus;
// The values index listStatPoint and are the type by which the table is searched, so their order
// must match the saved lists and the table.
enum eStatsType { Str, Dex, Int, Vit, StatsAmount };
// Same rule as above, for listWingGradeId and the table of wings.
enum eWingType { AttackSpeed, CriticalRateWing, CriticalDamage, SpGain, WingAmount };

// The member pointer chooses the column. A list of another length, no points or no row give 0,
// which changes nothing, as the result is only ever added to something.
float GetValueByCharacterStats(const CharacterData& character, eStatsType type, float ExtraStatTableData::*value) {
    if (character.listStatPoint.size() != StatsAmount || character.listStatPoint[type] == 0) return 0;
    const auto* row = TableDataManager::instance().FindExtraStatsTableData(type, character.listStatPoint[type]);
    return row ? row->*value : 0;
}

float GetValueByCharacterWing(const CharacterData& character, eWingType type) {
    if (character.listWingGradeId.size() != WingAmount || character.listWingGradeId[type] == 0) return 0;
    const auto* row = TableDataManager::instance().FindWingPowerTableData(type, character.listWingGradeId[type]);
    return row ? row->value1 : 0;
}

/// Everything that the player has grown.
void AddGrowth(StatusBase& status, const CharacterData& character, const ActorTableData& row,
               const PowerLevelTableData& level) {
    const TimeSpaceData& equipment = TimeSpaceData::instance();
    const EquipStatusList& equipped = equipment.cachedEquipStatusList();
    // Attack alone does not come from the plain sums: its share from equipment depends on the
    // efficiency of the power level.
    for (int i = 0; i < status.count(); ++i)
        status.Add(eActorStatus(i), eActorStatus(i) == Attack
                                        ? equipment.GetCachedEquipAttackStatusWithEfficiency(level.equipEfficiency)
                                        : equipped.Get(eActorStatus(i)));
    // Added before the rates below, so research grows with them too.
    if (const auto* research =
            TableDataManager::instance().FindResearchTableData(PlayerData::instance().researchLevel)) {
        status.Add(MaxHp, research->accumulatedHp);
        status.Add(Attack, research->accumulatedAtk);
    }

    // This one scales what is there, equipment included: 100 with a value of 0.2 becomes 120. The
    // others below are plain additions.
    status.Set(MaxSp, status.Get(MaxSp) * (1 + GetValueByCharacterStats(character, Int, &ExtraStatTableData::value1)));
    status.Add(MoveSpeed, GetValueByCharacterStats(character, Dex, &ExtraStatTableData::value1));
    status.Add(AttackSpeedAddRate, GetValueByCharacterStats(character, Dex, &ExtraStatTableData::value2));
    status.Add(AttackSpeedAddRate, GetValueByCharacterWing(character, AttackSpeed));
    status.Add(CriticalRate, GetValueByCharacterWing(character, CriticalRateWing));
    status.Add(CriticalDamageAddRate, GetValueByCharacterWing(character, CriticalDamage));
    status.Add(SpRegenOnBoss, GetValueByCharacterWing(character, SpGain));

    // Training is kept in ten-thousandths: 5000 gives half of the row's trainingHp and
    // trainingAtk.
    const float training = float(character.trainingValue) / 10000;
    // The bonuses are summed and applied once, so 0.1 and 0.2 make 1.3 and not 1.1 * 1.2 = 1.32.
    const float hpRate = 1 + equipped.Get(MaxHpAddRate) +
                         GetValueByCharacterStats(character, Vit, &ExtraStatTableData::value1) +
                         row.trainingHp * training;
    const float atkRate =
        1 + equipped.Get(AttackAddRate) + GetValueByCharacterStats(character, Str, &ExtraStatTableData::value1) +
        row.trainingAtk * training + ActorStatus::GetAttackAddRateByOverPP(character, level.powerLevel);
    status.Set(MaxHp, status.Get(MaxHp) * hpRate);
    status.Set(Attack, status.Get(Attack) * atkRate);
}

/// What monsters are measured by: the stage, or for those on his side the player.
struct Standard {
    float hp = 0;
    float atk = 0;
    float attackSpeedAddRate = 0;
    // Set when a node war has no level to measure by; such a monster begins with no health.
    bool missing = false;
};

Standard StandardOfMonster(const Actor& monster) {
    Standard standard;
    if (StageManager::Exists()) {
        standard.hp = StageManager::instance().currentMonstrStandardHp();
        standard.atk = StageManager::instance().currentMonstrStandardAtk();
    }
    // An ally takes the player's current values, attack speed included, and this goes before stage
    // and node war. Without a player the stage's values remain.
    if (monster.team->teamId() == Team::DefaultAlly) {
        const Ref<PlayerActor>& player = BattleInstanceManager::instance().fightingActor();
        if (!player) return standard;
        const ActorStatus& status = *player->actorStatus;
        return {status.GetValue(MaxHp), status.GetValue(Attack), status.GetValue(AttackSpeedAddRate)};
    }
    if (!BattleManager::IsNodeWar()) return standard;
    const NodeWarTableData* level = BattleManager::instance().GetSelectedNodeWarTableData();
    standard.missing = !level;
    if (!level) return standard;
    // After the first clear the level counts for less: a standardHp of 1000 becomes 800.
    const float rate = BattleManager::instance().IsFirstClearNodeWar() ? 1 : 0.8f;
    standard.hp = level->standardHp * rate;
    standard.atk = level->standardAtk * rate;
    return standard;
}

}  // namespace

float ActorStatus::GetAttackAddRateByOverPP(const CharacterData& character, int powerLevel) {
    if (powerLevel < BattleInstanceManager::instance().GetCachedGlobalConstantInt("MaxPowerLevel")) return 0;
    const int over = character.pp - character.maxPp();
    // An S-curve around 240 points over: there it gives 0.065 - 0.0301 = 0.0349, and far above it
    // nears 0.0999. At 0 the curve would miss zero by a hair, hence the case of its own. Below 0
    // it turns negative, down to almost -0.0301.
    return over == 0 ? 0 : 0.13f / (1 + std::exp(-0.005f * (float(over) - 240))) - 0.0301f;
}

void ActorStatus::InitializeActorStatus() {
    const CharacterDataPtr character = PlayerData::instance().GetCharacterData(actor->actorId);
    const std::optional<ActorStatusList> status = InitialStatusOf(actor->actorId, character.get());
    // An actor without a row or level keeps the status it had, and nobody is told of a change.
    if (!status) return;
    powerLevel = character ? character->powerLevel : 1;
    Begin(*status);
    OnChangedStatus(ExAmount);
}

// Works from its arguments and the tables and leaves the actor itself alone. Without a character
// it gives the bare values of power level 1.
std::optional<ActorStatusList> ActorStatus::InitialStatusOf(const std::string& actorId,
                                                            const CharacterData* character) {
    const int powerLevel = character ? character->powerLevel : 1;
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(actorId);
    const PowerLevelTableData* level = TableDataManager::instance().FindPowerLevelTableData(powerLevel);
    if (!row || !level) {
        Log::Error("There is no status for \"{}\" at power level {}.", actorId, powerLevel);
        return std::nullopt;
    }
    ActorStatusList status;
    status.Set(MaxHp, level->hp);
    status.Set(Attack, level->atk);
    status.Set(AttackDelay, row->attackDelay);
    status.Set(MoveSpeed, row->moveSpeed);
    status.Set(MaxSp, row->sp);
    // A boss alone leaves nothing that fills the ultimate.
    status.Set(SpRegenOnBoss, TableDataManager::instance().GetGlobalConstantFloat("SpRegenOnBoss"));
    if (character) AddGrowth(status, *character, *row, *level);
    // Last, so that it multiplies growth as well: a level's 1000 with 200 from equipment, a rate
    // of 1.5 and a multiHp of 2 gives 3600.
    status.Set(MaxHp, status.Get(MaxHp) * row->multiHp);
    status.Set(Attack, status.Get(Attack) * row->multiAtk);
    return status;
}

void ActorStatus::InitializeMonsterStatus(bool eliteMonster, bool bossMonster) {
    const MonsterTableData* row = TableDataManager::instance().FindMonsterTableData(actor->actorId);
    if (!row) return Log::Error("MonsterTable has no \"{}\".", actor->actorId);

    const Standard standard = StandardOfMonster(*actor);
    MonsterStatusList status;
    // Begin overwrites the whole status, so the SP the monster has now is carried over here.
    status._sp = GetSP();
    const float hpHere = bossMonster && StageManager::IsOnOpenWater() ? OpenWater::HpOfBoss(actor->actorId) : 1;
    constexpr float kOfBold = 2.4f;  // a little more than a strong one
    // The cast is unchecked: this method may only be called for an actor that is a MonsterActor.
    const bool bold = static_cast<const MonsterActor&>(*actor).bold;
    // Bold raises the multiplier to at least 2.4 and does not stack: 1 becomes 2.4, while 3 stays
    // 3.
    status.Set(MaxHp, standard.hp * (bold ? std::max(row->multiHp, kOfBold) : row->multiHp) * hpHere);
    status.Set(Attack, standard.atk * row->multiAtk);
    status.Set(AttackDelay, row->attackDelay);
    status.Set(AttackSpeedAddRate, standard.attackSpeedAddRate);
    status.Set(EvadeRate, row->evadeRate);
    status.Set(MoveSpeed, row->moveSpeed);
    if (eliteMonster) {
        // An elite boss lasts longer, any other elite strikes harder; the other value stays as it
        // is.
        const eActorStatus strong = bossMonster ? MaxHp : Attack;
        status.Set(strong, status.Get(strong) * EliteRate(bossMonster));
    }
    Begin(status);
    // Has to follow Begin, which has just filled the health.
    if (standard.missing) _statusBase->_hp = 0;
    OnChangedStatus(ExAmount);
}

void ActorStatus::Begin(const StatusBase& status) {
    *_statusBase = status;
    // GetValue reads the status copied above, so the order matters. Health then starts at that
    // same maximum.
    _lastMaxHp = GetValue(MaxHp);
    _statusBase->_hp = _lastMaxHp;
}

void ActorStatus::ChangeExperienceMode(PlayerActor& attackerPlayerActor, float attacks) {
    const ActorTableData* row = TableDataManager::instance().FindActorTableData(attackerPlayerActor.actorId);
    if (!row) return;
    // Dividing by multiAtk takes the character's own multiplier out again, so one with a high
    // multiplier needs fewer blows. With an Attack of 300, a multiAtk of 1.5 and 10 attacks the
    // health is 2000.
    const float hp = attackerPlayerActor.actorStatus->GetValue(Attack) * attacks / row->multiAtk;
    _statusBase->Set(MaxHp, hp);
    _statusBase->_hp = hp;
}
