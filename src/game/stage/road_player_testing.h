#pragma once
#include <functional>

#include "engine/core/math.h"
#include "game/test_scene_testing.h"

class MonsterActor;

/// Plays a run as a person does, with a finger on the screen and nothing else: walks to where it can strike, stands
/// still until everything is down, and taps the post.
class RoadPlayer {
public:
    explicit RoadPlayer(TestScene& scene) : _scene(scene) {}

    /// One frame of fighting and walking on. Answers choices that come up.
    void Play();
    /// Until the condition holds, at most so many seconds of the game.
    bool PlayUntil(const std::function<bool()>& condition, float seconds);

    void WalkTowards(const Vec3& place);
    void StandStill();
    void TapPost();
    void ChoosePerk();

private:
    void Fight(const MonsterActor& monster);
    void Touch(Touch::ePhase phase, const Vec2& position);

    TestScene& _scene;
    bool _walking = false;
    double _nextTap = 0;
};
