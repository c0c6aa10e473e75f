/*
 * Turns a grade from 0 to 4 into a fixed colour, one for its metal and one for its written name,
 * with a single lookup behind both.
 */
#include "game/drops/grade_colors.h"

namespace {

// A grade below 0 or above 4 gets a default Color instead of a read past the array.
Color OfGrade(const std::array<Color, 5>& colors, int grade) {
    return grade >= 0 && grade < int(colors.size()) ? colors[std::size_t(grade)] : Color();
}

}  // namespace

Color GetGradeTitleBarColor(int grade) {
    static constexpr std::array kColors{Color::Hex(0x8E97B8), Color::Hex(0xD08A5A), Color::Hex(0xC9DCF8),
                                        Color::Hex(0xFFCB52), Color::Hex(0xFF8FA8)};
    return OfGrade(kColors, grade);
}

/// The dark metals are brighter here, to be read over the world.
Color GetGradeDropObjectNameColor(int grade) {
    static constexpr std::array kColors{Color::Hex(0xC3CBF2), Color::Hex(0xE8A273), Color::Hex(0xC9DCF8),
                                        Color::Hex(0xFFCB52), Color::Hex(0xFF8FA8)};
    return OfGrade(kColors, grade);
}
