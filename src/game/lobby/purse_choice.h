#pragma once
#include <map>
#include <vector>

#include "engine/core/instances.h"
#include "game/lobby/growth_offer.h"

/// Of all that makes whoever walks stronger, what stands side by side on the Landing: his next step, and something else
/// that is out of reach once he has taken it, if there is any. What has stood there on the last returns lets the rest
/// come first.
class PurseChoice final : public ProcessInstance<PurseChoice> {
public:
    /// One touch takes it: a single thing, or levels together with a page of the Almanac.
    using Card = std::vector<GrowthOffer>;

    std::vector<Card> Choose(const std::vector<GrowthOffer>& offers, int gold);
    /// The next cards are those of another return.
    void OnReturn() { ++_return; }

private:
    struct Seen {
        int last = 0, before = 0;
    };
    /// Before this return; 0 for never.
    int LastSeen(GrowthOffer::eKind kind) const;
    /// What comes first is on the first card.
    static std::vector<Card> ChooseForGold(std::vector<GrowthOffer> offers, int gold);

    int _return = 1;
    std::map<GrowthOffer::eKind, Seen> _seen;
};
