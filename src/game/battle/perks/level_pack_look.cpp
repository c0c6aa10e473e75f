/*
 * Turns the kind and id of a table row into its look on a card: two gradient colours, the name of
 * a sign, and two yes-or-no answers. Colours come from a fixed list searched by exact kind, with
 * one pair for whatever is not found there. SignOf asks KeepsAlive first, so for those kinds the
 * id no longer matters.
 */
#include "game/battle/perks/level_pack_look.h"

#include <algorithm>
#include <array>

#include "data/skill_rows.h"
#include "engine/ui/canvas/color_effects.h"

namespace {

struct KindColor {
    std::string_view kind;
    Color top, bottom;
};

constexpr std::array kKinds = {
    KindColor{"Strike", Color::Hex(0xE0566A), Color::Hex(0x8A2450)},
    KindColor{"Stand", Color::Hex(0x2FB5A0), Color::Hex(0x145C6C)},
    KindColor{"Friend", Color::Hex(0x7CBF45), Color::Hex(0x2E6A3C)},
    KindColor{"Guard", Color::Hex(0x4698EA), Color::Hex(0x23479C)},
    KindColor{"Health", Color::Hex(0x4698EA), Color::Hex(0x23479C)},
    KindColor{"Flight", Color::Hex(0xA56CEB), Color::Hex(0x54309A)},
};
constexpr KindColor kOther{"", Color::Hex(0x7C8AD6), Color::Hex(0x4A55A6)};
constexpr Color kColoredBottom = Color::Hex(0xD0661E);

}  // namespace

void ShowLevelPackColor(const Ref<Gradient>& gradient, std::string_view kind, bool colored) {
    const auto found = std::ranges::find(kKinds, kind, &KindColor::kind);
    const KindColor& color = found == kKinds.end() ? kOther : *found;
    gradient->color1 = color.top;
    // Only the lower colour gives way: a colored "Strike" keeps 0xE0566A above and gets 0xD0661E
    // below in place of 0x8A2450.
    gradient->color2 = colored ? kColoredBottom : color.bottom;
}

const char* SignOf(const LevelPackTableData& row) {
    if (KeepsAlive(row)) return "IconHeart";
    if (row.levelPackId == "SpGain" || row.levelPackId == "ReturnValve") return "IconUltimate";
    return row.levelPackId == "Gleaner" ? "IconGold" : kSignOfDamage;
}

bool IsOnlyFigure(const LevelPackTableData& row) {
    return row.kind == "Number" || row.kind == "Health";
}

bool KeepsAlive(const LevelPackTableData& row) {
    return row.kind == "Guard" || row.kind == "Health";
}
