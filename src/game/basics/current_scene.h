#pragma once
#include <string>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// What one scene leaves to the next one.
struct NextScene final : ProcessInstance<NextScene> {
    bool showsTitle = true;  ///< nothing has been built since the program began
    /// It goes on with a run at its return scroll. Whoever has restored the run clears it.
    bool buildReturnScrollUsedScene = false;
    std::string environmentSettingAddress;  ///< kept for that scene
    Action firstStep;                       ///< what the next lobby begins with
};

/// Where the player is, for everybody to ask. MainSceneBuilder writes it, and whoever begins or leaves a run.
class CurrentScene final : public SceneService<CurrentScene> {
public:
    bool mainSceneBuilding = false;
    bool waitSpawnFlag = false;  ///< set by the map once the player stands on it
    bool lobby = false;          ///< the lobby is shown, not a stage
    bool loft = false;           ///< the player is in the Loft, where nobody strikes
    Ref<SceneObject> heroList;   ///< where a hero is seen from nearby, once it has been opened
    bool title = false;          ///< it lies over the lobby until the player's first touch
    Ref<SceneObject> notice;     ///< what is announced above the lobby: one thing at a time
    Ref<SceneObject> menu;       ///< the ring of buttons around the player, while it is open
    bool buildTutorialScene = false;
    bool waitCachingObject = false;  ///< just after the build, while effects are being warmed up
    int lateInitialized = 0;         ///< what comes after the build. 1: drops are possible, 2: battles as well

    static bool IsInLobby() { return Exists() && instance().lobby; }
    static bool HasNotice() { return Exists() && instance().notice && instance().notice->activeSelf(); }
    static bool IsBuilding() { return Exists() && instance().mainSceneBuilding; }
    bool IsDoneLateInitialized(bool onlyDropObjectGroup = false) const {
        return lateInitialized >= (onlyDropObjectGroup ? 1 : 2);
    }
};
