#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/math.h"
#include "engine/render/material/material.h"

class CrowdRing;

/// The line around a hero: pale wherever the map is dark, and dark where it is pale, so that he is found at once among
/// foes of his own colours. It shines more with each of his honours and each knack of this run, and while many are
/// around him or the ground below him is red.
class HeroLine final : public Component {
public:
    void OnUpdate() override;

private:
    static constexpr int kMostKnacks = 14;

    std::vector<MaterialRef> _materials;
    Ref<CrowdRing> _ring;
    Color _color{0, 0, 0, 0};  // that of everybody else
    int _knacks = 0;
    float _rank = 0;
    float _crowd = 0;
};
