#pragma once
#include <string>

#include "game/battle/foe_ahead.h"

/// Whom a hero measures himself against: a boss whom the player has beaten, the same one for many levels, until he
/// falls in few hits.
struct Rival {
    std::string bossId;
    FoeAhead::Hits toFell;
    int lamp = 0;            ///< of Open Water, where many wait
    std::string outgrownId;  ///< who it was until now, when it has just changed

    static std::string NameOf(const std::string& bossId);
    /// "Hits: Old Bollard"
    std::string TellMeasure() const;

    static Rival Find(const FoeAhead::Hero& before, const FoeAhead::Hero& after);
};
