#include "engine/text/line_breaks.h"

#include <unicode/ubrk.h>

#include <algorithm>
#include <string>

namespace {

bool IsHangul(char32_t letter) {
    return letter >= 0xAC00 && letter <= 0xD7A3;
}

bool IsDigit(char32_t letter) {
    return letter >= '0' && letter <= '9';
}

/// Two numbers side by side, such as "60 › 90%", are as good as a word.
bool BeginsPair(std::u32string_view letters, size_t k) {
    while (k < letters.size() && letters[k] > ' ' && letters[k] < 'A') ++k;
    return k < letters.size() && letters[k] == U'\u00A0';
}

/// A number stays with the word that it belongs to, and with its unit: "Level 7", "3 m".
bool SplitsNumber(std::u32string_view letters, size_t k) {
    if (k < 2 || letters[k - 1] != ' ') return false;
    const bool isUnit = letters[k] >= 'a' && (k + 1 == letters.size() || letters[k + 1] < 'A');
    return (IsDigit(letters[k]) && letters[k - 2] >= 'A' && !BeginsPair(letters, k)) ||
           (IsDigit(letters[k - 2]) && isUnit);
}

// Latin, Greek and Cyrillic have spaces, which is all that matters in a game's short texts.
std::vector<bool> BreakAtSpaces(std::u32string_view letters) {
    std::vector<bool> breaks(letters.size());
    for (size_t k = 1; k < letters.size(); ++k) {
        const bool hyphen = letters[k - 1] == '-' && k > 1 && letters[k - 2] >= 'A' && letters[k] >= 'A';
        breaks[k] = (letters[k - 1] == ' ' && letters[k] != ' ' && !SplitsNumber(letters, k)) || hyphen;
    }
    return breaks;
}

}  // namespace

std::vector<bool> FindLineBreaks(std::u32string_view letters) {
    const bool simple = std::all_of(letters.begin(), letters.end(), [](char32_t letter) { return letter < 0x590; });
    if (simple) return BreakAtSpaces(letters);

    // Loading the rules takes milliseconds, so they are kept.
    static UBreakIterator* const s_rules = [] {
        UErrorCode error = U_ZERO_ERROR;
        return ubrk_open(UBRK_LINE, "en", nullptr, 0, &error);
    }();
    if (!s_rules) return BreakAtSpaces(letters);

    std::u16string text;
    std::vector<size_t> letterAt;
    for (size_t k = 0; k < letters.size(); ++k) {
        if (letters[k] > 0xFFFF) {
            text += static_cast<char16_t>(0xD7C0 + (letters[k] >> 10));
            text += static_cast<char16_t>(0xDC00 + (letters[k] & 0x3FF));
        } else {
            text += static_cast<char16_t>(letters[k]);
        }
        letterAt.resize(text.size(), k);
    }
    UErrorCode error = U_ZERO_ERROR;
    ubrk_setText(s_rules, text.data(), static_cast<int>(text.size()), &error);
    std::vector<bool> breaks(letters.size());
    for (int at = ubrk_next(s_rules); at != UBRK_DONE; at = ubrk_next(s_rules)) {
        if (at >= static_cast<int>(text.size())) break;
        const size_t letter = letterAt[at];
        // Korean has spaces, too: what stands before a particle may be a number.
        const bool isInKoreanWord =
            letters[letter - 1] != ' ' && (IsHangul(letters[letter]) || IsHangul(letters[letter - 1]));
        breaks[letter] = !isInKoreanWord && !SplitsNumber(letters, letter);
    }
    return breaks;
}
