#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/core/instances.h"

class ClientSaveData;

/// One value of the running battle, declared with its key: `save.exp = 5`, `save.exp()`. What another run has left
/// behind reads as 0 or empty.
template <class T>
class RunValue {
public:
    RunValue(ClientSaveData& save, const char* key);

    T operator()() const;
    void operator=(const T& value);
    void operator+=(const T& more) { *this = (*this)() + more; }

private:
    ClientSaveData& _save;
    const char* _key;
};

/// The running battle, kept value by value on the device, so that a killed game goes on where it was.
class ClientSaveData final : public ProcessInstance<ClientSaveData> {
    // Each value enters its own: it comes along with a resumed run, and goes at its end.
    std::vector<const char*> _keys;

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
    /// The run was left after this stage had been cleared.
    bool IsLoadingClearedStage() const { return IsLoadingInProgressGame() && gatePillar(); }
    std::string GetCachedEnterFlag() const;
    bool IsLoadedPlayerActor() const { return bool(_playerActorPrefab); }
    void OnLoadedPlayerActor(const Ref<SceneObject>& prefab) { _playerActorPrefab = prefab; }
    void ChangeBattleActor();
    /// The saved run was won or lost before the program ended: it is to be reported as it stands here.
    bool IsCachedGameOver();
    /// He fell, and a line that he had tied to a well pulls him back to it.
    bool IsPulledBack() const { return hpRatio() == 0 && lastPowerSourceSaved() && !returnScroll(); }
    /// The saved run becomes one that was left at that well.
    void ReturnToLastPowerSource();
    void OnEndGame();

    struct Found {
        int gold = 0, tools = 0;
    };
    /// The last run had ended without a report; the player shall hear that it counts.
    std::optional<Found> reportedLate;

    // ---- Its values
    RunValue<int> chapter{*this, "cachedChapter"};
    RunValue<int> stage{*this, "cachedStage"};
    RunValue<bool> won{*this, "cachedWon"};
    RunValue<std::string> environmentSetting{*this, "cachedEnvironment"};
    RunValue<bool> monsterAllKill{*this, "cachedMonsterKill"};
    RunValue<bool> gatePillar{*this, "cachedGatePillar"};
    RunValue<bool> powerSource{*this, "cachedPowerSource"};
    RunValue<bool> closeSwap{*this, "cachedCloseSwap"};
    RunValue<int> exp{*this, "cachedExp"};
    RunValue<int> heldExp{*this, "cachedHeldExp"};
    RunValue<float> hpRatio{*this, "cachedHp"};
    RunValue<float> spRatio{*this, "cachedSp"};
    /// How he came into the fight that is on, and what is left of its boss.
    RunValue<float> hpRatioAtDoor{*this, "cachedDoorHp"};
    RunValue<float> spRatioAtDoor{*this, "cachedDoorSp"};
    RunValue<float> bossHpRatio{*this, "cachedBossHp"};
    RunValue<int> hitsHere{*this, "cachedHitsHere"};

    RunValue<int> remainLevelUpCount{*this, "cachedLevelUp"};
    RunValue<int> remainLevelPackCount{*this, "cachedLevelPack"};
    RunValue<int> remainNoHitLevelPackCount{*this, "cachedNoLevelPack"};
    RunValue<std::string> levelPackData{*this, "cachedLevelPackData"};
    RunValue<std::string> randomLevelPackData{*this, "randomLevelPackData"};
    RunValue<int> refreshStackCount{*this, "cachedRefreshStackCount"};

    RunValue<std::string> battleActorData{*this, "cachedBattleActorData"};
    RunValue<std::string> battleActor{*this, "cachedBattleActor"};

    RunValue<float> dropGold{*this, "cachedDropGold"};
    RunValue<int> dropSeal{*this, "cachedDropSeal"};
    void OnAddedDropItemId(const std::string& equipId);
    void ClearDropItemList();
    const std::vector<std::string>& GetCachedDropItemList();

    RunValue<std::string> stagePenalty{*this, "cachedStagePenalty"};
    RunValue<int> clearPoint{*this, "cachedClearPoint"};
    void OnAddedEliteMonsterIndex(int index);
    void ClearEliteMonsterIndexList();
    const std::vector<int>& GetCachedEliteMonsterIndexList();

    RunValue<bool> lastPowerSourceSaved{*this, "cachedLastPowerSource"};
    RunValue<int> lastPowerSourceStage{*this, "cachedLastPowerSourceStage"};
    RunValue<std::string> lastPowerSourceActorId{*this, "cachedLastPowerSourceActor"};
    RunValue<bool> lastPowerSourceIsWon{*this, "cachedLastPowerSourceIsWon"};  ///< a fight, not a well
    RunValue<bool> returnScroll{*this, "cachedReturnScroll"};
    /// Where a boss has felled the player, and what was left of him: a lifeline leads back to the same fight.
    RunValue<int> hurtBossStage{*this, "cachedHurtBossStage"};
    RunValue<float> hurtBossHpRatio{*this, "cachedHurtBossHp"};
    RunValue<int> hurtBossHits{*this, "cachedHurtBossHits"};  ///< that took so many of the player's hits
    /// The furthest one in which he was hit: whoever begins it once more has not stayed unhurt there.
    RunValue<int> hurtInStage{*this, "cachedHurtInStage"};

    RunValue<int> questTemporaryAddCount{*this, "cachedQuestTempAddCount"};
    RunValue<int> allyContinuousKillCount{*this, "cachedAllyContinuousKillCount"};
    std::string GetCachedMapData() const;

private:
    template <class T>
    friend class RunValue;

    static std::string MapDataOfRun();
    /// The run goes on under a new key, and so do its values.
    void ResaveEnterFlagValues(const std::string& lastEnterFlag);

    std::string _cachedEnterFlag;  // of the run whose values are used; empty when there is none
    bool _loadingInProgressGame = false;
    RunValue<std::string> _dropItemData{*this, "cachedDropItemData"};
    RunValue<std::string> _eliteMonsterData{*this, "cachedEliteMonsterData"};
    std::vector<std::string> _listDropEquipId;
    std::vector<int> _listEliteMonsterIndex;
    Ref<SceneObject> _playerActorPrefab;
};
