#pragma once
#include "game/battle/hitobject/mecanim_event_base.h"
#include "game/battle/mecanim_state.h"

class AffectorProcessor;

/// Says what a span of an animation stands for.
class MeState final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    eMecanimState state{};

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;

private:
    Ref<MecanimState> _mecanimState;
};

/// Another speed of the animator during a span.
class MeAnimatorSpeed final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    float speed = 1;

    bool RangeSignal() const override { return true; }
    void OnRangeSignalStart(Animator& animator, const AnimatorStateInfo& info) override;
    void OnRangeSignalEnd(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    bool EndsWithState() const override { return true; }

private:
    bool IsStunned() const;

    float _prevSpeed = 0;
    bool _waitEnd = false;
    Ref<AffectorProcessor> _affectorProcessor;
};

enum class eAnimatorParameterType { Float = 1, Int = 3, Bool = 4, Trigger = 9 };

/// Sets a parameter of the animator.
class MeAnimatorParameter final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    std::string parameterName;
    eAnimatorParameterType parameterType = eAnimatorParameterType::Float;
    float fValue = 0;
    int iValue = 0;
    bool bValue = false;
    bool triggerValue = false;
    bool useRandombValue = false;  // a coin decides each time

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Goes over to another state by chance.
class MeChangeMecanimState final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    float rate = 0;
    std::string stateName;
    float fadeDuration = 0.05f;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Starts a state of a second animator inside the model.
class MeSubAnimator final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    std::string boneName;
    std::string stateName;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;

private:
    Ref<Animator> _subAnimator;
};

/// Switches the way back to idle on or off.
class MeIdleAnimator final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    bool enable = false;

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Whatever its owner still had to wait for can come again at once.
class MeClearCooltime final : public MecanimEventBase {
public:
    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};

/// Lets a monster attack once more.
class MeContinuousAttack final : public MecanimEventBase {
public:
    static void Describe(Fields& fields);

    float attackDelay = 0;
    float overrideRate = 1;
    std::string mark;  // only while the monster bears this one

    void OnSignal(Animator& animator, const AnimatorStateInfo& info) override;
};
