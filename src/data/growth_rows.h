#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A power level of a character and what leads to it.
struct PowerLevelTableData {
    int powerLevel = 0;
    float hp = 0;
    float atk = 0;
    int requiredLimitBreak = 0;          ///< limit breaks needed for this level
    int requiredLimitBreakDiamond0 = 0;  ///< price of the last of them, by grade of the character
    int requiredLimitBreakDiamond1 = 0;
    int requiredLimitBreakDiamond2 = 0;
    int requiredPowerPoint = 0;             ///< from the level before
    int requiredAccumulatedPowerPoint = 0;  ///< in all
    int requiredGold = 0;                   ///< price of this level
    std::vector<float> equipEfficiency;     ///< of equipment, by its inner grade

    RowKey Key() const { return {powerLevel}; }
    void Describe(Columns& columns);
    /// Whoever is behind learns from the best: up to his level each takes little gold and no practice. So anybody can
    /// walk next, who has just come aboard or has long stayed at home.
    bool IsTaught(int highestLevel) const { return powerLevel <= highestLevel; }
    int GoldFor(int highestLevel) const {
        constexpr int kPart = 20;
        return IsTaught(highestLevel) ? (requiredGold + kPart - 1) / kPart : requiredGold;  // at least a coin
    }
    int PracticeFor(int highestLevel) const { return IsTaught(highestLevel) ? 0 : requiredPowerPoint; }
    /// For a character of that grade; one without a grade of its own counts as common.
    int LimitBreakDiamond(int grade) const {
        return grade == 2   ? requiredLimitBreakDiamond2
               : grade == 1 ? requiredLimitBreakDiamond1
                            : requiredLimitBreakDiamond0;
    }
};

/// What so many stat points of one kind give.
struct ExtraStatTableData {
    int extraStatId = 0;  ///< 0 strength, 1 dexterity, 2 intellect, 3 vitality
    int level = 0;        ///< points spent
    float value1 = 0;
    float value2 = 0;

    RowKey Key() const { return {extraStatId, level}; }
    void Describe(Columns& columns);
};

/// A research level of the account.
struct ResearchTableData {
    int level = 0;
    int requiredType = 0;  ///< 0: all power levels together; else: so many characters at a level
    int requiredAccumulatedPowerLevel = 0;
    int requiredCharacterCount = 0;
    int requiredCharacterLevel = 0;
    int requiredGold = 0;
    int rewardDiamond = 0;
    int displayHp = 0;  ///< points of the score that a hero gains by this level
    int displayAtk = 0;
    float accumulatedHp = 0;  ///< gained in all
    float accumulatedAtk = 0;

    RowKey Key() const { return {level}; }
    void Describe(Columns& columns);
};

/// A look of the wings.
struct WingLookTableData {
    int wingLookId = 0;
    std::string prefabAddress;
    float weight = 0;  ///< 0 is never drawn

    RowKey Key() const { return {wingLookId}; }
    void Describe(Columns& columns);
};

/// A power of the wings.
struct WingPowerTableData {
    int wingType = 0;  ///< 0 attack speed, 1 critical rate, 2 critical damage, 3 skill points
    int grade = 0;
    float value1 = 0;
    float weight = 0;  ///< 0 is never drawn
    std::string gradeName;
    std::string colorDex;  ///< colour of the name, six hexadecimal digits

    RowKey Key() const { return {wingType, grade}; }
    void Describe(Columns& columns);
};

/// A kind of daily quest. A quest draws one index into both lists.
struct SubQuestTableData {
    std::string type;
    std::string nameId;
    std::string descriptionId;
    std::vector<int> needCount;
    std::vector<int> rewardGold;

    RowKey Key() const { return {type}; }
    void Describe(Columns& columns);
};
