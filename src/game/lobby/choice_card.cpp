/*
 * Lays out one card of choice and fills in its picture, words and price. Show works out the height
 * from the number of lines in the use text, keeps the lower left corner and sets the rects inside
 * to match. GrowTo then stretches a finished card to the height of its neighbour, so it has to
 * come after Show, which sets the sizes anew.
 */
#include "game/lobby/choice_card.h"

#include <algorithm>
#include <cmath>

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"

void ChoiceCard::Describe(Fields& fields) {
    using C = ChoiceCard;
    fields.Add<&C::face, &C::picture, &C::nameText, &C::useText, &C::pearlObject, &C::firstObject, &C::priceObject,
               &C::priceIcon, &C::priceText>();
}

/// Side by side a sentence may take two.
float ChoiceCard::CountLines(const std::string& use, float width, bool isAlone) const {
    // Alone, the card counts just the line breaks in the text itself: "a\nb" gives 2. Beside
    // another one the text is set first and measured as it wraps.
    if (isAlone) return float(1 + std::ranges::count(use, '\n'));
    SetLocalizedText(useText, use);
    // Rounding takes up small differences in the measure: a height of 59 with lines of 30 is 1.97
    // and counts as 2.
    return std::round(useText->Measure(width).y / (useText->size * useText->lineStep));
}

void ChoiceCard::GrowTo(float height) {
    Rect& use = *useText->Get<Rect>();
    Rect& card = Need<Rect>();
    // The card and its use text gain the same amount at the top, so the gap below stays: from 160
    // to 190 both grow by 30.
    const Vec2 more(0, height - card.height());
    card.SetOffsets(card.offsetMin(), card.offsetMax() + more);
    use.SetOffsets(use.offsetMin(), use.offsetMax() + more);
}

void ChoiceCard::Show(const Choice& choice, bool isAlone) {
    constexpr float kAir = 10, kSide = 18, kLine = 30;
    const float width = isAlone ? 558.f : 274.f, lines = CountLines(choice.use, width - 2 * kSide, isAlone);
    const float useHeight = (isAlone ? lines : std::max(lines, 2.f)) * kLine + 2;
    const float size = isAlone ? (lines > 1 ? 84.f : 64.f) : 78.f, nameHeight = isAlone ? 38.f : size;
    // Alone with one line: 38 + 32 + 16 = 86, enough for the face of 64 with 10 above and below.
    // Side by side at least two lines are reserved: 78 + 62 + 20 = 160.
    const float height = isAlone ? nameHeight + useHeight + 1.6f * kAir : size + useHeight + 2 * kAir;
    const float besideFace = size + 2 * kAir;
    Rect& card = Need<Rect>();
    const Vec2 corner = card.offsetMin();  // it grows to the right, over the place of the second one
    card.SetOffsets(corner, corner + Vec2(width, height));
    face->SetOffsets({kAir, -kAir - size}, {kAir + size, -kAir});
    nameText->Need<Rect>().SetOffsets({besideFace, -kAir - nameHeight}, {-kSide, -kAir});
    useText->Need<Rect>().SetOffsets({isAlone ? besideFace : kSide, kAir}, {-kSide, kAir + useHeight});
    picture->sprite = LoadNow<Sprite>(choice.picture);
    SetLocalizedText(nameText, choice.name);
    SetLocalizedText(useText, choice.use);
    const bool isForGold = choice.currency == CurrencyData::Gold;
    pearlObject->SetActive(!isForGold);
    firstObject->SetActive(choice.isFirst);
    // Small letters are read best dark on gold and light on blue.
    constexpr Color kOnBlue = Color::Hex(0x262C5E), kOnGold = Color::Hex(0x43190A), kGain = Color::Hex(0xB8F5C0);
    constexpr float kBold = 0.4f, kOutline = 3;
    for (const Ref<Text>& text : {nameText, useText}) {
        text->outlineColor = choice.isFirst ? kOnGold : kOnBlue;
        // On gold the outline has the colour of the letters and merely thickens them; on blue it
        // is a wide dark rim around light ones.
        text->outline = choice.isFirst ? kBold : kOutline;
    }
    nameText->color = choice.isFirst ? kOnGold : Color();
    useText->color = choice.isFirst ? kOnGold : kGain;
    // A price of 0 hides icon and number together, though both are still filled in below.
    priceObject->SetActive(choice.price > 0);
    priceIcon->sprite = LoadNow<Sprite>(isForGold ? "IconGold" : "IconPearl");
    SetLocalizedText(priceText, FormatText("{0:N0}", {choice.price}));
}
