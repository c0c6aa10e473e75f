/*
 * Shows a price with the icon of its currency and makes it look unavailable when the caller says
 * so or the wallet holds too little. Show and ShowMax are counterparts: each switches one of two
 * objects on and the other off.
 */
#include "game/screens/shared/price_button.h"

#include "data/text_format.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/screens/shared/spending.h"

void PriceButton::Describe(Fields& fields) {
    fields("priceText", &PriceButton::priceText)("priceTypeObjectList", &PriceButton::priceTypeObjectList);
    fields("priceGrayscaleEffect", &PriceButton::priceGrayscaleEffect);
    fields("maxButtonObject", &PriceButton::maxButtonObject).Optional();
}

void PriceButton::Show(CurrencyData::eCurrencyType currencyType, int price, bool gray) {
    _currencyType = currencyType;
    _price = price;
    // A balance equal to the price is enough: 100 against 100 is not flat, 99 is.
    const bool flat = gray || GetCurrency(currencyType) < price;
    priceText->text = FormatText("{0:N0}", {price});
    for (std::size_t i = 0; i < priceTypeObjectList.size(); ++i) {
        priceTypeObjectList[i]->SetActive(int(i) == currencyType);
        // Read with the index of the icon list, so the effects need the same order and at least
        // the same length.
        priceGrayscaleEffect[i]->SetEnabled(flat);
    }
    Get<ButtonFace>()->flat = flat;
    object().SetActive(true);
    // The field is optional; a button without it has nothing to hide.
    if (maxButtonObject) maxButtonObject->SetActive(false);
}

void PriceButton::ShowMax() {
    object().SetActive(false);
    maxButtonObject->SetActive(true);
}
