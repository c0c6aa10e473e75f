/*
 * Shows a box with its price, tells the odds of a tool by grade on request, and buys the box for
 * diamonds. ShowCanvas has to run before the OK handler, which reads the row and the box size
 * stored there. A purchase goes through a balance check, a drop, a server request that carries
 * DropManager's lobby drop info, and a reveal that ends in the result screen. The lobby info is
 * cleared only after the answer has come.
 */
#include "game/shop/equip_box_confirm_canvas.h"

#include <array>

#include "data/drops.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/drop_manager.h"
#include "game/shop/boxes/equip_box_result_canvas.h"
#include "game/shop/currency_reveal.h"

void EquipBoxConfirmCanvas::Describe(Fields& fields) {
    fields.Add<&EquipBoxConfirmCanvas::equipBoxNameText, &EquipBoxConfirmCanvas::equipBoxAddText,
               &EquipBoxConfirmCanvas::miniBoxImage, &EquipBoxConfirmCanvas::bigBoxImage,
               &EquipBoxConfirmCanvas::infoButton, &EquipBoxConfirmCanvas::priceButton,
               &EquipBoxConfirmCanvas::OnClickInfoButton, &EquipBoxConfirmCanvas::OnClickOkButton>();
}

std::string EquipBoxConfirmCanvas::TellOfContents(const ShopBoxTableData& box) {
    // The general text needs both conditions: the pack is EquipmentBox1 and AreToolsInBoxesBetter
    // is still false. Otherwise the row's own addText key is looked up.
    const bool isOne = box.boxPack == "EquipmentBox1";
    return GetString(isOne && !DropManager::AreToolsInBoxesBetter() ? "ShopUIMore_EquipmentBoxAny" : box.addText);
}

void EquipBoxConfirmCanvas::ShowCanvas(const ShopBoxTableData& box, bool miniBox) {
    _box = &box;
    _miniBox = miniBox;
    SetLocalizedText(equipBoxNameText, GetString(box.boxName));
    SetLocalizedText(equipBoxAddText, TellOfContents(box));
    // The two images share one flag, so exactly one of them is active after each call.
    miniBoxImage->SetActive(miniBox);
    bigBoxImage->SetActive(!miniBox);
    priceButton->Show(CurrencyData::Diamond, box.requiredDiamond);
}

void EquipBoxConfirmCanvas::OnClickInfoButton() {
    ShowExplanation(OddsText(), infoButton);
}

/// The odds of the next tool, by grade.
std::string EquipBoxConfirmCanvas::OddsText() {
    const TableDataManager& tables = TableDataManager::instance();
    // The rate follows the current count in DropManager, so the odds are worked out afresh at each
    // click and not kept.
    const float notStreakRate = tables.FindNotStreakAdjustWeight(DropManager::instance().GetCurrentNotSteakCount());
    // One slot per grade, 0 to 4. The checked at() below throws for a grade outside that range
    // instead of writing past the array.
    std::array<float, 5> weights{};
    float total = 0;
    for (const EquipTableData& item : tables.equipTable.dataArray) {
        const float weight = DropManager::GetBoxWeight(item, notStreakRate);
        weights.at(std::size_t(item.grade)) += weight;
        total += weight;
    }
    std::string text;
    for (std::size_t grade = 0; grade < weights.size(); ++grade) {
        // A grade without weight gets no line. If no grade has any, the text stays empty and the
        // division by total is never reached.
        if (weights[grade] <= 0) continue;
        if (!text.empty()) text += '\n';
        // Each share is taken of the sum of all weights: 3 and 1 make a total of 4 and read 75%
        // and 25%. A decimal appears only where there is one, as in 12.5%.
        text += FormatText("{0} {1:0.#}%", {GetString("ShopUI_EquipmentByGrade" + std::to_string(grade)),
                                            100 * weights[grade] / total});
    }
    return text;
}

void EquipBoxConfirmCanvas::OnClickOkButton() {
    if (!CheckCurrency(CurrencyData::Diamond, _box->requiredDiamond)) return;
    // The drop is made before the request below reads the lobby info. The callback keeps this same
    // reward, so the reveal plays what was drawn here.
    const Ref<DropProcessor> reward =
        _miniBox ? DropProcessor::DropReward(DropIds::kEquipBox1, 0) : DropProcessor::DropReward(DropIds::kEquipBox8);
    PlayFabApiManager::instance().RequestEquipBox(
        DropManager::instance().GetLobbyDropItemInfo(), _box->requiredDiamond, 0, 0, "",
        Bind([this, reward](bool, const std::string& itmRet) { RevealItems(reward, itmRet); }));
}

void EquipBoxConfirmCanvas::RevealItems(const Ref<DropProcessor>& reward, const std::string& itmRet) {
    RefreshShopWallet();
    DropManager::instance().ClearLobbyDropInfo();
    const std::vector<EquipDataPtr> items = TimeSpaceData::DeserializeItemGrantResult(itmRet);
    // The number of tools in the answer picks the screen, not _miniBox: one gives Equip1, any
    // other number, even none, gives Equip8. The list is captured by value because it must outlive
    // this call.
    RandomBoxScreenCanvas::Reveal(
        items.size() == 1 ? RandomBoxScreenCanvas::Equip1 : RandomBoxScreenCanvas::Equip8, reward,
        [items] { EquipBoxResultCanvas::Show(items); }, Bind([this] { object().SetActive(false); }));
}
