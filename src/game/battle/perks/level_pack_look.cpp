#include "game/battle/perks/level_pack_look.h"

#include "engine/ui/canvas/color_effects.h"

namespace {

constexpr Color kTop = Color::Hex(0x7C8AD6), kBottom = Color::Hex(0x4A55A6);
constexpr Color kColoredTop = Color::Hex(0xFFC04A), kColoredBottom = Color::Hex(0xD0661E);

}  // namespace

void ShowLevelPackColor(const Ref<Gradient>& gradient, bool colored) {
    gradient->color1 = colored ? kColoredTop : kTop;
    gradient->color2 = colored ? kColoredBottom : kBottom;
}

Color LevelPackIconColor(const std::string& iconColor) {
    return iconColor.empty() ? Color() : Color::Hex(unsigned(std::stoul(iconColor, nullptr, 16)));
}
