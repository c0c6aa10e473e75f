/*
 * Declares the battle mode of the plain and holds the state of one run: the row of the chosen
 * level, the phase with its start time, and the souls found. Monsters, orbs and traps are left to
 * three helpers held by value, to which orb pickups and questions about spawn rates are passed
 * straight on. Battle events move the phase forward, but nothing is spawned until
 * OnSelectedNodeWarLevel has found a row.
 */
#pragma once
#include <vector>

#include "game/basics/row_ref.h"
#include "game/nodewar/node_war_orbs.h"
#include "game/nodewar/node_war_phase.h"
#include "game/nodewar/node_war_spawner.h"
#include "game/nodewar/node_war_traps.h"
#include "game/run/battle_mode_processor_base.h"

class DropProcessor;

/// The Far Flats: monsters come without end. What they leave behind opens the way to the exit; there the player holds
/// out until enough of them have fallen.
class NodeWarProcessor final : public BattleModeProcessorBase {
public:
    // The portal is placed when the count equals this number after a pickup, so it must be at
    // least 1.
    static constexpr int SoulCountMax = 10;
    /// On damage, for characters of the element of the day.
    static constexpr float BonusAddRate = 1;

    void Update() override;
    void OnStartBattle() override;
    void OnLoadedMap() override {}
    void OnSpawnMonster(MonsterActor& monsterActor) override;
    void OnDiePlayer(PlayerActor& playerActor) override;
    void OnDieMonster(MonsterActor& monsterActor) override;
    bool IsAutoPlay() const override { return _spawner.IsAnyAlive(); }

    bool IsNodeWar() const override { return true; }
    void ApplyNodeWarLevelPack(PlayerActor& playerActor) const override;
    void OnSelectedNodeWarLevel(int level) override;
    // Null before the choice, and also after it if the level has no row, so callers have to check.
    const NodeWarTableData* GetSelectedNodeWarTableData() const override { return _selectedNodeWarTableData; }
    bool IsFirstClear() const override { return _firstClear; }
    bool IsSacrificePhase() const override { return _phase == eNodeWarPhase::Sacrifice; }
    float GetSpawnCountRate(const std::string& monsterId) const override {
        return _spawner.GetSpawnCountRate(monsterId);
    }
    void OnGetSoul(const Vec3& getPosition) override;
    void OnGetHealOrb(const Vec3& getPosition) override { _orbs.OnGetHealOrb(getPosition); }
    void OnGetSpHealOrb(const Vec3& getPosition) override { _orbs.OnGetSpHealOrb(getPosition); }
    void OnGetBoostOrb(const Vec3& getPosition) override { _orbs.OnGetBoostOrb(getPosition); }
    void OnGetInvincibleOrb(const Vec3& getPosition) override { _orbs.OnGetInvincibleOrb(getPosition); }
    void OnTryActiveExitArea() override;
    void OnSuccessExitArea() override;

private:
    void ChangePhase(eNodeWarPhase phase);
    void UpdateGetSoulText();
    void DropSoul(const Vec3& position) const;
    void PlaceExitPortal();
    static Routine DelayedShowExitAreaInfo();

    // ---- The end of the walk
    void StartEndProcess();
    void UpdateEndProcess();
    void ShowFailure() const;
    void PrepareDropProcessor();
    void SendEndNodeWar() const;

    // Also the sign that the run is under way: Update and the level choice both test it.
    RowRef<NodeWarTableData> _selectedNodeWarTableData;
    // Means something only once a level has been chosen; until then it is false.
    bool _firstClear = false;
    eNodeWarPhase _phase = eNodeWarPhase::None;
    // Game time of the last ChangePhase.
    double _phaseStartTime = 0;
    // One entry for each soul picked up, in order; the size is what is compared with SoulCountMax.
    std::vector<Vec3> _listSoulGetPosition;
    // Time of the last soul, of the last reminder or of the level choice, whichever came latest.
    double _lastGetSoulTime = 0;
    Ref<DropProcessor> _cachedDropProcessor;

    NodeWarSpawner _spawner;
    NodeWarOrbs _orbs;
    NodeWarTraps _traps;
};
