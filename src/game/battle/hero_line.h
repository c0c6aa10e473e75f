#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

/// The line around a hero: pale wherever the map is dark, and dark where it is pale, so that he is found at once among
/// foes of his own colours.
class HeroLine final : public Component {
public:
    void OnUpdate() override;

private:
    std::vector<MaterialRef> _materials;
    Color _color{0, 0, 0, 0};  // that of everybody else
};
