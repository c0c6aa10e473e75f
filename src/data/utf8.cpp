/*
 * Translates between UTF-8 bytes and code points. FromUtf8 calls Take until the text is empty, and
 * ToUtf8 calls AppendUtf8 for each letter; both ways put U+FFFD in place of what is no Unicode
 * scalar value.
 */
#include "data/utf8.h"

namespace {

constexpr char32_t kReplacement = 0xFFFD;

bool IsScalar(char32_t letter) {
    return letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
}

// Takes one letter off the front.
char32_t Take(std::string_view& text) {
    const unsigned char first = text[0];
    const size_t length = first < 0x80 ? 1 : first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    char32_t letter = length == 1 ? first : first & (0x7F >> length);
    size_t read = 1;
    // Stops before a byte that does not continue the letter, so that it is read as the next one.
    while (read < length && read < text.size() && (text[read] & 0xC0) == 0x80)
        letter = letter << 6 | (text[read++] & 0x3F);
    text.remove_prefix(read);
    // Smallest letter for each length: C0 AF would give 0x2F, below 0x80, and is refused as longer
    // than needed.
    constexpr char32_t kSmallest[] = {0, 0, 0x80, 0x800, 0x10000};
    const bool sound = first < 0x80 || (first >= 0xC0 && first < 0xF8 && read == length && letter >= kSmallest[length]);
    return sound && IsScalar(letter) ? letter : kReplacement;
}

}  // namespace

std::u32string FromUtf8(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    while (!text.empty()) letters += Take(text);
    return letters;
}

void AppendUtf8(std::string& text, char32_t letter) {
    if (!IsScalar(letter)) letter = kReplacement;
    if (letter < 0x80) {
        text += static_cast<char>(letter);
        return;
    }
    const int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    // For more = 1 the lead bits are 0xF00 >> 2 & 0xFF = 0xC0, so U+00E9 becomes C3 A9.
    text += static_cast<char>((0xF00 >> (more + 1) & 0xFF) | letter >> 6 * more);
    for (int k = more - 1; k >= 0; --k) text += static_cast<char>(0x80 | (letter >> 6 * k & 0x3F));
}

std::string ToUtf8(std::u32string_view letters) {
    std::string text;
    text.reserve(letters.size());
    for (const char32_t letter : letters) AppendUtf8(text, letter);
    return text;
}
