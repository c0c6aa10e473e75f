#pragma once
#include <string>
#include <vector>

#include "engine/content/load.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"

/// Builds the scene, each time it is loaded: tables, texts, login, and then the lobby, the tutorial or the stage to
/// which a return scroll leads back. Starting over is always `Scene::Load()`.
class MainSceneBuilder final : public SceneInstance<MainSceneBuilder> {
public:
    inline static bool s_firstTimeAfterLaunch = true;  ///< the next lobby is the first: it has the title
    /// The next scene goes on with a run at its return scroll. Whoever has restored the run clears it.
    inline static bool s_buildReturnScrollUsedScene = false;
    inline static std::string s_lastPowerSourceEnvironmentSettingAddress;

    bool mainSceneBuilding = false;
    bool waitSpawnFlag = false;  ///< set by the map once the player stands on it
    bool lobby = false;          ///< the lobby is shown, not a stage
    bool buildTutorialScene = false;

    /// Just after the build, while effects are being warmed up.
    bool waitCachingObject() const { return _waitUpdateRemainCount > 0; }
    /// What comes after the build: first drops are possible, then battles.
    bool IsDoneLateInitialized(bool onlyDropObjectGroup = false) const;
    Ref<SceneObject> GetCurrentGatePillarPrefab() const;

    /// A run begins.
    void OnExitLobby();
    void OnFinishTitleCanvas();

    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    int _waitUpdateRemainCount = 0;
};
