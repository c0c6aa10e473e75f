#pragma once
#include <functional>

#include "engine/core/component.h"
#include "engine/core/math.h"

/// What a boss covers of the picture, as an ellipse on the ground: the camera looks down on him, so that a tall one
/// also lies over whoever stands well behind him. A hero has his place outside of it, so that both are seen as two. As
/// long as he is in there, the boss is the one who is seen through.
class SeenShape final : public Component {
public:
    /// Ways that somebody rather doesn't take.
    using Refuses = std::function<bool(const Vec3& way)>;
    /// From a hero's place to the nearest one that is free of him, 0 where it is free. Whoever has to reach him stays
    /// that near if he can.
    Vec3 WayOut(const Vec3& hero, float reach = 1000, const Refuses& refuses = nullptr) const;

    void OnUpdate() override;
    void OnDisabled() override;

private:
    void Measure();
    bool Hides(const Vec3& hero) const;
    void SetFaint(float faint);
    Vec2 Out(const Vec2& hero, float reach, const Refuses& refuses) const;

    Vec2 _middle{0}, _half{0};  // from where he stands, x and z
    float _lookAgain = 0;       // seconds
    float _faint = 0;
};
