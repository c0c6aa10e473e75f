#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/core/instances.h"

class PlayerActor;
struct LevelPackTableData;

/// A level pack that may be offered, and where its share of the chances ends: 0 to 1.
struct RandomLevelPackInfo {
    const LevelPackTableData* levelPackTableData = nullptr;
    float rate = 0;
};

/// Which level packs each character of the run has taken, in order, and which may be offered next.
class LevelPackDataManager final : public SceneService<LevelPackDataManager> {
public:
    const std::vector<const LevelPackTableData*>& GetAcquirableActorLevelPackList();
    /// Overwritten by the next call; empty, after an error line, when there is nothing to offer.
    const std::vector<RandomLevelPackInfo>& GetRandomLevelPackTableDataList(const PlayerActor& playerActor,
                                                                            bool onlyNoHitLevelPack);
    void AddLevelPack(const std::string& playerActorId, const std::string& levelPackId);
    /// A character that is swapped in gets what the run took without it.
    void TransferLevelPackList(const PlayerActor& prevPlayerActor, PlayerActor& nextPlayerActor);

    // The main character's packs as the save of the run keeps them: ["A","A","B"].
    std::string GetCachedLevelPackData() const;
    void SetInProgressLevelPackData(const std::string& jsonCachedLevelPackData);
    void PreloadInProgressLevelPackData(const std::string& jsonCachedLevelPackData);
    /// Those that he has and it goes with.
    static std::vector<const LevelPackTableData*> FindPartners(const LevelPackTableData& row,
                                                               const PlayerActor& playerActor);
    /// It joins with the chapter that is played. In the first one everything is new.
    static bool IsNew(const LevelPackTableData& row);
    /// So that its effects are there when it strikes for the first time.
    static void PreloadEffects(const LevelPackTableData& row);

private:
    std::vector<const LevelPackTableData*> _listAcquirableLevelPack;
    std::vector<RandomLevelPackInfo> _listRandomLevelPackInfo;
    std::map<std::string, std::vector<std::string>> _dicPlayerAcquiredLevelPack;
};
