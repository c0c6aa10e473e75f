/*
 * Shows spare tools in a pickable grid and sells the picked ones for gold. Opening fills the grid,
 * and a change of the selection runs OnMultiSelectMaterial, which brings the count, the sell
 * button and the price on EquipSellGround up to date. A click on the sell button ends in Sell,
 * sometimes after a question, and the grid loses the sold tools only in the callback of the
 * request.
 */
#include "game/equip/equip_sell_canvas.h"

#include <algorithm>

#include "data/equip_rows.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/time_space_data.h"
#include "game/account/wallet/currency_small_info.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/dialogs/toast_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/equip/auto_select_canvas.h"
#include "game/equip/equip_grid.h"
#include "game/equip/equip_order.h"
#include "game/equip/equip_pick.h"
#include "game/equip/equip_rolls.h"
#include "game/equip/equip_sell_ground.h"

namespace {

constexpr int BASE_GRADE = 3;  // from here on it is a pity

}  // namespace

void EquipSellCanvas::Describe(Fields& fields) {
    EquipShowCanvasBase::Describe(fields);
    using E = EquipSellCanvas;
    fields.Add<&E::currencySmallInfo, &E::selectCountText, &E::emptyText, &E::pick, &E::sellButton,
               &E::OnClickAutoSelect, &E::OnClickSellButton>();
}

void EquipSellCanvas::MakeRoom() {
    UIInstanceManager::instance().ShowCanvasAsync("EquipSellCanvas", [] { ShowToast("GameUI_ManageInventory"); });
}

void EquipSellCanvas::OnOpened() {
    EquipShowCanvasBase::OnOpened();
    pick->changed = Bind([this] { OnMultiSelectMaterial(); });
    std::vector<EquipDataPtr> items = ListSpareEquip();
    SortEquip(items, eEquipOrder::LeastValuable);
    pick->Show(std::move(items));
    // Called by hand so that count, button and price fit the new list even if nothing has been
    // picked yet.
    OnMultiSelectMaterial();
}

void EquipSellCanvas::OnClosed() {
    EquipShowCanvasBase::OnClosed();
    TimeSpaceData::instance().ResetNewEquip();
}

int EquipSellCanvas::GetPrice() const {
    int price = 0;
    // An empty selection gives 0, so the price on the ground runs back to 0 when the last tool is
    // unpicked.
    for (const EquipDataPtr& item : pick->picked()) price += PricesOf(*item).sellGold;
    return price;
}

void EquipSellCanvas::OnMultiSelectMaterial() {
    selectCountText->text = pick->GetCountOrInventoryText();
    emptyText->SetActive(pick->grid->items().empty());
    // Flat is only the look of the button: a click with nothing picked still arrives and is
    // answered with a toast.
    sellButton->flat = pick->picked().empty();
    EquipSellGround::instance().SetTargetPrice(GetPrice());
}

// ---- Buttons

void EquipSellCanvas::OnClickAutoSelect() {
    AutoSelectCanvas::Open(pick, BASE_GRADE);
}

void EquipSellCanvas::OnClickSellButton() {
    const std::vector<EquipDataPtr>& items = pick->picked();
    if (items.empty()) return ShowToast("EquipUI_SelectMaterial");
    // One tool of BASE_GRADE or above is enough to ask: grades 1, 2 and 3 bring up the question,
    // grades 1, 2 and 2 are sold at once.
    const bool isPity = std::any_of(items.begin(), items.end(), [](const EquipDataPtr& item) {
        return item->cachedEquipTableData()->grade >= BASE_GRADE;
    });
    isPity ? AskYesNo("EquipUI_SpareTools", "EquipUI_WarningSell", "EquipUI_Sell", Bind([this] { Sell(); })) : Sell();
}

void EquipSellCanvas::Sell() {
    // The callback holds its own copies of the picked tools and the price. The selection can
    // change before the answer comes, and RemoveFromGrid must not work on the list it is changing.
    PlayFabApiManager::instance().RequestSellEquip(
        pick->picked(), GetPrice(), Bind([this, sold = pick->picked(), price = GetPrice()] {
            currencySmallInfo->RefreshInfo();
            pick->RemoveFromGrid(sold);
            ToastCanvas::instance().ShowToast(GetString("EquipUI_SellComplete", int(sold.size()), price));
        }));
}
