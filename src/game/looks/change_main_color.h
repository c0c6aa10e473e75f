#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

/// Blends the colour of an object over, and back again.
class ChangeMainColor final : public Component {
public:
    static void ChangeColor(SceneObject& root, const Color& mainColor);
    /// To the colours that it had at first; nothing where it was never changed.
    static void ResetColor(SceneObject& root);

    void OnUpdate() override;
    void OnDisabled() override;

private:
    struct Tinted {
        MaterialRef material;
        Color color;  // of the start
    };
    void Begin(bool applyTargetMainColor);

    std::vector<Tinted> _cachedMaterials;
    bool _caching = false;
    bool _applyTargetMainColor = false;
    Color _targetMainColor{0, 0, 0, 1};
    float _remainTime = 0;
};
