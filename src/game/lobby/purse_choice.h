#pragma once
#include <map>
#include <optional>
#include <vector>

#include "engine/core/instances.h"
#include "game/lobby/growth_offer.h"

/// Of all that makes whoever walks stronger, what stands on the Landing: a new hero who is sure to come, else his next
/// step, else what has waited longest. What his purse still pays for comes after it by itself: a level beside a page
/// that adds a tenth as much is no choice.
class PurseChoice final : public ProcessInstance<PurseChoice> {
public:
    std::optional<GrowthOffer> Choose(const std::vector<GrowthOffer>& offers);
    /// He sets out: the next one is that of another return.
    void OnLeaving() { ++_return; }

private:
    struct Seen {
        int last = 0, before = 0;
    };
    /// Before this return; 0 for never.
    int LastSeen(GrowthOffer::eKind kind) const;

    int _return = 1;
    std::map<GrowthOffer::eKind, Seen> _seen;
};
