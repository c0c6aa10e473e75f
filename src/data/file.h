#pragma once
#include <filesystem>
#include <string>
#include <vector>

class Json;

/// The whole file as it is. False when it cannot be read.
bool ReadFile(const std::filesystem::path& file, std::string& content);
/// Null when there is no JSON in it; why is added to `problems`.
Json ReadJson(const std::filesystem::path& file, std::vector<std::string>& problems);
