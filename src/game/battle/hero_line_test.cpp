/*
 * Checks that a hero's outline follows the map and the lamps, and that it brightens with each
 * level pack. Both tests change an input, run one frame so that HeroLine updates, and read the
 * colour back from a material of the hero.
 */
#include "game/battle/hero_line.h"

#include "engine/core/engine_testing.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/environment_setting.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/looks/material_copies.h"

// Whoever comes from a dark map to snow must not keep his pale line.
TEST(HeroLine, IsThatOfTheMapWhereverHeGoes) {
    TestEngine engine;
    const Ref<SceneObject> hero = SceneObject::Create("Hero");
    const auto* body = SceneObject::Create("Body", hero.Get())->Add<MeshRenderer>();
    hero->Add<HeroLine>();
    // The frame must run before the colour is read, because only OnUpdate carries a changed input
    // into the material.
    const auto line = [&] {
        engine.Frames(1);
        return body->sharedMaterials()[0]->GetColor(ShaderPropertyId("_OutlineColor"));
    };
    const Color none{0, 0, 0, 0}, pale{1, 0.9f, 0.8f, 1};
    Environment::lamps = 1;
    EnvironmentSetting::s_heroLine = pale;
    EXPECT_EQ(line(), pale);
    const Color dark{0.1f, 0.1f, 0.3f, 1};
    EnvironmentSetting::s_heroLine = dark;
    EXPECT_EQ(line(), dark);
    Environment::lamps = 0;
    // With the lamps at 0 the pale colour replaces the dark one, whose green was only 0.1.
    EXPECT_GT(line().g, 0.5f) << "the lamps are out";
    Environment::lamps = 1;
    EnvironmentSetting::s_heroLine = none;
    EXPECT_EQ(line(), none);
}

TEST(HeroLine, ShinesMoreWithEachKnack) {
    BattleScene scene;
    EnvironmentSetting::s_heroLine = {1, 0.9f, 0.8f, 1};
    PlayerActor& hero = scene.AddHero("Actor0201");
    // Red tells the shine best: it climbs from 1 towards 6. If rank and crowd are 0, one pack
    // gives 1 + 5 / 20 = 1.25 and two give 1.5.
    const auto shine = [&] {
        scene.Frames(1);
        const int line = ShaderPropertyId("_OutlineColor");
        return OwnMaterialsWith(hero.object(), line).front()->GetColor(line).r;
    };
    const float without = shine();
    hero.skillProcessor->AddLevelPack("AtkBest", false, 0);
    const float one = shine();
    hero.skillProcessor->AddLevelPack("AtkBest", false, 0);
    EXPECT_GT(one, without);
    EXPECT_GT(shine(), one);
}
