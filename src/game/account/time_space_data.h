#pragma once
#include <array>
#include <functional>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "game/account/equip_data.h"

/// A list for a request together with its integrity sum.
struct SummedList {
    Json list = Json::Array();
    std::string checkSum;  ///< empty for an empty list
};

/// The player's equipment: all items by slot, what is worn, and what that adds to every character.
class TimeSpaceData final : public ProcessInstance<TimeSpaceData> {
public:
    enum eEquipSlotType { Axe, Dagger, Bow, Staff, Hammer, Sword, Gun, Shield, TwoHanded, Amount };
    static constexpr int InventoryVisualMax = 200;  ///< full, as the player is told
    static constexpr int InventoryRealMax = 212;    ///< no more drops in a run
    static constexpr int InventoryNearlyMax = 170;  ///< it is time to make room

    int reconstructPoint = 0;
    bool grantNewEquip = false;  ///< new items wait to be seen

    const std::vector<EquipDataPtr>& GetEquipListByType(int slotType) const {
        return _listEquipData.at(std::size_t(slotType));
    }
    EquipDataPtr GetEquippedDataByType(int slotType) const { return _equippedData.at(std::size_t(slotType)); }
    EquipDataPtr FindEquipData(const std::string& uniqueId, int slotType) const;
    bool IsEquipped(const EquipData& equipData) const;
    bool IsExistEquipByType(int slotType) const { return !GetEquipListByType(slotType).empty(); }
    int inventoryItemCount() const;
    bool IsInventoryVisualMax() const { return inventoryItemCount() >= InventoryVisualMax; }
    bool IsInventoryNearlyMax() const { return inventoryItemCount() >= InventoryNearlyMax; }

    /// How far items can be enhanced now, by the highest chapter.
    int maxEnhanceLevel() const;
    /// The chapter behind which the limit rises, and to what. Past the last step only the limit is capped.
    void GetNextEnhanceLimitInfo(int& nextChapter, int& nextLevel) const;

    /// The sum of all worn items.
    const EquipStatusList& cachedEquipStatusList() const { return _cachedEquipStatusList; }
    float GetCachedEquipAttackStatusWithEfficiency(std::span<const float> equipEfficiency) const;

    void OnRecvEquipInventory(const Json& userInventory, const Json& userData, const Json& userReadOnlyData);
    void ClearInventory();
    void RefreshCachedStatus();
    void OnEquip(const EquipDataPtr& equipData, bool showEquipEmptySlotTypeCanvas);
    void OnUnequip(const EquipData& equipData);
    void OnChangedEquippedData();
    /// To see what another tool would do, or none. Answers the one that stood there and has to come back; nobody hears
    /// of either.
    EquipDataPtr Try(int slotType, const EquipDataPtr& equipData);
    /// The best item of a slot, unless it is worn already, or what is worn there is kept.
    EquipDataPtr FindBetterEquip(int slotType) const;
    /// Also in the place of one that is kept: for whoever asks the player.
    EquipDataPtr FindStrongerEquip(int slotType) const;
    /// He has chosen this one, and gives it up for the other one only if he says so.
    inline static bool (*isKept)(const EquipData& worn, const EquipData& other) = nullptr;
    /// Better than what is worn in its slot.
    bool IsBetterEquip(const EquipData& equipData) const;
    bool HasBetterEquip() const;
    /// Puts on the best item of each slot, and the chosen one in its own.
    void AutoEquip(const EquipDataPtr& chosen = nullptr, const Action& then = {});
    void ResetNewEquip();

    void LateInitialize();
    void PreloadEquipIcon();

    // ---- Items of requests
    /// Rolls an item for each id that the tables know.
    SummedList GenerateGrantRequestInfo(const std::vector<std::string>& listEquipId) const;
    /// What is for sale or given under its name is drawn once for the day: whoever looks at it sees what he will get.
    SummedList GenerateForeseenInfo(const std::vector<std::string>& listEquipId) const;
    EquipDataPtr Foresee(const EquipTableData& row) const;
    SummedList GenerateRevokeInfo(const std::vector<EquipDataPtr>& listEquipData, int price,
                                  const std::string& additionalData) const;
    /// The instances that "itmRet" of a reply names. Also for screens that show them.
    static std::vector<EquipDataPtr> DeserializeItemGrantResult(const std::string& itmRet);
    /// Items of a run or of an equipment box.
    void OnRecvItemGrantResult(const std::string& itmRet, bool useLegendKey);
    /// He left the game before he had seen them.
    void RecallNew(const std::string& itmRet);
    /// Adds nothing when not as many came as expected; 0 expects any number. Answers the last one.
    EquipDataPtr OnRecvGrantEquip(const std::string& itmRet, int expectCount = 0);
    void OnRevokeInventory(const std::vector<EquipDataPtr>& listEquipData, bool checkEquipped = false);

private:
    static std::vector<EquipDataPtr> ReadItems(const Json& records);
    void Add(const EquipDataPtr& equipData);
    EquipDataPtr FindBest(int slotType, const std::function<bool(const EquipData& item)>& mayBe) const;
    EquipDataPtr AddNew(const std::vector<EquipDataPtr>& items);
    static Routine LoadProcess();

    EquipStatusList _cachedEquipStatusList;
    std::array<std::vector<EquipDataPtr>, Amount> _listEquipData;
    std::array<EquipDataPtr, Amount> _equippedData;
};
