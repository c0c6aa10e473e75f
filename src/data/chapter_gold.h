#pragma once
#include <algorithm>
#include <cmath>

#include "data/game_rules.h"
#include "data/tables.h"

/// How many times as much the post pays for the newest chapter's fog as for that of the first: so do its walks.
inline double PayAtChapter(const TableSet& tables, int highestChapter) {
    float first = 0, most = 0;
    for (const ChapterTableData& row : tables.chapterTable.dataArray) {
        const DropTableData* pay = tables.FindDropTableData(row.noneRevertDropId);
        if (!pay || pay->minValue.empty()) continue;
        if (row.chapter == OpenContents::Chaos) first = pay->minValue[0];
        if (row.chapter <= highestChapter) most = std::max(most, pay->minValue[0]);
    }
    return first > 0 ? std::max(double(most) / first, 1.) : 1;
}

/// In round sums, as levels have them: nobody reads the third digit of a price.
inline int GoldForPay(int gold, double pay) {
    if (pay == 1) return gold;
    const double exact = gold * pay;
    const int step = exact < 100 ? 1 : exact < 1000 ? 5 : 50;
    return step * static_cast<int>(std::lround(exact / step));
}

/// Gold that no walk brings keeps up with what walks pay: errands, the chest, gifts, the Far Flats, packs of the shop.
/// So do prices, but for those of levels and the Almanac, which rise by themselves. Tables name it as it is in the
/// first chapters.
inline int GoldAtChapter(const TableSet& tables, int gold, int highestChapter) {
    return GoldForPay(gold, PayAtChapter(tables, highestChapter));
}

/// A pack of the shop is worth the same part of a level for good: on Open Water walks pay no more, but levels cost
/// more.
inline int GoldOfPack(const TableSet& tables, int gold, int highestChapter, int highestLevel) {
    const int limit = tables.GetGlobalConstantInt("ChaosChapterLimit");
    const ChapterTableData* water = tables.FindChapterTableData(limit);
    const PowerLevelTableData* first = water ? tables.FindPowerLevelTableData(water->winningPowerLevel) : nullptr;
    const PowerLevelTableData* now = tables.FindPowerLevelTableData(highestLevel);
    const bool isOut = highestChapter >= limit && first && now && first->requiredGold > 0;
    const double dearer = isOut ? std::max(double(now->requiredGold) / first->requiredGold, 1.) : 1;
    return GoldForPay(gold, PayAtChapter(tables, highestChapter) * dearer);
}

/// What work on tools costs and what they sell for, by then.
inline InnerGradeTableData PricesAtChapter(const TableSet& tables, InnerGradeTableData row, int highestChapter) {
    using Row = InnerGradeTableData;
    const double pay = PayAtChapter(tables, highestChapter);
    for (int Row::*gold :
         {&Row::innerGradeZeroEnhanceGold, &Row::innerGradeOneEnhanceGold, &Row::innerGradeTwoEnhanceGold,
          &Row::innerGradeThreeEnhanceGold, &Row::innerGradeFourEnhanceGold, &Row::innerGradeFiveEnhanceGold,
          &Row::innerGradeSixEnhanceGold, &Row::amplifyMainGold, &Row::amplifyRandomGold, &Row::transmuteRandomGold,
          &Row::transferGold, &Row::sellGold})
        row.*gold = GoldForPay(row.*gold, pay);
    return row;
}
