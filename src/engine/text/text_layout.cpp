/*
 * Lays a text out in a box in three stages, each repeated only when something it depends on has
 * changed. SetText shapes, Arrange wraps, shrinks and cuts, and Place turns glyphs into quads with
 * their places in the atlas. The setters merely clear _arranged, and the getters run the stages
 * they need. Lines and glyphs stay in unscaled units, with _scale applied when they are walked.
 * The lines point into _shaped, so after a new text nothing may read _lines before Arrange has
 * run.
 */
#include "engine/text/text_layout.h"

#include <hb.h>

#include <algorithm>

#include "engine/text/font.h"
#include "engine/text/font_face.h"
#include "engine/text/shaped_text.h"

namespace {

constexpr float kHalfCapital = 0.357f;  // of the size: capitals stand in the middle of their line
// Each step halves the range: from 0.75 to 1, six steps leave 0.25 / 64, about 0.004.
constexpr int kShrinkSteps = 6;

// Runs of one line from left to right: from the deepest level up, every stretch of that level is turned round.
void OrderRuns(std::vector<const ShapedRun*>& runs) {
    // Levels 1, 2, 1 in reading order A, B, C: level 2 turns B alone, then level 1 turns all three
    // into C, B, A. Level 0 already runs from left to right and is not turned.
    int deepest = 0;
    for (const ShapedRun* run : runs) deepest = std::max<int>(deepest, run->level);
    for (int level = deepest; level > 0; --level) {
        for (auto first = runs.begin(); first != runs.end();) {
            const auto isDeep = [&](const ShapedRun* run) { return run->level >= level; };
            first = std::find_if(first, runs.end(), isDeep);
            const auto last = std::find_if_not(first, runs.end(), isDeep);
            std::reverse(first, last);
            first = last;
        }
    }
}

}  // namespace

// These stand here because deleting _shaped needs the complete ShapedText.
TextLayout::TextLayout() = default;
TextLayout::~TextLayout() = default;
// The shaped text lives on the heap, so the paragraph pointers in the moved lines still hold.
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

float TextLayout::SpreadOf(float size) {
    return size * DistanceField::kSpread / FontFace::kEmTexels;
}

bool TextLayout::SetText(std::string_view text, const TextStyle& style) {
    // Without _shaped the first call goes on even if text and style equal the defaults.
    if (_shaped && text == _text && style == _style) return false;
    const TextStyle old = std::exchange(_style, style);
    // The style fields that shaping uses. A change in others, such as the alignment, needs only a
    // new arrangement. A new field that affects glyphs or widths must be added here, or old glyphs
    // would be kept.
    const bool sameShape = _shaped && text == _text && old.font == style.font && old.size == style.size &&
                           old.bold == style.bold && old.italic == style.italic && old.markup == style.markup;
    _arranged = false;
    if (sameShape) return true;
    _text = text;
    const Font& font = style.font ? *style.font : Font::Find("Noto Sans");
    _shaped =
        std::make_unique<ShapedText>(ShapedText::Make(_text, style.markup, font, style.size, style.bold, style.italic));
    return true;
}

void TextLayout::SetBox(float width, float height) {
    if (width == _width && height == _height) return;
    _width = width;
    _height = height;
    _arranged = false;
}

glm::vec2 TextLayout::Measure(float width) const {
    return _shaped ? TextLines::Wrap(*_shaped, _style, width, 0).size : glm::vec2(0);
}

void TextLayout::Arrange() {
    if (_arranged || !_shaped) return;
    _arranged = true;
    _placed = false;
    _scale = 1;
    // The box grows instead of the glyphs shrinking: at scale 0.5 a width of 200 is wrapped as
    // 400. One shaping thus serves all scales.
    const auto wrap = [&](float scale) { return TextLines::Wrap(*_shaped, _style, _width / scale, _height / scale); };
    _lines = wrap(1);

    const float smallest = _style.smallestSize / _style.size;
    // A smallest size of 0, or one not below the normal size, turns shrinking off.
    if (!_lines.fits && smallest > 0 && smallest < 1) {
        // `fits` starts as an assumption. If even the smallest size fails, all tries fail, `fits`
        // stays there, and the wrap after the loop reports the failure that leads on to Cut.
        float fits = smallest, fails = 1;
        for (int step = 0; step < kShrinkSteps; ++step) {
            const float middle = (fits + fails) / 2;
            (wrap(middle).fits ? fits : fails) = middle;
        }
        _scale = fits;
        _lines = wrap(fits);
    }
    // The box is divided by the scale because Cut and the advance of the dots work in unscaled
    // units.
    if (!_lines.fits && _style.ellipsis)
        _lines.Cut(*_shaped, _style, _width / _scale, _height / _scale, Ellipsis(_lines.lines.back()).advance);
}

glm::vec2 TextLayout::size() {
    Arrange();
    return _lines.size * _scale;
}

int TextLayout::lineCount() {
    Arrange();
    return static_cast<int>(_lines.lines.size());
}

float TextLayout::scale() {
    Arrange();
    return _scale;
}

ShapedGlyph TextLayout::Ellipsis(const TextLine& line) const {
    const Font& font = _style.font ? *_style.font : Font::Find("Noto Sans");
    // The dots claim the letter at line.end, which lies just behind the line. Without a face their
    // advance stays 0 and Place skips them.
    ShapedGlyph dots{font.FaceFor(U'…', _style.bold, _style.italic), 0, line.end, _style.size, 0, 0, 0};
    if (!dots.face) return dots;
    hb_font_get_nominal_glyph(dots.face->shaper(), U'…', &dots.glyph);
    dots.advance = hb_font_get_glyph_h_advance(dots.face->shaper(), dots.glyph) * dots.size / dots.face->unitsPerEm();
    return dots;
}

