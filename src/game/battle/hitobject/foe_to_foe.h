#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class Actor;
class HeatRay;

/// Leads an area of a hero from foe to foe, and each foe is reached before any comes twice. A ray from his lens lights
/// it.
class FoeToFoe final : public Component {
public:
    static void Describe(Fields& fields);

    float speed = 6;
    float reach = 8;  // metres to the next one
    Ref<HeatRay> ray;

    void OnEnabled() override;
    void OnUpdate() override;

private:
    Actor* Next(const Actor& hero) const;

    Ref<Actor> _foe;
    std::vector<Ref<Actor>> _reached;
};
