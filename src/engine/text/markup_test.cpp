/*
 * Checks through `MarkedText::Parse` which letters remain and which marks they carry.
 */
#include "engine/text/markup.h"

#include <gtest/gtest.h>

#include "data/utf8.h"

TEST(Markup, TagsNestAndEnd) {
    const MarkedText text =
        MarkedText::Parse("a<color=#FFD15E>b<b>c<size=16>d</size></b>e</color><i>f</i>", /*markup=*/true);
    EXPECT_EQ(ToUtf8(text.letters), "abcdef");
    // Looks a letter up as a drawer would, through `markOf`, so the order of `marks` does not
    // matter.
    const auto mark = [&](int letter) { return text.marks[text.markOf[letter]]; };
    EXPECT_EQ(mark(0), TextMark{});
    EXPECT_EQ(mark(2), (TextMark{.color = 0xFFD15E, .colored = true, .bold = true}));
    EXPECT_EQ(mark(3), (TextMark{.size = 16, .color = 0xFFD15E, .colored = true, .bold = true}));
    // After "</b>" the color still holds, but bold is gone.
    EXPECT_EQ(mark(4), (TextMark{.color = 0xFFD15E, .colored = true}));
    EXPECT_EQ(mark(5), (TextMark{.italic = true}));
}

TEST(Markup, WhatIsNoTagIsText) {
    for (const char* text : {"a < b > c", "<3", "<name>", "<color>", "<size", "</>"})
        EXPECT_EQ(ToUtf8(MarkedText::Parse(text, true).letters), text);
    EXPECT_EQ(ToUtf8(MarkedText::Parse("<b>x</b>", false).letters), "<b>x</b>");
    // An end without a start and values that cannot be used change nothing, yet their tags vanish.
    EXPECT_EQ(ToUtf8(MarkedText::Parse("</b><color=red>x<size=-1>y", true).letters), "xy");
}
