#pragma once
#include <string>

#include "engine/core/event.h"
#include "engine/core/routine.h"

/// What fights, maps and screens tell the rooms above them. Who listens does so beside the registration of its
/// components, as with AccountNews.
struct SceneNews {
    inline static Event<> lobbyTouched;          ///< the player has begun to do something there
    inline static Event<bool> stageEntered;      ///< the camera looks at a stage beside the map; false: it is back
    inline static Event<bool> boxShown;          ///< a reward is revealed: what could stand before it makes room
    inline static Event<> lobbyLeft;             ///< a run begins
    inline static Event<Action> passing;         ///< he would go on at once: what he takes along comes before that
    inline static Event<bool> loftEntered;       ///< false: left
    inline static Event<> menuLeft;              ///< the player has turned to something else: its ring closes
    inline static Event<> home;                  ///< out of everything that is open, back to the lobby
    inline static Event<> levelBought;           ///< on a page that has closed: whoever leads rises on the Landing
    inline static Event<std::string> heroTried;  ///< that one has come out of a box, and is to show what he can do
    inline static Event<> heroChanged;           ///< another character has become the one that the player guides
    inline static Event<bool> pausable;          ///< the pause button can be pressed
    inline static Event<bool> paused;            ///< something lies over the fight and takes that button's place
    inline static Event<> stageCleared;          ///< all that it counts for is counted
    inline static Event<bool, bool> stageClearedWell;  ///< quickly, unhurt
    inline static Event<int, double> postStruck;       ///< by that team, with an attack that began then
};
