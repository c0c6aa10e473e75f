#pragma once
#include <string>

#include "game/run/road_player_testing.h"
#include "game/run/upkeep_testing.h"

/// Plays run after run as a person does who stays with the game: grows between them, and comes back when rested.
class LongPlay {
public:
    explicit LongPlay(TestScene& scene, Care care = {}) : upkeep(scene), _scene(scene), _player(scene, care) {}

    /// From the lobby, or a new account's first steps, to the lobby again. False when it got stuck; `Where` says where.
    bool PlayRun();
    /// Answers how many levels were bought.
    int Grow() { return upkeep.Do(); }
    /// The program is killed, and the new login shows what the device showed before. Else: both, for reading.
    std::string CompareWithNewLogin();

    static std::string Where();
    /// Answers what the lobby still shows. False when it never ends.
    bool WaitForQuiet();

    Upkeep upkeep;
    std::function<void()> watch;  ///< called before each frame of a run
    /// Says yes to a box or a level that the game puts before him.
    bool takesOffers = false;
    int runs = 0;
    int won = 0;          ///< a new chapter was reached
    int runsADay = 1000;  ///< and as many as there is Oil for

private:
    void Rest();
    bool AnswerLobby();
    bool TakeOffer();

    TestScene& _scene;
    RoadPlayer _player;
    double _nextBack = 0, _nextOffer = 0;
};
