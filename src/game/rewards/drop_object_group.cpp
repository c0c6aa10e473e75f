/*
 * Keeps the prefabs of drops and their loot effects, and finds a drop by its object name.
 */
#include "game/rewards/drop_object_group.h"

void DropObjectGroup::Describe(Fields& fields) {
    fields("dropObjectPrefabList", &DropObjectGroup::dropObjectPrefabList);
    fields("lootEffectPrefabList", &DropObjectGroup::lootEffectPrefabList);
    fields("lootEndEffectPrefabList", &DropObjectGroup::lootEndEffectPrefabList);
    fields("dropSealGainPrefab", &DropObjectGroup::dropSealGainPrefab).Optional();
}

// Empty entries are skipped, the first of equal names wins, and an unknown name gives a null Ref.
Ref<SceneObject> DropObjectGroup::GetDropObjectPrefab(std::string_view name) const {
    for (const Ref<SceneObject>& prefab : dropObjectPrefabList)
        if (prefab && prefab->name == name) return prefab;
    return {};
}
