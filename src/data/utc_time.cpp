/*
 * Turns moments into calendar dates and texts and reads them back, counting in whole days since
 * 1970 plus the time of day. ParseUtc drives a Reader over the text, adds up the parts and looks
 * at the reader's ok flag after the date and again at the end.
 */
#include "data/utc_time.h"

#include <charconv>
#include <chrono>
#include <cstdio>

namespace {

using Days = std::chrono::sys_days;

std::int64_t FloorDays(std::int64_t moment) {
    // Division cuts toward zero, so negative moments are moved down first: -1 gives -86400000 /
    // 86400000 = -1, the last day of 1969, and not day 0.
    return (moment >= 0 ? moment : moment - kDay + 1) / kDay;
}

/// Takes texts apart from the front. Once something does not fit, everything after it fails too.
class Reader {
public:
    explicit Reader(std::string_view text) : _text(text) {}

    bool ok = true;

    bool AtEnd() const { return _text.empty(); }
    bool Skip(char sign) {
        if (_text.empty() || _text.front() != sign) return false;
        _text.remove_prefix(1);
        return true;
    }
    // Skip stands first so that the sign is taken even after an earlier failure; ok never turns
    // true again.
    void Expect(char sign) { ok = Skip(sign) && ok; }
    int Digits(std::size_t count, int least, int most) {
        int value = -1;
        const std::string_view digits = _text.substr(0, count);
        const auto end = std::from_chars(digits.data(), digits.data() + digits.size(), value).ptr;
        // Too few digits fail too: "5-" for two digits stops after the 5. The answer is then 0 and
        // nothing is taken off.
        if (digits.size() < count || end != digits.data() + count || value < least || value > most) return ok = false;
        _text.remove_prefix(count);
        return value;
    }
    /// The digits behind a decimal point, as thousandths.
    int Fraction() {
        int thousandths = 0;
        int unit = 100;
        // Digits after the third are taken with a unit of 0: "1234567" gives 100 + 20 + 3 = 123.
        for (; !_text.empty() && _text.front() >= '0' && _text.front() <= '9'; _text.remove_prefix(1), unit /= 10)
            thousandths += (_text.front() - '0') * unit;
        return thousandths;
    }

private:
    std::string_view _text;
};

}  // namespace

std::int64_t UtcNow() {
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

UtcDate UtcDateOf(std::int64_t moment) {
    const std::chrono::year_month_day date{Days(std::chrono::days(FloorDays(moment)))};
    return {int(date.year()), int(unsigned(date.month())), int(unsigned(date.day()))};
}

std::int64_t UtcMidnight(const UtcDate& date) {
    // Counting from the first of the month lets the day run on: 30 February 2024 is 1 February
    // plus 29 days, 1 March. The month itself must be from 1 to 12.
    const Days first{std::chrono::year(date.year) / date.month / 1};
    return (first.time_since_epoch().count() + date.day - 1) * kDay;
}

std::string UtcText(std::int64_t moment) {
    const UtcDate date = UtcDateOf(moment);
    const int second = static_cast<int>((moment - FloorDays(moment) * kDay) / kSecond);
    char text[40];
    std::snprintf(text, sizeof text, "%04d-%02d-%02dT%02d:%02d:%02dZ", date.year, date.month, date.day, second / 3600,
                  second / 60 % 60, second % 60);
    return text;
}

bool ParseUtc(std::string_view text, std::int64_t& moment) {
    Reader reader(text);
    UtcDate date;
    date.year = reader.Digits(4, 1, 9999);
    reader.Expect('-');
    date.month = reader.Digits(2, 1, 12);
    reader.Expect('-');
    date.day = reader.Digits(2, 1, 31);
    // UtcMidnight would turn 29 February 2023 into 1 March, so the day has to be checked here.
    if (!reader.ok || !(std::chrono::year(date.year) / date.month / date.day).ok()) return false;

    std::int64_t result = UtcMidnight(date);
    if (reader.Skip('T') || reader.Skip(' ')) {
        result += reader.Digits(2, 0, 23) * 3600 * kSecond;
        reader.Expect(':');
        result += reader.Digits(2, 0, 59) * 60 * kSecond;
        if (reader.Skip(':')) result += reader.Digits(2, 0, 59) * kSecond;
        if (reader.Skip('.')) result += reader.Fraction();
        const int sign = reader.Skip('+') ? 1 : reader.Skip('-') ? -1 : 0;
        if (sign) {
            std::int64_t zone = reader.Digits(2, 0, 14) * 3600 * kSecond;
            if (reader.Skip(':') || !reader.AtEnd()) zone += reader.Digits(2, 0, 59) * 60 * kSecond;
            // Local time east of UTC is ahead of it, so a plus zone is subtracted: 01:30+09:00 is
            // 16:30 of the day before.
            result -= sign * zone;
        } else {
            reader.Skip('Z');
        }
    }
    if (!reader.ok || !reader.AtEnd()) return false;
    moment = result;
    return true;
}
