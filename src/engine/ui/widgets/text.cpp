/*
 * Lays out a string and turns its glyphs into quads for the canvas. Measuring, asking for the
 * caret and drawing all bring the layout up to date first, so the public fields can be set freely
 * in between. Refresh builds the quads anew only when the layout, the area, the outline or the
 * glyph atlas has changed.
 */
#include "engine/ui/widgets/text.h"

#include "engine/core/fields.h"
#include "engine/text/font.h"
#include "engine/text/glyph_atlas.h"

namespace {
// Regular letters look too thin on dark ground.
constexpr float kThinLetters = 0.02f;
constexpr float kSmallestPart = 0.8f, kSmallestPartOfNumber = 0.3f;
constexpr float kReadable = 22;

/// A sum without its last figures would be another one.
bool IsNumber(const std::string& text) {
    // Empty text counts as a number too, as do times, shares and factors such as "12:30", "3/4" or
    // "x2".
    return text.find_first_not_of("0123456789+-.,:/%x ") == std::string::npos;
}

}  // namespace

void Text::Describe(Fields& fields) {
    Graphic::Describe(fields);
    fields.Add<&Text::text, &Text::font, &Text::size, &Text::bold, &Text::italic, &Text::markup, &Text::align,
               &Text::anchor, &Text::wrap, &Text::smallest, &Text::lineStep, &Text::outline, &Text::outlineColor>();
}

void Text::UpdateLayout() {
    if (!_font || _fontName != font) {
        _fontName = font;
        _font = &Font::Find(font);
    }
    TextStyle style;
    style.font = _font;
    style.size = size;
    style.bold = bold;
    style.italic = italic;
    style.markup = markup;
    style.align = align;
    style.anchor = anchor;
    style.wrap = wrap;
    style.lineStep = lineStep;
    // Words of size 50 may shrink to 40, those of size 24 to 22 instead of 19.2, and those of size
    // 18 not at all. A number of size 50 may go down to 15.
    style.smallestSize = IsNumber(text) ? size * kSmallestPartOfNumber
                         : smallest > 0 ? std::min(size, smallest)
                                        : std::min(size, std::max(size * kSmallestPart, kReadable));
    // Gathered with |=, because Measure or CaretAt may take in a new text before Refresh runs; a
    // plain assignment would lose that change and leave the old quads.
    _changed |= _layout.SetText(text, style);
}

Vec2 Text::Measure(float width) {
    UpdateLayout();
    return _layout.Measure(width);
}

Vec2 Text::CaretAt(std::size_t letter) {
    UpdateLayout();
    _layout.SetBox(area().size().x, area().size().y);
    const Vec2 caret = _layout.CaretAt(letter);
    // The layout counts y down from the upper edge, the area counts it up.
    return {area().min.x + caret.x, area().max.y - caret.y};
}

bool Text::Refresh() {
    UpdateLayout();
    // The quads hold places in the atlas, so another generation of it means building them again
    // even if the text is the same.
    const Drawn now{area(), outline, outlineColor, GlyphAtlas::instance().generation()};
    if (now == _drawn && !_changed) return false;
    _drawn = now;
    _changed = false;
    const Vec2 corner(now.area.min.x, now.area.max.y);
    _layout.SetBox(now.area.size().x, now.area.size().y);
    _quads.clear();
    const auto add = [&](const TextQuad& glyph, float outlined) {
        UiQuad quad;
        quad.kind = UiQuad::eKind::Glyph;
        quad.area = {{corner.x + glyph.left, corner.y - glyph.bottom}, {corner.x + glyph.right, corner.y - glyph.top}};
        const int texels[] = {glyph.atlas.x, glyph.atlas.y, glyph.atlas.x + glyph.atlas.width,
                              glyph.atlas.y + glyph.atlas.height};
        std::copy(std::begin(texels), std::end(texels), quad.texels);
        const float spread = 2 * TextLayout::SpreadOf(glyph.size);
        // The outline is given as a share of the spread and capped: with a spread of 10, an
        // outline of 3 gives 0.3 and one of 6 gives 0.42.
        quad.shape = {spread, std::min(outlined / spread, 0.42f), bold ? 0 : kThinLetters, 0};
        quad.edge = outlineColor;
        if (glyph.color >= 0) {
            quad.top = quad.bottom = Color::Hex(unsigned(glyph.color));
            quad.tinted = false;
        }
        _quads.push_back(quad);
    };
    // All outlines lie below all letters, which may touch or stand over each other, as in Arabic and Thai.
    for (std::size_t i = 0; outline > 0 && i < _layout.quads().size(); ++i) {
        add(_layout.quads()[i], outline);
        // Replaces the colour that add may have taken from the glyph, or coloured letters would
        // get outlines in their own colour.
        _quads.back().top = _quads.back().bottom = outlineColor;
        _quads.back().tinted = false;
    }
    for (const TextQuad& glyph : _layout.quads()) add(glyph, 0);
    return true;
}
