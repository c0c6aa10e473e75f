#pragma once
#include "engine/core/component.h"

/// A ring around the feet of a hero, so that he is found at once among many foes. It opens as they come close, and
/// closes behind them.
class CrowdRing final : public Component {
public:
    /// 0 closed, 1 open.
    float size() const { return _size; }

    void OnUpdate() override;

private:
    float _size = 0;
};
