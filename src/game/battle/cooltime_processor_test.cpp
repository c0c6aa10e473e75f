/*
 * Runs the countdowns against simulated time. The first test lets the engine update a processor on
 * an actor, through a pause and a switch off and on. The others use a bare countdown: one sets the
 * remaining time directly, one calls the update by hand after each frame.
 */
#include "game/battle/cooltime_processor.h"

#include "engine/core/engine_testing.h"

TEST(CooltimeProcessor, CountsDownAndIsReadyAgain) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Actor");
    CooltimeProcessor& processor = *object->Add<CooltimeProcessor>();
    EXPECT_FALSE(processor.CheckCooltime("Attack"));

    int ends = 0;
    processor.ApplyCooltime("Attack", 0.8f).cooltimeEndAction = [&] { ++ends; };
    engine.Run(0.5f);
    EXPECT_TRUE(processor.CheckCooltime("Attack"));
    engine.Run(0.4f);
    EXPECT_FALSE(processor.CheckCooltime("Attack"));
    EXPECT_EQ(ends, 1);

    // While the game is paused only what runs in real time goes on.
    processor.ApplyCooltime("Attack", 0.3f).useUnscaledTime = true;
    // This one keeps to scaled time, so at scale 0 it still has its full 0.3 s after the run.
    processor.ApplyCooltime("Skill", 0.3f);
    Time::SetScale(0);
    engine.Run(0.5f);
    EXPECT_FALSE(processor.CheckCooltime("Attack"));
    EXPECT_TRUE(processor.CheckCooltime("Skill"));

    // A pooled actor begins with everything ready.
    object->SetActive(false);
    // Switching on clears the processor, which is what makes the unfinished countdown ready.
    object->SetActive(true);
    EXPECT_FALSE(processor.CheckCooltime("Skill"));
}

TEST(CooltimeProcessor, TellsTheTimeThatIsLeft) {
    Cooltime cooltime;
    // Above 1 the whole part plus one is shown, so exactly 2 gives "3"; 1 already has a decimal.
    const std::pair<float, const char*> texts[] = {{2.3f, "3"}, {2, "3"}, {1, "1.0"}, {0.3f, "0.3"}};
    for (const auto& [left, text] : texts) {
        cooltime.cooltime = left;
        EXPECT_EQ(cooltime.cooltimeRatioText(), text);
    }
}

TEST(CooltimeProcessor, ComesAsOftenAtAnyFrameRate) {
    TestEngine engine;
    for (const int rate : {24, 30, 60, 144}) {
        Cooltime cooltime;
        cooltime.maxCooltime = 0.41f;
        int times = 0;
        for (int frame = 0; frame < 41 * rate; ++frame) {
            engine.Frames(1, 1.f / float(rate));
            cooltime.UpdateCooltime();
            if (cooltime.CheckCooltime()) continue;
            cooltime.ApplyCooltime();
            ++times;
        }
        // 41 s hold 100 rounds of 0.41 s. If the surplus were dropped, at 30 frames a second each
        // round would take 13 frames, and only about 95 would fit.
        EXPECT_NEAR(times, 100, 1) << rate;
    }
}
