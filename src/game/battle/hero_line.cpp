#include "game/battle/hero_line.h"

#include "engine/core/scene_object.h"
#include "engine/render/shader_property.h"
#include "game/battle/field/environment_setting.h"
#include "game/looks/material_copies.h"

void HeroLine::OnUpdate() {
    static const int s_color = ShaderPropertyId("_OutlineColor"), s_width = ShaderPropertyId("_OutlineWidth");
    constexpr float kWidth = 1.35f;
    if (_color == EnvironmentSetting::s_heroLine) return;
    _color = EnvironmentSetting::s_heroLine;
    if (_materials.empty()) _materials = OwnMaterialsWith(object(), s_color);
    for (const MaterialRef& material : _materials) {
        material->SetColor(s_color, _color);
        material->SetFloat(s_width, _color.a > 0 ? kWidth : 1);
    }
}
