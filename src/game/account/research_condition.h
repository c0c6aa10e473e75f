#pragma once

struct ResearchTableData;

/// What a level of the Almanac asks for: how far the player's characters are, and how far they must be.
struct ResearchCondition {
    int have = 0;
    int need = 0;

    bool IsMet() const { return have >= need; }
    static ResearchCondition Of(const ResearchTableData& row);
};

/// Whether the player's characters are strong enough for that level, and with `checkPrice` his purse as well.
bool CheckResearch(int researchLevel, bool checkPrice);
