#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/core/random.h"
#include "engine/core/ref.h"

class PlayerActor;
class SceneObject;

/// One strikes over water, but walks round it.
bool IsWaterBetween(const Vec3& position, const Vec3& target);

/// How well somebody watches.
struct Care {
    float reactionSeconds = 0.3f;
    float attention = 1;  ///< the share of warnings and shots that are noticed at all
    bool stands = false;  ///< moves only towards whom he can't strike yet
    bool rooted = false;  ///< not even that, as long as there are foes
};

/// Those for whom the game is balanced; who only strikes, and keeps off whoever walks into him; who stands still; and
/// who only taps the ultimate.
inline const std::map<std::string, Care> kPeople{{"skilled", {0.28f, 0.97f}}, {"typical", {0.38f, 0.9f}},
                                                 {"beginner", {0.5f, 0.78f}}, {"careless", {1, 0}},
                                                 {"still", {1, 0, true}},     {"rooted", {1, 0, true, true}}};

/// Plays as somebody does who has understood the game: stands where the hero can strike, and steps out of warnings and
/// out of the way of shots, a moment after having seen them.
class CarefulPlayer {
public:
    explicit CarefulPlayer(PlayerActor& hero, Care care = {});
    /// Before each frame.
    void Steer();
    /// For who steers by other means; no way where nothing threatens.
    Vec3 WayOutOfDanger();
    Vec3 WayToStrike();

private:
    struct Threat {
        Ref<SceneObject> object;
        double noticedAt;
    };
    void Look();
    /// Greater is worse.
    float DangerAt(const Vec3& place) const;

    PlayerActor& _hero;
    Care _care;
    Random _luck;
    std::vector<Threat> _seen;
    Vec3 _way{0};
    double _fleesUntil = 0;
};
