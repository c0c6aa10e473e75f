#pragma once
#include <map>
#include <string>

#include "engine/core/random.h"
#include "game/nodewar/flats_player_testing.h"

/// Somebody who lives with the game: taps whatever there is, walks about, plays runs and the Far Flats. What happens to
/// devices happens to his at any moment: the program is killed, replies get lost, it sleeps, the day turns, another
/// window lies over it. Each seed is another life.
class RandomLife {
public:
    RandomLife(TestScene& scene, int seed);

    void Live(int deeds);

    /// There is something to press, and it leads on.
    void ExpectAWayOn();
    void ExpectTheRoadLeadsOn();
    void ExpectTheRunGoesOn();
    /// What the device shows is what a new login finds.
    void ExpectTheSameAfterANewLogin();

    // What may happen.
    void Tap();
    void TapPost();
    void PlayOn();
    void StandSomewhere();
    void StrikeHard();
    void Fall();
    void Skip();
    void BeKilled();
    void LoseReply();
    void Sleep();
    void CrossMidnight();
    void LookAway();
    void PressBack();

    std::string story;  ///< what has happened, for reading

private:
    /// Lets the program start, answering what it asks on the way.
    void Arrive();
    void AnswerConnection();
    void Settle();
    void LookForAWayOut();
    void CheckLog();

    TestScene& _scene;
    Random _random;
    std::map<std::string, int> _pressed;  // how often each button
    double _nextLook = 0;
    RoadPlayer _player;
    FlatsPlayer _flats;
};
