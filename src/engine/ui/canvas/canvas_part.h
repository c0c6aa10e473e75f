#pragma once
#include "engine/core/component.h"

/// Decides what its canvas shows: switched on or off, it has the canvas look through the tree again.
class CanvasPart : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};
