#pragma once
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/core/instances.h"

struct MapTableData;
struct StageTableData;

/// Chooses the map of every stage of the chapter, all at once when the first one is asked for. A run that is resumed
/// gets the same maps again.
class StageDataManager final : public SceneService<StageDataManager> {
public:
    // Prepared by CalcNextStageInfo, used up by the change of the map.
    const StageTableData* nextStageTableData = nullptr;
    std::string reservedNextMap;

    /// The next question plans anew.
    static void DestroyInstance();

    bool existNextStageInfo() const { return nextStageTableData && !reservedNextMap.empty(); }
    /// False when there is no such stage.
    bool CalcNextStageInfo(int chapter, int nextStage, int highestPlayChapter, int highestClearStage);
    std::string CalcNextMap(int chapter, int nextStage, int highestPlayChapter, int highestClearStage);
    /// Empty for a stage that was not planned.
    std::string GetCachedMap(int stage) const;

    /// Where the last one of this walk waits. None: nothing is planned.
    const MapTableData* FindLastBoss() const;
    /// He won't wait in the fog again soon.
    static void MeetBoss(const std::string& bossName);
    static bool HasWalkedToday();

    /// {stage: map id}, as the running battle is saved with it.
    std::string GetCachedMapData() const;
    void SetCachedMapData(const std::string& jsonCachedMapData);
    /// A battle that an older version has saved may lead over maps that are no more, or end at another stage.
    static bool KnowsMaps(const std::string& jsonCachedMapData, int lastStage);

private:
    /// What a walk has led over so far.
    struct Way {
        /// What speaks against that map as the next one.
        int FlawsOf(const std::string& mapId) const;
        bool HasRoomOf(const std::string& mapId) const;
        int FreshestBossOf(const std::string& mapSetId) const;
        void Add(const std::string& mapId);

        std::set<std::string> rooms, groups, bosses;
        std::set<std::string> seenLately;  // rooms of the last walk on this road
        std::string lastPlane;
        bool hasRepeated = false;  // a room, though there were several
    };
    /// Maps in a random order that are dealt one after the other, over and over.
    struct Deck {
        explicit Deck(std::vector<std::string> candidates);
        /// The next one, or a later one that suits the way better.
        std::string Deal(Way& way);

        std::vector<std::string> maps;
        std::size_t index = 0;
    };
    using MapSetDecks = std::vector<Deck>;  // one for each kind of stage

    void Plan(int chapter, int firstStage, int highestPlayChapter, int highestClearStage);
    std::string CalcNormalNextMap(const StageTableData& row, int chapter, int highestPlayChapter,
                                  int highestClearStage);
    std::string CalcChaosNextMap(const StageTableData& row, int nextStage);
    void Remember(int stage);
    void DrawMapSet(const StageTableData& row, int nextStage);

    Way _way;
    std::map<int, std::string> _dicCachedMap;  // by stage
    std::map<int, Deck> _dicStageInfoByGrouping;
    std::map<int, std::string> _dicStageMapSet;
    std::map<std::string, MapSetDecks> _dicMapListByMapSet;
};
