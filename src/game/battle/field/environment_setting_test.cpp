#include "game/battle/field/environment_setting.h"

#include "engine/core/scene.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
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

TEST(EnvironmentSetting, ATintGoesByItself) {
    TestScene scene("loft");
    const Color own = Environment::sun->color;
    EnvironmentSetting::TintGlobalLight({1, 0, 1, 1}, 0.5f);
    scene.Run(0.4f);
    EXPECT_LT(Environment::sun->color.g, 0.3f * own.g);
    EXPECT_EQ(Environment::sun->color.r, own.r);
    scene.Run(3);
    EXPECT_EQ(Environment::sun->color, own);
}
