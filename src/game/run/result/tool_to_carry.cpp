/*
 * Fills one card in a choice between two tools, with its picture, grade colour, way of fighting
 * and the difference in attack to the other tool.
 */
#include "game/run/result/tool_to_carry.h"

#include <cstdlib>

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/grade_colors.h"
#include "game/equip/tool_choice.h"

void ToolToCarry::Describe(Fields& fields) {
    using T = ToolToCarry;
    fields.Add<&T::pictureImage, &T::frameImage, &T::nameText, &T::wayText, &T::attackText, &T::chosenObject>();
}

void ToolToCarry::Show(const EquipDataPtr& tool, const EquipDataPtr& other, bool isChosen) {
    constexpr Color kMore = Color::Hex(0x8CF0A0), kNotMore = Color::Hex(0xC3CBF2);
    const EquipTableData& row = *tool->cachedEquipTableData();
    pictureImage->sprite = LoadNow<Sprite>(row.shotAddress);
    frameImage->color = GetGradeTitleBarColor(row.grade);
    SetLocalizedText(nameText, GetString(row.nameId));
    SetLocalizedText(wayText, ToolChoice::TellWay(*tool));
    // Above 0 this tool hits harder than the other one, below 0 less hard. At 0 the line is
    // hidden, though its text is still set.
    const int more = ToolChoice::MoreThanWith(other, tool);
    attackText->color = more > 0 ? kMore : kNotMore;
    attackText->object().SetActive(more != 0);  // else he chooses how to fight
    // The words carry the sign, so the number goes without it: -12 becomes "HeroUI_HitsLessHard"
    // with 12.
    SetLocalizedText(attackText, GetString(more > 0 ? "HeroUI_HitsHarder" : "HeroUI_HitsLessHard", std::abs(more)));
    chosenObject->SetActive(isChosen);
}
