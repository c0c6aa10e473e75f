/*
 * Draws a hue at each enabling and gives it to the mesh renderers below the object, through a
 * property block or through their materials, as the setting says. ForDynamicBatching matches no
 * branch, so nothing is written then.
 */
#include "game/looks/materials/hue_changer.h"

#include "engine/core/random.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"

void HueChanger::Describe(Fields& fields) {
    fields.Add<&HueChanger::hueMinVolume, &HueChanger::hueMaxVolume, &HueChanger::setting>();
}

void HueChanger::OnEnabled() {
    // Drawn once, so that all parts of the object agree; the last branch ignores it and draws
    // again for each material.
    const float hue = Random::looks().Range(hueMinVolume, hueMaxVolume);
    std::vector<MeshRenderer*> renderers;
    object().GetAllInChildren(renderers);
    for (MeshRenderer* renderer : renderers) {
        if (setting == ForGPUInstancing) {
            PropertyBlock block;
            block.Set(ShaderPropertyId("_HueCI"), hue);
            renderer->SetPropertyBlock(std::move(block));
        } else if (setting == ForSRPBatching) {
            for (const MaterialRef& material : renderer->materials())
                material->SetFloat(ShaderPropertyId("_HueCB"), hue);
        } else if (setting == SkinnedMeshRenderer) {
            for (const MaterialRef& material : renderer->materials())
                material->SetFloat(ShaderPropertyId("_HueC"), Random::looks().Range(hueMinVolume, hueMaxVolume));
        }
    }
}
