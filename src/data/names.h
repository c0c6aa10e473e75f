#pragma once
#include <array>
#include <string_view>
#include <utility>

// Names as the code has them, so that templates and logs need no second list.

namespace detail {

/// "OkCanvas" of `text`, a signature in which `before` stands in front of "Screens::OkCanvas"; empty for "(eBlur)7".
constexpr std::string_view LastName(std::string_view text, std::string_view before) {
    text.remove_prefix(text.find(before) + before.size());
    text = text.substr(0, text.find_first_of(";]"));
    return text[0] == '(' ? "" : text.substr(text.rfind(':') + 1);
}

template <auto value>
consteval std::string_view NameOf() {
    return LastName(__PRETTY_FUNCTION__, "value = ");
}

}  // namespace detail

template <class T>
constexpr std::string_view ClassName() {
    return detail::LastName(__PRETTY_FUNCTION__, "T = ");
}

/// `_speed` is "speed".
template <auto member>
consteval std::string_view MemberName() {
    const std::string_view name = detail::NameOf<member>();
    return name.substr(name.find_first_not_of('_'));
}

/// The names of an enumeration by their values, 0 to 127; empty where there is none.
template <class E>
inline constexpr auto kEnumNames = []<int... values>(std::integer_sequence<int, values...>) {
    return std::array{detail::NameOf<E(values)>()...};
}
(std::make_integer_sequence<int, 128>());
