#pragma once
#include <string>

#include "game/stage/road_player_testing.h"

/// Plays run after run as a person does who stays with the game: grows between them, and comes back when rested.
class LongPlay {
public:
    explicit LongPlay(TestScene& scene) : _scene(scene), _player(scene) {}

    /// From the lobby, or a new account's first steps, to the lobby again. False when it got stuck; `Where` says where.
    bool PlayRun();
    /// Opens what boxes there are and buys power levels for the character who walks. Answers how many.
    int Grow();
    /// The program is killed, and the new login shows what the device showed before. Else: both, for reading.
    std::string CompareWithNewLogin();

    static std::string Where();

    int runs = 0;
    int won = 0;  ///< a new chapter was reached

private:
    void Rest();
    void OpenBoxes();
    bool AnswerLobby();
    bool WaitForQuiet();

    TestScene& _scene;
    RoadPlayer _player;
    double _nextAnswer = 0;
};
