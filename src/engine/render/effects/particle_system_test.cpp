/*
 * Runs particle systems in a test engine and compares the number of living particles with what
 * rate, bursts and lifetimes add up to. Each test sets up its systems while their objects are off
 * and then switches them on, since that is when settings are checked and playing starts.
 */
#include "engine/render/effects/particle_system.h"

#include "engine/core/engine_testing.h"

namespace {

// The object is off before the system is added, so a test can still change fields that are read at
// creation or at the start. A parent hangs the new object below another one.
ParticleSystem& NewSystem(SceneObject* parent = nullptr) {
    const Ref<SceneObject> object = SceneObject::Create("Effect", parent);
    object->SetActive(false);
    ParticleSystem& system = *object->Add<ParticleSystem>();
    system.rate = 20;
    system.particles.lifetime = 0.5f;
    return system;
}

}  // namespace

// Pooled effects are switched off once their particles are gone: the counts decide when.
TEST(ParticleSystem, EmptiesAfterItsEmissionStopped) {
    TestEngine engine;
    ParticleSystem& system = NewSystem();
    system.object().SetActive(true);
    engine.Run(2);
    // 20 a second that live for 0.5 seconds make 10 at a time.
    EXPECT_NEAR(system.particleCount(), 10, 1);

    system.SetEmission(false);
    engine.Run(0.3f);
    EXPECT_GT(system.particleCount(), 0);
    // Together 0.6 seconds without new particles, longer than the 0.5 that the last one lives.
    engine.Run(0.3f);
    EXPECT_EQ(system.particleCount(), 0);
    EXPECT_TRUE(system.isPlaying());

    system.SetEmission(true);
    engine.Run(0.2f);
    EXPECT_GT(system.particleCount(), 0);
}

TEST(ParticleSystem, EndsAfterItsDurationAndStartsAgainWithItsObject) {
    TestEngine engine;
    ParticleSystem& system = NewSystem();
    system.looping = false;
    system.duration = 0.4f;
    system.rate = 0;
    // At 0.2 seconds only the first burst is out. At 0.4 the second has joined it, and the first
    // five are still younger than 0.5.
    system.bursts = {{0, 5}, {0.3f, 7}};
    // The second round shows that clock and bursts begin again when the object is switched on.
    for (int round = 0; round < 2; ++round) {
        system.object().SetActive(true);
        engine.Run(0.2f);
        EXPECT_EQ(system.particleCount(), 5);
        engine.Run(0.2f);
        EXPECT_EQ(system.particleCount(), 12);
        engine.Run(0.7f);
        EXPECT_EQ(system.particleCount(), 0);
        EXPECT_FALSE(system.isPlaying());
        system.object().SetActive(false);
    }
}

TEST(ParticleSystem, GoesOnInRealTimeWhileTheGameIsPaused) {
    TestEngine engine;
    ParticleSystem& scaled = NewSystem();
    ParticleSystem& unscaled = NewSystem();
    unscaled.unscaledTime = true;
    scaled.object().SetActive(true);
    unscaled.object().SetActive(true);
    // The game's time stands still, so the scaled system gets steps of 0 and does not even emit.
    Time::SetScale(0);
    engine.Run(0.3f);
    EXPECT_EQ(scaled.particleCount(), 0);
    EXPECT_GT(unscaled.particleCount(), 0);
}

TEST(ParticleSystem, PlaysWhatLiesBelowItToo) {
    TestEngine engine;
    ParticleSystem& flakes = NewSystem();
    ParticleSystem& smoke = NewSystem(&flakes.object());
    flakes.playOnEnable = smoke.playOnEnable = false;
    smoke.object().SetActive(true);
    flakes.object().SetActive(true);
    engine.Run(0.2f);
    EXPECT_EQ(smoke.particleCount(), 0);
    // Reaches the smoke through the tree, as neither of them plays by itself.
    flakes.Play();
    engine.Run(0.2f);
    EXPECT_GT(smoke.particleCount(), 0);
    flakes.Stop();
    engine.Run(0.6f);
    EXPECT_EQ(smoke.particleCount(), 0);
}

// Nobody else gives the effect of a hit back to its pool.
TEST(ParticleSystem, SwitchesItsObjectOffWhenAllBelowHasEnded) {
    TestEngine engine;
    ParticleSystem& sparks = NewSystem();
    ParticleSystem& smoke = NewSystem(&sparks.object());
    sparks.endsObject = true;
    sparks.looping = smoke.looping = false;
    sparks.duration = 0.1f;
    smoke.duration = 0.5f;
    smoke.object().SetActive(true);
    for (int round = 0; round < 2; ++round) {
        sparks.object().SetActive(true);
        // The sparks are gone after about 0.6 seconds, but the smoke emits for 0.5 and its last
        // particles live 0.5 more. So the object is still on at 0.9 and off at 1.2.
        engine.Run(0.9f);
        EXPECT_TRUE(sparks.object().activeSelf());
        engine.Run(0.3f);
        EXPECT_FALSE(sparks.object().activeSelf());
    }
    const Ref<SceneObject> monster = SceneObject::Create("Monster");
    sparks.object().SetParent(monster.Get());
    sparks.object().SetActive(true);
    // This disables the sparks through their parent. They answer by switching off their own
    // object, which the return of the monster does not undo.
    monster->SetActive(false);
    monster->SetActive(true);
    EXPECT_FALSE(sparks.object().activeSelf()) << "it does not come back with the next monster";
}

TEST(ParticleSystem, RefusesAnAbsurdNumberOfParticles) {
    TestEngine engine;
    ParticleSystem& system = NewSystem();
    system.mostParticles = 2'000'000'000;
    // Far more than the limit within 0.1 seconds, and none dies that soon, so the count must be
    // exactly the limit.
    system.rate = 1e9f;
    system.object().SetActive(true);
    engine.Run(0.1f);
    EXPECT_EQ(Log::TakeErrors(),
              std::vector<std::string>{"Effect: mostParticles lies between 0 and 2000, not 2000000000"});
    EXPECT_EQ(system.particleCount(), 2000);
}
