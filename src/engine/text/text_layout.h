#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/glyph_atlas.h"
#include "engine/text/text_lines.h"
#include "engine/text/text_style.h"

struct ShapedGlyph;

/// One glyph, in the units of the box, from its upper left corner, y downwards.
struct TextQuad {
    float left, top, right, bottom;
    AtlasRect atlas;
    /// The size that this glyph is drawn in: its distances reach `TextLayout::SpreadOf(size)`.
    float size;
    /// 0xRRGGBB of a `<color>` tag, or -1: the colour of the text itself.
    std::int32_t color;
};

/// A text in a box, as quads to draw. Setting what is set already costs nothing, so it may be done each frame; a new
/// box moves the glyphs without shaping them again. The colour of the text is not part of it.
class TextLayout {
public:
    TextLayout();
    ~TextLayout();
    TextLayout(TextLayout&&) noexcept;
    TextLayout& operator=(TextLayout&&) noexcept;

    /// False when nothing differs.
    bool SetText(std::string_view text, const TextStyle& style);
    /// A width or height of 0 has no end; the text then stands at, around or before the point 0, as it is aligned.
    void SetBox(float width, float height);

    const std::vector<TextQuad>& quads();
    /// What the text takes of its box. Without an ellipsis it may be more than the box has.
    glm::vec2 size();
    int lineCount();
    /// 1, or less when the text had to shrink.
    float scale();
    /// What the text would take with that much width, neither shrunk nor cut. 0: all the width that it wants.
    glm::vec2 Measure(float width) const;
    /// Where a cursor stands before a letter, counted without tags: x, and the middle of its line.
    glm::vec2 CaretAt(size_t letter);

    /// From the outline of a glyph to the end of its distance field, in units of the box. No edge can be wider.
    static float SpreadOf(float size);

private:
    void Arrange();
    void Place();
    template <class Visit>
    void WalkLine(const TextLine& line, Visit visit) const;
    template <class Visit>
    void WalkLines(Visit visit) const;
    ShapedGlyph Ellipsis(const TextLine& line) const;

    std::string _text;
    TextStyle _style;
    std::unique_ptr<ShapedText> _shaped;
    float _width = 0, _height = 0;
    bool _arranged = false, _placed = false;
    TextLines _lines;
    float _scale = 1;
    int _generation = 0;
    std::vector<TextQuad> _quads;
};
