#pragma once
#include <functional>
#include <memory>

#include "engine/core/math.h"
#include "game/battle/careful_player_testing.h"
#include "game/test_scene_testing.h"

class MonsterActor;

/// Plays a run as a person does, with a finger on the screen and nothing else: steps out of danger, walks to where it
/// can strike, stands still until everything is down, takes what is offered, and taps the post.
class RoadPlayer {
public:
    explicit RoadPlayer(TestScene& scene, Care care = {}) : _scene(scene), _care(care) {}

    /// Whoever joins walks next if his button is golden, and the next road follows at once. Else nobody takes the
    /// hero's place, and each walk ends on the Landing.
    bool followsGold = false;

    /// One frame of fighting and walking on. Answers choices that come up.
    void Play();
    /// Until the condition holds, at most so many seconds of the game.
    bool PlayUntil(const std::function<bool()>& condition, float seconds);

    void Walk(const Vec3& way);
    void WalkTowards(const Vec3& place);
    void StandStill();
    void TapPost();
    void ChoosePerk();
    void LeaveResult();
    void Answer(const std::string& button);
    void SetOutAs(const std::string& choice);
    /// Closes a window that came by itself, or chooses what leads on. False when there is none.
    bool AnswerWindow();

private:
    bool AnswerNewHero();
    void Fight(const MonsterActor& monster);
    bool UseUltimate(const MonsterActor& monster);
    void Touch(Touch::ePhase phase, const Vec2& position);

    TestScene& _scene;
    Care _care;
    Ref<PlayerActor> _hero;
    std::unique_ptr<CarefulPlayer> _eyes;  // of that hero
    double _nextTap = 0;
    bool _sawLesson = false;  // of the ultimate
    double _pressesAt = 0;
    float _side = 1;  // on which it goes round a wall
    Vec3 _lastPlace{0}, _stray{0};
    double _looksBackAt = 0, _straysUntil = 0;
};
