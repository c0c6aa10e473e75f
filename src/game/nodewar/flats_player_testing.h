#pragma once
#include "game/run/road_player_testing.h"

/// Walks on the Far Flats as a person does, with a finger on the screen: through the portal of the lobby, out of the
/// circle, and then from fight to fight until the exit is lit.
class FlatsPlayer {
public:
    explicit FlatsPlayer(TestScene& scene, Care care = {}) : _scene(scene), _finger(scene, care) {}

    /// Into the portal, until the player stands on the Flats.
    bool Enter();
    /// Out of the circle, to the side on which the level begins.
    bool ChooseLevel(bool right);
    /// Fights until the condition holds, at most so many seconds of the game.
    bool FightUntil(const std::function<bool()>& condition, float seconds);
    bool WalkUntil(const Vec3& place, const std::function<bool()>& condition, float seconds);

private:
    void Fight();
    static void UseUltimate();

    TestScene& _scene;
    RoadPlayer _finger;
};
