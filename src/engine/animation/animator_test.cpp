/*
 * Plays small controllers written as JSON and checks what their behaviours hear and in which
 * order. Two recording behaviours write into static members, because the tests do not hold the
 * instances that play. The fixture registers both types and empties the records, MakeAnimator puts
 * a controller on an object, and the engine moves on by frames between requests and checks. No
 * clips are used, so a state lasts as long as its "length" says, or 1 second.
 */
#include "engine/animation/animator_testing.h"

namespace {

/// Says once for each play that it has passed a moment, and writes down how far each play came.
struct Signal final : StateBehaviour {
    static void Describe(Fields& fields) { fields.Add<&Signal::at>(); }
    float at = 0.35f;

    struct Play {
        int fired = 0;
        float end = 0;
    };
    inline static std::vector<Play> s_plays;

    // Starting from 0 and looking at once also counts a moment that lies before the point of
    // entry: entered at 0.4, 0 <= 0.35 < 0.4 fires.
    void OnStateEnter(Animator&, const AnimatorStateInfo& info) override {
        s_plays.emplace_back();
        _last = 0;
        Evaluate(info);
    }
    void OnStateUpdate(Animator&, const AnimatorStateInfo& info) override { Evaluate(info); }
    // Does not look for the moment, so it is counted only if an update with the final time came
    // first. The newest entry is the right one as long as a state is left before it is entered
    // anew.
    void OnStateExit(Animator&, const AnimatorStateInfo& info) override { s_plays.back().end = info.normalizedTime; }

private:
    // Covers the stretch from the last time up to, but not including, the present one. Stretches
    // meet without overlap, so a moment falls into one at most: with 10 frames a second and a
    // length of 0.7, the times 0.286 and 0.429 enclose 0.35. A halted frame covers nothing.
    void Evaluate(const AnimatorStateInfo& info) {
        if (_last <= at && at < info.normalizedTime) ++s_plays.back().fired;
        _last = info.normalizedTime;
    }
    float _last = 0;
};

/// Writes down what happens to a state.
struct Diary final : StateBehaviour {
    static void Describe(Fields& fields) { fields.Add<&Diary::mark, &Diary::next, &Diary::ends>(); }
    std::string mark;
    std::string next;  // goes there at once
    bool ends = false;
    inline static std::string s_text;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo&) override {
        // In the text "+" is an entry, the bare mark an update and "-" an exit.
        s_text += mark + '+';
        if (!next.empty()) animator.CrossFade(Animator::Hash(next), 0.05f);
        if (ends) Destroy(&animator.object());
    }
    void OnStateUpdate(Animator&, const AnimatorStateInfo&) override { s_text += mark; }
    void OnStateExit(Animator&, const AnimatorStateInfo&) override { s_text += mark + '-'; }
    // Without the mark, since only the number counts: one x for each behaviour of the controller,
    // whether its state plays or not.
    void OnDisabled(Animator&) override { s_text += 'x'; }
};

struct AnimatorTest : testing::Test {
    AnimatorTest() {
        StateBehaviourType::Add<Signal>("Signal");
        StateBehaviourType::Add<Diary>("Diary");
        Signal::s_plays.clear();
        Diary::s_text.clear();
    }
    // Empties the diary, so that each check sees only what came since the last.
    std::string TakeText() { return std::exchange(Diary::s_text, ""); }
    TestEngine engine;
};

constexpr int kIdle = Animator::Hash("Idle");
constexpr int kAttack = Animator::Hash("Attack");

// Idle comes first, so the animator begins there. There are no transitions: every change comes
// from a test or from Choice. Five behaviours in all make five x when the animator is disabled.
const char* const kFighter = R"({ "states": {
    "Idle": { "length": 2, "loop": true, "behaviours": [{ "type": "Diary", "mark": "i" }] },
    "Attack": { "length": 0.5, "behaviours": [{ "type": "Diary", "mark": "a" }] },
    "Choice": { "behaviours": [{ "type": "Diary", "mark": "c", "next": "Attack" }] },
    "End": { "behaviours": [{ "type": "Diary", "mark": "e", "ends": true }, { "type": "Diary", "mark": "f" }] }
}})";

}  // namespace

