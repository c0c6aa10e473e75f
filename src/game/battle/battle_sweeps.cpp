// What may not outlive its map.

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/actor.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_lookups.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/hit_strike.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/team.h"

namespace {

template <class T>
void AddOnce(std::vector<Ref<T>>& list, T& entry) {
    if (std::find(list.begin(), list.end(), &entry) == list.end()) list.push_back(entry);
}

// The list is emptied before the first object is switched off. Objects that are handed in
// meanwhile land in the fresh list and wait for the next sweep, without disturbing this loop.
void SwitchOff(std::vector<Ref<SceneObject>>& objects) {
    // Whoever is switched off may hand in more.
    for (const Ref<SceneObject>& object : std::exchange(objects, {}))
        if (object) object->SetActive(false);
}

}  // namespace

void BattleInstanceManager::OnInitializeHitObject(HitObject& hitObject, Collider* collider) {
    AddOnce(_listInitializedHitObject, hitObject);
    // If the collider already has an entry, that one stays. A hit object without a collider is
    // listed but cannot be looked up this way.
    if (collider) _lookups->hitObjectByCollider.try_emplace(collider->instanceId(), hitObject);
}

void BattleInstanceManager::OnFinalizeHitObject(HitObject& hitObject, Collider* collider) {
    // While FinalizeAllHitObject runs, the list keeps its entries. Erasing entry 0 there would
    // move entry 1 into its place, and the loop would go on to index 1 and miss it. The collider
    // entry goes in either case.
    if (!_readyForFinalizeAll) std::erase(_listInitializedHitObject, &hitObject);
    if (collider) _lookups->hitObjectByCollider.erase(collider->instanceId());
}

void BattleInstanceManager::FinalizeAllHitObject() {
    _readyForFinalizeAll = true;
    // Goes by index and reads the size anew each time, because finalizing one hit object may add
    // another. That one is finalized too, and a growing vector would invalidate iterators.
    for (std::size_t i = 0; i < _listInitializedHitObject.size(); ++i)
        if (HitObject* hitObject = _listInitializedHitObject[i].Get()) hitObject->FinalizeHitObject(true);
    _listInitializedHitObject.clear();
    _readyForFinalizeAll = false;
}

void BattleInstanceManager::FinalizeAllMonsters() {
    // Works on a copy, since a monster that leaves may be taken from the live list during the
    // loop.
    const std::vector<Ref<MonsterActor>> left = _listLiveMonsterActor;
    for (const Ref<MonsterActor>& monster : left) {
        monster->LeaveBattle();
        monster->object().SetActive(false);
    }
}

void BattleInstanceManager::FinalizeHitObjectOfFoes() {
    // The flag of FinalizeAllHitObject isn't set here, so OnFinalizeHitObject erases from the real
    // list while this copy is walked. An entry may become empty on the way, hence the test. Hit
    // objects of other teams go on.
    const std::vector<Ref<HitObject>> all = _listInitializedHitObject;
    for (const Ref<HitObject>& one : all)
        if (one && one->statusStructForHitObject().teamId == Team::DefaultMonster) one->FinalizeHitObject(true);
}

// Finalizes what the attacker has out, except for the newest `kept` ones. With a null `meHit` all
// his signals count together, otherwise just that one.
void BattleInstanceManager::FinalizeHitObjectOf(const Actor& attacker, const MeHitObject* meHit, int kept) {
    std::vector<Ref<HitObject>> found;  // the oldest first
    for (const Ref<HitObject>& one : _listInitializedHitObject)
        if (one && (!meHit || one->signal() == meHit) &&
            one->statusStructForHitObject().actorInstanceId == attacker.instanceId())
            found.push_back(one);
    // Written as a sum because a subtraction would wrap around when `kept` exceeds the number
    // found. With five found and two kept, indices 0 to 2 go; with one found and two kept, none.
    for (std::size_t i = 0; i + std::size_t(kept) < found.size(); ++i)
        if (found[i]) found[i]->FinalizeHitObject(true);
}

// Tells whether a lasting area hit of the monsters covers a hero who stands at this place. Hits
// that don't stay, that have another shape of detection or that belong to another team don't
// count.
bool BattleInstanceManager::IsBurning(const Vec3& place) const {
    constexpr float kHero = 0.45f;
    const auto burns = [&](const Ref<HitObject>& one) {
        const MeHitObject* signal = one ? one->signal() : nullptr;
        if (!signal || !signal->useHitStay || signal->targetDetectType != eTargetDetectType::Area ||
            one->statusStructForHitObject().teamId != Team::DefaultMonster)
            return false;
        // The share of its life that has passed: 1.5 seconds into a life of 3 gives 0.5. Without a
        // life time it stays 0, which also avoids a division by zero.
        const float age = signal->lifeTime > 0 ? float(Time::now() - one->createTime()) / signal->lifeTime : 0;
        const Vec3 forward = HitStrike::GetAreaForward(*signal, one->transform().forward(), age);
        return HitStrike::IsInArea(*signal, one->statusStructForHitObject().size, forward,
                                   Flat(place - one->transform().position()), kHero);
    };
    return std::any_of(_listInitializedHitObject.begin(), _listInitializedHitObject.end(), burns);
}

void BattleInstanceManager::AddHitObjectMoving(HitObject& hitObject) {
    AddOnce(_listHitObjectMoving, hitObject);
}

void BattleInstanceManager::DisableAllHitObjectMoving() {
    // The entries stay in the list after they are switched off, and empty references are skipped.
    for (std::size_t i = 0; i < _listHitObjectMoving.size(); ++i)
        if (HitObject* hitObject = _listHitObjectMoving[i].Get()) hitObject->object().SetActive(false);
}

void BattleInstanceManager::OnInitializeSummonObject(SceneObject& summonObject) {
    AddOnce(_listSummonObject, summonObject);
}

void BattleInstanceManager::FinalizeAllSummonObject() {
    SwitchOff(_listSummonObject);
}

void BattleInstanceManager::OnInitializeManagedEffectObject(SceneObject& effectObject) {
    AddOnce(_listManagedEffectObject, effectObject);
}

void BattleInstanceManager::FinalizeAllManagedEffectObject() {
    SwitchOff(_listManagedEffectObject);
}

void BattleInstanceManager::AddPositionBuffAffector(PositionBuffAffector& positionBuffAffector) {
    // A plain pointer that isn't owned: the affector has to be removed before it is destroyed.
    _listPositionBuffAffector.push_back(&positionBuffAffector);
}

void BattleInstanceManager::RemovePositionBuffAffector(PositionBuffAffector& positionBuffAffector) {
    const auto found =
        std::find(_listPositionBuffAffector.begin(), _listPositionBuffAffector.end(), &positionBuffAffector);
    if (found != _listPositionBuffAffector.end()) _listPositionBuffAffector.erase(found);
}

void BattleInstanceManager::FinalizeAllPositionBuffAffector(bool ignoreFinalizeEffect) {
    // The member list is emptied first, so an affector that removes itself while it is finalized
    // finds nothing there and cannot invalidate this loop.
    for (PositionBuffAffector* affector : std::exchange(_listPositionBuffAffector, {})) {
        // Set before SetFinalized, so that the choice is already in place when the affector ends.
        affector->ignoreFinalizeEffect = ignoreFinalizeEffect;
        affector->SetFinalized();
    }
}
