#pragma once
#include "engine/core/instances.h"
#include "engine/core/math.h"

/// For how long the hero has stayed around one place. Bosses make it hot for him there: nobody beats them from one
/// corner.
class HeroCamp final : public SceneService<HeroCamp> {
public:
    static constexpr float kRadius = 2;  // metres

    /// From here on, as soon as a boss is there.
    void Watch() { _since = 0; }
    bool HasLasted(float seconds) const;
    /// And nothing has come upon him there in that time, be it a blow or red ground.
    bool IsLeftAlone(float seconds) const;

    void OnLateUpdate() override;

private:
    Vec3 _place{0};
    double _since = 0;
    double _answeredAt = 0;
    float _hp = 1;
};
