#pragma once
#include <string>

#include "engine/text/text_layout.h"
#include "engine/ui/canvas/graphic.h"

/// Words on a canvas, within the area of the object: as large as `size` says, a little smaller where they are too long,
/// and cut with "…" where even that does not help. Numbers are never cut.
class Text final : public Graphic {
public:
    static void Describe(Fields& fields);

    std::string text;
    /// The family. Letters that it lacks come from the font that suits best.
    std::string font = "Noto Sans";
    float size = 24;
    bool bold = true, italic = false;
    /// Off for what players wrote.
    bool markup = true;
    eTextAlign align = eTextAlign::Left;
    eTextAnchor anchor = eTextAnchor::Middle;
    /// Sentences wrap; a name stays in its line.
    bool wrap = false;
    /// 0: four fifths of its size, and nothing that is hard to read.
    float smallest = 0;
    float lineStep = 1.3f;
    float outline = 0;
    Color outlineColor = Color::Hex(0x12142B);

    /// What it takes with that much width, in one line with 0.
    Vec2 Measure(float width = 0);
    /// Where a cursor stands before a letter, counted from the transform.
    Vec2 CaretAt(std::size_t letter);

    bool Refresh() override;

private:
    void UpdateLayout();

    struct Drawn {
        Area area;
        float outline;
        Color outlineColor;
        int atlas;

        bool operator==(const Drawn&) const = default;
    };

    TextLayout _layout;
    bool _changed = false;  // since it was drawn
    Drawn _drawn{};
    std::string _fontName;
    const Font* _font = nullptr;
};
