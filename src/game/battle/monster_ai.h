#pragma once
#include <array>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class Actor;
class Collider;
class PathFinderController;
class TargetingProcessor;
enum class eMecanimState;

/// What a monster does: it goes round through those of six states that its template uses. Monsters of the hostile side
/// share one target; those on the player's side take the nearest.
class MonsterAI final : public Component {
public:
    enum eStateType { RandomMove, CustomAction, Chase, AttackAction, AttackDelay, StraightMove, TypeAmount };
    enum class eStraightMoveType { Random, WorldAxis, Diagonal };
    enum class eActionPlayType { Table, State, Trigger };
    enum eAnimatorParameterForAI { fHpRatio, fDistance, iMonsterCount, bMySummonAlive };

    static constexpr float TargetFindDelay = 0.1f;
    static constexpr float s_LongStartDelay = 5;

    static void Describe(Fields& fields);

    // Set by the template. Each range is (least, most), drawn anew each time; seconds and metres.
    Vec2 startDelayRange{0};
    eStateType startState = RandomMove;
    std::vector<eStateType> useStateList;

    Vec2 moveTimeRange{0};
    Vec2 refreshTickTimeRange{0};
    float desireDistance = 5;

    Vec2 straightMoveTimeRange{0};
    Vec2 straightRefreshTickTimeRange{0};
    eStraightMoveType straightMoveType = eStraightMoveType::Random;

    eActionPlayType customActionPlayType = eActionPlayType::State;
    std::string customActionName;
    float customActionFadeDuration = 0.05f;

    Vec2 chaseDistanceRange{0};
    Vec2 chaseCancelTimeRange{0};
    bool cancelLeadsToAttack = false;
    bool useFarawayMode = false;
    int chaseTryCountChangeFaraway = 0;
    float farawayModeChangeRate = 0;

    eActionPlayType attackActionPlayType = eActionPlayType::Table;
    std::string attackActionName;
    float attackActionFadeDuration = 0.05f;
    bool lookAtTargetBeforeAttack = true;
    Vec2 attackDelayTimeRange{0};

    /// The numbers that its animator wants to know.
    std::vector<eAnimatorParameterForAI> listAnimatorParameterForAI;

    Ref<Actor> targetActor;
    Ref<TargetingProcessor> targetingProcessor;
    Ref<PathFinderController> pathFinderController;
    /// The goal where there is no navigation mesh.
    bool nodeWarDestinationState = false;
    Vec3 nodeWarDestinationPosition{0};
    /// Strike once more after that delay. Set by signals.
    bool standbyContinuousAttack = false;
    float standbyContinuousAttackDelay = 0;

    /// At the beginning of each life.
    void InitializeAI();
    void NextStep();
    static eStateType ToNextStep(eStateType state);
    void ResetPath();
    bool isChasing() const { return _currentState == Chase; }
    bool isBetweenBlows() const { return _currentState == RandomMove || _currentState == AttackDelay || _stepsBack; }
    /// A boss, to where he winds up next.
    bool stepsBack() const { return _stepsBack; }
    /// In this life.
    int timesStruck() const { return _timesStruck; }
    /// Small ones only touch.
    bool strikes() const { return Uses(AttackAction); }
    /// Wide enough to hide a hero. Of several such foes one strikes at a time.
    bool isLarge() const { return _actorRadius > 0.5f; }
    /// It waits for so long that it can be taken off the field.
    bool IsLongStartDelaying() const;
    void OnFinalizeTeleportedAffector();
    void OnEventAnimatorParameter(eAnimatorParameterForAI parameter, float value);
    void OnEventAnimatorParameter(eAnimatorParameterForAI parameter, int value);
    void OnEventAnimatorParameter(eAnimatorParameterForAI parameter, bool value);
    bool CheckAnimatorParameter(eAnimatorParameterForAI parameter) const;

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    static float Draw(const Vec2& range);
    static int ParameterHash(eAnimatorParameterForAI parameter);
    bool Uses(eStateType state) const;
    void ClearBookkeeping();

    void FindTarget();
    void FindTargetOfAlly();
    void SetTarget(Actor* actor, const Collider* collider);

    bool IsState(eMecanimState state) const;
    void GoTo(const Vec3& wanted);
    bool StepBack();

    void UpdateRandomMove();
    bool ComesCloser() const;
    bool SeeksOutHero() const;
    bool KeepsComing() const;
    void MoveRandomPosition();
    void UpdateStraightMove();
    void CalcStraightMovePosition();
    void MoveStraight();
    void EndMove();
    void UpdateCustomAction();
    void UpdateChase();
    void InitializeChase();
    bool CheckArrival() const;
    void EndChase();
    void LeaveChase();
    Vec3 FarawayGoal() const;
    void UpdateAttackAction();
    bool LetsOthersStrike();
    void GoRound();
    bool IsBold() const;
    bool IsActing() const;
    bool IsTurnOfAnother() const;
    bool IsHeroStillBusy() const;
    bool LiesOverHero() const;
    bool AreOthersAtHim() const;
    int CountSmallOnesActing() const;
    bool IsTurnOfItsBoss() const;
    float Breath() const;
    void UpdateAttackDelay();
    /// True when it plays by now; what the animator is only asked for has yet to begin.
    bool PlayAction(eActionPlayType playType, const std::string& actionName, float fadeDuration);
    void LookAtTarget();

    Ref<Actor> _actor;
    float _actorRadius = 0;
    float _targetRadius = 0;
    eStateType _currentState = TypeAmount;
    bool _initialized = false;
    float _startDelayRemainTime = 0;
    float _currentFindDelay = 0;

    float _moveRemainTime = 0;
    float _moveRefreshRemainTime = 0;
    Vec3 _straightMoveDirection{0};

    bool _customActionPlayed = false;
    int _waitCustomActionFrameCount = 0;

    float _chaseDistance = 0;
    bool _initChaseCancelTime = false;
    double _chaseCancelTime = 0;
    Vec3 _lastGoalPosition{0, 1, 0};
    bool _appliedFarawayMode = false;
    int _chaseTryCount = 0;

    float _waitedForOthers = 0;  // seconds
    bool _goesRound = false;     // meanwhile
    bool _stepsBack = false;
    Vec3 _stepsFrom{0};
    double _staysUntil = 0;  // where he is held
    double _turnsAt = 0;
    int _timesStruck = 0;
    bool _attackPlayed = false;
    bool _waitAttackState = false;
    float _waitAttackRemainTime = 0;
    float _standbyContinuousAttackRemainTime = 0;
    float _attackDelayRemainTime = 0;
};
