#pragma once
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iomanip>
#include <string>
#include <vector>

#include "engine/audio/sound_buffer.h"
#include "engine/audio/sound_clip.h"
#include "engine/audio/sound_device.h"
#include "engine/core/main_loop.h"

/// Hears the game as long as it lives. It has to be there before the scene is: what has once been read finds no other
/// loudspeakers.
class SoundRecording {
public:
    struct Begun {
        double at;  ///< seconds of the recording
        std::string name;
        float gain, pitch;
    };

    SoundRecording() {
        ::setenv("ALSOFT_DRIVERS", "null", 1);  // no sound card is looked for
        SoundDevice::OpenToRecord();
        s_running = this;
        [[maybe_unused]] static const bool s_joined = (MainLoop::Add(eFrameWork::OutOfPicture,
                                                                     [] {
                                                                         if (s_running) s_running->Follow();
                                                                     }),
                                                       true);
    }
    ~SoundRecording() {
        s_running = nullptr;
        SoundDevice::Close();
    }
    SoundRecording(const SoundRecording&) = delete;

    /// Two channels by turns. Loudspeakers cut off what lies above 1.
    std::vector<float> samples;
    std::vector<Begun> begun;

    /// From here on anew.
    void Forget() {
        samples.clear();
        begun.clear();
    }
    double seconds() const { return double(samples.size()) / 2 / kSoundRate; }

    /// A WAV file, and beside it a text that names what begins when.
    void Save(const std::filesystem::path& file) const {
        WriteWave(file, samples, 2, kSoundRate);
        std::ofstream text(std::filesystem::path(file).replace_extension(".txt"));
        text << std::fixed << std::setprecision(2);
        for (const Begun& sound : begun)
            text << std::setw(7) << sound.at << "  " << std::left << std::setw(28) << sound.name << std::right
                 << sound.gain << "  " << sound.pitch << '\n';
    }

    static void WriteWave(const std::filesystem::path& file, const std::vector<float>& samples, int channels,
                          int rate) {
        std::ofstream out(file, std::ios::binary);
        const auto number = [&](auto value) { out.write(reinterpret_cast<const char*>(&value), sizeof value); };
        const auto size = std::uint32_t(samples.size() * sizeof(float));
        constexpr std::uint16_t kFloats = 3;
        out << "RIFF", number(size + 36), out << "WAVEfmt ", number(std::uint32_t(16)), number(kFloats);
        number(std::uint16_t(channels)), number(std::uint32_t(rate));
        number(std::uint32_t(rate * channels * sizeof(float))), number(std::uint16_t(channels * sizeof(float)));
        number(std::uint16_t(8 * sizeof(float))), out << "data", number(size);
        out.write(reinterpret_cast<const char*>(samples.data()), size);
    }

private:
    void Follow() {
        for (const auto& [clip, state] : SoundDevice::TakeBegun())
            begun.push_back({seconds(), clip->name, state.gain, state.pitch});
        _due += Time::unscaledDelta() * kSoundRate;
        const int moments = int(_due);
        _due -= moments;
        SoundDevice::Record(samples, moments);
    }

    double _due = 0;
    inline static SoundRecording* s_running = nullptr;
};
