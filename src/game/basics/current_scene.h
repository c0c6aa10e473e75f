#pragma once
#include <string>

#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Where the player is, for everybody to ask. MainSceneBuilder writes it, and whoever begins or leaves a run.
class CurrentScene final : public SceneService<CurrentScene> {
public:
    /// The next scene goes on with a run at its return scroll. Whoever has restored the run clears it.
    inline static bool s_buildReturnScrollUsedScene = false;
    /// What the next lobby begins with.
    inline static Action s_firstStep;
    /// Kept for that scene.
    inline static std::string s_lastPowerSourceEnvironmentSettingAddress;

    bool mainSceneBuilding = false;
    bool waitSpawnFlag = false;  ///< set by the map once the player stands on it
    bool lobby = false;          ///< the lobby is shown, not a stage
    bool loft = false;           ///< the player is in the Loft, where nobody strikes
    Ref<SceneObject> heroList;   ///< where a hero is seen from nearby, once it has been opened
    bool title = false;          ///< it lies over the lobby until the player's first touch
    Ref<SceneObject> menu;       ///< the ring of buttons around the player, while it is open
    bool buildTutorialScene = false;
    bool waitCachingObject = false;  ///< just after the build, while effects are being warmed up
    int lateInitialized = 0;         ///< what comes after the build. 1: drops are possible, 2: battles as well

    static bool IsInLobby() { return Exists() && instance().lobby; }
    static bool IsBuilding() { return Exists() && instance().mainSceneBuilding; }
    bool IsDoneLateInitialized(bool onlyDropObjectGroup = false) const {
        return lateInitialized >= (onlyDropObjectGroup ? 1 : 2);
    }
};
