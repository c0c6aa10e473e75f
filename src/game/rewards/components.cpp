#include "game/rewards/components.h"

#include "engine/core/component_type.h"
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
    AccountNews::newDay.Add([] {
        DailyShopData::instance().ResetDailyShopSlotPurchaseInfo();
        DailyShopData::instance().ResetDailyFreeItemInfo();
    });
    AccountNews::dailyShopBought.Add(
        [](const std::string& date, int slotId) { DailyShopData::instance().OnRecvDailyShopSlotInfo(date, slotId); });
    AccountNews::dailyShopSlotUnlocked.Add([] { ++DailyShopData::instance().unlockLevel; });
    AccountNews::dailyFreeItemTaken.Add(
        [](const std::string& date) { DailyShopData::instance().OnRecvDailyFreeItemInfo(date); });
}

}  // namespace

void AddRewardsComponents(ComponentRegistry& registry) {
    [[maybe_unused]] static const bool s_listens = (ListenToAccount(), true);
    registry.Add<DropManager>("DropManager");
    registry.Add<DropObject>("DropObject");
    registry.Add<UncommonDropObject>("UncommonDropObject");
    registry.Add<DropObjectGroup>("DropObjectGroup");
    registry.Add<DropProcessor>("DropProcessor");

    registry.Add<RandomBoxAnimator>("RandomBoxAnimator");
    registry.Add<RandomBoxScreenCanvas>("RandomBoxScreenCanvas");
    registry.Add<CharacterBoxConfirmCanvas>("CharacterBoxConfirmCanvas");
    registry.Add<CharacterBoxResultCanvas>("CharacterBoxResultCanvas");
    registry.Add<CharacterBoxResultListItem>("CharacterBoxResultListItem");
    registry.Add<CharacterBoxShowCanvas>("CharacterBoxShowCanvas");
    registry.Add<CurrencyBoxResultCanvas>("CurrencyBoxResultCanvas");
    registry.Add<EquipBoxResultCanvas>("EquipBoxResultCanvas");

    registry.Add<CashShopCanvas>("CashShopCanvas");
    registry.Add<DailyPackageInfo>("DailyPackageInfo");
    registry.Add<DiaListItem>("DiaListItem");
    registry.Add<EquipBoxConfirmCanvas>("EquipBoxConfirmCanvas");
    registry.Add<GoldBoxConfirmCanvas>("GoldBoxConfirmCanvas");
    registry.Add<GoldListItem>("GoldListItem");
    registry.Add<LevelPackageInfo>("LevelPackageInfo");
    registry.Add<ReturnScrollItem>("ReturnScrollItem");

    registry.Add<DailyShopData>("DailyShopData");
    registry.Add<DailyFreeItem>("DailyFreeItem");
    registry.Add<DailyShopCharacterConfirmCanvas>("DailyShopCharacterConfirmCanvas");
    registry.Add<DailyShopEquipConfirmCanvas>("DailyShopEquipConfirmCanvas");
    registry.Add<DailyShopEquipDetailCanvas>("DailyShopEquipDetailCanvas");
    registry.Add<DailyShopEquipShowCanvas>("DailyShopEquipShowCanvas");
    registry.Add<DailyShopListItem>("DailyShopListItem");
    registry.Add<DailyShopMainInfo>("DailyShopMainInfo");
    registry.Add<DailyShopMajorInfo>("DailyShopMajorInfo");
    registry.Add<DailyShopMinorInfo>("DailyShopMinorInfo");
    registry.Add<DailyShopSlotConfirmCanvas>("DailyShopSlotConfirmCanvas");

    registry.Add<EffectorVal>("EffectorVal");
    registry.Add<ObjectScaleEffectorDeformer>("ObjectScaleEffectorDeformer");
    registry.Add<ObjectTransformEffectorDeformer>("ObjectTransformEffectorDeformer");
}
