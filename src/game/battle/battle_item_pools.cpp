// Pools of what lies and stands on the map: drops, portals, switch areas, tools and boxes.

#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/battle/field/portal.h"
#include "game/drops/drop_object.h"
#include "game/drops/drop_processor.h"
#include "game/drops/equip_prefab_info.h"
#include "game/drops/random_box_animator.h"

// A processor is free again once its own object is switched off; the search runs in order of
// creation. Entries whose object was destroyed stay in the list and are stepped over. Gives null
// if no object could be made.
Ref<DropProcessor> BattleInstanceManager::GetCachedDropProcessor(const Vec3& position) {
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor) {
        if (!processor || processor->object().activeSelf()) continue;
        // Moved before it is switched on, so that it is never active at the place of its previous
        // use.
        processor->transform().SetPosition(position);
        processor->object().SetActive(true);
        return processor;
    }
    const Ref<SceneObject> object = SceneObject::Create("DropProcessor");
    if (!object) return {};
    object->transform.SetPosition(position);
    return _listCachedDropProcessor.emplace_back(object->Add<DropProcessor>());
}

Ref<DropObject> BattleInstanceManager::GetCachedDropObject(const Ref<SceneObject>& prefab, const Vec3& position,
                                                           const Quat& rotation) {
    return _dropObjectPool.Get(prefab, position, rotation, nullptr);
}

Ref<EquipPrefabInfo> BattleInstanceManager::GetCachedEquipObject(const Ref<SceneObject>& prefab, SceneObject* parent) {
    return _equipObjectPool.Get(prefab, parent);
}

Ref<RandomBoxAnimator> BattleInstanceManager::GetCachedRandomBoxAnimator(const Ref<SceneObject>& prefab,
                                                                         const Vec3& position, const Quat& rotation,
                                                                         SceneObject* parent) {
    return _randomBoxAnimatorPool.Get(prefab, position, rotation, parent);
}

// The template is read from the BattleManager at each call, so this belongs in scenes that have a
// fight.
Ref<Portal> BattleInstanceManager::GetCachedPortal(const Vec3& position, const Quat& rotation) {
    return _portalPool.Get(BattleManager::instance().portalPrefab, position, rotation, nullptr);
}

Ref<OnOffColliderArea> BattleInstanceManager::GetCachedOnOffColliderArea(const Vec3& position, const Quat& rotation) {
    return _onOffColliderAreaPool.Get(BattleManager::instance().onOffColliderAreaPrefab, position, rotation, nullptr);
}

void BattleInstanceManager::OnOpenedPortal(Portal& portal) {
    // The new portal is entered before the old one closes, so whatever ClosePortal sets off
    // already finds the new one in _openedPortal.
    const Ref<Portal> before = std::exchange(_openedPortal, Ref<Portal>(portal));
    if (before && before != &portal) before->ClosePortal();
}

void BattleInstanceManager::OnDropLastMonsterInStage() {
    // Marks only the processors active at this moment; one taken later is not marked by this call.
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor)
        if (processor && processor->object().activeInHierarchy()) processor->onAfterBattle = true;
}

// True only if dropProcessor is the single active one and is already marked by onAfterBattle. With
// none active, last stays null and the answer is false.
bool BattleInstanceManager::IsLastDropProcessorInStage(const DropProcessor& dropProcessor) const {
    const DropProcessor* last = nullptr;
    for (const Ref<DropProcessor>& processor : _listCachedDropProcessor) {
        if (!processor || !processor->object().activeInHierarchy()) continue;
        // A second active processor or an unmarked one settles it: with A and B both active and
        // marked, A becomes last and B then returns false, whichever of them asked.
        if (last || !processor->onAfterBattle) return false;
        last = processor.Get();
    }
    return last == &dropProcessor;
}

// Unlike IsLastDropProcessorInStage this ignores onAfterBattle: one active processor is enough,
// marked or not.
bool BattleInstanceManager::IsAliveAnyDropProcessor() const {
    return std::any_of(
        _listCachedDropProcessor.begin(), _listCachedDropProcessor.end(),
        [](const Ref<DropProcessor>& processor) { return processor && processor->object().activeInHierarchy(); });
}
