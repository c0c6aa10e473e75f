// What a level of the Almanac asks for. Others ask it too, without the screen.

#include <numeric>

#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/lobby/research/research_info_growth_canvas.h"

// An unknown level is refused before anything else is read. Gold equal to the price is enough, and
// without checkPrice the purse isn't looked at.
bool ResearchInfoGrowthCanvas::CheckResearch(int researchLevel, bool checkPrice) {
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(researchLevel);
    if (!row || (checkPrice && CurrencyData::instance().gold < row->requiredGold)) return false;
    return GetCondition(*row).IsMet();
}

ResearchInfoGrowthCanvas::Condition ResearchInfoGrowthCanvas::GetCondition(const ResearchTableData& row) {
    // Type 0 compares the sum of all power levels, and every other type counts the heroes who have
    // reached a given level. Either way the result is a pair of what is there and what is needed.
    if (row.requiredType == 0) return {GetCurrentAccumulatedPowerLevel(), row.requiredAccumulatedPowerLevel};
    return {GetCurrentConditionCharacterCount(row.requiredCharacterLevel), row.requiredCharacterCount};
}

int ResearchInfoGrowthCanvas::GetCurrentAccumulatedPowerLevel() {
    const std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    // With no heroes the sum is 0.
    return std::accumulate(characters.begin(), characters.end(), 0,
                           [](int sum, const auto& one) { return sum + one->powerLevel; });
}

int ResearchInfoGrowthCanvas::GetCurrentConditionCharacterCount(int requiredCharacterPowerLevel) {
    const std::vector<CharacterDataPtr>& characters = PlayerData::instance().listCharacterData;
    // The required level itself counts: of heroes at 3, 5 and 7, a requirement of 5 finds two.
    return int(std::count_if(characters.begin(), characters.end(),
                             [=](const auto& one) { return one->powerLevel >= requiredCharacterPowerLevel; }));
}
