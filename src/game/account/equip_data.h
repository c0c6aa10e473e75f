#pragma once
#include <memory>
#include <string>
#include <vector>

#include "data/json.h"
#include "game/account/status_base.h"

struct EquipTableData;
struct OptionTableData;

/// One owned item. Several may hold it; two are the same item when their `uniqueId` is the same.
struct EquipData {
    static constexpr const char* KeyMainOp = "mainOp";
    static constexpr const char* KeyLock = "lock";
    static constexpr const char* KeyEnhan = "enhan";
    static constexpr const char* KeyRandomOp = "randOp";
    static constexpr const char* KeyTransmuteRemainCount = "trsmtReCnt";

    /// One of the item's random options.
    struct RandomOptionInfo {
        int innerGrade = 0;
        eActorStatus statusType = eActorStatus::ExAmount;
        float value = 0;

        /// Null when the tables know no such option.
        const OptionTableData* cachedOptionTableData() const;
        /// How good the roll is, 0 to 1.
        float GetRandomStatusRatio() const;
    };

    std::string uniqueId;
    std::string equipId;
    bool isLock = false;
    int enhanceLevel = 0;
    float mainOption = 0;             ///< as rolled
    float mainStatusValue = 0;        ///< with the enhance level
    EquipStatusList equipStatusList;  ///< of the random options
    bool newEquip = false;            ///< not yet seen in the inventory
    std::vector<RandomOptionInfo> listRandomOptionInfo;
    int transmuteRemainCount = 0;

    /// Reads what the back end keeps of the item. What cannot be read takes its default.
    void Initialize(const Json& customData);
    void RefreshCachedStatus();

    const EquipTableData* cachedEquipTableData() const;
    /// Null past the end.
    const RandomOptionInfo* GetOption(int index) const;
    /// For a first look: those of one kind as one.
    std::vector<RandomOptionInfo> SumPowers() const;
    int optionCount() const { return int(listRandomOptionInfo.size()); }

    /// Limits of the main value; -1 takes the item's own enhance level.
    float GetMainStatusValueMin(int overrideEnhanceLevel = -1) const;
    float GetMainStatusValueMax(int overrideEnhanceLevel = -1) const;
    float GetMainStatusRatio() const;
    /// The attack that players read. Only the best roll may look like it.
    int GetMainStatusDisplayByEnhance(int targetEnhance) const;
    std::string GetMainStatusDisplayStringByEnhance(int targetEnhance) const;

    // What follows from an accepted request.
    void SetLock(bool lock) { isLock = lock; }
    void OnEnhance(int level);
    void OnAmplifyMain(const std::string& mainOptionString);
    void OnTransmute(int randomIndex, const std::string& randomOptionString, bool ignoreTransmuteRemainCount);

    static bool IsUseLegendKey(const EquipTableData& equipTableData);
    static bool IsUseNotStreakGacha(const EquipTableData& equipTableData);
    /// Keeps the share of legend items in boxes the same, however many there are.
    static float GetLegendAdjustWeightByCount();

private:
    void ReadMainOption(const std::string& text);
    void OnChangedStatus();
    float MainStatusAt(float option, int level) const;

    mutable const EquipTableData* _cachedEquipTableData = nullptr;
};

using EquipDataPtr = std::shared_ptr<EquipData>;
