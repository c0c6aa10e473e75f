#pragma once
#include <string>
#include <vector>

#include "engine/core/instances.h"

/// The running battle, kept value by value on the device, so that a killed game goes on where it was.
///
/// Each value carries the key of its run. What another run has left behind reads as 0 or empty.
class ClientSaveData final : public ProcessInstance<ClientSaveData> {
public:
    bool inProgressGame = false;          ///< a resumed run has been loaded
    bool standbySwapBattleActor = false;  ///< it still has to change to the character it was played with

    // ---- The run itself
    /// A new run is about to be asked for. Answers a key by which it can be taken up should the answer get lost: it may
    /// have been paid for.
    std::string OnAskForGame();
    /// The back end has opened a run, or has taken up the saved one again under a new key.
    void OnEnterGame(bool inProgressEnterGame, const std::string& enterFlag);
    bool IsCachedInProgressGame();
    void MoveToInProgressGame();
    void OnFinishLoadGame();
    /// While the saved values are being put back; nothing may be written then.
    bool IsLoadingInProgressGame() const { return _loadingInProgressGame && !_cachedEnterFlag.empty(); }
    std::string GetCachedEnterFlag() const;
    bool IsLoadedPlayerActor() const { return bool(_playerActorPrefab); }
    void OnLoadedPlayerActor(const Ref<SceneObject>& prefab) { _playerActorPrefab = prefab; }
    void ChangeBattleActor();
    /// The saved run was won or lost before the program ended: it is to be reported as it stands here.
    bool IsCachedGameOver();
    bool IsWon() const { return GetCachedInt("cachedWon") == 1; }
    void OnChangedWon(bool won) { SetCachedInt("cachedWon", won); }
    /// He fell, and a line that he had tied to a well pulls him back to it.
    bool IsPulledBack() const {
        return GetCachedHpRatio() == 0 && GetCachedLastPowerSourceSaved() && !GetCachedReturnScroll();
    }
    /// The saved run becomes one that was left at that well.
    void ReturnToLastPowerSource();
    void OnEndGame();
    bool reportedLate = false;  ///< the last run had ended without a report; the player shall hear that it counts

    // ---- Its values
    int GetCachedChapter() const { return GetCachedInt("cachedChapter"); }
    std::string GetCachedMapData() const { return GetCachedString("mapData"); }
    void OnChangedStage(int stage) { SetCachedInt("cachedStage", stage); }
    int GetCachedStage() const { return GetCachedInt("cachedStage"); }
    void OnChangedEnvironmentSetting(const std::string& address) { SetCachedString("cachedEnvironment", address); }
    std::string GetCachedEnvironmentSetting() const { return GetCachedString("cachedEnvironment"); }
    void OnChangedMonsterAllKill(bool allKill) { SetCachedInt("cachedMonsterKill", allKill); }
    bool GetCachedMonsterAllKill() const { return GetCachedInt("cachedMonsterKill") == 1; }
    void OnChangedGatePillar(bool gatePillar) { SetCachedInt("cachedGatePillar", gatePillar); }
    bool GetCachedGatePillar() const { return GetCachedInt("cachedGatePillar") == 1; }
    void OnChangedPowerSource(bool powerSource) { SetCachedInt("cachedPowerSource", powerSource); }
    bool GetCachedPowerSource() const { return GetCachedInt("cachedPowerSource") == 1; }
    void OnChangedCloseSwap(bool closeSwap) { SetCachedInt("cachedCloseSwap", closeSwap); }
    bool GetCachedCloseSwap() const { return GetCachedInt("cachedCloseSwap") == 1; }
    void OnChangedExp(int exp) { SetCachedInt("cachedExp", exp); }
    int GetCachedExp() const { return GetCachedInt("cachedExp"); }
    void OnChangedHpRatio(float hpRatio) { SetCachedFloat("cachedHp", hpRatio); }
    float GetCachedHpRatio() const { return GetCachedFloat("cachedHp"); }
    void OnChangedSpRatio(float spRatio) { SetCachedFloat("cachedSp", spRatio); }
    float GetCachedSpRatio() const { return GetCachedFloat("cachedSp"); }

