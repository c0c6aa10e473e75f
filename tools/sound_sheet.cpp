// Writes every sound of the game as a WAV file, to be measured and to be heard outside of it.
//
//     build/release/sound_sheet FOLDER [NAME]...   for example: sound_sheet sounds music/Battle battle/Hit
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <thread>

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_recording_testing.h"
#include "engine/audio/sound_render.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/settings.h"

// Collects the wanted clips on the main thread first, then lets one worker per hardware thread
// render and write them. The workers share only the finished list and a counter.
int main(int count, char** arguments) {
    if (count < 2) return std::puts("sound_sheet FOLDER [NAME]..."), 1;
    Settings::OpenInMemory();
    Content::Open({Content::FindInstalled(), "", ""});
    std::vector<Asset<SoundClip>> clips;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        // Instruments are skipped even when they are named as arguments.
        if (entry.folder != SoundClip::kFolder || entry.address.starts_with("instruments/")) continue;
        // With the folder alone, count is 2 and everything is taken; otherwise an address has to
        // match a name exactly.
        bool wanted = count == 2;
        for (int k = 2; k < count; ++k) wanted |= entry.address == arguments[k];
        if (wanted) clips.push_back(LoadNow<SoundClip>(entry.address));
    }
    // Each next++ hands out a different index, so no two workers write the same clip.
    std::atomic<std::size_t> next = 0;
    // Declared after clips and next, so it is destroyed first: its threads are joined while both
    // still exist.
    std::vector<std::jthread> makers;
    for (unsigned k = 0; k < std::thread::hardware_concurrency(); ++k)
        makers.emplace_back([&] {
            for (std::size_t at; (at = next++) < clips.size();) {
                const std::filesystem::path path = std::filesystem::path(arguments[1]) / (clips[at]->name + ".wav");
                // A slash in the name leads to a subfolder, which has to exist before the file is
                // written.
                std::filesystem::create_directories(path.parent_path());
                const SoundSamples sound = RenderSound(clips[at]->recipe);
                std::vector<float> samples(sound.values.begin(), sound.values.end());
                // Scales to fractions of 32768: 16384 becomes 0.5.
                for (float& sample : samples) sample /= 32768;
                SoundRecording::WriteWave(path, samples, sound.channels, sound.rate);
            }
        });
}
