#pragma once
#include <array>
#include <string>
#include <vector>

#include "data/actor_status.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/routine.h"
#include "game/basics/addressable_asset_load_manager.h"

struct MapTableData;
struct StageTableData;

/// The run through a chapter: which stage is played, what its row says, and the maps. Lobby and stages are maps that
/// follow each other in one scene; the next one is loaded while the player is still on this one.
class StageManager final : public SceneInstance<StageManager> {
public:
    static void Describe(Fields& fields);

    // The looks of the post that leads on.
    Ref<SceneObject> gatePillarPrefab;
    Ref<SceneObject> bossGatePillarPrefab;
    Ref<SceneObject> challengeGatePillarPrefab;

    int playChapter = 0;
    int playStage = 0;                                      // whose map is shown; 0 is the lobby
    const StageTableData* currentStageTableData = nullptr;  // null before the first map stands
    const MapTableData* nextMapTableData = nullptr;         // of the map that was prepared last
    int addDropExp = 0;                                     // experience that the shown map gives besides its monsters

    // ---- From map to map
    /// Begins to load the map of that stage; 0 is the lobby.
    void InitializeStage(int chapter, int stage);
    void GetStageInfo(int chapter, int stage);
    /// Begins to load the map of the stage that follows, if one does.
    void GetNextStageInfo();
    /// Also when it has failed.
    bool IsDoneLoadAsyncNextStage() const;
    bool IsFailedLoadNextStage() const;
    /// Shows the map that has been loaded. Without `ignorePlus` the stage number grows.
    void MoveToNextStage(bool ignorePlus = false);
    /// Prepares the stage in which a run was left, as it was.
    void ReloadStage(int targetStage);
    /// The frontier has changed its weather: its maps are chosen anew.
    void ChangeChallengeMode();
    void DeactiveCurrentMap();
    static int GetMaxStage(int chapter, bool chaos);
    /// No road, and not the Far Flats.
    static bool IsOpenWater(int chapter);
    static bool IsOnOpenWater() { return Exists() && IsOpenWater(instance().playChapter); }
    int GetCurrentMaxStage() const;
    bool IsLastStage() const { return playStage == GetCurrentMaxStage(); }
    /// On Open Water one room lights several lamps that somebody usually leaves far behind.
    static int RoomOf(int chapter, int stage);
    int NextStage() const;
    bool IsLeftBehind() const;
    /// So many lamps lie between the reach of whoever walks and this one; less than 0 within it.
    int LampsBeyondReach() const;
    /// Times as long as for who is ready. On Open Water it is a third more with each level that he lacks, whatever
    /// skills he has found: they multiply each other, and a lucky choice led past four bosses. The next one is no wall.
    float FoesLast() const;
    /// The same for a hero who comes with that attack. Within his reach small ones fall in a fifth fewer hits with each
    /// lamp before the last.
    static float FoesLastAt(const StageTableData& lamp, const std::string& actorId, float attack, int lampsBeyond);

    // ---- What the map says
    Vec3 currentGatePillarSpawnPosition{0};
    bool spawnPowerSourcePrefab = false;
    Vec3 currentPowerSourceSpawnPosition{0};
    Vec3 currentReturnScrollSpawnPosition{0};
    float currentMonstrStandardHp() const;
    float currentMonstrStandardAtk() const;
    /// Of the foes or the boss at a lamp, when a hero comes with that attack and that level.
    static float HpFor(const StageTableData& lamp, const std::string& actorId, float attack, int level);
    /// Of the same, when he comes with so much HP.
    static float AttackFor(const StageTableData& lamp, float hp);
    /// What he has found on the way counts in that attack (`AttackKnownAt`); else it is what he brings from home.
    static bool MatchesSkills(const StageTableData& lamp);
    /// What one line of the boss gauge stands for; 0 on stages without a boss.
    float currentBossHpPer1Line() const;
    bool bossStage() const;
    /// Bosses there grow with who comes: in the fog, and on roads that are not won yet.
    bool bossesMatchGuest() const;
    bool isBossInMiddle() const;
    /// Its boss is the last one of a road, and the hardest: the first two let everybody pass.
    static bool IsEndOfRoad(const StageTableData& lamp);
    /// So many times, to whoever has grown since he fell on that road, or won the one before.
    float bossFallsSooner() const;
    /// The first boss of a new road falls so many times sooner to whoever comes with that attack than to somebody who
    /// has bought nothing since he won the last one: a third sooner after twice the attack. What growth since a fall
    /// does is not counted again.
    static float ShowsGrowth(const StageTableData& lamp, float attack);
    /// Of the first boss that is still to come in this chapter, or null.
    const MapTableData* nextBossMapTableData() const;
    bool IsBeforeBoss() const;
    /// For error messages.
    std::string GetCurrentSpawnFlagName() const;