TEST_F(AnimatorTest, SignalsComeOnceInEachPlayThatReachesThemAtAnyFrameRate) {
    // Start of the transition, fade and end are all parts of the state's length: 0.3 + 0.04 = 0.34
    // stays short of the signal at 0.35, 0.3 + 0.06 = 0.36 passes it.
    for (const float rate : {10.f, 30.f, 60.f, 144.f})
        for (const auto& [leaves, fade, end] : {std::tuple{0.3f, 0.04f, 0.34f},
                                                {0.3f, 0.06f, 0.36f},
                                                {0.34f, 0.f, 0.34f},
                                                {0.36f, 0.f, 0.36f},
                                                {1.f, 0.25f, 1.25f}}) {
            SCOPED_TRACE(fmt::format("{} frames a second, ends at {}", rate, end));
            Signal::s_plays.clear();
            Animator* animator = MakeAnimator(fmt::format(R"({{
                "states": {{ "Attack": {{ "length": 0.7, "behaviours": [{{ "type": "Signal" }}] }}, "Idle": {{}} }},
                "transitions": [ {{ "from": "Attack", "to": "Idle", "after": {}, "fade": {} }} ] }})",
                                                          leaves, fade));
            // Two seconds with every third frame halted leave about 1.3 seconds of movement; the
            // longest case needs 1.25 * 0.7 = 0.875.
            for (int frame = 0; frame < 2 * rate; ++frame) {
                animator->speed = frame % 3 == 1 ? 0 : 1;  // stunned again and again
                engine.Frames(1, 1 / rate);
            }
            ASSERT_EQ(Signal::s_plays.size(), 1u);
            // A frame at 10 a second is 0.143 of the state, so the end has to be met exactly and
            // not at the next frame.
            EXPECT_NEAR(Signal::s_plays[0].end, end, 1e-4f);
            EXPECT_EQ(Signal::s_plays[0].fired, end > 0.35f);
            Destroy(&animator->object());
        }
}

TEST_F(AnimatorTest, AStateThatEntersItselfEndsOnePlayAndBeginsAnother) {
    for (const float rate : {10.f, 30.f, 60.f, 144.f}) {
        SCOPED_TRACE(rate);
        Signal::s_plays.clear();
        Animator* animator = MakeAnimator(R"({ "states": { "Attack": { "behaviours": [{ "type": "Signal" }] } } })");
        Random random(5);
        for (int play = 0; play < 40; ++play) {
            // The state lasts 1 second, so plays of up to about 0.7 seconds end on both sides of
            // 0.35.
            engine.Frames(random.Between(1, int(0.7f * rate)), 1 / rate);
            // The explicit 0 is needed: without a time, a fade to the state that already plays
            // lets it play on.
            animator->CrossFade(kAttack, random.Range(0, 0.3f), 0);
        }
        engine.Frames(2);
        ASSERT_EQ(Signal::s_plays.size(), 41u);
        // 40 restarts make 41 plays; the last still runs and has no end to compare.
        Signal::s_plays.pop_back();
        int fired = 0;
        for (const Signal::Play& play : Signal::s_plays) {
            EXPECT_EQ(play.fired, play.end > 0.35f) << play.end;
            fired += play.fired;
        }
        EXPECT_TRUE(fired > 5 && fired < 35) << "both kinds occurred: " << fired;
        // Attack still plays and would go on counting into the next round's list.
        Destroy(&animator->object());
    }
}

