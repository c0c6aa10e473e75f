/*
 * Measures the rendered samples themselves. One test walks the content catalog, renders each sound
 * clip outside the instruments and checks its length, level, balance and ends. The other lays a
 * plucked string over itself, shifted by about twenty periods. Both go through RenderSound, so its
 * levelling, bending and fading are part of what is measured.
 */
#include "engine/audio/sound_render.h"

#include "engine/audio/sound_buffer.h"
#include "engine/audio/sound_clip.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/engine_testing.h"

// What a player would notice of a bad recipe: silence, distortion, a click at the end or where a loop begins anew.
TEST(SoundRender, EverySoundOfTheGameIsClean) {
    TestEngine engine;
    Content::Open({Content::FindInstalled(), "", ""});
    int sounds = 0;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != SoundClip::kFolder || entry.address.starts_with("instruments/")) continue;
        const Asset<SoundClip> clip = LoadNow<SoundClip>(entry.address);
        ASSERT_TRUE(clip) << file;
        const SoundSamples samples = RenderSound(clip->recipe);
        const auto& values = samples.values;
        const int channels = samples.channels;
        // Values are divided by channels to count moments; cutting to whole samples may cost one,
        // hence the tolerance.
        ASSERT_NEAR(values.size() / channels, clip->length() * samples.rate, 2) << file;
        ++sounds;

        int peak = 0, step = 0;
        double sum = 0;
        for (size_t k = 0; k < values.size(); ++k) {
            sum += values[k];
            peak = std::max(peak, std::abs(int(values[k])));
            // Neighbours in time are `channels` apart; in stereo the value just before belongs to
            // the other side.
            if (k >= size_t(channels)) step = std::max(step, std::abs(values[k] - values[k - channels]));
        }
        EXPECT_GT(peak, 3000) << file << " is hardly to be heard";
        EXPECT_LT(peak, 32000) << file << " is cut off";
        EXPECT_NEAR(sum / double(values.size()), 0, 20) << file << " pushes loudspeakers to one side";
        const int last = values[values.size() - channels];
        // The jump from the last moment to the first may be as large as the largest one inside the
        // sound, but no larger.
        if (clip->recipe.loop)
            EXPECT_LE(std::abs(values[0] - last), step) << file << " clicks where it begins anew";
        else
            EXPECT_LT(std::abs(last), 100) << file << " clicks at its end";
    }
    EXPECT_GT(sounds, 18);
}

TEST(SoundRender, StringsAreInTune) {
    for (const float hertz : {110.f, 440.f, 1318.5f}) {
        SoundRecipe recipe;
        recipe.layers.emplace_back();
        recipe.layers[0].wave = eSoundWave::Pluck;
        recipe.layers[0].pitch.keys = {Vec2(0, hertz)};
        recipe.layers[0].decay = 1;
        const std::vector<std::int16_t> values = RenderSound(recipe).values;
        // After twenty periods the wave looks the same again, and more so than a little earlier or later.
        const auto likeness = [&](float periods) {
            // 0.15 of 20 periods is 0.75 %, or about 13 cents, so a string clearly out of tune
            // fits better at one of the neighbours.
            const auto shift = std::lround(periods * kSoundRate / hertz);
            double sum = 0;
            for (int k = 4000; k < 12000; ++k) sum += double(values[k]) * values[k + shift];
            return sum;
        };
        EXPECT_GT(likeness(20), likeness(19.85f)) << hertz;
        EXPECT_GT(likeness(20), likeness(20.15f)) << hertz;
    }
}
