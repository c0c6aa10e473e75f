/*
 * Makes the component classes of the shop known to the engine. A single function hands them one
 * after another to the registry it is given, and keeps no state of its own.
 */
#include "game/shop/components.h"

#include "engine/core/registration.h"
#include "game/shop/cash_shop_canvas.h"
#include "game/shop/chest_shield.h"
#include "game/shop/daily_package_info.h"
#include "game/shop/daily_shop/daily_free_item.h"
#include "game/shop/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/shop/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/shop/daily_shop/daily_shop_equip_detail_canvas.h"
#include "game/shop/daily_shop/daily_shop_equip_show_canvas.h"
#include "game/shop/daily_shop/daily_shop_list_item.h"
#include "game/shop/daily_shop/daily_shop_main_info.h"
#include "game/shop/daily_shop/daily_shop_major_info.h"
#include "game/shop/daily_shop/daily_shop_minor_info.h"
#include "game/shop/daily_shop/daily_shop_slot_confirm_canvas.h"
#include "game/shop/daily_shop/equip_offer_mark.h"
#include "game/shop/dia_list_item.h"
#include "game/shop/equip_box_confirm_canvas.h"
#include "game/shop/gold_box_confirm_canvas.h"
#include "game/shop/gold_list_item.h"
#include "game/shop/level_package_info.h"
#include "game/shop/random_box_screen_canvas.h"
#include "game/shop/return_scroll_item.h"

// Add takes the class as a template argument and no object, so what is registered here are types,
// not instances. The header of each class is included above for that reason, and a new component
// needs both its include and its line. The lines follow the alphabet by class name, which makes a
// forgotten one easy to spot. Nothing in this function depends on an earlier line.
void AddShopComponents(ComponentRegistry& registry) {
    registry.Add<CashShopCanvas>();
    registry.Add<ChestShield>();
    registry.Add<DailyFreeItem>();
    registry.Add<DailyPackageInfo>();
    registry.Add<DailyShopCharacterConfirmCanvas>();
    registry.Add<DailyShopData>();
    registry.Add<DailyShopEquipConfirmCanvas>();
    registry.Add<DailyShopEquipDetailCanvas>();
    registry.Add<DailyShopEquipShowCanvas>();
    registry.Add<DailyShopListItem>();
    registry.Add<DailyShopMainInfo>();
    registry.Add<DailyShopMajorInfo>();
    registry.Add<DailyShopMinorInfo>();
    registry.Add<DailyShopSlotConfirmCanvas>();
    registry.Add<DiaListItem>();
    registry.Add<EquipBoxConfirmCanvas>();
    registry.Add<EquipOfferMark>();
    registry.Add<GoldBoxConfirmCanvas>();
    registry.Add<GoldListItem>();
    registry.Add<LevelPackageInfo>();
    registry.Add<RandomBoxScreenCanvas>();
    registry.Add<ReturnScrollItem>();
}