TEST_F(AnimatorTest, RequestsWaitForTheAnimatorsPartOfTheFrame) {
    Animator* animator = MakeAnimator(kFighter);
    EXPECT_EQ(TakeText(), "");
    engine.Frames(1);
    EXPECT_EQ(TakeText(), "i+");

    animator->CrossFade(kIdle, 0.1f);
    EXPECT_FALSE(animator->IsInTransition()) << "it plays on";
    animator->CrossFade(Animator::Hash("Choice"), 0.1f);
    animator->CrossFade(kAttack, 0.1f);
    // A name without a state is ignored and does not cancel the request before it.
    animator->CrossFade(Animator::Hash("Nowhere"), 0.1f);
    EXPECT_TRUE(animator->IsInTransition());
    EXPECT_EQ(animator->GetNextStateInfo().fullPathHash, kAttack) << "the last one wins";
    EXPECT_EQ(animator->GetCurrentStateInfo().fullPathHash, kIdle);
    EXPECT_EQ(TakeText(), "");

    // In the first frame Idle updates and Attack is entered, in the second both update. An entry
    // takes the place of the update in its frame.
    engine.Frames(2);
    EXPECT_EQ(TakeText(), "ia+ia") << "the old state goes on while it fades";
    engine.Run(0.2f);  // a tenth of Idle's two seconds
    EXPECT_EQ(animator->GetCurrentStateInfo().fullPathHash, kAttack);
    EXPECT_FALSE(animator->IsInTransition());
    EXPECT_NE(TakeText().find("iai-a"), std::string::npos);

    animator->CrossFade(kAttack, 0.1f, 0);
    engine.Frames(1);
    EXPECT_EQ(TakeText(), "aa-a+") << "an explicit time starts it over";
    EXPECT_EQ(animator->GetNextStateInfo().normalizedTime, 0);

    animator->CrossFade(kIdle, -0.2f);
    engine.Frames(1);
    EXPECT_EQ(TakeText(), "aa-i+");
    EXPECT_FALSE(animator->IsInTransition());
}

TEST_F(AnimatorTest, ABrokenOffTransitionEndsTheStateThatWasComing) {
    Animator* animator = MakeAnimator(kFighter);
    engine.Frames(1);
    animator->CrossFade(kAttack, 0.5f);
    engine.Frames(1);
    TakeText();
    animator->CrossFade(kIdle, 0.5f);
    engine.Frames(1);
    // Both states update, then the coming one is left before the old one.
    EXPECT_EQ(TakeText(), "iaa-i-i+")
        << "back into the state that was being left: a new play, so that it is marked again";
    EXPECT_EQ(animator->GetCurrentStateInfo().fullPathHash, kIdle);
}

TEST_F(AnimatorTest, EndedBehavioursHearNothingMoreOfWhatPlays) {
    Animator* animator = MakeAnimator(kFighter);
    engine.Frames(1);
    animator->CrossFade(kAttack, 0.25f);
    engine.Frames(2);
    TakeText();
    animator->EndBehaviours();
    EXPECT_EQ(TakeText(), "i-a-");
    // The fade takes 0.25 of Idle's two seconds, so Attack takes over during this second without
    // writing anything.
    engine.Run(1);
    EXPECT_EQ(TakeText(), "");
    EXPECT_EQ(animator->GetCurrentStateInfo().fullPathHash, kAttack) << "the picture goes on";
    animator->CrossFade(kIdle, 0.1f);
    engine.Frames(2);
    EXPECT_EQ(TakeText(), "i+i");
}

TEST_F(AnimatorTest, AStateMayLeadToTheNextWithinTheFrame) {
    Animator* animator = MakeAnimator(kFighter);
    engine.Frames(1);
    animator->CrossFade(Animator::Hash("Choice"), 0);
    engine.Frames(1);
    // Choice is still fading by 0.05 and so has no exit yet, while Attack is entered in the same
    // frame.
    EXPECT_EQ(TakeText(), "i+ii-c+a+");
    EXPECT_EQ(animator->GetNextStateInfo().fullPathHash, kAttack);
}

TEST_F(AnimatorTest, SwitchedOnAgainItBeginsWithTheFirstState) {
    Animator* animator = MakeAnimator(kFighter);
    engine.Frames(1);
    animator->CrossFade(kAttack, 0.5f);
    engine.Frames(1);
    TakeText();
    animator->object().SetActive(false);
    EXPECT_EQ(TakeText(), "i-a-xxxxx");
    // A request made while the object is switched off is forgotten.
    animator->CrossFade(kAttack, 0.5f);
    animator->object().SetActive(true);
    EXPECT_EQ(animator->GetCurrentStateInfo().fullPathHash, kIdle);
    EXPECT_FALSE(animator->IsInTransition());
    engine.Frames(1);
    EXPECT_EQ(TakeText(), "i+");

    animator->Play(Animator::Hash("End"));
    engine.Frames(2);
    // f has an exit without an entry: e destroys the object before f is entered, but leaving the
    // state reaches both.
    EXPECT_EQ(TakeText(), "ii-e+e-f-xxxxx") << "destroyed by its own state: nothing is entered any more";
}

