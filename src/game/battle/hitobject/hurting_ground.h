#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "engine/core/math.h"

class SoftShape;

/// Ground that hurts as long as one stands on it, on a hit object, a trap, or below one. It is announced like a blow,
/// by a ring that is full when it begins to hurt. From then on it looks like what it is, until it is over: then it is
/// grey, and gone.
class HurtingGround final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<SoftShape> ring;
    /// Shown while it hurts. None for what falls there once.
    Ref<SceneObject> alive;
    /// What is left of it.
    Ref<SceneObject> spent;

    /// Whether some of it lies there, or is announced.
    static bool IsAt(const Vec3& place);
    /// Whether it hurts, or soon will, within so many metres.
    static bool IsNear(const Vec3& place, float distance);

    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

private:
    bool IsThere() const;

    struct Span {
        float age = 0, begins = 0, ends = 0;
    };
    Span Times() const;
    void Cool();
    void WaitForItsTurn(float secondsLeft);

    inline static std::vector<const HurtingGround*> s_seen;
    double _shownAt = 0;
    float _shade = 1;  // of its ring
};
