/*
 * Picks the one offer to put forward by sort order alone, and remembers per kind in which return
 * it was last picked, so that the kind passed over longest gets its turn.
 */
#include "game/lobby/purse_choice.h"

#include <algorithm>
#include <tuple>

#include "game/hero/growth_step.h"

namespace {

/// The next step of whoever walks.
bool IsOwnStep(const GrowthOffer& offer) {
    return offer.kind == GrowthOffer::Level ||
           (offer.kind == GrowthOffer::Other && offer.number == GrowthStep::Practice);
}

}  // namespace

int PurseChoice::LastSeen(GrowthOffer::eKind kind) const {
    const auto seen = _seen.find(kind);
    if (seen == _seen.end()) return 0;
    // A kind picked in this very return counts as of the time before, so asking again gives the
    // same answer: {3, 1} in return 3 still yields 1.
    return seen->second.last == _return ? seen->second.before : seen->second.last;
}

std::optional<GrowthOffer> PurseChoice::Choose(const std::vector<GrowthOffer>& offers) {
    // No other card leads to where Pearls for somebody new are spent.
    const auto turn = [this](const GrowthOffer& offer) {
        // false sorts before true, hence the negations.
        return std::tuple(!offer.isSure, !IsOwnStep(offer), LastSeen(offer.kind), !offer.IsForGold());
    };
    const auto first = std::ranges::min_element(offers, {}, turn);
    if (first == offers.end()) return std::nullopt;
    if (Seen& seen = _seen[first->kind]; seen.last != _return) seen = {_return, seen.last};
    return *first;
}
