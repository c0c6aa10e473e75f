#include "game/lobby/purse_choice.h"

#include <algorithm>

#include "game/hero/growth_step.h"

namespace {

using Card = PurseChoice::Card;

constexpr std::size_t kCards = 2;

/// The next step of whoever walks.
bool IsOwnStep(const GrowthOffer& offer) {
    return offer.kind == GrowthOffer::Level ||
           (offer.kind == GrowthOffer::Other && offer.number == GrowthStep::Practice);
}

/// A page, and as many levels as are still paid.
Card WithLevels(const GrowthOffer& page, int gold) {
    const GrowthOffer level = GrowthOffer::LevelFor(gold - page.price);
    return level.price > 0 ? Card{level, page} : Card{page};
}

}  // namespace

int PurseChoice::LastSeen(GrowthOffer::eKind kind) const {
    const auto seen = _seen.find(kind);
    if (seen == _seen.end()) return 0;
    return seen->second.last == _return ? seen->second.before : seen->second.last;
}

std::vector<Card> PurseChoice::ChooseForGold(std::vector<GrowthOffer> offers, int gold) {
    if (offers.empty()) return {};
    const GrowthOffer first = offers.front();
    offers.erase(offers.begin());
    std::vector<Card> cards{{first}};
    int rest = gold - first.price;
    const auto page = std::ranges::find(offers, GrowthOffer::Page, &GrowthOffer::kind);
    if (first.kind == GrowthOffer::Level && page != offers.end() && page->price <= rest) {
        rest -= page->price;
        cards[0].push_back(*page);
        offers.erase(page);
    }
    if (offers.empty()) return cards;
    auto rival = std::ranges::find_if(offers, [=](const GrowthOffer& offer) { return offer.price > rest; });
    if (rival == offers.end()) rival = offers.begin();
    cards.push_back(first.kind == GrowthOffer::Level && rival->kind == GrowthOffer::Page ? WithLevels(*rival, gold)
                                                                                         : Card{*rival});
    return cards;
}

std::vector<Card> PurseChoice::Choose(const std::vector<GrowthOffer>& offers, int gold) {
    std::vector<GrowthOffer> companions, forGold, forPearls;
    for (const GrowthOffer& offer : offers)
        (offer.kind == GrowthOffer::Friend ? companions : offer.IsForGold() ? forGold : forPearls).push_back(offer);
    const auto turn = [this](const GrowthOffer& offer) { return IsOwnStep(offer) ? -1 : LastSeen(offer.kind); };
    std::ranges::stable_sort(forGold, {}, turn);
    std::ranges::stable_sort(forPearls, {}, turn);
    std::vector<Card> cards = ChooseForGold(forGold, gold);
    if (!companions.empty() && (cards.size() < kCards || turn(companions[0]) < turn(cards[1].back()))) {
        cards.resize(std::min<std::size_t>(cards.size(), 1));
        cards.push_back({companions[0]});
    }
    if (!forPearls.empty()) cards.push_back({forPearls[0]});
    cards.resize(std::min(cards.size(), kCards));
    for (const Card& card : cards)
        for (const GrowthOffer& offer : card)
            if (Seen& seen = _seen[offer.kind]; seen.last != _return) seen = {_return, seen.last};
    return cards;
}
