/*
 * Fills a card with an errand's gold, name, goal and condition, and sends the index it was filled
 * with when the card is touched, so RefreshInfo has to come before OnClickButton.
 */
#include "game/lobby/quest_info_item.h"

#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/field/power_source.h"
#include "game/lobby/quest_canvases.h"
#include "game/run/gate_pillar.h"

void QuestInfoItem::Describe(Fields& fields) {
    fields.Add<&QuestInfoItem::titleText, &QuestInfoItem::contentText, &QuestInfoItem::goldText,
               &QuestInfoItem::OnClickButton>();
    // QuestSelectCanvas sets it on its two cards and QuestInfoCanvas leaves it alone, so a card
    // may do without.
    fields.AddOptional<&QuestInfoItem::chooseFace>();
}

void QuestInfoItem::RefreshInfo(const QuestData::QuestInfo& questInfo) {
    _idx = questInfo.idx;
    goldText->text = FormatText("+{0:N0}", {questInfo.rwd});
    const SubQuestTableData* row = TableDataManager::instance().FindSubQuestTableData(questInfo.tp);
    // An unknown type leaves the texts as they are; index and gold have been set by then.
    if (!row) return;
    SetLocalizedText(titleText, GetString(row->nameId));
    std::string content = GetString(row->descriptionId, questInfo.cnt);
    if (questInfo.cdtn != QuestData::None) content += '\n' + GetConditionText(questInfo);
    SetLocalizedText(contentText, content);
}

std::string QuestInfoItem::GetConditionText(const QuestData::QuestInfo& questInfo) {
    // Stays empty for a condition other than these two.
    std::string who;
    if (questInfo.cdtn == QuestData::Grade) who = GetString("GameUI_CharGrade" + std::to_string(questInfo.param));
    if (questInfo.cdtn == QuestData::PowerSource) who = GetString(PowerSource::Index2SmallName(questInfo.param));
    return GetString("QuestUI_Condition", who);
}

void QuestInfoItem::OnClickButton() {
    // The answer comes later, when the canvas and the gate may be gone, so both are looked up then
    // and nothing is captured.
    PlayFabApiManager::instance().RequestSelectQuest(_idx, [] {
        if (QuestSelectCanvas::Exists()) QuestSelectCanvas::instance().object().SetActive(false);
        if (GatePillar::IsShown()) GatePillar::instance().RefreshIndicator();  // its sign may name it
        ShowToast("QuestUI_AcceptQuest");
    });
}
