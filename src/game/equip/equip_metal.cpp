/*
 * Colours a tool's model by its grade once, when the component is created: OnCreated picks the
 * grade's entry in gradeLookList, hands its two colours to the listed renderers and shows or hides
 * the gem. A grade without an entry throws before anything is painted.
 */
#include "game/equip/equip_metal.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"

namespace {

void Paint(const std::vector<Ref<MeshRenderer>>& renderers, const Color& color) {
    static const int s_color = ShaderPropertyId("_Color");
    // One block serves the whole list; its alpha is 1 whatever the look's colour holds.
    PropertyBlock block;
    block.Set(s_color, Vec4(color.r, color.g, color.b, 1));
    for (const Ref<MeshRenderer>& renderer : renderers) renderer->SetPropertyBlock(block);
}

}  // namespace

void EquipMetal::GradeLook::Describe(Fields& fields) {
    fields.Add<&GradeLook::metal, &GradeLook::trim, &GradeLook::gem>();
}

void EquipMetal::Describe(Fields& fields) {
    fields.Add<&EquipMetal::grade, &EquipMetal::gradeLookList, &EquipMetal::metalRendererList,
               &EquipMetal::trimRendererList, &EquipMetal::gemObject>();
}

void EquipMetal::OnCreated() {
    const auto index = std::size_t(grade);
    if (index >= gradeLookList.size()) throw Missing("there is no look for grade " + std::to_string(index));
    const GradeLook& look = gradeLookList[index];
    Paint(metalRendererList, look.metal);
    Paint(trimRendererList, look.trim);
    gemObject->SetActive(look.gem);
}
