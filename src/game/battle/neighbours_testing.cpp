// Stands in for neighbours whose code is not there yet: weak, so that theirs takes over.

#include "engine/core/component_type.h"
#include "engine/navigation/navigation.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_processor.h"
#include "game/shell/table_data_manager.h"
#include "game/stage/battle_manager.h"
#include "game/stage/ground.h"
#include "game/stage/position_flag.h"
#include "game/stage/stage_manager.h"

// The linker chooses function by function, so a neighbour can be filled in one method at a time
// without clashing with the rest of what stands here.
#define STAND_IN __attribute__((weak))

namespace {

// Null entries, monsters of other teams and those marked excludeMonsterCount are passed over, so a
// field with nothing but marked monsters counts as empty.
int CountMonsters() {
    const std::vector<Ref<MonsterActor>>& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    return int(std::count_if(monsters.begin(), monsters.end(), [](const Ref<MonsterActor>& monster) {
        return monster && monster->team->teamId() == Team::DefaultMonster && !monster->excludeMonsterCount;
    }));
}

}  // namespace

STAND_IN void BattleManager::Describe(Fields&) {}
STAND_IN bool BattleManager::IsNodeWar() {
    return false;
}
// Rests on the same count as GetSpawnedMonsterCount, so it turns false as soon as the last counted
// monster leaves the live list.
STAND_IN bool BattleManager::IsAutoPlay() const {
    return CountMonsters() > 0;
}
// Counted anew on each call. No tally is kept, which is why the spawn and die callbacks below can
// be empty.
STAND_IN int BattleManager::GetSpawnedMonsterCount() const {
    return CountMonsters();
}
STAND_IN void BattleManager::OnSpawnMonster(MonsterActor&) {}
STAND_IN void BattleManager::OnDieMonster(MonsterActor&) {}
STAND_IN void BattleManager::CheckDieMonsterList() {}
STAND_IN void BattleManager::OnDiePlayer(PlayerActor&) {}
STAND_IN void BattleManager::AddDamageCountOnStage() {}

STAND_IN int StageManager::playerLevel() const {
    return 1;
}
// This and the attack value come unscaled from the current stage's row, which must be set before
// either is asked for.
STAND_IN float StageManager::currentMonstrStandardHp() const {
    return currentStageTableData->standardHp;
}
STAND_IN float StageManager::currentMonstrStandardAtk() const {
    return currentStageTableData->standardAtk;
}
STAND_IN void StageManager::PreparePowerSource() {}

STAND_IN bool PositionFlag::IsInRange(const AffectorProcessor&, const std::string&) {
    return false;
}
STAND_IN void Ground::Describe(Fields&) {}
// A square around the origin, whatever the height: (11, 5, -11) lies inside, while x = 11.5 is
// already out.
STAND_IN bool Ground::IsInQuadBound(const Vec3& position) const {
    return std::max(std::fabs(position.x), std::fabs(position.z)) < 11.5f;
}
STAND_IN bool Ground::CheckQuadCollider(const Collider*) const {
    return false;
}
STAND_IN Vec3 Ground::SamplePositionInQuadBound(const Vec3& position) const {
    return position;
}
// The box reaches 12 to each side, half a unit past IsInQuadBound, so every place within the bound
// lies over it.
STAND_IN void Ground::BakeNavMesh(int agentTypeID, bool) {
    Navigation::Build(agentTypeID, {{-12, -10, -12}, {12, 10, 12}});
}
STAND_IN void Ground::ClearNavMesh(int agentTypeID) {
    Navigation::Clear(agentTypeID);
}

STAND_IN void DropManager::OnDropLastMonsterInStage() {}
// Callers get an empty Ref and have to test it before they use it.
STAND_IN Ref<DropProcessor> DropProcessor::Drop(Transform&, const std::string&, const std::string&, bool, bool) {
    return {};
}
// The points go to the player at once, with nothing to pick up. Without a player they are lost.
STAND_IN void DropProcessor::DropSp(float value) {
    const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
    if (player) player->actorStatus->AddSP(value);
}
