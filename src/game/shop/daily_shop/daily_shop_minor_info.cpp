/*
 * Fills the free item and the ordinary shelves, and offers the next extra slot when the player
 * qualifies for it. RefreshInfo does both parts, while RefreshShopItemInfo leaves the free item as
 * it is. The shop's unlockLevel picks the chapter needed, the shelf to look at and the price.
 */
#include "game/shop/daily_shop/daily_shop_minor_info.h"

#include "engine/core/scene_object.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/account/wallet/price_button.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/shop/daily_shop/daily_free_item.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"
#include "game/shop/daily_shop/daily_shop_slot_confirm_canvas.h"

namespace {

constexpr int kNormalCharactersForSlotAdd = 4;
// Indexed by unlockLevel: level 0 needs chapter 4, level 2 needs chapter 8. At level 3 the table
// is at its end and no slot is offered.
constexpr int kSlotAddChapter[] = {4, 6, 8};  // for each extra slot
constexpr int kFirstExtraSlot = 5;

int CountNormalCharacters() {
    const auto& characters = PlayerData::instance().listCharacterData;
    return int(std::count_if(characters.begin(), characters.end(), [](const CharacterDataPtr& character) {
        const ActorTableData* row = TableDataManager::instance().FindActorTableData(character->actorId);
        // A character whose actor has no table row is not counted.
        return row && row->grade == 0;
    }));
}

}  // namespace

void DailyShopMinorInfo::Describe(Fields& fields) {
    fields.Add<&DailyShopMinorInfo::dailyFreeItem, &DailyShopMinorInfo::dailyShopListItemList,
               &DailyShopMinorInfo::slotAddItemTransform, &DailyShopMinorInfo::slotAddSubText,
               &DailyShopMinorInfo::slotAddPrice, &DailyShopMinorInfo::OnClickDailySlotAddButton>();
}

void DailyShopMinorInfo::RefreshInfo() {
    dailyFreeItem->RefreshInfo();
    RefreshShopItemInfo();
}

void DailyShopMinorInfo::RefreshShopItemInfo() {
    DailyShopData& shop = DailyShopData::instance();
    for (std::size_t slot = 0; slot < dailyShopListItemList.size(); ++slot)
        dailyShopListItemList[slot]->RefreshInfo(shop.GetTodayShopData(int(slot)));
    const bool offered = IsSlotAddOffered();
    slotAddItemTransform->SetActive(offered);
    if (!offered) return;
    // Next() has no entry for level 3, so it is asked only after IsSlotAddOffered has ruled that
    // level out.
    const ShopSlotUnlock unlock = ShopSlotUnlock::Next();
    SetLocalizedText(slotAddSubText, GetString(unlock.nameId));
    slotAddPrice->Show(CurrencyData::Diamond, unlock.price);
}

/// Only when there is something to put on the new shelf at once.
bool DailyShopMinorInfo::IsSlotAddOffered() {
    DailyShopData& shop = DailyShopData::instance();
    const int level = shop.unlockLevel;
    // The size check must come first, since the chapter check reads the table at this level.
    if (level >= int(std::size(kSlotAddChapter)) ||
        PlayerData::instance().highestPlayChapter < kSlotAddChapter[level] ||
        CountNormalCharacters() < kNormalCharactersForSlotAdd)
        return false;
    // Level 1 looks at slot 6: the shelf to be opened must hold an offer that this player can see.
    const DailyShopSlotInfo* offer = shop.GetTodayShopData(kFirstExtraSlot + level);
    return offer && DailyShopListItem::CheckVisible(*offer);
}

void DailyShopMinorInfo::OnClickDailySlotAddButton() {
    UIInstanceManager::instance().ShowCanvasAsync("DailyShopSlotConfirmCanvas");
}
