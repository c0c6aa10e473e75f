#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

class MeshRenderer;

/// A coloured line around all meshes of an object, which may pulse. Seen while it is switched on.
class QuickOutline final : public Component {
public:
    static void Describe(Fields& fields);

    Color outlineColor;
    float outlineWidth = 1;
    bool useBlink = false;

    /// Within `blinkSpeed` seconds the line becomes that much thinner and fainter, and within as many it comes back.
    void SetBlink(float blinkSpeed, float blinkWidthRange, float blinkAlphaRange);

    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    float _blinkSpeed = 1;
    float _blinkWidthRange = 0.5f;
    float _blinkAlphaRange = 0.3f;
    double _startTime = 0;
    std::vector<Ref<MeshRenderer>> _meshRenderers;
    MaterialRef _quickOutlineMaterial;
};
