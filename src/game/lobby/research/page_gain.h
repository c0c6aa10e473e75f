#pragma once
#include <string>

/// What a page of the Almanac does for a hero, in percent. Each adds the same to all, so it is little for whoever has
/// grown far and much for whoever is behind.
struct PageGain {
    std::string actorId;
    int attack = 0;
    int hp = 0;

    /// Less isn't felt in a fight.
    bool IsFelt() const;
    /// For whoever leads; when he wouldn't feel it, for whom it does most.
    static PageGain Of(int page);
};
