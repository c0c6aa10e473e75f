// Who takes part in the fight, and the navigation meshes that they need.

#include "data/json.h"
#include "engine/core/log.h"
#include "engine/core/routine.h"
#include "game/account/client_save_data.h"
#include "game/battle/affector/teleport_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/sequential_monster.h"

namespace {

/// The last monster may have died while a summons was on its way that then came to nothing.
Routine CheckStageEnd() {
    co_await NextFrame();  // one that did come is counted by then
    // Asked after the wait, because within that frame the battle manager may go away or another
    // summons may raise the count again.
    if (BattleManager::Exists() && BattleInstanceManager::instance().delayedSummonMonsterRefCount == 0)
        BattleManager::instance().CheckDieMonsterList();
}

template <class T>
bool Contains(const std::vector<Ref<T>>& list, const T& entry) {
    // Compares addresses, so two distinct objects with equal contents count as different entries.
    return std::find(list.begin(), list.end(), &entry) != list.end();
}

}  // namespace

void BattleInstanceManager::OnPreInitializeMonster() {
    monsterIndex = 0;
    useCachedEliteInfo = ClientSaveData::instance().IsLoadingInProgressGame();
}

void BattleInstanceManager::OnInitializeMonster(MonsterActor& monsterActor) {
    // Guards against a monster that is initialized twice, which FinalizeAllMonsters would
    // otherwise send out of the battle twice.
    if (!Contains(_listLiveMonsterActor, monsterActor)) _listLiveMonsterActor.push_back(monsterActor);
}

void BattleInstanceManager::OnDieMonster(MonsterActor& monsterActor) {
    // Does nothing if the monster is not listed, so a second report of the same death is harmless.
    // From here on FindActorByInstanceId no longer finds it, even if its object still exists.
    std::erase(_listLiveMonsterActor, &monsterActor);
}

// Looks at the player first, then at the experience actor, then at the living monsters. The caller
// gets a borrowed pointer and must expect null, for instance for a monster that has died since its
// id was stored.
Actor* BattleInstanceManager::FindActorByInstanceId(int instanceId) {
    if (playerActor && playerActor->instanceId() == instanceId) return playerActor.Get();
    if (experienceActor && experienceActor->instanceId() == instanceId) return experienceActor.Get();
    for (const Ref<MonsterActor>& monster : _listLiveMonsterActor)
        if (monster && monster->instanceId() == instanceId) return monster.Get();
    return nullptr;
}

void BattleInstanceManager::OnInitializeSequentialMonster(SequentialMonster& sequentialMonster) {
    // A duplicate ends here with an error line, before it can touch the boss gauge.
    if (Contains(_listSequentialMonster, sequentialMonster))
        return Log::Error("Invalid Data : listSequentialMonsters already contains the sequential monster");
    _listSequentialMonster.push_back(sequentialMonster);
    if (!sequentialMonster.applyBossMonsterGauge) return;
    // The spawner is already listed at this point. A second one that asks for the gauge is refused
    // the gauge but still counts for CheckFinishSequentialMonster and AreMoreToCome.
    if (bossGaugeSequentialMonster) return Log::Error("Invalid Data : bossGaugeSequentialMonster already exist");
    bossGaugeSequentialMonster = sequentialMonster;
}

void BattleInstanceManager::OnFinalizeSequentialMonster(SequentialMonster& sequentialMonster) {
    std::erase(_listSequentialMonster, &sequentialMonster);
}

bool BattleInstanceManager::CheckFinishSequentialMonster() const {
    // Empty references are passed over, so a list that is empty or holds nothing but such entries
    // counts as finished.
    return std::none_of(_listSequentialMonster.begin(), _listSequentialMonster.end(),
                        [](const Ref<SequentialMonster>& spawner) { return bool(spawner); });
}

