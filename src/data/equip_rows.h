#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A kind of equipment.
struct EquipTableData {
    std::string equipId;
    int equipType = 0;   ///< slot, 0 to 8
    int grade = 0;       ///< above 3 it is a legend item
    int innerGrade = 0;  ///< column for prices and chances, 0 to 6
    int optionType = 0;  ///< group of random options
    int optionCount = 0;
    float min = 0;  ///< of the main value
    float max = 0;
    int randType = 0;           ///< distribution: 0 uniform, 1 curve, 2 exponential, 3 linear, 4 normal
    float f1 = 0;               ///< shape of the distribution
    int leftRight = 0;          ///< 1 turns it round
    std::string prefabAddress;  ///< model
    std::string shotAddress;    ///< icon
    std::string nameId;
    float stageDropWeight = 0;    ///< 0 never drops
    int startingDropChapter = 0;  ///< drops from this chapter and stage on
    int startingDropStage = 0;
    float equipGachaWeight = 0;  ///< in boxes
    std::string joinsInWith;     ///< effect with which it takes part in a fight; most have none
    std::string joinsIcon;       ///< what is seen of that

    /// No road has so many lamps. It has to be fetched out there: no box and no shelf holds it.
    bool IsBeyondRoads() const { return startingDropStage > 15; }
    RowKey Key() const { return {equipId}; }
    void Describe(Columns& columns);
    bool IsLegend() const { return grade > 3; }
    /// Guns, shields and two-handed tools are enhanced with their own kind, the others with each other.
    bool TakesOwnKind() const { return equipType >= 6; }
    bool Takes(const EquipTableData& material) const {
        return TakesOwnKind() ? material.equipType == equipType : !material.TakesOwnKind();
    }
};

/// Prices and weights for equipment of one inner grade.
struct InnerGradeTableData {
    int innerGrade = 0;
    int innerGradeZeroEnhanceGold = 0;  ///< for each material of that inner grade
    int innerGradeOneEnhanceGold = 0;
    int innerGradeTwoEnhanceGold = 0;
    int innerGradeThreeEnhanceGold = 0;
    int innerGradeFourEnhanceGold = 0;
    int innerGradeFiveEnhanceGold = 0;
    int innerGradeSixEnhanceGold = 0;
    float zeroOptionWeight = 0;  ///< of so many random options
    float oneOptionWeight = 0;
    float twoOptionWeight = 0;
    float threeOptionWeight = 0;
    float zeroTransmuteWeight = 0;  ///< of so many changes that it takes
    float oneTransmuteWeight = 0;
    float twoTransmuteWeight = 0;
    float threeTransmuteWeight = 0;
    float fourTransmuteWeight = 0;
    float fiveTransmuteWeight = 0;
    float sixTransmuteWeight = 0;
    float sevenTransmuteWeight = 0;
    float amplifyMainMin = 0;  ///< factor that one material brings
    float amplifyMainMax = 0;
    int amplifyMainRandType = 0;
    float amplifyMainF1 = 0;
    int amplifyMainLeftRight = 0;
    int amplifyMainGold = 0;
    int amplifyRandomGold = 0;
    int transmuteRandomGold = 0;
    int transferGold = 0;
    int reconstructPoint = 0;  ///< for taking it apart
    int sellGold = 0;

    RowKey Key() const { return {innerGrade}; }
    void Describe(Columns& columns);
    /// For one material of that inner grade.
    int EnhanceGold(int materialInnerGrade) const;
};

/// A random option that equipment can carry.
struct OptionTableData {
    int optionType = 0;
    std::string option;  ///< name of an eActorStatus
    int innerGrade = 0;
    float createWeight = 0;  ///< among the options of its type and grade
    float min = 0;
    float max = 0;
    int randType = 0;
    float f1 = 0;
    int leftRight = 0;
    float amplifyMin = 0;  ///< added by one material
    float amplifyMax = 0;
    int amplifyRandType = 0;
    float amplifyF1 = 0;
    int amplifyLeftRight = 0;

    RowKey Key() const { return {option, innerGrade}; }
    void Describe(Columns& columns);
};

/// An enhance level: what it multiplies and how likely each material leads to it.
struct EnhanceTableData {
    int innerGrade = 0;
    int enhance = 0;
    float multi = 0;               ///< of the main value
    float innerGradeZeroProb = 0;  ///< chance to reach this level with a material of that inner grade
    float innerGradeOneProb = 0;
    float innerGradeTwoProb = 0;
    float innerGradeThreeProb = 0;
    float innerGradeFourProb = 0;
    float innerGradeFiveProb = 0;
    float innerGradeSixProb = 0;

    RowKey Key() const { return {innerGrade, enhance}; }
    void Describe(Columns& columns);
    /// With a material of that inner grade.
    float Prob(int materialInnerGrade) const;
};

/// What an enhance level is worth when it moves to another item.
struct TransferTableData {
    int innerGrade = 0;
    int enhance = 0;
    float transferRate = 0;          ///< share that moves
    float sameSum = 0;               ///< what an item at this level holds
    float innerGradeZeroAmount = 0;  ///< needed for this level, by inner grade of the giver
    float innerGradeOneAmount = 0;
    float innerGradeTwoAmount = 0;
    float innerGradeThreeAmount = 0;
    float innerGradeFourAmount = 0;
    float innerGradeFiveAmount = 0;
    float innerGradeSixAmount = 0;

    RowKey Key() const { return {innerGrade, enhance}; }
    void Describe(Columns& columns);
    /// When an item of that inner grade gives.
    float Amount(int giverInnerGrade) const;
};
