// What becomes of the tools that he has won: he says it where they lie before him, and not once more at home.

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"
#include "game/account/time_space_data.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/worn_tools.h"
#include "game/equip/tool_choice.h"
#include "game/run/result/battle_result_canvas.h"

/// Before he goes on to whoever waits, too: no page more.
void BattleResultCanvas::OfferTools() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace) || !tools.grantNewEquip) return;
    const std::vector<EquipDataPtr> choice = ToolChoice::Find();
    if (choice.empty()) {
        if (EventManager::instance().HasCompany()) _putsUpTools = &ToolChoice::TakeBest;
        return;
    }
    const bool isFirstKnown = choice.front()->cachedEquipTableData() == WornTools::FindCarried();
    isFirstKnown ? AskForTool(choice.front(), choice.back()) : AskForTool(choice.back(), choice.front());
}

void BattleResultCanvas::AskForTool(const EquipDataPtr& known, const EquipDataPtr& other) {
    constexpr float kBetweenTwo = 12;
    _wayOn = exitGroupObject->GetInChildren<Text>()->text;
    const auto answer = [](const SceneObject& button, const char* words, const EquipDataPtr& tool,
                           const EquipDataPtr& beside) {
        Text& label = *button.GetInChildren<Text>();
        label.wrap = false;
        SetLocalizedText(&label, GetString(words, GetString(tool->cachedEquipTableData()->nameId)) + "\n<size=24>" +
                                     ToolChoice::TellDifference(*tool, *beside) + "</size>");
        return [tool](const Action& then) { ToolChoice::Take(tool, then); };
    };
    _keepsTool = answer(*keepObject, "GameUI_KeepTool", known, other);
    _putsUpTools = answer(*exitGroupObject, "GameUI_CarryTool", other, known);
    Rect& exit = exitGroupObject->Need<Rect>();
    exit.SetOffsets({keepObject->Need<Rect>().offsetMax().x + kBetweenTwo, exit.offsetMin().y}, exit.offsetMax());
    keepObject->SetActive(true);
    _advice.button = nullptr;
}

/// He has answered, and somebody new waits.
void BattleResultCanvas::ShowWayOn() {
    Rect& exit = exitGroupObject->Need<Rect>();
    exit.SetOffsets({keepObject->Need<Rect>().offsetMin().x, exit.offsetMin().y}, exit.offsetMax());
    Text& label = *exitGroupObject->GetInChildren<Text>();
    label.wrap = true;
    SetLocalizedText(&label, _wayOn);
    _putsUpTools = nullptr;
    exitGroupObject->SetActive(true);
}

void BattleResultCanvas::LeaveWithTools(const std::function<void(const Action& then)>& take) {
    if (!take) return Leave({});
    for (const Ref<SceneObject>& button : {exitGroupObject, keepObject, leadObject}) button->SetActive(false);
    const bool isOnHisWay = !_keepsTool || !EventManager::instance().HasCompany();
    take(Bind([this, isOnHisWay] { isOnHisWay ? Leave({}) : ShowWayOn(); }));
}
