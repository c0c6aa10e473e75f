#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/countdown.h"

class Text;
struct ShopDailyDiamondTableData;

/// Pearls for each of the coming days: the offer, and once it was bought what is there to take today.
class DailyPackageInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> addText;
    Ref<SceneObject> buyingDiaObject;  ///< what comes at once, seen until it is bought
    Ref<Text> buyingDiaText;
    Ref<Text> dailyDiaText;
    Ref<Text> dayCountText;
    Ref<Text> priceText;
    Ref<Text> remainDayText;
    Ref<SceneObject> plusButtonObject;
    Ref<SceneObject> receiveText;
    Ref<SceneObject> completeText;
    Ref<Text> remainTimeText;
    Ref<SceneObject> alarmRootTransform;

    void RefreshInfo();
    void OnClickButton();
    void OnClickPlusButton();
    /// It has been paid for and credited.
    void DropDailyPackage();

    void OnUpdate() override;

private:
    static const ShopDailyDiamondTableData& Package();
    static void RevealPurchase(bool withFirstDay);

    Countdown _countdown;
    bool _needRefresh = false;  // the day is over, and the account's day still to come
};
