// Writes every sound of the game as a WAV file, to be measured and to be heard outside of it.
//
//     build/release/sound_sheet FOLDER [NAME]...   for example: sound_sheet sounds music/Battle battle/Hit
#include <atomic>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_render.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/settings.h"

namespace {

void WriteWave(const std::string& path, const SoundSamples& sound) {
    std::ofstream out(path, std::ios::binary);
    const auto number = [&](auto value) { out.write(reinterpret_cast<const char*>(&value), sizeof(value)); };
    const auto size = static_cast<std::uint32_t>(sound.values.size() * 2);
    const auto channels = static_cast<std::uint16_t>(sound.channels);
    out << "RIFF", number(size + 36), out << "WAVEfmt ", number(std::uint32_t(16)), number(std::uint16_t(1));
    number(channels), number(std::uint32_t(sound.rate)), number(std::uint32_t(sound.rate * channels * 2));
    number(std::uint16_t(channels * 2)), number(std::uint16_t(16)), out << "data", number(size);
    out.write(reinterpret_cast<const char*>(sound.values.data()), size);
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) return std::puts("sound_sheet FOLDER [NAME]..."), 1;
    Settings::OpenInMemory();
    Content::Open({Content::FindInstalled(), "", ""});
    std::vector<Asset<SoundClip>> clips;
    for (const auto& [file, entry] : Content::catalog().entries()) {
        if (entry.folder != SoundClip::kFolder || entry.address.starts_with("instruments/")) continue;
        bool wanted = count == 2;
        for (int k = 2; k < count; ++k) wanted |= entry.address == arguments[k];
        if (wanted) clips.push_back(LoadNow<SoundClip>(entry.address));
    }
    std::atomic<std::size_t> next = 0;
    std::vector<std::jthread> makers;
    for (unsigned k = 0; k < std::thread::hardware_concurrency(); ++k)
        makers.emplace_back([&] {
            for (std::size_t at; (at = next++) < clips.size();) {
                const std::filesystem::path path = std::filesystem::path(arguments[1]) / (clips[at]->name + ".wav");
                std::filesystem::create_directories(path.parent_path());
                WriteWave(path, RenderSound(clips[at]->recipe));
            }
        });
}
