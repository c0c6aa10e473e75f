#pragma once
#include <optional>
#include <set>
#include <utility>

#include "engine/core/instances.h"

/// Whoever starts the game wants to walk, and so does who has followed a call of the Landing. What the road doesn't
/// ask for then stays quietly in its place, and one such thing after the other has its turn when he is home again.
class VisitCalls final : public ProcessInstance<VisitCalls> {
public:
    static constexpr int kGifts = -1, kErrand = -2;  ///< all others are buttons of the menu

    /// He has bought something, has opened a box, or was called to a page.
    void OnFollowed();
    /// He sets out.
    void OnLeaving();
    /// Whoever asks would like to call now.
    bool LetsWait(int thing);
    bool AreEnough() const;
    /// Pearls have become enough for somebody new: true once an evening, between two walks.
    bool LeadsToHeroBox() { return _hasWalked && !std::exchange(_hasSeenHeroBox, true); }

private:
    bool _hasWalked = false;  ///< this evening
    bool _hasSeenHeroBox = false;
    int _followed = 0;
    std::set<int> _waiting;
    std::optional<int> _next;  ///< has waited on the last visit
};