TEST_F(AnimatorTest, OnlyUnscaledAnimatorsMoveWhileTheGameIsPaused) {
    Animator* scaled = MakeAnimator(kFighter);
    Animator* unscaled = MakeAnimator(kFighter);
    unscaled->unscaledTime = true;
    engine.Frames(1);
    TakeText();
    Time::SetScale(0);
    engine.Frames(30);
    // Two animators over 30 frames would write 60 marks if the halted one updated too.
    EXPECT_EQ(TakeText(), std::string(30, 'i'));
    EXPECT_EQ(scaled->GetCurrentStateInfo().normalizedTime, 0);
    EXPECT_NEAR(unscaled->GetCurrentStateInfo().normalizedTime, 0.25f, 1e-4f);
}

TEST_F(AnimatorTest, ParametersSpeedStatesUpAndOpenTransitions) {
    Animator* animator = MakeAnimator(R"({
        "states": { "Idle": {}, "Attack": { "length": 0.5, "speedParameter": "Haste" }, "Rage": {} },
        "transitions": [ { "from": "Idle", "to": "Attack", "when": ["Strike", "fHpRatio >= 0.5"], "fade": 0 },
                         { "to": "Rage", "when": ["fHpRatio < 0.5"], "fade": 0 },
                         { "from": "Attack", "to": "Idle", "after": 1, "fade": 0 } ] })");
    const auto state = [&] { return animator->GetCurrentStateInfo().fullPathHash; };
    // fHpRatio starts at 0, which would open the way to Rage at once.
    animator->SetFloat(Animator::Hash("fHpRatio"), 1);
    animator->SetFloat(Animator::Hash("Haste"), 2);
    animator->SetFloat(Animator::Hash("unknown"), 2);
    engine.Run(0.1f);
    EXPECT_EQ(state(), kIdle);
    animator->SetTrigger(Animator::Hash("Strike"));
    engine.Frames(1);
    ASSERT_EQ(state(), kAttack);
    // 0.5 seconds at speed 2: the reported length allows for the speed.
    EXPECT_FLOAT_EQ(animator->GetCurrentStateInfo().length, 0.25f);
    // Longer than 0.25 seconds, so "after" 1 leads back to Idle; a trigger still set would start
    // Attack again.
    engine.Run(0.3f);
    EXPECT_EQ(state(), kIdle) << "a trigger counts once";
    animator->SetFloat(Animator::Hash("fHpRatio"), 0.3f);
    engine.Run(0.1f);
    EXPECT_EQ(state(), Animator::Hash("Rage"));
    EXPECT_GT(animator->GetCurrentStateInfo().normalizedTime, 0.05f) << "it does not enter itself again and again";
}

TEST_F(AnimatorTest, AControllerTakesOverWhatItsBaseHas) {
    Animator* animator = MakeAnimator(R"({
        "base": { "states": { "Idle": { "length": 2, "tags": ["calm"], "behaviours": [{ "type": "Diary", "mark": "b" }] },
                              "Attack": {} } },
        "states": { "Idle": { "length": 3, "behaviours": [{ "type": "Diary", "mark": "o" }] }, "Die": {} } })");
    engine.Frames(1);
    EXPECT_EQ(TakeText(), "b+o+") << "its own behaviours come after those of the base";
    EXPECT_TRUE(animator->GetCurrentStateInfo().IsTag("calm"));
    EXPECT_EQ(animator->GetCurrentStateInfo().length, 3);
    EXPECT_TRUE(animator->HasState(kAttack));
    EXPECT_TRUE(animator->HasState(Animator::Hash("Die")));
}

TEST_F(AnimatorTest, ABehaviourTakesThePlaceOfTheOneWithItsId) {
    MakeAnimator(R"({
        "base": { "states": { "Idle": { "behaviours": [{ "type": "Diary", "id": "roar", "mark": "b" },
                                                       { "type": "Diary", "mark": "c" }] } } },
        "states": { "Idle": { "behaviours": [{ "type": "Diary", "mark": "o" },
                                             { "type": "Diary", "id": "roar", "mark": "r" }] } } })");
    engine.Frames(1);
    // roar stands first although the file gives it second: the id finds the place, not the
    // position in the list.
    EXPECT_EQ(TakeText(), "r+c+o+");
}
