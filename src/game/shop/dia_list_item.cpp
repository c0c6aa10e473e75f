/*
 * Shows a pack of Pearls with its price and bonus text, and sells it for real money. SetInfo must
 * come first, because the click, the box size and the reveal all read the row it keeps. DropDiaBox
 * is handed to the purchase as its callback.
 */
#include "game/shop/dia_list_item.h"

#include "data/drops.h"
#include "data/shop_rows.h"
#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/shop/currency_reveal.h"
#include "game/shop/real_money.h"

void DiaListItem::Describe(Fields& fields) {
    fields.Add<&DiaListItem::amountText, &DiaListItem::priceText, &DiaListItem::addObject, &DiaListItem::addText,
               &DiaListItem::OnClickButton>();
}

void DiaListItem::SetInfo(const ShopDiamondTableData& shopDiamondTableData) {
    _shopDiamondTableData = &shopDiamondTableData;
    amountText->text = FormatText("{0:N0}", {shopDiamondTableData.buyingGems});
    priceText->text = MoneyText(shopDiamondTableData.eng, shopDiamondTableData.kor);
    addObject->SetActive(!shopDiamondTableData.addText.empty());
    if (!shopDiamondTableData.addText.empty()) SetLocalizedText(addText, GetString(shopDiamondTableData.addText));
}

void DiaListItem::OnClickButton() {
    BuyWithMoney(_shopDiamondTableData->serverItemId, Bind([this] { DropDiaBox(); }));
}

bool DiaListItem::IsBigDiaBox() const {
    const std::string& pack = _shopDiamondTableData->diamondPack;
    // The last character of the pack's name decides: an ending of 4, 5 or 6 is big, 3 is not. The
    // empty check must come first, as back() needs at least one character.
    return !pack.empty() && pack.back() >= '4' && pack.back() <= '6';
}

void DiaListItem::DropDiaBox() {
    RevealCurrency({.boxType = IsBigDiaBox() ? RandomBoxScreenCanvas::Dia4_6 : RandomBoxScreenCanvas::Dia1_3,
                    .dropId = DropIds::kDiamond,
                    .dia = _shopDiamondTableData->buyingGems});
}
