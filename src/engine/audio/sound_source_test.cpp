/*
 * Checks sources, mixer and device with short clips made in memory. Most tests move time on frame
 * by frame and then look at what a source or the mixer answers, since a source does its work in
 * OnLateUpdate. Only the last one opens the device itself and asks it for voices directly.
 */
#include "engine/audio/sound_source.h"

#include <cmath>
#include <cstdlib>
#include <thread>

#include "engine/audio/sound_mixer.h"
#include "engine/audio/sound_recording_testing.h"
#include "engine/core/engine_testing.h"

namespace {

// The attack is set to 0 so that it adds nothing to the length given by the decay.
Asset<SoundClip> ClipOf(float seconds) {
    auto clip = std::make_shared<SoundClip>();
    clip->recipe.layers.emplace_back();
    clip->recipe.layers[0].attack = 0;
    clip->recipe.layers[0].decay = seconds;
    return clip;
}

}  // namespace

TEST(SoundSource, PlaysOnceThrough) {
    TestEngine engine;
    SoundSource* source = SceneObject::Create("Sound")->Add<SoundSource>();
    EXPECT_FALSE(source->playing()) << "there is no clip yet";
    source->clip = ClipOf(0.5f);
    source->pitch = 0.5f;
    source->Play();
    Time::SetScale(0);  // sounds go on while the game rests
    // At half the pitch the clock of the source runs half as fast, so half a second of sound lasts
    // a whole one: it still plays at 0.9 and is over at 1.1.
    engine.Run(0.9f);
    EXPECT_TRUE(source->playing());
    engine.Run(0.2f);
    EXPECT_FALSE(source->playing());

    source->loop = true;
    source->object().SetActive(false);
    source->object().SetActive(true);
    // Long enough for three rounds at this pitch; without `loop` it would have stopped after the
    // first.
    engine.Run(3);
    EXPECT_TRUE(source->playing()) << "switching on plays from the beginning";
    source->SetEnabled(false);
    EXPECT_FALSE(source->playing());
}

TEST(SoundMixer, FadesAndLevelsLeaveEachOtherAlone) {
    TestEngine engine;
    const MixerSnapshot out{{{"music", 0.f}}}, in{{{"music", 1.f}}};
    out.MoveTo(1);
    Time::SetScale(0);  // fades take real time
    engine.Run(0.5f);
    // Halfway through the fade the gain is a quarter and not a half.
    EXPECT_NEAR(SoundMixer::GainOf("music"), 0.25f, 0.02f);
    // -6.02 dB is a factor of one half, which multiplies the 0.25 of the fade.
    SoundMixer::SetLevel("music", -6.02f);
    EXPECT_NEAR(SoundMixer::GainOf("music"), 0.125f, 0.01f);
    EXPECT_EQ(SoundMixer::GainOf("effects"), 1);
    engine.Run(0.6f);
    EXPECT_EQ(SoundMixer::GainOf("music"), 0);
    in.MoveTo(0);
    // The fade is back at 1 without a frame in between, and the level set before still halves it.
    EXPECT_NEAR(SoundMixer::GainOf("music"), 0.5f, 0.001f);
    SoundMixer::SetLevel("music", SoundMixer::kSilent);
    EXPECT_EQ(SoundMixer::GainOf("music"), 0);
}

TEST(SoundMixer, MusicStepsBackBehindWhatMatters) {
    TestEngine engine;
    SoundSource* warning = SceneObject::Create("Warning")->Add<SoundSource>();
    auto clip = std::make_shared<SoundClip>(*ClipOf(0.5f));
    clip->recipe.hush = 0.6f;
    warning->clip = clip;
    warning->Play();
    // No music plays here, so the test asks once a frame in its place, as a source of the music
    // group does in ShareLeft.
    const auto run = [&](float seconds) {
        for (float time = 0; time < seconds; time += Time::kStep) {
            engine.Frames(1);
            SoundMixer::Hushed(false);
        }
    };
    run(0.3f);
    EXPECT_NEAR(SoundMixer::Hushed(false), 0.4f, 0.01f);
    run(1);
    EXPECT_NEAR(SoundMixer::Hushed(false), 1, 0.01f) << "it comes back when the warning is over";

    clip->recipe.hush = 1;
    warning->loop = true;
    // The time of the source starts at -1 and is still below 0 after 0.3 seconds. OnLateUpdate
    // hushes before it looks at that, so the music is gone by then.
    warning->delay = 1;
    warning->Play();
    run(0.3f);
    EXPECT_TRUE(warning->playing());
    EXPECT_NEAR(SoundMixer::Hushed(false), 0, 0.01f) << "also while it waits for its moment";
    EXPECT_NEAR(SoundMixer::Hushed(true), 1, 0.01f) << "what takes the place of the music is heard itself";
}

