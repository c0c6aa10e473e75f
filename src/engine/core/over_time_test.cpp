/*
 * Tests what unfolds over frames or must outlast a moment: routines, tweens, saved settings and
 * the state of a random generator. The routine tests read progress from the letters Pillar adds to
 * its log, one after each wait passed. TestEngine drives the frames, so waits are measured in
 * simulated time.
 */
#include <filesystem>
#include <fstream>

#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/core/routine.h"
#include "engine/core/tween.h"

namespace {

struct Pillar final : Component {
    bool answered = false;
    std::string log;

    // Takes a Ref by value, which the coroutine keeps in its own frame, and checks it after a wait
    // because the pillar may be gone by then.
    static Routine Open(Ref<Pillar> self) {
        self->log += "a";
        co_await Seconds(0.1f);
        if (!self) co_return;
        self->log += "b";
        // Also true once the pillar is gone; otherwise the lambda would read a lost object, and
        // the wait could not end.
        co_await Until([=] { return !self || self->answered; });
        if (!self) co_return;
        Routine shake = Shake(self);
        co_await shake;
        self->log += "d";
    }
    static Routine Shake(Ref<Pillar> self) {
        co_await NextFrame();
        co_await EndOfFrame();
        self->log += "c";
    }
};

}  // namespace

TEST(Routines, WaitForTimeConditionsAndEachOther) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Pillar");
    Pillar& pillar = *object->Add<Pillar>();
    // Started through the Scheduler, not through the component, so no object owns it. That is what
    // lets it finish below after the object is switched off.
    Scheduler::Run(Pillar::Open(&pillar));
    EXPECT_EQ(pillar.log, "a") << "runs at once to its first wait";
    engine.Frames(5);
    EXPECT_EQ(pillar.log, "a");
    Time::SetScale(0);
    engine.Frames(20);
    EXPECT_EQ(pillar.log, "a") << "scaled time stands still";
    Time::SetScale(1);
    // Five frames fell short of the 0.1 seconds and twenty at scale 0 added nothing; these two
    // complete the wait.
    engine.Frames(2);
    EXPECT_EQ(pillar.log, "ab");
    object->SetActive(false);
    pillar.answered = true;
    engine.Frames(3);
    EXPECT_EQ(pillar.log, "abcd") << "one that belongs to nobody goes on while its starter is off";
}

TEST(Routines, OneOfAComponentEndsWithIt) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Pillar");
    Pillar& pillar = *object->Add<Pillar>();
    const RoutineHandle handle = pillar.Run(Pillar::Open(&pillar));
    EXPECT_FALSE(handle.IsDone());
    // Switching the object off ends the routine for good; switching it on again does not resume
    // it.
    object->SetActive(false);
    object->SetActive(true);
    EXPECT_TRUE(handle.IsDone());
    // Far longer than the first wait, so a routine still alive would have added "b".
    engine.Run(0.5f);
    EXPECT_EQ(pillar.log, "a");
}

TEST(Tweens, MoveWaitEndAndForgetLostTargets) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Mover");
    int done = 0;
    Tween::MoveLocal(object, {10, 0, 0}, 0.5f).SetEase(eEase::Linear).Delay(0.5f).OnDone([&] { ++done; });
    // After 0.75 seconds, 0.25 of the 0.5 seconds of movement are over: 2 + 8 * 0.5 = 6. A start
    // read at creation would give 5, outside the tolerance.
    object->transform.SetLocalPosition({2, 0, 0});  // the start is read when it begins to move
    engine.Run(0.75f);
    EXPECT_NEAR(object->transform.localPosition().x, 6, 0.2f);
    engine.Run(0.3f);
    EXPECT_EQ(object->transform.localPosition().x, 10);
    EXPECT_EQ(done, 1);

    Tween late = Tween::Scale(object, Vec3(2), 1).OnDone([&] { ++done; });
    // Jumps to the end value and calls OnDone at once, without a frame.
    late.Complete();
    EXPECT_EQ(object->transform.localScale().x, 2);
    EXPECT_EQ(done, 2);
    Tween::Scale(object, Vec3(3), 1).OnDone([&] { ++done; });
    // The tween loses its target before its end, so its OnDone must not run and the count stays at
    // 2.
    Destroy(object);
    engine.Run(2);
    EXPECT_EQ(done, 2);
}

TEST(Settings, SurviveAndSetABrokenFileAside) {
    const auto folder = std::filesystem::temp_directory_path() / "kestrand_settings_test";
    // Leftovers of an interrupted run would otherwise be read as settings.
    std::filesystem::remove_all(folder);
    const auto file = folder / "settings.json";
    Settings::Open(file);
    Settings::Set("volume", 0.75f);
    Settings::Set("name", "Pell");
    Settings::Save();
    Settings::Open(file);
    EXPECT_EQ(Settings::GetFloat("volume"), 0.75f);
    EXPECT_EQ(Settings::GetText("name"), "Pell");
    // Cut off in the middle of a number, so it does not parse. Opening it must yield the fallback
    // 1 and keep the old content under another name.
    std::ofstream(file) << "{\"volume\": 0.";
    Settings::Open(file);
    EXPECT_EQ(Settings::GetFloat("volume", 1), 1);
    EXPECT_TRUE(std::filesystem::exists(file.string() + ".broken"));

    // What the frames have changed arrives in order, and the last one stays.
    for (int frame = 0; frame < 200; ++frame) {
        Settings::Set("frame", frame);
        Settings::SaveSoon();
    }
    // Has to win over writes still pending from SaveSoon, or an older frame number would be read
    // back.
    Settings::Save();
    Settings::Open(file);
    EXPECT_EQ(Settings::GetInt("frame"), 199);
    std::filesystem::remove_all(folder);
}

TEST(Random, GoesOnFromItsStateAndReachesBothEnds) {
    Random random(3);
    random.Value();
    const std::string state = random.State();
    const float next = random.Value();
    EXPECT_TRUE(random.SetState(state));
    EXPECT_EQ(random.Value(), next);
    // Text that is not a valid state is refused by the return value.
    EXPECT_FALSE(random.SetState("1 x"));
    int counts[3] = {};
    for (int i = 0; i < 3000; ++i) ++counts[random.Between(0, 2)];
    // Both ends count, so each of the three values is expected about 1000 times; 800 leaves ample
    // room for chance.
    for (int count : counts) EXPECT_GT(count, 800);
    // An empty range gives its lower end.
    EXPECT_EQ(random.Below(4, 4), 4);
}
