#pragma once
#include "engine/content/assets.h"
#include "engine/core/routine.h"
#include "engine/physics/contact_listener.h"
#include "game/battle/actor.h"

class GroupMonster;
class MonsterAI;
class MonsterHPGauge;
class PathFinderController;
class SequentialMonster;
struct MeAttackIndicator;
struct MonsterTableData;
struct StageTableData;

/// A monster, also one that fights on the player's side. Its object is pooled: team, boss flag and group are settled by
/// its first life, all else by each.
class MonsterActor final : public Actor, public ContactListener {
public:
    static void Describe(Fields& fields);

    float monsterHpGaugeWidth = 1;
    /// No stage waits for it, and it can only be struck, not hurt. Whoever calls it may set this for one life.
    bool excludeMonsterCount = false;

    /// One in each room of a road. He strikes first, bears more, and tires only when he has shown what he can do.
    bool bold = false;

    /// Whom it touches sees this before it hurts, and can step away; without it a touch hurts at once.
    Asset<MeAttackIndicator> bite;

    Ref<PathFinderController> pathFinderController;
    Ref<MonsterAI> monsterAI;
    bool bossMonster = false;
    Ref<GroupMonster> group;
    Ref<SequentialMonster> sequentialMonster;
    bool summonMonster = false;
    bool eliteMonster = false;
    bool wanted = false;  ///< its fall ends the fight: heroes strike it first
    bool reservedAllyTeam = false;
    int checkOverlapPositionFrameCount = 0;

    bool groupMonster() const { return bool(group); }
    const MonsterTableData& cachedMonsterTableData();
    const StageTableData* stageRow() const;
    bool countsAsEnemy() const;  ///< the player has to defeat it
    /// One of the last few of a room, and nobody is to come: the fight is won, and should end. The last three come
    /// closer, the last two tire within seconds, too, and raise no more walls.
    static bool IsLeftOver(const Actor& actor, int few = 2);
    /// From 20 seconds after the first wound of who stands there with it, a boss within a minute, it is hurt ever
    /// more, on later roads sooner: no fight drags on, also where both heal as quickly as they are hurt.
    float weariness() const;
    /// What is left of the damage to one who is bold: before his first strike nobody's skills fell him at once.
    float Bear(float damage) const;
    /// He comes back with wounds of a fight in which he has shown what he can do: he tires at once.
    void GoOnTired();
    /// That much harder it strikes whoever leaves it alone, where blows aren't gentle. No boss does.
    float fury() const;
    static float FuryOf(const Actor* attacker);  ///< 1 for anybody else, and for what nobody has laid
    static bool IsBoss(const Actor& actor);
    /// SP for whoever defeats it now.
    float dropSpValue() const { return _dropSpValue; }

    bool IsMonsterActor() const override { return true; }
    void InitializeComponent() override;
    void InitializeActor() override;
    void OnChangedHP() override;
    void OnDie() override;
    /// His shots, his red ground and whatever he has begun end with him.
    static bool HasLost(const Actor* actor);
    void EnableAI(bool enable) override;

    void InitializeMonster();
    void ReinitializeActor();
    /// Leaves the battle's counts without a death.
    void DisableForNodeWar();
    /// The same for one that is taken away alive, if it is: no end of a stage may wait for it.
    void LeaveBattle();
    void DieForNodeWar();
    /// Restarts the gate of contact damage; another duration than 0 makes the next contact damage due after it.
    void ApplyCollisionStayInterval(float overrideDuration);
    bool isBiting() const { return bool(_bitten); }
    /// It goes back, and others have their turn.
    bool HasJustTouched() const;
    void AdjustMass(float rate);
    void ResetAdjustMass();

    void OnEnabled() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnContactStay(std::span<const Contact> contacts) override;

private:
    bool hasOwnGauge() const;
    bool HoldsUpOthers() const;
    /// The last tenth of his HP goes within seconds: nobody strikes at a bar that stands still.
    bool IsBeatenBoss() const;
    bool HasYetToStrike(int times) const;

    void CheckEliteMonster();
    void InitializePassiveSkill();
    void InitializeDropSp();
    bool CheckCollisionStayInterval();
    void ApplyCollisionDamage(AffectorProcessor& touched);
    void BeginBite(AffectorProcessor& touched);
    void UpdateBite();
    void Drop();
    void ReleaseOwnGauge();
    void UpdateDropSp();
    void BeginToTire();
    void TellFury();
    void StartDieProcess(float delay);
    static Routine DieProcess(Ref<MonsterActor> self, int life, float delay);
    void Vanish();

    /// Out of every count, once a life.
    void ReportEnd();

    bool _started = false;
    int _life = 0;           // another number each time it is switched on
    bool _inBattle = false;  // reported as alive
    bool _needNavMeshAgentWarp = false;
    Ref<MonsterHPGauge> _monsterHPGauge;
    float _collisionStayInterval = 0;
    double _lastCollisionStayTime = 0;
    Ref<AffectorProcessor> _bitten;  // as soon as that time has come
    double _bitesAt = 0;
    double _hurtSince = 0;  // 0 before the first wound
    double _cameAt = 0;
    double _leftSince = 0;  // 0 before it is left over or, as a boss, nearly beaten
    bool _toldFury = false;
    inline static double s_struckAt = 0;  // any of them
    float _dropSpValue = 0;
    float _dropSpRefreshPeriod = 0;
    double _nextDropSpRefreshTime = 0;
    bool _adjustMassState = false;
    float _origMass = 0;
    bool _excludedByTemplate = false;
    const MonsterTableData* _cachedMonsterTableData = nullptr;
};
