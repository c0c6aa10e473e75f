/*
 * Fills one entry in the list of gold packs and opens the confirmation dialog when it is clicked.
 * SetInfo must run before a click, since the handler reads the stored row. Nothing is bought here:
 * the dialog receives the row and the picture and makes the purchase itself.
 */
#include "game/shop/gold_list_item.h"

#include "data/shop_rows.h"
#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/shop/gold_box_confirm_canvas.h"

void GoldListItem::Describe(Fields& fields) {
    fields.Add<&GoldListItem::goldBoxImage, &GoldListItem::amountText, &GoldListItem::priceButton,
               &GoldListItem::extraObject, &GoldListItem::extraText, &GoldListItem::OnClickButton>();
}

void GoldListItem::SetInfo(const ShopGoldTableData& shopGoldTableData) {
    _shopGoldTableData = &shopGoldTableData;
    // The dialog calls GoldOfPack with the same value, so list and dialog agree as long as its
    // result does.
    amountText->text = FormatText("{0:N0}", {PlayerData::instance().GoldOfPack(shopGoldTableData.buyingGold)});
    priceButton->Show(CurrencyData::Diamond, shopGoldTableData.requiredDiamond);
    // Switched both ways, so an entry that is filled again with a plain pack loses its extra
    // label.
    extraObject->SetActive(!shopGoldTableData.addText.empty());
    if (!shopGoldTableData.addText.empty())
        SetLocalizedText(extraText, GetString(shopGoldTableData.addText, shopGoldTableData.addTextValue));
}

void GoldListItem::OnClickButton() {
    // Without enough diamonds the dialog is not opened at all.
    if (!CheckCurrency(CurrencyData::Diamond, _shopGoldTableData->requiredDiamond)) return;
    // The canvas opens asynchronously, so it is filled in the callback. The row and the sprite are
    // read at that moment, not at the click.
    UIInstanceManager::instance().ShowCanvasAsync(
        "GoldBoxConfirmCanvas",
        Bind([this] { GoldBoxConfirmCanvas::instance().ShowCanvas(*_shopGoldTableData, goldBoxImage->sprite); }));
}