TEST(SoundMixer, AHailOfHitsIsHardlyLouderThanAFewAndLeavesWarningsAudible) {
    TestEngine engine;
    const auto loudness = [&](int hits) {
        float sum = 0;
        // The sum starts anew each frame, so what counts is the second one, which follows a frame
        // with the same crowd.
        for (int frame = 0; frame < 2; ++frame) {
            engine.Frames(1);
            sum = 0;
            // Sounds that differ add up by their power and not by their height, so three at full
            // gain make 3.
            for (int i = 0; i < hits; ++i) sum += std::pow(SoundMixer::JoinCrowd(), 2.f);  // they differ
        }
        return sum;
    };
    engine.Run(1);
    EXPECT_NEAR(loudness(3), 3, 0.1f) << "a few are as loud as ever";
    // At full gain forty would make 40; here they must stay below 7.5.
    EXPECT_LT(loudness(40), 2.5f * loudness(3));
    for (int frame = 0; frame < 20; ++frame) {
        SoundMixer::Hush(0.6f);
        loudness(3);
    }
    SoundMixer::Hush(0.6f);
    EXPECT_LT(loudness(3), 1.3f);
}

TEST(SoundSource, WhoIsSilentTakesNothingFromOthers) {
    TestEngine engine;
    SoundRecording recording;
    const auto clip = std::make_shared<SoundClip>(*ClipOf(0.5f));
    // A clip that varies and hushes nothing is one that joins the crowd.
    clip->recipe.vary = 1;
    for (int i = 0; i < 100; ++i) {
        SoundSource* source = SceneObject::Create("Hit")->Add<SoundSource>();
        source->clip = clip;
        // For the 99 silent ones State gives 0 before it asks ShareLeft, so they do not join the
        // crowd, and OnLateUpdate starts no voice for them.
        source->volume = i < 99 ? 0 : 1;
        source->Play();
    }
    engine.Frames(3);
    ASSERT_EQ(recording.begun.size(), 1u);
    EXPECT_EQ(SoundMixer::JoinCrowd(), 1) << "the crowd that makes each softer is what is heard";
}

// The driver that plays into nothing stands in for loudspeakers.
TEST(SoundDevice, PlaysAndGivesItsVoicesBack) {
    ::setenv("ALSOFT_DRIVERS", "null", 1);
    TestEngine engine;
    SoundDevice::Open();
    const Asset<SoundClip> clip = ClipOf(0.05f);
    // The answer may be NotYet at first, so this asks again until it is final.
    const auto start = [&](int& voice) {
        SoundDevice::eStart started;
        while ((started = SoundDevice::Start(clip, {}, voice)) == SoundDevice::eStart::NotYet)
            std::this_thread::yield();
        return started;
    };
    std::vector<int> voices;
    // Start writes the number of the new voice into `voice`; the loop ends with the first one that
    // does not play.
    for (int voice = 0; start(voice) == SoundDevice::eStart::Playing;) voices.push_back(voice);
    EXPECT_GE(voices.size(), 32u);
    for (const int voice : voices) SoundDevice::Stop(voice);
    int voice = 0;
    EXPECT_EQ(start(voice), SoundDevice::eStart::Playing);
    SoundDevice::Close();
    // The answer must be final here, too: NotYet would keep `start` waiting for ever.
    EXPECT_EQ(start(voice), SoundDevice::eStart::Silent);
}
