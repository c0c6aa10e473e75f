#pragma once
#include <string>
#include <string_view>

/// Letters of a UTF-8 text. What is not UTF-8 reads as U+FFFD, so that outside input is safe.
std::u32string FromUtf8(std::string_view text);

std::string ToUtf8(std::u32string_view letters);
void AppendUtf8(std::string& text, char32_t letter);
