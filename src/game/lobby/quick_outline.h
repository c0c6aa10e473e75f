#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

/// A coloured line around all meshes of an object, which may pulse.
class QuickOutline final : public Component {
public:
    static void Describe(Fields& fields);

    Color outlineColor;
    float outlineWidth = 1;
    bool useBlink = false;

    void SetBlink(float blinkSpeed, float blinkWidthRange, float blinkAlphaRange);
};
