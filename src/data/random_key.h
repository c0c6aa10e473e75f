#pragma once
#include <string>

/// So many hexadecimal digits that nobody can guess.
std::string RandomKey(int digits);
