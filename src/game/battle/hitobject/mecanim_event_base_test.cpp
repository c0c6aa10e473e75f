/*
 * Drives `MecanimEventBase` by hand with chosen times and compares what a recording subclass hears
 * with an expected string. The first test runs a table of points and spans, with and without
 * loops; the second covers `atOnce`.
 */
#include "game/battle/hitobject/mecanim_event_base.h"

#include "engine/animation/animator_testing.h"

namespace {

/// Writes down what it hears: a point as "!", a span as "(", "." and ")".
class Recorder final : public MecanimEventBase {
public:
    Recorder(bool range, float start, float end) : _range(range) {
        StartTime = start;
        EndTime = end;
    }
    bool RangeSignal() const override { return _range; }
    void OnSignal(Animator&, const AnimatorStateInfo&) override { heard += '!'; }
    void OnRangeSignalStart(Animator&, const AnimatorStateInfo&) override { heard += '('; }
    void OnRangeSignal(Animator&, const AnimatorStateInfo&) override { heard += '.'; }
    void OnRangeSignalEnd(Animator&, const AnimatorStateInfo&) override { heard += ')'; }

    std::string heard;

private:
    bool _range;
};

struct Case {
    const char* what;
    bool range;
    float start, end;
    bool loop;
    // Normalized times, which run on past 1: in a loop 1.6 means 0.6 of the second round.
    std::vector<float> times;  // the first one is that of the entry
    const char* heard;
};

// In "a span", 0.25 opens it and counts as its first frame, 0.35 is the second, and 0.45 closes
// it: "(..)". In the looped point at 0.5, the step from 0 to 0.9 fires, and so does the one to
// 1.6, but 1.9 does not, since 0.6 was already past the point.
const Case kCases[] = {
    {"a point once, when its time has passed", false, 0.5f, 1, false, {0, 0.4f, 0.5f, 0.6f, 0.9f}, "!"},
    {"a point at the beginning", false, 0, 1, false, {0, 0.1f, 0.2f}, "!"},
    {"a point once a loop, also when time jumps over the end", false, 0.5f, 1, true, {0, 0.9f, 1.6f, 1.9f}, "!!"},
    {"a point at the very end of a loop", false, 1, 1, true, {0, 0.9f, 1.1f, 1.9f, 2.1f}, "!!"},
    {"a span", true, 0.2f, 0.4f, false, {0, 0.1f, 0.25f, 0.35f, 0.45f, 0.6f}, "(..)"},
    {"a span from the beginning", true, 0, 0.4f, false, {0, 0.2f, 0.6f}, "(..)"},
    {"a span that time jumps over", true, 0.2f, 0.4f, false, {0, 0.1f, 0.5f}, ""},
    {"a span without length", true, 0.3f, 0.3f, false, {0, 0.2f, 0.4f, 0.5f}, "()"},
    {"a span in each loop", true, 0, 0.5f, true, {0, 0.4f, 0.7f, 1.1f, 1.6f}, "(..)(.)"},
    {"a span as long as the loop", true, 0, 1, true, {0, 0.6f, 1.2f}, "(..)(."},
    {"an animation that stands still where a span begins",
     true,
     0.2f,
     0.4f,
     false,
     {0, 0.2f, 0.2f, 0.2f, 0.5f},
     "(...)"},
};

}  // namespace

TEST(MecanimEventBase, HearsItsMomentOrSpan) {
    TestEngine engine;
    // Only passed along: `belowHp` stays at 1, so no actor is looked up on it.
    Animator& animator = *MakeAnimator(R"({ "states": { "Idle": {} } })");
    for (const Case& one : kCases) {
        // A new one for each case, so that neither the text nor an open span carries over.
        Recorder recorder(one.range, one.start, one.end);
        AnimatorStateInfo info{1, 0, 1, one.loop, nullptr};
        for (std::size_t i = 0; i < one.times.size(); ++i) {
            info.normalizedTime = one.times[i];
            // The entry runs an update itself, so the first time can already be heard.
            i == 0 ? recorder.OnStateEnter(animator, info) : recorder.OnStateUpdate(animator, info);
        }
        EXPECT_EQ(recorder.heard, one.heard) << one.what;
    }
}

TEST(MecanimEventBase, HearsTheBeginningOfAStateThatOnlyChoosesAnother) {
    TestEngine engine;
    Animator& animator = *MakeAnimator(R"({ "states": { "Idle": {} } })");
    Recorder recorder(false, 0, 1);
    recorder.atOnce = true;
    AnimatorStateInfo info{1, 0, 1, false, nullptr};
    recorder.OnStateEnter(animator, info);
    EXPECT_EQ(recorder.heard, "!");
    // The step from 0 to 0.5 passes the start at 0 and would fire an ordinary point. With `atOnce`
    // the update returns before that check.
    info.normalizedTime = 0.5f;  // where it lasts after all
    recorder.OnStateUpdate(animator, info);
    EXPECT_EQ(recorder.heard, "!");
}
