/*
 * Checks the way there and back for letters of one to four bytes, and what broken bytes turn into.
 */
#include "data/utf8.h"

#include <gtest/gtest.h>

TEST(Utf8, GoesThereAndBack) {
    const std::string text = "a é 한 😀 \x7F";
    EXPECT_EQ(FromUtf8(text), U"a é 한 😀 \x7F");
    EXPECT_EQ(ToUtf8(FromUtf8(text)), text);
}

TEST(Utf8, BrokenBytesReadAsReplacement) {
    EXPECT_EQ(FromUtf8("a\xC3"), U"a\uFFFD") << "cut off";
    EXPECT_EQ(FromUtf8("\x80z"), U"\uFFFDz") << "continuation without a start";
    EXPECT_EQ(FromUtf8("\xC0\xAF"), U"\uFFFD") << "longer than needed";
    // These bytes are well formed by their bits and give U+D800, which is no letter of its own.
    EXPECT_EQ(FromUtf8("\xED\xA0\x80"), U"\uFFFD") << "half of a pair";
    EXPECT_EQ(FromUtf8("\xFFz"), U"\uFFFDz");
}
