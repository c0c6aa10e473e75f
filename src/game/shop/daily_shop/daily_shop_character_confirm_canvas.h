#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/shop/daily_shop/daily_shop_data.h"

class DailyShopListItem;
class DropProcessor;

/// Sells what the daily shop offers around characters: themselves, their points, and boxes with one of a grade.
class DailyShopCharacterConfirmCanvas final : public SceneInstance<DailyShopCharacterConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<DailyShopListItem> dailyListItem;  ///< the offer, with the price to press
    Ref<SceneObject> detailButton;

    void ShowCanvas(const DailyShopSlotInfo& dailyShopSlotInfo);
    void OnClickDetailButton();
    void OnClickOkButton();

private:
    static Routine ChangeCanvasProcess(Ref<DailyShopCharacterConfirmCanvas> self);
    /// Rolls a box and answers who is in it; empty when there is nobody left.
    std::string PrepareDropProcessor();
    void OnRecvPurchaseDailyShopItem(const std::string& newCharacterId);
    void AddPowerPoint();
    void AddTranscendPoint();
    void RevealBox();
    void RevealCharacter();

    DailyShopSlotInfo _slotInfo;
    std::string _selectedCharacterId;
    Ref<DropProcessor> _cachedDropProcessor;
};
