#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/state/currency_data.h"

class Grayscale;
class Text;

/// The price on a button. What cannot be had looks it, and can be pressed all the same: then the player learns why.
class PriceButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> priceText;
    // One for each currency.
    std::vector<Ref<SceneObject>> priceTypeObjectList;
    std::vector<Ref<Grayscale>> priceGrayscaleEffect;
    /// Takes its place where there is nothing left to buy.
    Ref<SceneObject> maxButtonObject;

    /// With `gray` it cannot be had for another reason than the purse.
    void Show(CurrencyData::eCurrencyType currencyType, int price, bool gray = false);
    void ShowMax();

    CurrencyData::eCurrencyType currencyType() const { return _currencyType; }
    int price() const { return _price; }

private:
    CurrencyData::eCurrencyType _currencyType = CurrencyData::Gold;
    int _price = 0;
};
