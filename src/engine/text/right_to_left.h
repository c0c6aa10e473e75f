#pragma once
#include <string>
#include <string_view>

/// Stands before each line of a text whose letters are in the order in which they are drawn. Text layouts then leave
/// their order alone, and fill lines from the end.
constexpr char32_t kVisualOrderMark = 0x202D;

/// Puts the letters of an Arabic or Hebrew text into the order in which they are drawn, Arabic ones in their joined
/// forms. Numbers stay readable, tags and places for arguments ("{0:0.#}") stay whole, so that arguments can be put
/// into the result. A text without such letters comes back as it is.
std::string ConvertRTL(std::string_view text);
