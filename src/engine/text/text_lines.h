#pragma once
#include <cstdint>
#include <glm/vec2.hpp>
#include <vector>

struct ShapedParagraph;
struct ShapedText;
struct TextStyle;

/// A part of a paragraph, without the spaces around it.
struct TextLine {
    const ShapedParagraph* paragraph;
    std::uint32_t begin, end;
    float width;
    float size;  // of its largest letters
    bool cut = false;
};

/// A shaped text broken into lines.
struct TextLines {
    std::vector<TextLine> lines;
    glm::vec2 size{0, 0};
    /// Nothing is too long, and no word had to be broken.
    bool fits = true;

    /// A width or height of 0 has no end.
    static TextLines Wrap(const ShapedText& text, const TextStyle& style, float width, float height);
    /// Takes away what is too long. The last line that is left has `cut` set and room for `ellipsis`.
    void Cut(const ShapedText& text, const TextStyle& style, float width, float height, float ellipsis);
};
