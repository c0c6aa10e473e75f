#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/lobby/stage_screen.h"

class CurrencySmallInfo;

/// The Almanac, which makes everybody stronger for good. Its pages are those of ResearchInfoGrowthCanvas.
class ResearchCanvas final : public SceneInstance<ResearchCanvas, StageScreen> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;
    /// Keeps all touches away while a level is being gained.
    Ref<SceneObject> inputLockObject;

    void OnStart() override;
};
