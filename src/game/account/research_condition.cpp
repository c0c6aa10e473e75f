/*
 * Measures the player's whole roster against one research row, either by summed power level or by
 * how many characters are strong enough, and tests the gold for callers that want it.
 */
#include "game/account/research_condition.h"

#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"

ResearchCondition ResearchCondition::Of(const ResearchTableData& row) {
    int sum = 0, strong = 0;
    for (const CharacterDataPtr& character : PlayerData::instance().listCharacterData) {
        sum += character->powerLevel;
        strong += int(character->powerLevel >= row.requiredCharacterLevel);
    }
    // Type 0 compares the sum, any other type the head count: levels 10 and 20 against a required
    // 15 give 30 or 1.
    return row.requiredType == 0 ? ResearchCondition{sum, row.requiredAccumulatedPowerLevel}
                                 : ResearchCondition{strong, row.requiredCharacterCount};
}

bool CheckResearch(int researchLevel, bool checkPrice) {
    const ResearchTableData* row = TableDataManager::instance().FindResearchTableData(researchLevel);
    if (!row || (checkPrice && CurrencyData::instance().gold < row->requiredGold)) return false;
    return ResearchCondition::Of(*row).IsMet();
}
