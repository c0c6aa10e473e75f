#pragma once
#include <map>
#include <vector>

#include "engine/core/instances.h"
#include "game/lobby/growth_offer.h"

/// Of all that makes whoever walks stronger, what stands side by side on the Landing: a new hero who is sure to come,
/// or his next step, and something else that is out of reach once he has taken it, if there is any. What has stood
/// there on the last returns lets the rest come first.
class PurseChoice final : public ProcessInstance<PurseChoice> {
public:
    /// Two at most, or the first of them alone.
    std::vector<GrowthOffer> Choose(const std::vector<GrowthOffer>& offers, int gold, bool isOneEnough = false);
    /// He sets out: the next ones are those of another return.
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
