/*
 * Adds up the UTF-16 units of a text, each multiplied by its place counted from 1, onto a start
 * value, modulo 2^32. Load comes first: until then the start is 0 and no request has a word.
 */
#include "data/integrity.h"

#include <fmt/format.h>

#include "data/file.h"
#include "data/json.h"
#include "data/utf8.h"

// A second Load replaces the start value, but words it does not mention stay.
void IntegritySum::Load(const std::string& file, std::vector<std::string>& problems) {
    const Json settings = ReadJson(file, problems);
    _start = static_cast<std::uint32_t>(settings["start"].ToInt64());
    for (const auto& [request, word] : settings["words"].members()) _words[request] = word.ToText();
}

std::string IntegritySum::Of(std::string_view text) const {
    std::uint32_t sum = _start;
    std::uint32_t position = 0;
    // Counted in UTF-16 units: what lies beyond 0xFFFF takes two.
    for (const char32_t character : FromUtf8(text)) {
        if (character > 0xFFFF) {
            // The high surrogate takes the earlier place: U+1F3EE counts as 0xD83C, then 0xDFEE.
            sum += (0xD800 + ((character - 0x10000) >> 10)) * ++position;
            sum += (0xDC00 + (character & 0x3FF)) * ++position;
        } else {
            sum += character * ++position;
        }
    }
    return fmt::format("{:x}", sum);
}

std::string IntegritySum::OfRequest(std::string_view text, const std::string& request) const {
    // A request without a word still gets the underscore: "a" is summed as "a_".
    const auto word = _words.find(request);
    return Of(fmt::format("{}_{}", text, word == _words.end() ? "" : word->second));
}
