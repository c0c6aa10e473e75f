#pragma once
#include <vector>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class DailyFreeItem;
class DailyShopListItem;
class PriceButton;
class Text;

/// The shelves of the daily shop: something free, the usual offers, and room for more of them.
class DailyShopMinorInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<DailyFreeItem> dailyFreeItem;
    std::vector<Ref<DailyShopListItem>> dailyShopListItemList;  ///< by slot
    Ref<SceneObject> slotAddItemTransform;
    Ref<Text> slotAddSubText;
    Ref<PriceButton> slotAddPrice;

    void RefreshInfo();
    void RefreshShopItemInfo();
    void OnClickDailySlotAddButton();

private:
    static bool IsSlotAddOffered();
};
