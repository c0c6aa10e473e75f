#pragma once
#include <functional>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "engine/core/instances.h"
#include "engine/core/math.h"
#include "engine/core/weighted_draw.h"
#include "game/account/lobby_drop_info.h"

class DropObject;
class DropProcessor;
struct ActorTableData;
struct EquipTableData;

/// What the lobby has drawn since it was cleared: first for the request that books it, then to be shown.
struct LobbyDraws {
    LobbyDropInfo info;
    int droppedNotStreakItemCount = 0;        ///< items without a legend one
    int droppedNotStreakCharCount = 0;        ///< chances of a character that gave none
    int droppedNotStreakLegendCharCount = 0;  ///< characters without a legendary one
    // What the account has waited for came with one of these draws.
    bool droppedLegendItem = false;
    bool droppedLegendChar = false;
    std::vector<std::string> listDroppedActorId;
    std::vector<std::string> listDroppedPowerPointId;
};

/// Somebody whom a draw may give, and how likely compared with the others.
struct CharacterChance {
    const ActorTableData* row;
    float weight;
    bool owned;  ///< then it is a transcend point
};

/// The books of everything that is rolled and picked up: what the run has brought so far, what still lies on the
/// ground, and what a reward of the lobby holds. It also draws the items and characters.
class DropManager final : public SceneService<DropManager> {
public:
    // ---- What the run has brought
    int reservedLevelPackCount = 0;   ///< won by drops and not yet offered
    int droppedStageItemCount = 0;    ///< items that the run has rolled
    int droppedLengendItemCount = 0;  ///< legend items among them

    void AddDropGold(float gold) { _dropGold += gold; }
    int GetStackedDropGold() const { return int(_dropGold); }
    float GetStackedFloatDropGold() const { return _dropGold; }
    /// Of all that, what he has found at the last lamp.
    struct Treasure {
        float gold = 0;
        int tools = 0;
    } treasure;
    void AddDropSeal(int amount) { _dropSeal += amount; }
    int GetStackedDropSeal() const { return _dropSeal; }
    void AddDropItem(const std::string& equipId);
    const std::vector<std::string>& GetStackedDropEquipList() const { return _listDropEquipId; }
    void StackDropExp(int exp) { _stackDropExp += exp; }
    int stackDropExp() const { return _stackDropExp; }
    /// Gives the experience of the stage to the player.
    void GetStackedDropExp();

    // ---- What lies on the ground
    void OnInitializeDropObject(DropObject& dropObject);
    void OnFinalizeDropObject(DropObject& dropObject);
    bool HasCoinOnGround(const Vec3& place, float around) const;
    /// The battle of the stage is over.
    void OnDropLastMonsterInStage();
    Ref<DropProcessor> GetCachedDropProcessor(const Vec3& position);
    /// Nobody else drops anything more in this stage.
    bool IsLastDropProcessorInStage(const DropProcessor& dropProcessor) const;
    bool IsAliveAnyDropProcessor() const;
    /// All drops of a stage set out for the player together, once this one has landed.
    void ReserveLastDropObject(const Ref<DropObject>& dropObject) { _reservedLastDropObject = dropObject; }
    bool IsExistReservedLastDropObject() const { return bool(_reservedLastDropObject); }
    void ApplyLastDropObject();
    void OnFinishLastDropAnimation();
    /// The run may not end before it is collected.
    bool IsExistAcquirableDropObject() const;

    // ---- What a reward of the lobby holds
    LobbyDraws lobbyDraws;
    int builtDiamonds = 0;  ///< what the crate gives, in place of what its row would roll

    void AddLobbyGold(float gold) { lobbyDraws.info.lobbyGoldAmount += gold; }
    int GetLobbyGoldAmount() const { return lobbyDraws.info.GetLobbyGoldAmount(); }
    void AddLobbyDia(int dia) { lobbyDraws.info.lobbyDiaAmount += dia; }
    int GetLobbyDiaAmount() const { return lobbyDraws.info.lobbyDiaAmount; }
    void AddLobbyBalancePp(int amount) { lobbyDraws.info.lobbyBalancePpAmount += amount; }
    void AddPowerPoint(const std::string& actorId, int amount);
    const std::vector<CharacterPpRequest>& GetPowerPointInfo() const { return lobbyDraws.info.listCharacterPpRequest; }
    /// The character itself, or a transcend point where it is owned already.
    void AddOrigin(const std::string& actorId);
    const std::vector<std::string>& GetGrantCharacterInfo() const { return lobbyDraws.info.listGrantCharacterRequest; }
    const std::vector<CharacterTrpRequest>& GetTranscendPointInfo() const {
        return lobbyDraws.info.listCharacterTrpRequest;
    }
    void AddLobbyDropItemId(const std::string& equipId) { lobbyDraws.info.listEquipIdRequest.push_back(equipId); }
    const std::vector<std::string>& GetLobbyDropItemInfo() const { return lobbyDraws.info.listEquipIdRequest; }
    void ClearLobbyDropInfo() { lobbyDraws = {}; }

