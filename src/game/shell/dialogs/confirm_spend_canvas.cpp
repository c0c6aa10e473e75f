/*
 * Asks the player to confirm a purchase: fills in texts and price, marks the price when the wallet
 * is short, and passes the OK click to the caller's action. While it is open it may hold one claim
 * on the small wallet display, which OnDisabled gives back.
 */
#include "game/shell/dialogs/confirm_spend_canvas.h"

#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/shell/dialogs/currency_small_info_canvas.h"
#include "game/shell/text/text_extension.h"
#include "game/shell/text/ui_string.h"

void ConfirmSpendCanvas::Describe(Fields& fields) {
    using C = ConfirmSpendCanvas;
    fields("titleText", &C::titleText)("messageText", &C::messageText)("priceText", &C::priceText);
    fields("priceTypeObjectList", &C::priceTypeObjectList)("priceGrayscaleEffect", &C::priceGrayscaleEffect);
    fields("priceButton", &C::priceButton)("OnClickOkButton", &C::OnClickOkButton);
}

void ConfirmSpendCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                    CurrencyData::eCurrencyType currencyType, int spendCount,
                                    bool showCurrencySmallInfoCanvas, Action okAction) {
    object().SetActive(show);
    // Hiding leaves texts and action as they were.
    if (!show) return;
    SetLocalizedText(titleText, title);
    SetLocalizedText(messageText, message);
    priceText->text = FormatText("{0:N0}", {spendCount});

    const CurrencyData& wallet = CurrencyData::instance();
    // Gold is compared with gold, every other currency type with dia. Having exactly spendCount is
    // enough.
    const bool isShort = (currencyType == CurrencyData::Gold ? wallet.gold : wallet.dia) < spendCount;
    priceButton->flat = isShort;
    for (std::size_t i = 0; i < priceTypeObjectList.size(); ++i) {
        priceTypeObjectList[i]->SetActive(int(i) == currencyType);
        priceGrayscaleEffect[i]->SetEnabled(isShort);
    }

    _okAction = std::move(okAction);
    // The flag remembers the claim, so showing the dialog twice in a row claims once and matches
    // the single release in OnDisabled.
    if (showCurrencySmallInfoCanvas && !std::exchange(_showCurrencySmallInfoCanvas, true))
        CurrencySmallInfoCanvas::Show(true);
}

void ConfirmSpendCanvas::OnClickOkButton() {
    // Runs even when the price is marked as short, so the action has to deal with that case. The
    // local copy stays valid if the action calls ShowCanvas and replaces _okAction.
    if (const Action action = _okAction) action();
}

void ConfirmSpendCanvas::OnDisabled() {
    if (std::exchange(_showCurrencySmallInfoCanvas, false)) CurrencySmallInfoCanvas::Show(false);
}
