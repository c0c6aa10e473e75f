/*
 * Tests the effects that change a monster's look: flashes when hit, dissolving at death, and a
 * changed main colour. Each test starts an effect through its static call, lets some time pass,
 * and reads the shader values back from the monster's material. Much of it is about what remains
 * afterwards, since an object that is switched on again must look untouched.
 */
#include "engine/core/game_time.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/gauges/die_dissolve.h"
#include "game/battle/monster_actor.h"
#include "game/looks/ash_particle.h"
#include "game/looks/change_main_color.h"
#include "game/looks/hit_blink.h"

namespace {

// Every test gets a scene of its own with one monster, which has had two frames before the effects
// begin.
struct ActorEffects : testing::Test {
    void SetUp() override {
        monster = &scene.AddMonster("Puddle", Vec3(0)).object();
        scene.Frames(2);
    }
    // Looked up at every call, so the values come from the material the renderer holds at that
    // moment.
    const Material& material() { return *monster->GetInChildren<MeshRenderer>()->materials()[0]; }
    float Value(const char* property) { return material().GetFloat(ShaderPropertyId(property)); }
    // The cast drops a started step, so the time run can be up to one step short.
    void Run(float seconds) { scene.Frames(int(seconds / Time::kStep)); }

    BattleScene scene;
    Ref<SceneObject> monster;
};

}  // namespace

TEST_F(ActorEffects, AHitFlashesForAMoment) {
    HitBlink::ShowHitBlink(*monster);
    HitRimBlink::ShowHitRimBlink(*monster, kForward);
    Run(0.05f);
    EXPECT_GT(Value("_ColorIntensity"), 0.2f);
    EXPECT_GT(Value("_RimPower"), 0.5f);
    // Exactly zero is expected after 0.45 seconds in all, not merely a faint rest.
    Run(0.4f);
    EXPECT_EQ(Value("_ColorIntensity"), 0);
    EXPECT_EQ(Value("_RimPower"), 0);
}

// Quick weapons would show more light than boss.
TEST_F(ActorEffects, UnderAHailAGreatBodyStaysToBeSeen) {
    // With this setting the body's colour must never light up, and the rim is all that shows a
    // hit.
    monster->GetOrAdd<HitBlink>()->edgeEvery = 1;
    int lit = 0, frames = 0;
    for (int blow = 0; blow < 40; ++blow) {
        HitBlink::ShowHitBlink(*monster);
        HitRimBlink::ShowHitRimBlink(*monster, kForward);
        for (int i = 0; i < 6; ++i, ++frames) {
            scene.Frames(1);
            lit += Value("_RimPower") > 0;
            EXPECT_EQ(Value("_ColorIntensity"), 0);
        }
    }
    EXPECT_GT(lit, 0);
    // Forty blows of six frames are 240 frames, so fewer than 30 of them may show the rim.
    EXPECT_LT(lit, frames / 8);
}

TEST_F(ActorEffects, AMonsterDissolvesAndIsWholeWhenItsObjectIsUsedAgain) {
    DieDissolve::ShowDieDissolve(*monster, false);
    DieAshParticle::ShowParticle(*monster, false, 1);
    Run(0.5f);
    EXPECT_TRUE(material().IsKeywordEnabled("_DISSOLVE"));
    EXPECT_GT(Value("_EdgeCutoff"), 0.1f);
    // At 1.1 seconds the dissolve is over: the object is off, and its material has already been
    // put back for the next use.
    Run(0.6f);
    EXPECT_FALSE(monster->activeSelf());
    EXPECT_FALSE(material().IsKeywordEnabled("_DISSOLVE"));
    EXPECT_EQ(Value("_EdgeCutoff"), 0);
}

TEST_F(ActorEffects, ADissolveThatIsCutShortLeavesNoTrace) {
    DieDissolve::ShowDieDissolve(*monster, false);
    Run(0.5f);
    monster->SetActive(false);  // the map has changed
    // Longer than a whole dissolve takes. One that had survived the switching off would hide the
    // object again or leave its edge behind.
    Run(2);
    monster->SetActive(true);
    Run(0.1f);
    EXPECT_TRUE(monster->activeSelf());
    EXPECT_FALSE(material().IsKeywordEnabled("_DISSOLVE"));
    EXPECT_EQ(Value("_EdgeCutoff"), 0);
}

TEST_F(ActorEffects, WhoWasSwitchedOffBlackAndStruckHasHisOwnColoursInTheNextLife) {
    const auto colour = [&] { return material().GetColor(ShaderPropertyId("_Color")); };
    const Color before = colour();
    ChangeMainColor::ChangeColor(*monster, Color{0, 0, 0, 1});
    Run(1);
    EXPECT_LT(colour().r, 0.2f);
    HitBlink::ShowHitBlink(*monster);
    HitRimBlink::ShowHitRimBlink(*monster, kForward);
    Run(0.05f);
    monster->SetActive(false);
    // No frame lies between off and on, so the reset cannot depend on an update in the meantime.
    monster->SetActive(true);
    Run(0.05f);
    EXPECT_EQ(colour(), before);
    EXPECT_EQ(Value("_ColorIntensity"), 0);
    EXPECT_EQ(Value("_RimPower"), 0);
}

// It would never come back to its pool.
TEST_F(ActorEffects, WhatCannotDissolveVanishesAllTheSame) {
    // It has no renderer and thus no material to dissolve, yet it stays for a while and then goes.
    const Ref<SceneObject> bare = SceneObject::Create("Bare");
    DieDissolve::ShowDieDissolve(*bare, false);
    Run(0.3f);
    EXPECT_TRUE(bare->activeSelf());
    Run(1);
    EXPECT_FALSE(bare->activeSelf());
}
