#pragma once
#include <algorithm>
#include <cmath>

#include "data/game_rules.h"
#include "data/tables.h"

/// Gold that no walk brings keeps up with what walks pay: errands, the chest, gifts, the Far Flats, packs of the shop.
/// So do prices, but for those of levels and the Almanac, which rise by themselves. Tables name it as it is in the
/// first chapters. What the post pays for the newest one's fog, beside that of the first, says by how much its walks
/// pay more.
inline int GoldAtChapter(const TableSet& tables, int gold, int highestChapter) {
    float first = 0, most = 0;
    for (const ChapterTableData& row : tables.chapterTable.dataArray) {
        const DropTableData* pay = tables.FindDropTableData(row.noneRevertDropId);
        if (!pay || pay->minValue.empty()) continue;
        if (row.chapter == OpenContents::Chaos) first = pay->minValue[0];
        if (row.chapter <= highestChapter) most = std::max(most, pay->minValue[0]);
    }
    if (first == 0 || most <= first) return gold;
    return 10 * static_cast<int>(std::lround(double(gold) * most / first / 10));
}

/// What work on tools costs and what they sell for, by then.
inline InnerGradeTableData PricesAtChapter(const TableSet& tables, InnerGradeTableData row, int highestChapter) {
    using Row = InnerGradeTableData;
    for (int Row::*gold :
         {&Row::innerGradeZeroEnhanceGold, &Row::innerGradeOneEnhanceGold, &Row::innerGradeTwoEnhanceGold,
          &Row::innerGradeThreeEnhanceGold, &Row::innerGradeFourEnhanceGold, &Row::innerGradeFiveEnhanceGold,
          &Row::innerGradeSixEnhanceGold, &Row::amplifyMainGold, &Row::amplifyRandomGold, &Row::transmuteRandomGold,
          &Row::transferGold, &Row::sellGold})
        row.*gold = GoldAtChapter(tables, row.*gold, highestChapter);
    return row;
}
