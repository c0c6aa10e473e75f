/*
 * Fires signals in a small scene, lets time run and looks at which effects are active. The tests
 * cover the lines of a piercing shot, the life of a ray that has no end of its own, and the
 * sharing of one effect by strikes that land together.
 */
#include "game/battle/hitobject/hit_effect.h"

#include "engine/content/load.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/scene/environment.h"
#include "game/battle/action_controller.h"
#include "game/battle/hitobject/hit_testing.h"

namespace {

// Looks at active root objects only, so an effect hung below another object would not be counted.
template <class T>
std::vector<T*> Shown() {
    std::vector<T*> shown;
    for (const SceneObject* object : Scene::roots())
        if (object->activeSelf())
            if (T* one = object->Get<T>()) shown.push_back(one);
    return shown;
}

}  // namespace

TEST(HitEffect, LinesOfOneFlightHangTogether) {
    HitScene scene;
    scene.AddTarget({0, 0, 2});
    scene.AddTarget({0, 0, 4});
    const auto shot = HitScene::Shot();
    shot->monsterThroughCount = -1;
    shot->speed = 40;
    // 40 metres a second for 0.15 seconds make 6 metres, enough to pass the farther target at 4.
    shot->lifeTime = 0.15f;
    shot->hitEffectLineRendererType = eLineRendererType::LineRenderer;
    shot->hitEffectLineRendererObject = LoadNow("LineSpark");
    scene.Fire(shot);
    scene.Run(0.1f);
    const auto lines = Shown<LineRenderer>();
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0]->points()[0], Vec3(0, 0.75f, 0));
    // The second line begins where the first ended, not at the muzzle.
    EXPECT_EQ(lines[1]->points()[0], lines[0]->points()[1]);
    EXPECT_GT(lines[1]->points()[1].z, 3);
    scene.Run(0.2f);
    EXPECT_TRUE(Shown<LineRenderer>().empty());
}

TEST(HitEffect, ARayLastsAsLongAsItsAttack) {
    HitScene scene;
    const auto ray = HitScene::Area(0, 0);
    ray->targetDetectType = eTargetDetectType::SphereCast;
    ray->hitObjectPrefab = LoadNow("RayBolt");
    ray->lifeTime = HitObject::kEndless;
    ray->defaultSphereCastDistance = 8;
    ray->sphereCastRadius = 0.1f;
    ray->offset = {0, 0.75f, 0};
    scene.AddWall({0, 1, 5}, {3, 2, 1});
    const Ref<HitObject> shown(scene.Fire(ray));
    // Read before any time has run, when the end of the ray still lies at its start.
    EXPECT_EQ(shown->object().Find("End")->transform.position(), shown->createPosition()) << "not yet anywhere";
    scene.Run(0.5f);
    ASSERT_TRUE(shown->object().activeSelf());
    // The wall is centred at 5 and 1 deep, so its near face is at 4.5.
    EXPECT_NEAR(shown->object().Find("End")->transform.position().z, 4.5f, 0.01f) << "it ends at the wall";
    // Another action takes the place of the attack, and that is what ends the endless ray.
    scene.hero.actionController->PlayActionByActionName("Attack");
    scene.Run(0.05f);
    EXPECT_TRUE(shown->object().activeSelf()) << "the last bolt is fading";
    scene.Run(0.2f);
    EXPECT_FALSE(shown->object().activeSelf());
}

TEST(HitEffect, StrikesAtOnceShareOneThatBelongsToTheirSide) {
    HitScene scene;
    scene.AddTarget({0, 0, 2});
    // Three different effects with no time between them: sharing goes by side, place and time, not
    // by which effect it is.
    for (const char* effect : {"HitSpark", "HitTin", "HitGlint"}) {
        const auto strike = HitScene::Area(4, 360);
        strike->showHitEffect = true;
        strike->hitEffectObject = LoadNow(effect);
        scene.Fire(strike);
    }
    const auto sparks = Shown<ParticleSystem>();
    ASSERT_EQ(sparks.size(), 1u);
    EXPECT_TRUE(Environment::yieldingLayers >> sparks[0]->object().layer & 1) << "they step back where they are many";
}
