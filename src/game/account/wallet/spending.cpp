/*
 * Checks whether the purse covers a price, and asks the player before something is paid.
 * AskToSpend turns its message id into text and hands over to AskToSpendFor, which loads the
 * confirm canvas and fills it in a callback. Neither of them calls CheckCurrency.
 */
#include "game/account/wallet/spending.h"

#include "game/account/wallet/confirm_spend_canvas.h"
#include "game/basics/dialogs/messages.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/text/ui_string.h"

bool CheckCurrency(CurrencyData::eCurrencyType currencyType, int price) {
    if (CurrencyData::instance().GetAmount(currencyType) >= price) return true;
    ShowToast(currencyType == CurrencyData::Gold ? "GameUI_NotEnoughGold" : "GameUI_NotEnoughDiamond");
    return false;
}

void AskToSpend(const std::string& titleId, const std::string& messageId, const std::string& yesId,
                CurrencyData::eCurrencyType currencyType, int price, Action okAction) {
    AskToSpendFor(titleId, GetString(messageId), yesId, currencyType, price, std::move(okAction));
}

void AskToSpendFor(const std::string& titleId, const std::string& message, const std::string& yesId,
                   CurrencyData::eCurrencyType currencyType, int price, Action okAction) {
    // The lambda holds copies of the strings and the action, since the caller's own may be gone by
    // the time the canvas is there.
    UIInstanceManager::instance().ShowCanvasAsync("ConfirmSpendCanvas", [=, okAction = std::move(okAction)] {
        ConfirmSpendCanvas::instance().ShowCanvas(true, GetString(titleId), message, GetString(yesId), currencyType,
                                                  price, false, okAction);
    });
}

void CloseSpendQuestion() {
    // Asked first, so that a call without a question on hand does nothing.
    if (ConfirmSpendCanvas::Exists()) ConfirmSpendCanvas::instance().object().SetActive(false);
}
