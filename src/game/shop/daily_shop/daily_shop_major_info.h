#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/countdown.h"

class DailyShopListItem;
class Text;

/// The day of the daily shop: how long it lasts, and what is special about it. At its end all offers change.
class DailyShopMajorInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> remainTimeText;
    Ref<SceneObject> itemRootObject;
    Ref<SceneObject> emptyRootObject;  ///< of the whole page, below all else: for boxes that have nobody left to hold
    Ref<DailyShopListItem> dailyShopListItem1;
    Ref<DailyShopListItem> dailyShopListItem2;

    void RefreshInfo();

    void OnUpdate() override;

private:
    Countdown _countdown;
    bool _needRefresh = false;  // the day is over, and the shop's new one still to come
};
