#pragma once
#include <string_view>
#include <vector>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

/// The templates of everything that can fall.
class DropObjectGroup final : public SceneInstance<DropObjectGroup> {
public:
    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> dropObjectPrefabList;  ///< found by name
    std::vector<Ref<SceneObject>> lootEffectPrefabList;  ///< by grade
    std::vector<Ref<SceneObject>> lootEndEffectPrefabList;
    Ref<SceneObject> dropSealGainPrefab;

    /// None when there is none of that name.
    Ref<SceneObject> GetDropObjectPrefab(std::string_view name) const;
};
