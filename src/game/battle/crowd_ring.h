#pragma once
#include "engine/core/component.h"

/// A ring around the feet of a hero, so that he is found at once among many foes, and his feet behind a boss. It opens
/// as they come close, and closes behind them.
class CrowdRing final : public Component {
public:
    /// 0 alone, 1 among many.
    float crowd() const { return _crowd; }

    void OnUpdate() override;

private:
    float _crowd = 0;
    float _behindBoss = 0;
};
