/*
 * Holds the drop templates and looks them up by name.
 */
#include "game/drops/drop_object_group.h"

void DropObjectGroup::Describe(Fields& fields) {
    fields.Add<&DropObjectGroup::dropObjectPrefabList, &DropObjectGroup::lootEffectPrefabList,
               &DropObjectGroup::lootEndEffectPrefabList>();
    fields.AddOptional<&DropObjectGroup::dropSealGainPrefab>();
}

Ref<SceneObject> DropObjectGroup::GetDropObjectPrefab(std::string_view name) const {
    // Empty slots are skipped; of two templates with one name the first wins.
    for (const Ref<SceneObject>& prefab : dropObjectPrefabList)
        if (prefab && prefab->name == name) return prefab;
    return {};
}
