#pragma once
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/currency_data.h"

class Grayscale;
class Rect;
class Text;

/// A button with a price. What cannot be had looks it, and can be pressed all the same, so that the player learns why.
class PriceButton final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Rect> plate;
    Ref<Text> priceText;
    Ref<Text> shortText;  ///< how much is missing in the purse; small ones leave that out
    Ref<Rect> nameRect;
    Ref<Text> gainText;  ///< below the name
    // One for each currency.
    std::vector<Ref<SceneObject>> priceTypeObjectList;
    std::vector<Ref<Grayscale>> priceGrayscaleEffect;
    /// Takes its place where there is nothing left to buy.
    Ref<SceneObject> maxButtonObject;
    bool mayCostHero = false;  ///< it isn't golden, or sells what he saves his Pearls for: somebody new, his next level

    /// How many Pearls he will lack for somebody new who is sure to come, once he has paid so many for anything else.
    inline static int (*lackForHero)(int pearls) = nullptr;

    /// With `gray` something else than money is missing.
    void Show(CurrencyData::eCurrencyType currencyType, int price, bool gray = false);
    /// What it does now costs nothing, and never did.
    void HidePrice();
    void ShowMax();
    /// What a character gets for it.
    void ShowGain(const std::string& gain);

    /// What comes into the purse meanwhile counts at once; what it has just paid here, once he is on.
    void OnUpdate() override;

private:
    bool WasJustPaid();
    /// Without it the name stands in the middle.
    void ShowPlate(bool show);
    void PlacePlate();
    /// A long price takes its room from the words beside it, which get smaller.
    void EndBeforePlate(Rect& words, float& usualEnd) const;

    float _nameEnd = 0, _gainEnd = 0;
    CurrencyData::eCurrencyType _currencyType = CurrencyData::Gold;
    int _price = 0;
    int _owned = 0;  // when it was last looked at
    float _paidFor = 0;
    bool _gray = false;
};