// Weaker than the opposite of CheckFinishSequentialMonster: a spawner that is still listed but has
// nothing left to send keeps that one false, yet adds nothing here. Summonses under way count as
// well, though no spawner knows of them.
bool BattleInstanceManager::AreMoreToCome() const {
    return delayedSummonMonsterRefCount != 0 ||
           std::any_of(_listSequentialMonster.begin(), _listSequentialMonster.end(),
                       [](const Ref<SequentialMonster>& spawner) { return spawner && spawner->HasMoreToCome(); });
}

void BattleInstanceManager::AddDelayedSummonMonsterRefCount(int count) {
    delayedSummonMonsterRefCount += count;
    // Reacts just to the step down to zero. After +3 and three times -1, the counts 2 and 1 start
    // nothing and the third call starts CheckStageEnd, which looks once more a frame later.
    if (count < 0 && delayedSummonMonsterRefCount == 0) Scheduler::Run(CheckStageEnd());
}

void BattleInstanceManager::OnInitializePathFinderAgent(int agentTypeID) {
    // OnFinalizePathFinderAgent has the same condition. Both must skip the same battles, or the
    // counts would no longer match.
    if (BattleManager::IsNodeWar()) return;
    // A new key starts at 0, so the first agent of a type gives 1 and bakes its mesh, and the
    // second gives 2 and shares it. The count rises even without a ground, and BakeNavMesh can
    // make up for that later.
    if (++_dicPathFinderAgentRefCount[agentTypeID] == 1 && currentGround) currentGround->BakeNavMesh(agentTypeID, true);
    AddTotalPathFinderAgentRefCount(1);
}

void BattleInstanceManager::OnFinalizePathFinderAgent(int agentTypeID) {
    const auto found = _dicPathFinderAgentRefCount.find(agentTypeID);
    // An agent type that was not counted is ignored entirely, so the total below stays in step
    // with the counts by type.
    if (BattleManager::IsNodeWar() || found == _dicPathFinderAgentRefCount.end()) return;
    if (--found->second <= 0) {
        // Erased at zero, so that BakeNavMesh doesn't bake for a type nobody uses. The next agent
        // of this type starts again from 1 and bakes anew.
        _dicPathFinderAgentRefCount.erase(found);
        if (currentGround) currentGround->ClearNavMesh(agentTypeID);
    }
    AddTotalPathFinderAgentRefCount(-1);
}

// Counts the agents of all types together for one mesh that they share, the one for flying
// bullets. With two agents of one type and one of another it is baked at the first and cleared
// when the third leaves.
void BattleInstanceManager::AddTotalPathFinderAgentRefCount(int addCount) {
    if (addCount < 0 && _totalPathFinderAgentRefCount <= 0) return;
    _totalPathFinderAgentRefCount += addCount;
    // The total has already changed here, so it stays right while there is no ground.
    if (!currentGround) return;
    if (addCount > 0 && _totalPathFinderAgentRefCount == 1)
        currentGround->BakeNavMesh(bulletFlyingAgentTypeID, false);
    else if (addCount < 0 && _totalPathFinderAgentRefCount <= 0)
        currentGround->ClearNavMesh(bulletFlyingAgentTypeID);
}

// Bakes whatever the counts ask for on the current ground, which covers agents that came before
// that ground was set.
void BattleInstanceManager::BakeNavMesh() {
    if (!currentGround) return;
    for (const auto& [agentTypeID, count] : _dicPathFinderAgentRefCount) currentGround->BakeNavMesh(agentTypeID, true);
    if (_totalPathFinderAgentRefCount > 0) currentGround->BakeNavMesh(bulletFlyingAgentTypeID, false);
}

void BattleInstanceManager::OnInitializePlayerActor(PlayerActor& actor) {
    Ref<PlayerActor>& known = _dicCachedPlayerActor[actor.actorId];
    // The first actor with an id is kept, and a later one takes its place just when the stored
    // reference has become empty.
    if (!known) known = actor;
}

PlayerActor* BattleInstanceManager::GetCachedPlayerActor(const std::string& actorId) {
    // Uses find rather than the index operator, which would leave an empty entry for each unknown
    // id. Null can mean an unknown id or an actor that is gone.
    const auto found = _dicCachedPlayerActor.find(actorId);
    return found == _dicCachedPlayerActor.end() ? nullptr : found->second.Get();
}

