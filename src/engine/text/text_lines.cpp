/*
 * Breaks shaped paragraphs into lines, using sums of widths and no new shaping. Wrap keeps a
 * paragraph whole if it fits; otherwise Break fills lines greedily and Balance may narrow them,
 * after which the total size and `fits` are worked out. Cut works on the result of Wrap and must
 * get the same text and style: it drops lines and shortens them to make room for an ellipsis. The
 * lines point to paragraphs of the ShapedText, which has to outlive them.
 */
#include "engine/text/text_lines.h"

#include <algorithm>

#include "engine/text/shaped_text.h"
#include "engine/text/text_style.h"

namespace {

constexpr float kRounding = 0.01f;  // a box as wide as its text must hold it

float WidthOf(const ShapedText& text, std::uint32_t begin, std::uint32_t end) {
    return text.widthBefore[end] - text.widthBefore[begin];
}

TextLine MakeLine(const ShapedText& text, float size, const ShapedParagraph& paragraph, std::uint32_t begin,
                  std::uint32_t end) {
    // Spaces at the edges are left out of the line and its width, so begin and end may lie inside
    // the range asked for. Break therefore goes on from its own places and not from the end of a
    // line.
    const auto& letters = text.text.letters;
    while (end > begin && letters[end - 1] == ' ') --end;
    // The indent of a first line is meant; what comes before a later one was the gap between two words.
    while (begin != paragraph.begin && begin < end && letters[begin] == ' ') ++begin;

    // The largest letter sets the height of the line. An empty line takes the size of the text, so
    // blank lines keep their height.
    float largest = 0;
    for (std::uint32_t k = begin; k < end; ++k) {
        const float own = text.text.marks[text.text.markOf[k]].size;
        largest = std::max(largest, own > 0 ? own : size);
    }
    return {&paragraph, begin, end, WidthOf(text, begin, end), largest > 0 ? largest : size};
}

// Fills each line with as many words as fit. Answers false when a word is longer than a line and had to be broken.
bool Break(const ShapedText& text, float size, const ShapedParagraph& paragraph, float room, TextLines& out) {
    // Places where a line could be split at all. Letters inside a ligature start no glyph and are
    // left out, so no glyph is torn apart.
    std::vector<std::uint32_t> places;
    for (std::uint32_t k = paragraph.begin; k < paragraph.end; ++k)
        if (text.startsGlyph[k]) places.push_back(k);
    if (places.empty()) {
        out.lines.push_back(MakeLine(text, size, paragraph, paragraph.begin, paragraph.end));
        return true;
    }
    // Letters without a glyph at the start still belong to the first line. The end is added as a
    // last place, so n glyph starts give n + 1 places.
    places.front() = paragraph.begin;
    places.push_back(paragraph.end);

    bool wordsWhole = true;
    const auto lineTo = [&](size_t from, size_t to) {
        return MakeLine(text, size, paragraph, places[from], places[to]);
    };
    for (size_t first = 0; first + 1 < places.size();) {
        // At least one glyph goes on each line, however narrow the room, or the loop would not
        // move on. As k starts at 1 or more, a lastBreak of 0 can stand for none found.
        size_t lastBreak = 0, most = first + 1;
        for (size_t k = first + 1; k < places.size(); ++k) {
            const float width = WidthOf(text, places[first], places[k]);
            // The plain width is the cheap test. Only if it is too large is the line built without
            // its outer spaces: a word of 10 with a space of 3 still fits a room of 10.
            if (k > first + 1 && width > room + kRounding && lineTo(first, k).width > room + kRounding) break;
            most = k;
            // The end of the paragraph counts as a break too.
            if (k + 1 == places.size() || text.mayBreak[places[k]]) lastBreak = k;
        }
        // No break fits, so the word is split after as many glyphs as do.
        if (lastBreak == 0) wordsWhole = false;
        const size_t last = lastBreak ? lastBreak : most;
        out.lines.push_back(lineTo(first, last));
        first = last;
    }
    return wordsWhole;
}

/// In the middle, lines are about equally long; elsewhere they are where a last word would stand alone.
bool NeedsBalance(const TextLines& lines, eTextAlign align, float room) {
    constexpr float kAlone = 0.35f;
    // In a room of 400, a last line under 140 asks for balance.
    return align == eTextAlign::Center || lines.lines.back().width < kAlone * room;
}

void Balance(const ShapedText& text, float size, const ShapedParagraph& paragraph, float room, TextLines& lines) {
    constexpr int kTries = 6;
    // Equal shares are the lower limit of the search. A total of 120 on two lines in a room of 100
    // gives 60, so the first try is 80.
    float tooNarrow = WidthOf(text, paragraph.begin, paragraph.end) / float(lines.lines.size());
    for (int i = 0; i < kTries; ++i) {
        const float middle = (tooNarrow + room) / 2;
        TextLines narrower;
        const bool wordsWhole = Break(text, size, paragraph, middle, narrower);
        // A narrower room counts only if it needs no more lines and splits no word. `lines` thus
        // holds the last good result, and if no try succeeds it stays as it came.
        if (wordsWhole && narrower.lines.size() == lines.lines.size()) {
            lines = std::move(narrower);
            room = middle;
        } else {
            tooNarrow = middle;
        }
    }
}

}  // namespace

