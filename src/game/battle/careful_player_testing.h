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
    /// Nobody looks at two dangers at once: each further one is noticed so many seconds later. A volley is one.
    float glanceSeconds = 0;
    float fingerSeconds = 0;  ///< until the thumb leads another way
};

/// Those for whom the game is balanced; who only strikes, and keeps off whoever walks into him; who stands still; and
/// who only taps the ultimate.
inline const std::map<std::string, Care> kPeople{{"skilled", {0.28f, 0.97f, false, false, 0.15f, 0.08f}},
                                                 {"typical", {0.38f, 0.9f, false, false, 0.25f, 0.12f}},
                                                 {"beginner", {0.5f, 0.78f, false, false, 0.35f, 0.16f}},
                                                 {"careless", {1, 0}},
                                                 {"still", {1, 0, true}},
                                                 {"rooted", {1, 0, true, true}}};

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
    double NoticeAt(const SceneObject& object);
    /// Greater is worse.
    float DangerAt(const Vec3& place) const;

    PlayerActor& _hero;
    Care _care;
    Random _luck;
    std::vector<Threat> _seen;
    std::string _lastSight;
    double _lastSightAt = 0, _lastNoticedAt = 0, _eyesFreeAt = 0;
    Vec3 _way{0}, _escape{0};
    double _fleesUntil = 0, _turnsAt = 0;
};
