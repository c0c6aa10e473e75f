#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "data/json.h"
#include "engine/core/instances.h"

/// What a slot of the daily shop offers on one day of the month. The members are named as in the title data.
struct DailyShopSlotInfo {
    int dy = 0;
    int sl = 0;
    std::string tp;  ///< kind of offer, see DailyShopData
    std::string vl;  ///< an id, or the seed of the day's draw
    int cn = 0;      ///< power points
    std::string pt;  ///< currency of the price
    int pp = 0;      ///< former price; 0 for none
    int pr = 0;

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

    /// Null on days without one.
    const DailyFreeItemInfo* GetTodayFreeItemData() const;
    /// The lobby stands: who is drawn for the day is settled now.
    void LateInitialize();
};
