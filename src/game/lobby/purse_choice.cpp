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

int PurseChoice::LastSeen(const Key& key) const {
    const auto seen = _seen.find(key);
    if (seen == _seen.end()) return 0;
    return seen->second.last == _return ? seen->second.before : seen->second.last;
}

std::vector<GrowthOffer> PurseChoice::Choose(const std::vector<GrowthOffer>& offers, int gold) {
    std::vector<GrowthOffer> friends, forGold, forPearls;
    for (const GrowthOffer& offer : offers)
        (offer.kind == GrowthOffer::Friend ? friends : offer.IsForGold() ? forGold : forPearls).push_back(offer);
    std::erase_if(friends, [this](const GrowthOffer& one) {
        return one.isStrongest && LastSeen({one.kind, one.actorId}) > 0;  // he has said no
    });
    std::ranges::stable_sort(friends, {}, [this](const GrowthOffer& one) { return LastSeen({one.kind, one.actorId}); });
    if (!friends.empty()) forGold.push_back(friends[0]);
    const auto turn = [this](const GrowthOffer& offer) { return IsOwnStep(offer) ? -1 : LastSeen({offer.kind, ""}); };
    std::ranges::stable_sort(forGold, {}, turn);
    std::ranges::stable_sort(forPearls, {}, turn);
    std::vector<GrowthOffer> cards = ChooseForGold(forGold, gold);
    if (!forPearls.empty() && (cards.size() < kCards || turn(forPearls[0]) < turn(cards[1]))) {
        if (cards.size() == kCards) cards.pop_back();
        cards.push_back(forPearls[0]);
    }
    if (cards.size() == 1 && friends.size() > 1 && cards[0] == friends[0]) cards.push_back(friends[1]);
    for (const GrowthOffer& offer : cards)
        for (const Key& key : {Key(offer.kind, ""), Key(offer.kind, offer.actorId)})
            if (Seen& seen = _seen[key]; seen.last != _return) seen = {_return, seen.last};
    return cards;
}
