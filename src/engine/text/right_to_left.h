#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// Stands before each line of a text whose letters are in the order in which they are drawn.
constexpr char32_t kVisualOrderMark = 0x202D;

/// Puts the letters of an Arabic or Hebrew text into the order in which they are drawn, Arabic ones in their joined
/// forms. Numbers stay readable, tags and places for arguments ("{0:0.#}") stay whole, so that arguments can be put
/// into the result. A text without such letters comes back as it is.
std::string ConvertRTL(std::string_view text);

/// The way back for such a line, once all arguments are in it: lines are broken in the order of reading. Answers that
/// order, as places in `drawn`, and for each of them its level: 1 for what is read from the right, else 2.
std::vector<std::uint32_t> FindReadingOrder(std::u32string_view drawn, std::vector<std::int8_t>& levels);
