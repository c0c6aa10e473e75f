#include "game/lobby/purse_choice.h"

#include <algorithm>

#include "game/hero/growth_step.h"

namespace {

constexpr std::size_t kCards = 2;

/// The next step of whoever walks.
bool IsOwnStep(const GrowthOffer& offer) {
    return offer.kind == GrowthOffer::Level ||
           (offer.kind == GrowthOffer::Other && offer.number == GrowthStep::Practice);
}

/// What the first one leaves too little gold for comes before what he can have as well.
std::vector<GrowthOffer> ChooseForGold(const std::vector<GrowthOffer>& offers, int gold) {
    if (offers.size() < kCards) return offers;
    const int rest = gold - offers[0].price;
    const auto rival =
        std::find_if(offers.begin() + 1, offers.end(), [=](const GrowthOffer& offer) { return offer.price > rest; });
    return {offers[0], rival == offers.end() ? offers[1] : *rival};
}

}  // namespace

int PurseChoice::LastSeen(GrowthOffer::eKind kind) const {
    const auto seen = _seen.find(kind);
    if (seen == _seen.end()) return 0;
    return seen->second.last == _return ? seen->second.before : seen->second.last;
}

std::vector<GrowthOffer> PurseChoice::Choose(const std::vector<GrowthOffer>& offers, int gold, bool isOneEnough) {
    std::vector<GrowthOffer> forGold, forPearls;
    for (const GrowthOffer& offer : offers) (offer.IsForGold() ? forGold : forPearls).push_back(offer);
    const auto turn = [this](const GrowthOffer& offer) { return IsOwnStep(offer) ? -1 : LastSeen(offer.kind); };
    std::ranges::stable_sort(forGold, {}, turn);
    std::ranges::stable_sort(forPearls, {}, turn);
    std::vector<GrowthOffer> cards = ChooseForGold(forGold, gold);
    if (!forPearls.empty() && (cards.size() < kCards || turn(forPearls[0]) < turn(cards[1]))) {
        if (cards.size() == kCards) cards.pop_back();
        cards.push_back(forPearls[0]);
    }
    // Somebody new whom he can have now comes before every step: no other card leads to where his Pearls are spent.
    if (const auto hero = std::ranges::find_if(forPearls, &GrowthOffer::isSure); hero != forPearls.end()) {
        std::erase(cards, *hero);
        cards.insert(cards.begin(), *hero);
        cards.resize(std::min(cards.size(), kCards));
    }
    if (isOneEnough && cards.size() > 1) cards.resize(1);
    for (const GrowthOffer& offer : cards)
        if (Seen& seen = _seen[offer.kind]; seen.last != _return) seen = {_return, seen.last};
    return cards;
}
