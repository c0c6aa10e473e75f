/*
 * Checks `FindLineBreaks` on short texts in several scripts by writing its answer into the text
 * and comparing the result with the expected one.
 */
#include "engine/text/line_breaks.h"

#include <gtest/gtest.h>

#include "data/utf8.h"

TEST(LineBreaks, FollowTheScript) {
    // A bar stands before each letter that may begin a line. "two-fold" may part after its hyphen,
    // while "-5" stays whole because no letter stands before the sign.
    const struct {
        const char *text, *broken;
    } cases[] = {
        {"one two-fold -5", "one |two-|fold |-5"},
        {"Grüße an alle", "Grüße |an |alle"},
        {"Marrit is level 7. 3 walks", "Marrit |is |level 7. |3 |walks"},
        {"within 3 m, for 5 s. 2 lamps", "within 3 m, |for 5 s. |2 |lamps"},
        {"3\u00A0›\u00A05 s of a fight", "3\u00A0›\u00A05 s |of |a |fight"},
        {"You do 90\u00A0›\u00A0120% more", "You |do |90\u00A0›\u00A0120% |more"},
        {"레벨 7이 되면", "레벨 7이 |되면"},
        {"등불에 기름을", "등불에 |기름을"},
        {"油を足す。「灯」", "油|を|足|す。|「灯」"},
        {"ยินดีต้อนรับ", "ยินดี|ต้อนรับ"},
    };
    for (const auto& [text, broken] : cases) {
        const std::u32string letters = FromUtf8(text);
        const std::vector<bool> breaks = FindLineBreaks(letters);
        std::u32string shown;
        for (size_t k = 0; k < letters.size(); ++k) {
            if (breaks[k]) shown += U'|';
            shown += letters[k];
        }
        EXPECT_EQ(ToUtf8(shown), broken);
    }
}
