/*
 * Turns numbers into short text and back, regardless of locale. Parsing is strict: blanks around
 * the number may stay, but the rest must be one whole number, or the answer is false and `value`
 * keeps what it had.
 */
#include "data/number_text.h"

#include <charconv>
#include <cmath>

namespace {

std::string_view Trimmed(std::string_view text) {
    while (!text.empty() && text.front() == ' ') text.remove_prefix(1);
    while (!text.empty() && text.back() == ' ') text.remove_suffix(1);
    return text;
}

template <class Number>
bool Parse(std::string_view text, Number& value) {
    text = Trimmed(text);
    // std::from_chars knows no plus sign. "+-5" keeps its plus and so fails.
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    Number parsed = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    // The second test refuses leftovers such as "12a", or "1.5" for an int.
    if (error != std::errc() || end != text.data() + text.size()) return false;
    value = parsed;
    return true;
}

template <class Number>
std::string Write(Number value, int digits) {
    if (value == 0) return "0";  // never "-0"
    char text[48];
    return {text, std::to_chars(text, text + sizeof text, value, std::chars_format::general, digits).ptr};
}

}  // namespace

std::string NumberText(float value) {
    return Write(value, 7);
}

std::string NumberText(double value) {
    // Fifteen digits hide rounding noise: 0.1 + 0.2 gives "0.3".
    return Write(value, 15);
}

bool ParseNumber(std::string_view text, int& value) {
    return Parse(text, value);
}

bool ParseNumber(std::string_view text, float& value) {
    float parsed = 0;
    // std::from_chars also reads "inf" and "nan", which are refused here.
    if (!Parse(text, parsed) || !std::isfinite(parsed)) return false;
    value = parsed;
    return true;
}
