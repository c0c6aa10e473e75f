#pragma once
#include <fmt/core.h>

#include <string>
#include <vector>

enum class eLogLevel { Debug, Info, Warning, Error };

/// Lines for developers, in English. What the player reads comes from the string table.
class Log {
public:
    template <class... Args>
    static void Debug(fmt::format_string<Args...> text, const Args&... args) {
        Write(eLogLevel::Debug, fmt::vformat(text, fmt::make_format_args(args...)));
    }
    template <class... Args>
    static void Info(fmt::format_string<Args...> text, const Args&... args) {
        Write(eLogLevel::Info, fmt::vformat(text, fmt::make_format_args(args...)));
    }
    template <class... Args>
    static void Warning(fmt::format_string<Args...> text, const Args&... args) {
        Write(eLogLevel::Warning, fmt::vformat(text, fmt::make_format_args(args...)));
    }
    template <class... Args>
    static void Error(fmt::format_string<Args...> text, const Args&... args) {
        Write(eLogLevel::Error, fmt::vformat(text, fmt::make_format_args(args...)));
    }

    static void Write(eLogLevel level, const std::string& line);
    static void SetLevel(eLogLevel lowest);
    /// The error lines since the last call. Tests end with this being empty.
    static std::vector<std::string> TakeErrors();
};
