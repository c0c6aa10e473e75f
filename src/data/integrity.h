#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

/// The sum that requests carry about what was computed on the device. Client and back end take it over the same text;
/// the start value and the words that some requests append come from one file that both read.
class IntegritySum {
public:
    /// Reads {"start": 1, "words": {"Research": "abc"}}. What is wrong is added to `problems`.
    void Load(const std::string& file, std::vector<std::string>& problems);

    /// Lower-case hexadecimal digits.
    std::string Of(std::string_view text) const;
    /// The sum of the text followed by "_" and the word of that request.
    std::string OfRequest(std::string_view text, const std::string& request) const;

private:
    std::uint32_t _start = 0;
    std::unordered_map<std::string, std::string> _words;
};
