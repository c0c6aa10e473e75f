#pragma once
#include <string>

#include "engine/core/instances.h"

struct StageTableData;

/// The run through a chapter: which stage is played, and what its row says.
class StageManager final : public SceneInstance<StageManager> {
public:
    int playChapter = 0;
    int playStage = 0;
    const StageTableData* currentStageTableData = nullptr;  // null before the first stage is set up

    int playerLevel() const;
    float currentMonstrStandardHp() const;
    float currentMonstrStandardAtk() const;
    /// For error messages.
    std::string GetCurrentSpawnFlagName() const;
    void PreparePowerSource();
};
