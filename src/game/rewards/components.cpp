/*
 * Makes the component types of drops, boxes and shops known to a registry, and joins the daily
 * shop to the account's news. The two differ in how often they happen: types are added on each
 * call, the news is subscribed to on the first call alone. From then on the shop is driven by
 * events: a login fills it, a new day clears what was taken, and purchases, unlocked slots and
 * free items update it one by one. The handlers look up the shop's instance when the news arrives,
 * so they keep no pointer to it.
 */
#include "game/rewards/components.h"

#include "engine/core/registration.h"
#include "game/rewards/boxes/character_box_confirm_canvas.h"
#include "game/rewards/boxes/character_box_result_canvas.h"
#include "game/rewards/boxes/character_box_show_canvas.h"
#include "game/rewards/boxes/currency_box_result_canvas.h"
#include "game/rewards/boxes/equip_box_result_canvas.h"
#include "game/rewards/daily_shop/daily_free_item.h"
#include "game/rewards/daily_shop/daily_shop_character_confirm_canvas.h"
#include "game/rewards/daily_shop/daily_shop_data.h"
#include "game/rewards/daily_shop/daily_shop_equip_confirm_canvas.h"
#include "game/rewards/daily_shop/daily_shop_equip_detail_canvas.h"
#include "game/rewards/daily_shop/daily_shop_equip_show_canvas.h"
#include "game/rewards/daily_shop/daily_shop_list_item.h"
#include "game/rewards/daily_shop/daily_shop_main_info.h"
#include "game/rewards/daily_shop/daily_shop_major_info.h"
#include "game/rewards/daily_shop/daily_shop_minor_info.h"
#include "game/rewards/daily_shop/daily_shop_slot_confirm_canvas.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_object.h"
#include "game/rewards/drop_object_group.h"
#include "game/rewards/drop_processor.h"
#include "game/rewards/effectors/effector_deformer.h"
#include "game/rewards/effectors/effector_val.h"
#include "game/rewards/random_box_animator.h"
#include "game/rewards/random_box_screen_canvas.h"
#include "game/rewards/shop/cash_shop_canvas.h"
#include "game/rewards/shop/daily_package_info.h"
#include "game/rewards/shop/dia_list_item.h"
#include "game/rewards/shop/equip_box_confirm_canvas.h"
#include "game/rewards/shop/gold_box_confirm_canvas.h"
#include "game/rewards/shop/gold_list_item.h"
#include "game/rewards/shop/level_package_info.h"
#include "game/rewards/shop/return_scroll_item.h"
#include "game/rewards/uncommon_drop_object.h"
#include "game/state/account_news.h"

namespace {

void ListenToAccount() {
    AccountNews::login.Add([](const Json& payload, bool) {
        DailyShopData::instance().OnRecvShopData(payload["TitleData"], payload["UserReadOnlyData"]);
    });
    // A new day clears only what the player has taken, the bought slots and the free item; this
    // handler leaves the offers themselves alone.
    AccountNews::newDay.Add([] {
        DailyShopData::instance().ResetDailyShopSlotPurchaseInfo();
        DailyShopData::instance().ResetDailyFreeItemInfo();
    });
    AccountNews::dailyShopBought.Add(
        [](const std::string& date, int slotId) { DailyShopData::instance().OnRecvDailyShopSlotInfo(date, slotId); });
    // This news carries no level, so the handler counts: each notice has to stand for one slot. If
    // it were subscribed twice, a single unlocked slot would raise the level by two.
    AccountNews::dailyShopSlotUnlocked.Add([] { ++DailyShopData::instance().unlockLevel; });
    AccountNews::dailyFreeItemTaken.Add(
        [](const std::string& date) { DailyShopData::instance().OnRecvDailyFreeItemInfo(date); });
}

}  // namespace

void AddRewardsComponents(ComponentRegistry& registry) {
    // A local static is initialised once, when control first gets here, so further calls with
    // another registry don't subscribe again. The comma runs the function and then yields true,
    // merely to have a value to store; nothing reads it, hence the attribute.
    [[maybe_unused]] static const bool s_listens = (ListenToAccount(), true);
    // A new component type of the rewards needs its line in this list and its header above.
    registry.Add<DropManager>();
    registry.Add<DropObject>();
    registry.Add<UncommonDropObject>();
    registry.Add<DropObjectGroup>();
    registry.Add<DropProcessor>();

    registry.Add<RandomBoxAnimator>();
    registry.Add<RandomBoxScreenCanvas>();
    registry.Add<CharacterBoxConfirmCanvas>();
    registry.Add<CharacterBoxResultCanvas>();
    registry.Add<CharacterBoxResultListItem>();
    registry.Add<CharacterBoxShowCanvas>();
    registry.Add<CurrencyBoxResultCanvas>();
    registry.Add<EquipBoxResultCanvas>();

    registry.Add<CashShopCanvas>();
    registry.Add<DailyPackageInfo>();
    registry.Add<DiaListItem>();
    registry.Add<EquipBoxConfirmCanvas>();
    registry.Add<GoldBoxConfirmCanvas>();
    registry.Add<GoldListItem>();
    registry.Add<LevelPackageInfo>();
    registry.Add<ReturnScrollItem>();

    registry.Add<DailyShopData>();
    registry.Add<DailyFreeItem>();
    registry.Add<DailyShopCharacterConfirmCanvas>();
    registry.Add<DailyShopEquipConfirmCanvas>();
    registry.Add<DailyShopEquipDetailCanvas>();
    registry.Add<DailyShopEquipShowCanvas>();
    registry.Add<DailyShopListItem>();
    registry.Add<DailyShopMainInfo>();
    registry.Add<DailyShopMajorInfo>();
    registry.Add<DailyShopMinorInfo>();
    registry.Add<DailyShopSlotConfirmCanvas>();

    registry.Add<EffectorVal>();
    registry.Add<ObjectScaleEffectorDeformer>();
    registry.Add<ObjectTransformEffectorDeformer>();
}
