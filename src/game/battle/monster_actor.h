#pragma once
#include "engine/physics/contact_listener.h"
#include "game/battle/actor.h"

class AffectorBase;
class GroupMonster;
class MonsterAI;
class MonsterHPGauge;
class PathFinderController;
class SequentialMonster;
struct MonsterTableData;

/// A monster, also one that fights on the player's side. Its object is pooled: team, boss flag and group are settled by
/// its first life, all else by each.
class MonsterActor final : public Actor, public ContactListener {
public:
    static void Describe(Fields& fields);

    float monsterHpGaugeWidth = 1;

    Ref<PathFinderController> pathFinderController;
    Ref<MonsterAI> monsterAI;
    bool bossMonster = false;
    Ref<GroupMonster> group;
    Ref<SequentialMonster> sequentialMonster;
    bool summonMonster = false;
    bool excludeMonsterCount = false;
    bool eliteMonster = false;
    bool reservedAllyTeam = false;
    int checkOverlapPositionFrameCount = 0;

    bool groupMonster() const { return bool(group); }
    const MonsterTableData& cachedMonsterTableData();

    bool IsMonsterActor() const override { return true; }
    void InitializeComponent() override;
    void InitializeActor() override;
    void OnChangedHP() override;
    void OnDie() override;
    void EnableAI(bool enable) override;

    void InitializeMonster();
    void ReinitializeActor();
    /// Leaves the battle's counts without a death.
    void DisableForNodeWar();
    void DieForNodeWar();
    /// Restarts the gate of contact damage; another duration than 0 makes the next contact damage due after it.
    void ApplyCollisionStayInterval(float overrideDuration);
    void AdjustMass(float rate);
    void ResetAdjustMass();

    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnContactStay(std::span<const Contact> contacts) override;

private:
    void CheckEliteMonster();
    void InitializePassiveSkill();
    bool CheckCollisionStayInterval();
    void ApplyCollisionDamage(AffectorProcessor& touched);
    void Drop();
    void ReleaseOwnGauge();

    bool _started = false;
    std::vector<std::shared_ptr<AffectorBase>> _listPassiveAffector;
    bool _needNavMeshAgentWarp = false;
    Ref<MonsterHPGauge> _monsterHPGauge;
    float _collisionStayInterval = 0;
    double _lastCollisionStayTime = 0;
    float _dropSpValue = 0;
    float _dropSpRefreshPeriod = 0;
    double _nextDropSpRefreshTime = 0;
    bool _adjustMassState = false;
    float _origMass = 0;
    const MonsterTableData* _cachedMonsterTableData = nullptr;
};
