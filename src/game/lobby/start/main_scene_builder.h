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
    Ref<SceneObject> GetCurrentGatePillarPrefab() const;

    /// A run begins.
    void OnExitLobby();
    void OnFinishTitleCanvas();

    void OnCreated() override;
    void OnStart() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    // The build ends early where something that it cannot do without is missing. The player is told then.
    Routine Build();
    Routine UpdateTables();
    Routine Login();
    Routine BuildStage();
    Routine BuildGatePillar();
    static Routine LiftNeedlessFog();
    Routine LateInitialize();

    Load<> Begin(const std::string& address);
    std::vector<Load<>> BeginLobbyThings();
    void Settle();

    RoutineHandle _build;
    std::vector<Load<>> _loads;  // what the scene is made of
    Load<> _handleTitleCanvas;
    ContentWork _pagesAhead;
    std::vector<Ref<SceneObject>> _listCachingObject;
    int _waitUpdateRemainCount = 0;
};
