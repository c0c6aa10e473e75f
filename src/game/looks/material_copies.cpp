/*
 * Gathers, from every renderer below an object, those materials of its own that have a given
 * shader property.
 */
#include "game/looks/material_copies.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/renderer.h"

std::vector<MaterialRef> OwnMaterialsWith(const SceneObject& root, int property) {
    std::vector<Renderer*> renderers;
    root.GetAllInChildren(renderers);
    const auto hasIt = [=](const MaterialRef& material) { return material->HasProperty(property); };
    std::vector<MaterialRef> found;
    for (Renderer* renderer : renderers) {
        const std::vector<MaterialRef>& shared = renderer->sharedMaterials();
        // The shared list is asked first, so materials() is not called on renderers where none of
        // the shared materials has the property.
        if (std::none_of(shared.begin(), shared.end(), hasIt)) continue;
        const std::vector<MaterialRef>& own = renderer->materials();
        std::copy_if(own.begin(), own.end(), std::back_inserter(found), hasIt);
    }
    return found;
}
