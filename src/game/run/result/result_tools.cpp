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

/// Whoever meets somebody new has enough to choose, and tries what is new to him.
void BattleResultCanvas::OfferTools() {
    const TimeSpaceData& tools = TimeSpaceData::instance();
    if (!ContentsManager::IsOpen(ContentsManager::TimeSpace) || !tools.grantNewEquip) return;
    if (EventManager::instance().HasCompany()) {
        _putsUpTools = &ToolChoice::TakeBest;
        return;
    }
    const std::vector<EquipDataPtr> choice = ToolChoice::Find();
    if (choice.empty()) return;
    const bool isFirstKnown = choice.front()->cachedEquipTableData() == WornTools::FindCarried();
    isFirstKnown ? AskForTool(choice.front(), choice.back()) : AskForTool(choice.back(), choice.front());
}

void BattleResultCanvas::AskForTool(const EquipDataPtr& known, const EquipDataPtr& other) {
    constexpr float kBetweenTwo = 12;
    const auto answer = [](const SceneObject& button, const char* words, const EquipDataPtr& tool) {
        const std::string gain = ToolChoice::GrowthBy(*tool).TellAttack();
        SetLocalizedText(
            button.GetInChildren<Text>(),
            GetString(words, GetString(tool->cachedEquipTableData()->nameId)) + (gain.empty() ? "" : '\n' + gain));
        return [tool](const Action& then) { ToolChoice::Take(tool, then); };
    };
    _keepsTool = answer(*keepObject, "GameUI_KeepTool", known);
    _putsUpTools = answer(*exitGroupObject, "GameUI_CarryTool", other);
    Rect& exit = exitGroupObject->Need<Rect>();
    exit.SetOffsets({keepObject->Need<Rect>().offsetMax().x + kBetweenTwo, exit.offsetMin().y}, exit.offsetMax());
    keepObject->SetActive(true);
    _advice.button = nullptr;
}

void BattleResultCanvas::LeaveWithTools(const std::function<void(const Action& then)>& take) {
    if (!take) return Leave({});
    for (const Ref<SceneObject>& button : {exitGroupObject, keepObject, leadObject}) button->SetActive(false);
    take(Bind([this] { Leave({}); }));
}
