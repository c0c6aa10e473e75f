#include "engine/components.h"
#include "engine/content/content_sweep_testing.h"
#include "engine/core/engine_testing.h"
#include "game/components.h"

TEST(ContentSweep, EveryTemplateIsWhole) {
    TestEngine engine;
    AddEngineComponents(ComponentRegistry::global());
    AddGameComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), {}, {}});
    for (const std::string& problem : SweepContent()) ADD_FAILURE() << problem;
}
