#pragma once
#include <algorithm>

#include "engine/core/component.h"

class Fields;
class SoftShape;

/// A ring around the feet of a hero, so that he is found at once among many foes and on red ground, and his feet behind
/// a boss. It opens as they come close, and closes behind them. Red ground stays as red within it.
class CrowdRing final : public Component {
public:
    static void Describe(Fields& fields);

    /// Darkens the ground below him, but none that is red or burns.
    Ref<SoftShape> shade;

    /// 0 alone, 1 among many.
    float crowd() const { return _crowd; }
    /// How hard he is to find, from 0 to 1.
    float lost() const { return std::max(_crowd, _onRed); }

    void OnUpdate() override;

private:
    float _crowd = 0;
    float _onRed = 0;
    float _behindBoss = 0;
};
