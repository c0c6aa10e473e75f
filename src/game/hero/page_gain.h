#pragma once
#include <string>

#include "game/showcase/hero_score.h"

/// What a page of the Almanac does for a hero. Each adds the same to all, so it is little for whoever has grown far and
/// much for whoever is behind.
struct PageGain {
    static constexpr int kFelt = 3;  ///< less isn't worth a word

    std::string actorId;
    HeroScore more;

    bool IsFelt() const;
    /// Nothing when it is for somebody else.
    HeroScore ForLeader() const;
    /// For whoever leads; when he wouldn't feel it, for whom it does most.
    static PageGain Of(int page);
    static PageGain For(const CharacterData& hero, int page);
    /// Whoever leads feels the next page, or its gold isn't what his next level lacks.
    static bool Calls();
};
