#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Renderer;
class TrailRenderer;

/// Ends the parts of a large effect one after the other, and at last the whole.
class Effect25Controller final : public Component {
public:
    static void Describe(Fields& fields);

    float totalLifeTime = 0;
    float mainParticleLifeTime = 0;
    std::vector<Ref<Renderer>> mainParticleSystemRendererList;
    float trailLifeTime = 0;
    std::vector<Ref<TrailRenderer>> trailList;  // what hangs below them ends with them

    void OnEnabled() override;
    void OnUpdate() override;

private:
    void EndTrails();

    float _time = 0;
};
