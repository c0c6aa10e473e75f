/*
 * Offers a newly won tool beside the known one and hands each choice to a callback. Offer keeps
 * the tools and the callback that Take uses, so it must run before a click arrives.
 */
#include "game/run/result/tool_pair.h"

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/draw/sprite.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/tool_choice.h"

void ToolPair::Describe(Fields& fields) {
    using T = ToolPair;
    fields.Add<&T::question, &T::pictures, &T::nameTexts, &T::useTexts, &T::heldObjects, &T::OnClickWon,
               &T::OnClickKnown>();
}

void ToolPair::Offer(const EquipDataPtr& won, const EquipDataPtr& known,
                     std::function<void(const EquipDataPtr&)> taken) {
    _tools = {won, known};
    _taken = std::move(taken);
    for (std::size_t i = 0; i < _tools.size(); ++i) {
        const EquipTableData& row = *_tools[i]->cachedEquipTableData();
        pictures[i]->sprite = LoadNow<Sprite>(row.shotAddress);
        SetLocalizedText(nameTexts[i],
                         GetString(i == 0 ? "GameUI_TakeTool" : "GameUI_KeepTool", GetString(row.nameId)));
        // 1 - i is the other one of the pair: 1 for the new tool, 0 for the known one.
        SetLocalizedText(useTexts[i], ToolChoice::TellDifference(*_tools[i], *_tools[1 - i]));
        heldObjects[i]->SetActive(false);
    }
    _isOpen = true;
    object().SetActive(true);
}

void ToolPair::Take(int index) {
    _isOpen = false;
    for (std::size_t i = 0; i < heldObjects.size(); ++i) heldObjects[i]->SetActive(int(i) == index);
    // Called last, so that the listener finds the choice marked and isOpen() false. The tools are
    // kept, and a later click can choose again.
    _taken(_tools[std::size_t(index)]);
}
