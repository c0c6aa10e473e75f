#pragma once
#include "engine/core/routine.h"
#include "game/battle/actor.h"
#include "game/battle/held_affectors.h"

class PlayerAI;
class SkillProcessor;
struct StagePenaltyTableData;

/// A playable character. The one the player guides is `playerActor` of BattleInstanceManager; the others of a run
/// stand by, switched off, with their status and affectors.
class PlayerActor final : public Actor {
public:
    static constexpr float SpRegen_Interval = 2.2f;

    static void Describe(Fields& fields);

    std::vector<Ref<SceneObject>> cachingObjectList;  // taken from the pools once when a battle scene is built
    Ref<SceneObject> wingRootTransform;

    Ref<SkillProcessor> skillProcessor;
    Ref<PlayerAI> playerAI;
    float actorRadius = 0;
    bool flying = false;
    const StagePenaltyTableData* currentStagePenaltyTableData = nullptr;

    bool IsPlayerActor() const override { return true; }
    void InitializeComponent() override;
    void InitializeActor() override;
    void OnChangedHP() override;
    void OnChangedSP() override;
    void OnDie() override;
    void EnableAI(bool enable) override;

    /// Makes the actor known to the battle and takes over where a swap is pending.
    void RegisterBattleInstance();
    void OnChangedMainCharacter();
    void InitializeCanvas();
    void RefreshStagePenaltyAffector(const std::string& stagePenaltyId, bool showAlarm);
    /// What the stage does to some heroes, or nothing.
    std::string GetStagePenaltyName() const;
    /// It lies on characters of these alone.
    static std::vector<int> PowerSourcesHitBy(const StagePenaltyTableData& row);
    static bool IsPenaltyForPowerSource(const StagePenaltyTableData& row, const std::string& actorId);
    void RefreshWing();
    void RefreshWingHide();
    void DisableWing();
    void ShowUltimateIndicator(bool show);
    void Resurrect();

    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    void UpdateSpRegenOnBoss();
    void TakeOver(PlayerActor& previous);
    void HealByFirstSwap();
    static Routine ShowScreenHeal(Ref<PlayerActor> self);
    static Routine ShowStagePenalty(Ref<PlayerActor> self, const StagePenaltyTableData* row);
    void EndStagePenaltyEffect();
    Ref<SceneObject> Spawn(const Ref<SceneObject>& prefab, bool attached);

    bool _started = false;
    HeldAffectors _listStagePenaltyAffector;
    Ref<SceneObject> _cachedStagePaneltyEffectTransform;
    Ref<SceneObject> _cachedUltimateIndicatorTransform;
    Ref<SceneObject> _wingObject;
    float _spRegenRemainTime = 0;
    bool _showed = false;
};
