/*
 * Switches the rim keyword on in an object's own materials, and off when the component is
 * disabled.
 */
#include "game/looks/elite_monster_rim.h"

#include "engine/core/scene_object.h"
#include "engine/render/shader_property.h"
#include "game/looks/material_copies.h"

void EliteMonsterRim::ShowRim(SceneObject& root) {
    EliteMonsterRim& self = *root.GetOrAdd<EliteMonsterRim>();
    // The list outlives OnDisabled, so a later life reuses it; an empty one is looked up again.
    if (self._listCachedMaterial.empty())
        self._listCachedMaterial = OwnMaterialsWith(root, ShaderPropertyId("_UseBaseRim"));
    for (const MaterialRef& material : self._listCachedMaterial) material->EnableKeyword("_BASERIM");
}

void EliteMonsterRim::OnDisabled() {
    for (const MaterialRef& material : _listCachedMaterial) material->DisableKeyword("_BASERIM");
}
