/*
 * Makes one outline material per component and hangs it on the meshes below the object while the
 * component is enabled. Every frame writes colour and width to that one material, so all meshes
 * pulse together. OnCreated has to come first, as the other steps use its list and its material.
 */
#include "game/looks/quick_outline.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"

void QuickOutline::Describe(Fields& fields) {
    fields.Add<&QuickOutline::outlineColor, &QuickOutline::outlineWidth, &QuickOutline::useBlink>();
}

// The pulse is timed from the creation of the component, not from this call, so it may begin
// midway. The speed is a divisor and must not be 0.
void QuickOutline::SetBlink(float blinkSpeed, float blinkWidthRange, float blinkAlphaRange) {
    useBlink = true;
    _blinkSpeed = blinkSpeed;
    _blinkWidthRange = blinkWidthRange;
    _blinkAlphaRange = blinkAlphaRange;
}

void QuickOutline::OnCreated() {
    std::vector<MeshRenderer*> renderers;
    object().GetAllInChildren(renderers);
    _meshRenderers.assign(renderers.begin(), renderers.end());
    _quickOutlineMaterial = Material::Make("Outline");
    _startTime = Time::now();
}

void QuickOutline::OnEnabled() {
    for (const Ref<MeshRenderer>& renderer : _meshRenderers) renderer->AddMaterial(_quickOutlineMaterial);
}

void QuickOutline::OnDisabled() {
    // A mesh may be gone by now, hence the check. Comparing addresses takes off this component's
    // material only and leaves other outlines on the mesh.
    for (const Ref<MeshRenderer>& renderer : _meshRenderers)
        if (renderer)
            renderer->RemoveMaterials([this](const Material& one) { return &one == _quickOutlineMaterial.get(); });
}

void QuickOutline::OnUpdate() {
    static const int s_color = ShaderPropertyId("_OutlineColor"), s_width = ShaderPropertyId("_OutlineWidth");
    // Goes from 0 to 1 and back. At 0.5 the default ranges take 0.25 off the width and 0.15 off
    // the alpha.
    const float blink = useBlink ? PingPong(float(Time::now() - _startTime) / _blinkSpeed, 1) : 0;
    _quickOutlineMaterial->SetColor(s_color, outlineColor.WithAlpha(outlineColor.a - blink * _blinkAlphaRange));
    _quickOutlineMaterial->SetFloat(s_width, outlineWidth - blink * _blinkWidthRange);
}
