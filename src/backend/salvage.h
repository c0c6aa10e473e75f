#pragma once
#include <string>

class Database;

/// Copies into an empty store what can still be read of a damaged one.
void CopyReadable(const std::string& damaged, Database& into);
