#pragma once
#include <string>

#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/shop/daily_shop/daily_shop_data.h"

class EquipOfferMark;
class Image;
class PriceButton;
class Slider;
class Text;
struct EquipTableData;

/// One offer of the daily shop, on its shelf and in the window that sells it.
class DailyShopListItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> iconImage;  ///< a tool or a face
    Ref<SceneObject> characterBoxObject;
    Ref<SceneObject> legendObject;  ///< around the precious
    Ref<Text> countText;
    Ref<Text> nameText;
    Ref<Text> addText;
    Ref<Text> stepsText;  ///< after how many it does that; missing where a window says more
    Ref<PriceButton> priceButton;
    Ref<Text> prevPriceText;
    Ref<SceneObject> purchasedObject;
    Ref<SceneObject> cannotPurchaseObject;
    Ref<EquipOfferMark> toolMark;  ///< missing where a window says more about the tool
    // How far the character is from the next level.
    Ref<Slider> ppSlider;
    Ref<Text> ppText;

    /// False, and hidden, when it is nothing for this player.
    bool RefreshInfo(const DailyShopSlotInfo* dailyShopSlotInfo);
    static bool CheckVisible(const DailyShopSlotInfo& dailyShopSlotInfo);
    /// Today, to this player.
    static bool IsForSale(const DailyShopSlotInfo& offer);
    const DailyShopSlotInfo& slotInfo() const { return _slotInfo; }
    /// A box that has nobody left to hold.
    bool IsCannotPurchase() const;
    /// Towards a Mastery that takes more of them: by itself it brings nothing, so all else stands above it.
    bool IsOnlyAStep() const;
    /// Whom it is about; empty for boxes.
    static std::string GetSelectedCharacterId(const DailyShopSlotInfo& dailyShopSlotInfo);
    /// Where that hero can be met once more today, for gold; null where nobody sells it.
    static const DailyShopSlotInfo* FindMeeting(const std::string& actorId);
    /// The same for his practice, for whatever money.
    static const DailyShopSlotInfo* FindPractice(const std::string& actorId);
    void OnClickButton();

private:
    static const DailyShopSlotInfo* Find(const std::string& actorId, bool (*condition)(const DailyShopSlotInfo& offer));
    static bool CheckVisibleByUnlock(const DailyShopSlotInfo& dailyShopSlotInfo);
    void ShowLook();
    void ShowIcon(const std::string& address);
    void ShowTool(const EquipTableData& row);
    void ShowMeeting(const std::string& actorId);
    void ShowPowerPoint(const std::string& actorId);
    void RefreshPrice();

    DailyShopSlotInfo _slotInfo;
};
