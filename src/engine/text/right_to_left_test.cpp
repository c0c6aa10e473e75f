/*
 * Compares whole strings that come out of ConvertRTL. A table holds right-to-left inputs with the
 * drawing order expected of them, and a second test holds texts without such letters. The table is
 * compared after the direction marks are stripped, the second test without stripping, so a mark
 * added to a plain text would fail there.
 */
#include "engine/text/right_to_left.h"

#include <gtest/gtest.h>

namespace {

// The marks around each line cannot be seen in a failure message.
std::string WithoutMarks(std::string text) {
    // Each mark takes three bytes in UTF-8, hence the fixed 3. The search starts again after each
    // erase until none is left.
    for (const char* mark : {"\u202D", "\u202C"})
        for (size_t at = text.find(mark); at != std::string::npos; at = text.find(mark)) text.erase(at, 3);
    return text;
}

}  // namespace

TEST(ConvertRTL, PutsLettersIntoDrawingOrder) {
    const struct {
        const char *what, *text, *converted;
    } cases[] = {
        {"letters turn round", "אבג", "גבא"},
        {"numbers stay readable", "אב 125 ג", "ג 125 בא"},
        {"foreign words stay readable", "אב Lamp ג", "ג Lamp בא"},
        {"brackets are mirrored", "(אב)", "(בא)"},
        {"places stay whole", "אב {0:0.#} ג {1}", "{1} ג {0:0.#} בא"},
        {"a place keeps its sign", "אב {0}%", "{0}% בא"},
        {"tags surround the same letters", "א<color=#FF0000>ב<b>ג</b></color>ד", "ד<color=#FF0000><b>ג</b>ב</color>א"},
        {"a tag with a place in it", "<color=#{0}>אב</color>", "<color=#{0}>בא</color>"},
        {"each line for itself", "אב\nLamp\nגד", "בא\nLamp\nדג"},
        {"a tag over two lines", "<b>אב\nגד</b>", "<b>בא</b>\n<b>דג</b>"},
        {"Arabic letters join", "بيت", "\uFE96\uFEF4\uFE91"},
        {"lam and alef become one", "لا", "\uFEFB"},
    };
    for (const auto& [what, text, converted] : cases) EXPECT_EQ(WithoutMarks(ConvertRTL(text)), converted) << what;
}

TEST(ConvertRTL, LeavesOtherTextsAlone) {
    for (const char* text : {"", "Lamp <b>{0}</b>\n", "{0}/{1}", "한국어"}) EXPECT_EQ(ConvertRTL(text), text);
}
