#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// How letters differ from the style of their text.
struct TextMark {
    float size = 0;           // 0: that of the text
    std::uint32_t color = 0;  // 0xRRGGBB
    bool colored = false;
    bool bold = false, italic = false;

    bool operator==(const TextMark&) const = default;
};

/// A text without its tags: `<color=#RRGGBB>`, `<size=N>`, `<b>`, `<i>` and their ends. Tags nest; anything else that
/// stands in angle brackets is text.
struct MarkedText {
    std::u32string letters;
    std::vector<TextMark> marks;
    std::vector<std::uint16_t> markOf;  // for each letter, its place in `marks`

    static MarkedText Parse(std::string_view text, bool markup);
};

/// A tag at the start of a text, for everyone who has to leave tags alone.
struct MarkupTag {
    enum class eKind { None, Color, Size, Bold, Italic };

    eKind kind = eKind::None;
    bool closing = false;
    std::string_view value;  // what stands behind "="
    size_t length = 0;       // with both brackets

    static MarkupTag Read(std::string_view text);
};
