/*
 * Scales alpha from the colour stored at collection, so calls do not add up: 0.8 at ratio 0.5
 * gives 0.4, and ratio 1 gives 0.8 again.
 */
#include "game/looks/tree_tint.h"

#include "engine/render/shader_property.h"
#include "game/looks/material_copies.h"

namespace {

int TintProperty() {
    static const int s_tint = ShaderPropertyId("_TintColor");
    return s_tint;
}

}  // namespace

void TreeTint::Collect(const SceneObject& root) {
    // Has to run before any fading, or a faded colour is stored as the full one.
    for (const MaterialRef& material : OwnMaterialsWith(root, TintProperty()))
        _tints.push_back({material, material->GetColor(TintProperty())});
}

void TreeTint::SetAlpha(float ratio) const {
    for (const Tint& tint : _tints) tint.material->SetColor(TintProperty(), tint.color.WithAlpha(tint.color.a * ratio));
}
