#pragma once
#include <string>

/// The value of a text, or no number at all, which lies within no range.
float ReadFloat(const std::string& text);

/// Devices cut rolled values to four decimals and write seven digits: so much may a value lie outside.
bool Within(float value, float least, float most);

/// A random option as it travels, "Kind:value".
struct RolledOption {
    std::string kind;
    float value = 0;

    static RolledOption Read(const std::string& text);
};
