#pragma once
#include "engine/core/component.h"

/// A ring around the feet of a hero, so that he is found at once where foes crowd around him. It opens as they come
/// close, and closes behind them.
class CrowdRing final : public Component {
public:
    /// 0: hardly anybody is near. 1: foes on all sides.
    static float CrowdAround(const Vec3& place);

    void OnUpdate() override;

private:
    float _size = 0;
};
