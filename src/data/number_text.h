#pragma once
#include <string>
#include <string_view>

// Numbers as text, the same on every device: the decimal sign is always a point.

/// Seven digits at most, without trailing zeros: 0.1f is "0.1".
std::string NumberText(float value);
/// Fifteen digits at most.
std::string NumberText(double value);

/// The whole text must be the number, blanks around it aside. Leaves the value alone and answers false otherwise.
bool ParseNumber(std::string_view text, int& value);
bool ParseNumber(std::string_view text, float& value);
