#pragma once
#include <string>

/// "12,345", then "123.4K" and "1.234M": what grows by a third looks a third larger, however large it is. Each language
/// has its own steps.
std::string ShortNumber(double value);
