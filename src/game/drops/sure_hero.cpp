/*
 * Works out how many Pearls a purchase would leave the player short of a character box that is
 * sure to hold somebody new.
 */
#include "game/drops/sure_hero.h"

#include "data/shop_rows.h"
#include "game/account/currency_data.h"
#include "game/basics/table_data_manager.h"
#include "game/drops/drop_processor.h"

bool SureHero::IsInBox() {
    constexpr float kSure = 0.995f;  // the shop calls it 100%
    return DropProcessor::GetOriginProbability(DropIds::kCharacterBox).anybodyNew() > kSure;
}

int SureHero::PearlsLackingAfter(int pearls) {
    const int left = CurrencyData::instance().dia - pearls;
    const int price = TableDataManager::instance().FindShopBoxTableData("CharacterBox")->requiredDiamond;
    // With a price of 500 and 420 left, 80 are missing; the odds are asked for when the Pearls
    // fall short.
    return left < price && IsInBox() ? price - left : 0;
}