// The glyphs of a line from left to right.
template <class Visit>
void TextLayout::WalkLine(const TextLine& line, Visit visit) const {
    const ShapedParagraph& paragraph = *line.paragraph;
    // A line read from the right ends at its left side, so there the dots come first.
    if (line.cut && paragraph.rightToLeft) visit(Ellipsis(line), false);
    std::vector<const ShapedRun*> runs;
    // A run may reach over several lines. Each run that touches this line is taken, and its glyphs
    // are then filtered by letter.
    for (std::uint32_t k = paragraph.firstRun; k < paragraph.endRun; ++k)
        if (_shaped->runs[k].begin < line.end && _shaped->runs[k].end > line.begin) runs.push_back(&_shaped->runs[k]);
    OrderRuns(runs);
    for (const ShapedRun* run : runs) {
        for (std::uint32_t k = run->firstGlyph; k < run->endGlyph; ++k) {
            const ShapedGlyph& glyph = _shaped->glyphs[k];
            if (glyph.letter >= line.begin && glyph.letter < line.end) visit(glyph, (run->level & 1) != 0);
        }
    }
    if (line.cut && !paragraph.rightToLeft) visit(Ellipsis(line), false);
}

// Calls visit(line, glyph, rightToLeft, x, baseline) for all glyphs, in units of the box.
template <class Visit>
void TextLayout::WalkLines(Visit visit) const {
    const glm::vec2 block = _lines.size * _scale;
    float top = _style.anchor == eTextAnchor::Top      ? 0
                : _style.anchor == eTextAnchor::Middle ? (_height - block.y) / 2
                                                       : _height - block.y;
    for (const TextLine& line : _lines.lines) {
        const float width = line.width * _scale, step = line.size * _style.lineStep * _scale;
        float x = _style.align == eTextAlign::Center  ? (_width - width) / 2
                  : _style.align == eTextAlign::Right ? _width - width
                  : line.paragraph->rightToLeft       ? block.x - width  // the block stays left, its lines start right
                                                      : 0;
        // Half a capital below the middle of the line: size 24 with a lineStep of 1.3 gives 15.6 +
        // 8.57, about 24.2 below top.
        const float baseline = top + step / 2 + line.size * _scale * kHalfCapital;
        WalkLine(line, [&](const ShapedGlyph& glyph, bool rightToLeft) {
            visit(line, glyph, rightToLeft, x, baseline);
            // Moves on after the visit, so the visitor gets the left edge, and glyphs that it
            // skips still take their room.
            x += glyph.advance * _scale;
        });
        top += step;
    }
}

void TextLayout::Place() {
    GlyphAtlas& atlas = GlyphAtlas::instance();
    // Quads hold places in the atlas, so a new generation makes them stale even if the layout is
    // unchanged.
    if (_placed && _generation == atlas.generation()) return;
    _placed = true;
    _generation = atlas.generation();
    _quads.clear();
    if (!_shaped) return;
    const MarkedText& text = _shaped->text;
    WalkLines([&](const TextLine& line, const ShapedGlyph& glyph, bool, float x, float baseline) {
        if (!glyph.face) return;
        const AtlasImage* image =
            atlas.Get(glyph.face->AtlasKey(glyph.glyph), [&] { return glyph.face->DrawGlyph(glyph.glyph); });
        // Nothing to draw, as for a space, or no room left in the atlas.
        if (!image || image->rect.Empty()) return;
        const float size = glyph.size * _scale, texel = size / FontFace::kEmTexels;
        const float left = x + glyph.x * _scale + image->left * texel;
        // The offsets of glyph and image count upwards from the baseline, but y in the box runs
        // downwards, so both are subtracted.
        const float top = baseline - glyph.y * _scale - image->top * texel;
        // Dots take the colour of the last letter of their line: with line.end 5 they read letter
        // 4. The inner max keeps an end of 0 from wrapping round.
        const std::uint32_t letter = std::min(glyph.letter, std::max(line.end, 1u) - 1);
        const TextMark& mark = text.marks[text.letters.empty() ? 0 : text.markOf[letter]];
        _quads.push_back({left, top, left + image->rect.width * texel, top + image->rect.height * texel, image->rect,
                          size, mark.colored ? static_cast<std::int32_t>(mark.color) : -1});
    });
}

const std::vector<TextQuad>& TextLayout::quads() {
    // Must come before Place, since Arrange clears _placed.
    Arrange();
    Place();
    return _quads;
}

glm::vec2 TextLayout::CaretAt(size_t letter) {
    Arrange();
    // Kept when the text has no glyphs.
    glm::vec2 caret{0, _style.size * _scale / 2};
    if (!_shaped) return caret;
    std::int64_t nearest = -1;
    WalkLines([&](const TextLine& line, const ShapedGlyph& glyph, bool rightToLeft, float x, float baseline) {
        const bool before = glyph.letter < letter;  // then the cursor stands behind this glyph
        // Finds the glyph with the highest letter not behind the cursor, whatever the drawing
        // order. In a ligature that is the glyph of its first letter.
        if (glyph.letter > letter || glyph.letter < nearest) return;
        nearest = glyph.letter;
        // Behind a glyph means its right edge, or its left one when read from the right. In "abc",
        // CaretAt(3) finds c and takes its right edge; before the first Hebrew letter it is the
        // right edge too.
        caret = {x + (before != rightToLeft ? glyph.advance * _scale : 0),
                 baseline - line.size * _scale * kHalfCapital};
    });
    return caret;
}
