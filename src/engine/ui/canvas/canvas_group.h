#pragma once
#include "engine/core/math.h"
#include "engine/ui/canvas/canvas_part.h"

class Fields;

/// Fades everything below it together, and lets touches in or not.
class CanvasGroup final : public CanvasPart {
public:
    static void Describe(Fields& fields);

    float alpha = 1;
    /// Buttons below react.
    bool interactable = true;
    /// Off: touches go through to what lies behind.
    bool blocksTouches = true;
    /// Where everything is drawn, from where it stands. Places and touches do not change.
    Vec2 shift{0};

    /// Whether all groups above an object let it react.
    static bool LetsInput(const SceneObject& object);
};
