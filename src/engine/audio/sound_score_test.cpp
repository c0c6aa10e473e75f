/*
 * Checks the way from note signs to timed notes, and that impossible times in a clip are reported.
 * The first tests call NoteHertz and ReadScore on values made in memory; the last writes each
 * recipe as a content file and loads it.
 */
#include "engine/audio/sound_score.h"

#include "engine/audio/sound_clip.h"
#include "engine/content/content_testing.h"
#include "engine/content/load.h"

TEST(SoundScore, NotesHaveTheirPitch) {
    EXPECT_NEAR(NoteHertz("A4"), 440, 0.01f);
    EXPECT_NEAR(NoteHertz("C4"), 261.63f, 0.01f);
    EXPECT_FLOAT_EQ(NoteHertz("F#3"), NoteHertz("Gb3"));
    for (const char* wrong : {"", "H4", "A", "A#", "A44", "a4"}) EXPECT_EQ(NoteHertz(wrong), 0) << wrong;
}

TEST(SoundScore, SignsBecomeNotesInTime) {
    SoundRecipe recipe;
    // One beat a second, so that beats and steps of 1 can be read as seconds below.
    recipe.tempo = 60;
    recipe.voices["harp"].instrument = std::make_shared<SoundInstrument>();
    recipe.voices["harp"].step = 1;
    recipe.parts["A"] = {4, {{"harp", "A4 - . C4+E4!"}}};
    // Two signs for four steps are played twice, at 4 and 6 seconds; with the three notes of "A"
    // that makes five.
    recipe.parts["B"] = {4, {{"harp", "A4 | ."}}};
    recipe.song = {"A", "B"};
    std::vector<std::string> errors;
    const std::vector<ScoreNote> notes = ReadScore(recipe, errors);
    EXPECT_TRUE(errors.empty());
    ASSERT_EQ(notes.size(), 5u);
    EXPECT_EQ(notes[0].held, 2);
    EXPECT_EQ(notes[1].at, 3);
    EXPECT_GT(notes[2].gain, notes[0].gain);
    EXPECT_EQ(notes[4].at, 6) << "short notes are repeated until the part is full";

    recipe.parts["A"].notes["harp"] = "A4 X9";
    recipe.parts["A"].notes["flute"] = "A4";
    recipe.song.push_back("C");
    // ReadScore adds to `errors` and does not empty it; the count holds because the first reading
    // left none.
    ReadScore(recipe, errors);
    EXPECT_EQ(errors.size(), 4u) << "X9 twice, the voice and the part";
}

TEST(SoundScore, TimesThatNoSoundHasAreRefused) {
    // A part of 400 beats at tempo 60 is allowed by itself, but played twice it lasts 800 seconds,
    // more than the whole may.
    const std::pair<const char*, const char*> kCases[] = {
        {R"({ "layers": [{ "at": -1 }] })", "each time of a layer lies between 0 and 60"},
        {R"({ "layers": [{ "decay": 1e9 }] })", "each time of a layer lies between 0 and 60"},
        {R"({ "tempo": 0 })", "tempo lies between 10 and 1000"},
        {R"({ "voices": { "harp": { "step": 0 } } })", "voices.harp.step lies between 0.01 and 1000"},
        {R"({ "parts": { "A": { "beats": 1e9 } } })", "parts.A.beats lies between 0 and 1000"},
        {R"({ "tempo": 60, "parts": { "A": { "beats": 400 } }, "song": ["A", "A"] })",
         "the length of the whole lies between 0 and 600"},
        {R"({ "layers": [{}], "room": [100000, 1] })", "the length of the whole lies between 0 and 600"},
    };
    for (const auto& [recipe, line] : kCases) {
        TestContent engine;
        engine.Write("installed/folders.json", R"({ "assets": ["sounds"] })");
        engine.Write("installed/sounds/Bell.json", recipe);
        engine.Open();
        // A refused value is reported, yet the clip still loads.
        EXPECT_TRUE(LoadNow<SoundClip>("Bell"));
        // The whole list is compared, so a second complaint about the same file would fail, too.
        EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{std::string("content/sounds/Bell.json: ") + line});
    }
}
