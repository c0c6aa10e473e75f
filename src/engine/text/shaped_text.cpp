/*
 * Turns a text into glyphs through HarfBuzz and notes for each letter its width, whether a line
 * may begin there and whether a glyph starts there. Make parses the markup, sizes these arrays and
 * passes one paragraph after another to a single Shaper, which finds levels and breaks, cuts the
 * letters into runs and shapes each run. Positions count from the start of the whole text, not of
 * the paragraph. Until the last step of Make, widthBefore holds single widths; only then does it
 * become the running sum that line breaking needs.
 */
#include "engine/text/shaped_text.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>

#include "engine/text/font.h"
#include "engine/text/font_face.h"
#include "engine/text/line_breaks.h"
#include "engine/text/right_to_left.h"

namespace {

// What has to stay equal within a run. HarfBuzz shapes with one face, script and direction at a
// time, and a mark may bring its own size, so a change in one field begins a new run.
struct Item {
    const FontFace* face;
    hb_script_t script;
    std::uint16_t mark;
    std::uint8_t level;

    bool operator==(const Item&) const = default;
};

// Joiners, direction marks and the like, which no font needs to have.
bool IsInvisible(char32_t letter) {
    return (letter >= 0x200B && letter <= 0x200F) || (letter >= 0x202A && letter <= 0x202E) ||
           (letter >= 0x2060 && letter <= 0x206F) || (letter >= 0xFE00 && letter <= 0xFE0F) || letter == 0xFEFF;
}

// Reuses one HarfBuzz buffer for all runs and writes into a ShapedText that it does not own. It
// cannot be copied, as two destructors would then release the same buffer.
class Shaper {
public:
    Shaper(ShapedText& out, const Font& font, float size, bool bold, bool italic)
        : _out(out), _font(font), _size(size), _bold(bold), _italic(italic), _buffer(hb_buffer_create()) {}
    ~Shaper() { hb_buffer_destroy(_buffer); }
    Shaper(const Shaper&) = delete;

    void Shape(ShapedParagraph& paragraph) {
        const std::u32string_view letters =
            std::u32string_view(_out.text.letters).substr(paragraph.begin, paragraph.end - paragraph.begin);
        std::vector<FriBidiLevel> levels(letters.size());
        // One mark anywhere in the paragraph means that its letters stand in drawing order. They
        // are put back in place with the length unchanged, so the view `letters` stays valid and
        // shows the new order to FindLineBreaks below.
        if (letters.find(kVisualOrderMark) != std::u32string_view::npos) {
            PutIntoReadingOrder(paragraph.begin, letters.size(), levels);
            paragraph.rightToLeft = true;
        } else {
            paragraph.rightToLeft = FindLevels(letters, levels);
        }

        const std::vector<bool> breaks = FindLineBreaks(letters);
        std::copy(breaks.begin(), breaks.end(), _out.mayBreak.begin() + paragraph.begin);

        paragraph.firstRun = _out.runs.size();
        Item current{};
        std::uint32_t begin = paragraph.begin;
        for (std::uint32_t k = paragraph.begin; k < paragraph.end; ++k) {
            const Item next = ItemAt(k, levels[k - paragraph.begin], k > paragraph.begin ? &current : nullptr);
            // At the first letter `current` is still empty, and k > begin keeps it from being
            // shaped as a run.
            if (k > begin && !(next == current)) {
                ShapeRun(begin, k, current);
                begin = k;
            }
            current = next;
        }
        // The last run has no change after it and is shaped here. An empty paragraph gets no run,
        // so firstRun equals endRun.
        if (begin < paragraph.end) ShapeRun(begin, paragraph.end, current);
        paragraph.endRun = _out.runs.size();
    }

private:
    void PutIntoReadingOrder(std::uint32_t begin, size_t count, std::vector<FriBidiLevel>& levels) {
        MarkedText& text = _out.text;
        // Copies, because the loop overwrites the letters and marks that it reads from.
        const std::u32string letters = text.letters.substr(begin, count);
        const std::vector<std::uint16_t> marks(text.markOf.begin() + begin, text.markOf.begin() + begin + count);
        const std::vector<std::uint32_t> order = FindReadingOrder(letters, levels);
        for (size_t k = 0; k < count; ++k) {
            FriBidiChar letter = letters[order[k]];
            // A drawn "(בא)" read from the right gives ")אב(", and mirroring makes it "(אב)"
            // again. HarfBuzz mirrors once more when it shapes from right to left.
            if (levels[k] & 1) fribidi_get_mirror_char(letter, &letter);  // brackets are turned round once more
            text.letters[begin + k] = letter;
            text.markOf[begin + k] = marks[order[k]];
        }
    }

    // Answers whether the paragraph as a whole is read from the right.
    static bool FindLevels(std::u32string_view letters, std::vector<FriBidiLevel>& levels) {
        // Hebrew, the first right-to-left block, begins at U+0590. For letters below it the levels
        // stay 0 and the bidi algorithm is skipped, also for an empty paragraph.
        if (std::all_of(letters.begin(), letters.end(), [](char32_t letter) { return letter < 0x590; })) return false;
        const auto* text = reinterpret_cast<const FriBidiChar*>(letters.data());
        const int length = static_cast<int>(letters.size());
        std::vector<FriBidiCharType> types(length);
        std::vector<FriBidiBracketType> brackets(length);
        fribidi_get_bidi_types(text, length, types.data());
        fribidi_get_bracket_types(text, length, types.data(), brackets.data());
        // Neutral at first, so that the first strong letter decides; the call replaces it with the
        // direction found.
        FriBidiParType direction = FRIBIDI_PAR_ON;
        const bool done =
            fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()) != 0;
        return done && FRIBIDI_IS_RTL(direction);
    }