TextLines TextLines::Wrap(const ShapedText& text, const TextStyle& style, float width, float height) {
    TextLines out;
    for (const ShapedParagraph& paragraph : text.paragraphs) {
        // A width of 0 or less means no limit. Without wrapping a paragraph may be wider than the
        // box, which the check of size.x below then reports.
        if (!style.wrap || width <= 0 || WidthOf(text, paragraph.begin, paragraph.end) <= width + kRounding) {
            out.lines.push_back(MakeLine(text, style.size, paragraph, paragraph.begin, paragraph.end));
            continue;
        }
        TextLines broken;
        const bool wordsWhole = Break(text, style.size, paragraph, width, broken);
        out.fits &= wordsWhole;
        // With a split word no balance is tried.
        if (wordsWhole && NeedsBalance(broken, style.align, width)) Balance(text, style.size, paragraph, width, broken);
        out.lines.insert(out.lines.end(), broken.lines.begin(), broken.lines.end());
    }
    for (const TextLine& line : out.lines) {
        out.size.x = std::max(out.size.x, line.width);
        out.size.y += line.size * style.lineStep;
    }
    // The air above and below the letters may stick out of a narrow box.
    const float air = out.lines.back().size * (style.lineStep - 1);
    if (width > 0 && out.size.x > width + kRounding) out.fits = false;
    // A single line of 24 with a lineStep of 1.3 is 31.2 high, 7.2 of it air, and so fits a height
    // of 24.
    if (height > 0 && out.size.y - air > height + kRounding) out.fits = false;
    return out;
}

void TextLines::Cut(const ShapedText& text, const TextStyle& style, float width, float height, float ellipsis) {
    // The first line stays even if it is higher than the box.
    size_t keep = 1;
    float used = lines[0].size * style.lineStep;
    // As in Wrap, the last line needs only its size without air. In a height of 60, 31.2 + 24 lets
    // a second line in, but 62.4 + 24 keeps the third out.
    while (keep < lines.size() && (height <= 0 || used + lines[keep].size <= height + kRounding))
        used += lines[keep++].size * style.lineStep;
    if (keep < lines.size()) {
        lines.resize(keep);
        // Text is missing after this line, so it gets its dots even if its own width fits.
        lines.back().cut = true;
    }

    size = {0, used};
    for (TextLine& line : lines) {
        // Lines that are too wide are cut one by one, as happens when wrapping is off.
        line.cut |= width > 0 && line.width > width + kRounding;
        if (line.cut) {
            // Dots wider than the box leave a room of 0. Without a limit to the width no letter is
            // removed and the dots are just added.
            const float room = width > 0 ? std::max(0.f, width - ellipsis) : line.width;
            // Goes back glyph by glyph: the inner loop takes at least one letter and stops at one
            // that starts a glyph, so none is cut in half. The end may reach line.begin, and then
            // only the dots remain.
            std::uint32_t end = line.end;
            while (line.begin < end &&
                   MakeLine(text, style.size, *line.paragraph, line.begin, end).width > room + kRounding)
                do --end;
                while (line.begin < end && !text.startsGlyph[end]);
            // Built anew to drop spaces before the dots. The new line knows neither that it is cut
            // nor how wide the dots are, so both are set after it.
            line = MakeLine(text, style.size, *line.paragraph, line.begin, end);
            line.cut = true;
            line.width += ellipsis;
        }
        size.x = std::max(size.x, line.width);
    }
}