    void OnChangedRemainLevelUpCount(int count) { SetCachedInt("cachedLevelUp", count); }
    void OnAddedRemainLevelUpCount(int add) { OnChangedRemainLevelUpCount(GetCachedRemainLevelUpCount() + add); }
    int GetCachedRemainLevelUpCount() const { return GetCachedInt("cachedLevelUp"); }
    void OnChangedRemainLevelPackCount(int count) { SetCachedInt("cachedLevelPack", count); }
    void OnAddedRemainLevelPackCount(int add) { OnChangedRemainLevelPackCount(GetCachedRemainLevelPackCount() + add); }
    int GetCachedRemainLevelPackCount() const { return GetCachedInt("cachedLevelPack"); }
    void OnChangedRemainNoHitLevelPackCount(int count) { SetCachedInt("cachedNoLevelPack", count); }
    void OnAddedRemainNoHitLevelPackCount(int add) {
        OnChangedRemainNoHitLevelPackCount(GetCachedRemainNoHitLevelPackCount() + add);
    }
    int GetCachedRemainNoHitLevelPackCount() const { return GetCachedInt("cachedNoLevelPack"); }
    void OnChangedLevelPackData(const std::string& json) { SetCachedString("cachedLevelPackData", json); }
    std::string GetCachedLevelPackData() const { return GetCachedString("cachedLevelPackData"); }
    void OnChangedRandomLevelPackData(const std::string& json) { SetCachedString("randomLevelPackData", json); }
    std::string GetCachedRandomLevelPackData() const { return GetCachedString("randomLevelPackData"); }
    void OnChangedRefreshStackCount(int count) { SetCachedInt("cachedRefreshStackCount", count); }
    int GetCachedRefreshStackCount() const { return GetCachedInt("cachedRefreshStackCount"); }

    void OnChangedBattleActorData(const std::string& json) { SetCachedString("cachedBattleActorData", json); }
    std::string GetCachedBattleActorData() const { return GetCachedString("cachedBattleActorData"); }
    void OnChangedBattleActor(const std::string& actorId) { SetCachedString("cachedBattleActor", actorId); }
    std::string GetCachedBattleActor() const { return GetCachedString("cachedBattleActor"); }

    void OnAddedDropItemId(const std::string& equipId);
    void ClearDropItemList();
    void OnChangedDropItemData(const std::string& json) { SetCachedString("cachedDropItemData", json); }
    const std::vector<std::string>& GetCachedDropItemList();
    void OnAddedDropGold(float gold) { SetCachedFloat("cachedDropGold", GetCachedDropGold() + gold); }
    float GetCachedDropGold() const { return GetCachedFloat("cachedDropGold"); }
    void OnAddedDropSeal(int seals) { SetCachedInt("cachedDropSeal", GetCachedDropSeal() + seals); }
    int GetCachedDropSeal() const { return GetCachedInt("cachedDropSeal"); }

    void OnChangedStagePenalty(const std::string& penaltyId) { SetCachedString("cachedStagePenalty", penaltyId); }
    std::string GetCachedStagePenalty() const { return GetCachedString("cachedStagePenalty"); }
    void OnAddedEliteMonsterIndex(int index);
    void ClearEliteMonsterIndexList();
    void OnChangedEliteMonsterData(const std::string& json) { SetCachedString("cachedEliteMonsterData", json); }
    const std::vector<int>& GetCachedEliteMonsterIndexList();
    void OnChangedClearPoint(int point) { SetCachedInt("cachedClearPoint", point); }
    int GetCachedClearPoint() const { return GetCachedInt("cachedClearPoint"); }

    void OnChangedLastPowerSourceSaved(bool saved) { SetCachedInt("cachedLastPowerSource", saved); }
    bool GetCachedLastPowerSourceSaved() const { return GetCachedInt("cachedLastPowerSource") == 1; }
    void OnChangedLastPowerSourceStage(int stage) { SetCachedInt("cachedLastPowerSourceStage", stage); }
    int GetCachedLastPowerSourceStage() const { return GetCachedInt("cachedLastPowerSourceStage"); }
    void OnChangedLastPowerSourceActorId(const std::string& id) { SetCachedString("cachedLastPowerSourceActor", id); }
    std::string GetCachedLastPowerSourceActorId() const { return GetCachedString("cachedLastPowerSourceActor"); }
    void OnChangedReturnScroll(bool used) { SetCachedInt("cachedReturnScroll", used); }
    bool GetCachedReturnScroll() const { return GetCachedInt("cachedReturnScroll") == 1; }

    void OnChangedQuestTemporaryAddCount(int count) { SetCachedInt("cachedQuestTempAddCount", count); }
    int GetCachedQuestTemporaryAddCount() const { return GetCachedInt("cachedQuestTempAddCount"); }
    void OnChangedAllyContinuousKillCount(int count) { SetCachedInt("cachedAllyContinuousKillCount", count); }
    int GetCachedAllyContinuousKillCount() const { return GetCachedInt("cachedAllyContinuousKillCount"); }

    void SetCachedInt(const std::string& key, int value);
    void SetCachedFloat(const std::string& key, float value);
    void SetCachedString(const std::string& key, const std::string& value);
    int GetCachedInt(const std::string& key) const;
    float GetCachedFloat(const std::string& key) const;
    std::string GetCachedString(const std::string& key) const;

private:
    static std::string MapDataOfRun();
    /// The run goes on under a new key, and so do its values.
    void ResaveEnterFlagValues(const std::string& lastEnterFlag);

    std::string _cachedEnterFlag;  // of the run whose values are used; empty when there is none
    bool _loadingInProgressGame = false;
    std::vector<std::string> _listDropEquipId;
    std::vector<int> _listEliteMonsterIndex;
    Ref<SceneObject> _playerActorPrefab;
};
