#pragma once
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/currency_data.h"

class PriceButton;
class Text;

/// Asks whether to pay a price. What is too dear looks it; the action decides what then happens, and closes this.
///
///     UIInstanceManager::instance().ShowCanvasAsync("ConfirmSpendCanvas", Bind([=, this] {
///         ConfirmSpendCanvas::instance().ShowCanvas(true, title, message, yes, CurrencyData::Gold, price, false,
///         action);
///     }));
class ConfirmSpendCanvas final : public SceneInstance<ConfirmSpendCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> titleText;
    Ref<Text> messageText;
    Ref<Text> yesText;  ///< says what is bought or done
    Ref<PriceButton> priceButton;

    void ShowCanvas(bool show, const std::string& title = "", const std::string& message = "",
                    const std::string& yes = "", CurrencyData::eCurrencyType currencyType = CurrencyData::Gold,
                    int spendCount = 0, bool showCurrencySmallInfoCanvas = false, Action okAction = {});
    void OnClickOkButton();

    void OnDisabled() override;

private:
    Action _okAction;
    bool _showCurrencySmallInfoCanvas = false;
};
