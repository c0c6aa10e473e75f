#pragma once

class Font;

enum class eTextAlign { Left, Center, Right };
enum class eTextAnchor { Top, Middle, Bottom };

struct TextStyle {
    const Font* font = nullptr;
    float size = 24;
    bool bold = false, italic = false;
    /// Off for what players wrote: their angle brackets are shown.
    bool markup = true;
    eTextAlign align = eTextAlign::Left;
    eTextAnchor anchor = eTextAnchor::Top;
    /// Breaks lines at the width of the box.
    bool wrap = true;
    /// From line to line, in sizes.
    float lineStep = 1.3f;
    /// What is too long for its box gets smaller down to this size; 0: keeps its size.
    float smallestSize = 0;
    /// What is too long even then ends in "…"; otherwise it runs out of its box.
    bool ellipsis = true;

    bool operator==(const TextStyle&) const = default;
};
