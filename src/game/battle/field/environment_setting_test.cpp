#include "game/battle/field/environment_setting.h"

#include "engine/core/scene.h"
#include "engine/render/scene/environment.h"
#include "game/test_scene_testing.h"

// Whoever leaves a fight while an attack darkens it must not find the lamps of the Landing out.
TEST(EnvironmentSetting, LampsBurnAgainInTheNextScene) {
    TestScene scene("loft");
    EnvironmentSetting::SetGlobalLightIntensityRatio(0.1f, 0, 60);
    scene.Frames(10);
    ASSERT_LT(Environment::lamps, 0.5f);
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_EQ(Environment::lamps, 1);
}
