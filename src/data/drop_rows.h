#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// What falls: entry i is made of the i-th element of each list.
struct DropTableData {
    std::string dropId;
    std::vector<int> dropEnum;          ///< eDropType
    std::vector<std::string> subValue;  ///< of tools and heroes a letter: from which ones it is drawn
    std::vector<float> probability;     ///< 0 to 1
    std::vector<float> minValue;
    std::vector<float> maxValue;

    RowKey Key() const { return {dropId}; }
    void Describe(Columns& columns);
};

/// How often legend items drop while so many legend keys are left.
struct RemainTableData {
    int remainMin = 0;  ///< legend keys; the first row that is reached counts
    float adjustWeight = 0;

    void Describe(Columns& columns);
};

/// Raises the odds of legend items after draws without one.
struct NotStreakTableData {
    int accumulateMin = 0;  ///< draws; the last row that is reached counts
    float adjustWeight = 0;

    void Describe(Columns& columns);
};

/// Raises the odds of a new character after boxes without one.
struct NotCharTableData {
    int accumulateMin = 0;  ///< boxes; the last row that is reached counts
    float adjustProb = 0;

    void Describe(Columns& columns);
};

/// Raises the odds of legendary characters after draws without one.
struct NotLegendCharTableData {
    int accumulateMin = 0;  ///< draws; the last row that is reached counts
    float adjustWeight = 0;

    void Describe(Columns& columns);
};

/// Characters that the first boxes hold, one group after the other.
struct FixedCharTableData {
    int group = 0;
    std::vector<std::string> actorId;  ///< one of them completes the group

    void Describe(Columns& columns);
};
