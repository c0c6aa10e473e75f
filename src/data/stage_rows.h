#pragma once
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// A chapter.
struct ChapterTableData {
    int chapter = 0;
    int maxStage = 0;
    int maxChaosStage = 0;
    int suggestedPowerLevel = 0;
    int suggestedMaxPowerLevel = 0;
    float standardPowerLevel = 0;
    std::string nameId;
    std::string descriptionId;
    std::string revertDropId;
    std::string noneRevertDropId;
    int purifyGold = 0;
    std::string chapterMusic;
    float normalEliteAtkRate = 0;
    float bossEliteHpRate = 0;

    auto Key() const { return std::tie(chapter); }
    void Describe(Columns& columns);
};

/// A stage of a chapter in clear weather or in chaos. Stage 0 is the lobby.
struct StageTableData {
    int chapter = 0;
    int stage = 0;
    float standardHp = 0;
    float standardAtk = 0;
    std::vector<std::string> environmentSetting;
    std::vector<std::string> stagePenaltyId;
    std::string penaltyRepresentative;
    std::vector<std::string> repreParameter;
    bool chaos = false;
    std::string overridingMap;
    int grouping = 0;
    bool swap = false;
    std::string firstFixedMap;
    std::vector<std::string> addRandomMap;
    std::vector<std::string> mapSetId;
    int stageCount = 0;
    int stageType = 0;
    std::string defaultNormalDropId;
    std::string defaultBossDropId;
    float bossHpRatioPer1Line = 0;
    float spDecreasePeriod = 0;
    float initialDropSpAdjustment = 0;
    float dropHeartAdjustment = 0;
    float dropExpAdjustment = 0;
    float createEliteRate = 0;
    float fastClearLimit = 0;

    auto Key() const { return std::tie(chapter, stage, chaos); }
    void Describe(Columns& columns);
};

/// The pieces of a map.
struct MapTableData {
    std::string mapId;
    std::string plane;
    std::string ground;
    std::string wall;
    std::string spawnFlag;
    int dropExpAdd = 0;
    std::string portalFlag;
    std::string bossName;
    std::string nameId;
    std::string descriptionId;
    std::vector<std::string> suggestedActorId;

    auto Key() const { return std::tie(mapId); }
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

    auto Key() const { return std::tie(mapSetId); }
    void Describe(Columns& columns);
};

/// A penalty that lies on the player during a stage.
struct StagePenaltyTableData {
    std::string stagePenaltyId;
    std::vector<std::string> affectorValueId;
    std::string penaltyName;
    std::vector<std::string> nameParameter;
    std::string penaltyMindText;
    std::vector<std::string> mindParameter;

    auto Key() const { return std::tie(stagePenaltyId); }
    void Describe(Columns& columns);
};

/// The experience that the levels of a run take.
struct StageExpTableData {
    int level = 0;
    int requiredExp = 0;
    int requiredAccumulatedExp = 0;

    void Describe(Columns& columns);
};

/// The timed traps of a chapter.
struct ChapterTrapTableData {
    std::string trapAddress;
    int chapter = 0;
    int last = 0;
    float firstWaiting = 0;
    float minPeriod = 0;
    float maxPeriod = 0;
    float trapNoSpawnRange = 0;

    auto Key() const { return std::tie(chapter, last); }
    void Describe(Columns& columns);
};
