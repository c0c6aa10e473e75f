#pragma once
#include <string>

#include "engine/core/instances.h"
#include "engine/core/math.h"

struct StageTableData;

/// The run through a chapter: which stage is played, and what its row says.
class StageManager final : public SceneInstance<StageManager> {
public:
    int playChapter = 0;
    int playStage = 0;
    const StageTableData* currentStageTableData = nullptr;  // null before the first stage is set up

    Ref<SceneObject> gatePillarPrefab;
    Ref<SceneObject> challengeGatePillarPrefab;
    Vec3 currentGatePillarSpawnPosition{0};  // where the map wants its gate pillar

    /// Begins to load the map of that stage; 0 is the lobby.
    void InitializeStage(int chapter, int stage);
    /// Also when it has failed.
    bool IsDoneLoadAsyncNextStage() const;
    /// Builds the map that has been loaded.
    void MoveToNextStage(bool ignorePlus = false);
    /// Begins to load the map of the stage that follows.
    void GetNextStageInfo();
    /// The frontier has changed its weather: its maps are chosen anew.
    void ChangeChallengeMode();

    int playerLevel() const;
    float currentMonstrStandardHp() const;
    float currentMonstrStandardAtk() const;
    /// For error messages.
    std::string GetCurrentSpawnFlagName() const;
    void PreparePowerSource();
};
