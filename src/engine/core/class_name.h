/*
 * Cuts a class name from the compiler's text for the function.
 */
#pragma once
#include <string_view>

/// "OkCanvas", without namespaces.
template <class T>
constexpr std::string_view ClassName() {
    std::string_view name = __PRETTY_FUNCTION__;  // … [with T = OkCanvas; …]
    name.remove_prefix(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    // Without a colon, npos + 1 is 0 and the name stays whole.
    return name.substr(name.rfind(':') + 1);
}
