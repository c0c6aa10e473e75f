#pragma once
#include <vector>

#include "engine/core/math.h"
#include "engine/render/material/material.h"

class SceneObject;

/// Fades everything that is drawn below an object together, by the "_TintColor" of the materials.
class TreeTint {
public:
    /// Adds what lies below that object.
    void Collect(const SceneObject& root);
    /// Of what the materials had when they were collected.
    void SetAlpha(float ratio) const;

private:
    struct Tint {
        MaterialRef material;
        Color color;
    };
    std::vector<Tint> _tints;
};