    Item ItemAt(std::uint32_t k, FriBidiLevel level, const Item* previous) const {
        const char32_t letter = _out.text.letters[k];
        const std::uint16_t mark = _out.text.markOf[k];
        const bool sameMark = previous && previous->mark == mark;
        hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), letter);
        const bool inherited = script == HB_SCRIPT_INHERITED || IsInvisible(letter);
        // Spaces, digits and accents take the script of the letter before, or each of them would
        // split a run. The first letter of a paragraph has none before it and keeps its own.
        if (previous && (inherited || script == HB_SCRIPT_COMMON)) script = previous->script;

        const TextMark& style = _out.text.marks[mark];
        const FontFace* face = sameMark ? previous->face : nullptr;
        // An accent or joiner stays in the face of the letter before it while the mark is the
        // same. Other letters ask the font, and invisible ones without such a face are looked up
        // as a space.
        if (!face || !inherited)
            face = _font.FaceFor(IsInvisible(letter) ? U' ' : letter, _bold || style.bold, _italic || style.italic);
        return {face, script, mark, static_cast<std::uint8_t>(level)};
    }

    void ShapeRun(std::uint32_t begin, std::uint32_t end, const Item& item) {
        // Without a face the letters get neither glyphs nor a run: their width stays 0 and no line
        // can begin at them.
        if (!item.face) return;
        hb_buffer_clear_contents(_buffer);
        // The whole text goes in with the run as a part of it. HarfBuzz then sees the neighbours,
        // which Arabic joining needs, and its clusters are positions in the whole text.
        hb_buffer_add_utf32(_buffer, reinterpret_cast<const std::uint32_t*>(_out.text.letters.data()),
                            static_cast<int>(_out.text.letters.size()), begin, static_cast<int>(end - begin));
        hb_buffer_set_direction(_buffer, item.level & 1 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
        hb_buffer_set_script(_buffer, item.script);
        hb_shape(item.face->shaper(), _buffer, nullptr, 0);

        unsigned count = 0;
        const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(_buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(_buffer, &count);
        const float own = _out.text.marks[item.mark].size;
        // From font units to the size in use: at size 24 with 1000 units per em, an advance of 500
        // becomes 12. A mark without a size of its own takes that of the text.
        const float size = own > 0 ? own : _size, unit = size / item.face->unitsPerEm();
        const auto first = static_cast<std::uint32_t>(_out.glyphs.size());
        for (unsigned k = 0; k < count; ++k) {
            _out.glyphs.push_back({item.face, infos[k].codepoint, infos[k].cluster, size, places[k].x_advance * unit,
                                   places[k].x_offset * unit, places[k].y_offset * unit});
            _out.startsGlyph[infos[k].cluster] = true;
            // Several glyphs may share a cluster, so widths are added. Letters merged into a
            // ligature keep width 0 and no startsGlyph. The place one further on is what makes the
            // later sum read as the width before a letter.
            _out.widthBefore[infos[k].cluster + 1] += places[k].x_advance * unit;
        }
        _out.runs.push_back({first, first + count, begin, end, item.level});
    }

    ShapedText& _out;
    const Font& _font;
    const float _size;
    const bool _bold, _italic;
    hb_buffer_t* _buffer;
};

}  // namespace

ShapedText ShapedText::Make(std::string_view text, bool markup, const Font& font, float size, bool bold, bool italic) {
    ShapedText shaped;
    shaped.text = MarkedText::Parse(text, markup);
    std::u32string& letters = shaped.text.letters;
    // Both replacements are one letter for one, so markOf still matches. The carriage return
    // becomes a letter that IsInvisible knows.
    std::replace(letters.begin(), letters.end(), U'\t', U' ');
    std::replace(letters.begin(), letters.end(), U'\r', U'\u200B');
    shaped.widthBefore.resize(letters.size() + 1);
    shaped.mayBreak.resize(letters.size());
    shaped.startsGlyph.resize(letters.size());

    Shaper shaper(shaped, font, size, bold, italic);
    // The <= gives an empty text one empty paragraph, and "a\n" a second one from 2 to 2. There is
    // thus at least one paragraph, which Wrap relies on when it reads its last line.
    for (size_t begin = 0; begin <= letters.size();) {
        const size_t end = std::min(letters.find(U'\n', begin), letters.size());
        ShapedParagraph& paragraph = shaped.paragraphs.emplace_back();
        paragraph.begin = begin;
        paragraph.end = end;
        shaper.Shape(paragraph);
        begin = end + 1;
    }
    // Single widths 5 and 7 are stored as 0, 5, 7 and become 0, 5, 12. The width of a range is
    // then one subtraction.
    for (size_t k = 1; k < shaped.widthBefore.size(); ++k) shaped.widthBefore[k] += shaped.widthBefore[k - 1];
    return shaped;
}
