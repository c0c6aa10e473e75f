/*
 * Names the columns of the equipment tables and looks up values that depend on two items. The row
 * itself is chosen by the one item, while the other item's inner grade chooses among seven columns
 * of that row. EnhanceGold, Prob and Amount each list their seven fields in order of inner grade
 * and leave the choice to ByInnerGrade. A new inner grade therefore needs a field, a column name,
 * a longer list and a wider bound there.
 */
#include "data/equip_rows.h"

#include "data/columns.h"

namespace {

/// Prices, chances and amounts stand in one column for each inner grade of the other item; there is nothing for others.
template <class Row, class Value>
Value ByInnerGrade(const Row& row, int innerGrade, Value Row::*const (&columns)[7]) {
    // The place in the list is the inner grade: 0 takes the first field, 6 the last, while -1 and
    // 7 give Value{}, which is 0 for the int and float used here. A list with fewer than seven
    // fields would still compile, but leave null member pointers at its end.
    return innerGrade >= 0 && innerGrade < 7 ? row.*columns[innerGrade] : Value{};
}

}  // namespace

void EquipTableData::Describe(Columns& columns) {
    // The numbers after a field are the range that the header states for it. Those of innerGrade,
    // 0 to 6, are also the bounds of ByInnerGrade, so the two have to change together.
    columns("equipId", equipId)("equipType", equipType, 0, 8)("grade", grade, 0, 4)("innerGrade", innerGrade, 0, 6);
    columns("optionType", optionType)("optionCount", optionCount)("min", min)("max", max)("randType", randType);
    columns("f1", f1)("leftRight", leftRight)("prefabAddress", prefabAddress)("shotAddress", shotAddress);
    columns("nameId", nameId)("stageDropWeight", stageDropWeight)("startingDropChapter", startingDropChapter);
    columns("startingDropStage", startingDropStage)("equipGachaWeight", equipGachaWeight);
    columns("joinsInWith", joinsInWith)("joinsIcon", joinsIcon);
}

void InnerGradeTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("innerGradeZeroEnhanceGold", innerGradeZeroEnhanceGold);
    columns("innerGradeOneEnhanceGold", innerGradeOneEnhanceGold)("innerGradeTwoEnhanceGold", innerGradeTwoEnhanceGold);
    columns("innerGradeThreeEnhanceGold", innerGradeThreeEnhanceGold);
    columns("innerGradeFourEnhanceGold", innerGradeFourEnhanceGold);
    columns("innerGradeFiveEnhanceGold", innerGradeFiveEnhanceGold);
    columns("innerGradeSixEnhanceGold", innerGradeSixEnhanceGold)("zeroOptionWeight", zeroOptionWeight);
    columns("oneOptionWeight", oneOptionWeight)("twoOptionWeight", twoOptionWeight);
    columns("threeOptionWeight", threeOptionWeight)("zeroTransmuteWeight", zeroTransmuteWeight);
    columns("oneTransmuteWeight", oneTransmuteWeight)("twoTransmuteWeight", twoTransmuteWeight);
    columns("threeTransmuteWeight", threeTransmuteWeight)("fourTransmuteWeight", fourTransmuteWeight);
    columns("fiveTransmuteWeight", fiveTransmuteWeight)("sixTransmuteWeight", sixTransmuteWeight);
    columns("sevenTransmuteWeight", sevenTransmuteWeight)("amplifyMainMin", amplifyMainMin);
    columns("amplifyMainMax", amplifyMainMax)("amplifyMainRandType", amplifyMainRandType);
    columns("amplifyMainF1", amplifyMainF1)("amplifyMainLeftRight", amplifyMainLeftRight);
    columns("amplifyMainGold", amplifyMainGold)("amplifyRandomGold", amplifyRandomGold);
    columns("transmuteRandomGold", transmuteRandomGold)("transferGold", transferGold);
    columns("reconstructPoint", reconstructPoint)("sellGold", sellGold);
}

