#pragma once
#include <filesystem>
#include <string>
#include <vector>

#include "engine/input/input.h"

/// Touches from a file instead of a hand, one a line: the second at which it happens, and what.
///
///     0.5  tap 360 640              places as on a picture 720 wide, from its upper left corner
///     1    drag 360 900 360 400 0.3 in that many seconds
///     2    click OkCanvas/Panel/Ok
///     2.5  key Escape
///     3    text Hello
///
/// Empty lines and those that begin with # are left out.
class InputScript {
public:
    /// Plays it from the coming frame on. False after an error line when the file cannot be read or a line means
    /// nothing.
    static bool Play(const std::filesystem::path& file);

private:
    struct Step {
        double time;
        enum class eKind { Touch, Click, Key, Text } kind;
        Touch touch;
        std::string text;
    };

    static bool ReadLine(const std::string& line);
    static void Advance();

    inline static std::vector<Step> s_steps;  // by time
    inline static std::size_t s_next = 0;
    inline static double s_start = 0;
};
