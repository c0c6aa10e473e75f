/*
 * Puts values into texts with placeholders such as {0} or {0:N2}. FormatText finds the
 * placeholders and asks each value for its text; ToText parses the form, turns the number into
 * decimal digits, and Write rounds and lays them out. Rounding works on decimal digits, not on the
 * binary value. Without a usable form, or for infinity and NaN, a number is written plainly.
 */
#include "data/text_format.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <iterator>

#include "data/number_text.h"

namespace {

/// A number written out: 0.0123 has the digits "123" and the point at -1.
struct Decimal {
    std::string digits;
    int point = 0;
    bool negative = false;

    /// Halves away from zero.
    void Round(int decimals) {
        // The number of digits that stay; it is negative when the number lies wholly below the
        // last place.
        const int keep = point + decimals;
        if (keep >= static_cast<int>(digits.size())) return;
        const bool up = keep >= 0 && digits[static_cast<std::size_t>(keep)] >= '5';
        digits.resize(static_cast<std::size_t>(std::max(keep, 0)));
        if (!up) return;
        while (!digits.empty() && digits.back() == '9') digits.pop_back();
        // All kept digits were nines: 9.96 to one decimal leaves "99", which becomes "1" with the
        // point moved from 1 to 2, that is 10.
        if (digits.empty()) {
            digits.push_back('1');
            ++point;
        } else {
            ++digits.back();
        }
    }
    // Places outside the stored digits read as 0, which lets Write pad on both sides.
    char At(int place) const {
        return place >= 0 && place < static_cast<int>(digits.size()) ? digits[static_cast<std::size_t>(place)] : '0';
    }
};

Decimal ToDecimal(std::int64_t value) {
    // Taking the sign off the text also works for the lowest 64-bit value, which has no positive
    // counterpart.
    std::string digits = std::to_string(value);
    const bool negative = digits.front() == '-';
    if (negative) digits.erase(0, 1);
    const int point = static_cast<int>(digits.size());
    return {std::move(digits), point, negative};
}

/// Only digits that the number really has: the nearest float to 0.285 lies a little below, and still is 0.285.
Decimal ToDecimal(double value, int significant) {
    char text[48];
    // One digit before the point plus significant - 1 after it. The float 0.285 gives
    // "2.850000e-01", so the digits are "2850000" with the point at 0, and two decimals round to
    // 0.29.
    char* end =
        std::to_chars(text, text + sizeof text, std::abs(value), std::chars_format::scientific, significant - 1).ptr;
    char* exponent = std::find(text, end, 'e');
    Decimal decimal;
    std::copy_if(text, exponent, std::back_inserter(decimal.digits), [](char c) { return c != '.'; });
    int power = 0;
    // from_chars does not accept a plus sign, so it is skipped.
    std::from_chars(exponent + (exponent[1] == '+' ? 2 : 1), end, power);
    decimal.point = power + 1;
    decimal.negative = value < 0;
    return decimal;
}

struct Form {
    bool known = false;
    bool thousands = false;
    int whole = 1;     ///< least digits before the point
    int decimals = 0;  ///< least digits after it
    int most = 0;      ///< most digits after it
};

Form ParseForm(std::string_view text) {
    Form form;
    if (text.empty()) return form;
    if (text.front() == 'N' || text.front() == 'n') {
        form.known = form.thousands = true;
        form.decimals = 2;
        // "N" alone means two decimals, "N0" none, and "N20" is limited to 15.
        if (text.size() > 1) form.known = ParseNumber(text.substr(1), form.decimals) && form.decimals >= 0;
        form.most = form.decimals = std::min(form.decimals, 15);
        return form;
    }
    const std::string_view before = text.substr(0, text.find('.'));
    const std::string_view after = text.substr(std::min(text.size(), before.size() + 1));
    form.known = text.find_first_not_of("0#.,") == std::string_view::npos && after.find('.') == std::string_view::npos;
    form.thousands = before.find(',') != std::string_view::npos;
    form.whole = static_cast<int>(std::count(before.begin(), before.end(), '0'));
    // Without a '0' the search gives npos, and adding 1 wraps to 0. "#,0.##" thus has one least
    // digit before the point, none after it and at most two.
    form.decimals = static_cast<int>(after.find_last_of('0') + 1);
    form.most = static_cast<int>(after.size());
    return form;
}

std::string Write(Decimal number, const Form& form) {
    number.Round(form.most);
    const int before = std::max(number.point, form.whole);
    std::string text;
    for (int left = before; left > 0; --left) {
        text += number.At(number.point - left);
        // In 1234567 a comma follows the digits with 7 and 4 places left, giving "1,234,567".
        if (form.thousands && left > 1 && left % 3 == 1) text += ',';
    }
    // Drops zeros at the end that the form does not demand: 1.50 under "0.##" becomes "1.5".
    int decimals = form.most;
    while (decimals > form.decimals && number.At(number.point + decimals - 1) == '0') --decimals;
    if (decimals > 0) text += '.';
    for (int i = 0; i < decimals; ++i) text += number.At(number.point + i);
    // A negative number that rounds to zero loses its sign, so -0.001 with two decimals is "0.00".
    const bool zero = text.find_first_not_of("0.,") == std::string::npos;
    return number.negative && !zero ? '-' + text : text;
}

}  // namespace

std::string FormatValue::ToText(std::string_view form) const {
    if (_kind == Kind::Text) return std::string(_text);
    const Form parsed = ParseForm(form);
    if (_kind == Kind::Whole) return parsed.known ? Write(ToDecimal(_whole), parsed) : std::to_string(_whole);
    if (parsed.known && std::isfinite(_number))
        return Write(ToDecimal(_number, _kind == Kind::Single ? 7 : 15), parsed);
    if (_kind == Kind::Single) return NumberText(static_cast<float>(_number));
    return NumberText(_number);
}

std::string FormatText(std::string_view format, std::span<const FormatValue> values) {
    std::string text;
    while (!format.empty()) {
        const std::size_t brace = std::min(format.find_first_of("{}"), format.size());
        text += format.substr(0, brace);
        format.remove_prefix(brace);
        // A doubled brace stands for a single one.
        if (format.size() > 1 && format[0] == format[1]) {
            text += format[0];
            format.remove_prefix(2);
            continue;
        }
        const std::size_t end = format.find('}');
        if (format.starts_with('{') && end != std::string_view::npos) {
            const std::string_view inner = format.substr(1, end - 1);
            const std::size_t colon = std::min(inner.find(':'), inner.size());
            int index = -1;
            if (ParseNumber(inner.substr(0, colon), index) && index >= 0 && index < static_cast<int>(values.size())) {
                // Without a colon this gives an empty form, and the value is written plainly.
                text += values[static_cast<std::size_t>(index)].ToText(inner.substr(std::min(colon + 1, inner.size())));
                format.remove_prefix(end + 1);
                continue;
            }
        }
        // A brace that starts no usable placeholder is copied as it is: "{5}" with two values
        // stays "{5}". At the end of the text nothing is left, and both lines do nothing.
        text += format.substr(0, 1);
        format.remove_prefix(std::min<std::size_t>(1, format.size()));
    }
    return text;
}