// Holds the same five values twice: min to leftRight for the option itself, amplifyMin to
// amplifyLeftRight for what a material adds. optionType is no part of Key, so one option with one
// inner grade has the same key in every group.
void OptionTableData::Describe(Columns& columns) {
    columns("optionType", optionType)("option", option)("innerGrade", innerGrade)("createWeight", createWeight);
    columns("min", min)("max", max)("randType", randType)("f1", f1)("leftRight", leftRight)("amplifyMin", amplifyMin);
    columns("amplifyMax", amplifyMax)("amplifyRandType", amplifyRandType)("amplifyF1", amplifyF1);
    columns("amplifyLeftRight", amplifyLeftRight);
}

void EnhanceTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("enhance", enhance)("multi", multi)("innerGradeZeroProb", innerGradeZeroProb);
    columns("innerGradeOneProb", innerGradeOneProb)("innerGradeTwoProb", innerGradeTwoProb);
    columns("innerGradeThreeProb", innerGradeThreeProb)("innerGradeFourProb", innerGradeFourProb);
    columns("innerGradeFiveProb", innerGradeFiveProb)("innerGradeSixProb", innerGradeSixProb);
}

// A transfer reads two kinds of rows: transferRate and sameSum from that of the giver, the amounts
// from those of the levels that the receiver may reach.
void TransferTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("enhance", enhance)("transferRate", transferRate)("sameSum", sameSum);
    columns("innerGradeZeroAmount", innerGradeZeroAmount)("innerGradeOneAmount", innerGradeOneAmount);
    columns("innerGradeTwoAmount", innerGradeTwoAmount)("innerGradeThreeAmount", innerGradeThreeAmount);
    columns("innerGradeFourAmount", innerGradeFourAmount)("innerGradeFiveAmount", innerGradeFiveAmount);
    columns("innerGradeSixAmount", innerGradeSixAmount);
}

// A material of inner grade 2 costs innerGradeTwoEnhanceGold. Outside 0 to 6 the price is 0, which
// a caller cannot tell from a price of 0 in the table.
int InnerGradeTableData::EnhanceGold(int materialInnerGrade) const {
    using Row = InnerGradeTableData;
    return ByInnerGrade<Row, int>(
        *this, materialInnerGrade,
        {&Row::innerGradeZeroEnhanceGold, &Row::innerGradeOneEnhanceGold, &Row::innerGradeTwoEnhanceGold,
         &Row::innerGradeThreeEnhanceGold, &Row::innerGradeFourEnhanceGold, &Row::innerGradeFiveEnhanceGold,
         &Row::innerGradeSixEnhanceGold});
}

// Belongs to the level aimed at, not the present one: for an item at 4 the row with enhance 5 is
// asked. An inner grade outside 0 to 6 has no chance.
float EnhanceTableData::Prob(int materialInnerGrade) const {
    using Row = EnhanceTableData;
    return ByInnerGrade<Row, float>(
        *this, materialInnerGrade,
        {&Row::innerGradeZeroProb, &Row::innerGradeOneProb, &Row::innerGradeTwoProb, &Row::innerGradeThreeProb,
         &Row::innerGradeFourProb, &Row::innerGradeFiveProb, &Row::innerGradeSixProb});
}

// The giver's inner grade has to be 0 to 6. For any other the amount is 0, and TransferredLevel
// would count the level as free.
float TransferTableData::Amount(int giverInnerGrade) const {
    using Row = TransferTableData;
    return ByInnerGrade<Row, float>(
        *this, giverInnerGrade,
        {&Row::innerGradeZeroAmount, &Row::innerGradeOneAmount, &Row::innerGradeTwoAmount, &Row::innerGradeThreeAmount,
         &Row::innerGradeFourAmount, &Row::innerGradeFiveAmount, &Row::innerGradeSixAmount});
}
