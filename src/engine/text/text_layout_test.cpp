/*
 * Checks layouts made with real fonts, from fallback and wrapping through shrinking, cutting and
 * the cursor to a full atlas. Many expectations compare one layout with another, or with a share
 * of the full width, and so do not depend on exact glyph widths. The atlas is one shared instance,
 * which the last test fills up and then renews.
 */
#include "engine/text/text_layout.h"

#include <gtest/gtest.h>

#include "engine/text/font.h"
#include "engine/text/right_to_left.h"
#include "engine/text/shaped_text.h"

namespace {

TextStyle StyleOf(const char* family, float size = 24) {
    TextStyle style;
    style.font = &Font::Find(family);
    style.size = size;
    return style;
}

// Text and box may be set in either order, since wrapping waits for the first getter. A height of
// 0 sets no limit.
TextLayout Lay(std::string_view text, const TextStyle& style, float width, float height = 0) {
    TextLayout layout;
    layout.SetText(text, style);
    layout.SetBox(width, height);
    return layout;
}

}  // namespace

TEST(TextLayout, EveryScriptOfTheGameHasItsLetters) {
    // Each under a font that lacks it, as in a list of languages.
    for (const char* text :
         {"Grüße Żółć Việt", "Ελλάδα", "Україна", "العربية", "עברית", "ภาษาไทย", "한국어", "日本語", "中文"}) {
        const ShapedText shaped = ShapedText::Make(text, true, Font::Find("Noto Serif"), 24, true, false);
        // Letters without a face give no glyphs at all, and the loop below would then pass without
        // checking anything.
        ASSERT_FALSE(shaped.glyphs.empty());
        // Glyph 0 is what a font shows for a letter that it lacks, so finding it means that the
        // fallback failed.
        for (const ShapedGlyph& glyph : shaped.glyphs) EXPECT_NE(glyph.glyph, 0u) << text;
    }
}

TEST(TextLayout, WrapsIntoTheWidth) {
    const TextStyle style = StyleOf("Noto Sans");
    TextLayout layout = Lay("The lamp on the pier burns twice as long\nand warms", style, 200);
    EXPECT_EQ(layout.lineCount(), 4);
    EXPECT_LE(layout.size().x, 200);
    // Four lines of 24 * 1.3 = 31.2 each, 124.8 in all.
    EXPECT_FLOAT_EQ(layout.size().y, 4 * 24 * 1.3f);

    const glm::vec2 wanted = layout.Measure(0);
    // The measured width is that of the wider paragraph, so only the line feed still breaks the
    // text.
    EXPECT_EQ(Lay("The lamp on the pier burns twice as long\nand warms", style, wanted.x).lineCount(), 2)
        << "a box of the measured width holds the text";
}

TEST(TextLayout, NoLastWordStandsAlone) {
    constexpr const char* kText = "Rivets on one foe. At half its HP they pin it down.";
    TextStyle style = StyleOf("Noto Sans");
    const float full = Lay(kText, style, 0).size().x;
    for (const eTextAlign align : {eTextAlign::Left, eTextAlign::Center}) {
        style.align = align;
        // Five percent too narrow, so filling lines greedily would leave a short rest on the
        // second. Balanced, each line takes about half, which is why 0.6 is the limit. Left
        // alignment gets there through its short last line, centring in any case.
        TextLayout layout = Lay(kText, style, full * 0.95f);
        EXPECT_EQ(layout.lineCount(), 2);
        EXPECT_LT(layout.size().x, full * 0.6f);
        EXPECT_EQ(Lay(kText, style, layout.size().x).lineCount(), 2) << "a box of the measured width holds the text";
    }
}

TEST(TextLayout, TextInDrawingOrderLooksLikeTheSameTextAsWritten) {
    const TextStyle style = StyleOf("Noto Sans Hebrew");
    for (const auto& [width, text] : {std::pair(0.f, "ברוכים הבאים לקסטרנד הוסיפו 120 זהב לפנס"),
                                      {150.f, "ברוכים הבאים לקסטרנד הוסיפו 120 זהב לפנס"},
                                      {260.f, "ברוכים הבאים לקסטרנד הוסיפו 120 זהב לפנס"},
                                      {120.f, "ברוכים The Long Dike Road 12 (הבאים) 5 לפנס"},
                                      {190.f, "ברוכים The Long Dike Road 12 (הבאים) 5 לפנס"}}) {
        // One layout gets the text as written, the other in drawing order. The narrow widths
        // matter most: breaking the drawn order directly would put the end of the sentence on the
        // first line.
        TextLayout asWritten = Lay(text, style, width), inOrder = Lay(ConvertRTL(text), style, width);
        const auto &expected = asWritten.quads(), &quads = inOrder.quads();
        ASSERT_EQ(quads.size(), expected.size()) << width;
        for (size_t k = 0; k < quads.size(); ++k) {
            // Place in the atlas as one number, which tells glyphs apart as long as x stays below
            // 10000.
            EXPECT_EQ(quads[k].atlas.x + quads[k].atlas.y * 10000, expected[k].atlas.x + expected[k].atlas.y * 10000);
            EXPECT_NEAR(quads[k].left, expected[k].left, 0.01f);
            EXPECT_NEAR(quads[k].top, expected[k].top, 0.01f);
        }
    }
}

