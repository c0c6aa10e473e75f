/*
 * Reads whole files into memory, and JSON on top of that, with failures told by the result or in a
 * list of problems.
 */
#include "data/file.h"

#include <fstream>

#include "data/json.h"

bool ReadFile(const std::filesystem::path& file, std::string& content) {
    // Opened at its end, so that tellg gives the size.
    std::ifstream in(file, std::ios::binary | std::ios::ate);
    if (!in || !std::filesystem::is_regular_file(file)) return false;
    content.resize(std::size_t(in.tellg()));
    in.seekg(0);
    return bool(in.read(content.data(), std::streamsize(content.size())));
}

Json ReadJson(const std::filesystem::path& file, std::vector<std::string>& problems) {
    std::string text;
    Json json;
    std::string error = "cannot be read";
    // The preset error stands when reading fails, since Parse is then not called.
    if (!ReadFile(file, text) || !Json::Parse(text, json, &error)) problems.push_back(file.string() + ": " + error);
    return json;
}
