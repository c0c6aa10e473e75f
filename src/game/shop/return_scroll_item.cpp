/*
 * Shows one pack from a table row, sells it through BuyWithMoney and plays the reveal once it is
 * credited. SetInfo has to come before a click, because the purchase and the reveal both read the
 * row it stores.
 */
#include "game/shop/return_scroll_item.h"

#include "data/drops.h"
#include "data/shop_rows.h"
#include "data/text_format.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/real_money.h"

void ReturnScrollItem::Describe(Fields& fields) {
    // The gold text may be missing from a layout, which is why SetInfo tests it before use.
    fields.AddOptional<&ReturnScrollItem::buyingGoldText>();
    fields.Add<&ReturnScrollItem::buyingReturnScrollText, &ReturnScrollItem::priceText,
               &ReturnScrollItem::OnClickButton, &ReturnScrollItem::OnClickDetailButton>();
}

void ReturnScrollItem::SetInfo(const ShopReturnScrollTableData& shopReturnScrollTableData) {
    _shopReturnScrollTableData = &shopReturnScrollTableData;
    if (buyingGoldText) buyingGoldText->text = FormatText("{0:N0}", {shopReturnScrollTableData.buyingGold});
    buyingReturnScrollText->text = FormatText("{0:N0}", {shopReturnScrollTableData.buyingReturnScrolls});
    priceText->text = MoneyText(shopReturnScrollTableData.eng, shopReturnScrollTableData.kor);
}

void ReturnScrollItem::OnClickButton() {
    BuyWithMoney(_shopReturnScrollTableData->serverItemId, Bind([this] { DropReturnScrollBox(); }));
}

void ReturnScrollItem::OnClickDetailButton() {
    UIInstanceManager::instance().ShowCanvasAsync("ReturnScrollInfoCanvas");
}

void ReturnScrollItem::DropReturnScrollBox() {
    const ShopReturnScrollTableData& pack = *_shopReturnScrollTableData;
    // Gold in the pack decides both the drop and its range: with 500 gold it is
    // kReturnScrollsAndGold over kBoxRange, with 0 it is kReturnScroll and a range of 0.
    RevealCurrency({.boxType = RandomBoxScreenCanvas::Gold,
                    .dropId = pack.buyingGold > 0 ? DropIds::kReturnScrollsAndGold : DropIds::kReturnScroll,
                    .gold = pack.buyingGold,
                    .returnScroll = pack.buyingReturnScrolls,
                    .range = pack.buyingGold > 0 ? DropProcessor::kBoxRange : 0});
}