    // ---- Draws of an item. Each answers an id, or "" where it may not draw or has nothing to choose from.
    std::string GetStageDropEquipId(int leastGrade = 0);
    /// The last boss of a road and those of Open Water fall for the first time: each gives the best tool of his place,
    /// an Epic one for the weakest hook.
    static bool IsFirstPrize();
    /// For which hooks the shop has something today that no road should give.
    inline static std::function<std::set<int>()> findKindsForPearls;
    std::string GetPrizeEquipId();
    /// That of the newest road, to be named before he sets out; null where there is none. He gets this one.
    const EquipTableData* PromisePrize(int chapter);
    /// The last boss of some roads shuts away what he leaves: it is seen when the player opens the chest.
    static bool IsInChest();
    void ShutAway(const std::string& equipId) { _shutAway.push_back(equipId); }
    /// Nobody is left to defend it.
    void TakeChest();
    std::string GetFullChaosRevertDropEquipId() const;
    std::string GetGachaEquipId();
    /// 1 to 3, or -1 for the legend items.
    std::string GetGachaEquipIdByGrade(int grade) const;
    std::string GetGachaEquipIdByType(int exceptType) const;
    int GetRemainLegendKey() const;
    /// Items of boxes since the last legend one.
    int GetCurrentNotSteakCount() const;
    /// Whatever comes out. Only who has fetched his tools from far away finds nothing that he would feel.
    static bool AreToolsInBoxesBetter();
    /// How likely a box draws it, compared with others, while legend items come that much more often.
    static float GetBoxWeight(const EquipTableData& item, float notStreakRate);

    // ---- Draws of a character. `grade` 0 or 1 restricts them, to characters of that grade.
    /// One that is new or can still be transcended; with a grade, a new one.
    std::string GetGachaCharacterId(bool originDrop, bool characterBoxDrop, int grade, bool ignoreCheckLobby = false);
    /// Who of the owned ones gets power points.
    std::string GetGachaPowerPointId(bool originDrop, bool characterBoxDrop, int grade, bool ignoreCheckLobby = false);
    std::vector<CharacterChance> ListCharacterChances(bool originDrop, bool characterBoxDrop, int grade) const;
    int GetCurrentNotSteakCharCount() const;
    int GetCurrentNotStreakLegendCharCount() const;
    /// Whether a draw may still give it; sets `useAdjustWeight` when it would be new.
    bool GetableOrigin(const std::string& actorId, bool& useAdjustWeight) const;
    /// Keeps the share of a grade the same while fewer and fewer of it can be drawn.
    float GetGradeAdjust(const ActorTableData& actorTableData) const;
    /// How likely a draw gives it, compared with others.
    float GetCharacterWeight(const ActorTableData& row, bool isNew, bool originDrop, bool characterBoxDrop) const;

private:
    using EquipDraw = WeightedDraw<const EquipTableData*>;

    /// Null when there is one in each group.
    const std::vector<std::string>* FindIncompleteFixedCharacterGroup() const;
    WeightedDraw<std::string> ListPowerPointReceivers(bool originDrop, bool box, int grade) const;
    /// While the first boxes are opened, others need the points more.
    bool HasFirstActorEnough() const;

    float _dropGold = 0;
    int _dropSeal = 0;
    std::vector<std::string> _listDropEquipId;
    std::vector<std::string> _shutAway;
    int _stackDropExp = 0;
    std::vector<Ref<DropObject>> _listDropObject;
    std::vector<Ref<DropProcessor>> _listCachedDropProcessor;
    Ref<DropObject> _reservedLastDropObject;

    const EquipTableData* _promised = nullptr;
    int _promisedRoad = -1;

    // Made anew when what they depend on has changed.
    EquipDraw _stageDraw;
    /// Chapter, stage, legend keys, least grade, and the kinds left to the shop.
    std::tuple<int, int, int, int, std::set<int>> _stageDrawKey{-1, -1, -1, -1, {}};
    EquipDraw _boxDraw;
    float _boxDrawNotStreakAdjustWeight = -1;
};
