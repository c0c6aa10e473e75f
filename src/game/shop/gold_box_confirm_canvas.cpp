/*
 * Shows what a pack of gold brings and costs, buys it on OK and then plays the reveal. ShowCanvas
 * must come first, because the purchase uses the row and the amount it stores. The balance is
 * checked by GoldListItem before it opens this canvas.
 */
#include "game/shop/gold_box_confirm_canvas.h"

#include "data/drops.h"
#include "data/shop_rows.h"
#include "data/text_format.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/shop/currency_reveal.h"

void GoldBoxConfirmCanvas::Describe(Fields& fields) {
    fields.Add<&GoldBoxConfirmCanvas::goldBoxImage, &GoldBoxConfirmCanvas::amountText,
               &GoldBoxConfirmCanvas::priceButton, &GoldBoxConfirmCanvas::OnClickOkButton>();
}

void GoldBoxConfirmCanvas::ShowCanvas(const ShopGoldTableData& shopGoldTableData, const Asset<Sprite>& goldBoxSprite) {
    _shopGoldTableData = &shopGoldTableData;
    goldBoxImage->sprite = goldBoxSprite;
    // Worked out once and kept, so the sum shown, the sum requested and the sum revealed are one
    // number.
    _gold = PlayerData::instance().GoldOfPack(shopGoldTableData.buyingGold);
    amountText->text = FormatText("{0:N0}", {_gold});
    priceButton->Show(CurrencyData::Diamond, shopGoldTableData.requiredDiamond);
}

void GoldBoxConfirmCanvas::OnClickOkButton() {
    const ShopGoldTableData& pack = *_shopGoldTableData;
    // The amount is copied into the callback, so a later ShowCanvas for another pack cannot change
    // what this purchase reveals.
    PlayFabApiManager::instance().RequestBuyGoldBox(
        pack.serverItemId, pack.requiredDiamond, _gold, Bind([this, gold = _gold] {
            RevealCurrency({.boxType = RandomBoxScreenCanvas::Gold, .dropId = DropIds::kGold, .gold = gold},
                           Bind([this] { object().SetActive(false); }));
        }));
}
