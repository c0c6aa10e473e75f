#pragma once
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// A kind of equipment.
struct EquipTableData {
    std::string equipId;
    int equipType = 0;
    int grade = 0;
    int innerGrade = 0;
    int optionType = 0;
    int optionCount = 0;
    float min = 0;
    float max = 0;
    int randType = 0;
    float f1 = 0;
    int leftRight = 0;
    std::string prefabAddress;
    std::string shotAddress;
    std::string nameId;
    float stageDropWeight = 0;
    int startingDropChapter = 0;
    int startingDropStage = 0;
    float equipGachaWeight = 0;

    auto Key() const { return std::tie(equipId); }
    void Describe(Columns& columns);
};

/// Prices and weights for equipment of one inner grade.
struct InnerGradeTableData {
    int innerGrade = 0;
    int innerGradeZeroEnhanceGold = 0;
    int innerGradeOneEnhanceGold = 0;
    int innerGradeTwoEnhanceGold = 0;
    int innerGradeThreeEnhanceGold = 0;
    int innerGradeFourEnhanceGold = 0;
    int innerGradeFiveEnhanceGold = 0;
    int innerGradeSixEnhanceGold = 0;
    float zeroOptionWeight = 0;
    float oneOptionWeight = 0;
    float twoOptionWeight = 0;
    float threeOptionWeight = 0;
    float zeroTransmuteWeight = 0;
    float oneTransmuteWeight = 0;
    float twoTransmuteWeight = 0;
    float threeTransmuteWeight = 0;
    float fourTransmuteWeight = 0;
    float fiveTransmuteWeight = 0;
    float sixTransmuteWeight = 0;
    float sevenTransmuteWeight = 0;
    float amplifyMainMin = 0;
    float amplifyMainMax = 0;
    int amplifyMainRandType = 0;
    float amplifyMainF1 = 0;
    int amplifyMainLeftRight = 0;
    int amplifyMainGold = 0;
    int amplifyRandomGold = 0;
    int transmuteRandomGold = 0;
    int transferGold = 0;
    int reconstructPoint = 0;
    int sellGold = 0;

    auto Key() const { return std::tie(innerGrade); }
    void Describe(Columns& columns);
};

/// A random option that equipment can carry.
struct OptionTableData {
    int optionType = 0;
    std::string option;
    int innerGrade = 0;
    float createWeight = 0;
    float min = 0;
    float max = 0;
    int randType = 0;
    float f1 = 0;
    int leftRight = 0;
    float amplifyMin = 0;
    float amplifyMax = 0;
    int amplifyRandType = 0;
    float amplifyF1 = 0;
    int amplifyLeftRight = 0;

    auto Key() const { return std::tie(option, innerGrade); }
    void Describe(Columns& columns);
};

/// An enhance level: what it multiplies and how likely each material leads to it.
struct EnhanceTableData {
    int innerGrade = 0;
    int enhance = 0;
    float multi = 0;
    float innerGradeZeroProb = 0;
    float innerGradeOneProb = 0;
    float innerGradeTwoProb = 0;
    float innerGradeThreeProb = 0;
    float innerGradeFourProb = 0;
    float innerGradeFiveProb = 0;
    float innerGradeSixProb = 0;

    auto Key() const { return std::tie(innerGrade, enhance); }
    void Describe(Columns& columns);
};

/// What an enhance level is worth when it moves to another item.
struct TransferTableData {
    int innerGrade = 0;
    int enhance = 0;
    float transferRate = 0;
    float sameSum = 0;
    float innerGradeZeroAmount = 0;
    float innerGradeOneAmount = 0;
    float innerGradeTwoAmount = 0;
    float innerGradeThreeAmount = 0;
    float innerGradeFourAmount = 0;
    float innerGradeFiveAmount = 0;
    float innerGradeSixAmount = 0;

    auto Key() const { return std::tie(innerGrade, enhance); }
    void Describe(Columns& columns);
};
