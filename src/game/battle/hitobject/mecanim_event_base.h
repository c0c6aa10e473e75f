#pragma once
#include <cmath>
#include <optional>

#include "engine/animation/animator.h"
#include "engine/animation/state_behaviour.h"

class Actor;

/// Something that happens at a moment of an animation, or during a span of it. Times are shares of the clip.
///
/// A point fires once in each play and in each loop. A span starts, goes on in every frame and ends. When its state is
/// left before that, only those signals hear an end that have something to undo.
class MecanimEventBase : public StateBehaviour {
public:
    static void Describe(Fields& fields);

    float StartTime = 0;
    float EndTime = 1;
    float belowHp = 1;    ///< of whoever plays the state, when it begins: a signal for the last part of a fight
    float heroRests = 0;  ///< a point that only means whom nothing has come upon for so many seconds, where he stands
    /// A point that fires as its state is entered: one that only chooses another is left within the same frame.
    bool atOnce = false;

    virtual bool RangeSignal() const { return false; }
    /// Whether it strikes somebody ahead who stands so many metres away, or leads there. Nothing: it strikes nobody.
    virtual std::optional<bool> Reaches(float /*distance*/) const { return {}; }
    virtual void OnSignal(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    virtual void OnRangeSignalStart(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    virtual void OnRangeSignal(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}
    virtual void OnRangeSignalEnd(Animator& /*animator*/, const AnimatorStateInfo& /*info*/) {}

    /// Both ends included; never for a point.
    bool IsInRange(const AnimatorStateInfo& info) const;

    void OnStateEnter(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateUpdate(Animator& animator, const AnimatorStateInfo& info) override;
    void OnStateExit(Animator& animator, const AnimatorStateInfo& info) override;

protected:
    /// Whether leaving the state also ends an open span.
    virtual bool EndsWithState() const { return false; }
    bool isOpen() const { return _open; }
    /// 0 to 1 in each loop; grows on past the end of what does not loop.
    static float TimeInLoop(const AnimatorStateInfo& info) { return InLoop(info.normalizedTime, info.loop); }

    /// The object that carries the logic of a model: the one above the animator, else the animator's own.
    static SceneObject& RootOf(const Animator& animator);
    /// The actor whose model this is, or null.
    static Actor* FindActor(const Animator& animator);

private:
    static float InLoop(float time, bool loop) { return loop ? time - std::floor(time) : time; }

    float _lastNormalizeTime = 0;
    bool _open = false;
    bool _isTooEarly = false;
};
