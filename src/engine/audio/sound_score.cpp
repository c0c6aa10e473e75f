/*
 * Turns the text of a score into notes with a pitch, a time and a force. ReadScore goes through
 * the song part by part, splits the text of each voice into signs and repeats them until the part
 * is full. Mistakes are collected while reading goes on, so one bad sign does not silence the
 * rest. The notes come voice by voice and not sorted by time, and they point into the voices of
 * the recipe, which must outlive them.
 */
#include "engine/audio/sound_score.h"

#include <cmath>
#include <sstream>

#include "engine/audio/sound_recipe.h"

namespace {

constexpr float kLoud = 1.35f, kSoft = 0.6f;

// A "|" only helps the eye and takes no step.
std::vector<std::string> Signs(const std::string& text) {
    std::vector<std::string> signs;
    std::istringstream in(text);
    for (std::string sign; in >> sign;)
        if (sign != "|") signs.push_back(sign);
    return signs;
}

// How far the notes of a sign are held: its own step and each "-" behind it.
int StepsHeld(const std::vector<std::string>& signs, size_t sign, int stepsLeft) {
    // The text is read in a circle, as it is when played: in "- A4" the note also holds the "-" at
    // the front. `stepsLeft` keeps it from reaching past the end of the part.
    int steps = 1;
    while (steps < stepsLeft && signs[(sign + steps) % signs.size()] == "-") ++steps;
    return steps;
}

}  // namespace

float NoteHertz(const std::string& name) {
    constexpr int kSteps[] = {9, 11, 0, 2, 4, 5, 7};  // A to G, from C
    if (name.size() < 2 || name[0] < 'A' || name[0] > 'G') return 0;
    int note = kSteps[name[0] - 'A'];
    size_t at = 1;
    if (name[at] == '#') ++note, ++at;
    if (name[at] == 'b') --note, ++at;
    if (at + 1 != name.size() || name[at] < '0' || name[at] > '8') return 0;
    note += 12 * (name[at] - '0');
    // A4 is 9 + 4 * 12 = 57 and gives 440; C4 is 48, nine semitones lower, and gives 261.63.
    return 440 * std::exp2((note - 57) / 12.f);
}

std::vector<ScoreNote> ReadScore(const SoundRecipe& recipe, std::vector<std::string>& errors) {
    std::vector<ScoreNote> notes;
    const float beat = 60 / recipe.tempo;
    float begin = 0;
    for (const std::string& name : recipe.song) {
        const auto part = recipe.parts.find(name);
        if (part == recipe.parts.end()) {
            errors.push_back("song: there is no part \"" + name + "\"");
            // An unknown part takes no time: the next one begins where it would have.
            continue;
        }
        for (const auto& [voiceName, text] : part->second.notes) {
            const auto voice = recipe.voices.find(voiceName);
            const std::vector<std::string> signs = Signs(text);
            if (voice == recipe.voices.end() || !voice->second.instrument || signs.empty()) {
                errors.push_back("parts." + name + ": \"" + voiceName +
                                 "\" needs a voice with an instrument, and notes");
                continue;
            }
            const float step = voice->second.step * beat;
            const int steps = static_cast<int>(std::lround(part->second.beats / voice->second.step));
            // This is only reported, and the notes are still made: three signs in four steps play
            // the first one twice.
            if (steps % static_cast<int>(signs.size()) != 0)
                errors.push_back("parts." + name + "." + voiceName + ": " + std::to_string(signs.size()) +
                                 " signs do not fill " + std::to_string(steps) + " steps evenly");
            for (int k = 0; k < steps; ++k) {
                std::string sign = signs[k % signs.size()];
                if (sign == "." || sign == "-") continue;
                float gain = voice->second.gain;
                // The mark stands at the end of the sign and counts for the whole chord, so
                // "C4+E4!" makes both tones louder.
                if (sign.back() == '!' || sign.back() == '?') {
                    gain *= sign.back() == '!' ? kLoud : kSoft;
                    sign.pop_back();
                }
                const float held = step * StepsHeld(signs, k % signs.size(), steps - k);
                std::istringstream chord(sign);
                for (std::string tone; std::getline(chord, tone, '+');) {
                    const float hertz = tone == "x" ? kStroke : NoteHertz(tone);
                    if (hertz > 0)
                        notes.push_back({&voice->second, hertz, begin + k * step, held, gain});
                    else
                        errors.push_back("parts." + name + "." + voiceName + ": \"" + tone + "\" is no note");
                }
            }
        }
        // Counted by the beats of the part and not by the steps of a voice, so that all voices
        // meet again at the next part.
        begin += part->second.beats * beat;
    }
    return notes;
}
