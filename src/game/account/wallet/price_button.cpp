/*
 * Shows a price on a button and keeps it in step with the purse. Show remembers the currency, the
 * price, the gray flag and the amount owned; OnUpdate compares the purse with that amount and
 * calls Show again when it differs, unless WasJustPaid holds it back. While the plate is visible,
 * OnUpdate also trims the words beside it so that they end before it.
 */
#include "game/account/wallet/price_button.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/color_effects.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

namespace {

constexpr float kAboveShortText = 14, kAboveGain = 14;

}  // namespace

void PriceButton::Describe(Fields& fields) {
    using P = PriceButton;
    fields.Add<&P::plate, &P::priceText, &P::priceTypeObjectList, &P::priceGrayscaleEffect>();
    fields.AddOptional<&P::shortText, &P::maxButtonObject, &P::nameRect, &P::gainText, &P::mayCostHero>();
}

void PriceButton::Show(CurrencyData::eCurrencyType currencyType, int price, bool gray) {
    _currencyType = currencyType, _price = price, _gray = gray;
    _owned = CurrencyData::instance().GetAmount(currencyType);
    _paidFor = 0;
    // With a price of 850 and 800 owned, 50 are missing. A negative result means that there is
    // money to spare and counts as nothing missing.
    const int missing = gray ? 0 : price - _owned;  // first comes what else is missing
    const bool flat = gray || missing > 0;
    const bool isFree = price == 0;
    ShowPlate(!isFree || !flat);  // nothing chosen costs nothing
    SetLocalizedText(priceText, isFree ? GetString("ShopUI_Free") : FormatText("{0:N0}", {price}));
    if (shortText) {
        shortText->object().SetActive(missing > 0);
        if (missing > 0) SetLocalizedText(shortText, GetString("GameUI_PriceShort", missing));
    }
    // Has to come after shortText is switched, because PlacePlate reads from its active state how
    // high the plate goes.
    PlacePlate();
    // Both lists are indexed by the value of the currency, so priceGrayscaleEffect needs at least
    // as many entries as priceTypeObjectList.
    for (std::size_t i = 0; i < priceTypeObjectList.size(); ++i) {
        priceTypeObjectList[i]->SetActive(!isFree && int(i) == currencyType);
        priceGrayscaleEffect[i]->SetEnabled(gray);  // else he sees which money it takes
    }
    // A golden button never leads past a hero for whom he saves.
    const bool costsHero =
        currencyType == CurrencyData::Diamond && !mayCostHero && lackForHero && lackForHero(price) > 0;
    Need<ButtonFace>().flat = flat || costsHero;
    if (Image* back = plate->Get<Image>()) back->SetEnabled(!flat);
    object().SetActive(true);
    if (maxButtonObject) maxButtonObject->SetActive(false);
}

/// What he has left says nothing about this price as long as he sees what he has bought, or waits for it.
bool PriceButton::WasJustPaid() {
    constexpr float kUntilItIsThere = 2;
    // No time is added to _paidFor while the button can't be pressed, so the two seconds run only
    // while it can.
    if (!Need<Button>().interactable) return true;
    const int paid = _owned - CurrencyData::instance().GetAmount(_currencyType);
    // With 44 owned, a price of 40 and 4 left, paid is 40 and matches the price: the old look
    // stays until _paidFor has summed up two unscaled seconds. With any other difference the clock
    // isn't touched and OnUpdate calls Show at once, which also resets _paidFor.
    return paid == _price && (_paidFor += Time::unscaledDelta()) < kUntilItIsThere;
}

void PriceButton::OnUpdate() {
    if (_price > 0 && CurrencyData::instance().GetAmount(_currencyType) != _owned && !WasJustPaid())
        Show(_currencyType, _price, _gray);
    // Without a plate the name has the whole width from ShowPlate, and trimming would take it away
    // again.
    if (!plate->object().activeSelf()) return;
    if (nameRect) EndBeforePlate(*nameRect, _nameEnd);
    if (gainText) EndBeforePlate(gainText->Need<Rect>(), _gainEnd);
}

void PriceButton::PlacePlate() {
    const bool isShort = shortText && shortText->object().activeSelf();
    plate->SetAnchoredPosition({plate->anchoredPosition().x, isShort ? kAboveShortText : 0});
}

void PriceButton::EndBeforePlate(Rect& words, float& usualEnd) const {
    constexpr float kAir = 10;
    const Vec2 corner = words.offsetMax();
    // Zero stands for not yet measured. The end from the layout is kept once, so that the words
    // get their room back when a shorter price follows a long one.
    if (usualEnd == 0) usualEnd = corner.x;
    const float end = std::min(usualEnd, plate->offsetMin().x - kAir);
    if (end != corner.x) words.SetOffsets(words.offsetMin(), {end, corner.y});
}

void PriceButton::ShowPlate(bool show) {
    plate->object().SetActive(show);
    if (!nameRect) return;
    const Vec2 start = nameRect->offsetMin();
    // Must be read before SetOffsets below overwrites it, for the case that ShowPlate runs before
    // EndBeforePlate ever has.
    if (_nameEnd == 0) _nameEnd = nameRect->offsetMax().x;
    // Without a plate the right end mirrors the left one: a start of 20 gives an end of -20.
    nameRect->SetOffsets(start, {show ? _nameEnd : -start.x, nameRect->offsetMax().y});
    nameRect->Get<Text>()->align = show ? eTextAlign::Left : eTextAlign::Center;
}

void PriceButton::HidePrice() {
    // OnUpdate refreshes only prices above 0. With the old price left in place, the next change in
    // the purse would call Show and bring the plate back.
    _price = 0;
    ShowPlate(false);
}

void PriceButton::ShowMax() {
    object().SetActive(false);
    maxButtonObject->SetActive(true);
}

// Needs gainText and nameRect, though Describe has both as optional. An empty gain hides the line
// and puts the name back at height 0.
void PriceButton::ShowGain(const std::string& gain) {
    gainText->object().SetActive(!gain.empty());
    nameRect->SetAnchoredPosition({nameRect->anchoredPosition().x, gain.empty() ? 0 : kAboveGain});
    SetLocalizedText(gainText, gain);
}
