#pragma once
#include <string>
#include <vector>

#include "data/equip_rows.h"
#include "game/account/equip_data.h"

// What growing a tool comes to. It is rolled here; the back end only checks that it is possible.

/// Materials are used in their order. Once no more are needed, the rest stays with the player and costs nothing.
struct EquipRoll {
    int used = 0;
    int price = 0;
    int successCount = 0;
    int level = 0;    ///< of enhancing
    float value = 0;  ///< of amplifying
};

/// What work on it costs today, and what it sells for.
InnerGradeTableData PricesOf(const EquipData& equipData);
/// What the materials cost when all of them are used.
int GetEnhancePrice(const EquipData& equipData, const std::vector<EquipDataPtr>& materials);
/// That the material brings its next level.
float ChanceToEnhance(const EquipData& equipData, const EquipData& material);
/// The attack that the materials add on average.
float ExpectedEnhanceGain(const EquipData& equipData, const std::vector<EquipDataPtr>& materials);
EquipRoll RollEnhance(const EquipData& equipData, const std::vector<EquipDataPtr>& materials);
EquipRoll RollAmplifyMain(const EquipData& equipData, int materialCount);
EquipRoll RollAmplifyRandom(const EquipData& equipData, int optionIndex, int materialCount);

/// What so many materials make of it with all the luck there is.
float BestAmplifiedMain(const EquipData& equipData, int materialCount);
float BestAmplifiedOption(const EquipData::RandomOptionInfo& option, int materialCount);
/// As the back end keeps an option: "CriticalRate:0.1234".
std::string OptionRecord(eActorStatus status, float value);
