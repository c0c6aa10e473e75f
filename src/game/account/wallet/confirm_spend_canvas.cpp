/*
 * Fills the dialog from a single `ShowCanvas` call and keeps the action for the button. The small
 * currency canvas can be opened along with it, and a flag remembers this so that disabling the
 * dialog closes it again.
 */
#include "game/account/wallet/confirm_spend_canvas.h"

#include "engine/ui/widgets/text.h"
#include "game/account/wallet/currency_small_info_canvas.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void ConfirmSpendCanvas::Describe(Fields& fields) {
    using C = ConfirmSpendCanvas;
    fields.Add<&C::titleText, &C::messageText, &C::yesText, &C::priceButton, &C::OnClickOkButton>();
}

void ConfirmSpendCanvas::ShowCanvas(bool show, const std::string& title, const std::string& message,
                                    const std::string& yes, CurrencyData::eCurrencyType currencyType, int spendCount,
                                    bool showCurrencySmallInfoCanvas, Action okAction) {
    object().SetActive(show);
    if (!show) return;
    SetLocalizedText(titleText, title);
    // Stays 0 for other currencies or while no `lackForHero` function is set, and the message then
    // stands alone.
    const int lack =
        currencyType == CurrencyData::Diamond && PriceButton::lackForHero ? PriceButton::lackForHero(spendCount) : 0;
    SetLocalizedText(messageText, lack > 0 ? message + '\n' + GetString("GameUI_LackForHero", lack) : message);
    SetLocalizedText(yesText, yes);
    priceButton->Show(currencyType, spendCount);
    _okAction = std::move(okAction);
    // The flag prevents a second opening when the dialog is filled again while open. A later call
    // that passes false does not close the small canvas.
    if (showCurrencySmallInfoCanvas && !std::exchange(_showCurrencySmallInfoCanvas, true))
        CurrencySmallInfoCanvas::Show(true);
}

void ConfirmSpendCanvas::OnClickOkButton() {
    if (const Action action = _okAction) action();
}

void ConfirmSpendCanvas::OnDisabled() {
    // Closes the small canvas only if this dialog has opened it.
    if (std::exchange(_showCurrencySmallInfoCanvas, false)) CurrencySmallInfoCanvas::Show(false);
}
