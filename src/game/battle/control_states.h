#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/animation/state_behaviour.h"
#include "engine/core/weighted_draw.h"
#include "game/battle/affector/affector_type.h"
#include "game/battle/condition.h"

/// Decides in the moment in which a state is entered which one to play instead.
class ControlStateBase : public StateBehaviour {
public:
    void OnStateExit(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    /// False while the animator is still on the way to where this has sent it last.
    bool MayChoose(const Animator& animator) const;
    void GoTo(Animator& animator, const std::string& stateName);
    /// Null when there is none, or when it is dead, which plays its death instead.
    static Actor* FindLivingActor(const Animator& animator);

private:
    int _lastState = 0;
};

/// Goes over to one state.
class PlayState final : public ControlStateBase {
public:
    static void Describe(Fields& fields);

    std::string stateName;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& info) override;
};

struct RandomStateInfo {
    static void Describe(Fields& fields);

    std::string stateName;
    float weight = 0;
};

/// Goes over to one of several states, by weight.
class PlayRandomState final : public ControlStateBase {
public:
    static void Describe(Fields& fields);

    std::vector<RandomStateInfo> randomStateInfoList;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& info) override;
};

/// What must hold for a state to be drawn. Each test counts when its `use…` is set.
struct RandomStateWithConditionInfo : RandomStateInfo {
    static void Describe(Fields& fields);

    // Over the ground, to the first target.
    bool useDistance1 = false;
    Condition::eCompareType distanceCompareType1 = Condition::Equal;
    float distanceParameter1 = 0;
    bool useDistance2 = false;
    Condition::eCompareType distanceCompareType2 = Condition::Equal;
    float distanceParameter2 = 0;

    bool useHpRatio1 = false;
    Condition::eCompareType hpRatioCompareType1 = Condition::Equal;
    float hpRatioParameter1 = 0;
    bool useHpRatio2 = false;
    Condition::eCompareType hpRatioCompareType2 = Condition::Equal;
    float hpRatioParameter2 = 0;

    bool useActorState = false;
    std::string actorStateId;
    bool existActorStateParameter = false;
    bool useTargetActorState = false;
    std::string targetActorStateId;
    bool existTargetActorStateParameter = false;
    bool useActorAffectorType = false;
    eAffectorType actorAffectorType = eAffectorType::ChangeAction;
    bool existActorAffectorTypeParameter = false;

    bool useMonsterCount = false;
    Condition::eCompareType monsterCountCompareType = Condition::Equal;
    int monsterCountParameter = 0;
    bool onlySummonMonsterCount = false;

    bool useCheckWall = false;  // between the actor and its first target
    bool existWallParameter = false;
    bool useActorCollider = false;
    bool enabledActorColliderParameter = false;

    float heroStays = 0;  // for so many seconds around one place

    int actionCountLimit = 0;  // plays while the animator stays switched on; 0: any number
    float actionCooltime = 0;
    bool applyCooltimeOnStart = false;
};

/// The same among those states whose conditions hold.
class PlayRandomStateWithCondition final : public ControlStateBase {
public:
    static void Describe(Fields& fields);

    std::vector<RandomStateWithConditionInfo> randomStateWithConditionInfoList;
    /// Nothing within ten seconds after it was seen, nor a fourth time, while there is anything else: then what was
    /// seen longest ago. Whatever comes once, or answers who stays in one place, always may. Whoever only stands there,
    /// and has been left alone for some time, is meant by the next of these, unless that comes once.
    bool neverTwice = false;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& info) override;
    void OnDisabled(Animator& animator) override;

private:
    struct Showing {
        int times = 0;
        double at = 0;  // the last one
    };

    void ApplyStartCooltimes(Actor& actor) const;
    void ListWhatMayBe(const Actor& actor);
    bool IsKeptForLater(const std::string& stateName, const Actor& actor) const;
    void LeaveOutWhatWasSeen(const Actor& actor);
    void LeaveOutWhatIsInVain(const Animator& animator, const Actor& actor);
    static bool Holds(const RandomStateWithConditionInfo& entry, const Actor& actor);
    /// How often an entry was played since the animator was switched on.
    int GetActionCount(int index) const;
    void AddActionCount(int index) { ++_dicActionCount[index]; }

    bool _started = false;
    std::map<int, int> _dicActionCount;
    std::vector<int> _mayBe;  // the entries that may be drawn
    std::map<std::string, Showing> _shown;
    std::string _last;
};
