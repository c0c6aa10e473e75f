#include "game/rewards/components.h"

#include "engine/core/component_type.h"
#include "game/rewards/boxes/currency_box_result_canvas.h"
#include "game/rewards/daily_shop/daily_shop_data.h"
#include "game/rewards/drop_manager.h"
#include "game/rewards/drop_object.h"
#include "game/rewards/drop_object_group.h"
#include "game/rewards/drop_processor.h"
#include "game/rewards/effectors/effector_deformer.h"
#include "game/rewards/effectors/effector_val.h"
#include "game/rewards/random_box_animator.h"
#include "game/rewards/random_box_screen_canvas.h"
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
    registry.Add<DropObjectGroup>("DropObjectGroup");
    registry.Add<DropProcessor>("DropProcessor");

    registry.Add<RandomBoxAnimator>("RandomBoxAnimator");
    registry.Add<RandomBoxScreenCanvas>("RandomBoxScreenCanvas");
    registry.Add<CurrencyBoxResultCanvas>("CurrencyBoxResultCanvas");

    registry.Add<DailyShopData>("DailyShopData");

    registry.Add<EffectorVal>("EffectorVal");
    registry.Add<ObjectScaleEffectorDeformer>("ObjectScaleEffectorDeformer");
    registry.Add<ObjectTransformEffectorDeformer>("ObjectTransformEffectorDeformer");
}
