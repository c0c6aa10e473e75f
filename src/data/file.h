#pragma once
#include <filesystem>
#include <string>

/// The whole file as it is. False when it cannot be read.
bool ReadFile(const std::filesystem::path& file, std::string& content);
