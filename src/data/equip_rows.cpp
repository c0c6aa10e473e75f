#include "data/equip_rows.h"

#include "data/columns.h"

namespace {

/// Prices, chances and amounts stand in one column for each inner grade of the other item; there is nothing for others.
template <class Row, class Value>
Value ByInnerGrade(const Row& row, int innerGrade, Value Row::*const (&columns)[7]) {
    return innerGrade >= 0 && innerGrade < 7 ? row.*columns[innerGrade] : Value{};
}

}  // namespace

void EquipTableData::Describe(Columns& columns) {
    columns("equipId", equipId)("equipType", equipType)("grade", grade)("innerGrade", innerGrade)
        ("optionType", optionType)("optionCount", optionCount)("min", min)("max", max)("randType", randType)("f1", f1)
        ("leftRight", leftRight)("prefabAddress", prefabAddress)("shotAddress", shotAddress)("nameId", nameId)
        ("stageDropWeight", stageDropWeight)("startingDropChapter", startingDropChapter)
        ("startingDropStage", startingDropStage)("equipGachaWeight", equipGachaWeight);
}

void InnerGradeTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("innerGradeZeroEnhanceGold", innerGradeZeroEnhanceGold)
        ("innerGradeOneEnhanceGold", innerGradeOneEnhanceGold)("innerGradeTwoEnhanceGold", innerGradeTwoEnhanceGold)
        ("innerGradeThreeEnhanceGold", innerGradeThreeEnhanceGold)
        ("innerGradeFourEnhanceGold", innerGradeFourEnhanceGold)
        ("innerGradeFiveEnhanceGold", innerGradeFiveEnhanceGold)("innerGradeSixEnhanceGold", innerGradeSixEnhanceGold)
        ("zeroOptionWeight", zeroOptionWeight)("oneOptionWeight", oneOptionWeight)("twoOptionWeight", twoOptionWeight)
        ("threeOptionWeight", threeOptionWeight)("zeroTransmuteWeight", zeroTransmuteWeight)
        ("oneTransmuteWeight", oneTransmuteWeight)("twoTransmuteWeight", twoTransmuteWeight)
        ("threeTransmuteWeight", threeTransmuteWeight)("fourTransmuteWeight", fourTransmuteWeight)
        ("fiveTransmuteWeight", fiveTransmuteWeight)("sixTransmuteWeight", sixTransmuteWeight)
        ("sevenTransmuteWeight", sevenTransmuteWeight)("amplifyMainMin", amplifyMainMin)
        ("amplifyMainMax", amplifyMainMax)("amplifyMainRandType", amplifyMainRandType)("amplifyMainF1", amplifyMainF1)
        ("amplifyMainLeftRight", amplifyMainLeftRight)("amplifyMainGold", amplifyMainGold)
        ("amplifyRandomGold", amplifyRandomGold)("transmuteRandomGold", transmuteRandomGold)
        ("transferGold", transferGold)("reconstructPoint", reconstructPoint)("sellGold", sellGold);
}

void OptionTableData::Describe(Columns& columns) {
    columns("optionType", optionType)("option", option)("innerGrade", innerGrade)("createWeight", createWeight)
        ("min", min)("max", max)("randType", randType)("f1", f1)("leftRight", leftRight)("amplifyMin", amplifyMin)
        ("amplifyMax", amplifyMax)("amplifyRandType", amplifyRandType)("amplifyF1", amplifyF1)
        ("amplifyLeftRight", amplifyLeftRight);
}

void EnhanceTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("enhance", enhance)("multi", multi)("innerGradeZeroProb", innerGradeZeroProb)
        ("innerGradeOneProb", innerGradeOneProb)("innerGradeTwoProb", innerGradeTwoProb)
        ("innerGradeThreeProb", innerGradeThreeProb)("innerGradeFourProb", innerGradeFourProb)
        ("innerGradeFiveProb", innerGradeFiveProb)("innerGradeSixProb", innerGradeSixProb);
}

void TransferTableData::Describe(Columns& columns) {
    columns("innerGrade", innerGrade)("enhance", enhance)("transferRate", transferRate)("sameSum", sameSum)
        ("innerGradeZeroAmount", innerGradeZeroAmount)("innerGradeOneAmount", innerGradeOneAmount)
        ("innerGradeTwoAmount", innerGradeTwoAmount)("innerGradeThreeAmount", innerGradeThreeAmount)
        ("innerGradeFourAmount", innerGradeFourAmount)("innerGradeFiveAmount", innerGradeFiveAmount)
        ("innerGradeSixAmount", innerGradeSixAmount);
}

int InnerGradeTableData::EnhanceGold(int materialInnerGrade) const {
    using Row = InnerGradeTableData;
    return ByInnerGrade<Row, int>(
        *this, materialInnerGrade,
        {&Row::innerGradeZeroEnhanceGold, &Row::innerGradeOneEnhanceGold, &Row::innerGradeTwoEnhanceGold,
         &Row::innerGradeThreeEnhanceGold, &Row::innerGradeFourEnhanceGold, &Row::innerGradeFiveEnhanceGold,
         &Row::innerGradeSixEnhanceGold});
}

float EnhanceTableData::Prob(int materialInnerGrade) const {
    using Row = EnhanceTableData;
    return ByInnerGrade<Row, float>(
        *this, materialInnerGrade,
        {&Row::innerGradeZeroProb, &Row::innerGradeOneProb, &Row::innerGradeTwoProb, &Row::innerGradeThreeProb,
         &Row::innerGradeFourProb, &Row::innerGradeFiveProb, &Row::innerGradeSixProb});
}

float TransferTableData::Amount(int giverInnerGrade) const {
    using Row = TransferTableData;
    return ByInnerGrade<Row, float>(
        *this, giverInnerGrade,
        {&Row::innerGradeZeroAmount, &Row::innerGradeOneAmount, &Row::innerGradeTwoAmount, &Row::innerGradeThreeAmount,
         &Row::innerGradeFourAmount, &Row::innerGradeFiveAmount, &Row::innerGradeSixAmount});
}
