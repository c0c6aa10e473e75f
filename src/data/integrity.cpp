#include "data/integrity.h"

#include <fmt/format.h>

#include <fstream>
#include <iterator>

#include "data/json.h"

namespace {

/// The next character of a UTF-8 text. Broken bytes read as the replacement character.
char32_t TakeCharacter(std::string_view& text) {
    const auto lead = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (lead < 0x80) return lead;
    const int more = lead >= 0xF0 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC0 ? 1 : 0;
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if (text.empty() || (text.front() & 0xC0) != 0x80) return 0xFFFD;
        character = character << 6 | (text.front() & 0x3F);
        text.remove_prefix(1);
    }
    return more > 0 ? character : 0xFFFD;
}

}  // namespace

bool IntegritySum::Load(const std::string& file, std::vector<std::string>& problems) {
    std::ifstream in(file, std::ios::binary);
    Json settings;
    std::string error = "cannot be read";
    if (!in || !Json::Parse(std::string(std::istreambuf_iterator<char>(in), {}), settings, &error)) {
        problems.push_back(fmt::format("{}: {}", file, error));
        return false;
    }
    _start = static_cast<std::uint32_t>(settings["start"].ToInt64());
    for (const auto& [request, word] : settings["words"].members()) _words[request] = word.ToText();
    return true;
}

std::string IntegritySum::Of(std::string_view text) const {
    std::uint32_t sum = _start;
    std::uint32_t position = 0;
    // Counted in UTF-16 units: what lies beyond 0xFFFF takes two.
    while (!text.empty()) {
        const char32_t character = TakeCharacter(text);
        if (character > 0xFFFF) {
            sum += (0xD800 + ((character - 0x10000) >> 10)) * ++position;
            sum += (0xDC00 + (character & 0x3FF)) * ++position;
        } else {
            sum += character * ++position;
        }
    }
    return fmt::format("{:x}", sum);
}

std::string IntegritySum::OfRequest(std::string_view text, const std::string& request) const {
    const auto word = _words.find(request);
    return Of(fmt::format("{}_{}", text, word == _words.end() ? "" : word->second));
}
