#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// A chapter.
struct ChapterTableData {
    int chapter = 0;
    int maxStage = 0;
    int maxChaosStage = 0;
    int suggestedPowerLevel = 0;
    int suggestedMaxPowerLevel = 0;  ///< above it there is no gold and no equipment
    int winningPowerLevel = 0;       ///< with which a sure hand reaches its end
    int fairPowerLevel = 0;          ///< with which two of three walks do; it is the one that players are told
    int arrivalPowerLevel = 0;       ///< of who typically comes there for the first time
    float standardPowerLevel = 0;    ///< weaker characters hit softer and are hit harder
    std::string nameId;
    std::string descriptionId;
    std::string revertDropId;      ///< paid for giving up the thin chaos
    std::string noneRevertDropId;  ///< paid when that held nothing
    int purifyGold = 0;            ///< price of ending the chaos
    int chestGold = 0;             ///< in the chest that its last boss leaves to whoever beats him first; 0: none
    int chestDiamond = 0;
    std::string chapterMusic;  ///< in the lobby
    float normalEliteAtkRate = 0;
    float bossEliteHpRate = 0;

    RowKey Key() const { return {chapter}; }
    void Describe(Columns& columns);
};

/// Of the stages in fog.
enum eStageType { EarlyFight, Rest, LateFight, RestBeforeBoss, BossFight };

/// A stage of a chapter in clear weather or in chaos. Stage 0 is the lobby.
struct StageTableData {
    int chapter = 0;
    int stage = 0;
    float standardHp = 0;
    float standardAtk = 0;
    std::vector<std::string> environmentSetting;  ///< one is drawn
    std::vector<std::string> stagePenaltyId;      ///< one is drawn
    std::string penaltyRepresentative;            ///< text for the chapter list when there are several
    std::vector<std::string> repreParameter;      ///< for its placeholders
    bool chaos = false;
    std::string overridingMap;              ///< always this map
    int grouping = 0;                       ///< stages with one number share their maps once they were cleared
    bool swap = false;                      ///< characters may change after it
    std::string firstFixedMap;              ///< until it was cleared
    std::vector<std::string> addRandomMap;  ///< joins the shared maps
    std::vector<std::string> mapSetId;      ///< in chaos: one is drawn
    int stageCount = 0;                     ///< stages that keep the drawn set
    int stageType = 0;                      ///< list of the set: `eStageType`
    std::string defaultNormalDropId;
    std::string defaultBossDropId;
    float bossHpRatioPer1Line = 0;  ///< share of standardHp that one line of the gauge shows
    float spDecreasePeriod = 0;     ///< seconds after which monsters give fewer skill points
    float initialDropSpAdjustment = 0;
    float dropHeartAdjustment = 0;
    float dropExpAdjustment = 0;
    float createEliteRate = 0;  ///< 0 for none
    float fastClearLimit = 0;   ///< seconds

    RowKey Key() const { return {chapter, stage, chaos}; }
    void Describe(Columns& columns);
};

/// The pieces of a map.
struct MapTableData {
    std::string mapId;
    std::string plane;
    std::string ground;
    std::string wall;
    std::string spawnFlag;
    int dropExpAdd = 0;  ///< experience besides that of the monsters
    std::string portalFlag;
    std::string bossName;  ///< only on maps with a boss
    std::string nameId;
    std::string descriptionId;
    std::vector<std::string> suggestedActorId;
    std::vector<std::string> folk;  ///< small ones who wait there, as strong as their kind
    std::string group;              ///< the same on all maps whose fights look alike; empty where nobody fights

    RowKey Key() const { return {mapId}; }
    void Describe(Columns& columns);
};

/// The maps that a run of chaos stages is drawn from.
struct MapSetTableData {
    std::string mapSetId;
    std::vector<std::string> normalMonsterMapEarly;
    std::vector<std::string> angelMap;
    std::vector<std::string> normalMonsterMapLate;
    std::vector<std::string> rightBeforeBossMap;
    std::vector<std::string> bossMap;

    RowKey Key() const { return {mapSetId}; }
    void Describe(Columns& columns);
};

/// A penalty that lies on the player during a stage.
struct StagePenaltyTableData {
    std::string stagePenaltyId;
    std::vector<std::string> affectorValueId;
    std::string penaltyName;
    std::vector<std::string> nameParameter;
    std::string penaltyMindText;  ///< shown when it strikes
    std::vector<std::string> mindParameter;

    RowKey Key() const { return {stagePenaltyId}; }
    void Describe(Columns& columns);
};

/// The experience that the levels of a run take.
struct StageExpTableData {
    int level = 0;
    int requiredExp = 0;             ///< from the level before
    int requiredAccumulatedExp = 0;  ///< in all, to reach this level

    void Describe(Columns& columns);
};

/// The timed traps of a chapter.
struct ChapterTrapTableData {
    std::string trapAddress;
    int chapter = 0;
    int last = 0;            ///< 1 for the last stage, 0 for the others
    float firstWaiting = 0;  ///< seconds
    float minPeriod = 0;
    float maxPeriod = 0;
    float trapNoSpawnRange = 0;  ///< distance that traps keep from each other

    RowKey Key() const { return {chapter, last}; }
    void Describe(Columns& columns);
};
