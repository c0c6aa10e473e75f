#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/account/countdown.h"

class DailyShopListItem;
class Text;

/// Guests of the daily shop, who may stay for several days.
class DailyShopMainInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> remainTimeText;
    Ref<DailyShopListItem> dailyShopListItem1;
    Ref<DailyShopListItem> dailyShopListItem2;

    void RefreshInfo();

    void OnUpdate() override;

private:
    Countdown _countdown;
};
