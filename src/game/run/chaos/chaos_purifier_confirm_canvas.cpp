/*
 * Shows what lifting the fog costs, and pays for it on a click. The price is read once when the
 * canvas opens, and the canvas closes only in the callback of LiftFog.
 */
#include "game/run/chaos/chaos_purifier_confirm_canvas.h"

#include "engine/core/scene_object.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/price_button.h"
#include "game/account/wallet/spending.h"
#include "game/basics/dialogs/tooltip_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/run/chaos/challenge.h"
#include "game/run/chaos/chaos_purifier.h"

void ChaosPurifierConfirmCanvas::Describe(Fields& fields) {
    using C = ChaosPurifierConfirmCanvas;
    fields.Add<&C::subTitleTransform, &C::todayFreePurifyAppliedTextObject, &C::priceButton,
               &C::challengeGatePillarSpawnEffectPrefab, &C::OnClickMoreButton, &C::OnClickButton>();
}

void ChaosPurifierConfirmCanvas::OnEnabled() {
    // OnDisabled takes the currency display away again, however the canvas was closed.
    CurrencySmallInfoCanvas::Show(true);
    RefreshInfo();
}

void ChaosPurifierConfirmCanvas::OnDisabled() {
    CurrencySmallInfoCanvas::Show(false);
}

void ChaosPurifierConfirmCanvas::RefreshInfo() {
    todayFreePurifyAppliedTextObject->SetActive(ChaosPurifier::IsFreeToday());
    // Kept for the click: what is checked and paid is what he has read, even if the day turns
    // meanwhile.
    _price = ChaosPurifier::Price();
    priceButton->Show(CurrencyData::Gold, _price);
}

void ChaosPurifierConfirmCanvas::OnClickMoreButton() {
    TooltipCanvas::Show(true, TooltipCanvas::Bottom, GetString("GameUI_ChaosPurifyMore"), 300, subTitleTransform,
                        {0, -35});
}

void ChaosPurifierConfirmCanvas::OnClickButton() {
    // Without enough gold nothing is sent, and the canvas stays open.
    if (!CheckCurrency(CurrencyData::Gold, _price)) return;
    LiftFog(_price, challengeGatePillarSpawnEffectPrefab, Bind([this] {
                CurrencySmallInfoCanvas::RefreshInfo();
                object().SetActive(false);
            }));
}
