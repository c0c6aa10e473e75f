#pragma once
#include <vector>

#include "engine/core/math.h"
#include "engine/core/ref.h"

class PlayerActor;
class SceneObject;

/// Plays as somebody does who has understood the game: stands where the hero can strike, and steps out of warnings and
/// out of the way of shots, a moment after having seen them.
class CarefulPlayer {
public:
    explicit CarefulPlayer(PlayerActor& hero, float reactionSeconds = 0.3f);
    /// Before each frame.
    void Steer();
    /// For who steers by other means; no way where nothing threatens.
    Vec3 WayOutOfDanger();
    Vec3 WayToStrike();

private:
    struct Threat {
        Ref<SceneObject> object;
        double seenAt;
    };
    void Look();
    bool IsNew(SceneObject& object) const;
    /// Greater is worse.
    float DangerAt(const Vec3& place) const;

    PlayerActor& _hero;
    float _reactionSeconds;
    std::vector<Threat> _seen;
    Vec3 _way{0};
    double _fleesUntil = 0;
};