TEST(TextLayout, ShrinksBeforeItIsCut) {
    TextStyle style = StyleOf("Noto Sans");
    style.wrap = false;
    const float full = Lay("Lighthouse keeper", style, 0).size().x;
    style.smallestSize = 18;

    TextLayout shrunk = Lay("Lighthouse keeper", style, full * 0.8f);
    // 0.8 lies between 18 / 24 = 0.75 and 1, so the search comes within about 0.004 of it.
    EXPECT_NEAR(shrunk.scale(), 0.8f, 0.01f);
    // Seventeen letters, but the space has no quad.
    EXPECT_EQ(shrunk.quads().size(), 16u);

    // Half the width would need a scale of 0.5. Shrinking stops at 0.75 and the rest is cut.
    TextLayout cut = Lay("Lighthouse keeper", style, full * 0.5f);
    EXPECT_NEAR(cut.scale(), 0.75f, 0.001f);
    EXPECT_LT(cut.quads().size(), 16u);
    EXPECT_LE(cut.size().x, full * 0.5f);

    style.wrap = true;
    TextLayout lines = Lay("one two three four five six seven eight nine ten", style, 100, 50);
    // At 0.75 the box counts as 50 / 0.75 = 66.7 high. Two lines need 31.2 + 24 = 55.2, a third
    // would need 86.4.
    EXPECT_EQ(lines.lineCount(), 2);
}

TEST(TextLayout, CursorStandsBehindWhatWasTyped) {
    const TextStyle style = StyleOf("Noto Sans");
    TextLayout layout = Lay("abc", style, 300);
    EXPECT_EQ(layout.CaretAt(0).x, 0);
    // Before the c, that is, the whole width less that of c alone.
    EXPECT_FLOAT_EQ(layout.CaretAt(2).x, layout.Measure(0).x - Lay("c", style, 0).size().x);
    EXPECT_FLOAT_EQ(layout.CaretAt(3).x, layout.size().x);

    TextLayout hebrew = Lay("אב", style, 300);
    // Hebrew begins at the right edge and ends at 0.
    EXPECT_FLOAT_EQ(hebrew.CaretAt(0).x, hebrew.size().x);
    EXPECT_FLOAT_EQ(hebrew.CaretAt(2).x, 0);
}

TEST(TextLayout, SurvivesAFullAtlas) {
    GlyphAtlas& atlas = GlyphAtlas::instance();
    TextLayout layout = Lay("Lamp", StyleOf("Noto Sans"), 0);
    EXPECT_EQ(layout.quads().size(), 4u);
    const auto largeShape = [] {
        DistanceField field;
        field.width = field.height = 1000;
        field.texels.resize(1000 * 1000);
        return field;
    };
    // A new key each time, until the atlas has no room and answers null. The limit of 100 keeps
    // the loop from running for ever if that does not happen.
    int shapes = 0;
    while (atlas.Get(GlyphAtlas::ShapeKey(shapes), largeShape)) ASSERT_LT(++shapes, 100);
    EXPECT_GE(shapes, 6);

    // After this the quads made before are stale, and the same layout has to fetch its glyphs
    // again without a new SetText.
    atlas.NewFrame();
    const TextQuad first = layout.quads()[0];
    EXPECT_EQ(first.atlas.y, 0) << "drawn anew into the emptied atlas";
    // Index of the texel at the left end of the glyph's middle row.
    const int middle = (first.atlas.y + first.atlas.height / 2) * GlyphAtlas::kWidth + first.atlas.x;
    const std::uint8_t* row = atlas.texels() + middle;
    // A high value in that row shows that texels were really written, not just a place handed out.
    EXPECT_GT(*std::max_element(row, row + first.atlas.width), 128);
}
