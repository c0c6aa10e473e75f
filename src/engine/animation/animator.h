#pragma once
#include <memory>
#include <vector>

#include "engine/animation/animator_controller.h"
#include "engine/core/component.h"

class Figure;
class Timeline;

/// Plays the states of a controller and calls the behaviours on them.
///
/// Requests are carried out in the animators' own part of the frame; the last one wins. Until then they already count
/// as the transition that they are going to be. Switched on again it begins with its first state, but keeps speed and
/// parameters.
class Animator final : public Component {
public:
    static void Describe(Fields& fields);

    std::shared_ptr<const AnimatorController> controller;
    float speed = 1;
    /// Goes on while the game is paused.
    bool unscaledTime = false;

    static constexpr int Hash(std::string_view name) { return AnimatorHash(name); }

    /// Goes over to a state within that share of the running state's length; 0 or less switches at once. A state that
    /// plays already plays on.
    void CrossFade(int stateHash, float normalizedDuration);
    /// The same, beginning at that normalised time, even if the state plays already.
    void CrossFade(int stateHash, float normalizedDuration, float normalizedTime);
    /// Switches at once.
    void Play(int stateHash, float normalizedTime = 0) { CrossFade(stateHash, 0, normalizedTime); }
    /// The behaviours of what plays have their exit now and hear nothing more of it. The picture goes on.
    void EndBehaviours();
    /// For events of templates: ["Panel.PlayState", "Out"].
    void PlayState(const std::string& name) { Play(Hash(name)); }

    bool HasState(int stateHash) const;
    AnimatorStateInfo GetCurrentStateInfo() const;
    /// The state that is being entered; its hash is 0 when there is none.
    AnimatorStateInfo GetNextStateInfo() const;
    bool IsInTransition() const { return _request.state || _next.state; }

    /// Parameters that the controller does not use are ignored.
    void SetFloat(int nameHash, float value) { SetParameter(nameHash, value, false); }
    void SetInteger(int nameHash, int value) { SetParameter(nameHash, float(value), false); }
    void SetBool(int nameHash, bool value) { SetParameter(nameHash, value, false); }
    /// True until a transition has used it.
    void SetTrigger(int nameHash) { SetParameter(nameHash, 1, true); }
    void ResetTrigger(int nameHash) { SetParameter(nameHash, 0, false); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void CopyFrom(const Animator& other, const CloneMap& map);

private:
    /// One play of a state.
    struct Playing {
        const AnimatorState* state = nullptr;
        double time = 0;    // normalised
        unsigned play = 0;  // another number for each
        bool over = false;  // its behaviours have had their exit
    };
    struct Request {
        const AnimatorState* state = nullptr;
        float duration = 0;
        float time = 0;
    };
    struct Parameter {
        float value = 0;
        bool once = false;
    };

    static void PassAll();
    static void ShowFirstPoses();
    void Pass(float delta);
    void ShowPose(float delta);
    void MoveOn(float seconds);
    float SecondsToChange() const;
    const AnimatorTransition* FindDueTransition() const;
    bool Applies(const AnimatorTransition& transition) const;
    void Take(const AnimatorTransition& transition);
    void Begin(const Request& request);
    void EndFade();

    AnimatorStateInfo InfoOf(const Playing& playing) const;
    float SpeedOf(const AnimatorState& state) const;
    float RateOf(const AnimatorState& state) const { return SpeedOf(state) / state.length; }
    void SetParameter(int nameHash, float value, bool once);

    void Enter(const Playing& playing);
    void Update(const Playing& playing);
    void Leave(Playing& playing);
    template <class F>
    void CallOne(const AnimatorState& state, std::size_t index, const char* name, F call);
    template <class F>
    void CallAll(const char* name, F call);

    Ref<Figure> _figure;
    Ref<Timeline> _timeline;
    std::vector<std::unique_ptr<StateBehaviour>> _behaviours;
    std::vector<Parameter> _parameters;
    Playing _current;
    Playing _next;
    Request _request;
    float _fadeLeft = 0;  // seconds at speed 1
    unsigned _plays = 0;
    unsigned _life = 0;     // counts how often it has been switched on and off
    bool _entered = false;  // the first state has been entered
    int _place = -1;        // in the list of running animators
};
