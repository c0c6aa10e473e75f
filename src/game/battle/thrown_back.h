#pragma once
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"

class Actor;
class MonsterActor;

/// Small foes whom the player strikes are thrown a step away from him, so that each blow is seen and a crowd opens up.
/// Who is about to strike, is stunned or held stays, and nobody leaves the ground or the reach of who has struck him.
class ThrownBack final : public SceneService<ThrownBack> {
public:
    /// `share` of all its health is what the blow was worth.
    void Throw(MonsterActor& foe, const Actor& striker, float share);

    /// The blow itself pushes or hauls it: that takes the place of this.
    void LeaveAlone(MonsterActor& foe);

    void OnPhysicsStep() override;

private:
    struct Flight {
        Ref<MonsterActor> foe;
        Vec3 velocity;  // 0 until the next step: left alone
    };
    Flight* Find(const MonsterActor& foe);

    std::vector<Flight> _flights;
};
