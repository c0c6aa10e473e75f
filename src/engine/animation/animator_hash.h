#pragma once
#include <string_view>

/// Names of states, tags and parameters are compared by this number. 0 stands for none.
constexpr int AnimatorHash(std::string_view name) {
    unsigned hash = 2166136261u;
    for (const char letter : name) hash = (hash ^ static_cast<unsigned char>(letter)) * 16777619u;
    return name.empty() ? 0 : hash == 0 ? 1 : static_cast<int>(hash);
}
