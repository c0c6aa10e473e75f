#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"
#include "game/account/currency_data.h"

/// What a slot of the daily shop offers on one day of the month. The members are named as in the title data.
struct DailyShopSlotInfo {
    int dy = 0;
    int sl = 0;
    /// "fc" a character · "uch" a heroic one, drawn for the day · "fp" power points · "upn", "uph" the same for a
    /// normal or heroic character, drawn · "fl1" to "fl6" a transcend point · "bn", "bh" a box with a normal or heroic
    /// character · "fe" a tool
    std::string tp;
    std::string vl;  ///< the id of what is offered, or the seed of the day's draw
    int cn = 0;      ///< power points
    std::string pt;  ///< currency of the price
    int pp = 0;      ///< former price; 0 for none
    int pr = 0;

    bool IsPowerPoint() const { return tp == "fp" || tp == "upn" || tp == "uph"; }
    bool IsTranscendPoint() const { return tp.size() == 3 && tp.starts_with("fl"); }
    bool IsBox() const { return tp == "bn" || tp == "bh"; }
    CurrencyData::eCurrencyType currencyType() const {
        return pt == CurrencyData::GoldCode() ? CurrencyData::Gold : CurrencyData::Diamond;
    }
    bool operator==(const DailyShopSlotInfo&) const = default;
};

struct DailyFreeItemInfo {
    int dy = 0;
    std::string cd;  ///< currency
    int cn = 0;
};

/// The daily shop: the offers of the day, and what the player has taken of them. The day is that of the back end.
class DailyShopData final : public ProcessInstance<DailyShopData> {
public:
    static constexpr int ShopSlotMax = 11;

    bool dailyFreeItemReceived = false;
    bool IsFreeItemWaiting() const { return GetTodayFreeItemData() && !dailyFreeItemReceived; }
    std::int64_t dailyShopRefreshTime = 0;  ///< the offers are read anew, shortly before the day ends
    std::int64_t dailyShopSlotPurchasedResetTime = 0;
    int unlockLevel = 0;  ///< extra slots that were bought

    // ---- What the back end has
    void OnRecvShopData(const Json& titleData, const Json& userReadOnlyData);
    void OnRecvShopData(const Json& titleData);
    void OnRecvDailyShopSlotInfo(const std::string& lastPurchasedTime, int slotId);
    void OnRecvDailyFreeItemInfo(const std::string& lastReceiveTime);
    /// The lobby stands: who is drawn for the day is settled now.
    void LateInitialize();
    void ResetDailyShopSlotPurchaseInfo();
    void ResetDailyFreeItemInfo();

    // ---- What there is. Null where nothing is offered; an answer is good until the offers are read anew.
    const DailyShopSlotInfo* GetShopSlotData(int day, int slotId);
    const DailyShopSlotInfo* GetTodayShopData(int slotId);
    /// The day may turn while an offer is being looked at.
    bool IsOfferedNow(const DailyShopSlotInfo& offer);
    /// Who was drawn for the slot today; empty for nobody.
    std::string GetUnfixedResult(int slotId) const;
    bool IsPurchasedTodayShopData(int slotId) const;
    /// A new day has begun, also for the shop.
    bool IsClearedShopSlotPurchasedInfo() const;
    const DailyFreeItemInfo* GetTodayFreeItemData() const;

    void OnUpdate() override;

private:
    void CheckUnfixedItemInfo();
    void RegisterUnfixedInfo();
    std::string DrawFor(const DailyShopSlotInfo& offer) const;
    bool CheckDuplicate(const DailyShopSlotInfo& offer, const std::string& actorId);
    void PreloadIcons();

    std::vector<DailyShopSlotInfo> _listDailyShopSlotInfo;
    std::vector<DailyFreeItemInfo> _listDailyFreeItemInfo;
    std::array<bool, ShopSlotMax + 1> _listShopSlotPurchased{};

    std::string _lastUnfixedDateTimeString;
    std::string _unfixedDataString;
    bool _checkedUnfixedItemInfo = false;
    std::map<int, std::string> _dicUnfixedData;  // actor ids by slot
};
