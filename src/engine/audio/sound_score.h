#pragma once
#include <string>
#include <vector>

struct SoundRecipe;
struct SoundVoice;

/// The pitch of an "x": drums have their own.
constexpr float kStroke = 1;

/// One note of a piece, in seconds from its beginning.
struct ScoreNote {
    const SoundVoice* voice;
    float hertz;
    float at, held, gain;
};

/// Reads the note signs of all parts in the order of the song. What makes no sense is left out and named in `errors`.
std::vector<ScoreNote> ReadScore(const SoundRecipe& recipe, std::vector<std::string>& errors);

/// "C4", "F#3", "Bb5"; 0 when it is no note.
float NoteHertz(const std::string& name);
