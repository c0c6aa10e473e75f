#include "game/battle/hero_line.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/battle/field/environment_setting.h"

// Whoever comes from a dark map to snow must not keep his pale line.
TEST(HeroLine, IsThatOfTheMapWhereverHeGoes) {
    TestEngine engine;
    const Ref<SceneObject> hero = SceneObject::Create("Hero");
    const auto* body = SceneObject::Create("Body", hero.Get())->Add<MeshRenderer>();
    hero->Add<HeroLine>();
    const auto line = [&] {
        engine.Frames(1);
        return body->sharedMaterials()[0]->GetColor(ShaderPropertyId("_OutlineColor"));
    };
    const Color none = line(), pale{1, 0.9f, 0.8f, 1};
    EXPECT_EQ(none.a, 0);
    EnvironmentSetting::s_heroLine = pale;
    EXPECT_EQ(line(), pale);
    EnvironmentSetting::s_heroLine = none;
    EXPECT_EQ(line(), none);
}
