#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"

class SoftShape;

/// Ground that hurts as long as one stands on it, on a hit object, a trap, or below one. It is announced like a blow,
/// by a ring that is full when it begins to hurt. From then on it looks like what it is, until it is over.
class HurtingGround final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SoftShape> ring;
    /// Shown while it hurts. None for what falls there once.
    Ref<SceneObject> alive;

    void OnEnabled() override;
    void OnUpdate() override;

private:
    struct Span {
        float age = 0, begins = 0, ends = 0;
    };
    Span Times() const;

    double _shownAt = 0;
};
