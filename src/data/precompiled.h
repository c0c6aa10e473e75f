#pragma once
// The standard headers that nearly every file needs. Nothing of our own: a change here rebuilds everything.

// The compiler makes anew in every source what inline functions of these headers call, wanted or not. So do without
// Bessel functions and numbers as wide texts.
#include <cstddef>
#undef _GLIBCXX_USE_STD_SPEC_FUNCS
#undef _GLIBCXX_USE_C99_WCHAR

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

// What a constant needs is made at once, and only here: strings of all kinds.
static_assert([] {
    using namespace std::literals;
    return ""s.empty() && L""s.empty() && u8""s.empty() && u""s.empty() && U""s.empty();
}());