void BattleInstanceManager::AddBattlePlayer(const std::string& actorId) {
    // Saved before the early return, so switching back to somebody who already fought still
    // changes the current fighter, while the list and its order stay as they are.
    ClientSaveData::instance().battleActor = actorId;
    if (IsInBattlePlayerList(actorId)) return;
    _listBattlePlayerActorIdList.push_back(actorId);
    // The whole list is written as a JSON array of texts, the form that
    // SetInProgressBattlePlayerData reads back.
    ClientSaveData::instance().battleActorData =
        Json(Json::Elements(_listBattlePlayerActorIdList.begin(), _listBattlePlayerActorIdList.end())).Dump();
}

bool BattleInstanceManager::IsInBattlePlayerList(const std::string& actorId) const {
    const auto& list = _listBattlePlayerActorIdList;
    return std::find(list.begin(), list.end(), actorId) != list.end();
}

void BattleInstanceManager::SetInProgressBattlePlayerData(const std::string& jsonBattleActorData) {
    // Cleared first, so the saved list replaces the present one instead of being added to it.
    _listBattlePlayerActorIdList.clear();
    const Json saved = Json::ParseOrNull(jsonBattleActorData);
    for (const Json& actorId : saved.elements())
        if (actorId.IsText()) _listBattlePlayerActorIdList.push_back(actorId.ToText());
}

void BattleInstanceManager::SetAllyContinuousKillCount(int count) {
    _allyContinuousKillCount = count;
    ClientSaveData::instance().allyContinuousKillCount = count;
}

void BattleInstanceManager::AddTeleportedAffector(TeleportedAffector& teleportedAffector) {
    // Holds a plain pointer and doesn't own it, so an affector must be removed before it is
    // destroyed. Added twice it counts twice, and a removal takes out one entry.
    _listTeleportedAffector.push_back(&teleportedAffector);
}

void BattleInstanceManager::RemoveTeleportedAffector(TeleportedAffector& teleportedAffector) {
    const auto found = std::find(_listTeleportedAffector.begin(), _listTeleportedAffector.end(), &teleportedAffector);
    if (found != _listTeleportedAffector.end()) _listTeleportedAffector.erase(found);
}

int BattleInstanceManager::GetActiveTeleportedCount() const {
    return int(_listTeleportedAffector.size());
}

int BattleInstanceManager::GetActiveTeleportedCountByType(bool bossMonster) const {
    return int(std::count_if(_listTeleportedAffector.begin(), _listTeleportedAffector.end(),
                             [=](const TeleportedAffector* affector) { return affector->bossMonster == bossMonster; }));
}

void BattleInstanceManager::RestoreFirstTeleportedObject() {
    // The front is the one that was added earliest. It isn't erased here and counts as active
    // until RemoveTeleportedAffector is called for it.
    if (!_listTeleportedAffector.empty()) _listTeleportedAffector.front()->SetFinalized();
}

void BattleInstanceManager::AddCommonPoolPreloadObjectList(const std::vector<Ref<SceneObject>>& prefabs) {
    for (const Ref<SceneObject>& prefab : prefabs) AddCommonPoolPreloadObjectList(prefab);
}

void BattleInstanceManager::AddCommonPoolPreloadObjectList(const Ref<SceneObject>& prefab) {
    // The null test must come first, since the reference is dereferenced for the comparison.
    // Different prefabs with the same name are both kept, and FindCommonPoolPreloadObject then
    // returns the one added first.
    if (prefab && !Contains(_listCommonPoolPreloadObject, *prefab)) _listCommonPoolPreloadObject.push_back(prefab);
}

Ref<SceneObject> BattleInstanceManager::FindCommonPoolPreloadObject(const std::string& objectName) const {
    for (const Ref<SceneObject>& prefab : _listCommonPoolPreloadObject)
        if (prefab && prefab->name == objectName) return prefab;
    return {};
}
