/*
 * Colours the metal and trim of a tool by its grade and shows or hides its gem. This happens once,
 * on creation, so `grade` and the lists must be filled in by then.
 */
#include "game/screens/equip/equip_metal.h"

#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"

namespace {

void Paint(const std::vector<Ref<MeshRenderer>>& renderers, const Color& color) {
    // The id is looked up once and kept for all later calls.
    static const int s_color = ShaderPropertyId("_Color");
    PropertyBlock block;
    block.Set(s_color, Vec4(color.r, color.g, color.b, 1));
    for (const Ref<MeshRenderer>& renderer : renderers) renderer->SetPropertyBlock(block);
}

}  // namespace

void EquipMetal::GradeLook::Describe(Fields& fields) {
    fields("metal", &GradeLook::metal)("trim", &GradeLook::trim)("gem", &GradeLook::gem);
}

void EquipMetal::Describe(Fields& fields) {
    fields("grade", &EquipMetal::grade)("gradeLookList", &EquipMetal::gradeLookList);
    fields("metalRendererList", &EquipMetal::metalRendererList)("trimRendererList", &EquipMetal::trimRendererList);
    fields("gemObject", &EquipMetal::gemObject);
}

void EquipMetal::OnCreated() {
    // Grades count from zero: grade 2 takes the third look, and a grade without a look throws.
    const GradeLook& look = gradeLookList.at(std::size_t(grade));
    Paint(metalRendererList, look.metal);
    Paint(trimRendererList, look.trim);
    gemObject->SetActive(look.gem);
}
