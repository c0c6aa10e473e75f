#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/text/markup.h"

class Font;
class FontFace;

struct ShapedGlyph {
    const FontFace* face;
    std::uint32_t glyph;
    std::uint32_t letter;  // the first of the letters that it stands for
    float size, advance, x, y;
};

/// Neighbouring letters in one face, mark and direction. Its glyphs stand in the order in which they are drawn.
struct ShapedRun {
    std::uint32_t firstGlyph, endGlyph;
    std::uint32_t begin, end;  // letters
    std::uint8_t level;        // odd: right to left
};

struct ShapedParagraph {
    std::uint32_t begin = 0, end = 0;  // letters, without the line feed
    std::uint32_t firstRun = 0, endRun = 0;
    bool rightToLeft = false;
};

/// A text turned into glyphs, before it is broken into lines: everything that costs time and depends on neither the
/// width of the box nor on where it stands.
struct ShapedText {
    MarkedText text;
    std::vector<ShapedGlyph> glyphs;
    std::vector<ShapedRun> runs;
    std::vector<ShapedParagraph> paragraphs;
    std::vector<float> widthBefore;  // one more than letters
    std::vector<bool> mayBreak;      // a new line may begin with this letter
    std::vector<bool> startsGlyph;

    static ShapedText Make(std::string_view text, bool markup, const Font& font, float size, bool bold, bool italic);
};
