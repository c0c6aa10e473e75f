#pragma once
#include <cstdint>
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

/// A value for a placeholder: a text or a number.
class FormatValue {
public:
    FormatValue(const char* text) : _text(text) {}
    FormatValue(const std::string& text) : _text(text) {}
    FormatValue(std::string_view text) : _text(text) {}
    FormatValue(int value) : FormatValue(std::int64_t{value}) {}
    FormatValue(std::int64_t value) : _kind(Kind::Whole), _whole(value) {}
    FormatValue(float value) : _kind(Kind::Single), _number(value) {}
    FormatValue(double value) : _kind(Kind::Double), _number(value) {}

    /// `form` is what stands after the colon of a placeholder: "" as short as possible, "N0" with thousands separators,
    /// "00" at least two digits, "0.##" at most two decimals, "0.0" exactly one. Halves are rounded away from zero, as
    /// people do, and nothing is ever "-0". A form that nobody knows counts as "".
    std::string ToText(std::string_view form = {}) const;

private:
    enum class Kind { Text, Whole, Single, Double };

    Kind _kind = Kind::Text;
    std::string_view _text;
    std::int64_t _whole = 0;
    double _number = 0;
};

/// Puts the values into "{0} of {1:N0}". Translations are written by hand, so nothing here fails: a placeholder without
/// a value, or a brace without its partner, stays in the text as it is. "{{" and "}}" give single braces.
std::string FormatText(std::string_view format, std::span<const FormatValue> values);
inline std::string FormatText(std::string_view format, std::initializer_list<FormatValue> values) {
    return FormatText(format, std::span(values.begin(), values.size()));
}
