#include "engine/audio/sound_score.h"

#include <gtest/gtest.h>

#include "engine/audio/sound_recipe.h"

TEST(SoundScore, NotesHaveTheirPitch) {
    EXPECT_NEAR(NoteHertz("A4"), 440, 0.01f);
    EXPECT_NEAR(NoteHertz("C4"), 261.63f, 0.01f);
    EXPECT_FLOAT_EQ(NoteHertz("F#3"), NoteHertz("Gb3"));
    for (const char* wrong : {"", "H4", "A", "A#", "A44", "a4"}) EXPECT_EQ(NoteHertz(wrong), 0) << wrong;
}

TEST(SoundScore, SignsBecomeNotesInTime) {
    SoundRecipe recipe;
    recipe.tempo = 60;
    recipe.voices["harp"].instrument = std::make_shared<SoundInstrument>();
    recipe.voices["harp"].step = 1;
    recipe.parts["A"] = {4, {{"harp", "A4 - . C4+E4!"}}};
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
    ReadScore(recipe, errors);
    EXPECT_EQ(errors.size(), 4u) << "X9 twice, the voice and the part";
}