    // ---- The well, in the look of the character's element
    void PreparePowerSource();
    Ref<SceneObject> GetPreparedPowerSourcePrefab() const { return _handlePowerSourcePrefab.Result(); }

    // ---- Light
    /// The map's own, or one that a screen has laid over it.
    void OnEnableEnvironmentSetting(SceneObject& newObject);
    /// The one that it has switched off, if any.
    Ref<SceneObject> DisableCurrentEnvironmentSetting();

    // ---- The player's level in this run
    int needLevelUpCount = 0;  // gained by the last experience and not yet waited for
    static int GetMaxStageLevel();
    int playerLevel() const { return _playerLevel; }
    void SetPlayerLevel(int level) { _playerLevel = level; }
    int playerExp() const { return _playerExp; }
    int heldExp() const { return _heldExp; }          ///< earned, and given in the next fights
    void AddExp(int exp, bool isChoiceNext = false);  ///< of a skill that has been found
    void SetLevelExpForInProgressGame(int exp, int heldExp);

    // ---- The place to which a lifeline pulls a fallen player back, once
    bool returnScrollUsed = false;
    bool IsUsableReturnScroll() const;
    bool IsSavedReturnScrollPoint() const { return _lastPowerSourceSaved; }
    void SaveReturnScrollPoint();
    void SetReturnScrollForInProgressGame();
    void PrepareReturnScroll();
    void ReturnLastPowerSourcePoint();

private:
    enum ePiece { Plane, Ground, Wall, SpawnFlag, PortalFlag, kPieceCount };
    struct LevelProgress {
        int level;
        float fill;  // of the bar
    };

    static bool IsBossAt(const StageTableData& lamp);
    static bool IsBossInMiddle(const StageTableData& lamp);
    static float FallsSooner(const StageTableData& lamp, float grown);
    static bool MatchesGuest(const StageTableData& lamp);
    static float HpOfBossAt(const StageTableData& lamp, float guest, float gapRate);
    /// Without skills, of who is a match for that lamp of Open Water.
    static float ReadyAttackAt(const StageTableData& lamp);
    static float OwnAttack(const std::string& actorId, float attack);
    static bool IsLeftBehind(const StageTableData& lamp);
    static float HpOnOpenWater(const StageTableData& lamp, float guest, bool isOutgrown);
    float OwnOfGuest(eActorStatus strength) const;
    void PrepareNextMap(const MapTableData& map, const std::vector<std::string>& environmentSettingList);
    std::string ChooseEnvironment(const std::vector<std::string>& environmentSettingList) const;
    void InstantiateMap();
    void ShowEnvironment();
    void ForgetNextMap();

    LevelProgress FindLevel(int exp) const;
    float FillOfBar() const;
    void GrantExclusiveLevelPacks(int count);
    static Routine NextMapProcess(Ref<StageManager> self);

    bool _reloadInProgressGame = false;
    std::array<AsyncOperationGameObjectResult, kPieceCount> _handleNextMapPrefab;
    AsyncOperationGameObjectResult _handleEnvironmentSettingPrefab;
    std::string _environmentSettingAddress;  // of the next map; empty keeps the light as it is
    std::string _lastEnvironmentSettingAddress;
    std::array<Ref<SceneObject>, kPieceCount> _currentMapObject;
    Ref<SceneObject> _currentEnvironmentSettingObject;
    Ref<SceneObject> _currentEnvironmentSettingObjectForCanvas;

    std::string _lastPlayerActorId;
    int _lastPlayerPowerSource = -1;
    AsyncOperationGameObjectResult _handlePowerSourcePrefab;

    int _playerLevel = 1;
    int _playerExp = 0;
    int _heldExp = 0;

    bool _lastPowerSourceSaved = false;
    int _lastPowerSourceStage = 0;
    std::string _lastPowerSourceActorId;
    AsyncOperationGameObjectResult _returnScrollEffectPrefab;
};
