/*
 * Steps the running animators through the states of their controllers. PassAll walks the shared
 * list s_running and calls Pass, which moves the time on, poses the figure, calls the behaviours
 * of the current and the next state, follows transitions and at last carries out the request that
 * CrossFade left behind. OnEnabled enters an animator into the list and OnDisabled takes it out.
 * Behaviours may call back into the animator, even switch it off in the middle of a step, so Pass
 * and Begin compare _life with its earlier value before they go on.
 */
#include "engine/animation/animator.h"

#include "engine/animation/figure.h"
#include "engine/animation/timeline.h"
#include "engine/content/assets.h"
#include "engine/core/game_time.h"
#include "engine/core/log.h"
#include "engine/core/main_loop.h"

namespace {

constexpr int kMostRounds = 8;  // of states that lead to the next one at once
// Room for rounding: a piece of time that should end exactly at a transition may stop a hair short
// of it.
constexpr float kAlmost = 1e-5f;

std::vector<Animator*> s_running;  // those switched off leave a gap until the end of the pass

}  // namespace

// _behaviours holds the copies for all states in one row, so firstBehaviour has to be the state's
// offset in it. A standard exception ends up in the log, and the calls after it still happen.
template <class F>
void Animator::CallOne(const AnimatorState& state, std::size_t index, const char* name, F call) {
    try {
        call(*_behaviours[std::size_t(state.firstBehaviour) + index]);
    } catch (const std::exception& exception) {
        Log::Error("{} of {} in the state \"{}\" on \"{}\": {}", name, state.behaviours[index].type->name, state.name,
                   object().name, exception.what());
    }
}

template <class F>
void Animator::CallAll(const char* name, F call) {
    for (const AnimatorState& state : controller->states)
        for (std::size_t i = 0; i < state.behaviours.size(); ++i) CallOne(state, i, name, call);
}

void Animator::PassAll() {
    const std::size_t count = s_running.size();  // who comes later is entered in the next frame
    // Goes by index, since behaviours may switch on further animators and the list may then move
    // in memory. Places stay valid until the gaps are closed below.
    for (std::size_t i = 0; i < count; ++i) {
        Animator* animator = s_running[i];
        if (!animator || (!animator->unscaledTime && Time::scale() == 0)) continue;
        animator->Pass(animator->unscaledTime ? Time::unscaledDelta() : Time::delta());
    }
    std::size_t kept = 0;
    for (Animator* animator : s_running) {
        if (!animator) continue;
        animator->_place = int(kept);
        s_running[kept++] = animator;
    }
    s_running.resize(kept);
}

// An animator switched on after the pass is entered only in a later one; until then its figure
// stands in the first state's pose, with no state behaviour called.
void Animator::ShowFirstPoses() {
    for (Animator* animator : s_running)
        if (animator && !animator->_entered) animator->ShowPose(0);
}

void Animator::Describe(Fields& fields) {
    fields.AddOptional<&Animator::controller>();
    fields.Add<&Animator::speed, &Animator::unscaledTime, &Animator::PlayState>();
}

void Animator::OnCreated() {
    [[maybe_unused]] static const bool s_joined = [] {
        MainLoop::Add(eFrameWork::Animate, &Animator::PassAll);
        MainLoop::Add(eFrameWork::FirstPose, &Animator::ShowFirstPoses);
        return true;
    }();
    _timeline = Get<Timeline>();
    if (!controller && _timeline) controller = _timeline->MakeController();
    if (!controller) return;
    _figure = Get<Figure>();
    if (_figure) _figure->Bind(*controller);
    for (const AnimatorState& state : controller->states)
        for (const StateBehaviourRecipe& recipe : state.behaviours) _behaviours.push_back(recipe.Copy());
    // Values from CopyFrom or from an early SetParameter are kept; only the missing ones get their
    // defaults.
    for (std::size_t i = _parameters.size(); i < controller->parameters.size(); ++i)
        _parameters.push_back({controller->parameters[i].value});
}

void Animator::OnEnabled() {
    ++_life;
    if (!controller || controller->states.empty()) return;
    _current = {.state = &controller->states.front(), .play = ++_plays};
    _next = {};
    _request = {};
    _entered = false;
    _place = int(s_running.size());
    // Listed before the behaviours are called, so that a CrossFade made in their OnEnabled counts;
    // without a place it would be ignored.
    s_running.push_back(this);
    CallAll("OnEnabled", [this](StateBehaviour& behaviour) { behaviour.OnEnabled(*this); });
}

void Animator::OnDisabled() {
    const unsigned life = ++_life;
    if (_place < 0) return;
    // Only leaves a gap, because PassAll may be walking the list right now.
    s_running[std::size_t(_place)] = nullptr;
    _place = -1;
    _request = {};
    if (_entered) {
        Leave(_current);
        Leave(_next);
    }
    CallAll("OnDisabled", [this](StateBehaviour& behaviour) { behaviour.OnDisabled(*this); });
    // A behaviour may have switched the animator on again, and then these already belong to the
    // new life.
    if (life == _life) _current = _next = {};
}

void Animator::CopyFrom(const Animator& other, const CloneMap&) {
    _parameters = other._parameters;
}

void Animator::CrossFade(int stateHash, float normalizedDuration) {
    if (_place < 0) return;
    const AnimatorState* state = controller->Find(stateHash);
    // Asking for the state that it is already in or going to takes back a waiting request. An
    // unknown state leaves that request as it is.
    if (state == (_next.state ? _next.state : _current.state))
        _request = {};
    else if (state)
        _request = {state, normalizedDuration, 0};
}

void Animator::CrossFade(int stateHash, float normalizedDuration, float normalizedTime) {
    if (_place < 0) return;
    if (const AnimatorState* state = controller->Find(stateHash))
        _request = {state, normalizedDuration, normalizedTime};
}

void Animator::EndBehaviours() {
    if (_place < 0) return;
    // Not entered yet means that no exit is owed; with the mark set, Leave does nothing and Enter
    // later calls no behaviour.
    if (!_entered) _current.over = true;
    Leave(_current);
    Leave(_next);
}

bool Animator::HasState(int stateHash) const {
    return controller && controller->Find(stateHash);
}

float Animator::SpeedOf(const AnimatorState& state) const {
    float speed = state.speed;
    if (state.speedParameterIndex >= 0) speed *= _parameters[std::size_t(state.speedParameterIndex)].value;
    // Keeps the speed above zero, as lengths of time are divided by the rate that comes from it.
    return std::max(speed, 0.001f);
}

AnimatorStateInfo Animator::InfoOf(const Playing& playing) const {
    if (!playing.state) return {};
    const AnimatorState& state = *playing.state;
    return {state.hash, float(playing.time), 1 / RateOf(state), state.loop, &state};
}

AnimatorStateInfo Animator::GetCurrentStateInfo() const {
    return InfoOf(_current);
}

AnimatorStateInfo Animator::GetNextStateInfo() const {
    return InfoOf(_request.state ? Playing{_request.state, _request.time} : _next);
}

void Animator::SetParameter(int nameHash, float value, bool once) {
    if (!controller) return;
    const int index = controller->FindParameter(nameHash);
    if (index < 0) return;
    for (std::size_t i = _parameters.size(); i < controller->parameters.size(); ++i)  // before OnCreated
        _parameters.push_back({controller->parameters[i].value});
    _parameters[std::size_t(index)] = {value, once};
}

// A frame in which a state ends is taken in pieces, so that what lies in the last moments of a play happens at any
// frame rate, and nothing after them. Requests come last: they were made at the end of the time that passes here.
void Animator::Pass(float delta) {
    const unsigned life = _life;
    // Set aside, so that a request made by a behaviour during this pass is told apart and wins
    // over it.
    Request asked = std::exchange(_request, {});
    if (!_entered) {
        _entered = true;
        ShowPose(0);
        Enter(_current);
        if (life != _life) return;
    } else {
        float left = delta * std::max(speed, 0.f);
        for (int changes = 0;; ++changes) {
            // With 0.1 s to pass and 0.04 s of a fade left, the pieces are 0.04 and 0.06 if
            // nothing else falls due. After kMostRounds changes the rest goes in one piece, so the
            // loop ends.
            const float part = changes < kMostRounds ? std::min(left, SecondsToChange()) : left;
            MoveOn(part);
            left -= part;
            if (left <= 0) ShowPose(delta);
            Update(_current);
            if (life == _life) Update(_next);
            if (life == _life && _next.state && _fadeLeft <= 0) EndFade();
            if (life != _life) return;
            if (const AnimatorTransition* due = FindDueTransition()) Take(*due);
            if (life != _life) return;
            if (left <= 0) break;
        }
    }
    if (!_request.state) _request = asked;
    // Entering a state may ask for another one at once; what is left after kMostRounds waits for
    // the next pass.
    for (int round = 0; round < kMostRounds && _request.state; ++round) {
        Begin(std::exchange(_request, {}));
        if (life != _life) return;
    }
}

void Animator::ShowPose(float delta) {
    Figure* figure = _figure.Get();
    if (!figure) return;
    const Playing& shown = _next.state ? _next : _current;
    const AnimatorState& state = *shown.state;
    figure->Pose({state.shownClip, state.shownOtherClip, float(shown.time), SpeedOf(state), shown.play}, delta, speed);
}

void Animator::MoveOn(float seconds) {
    _current.time += double(seconds) * RateOf(*_current.state);
    if (!_next.state) return;
    _next.time += double(seconds) * RateOf(*_next.state);
    _fadeLeft -= seconds;
}

float Animator::SecondsToChange() const {
    if (_next.state) return std::max(_fadeLeft, 0.f);
    float seconds = std::numeric_limits<float>::max();
    // At time 0.5, with after at 1 and a rate of 2 per second, this gives 0.25 s.
    for (const AnimatorTransition& transition : controller->transitions)
        if (transition.after > _current.time && Applies(transition))
            seconds = std::min(seconds, float(transition.after - _current.time) / RateOf(*_current.state));
    return seconds;
}

bool Animator::Applies(const AnimatorTransition& transition) const {
    // A fromHash of 0 stands for whatever state plays, except the target itself, which could
    // otherwise start over again and again.
    if (transition.fromHash ? transition.fromHash != _current.state->hash : transition.toHash == _current.state->hash)
        return false;
    return std::all_of(transition.when.begin(), transition.when.end(), [this](const AnimatorCondition& condition) {
        return condition.Holds(_parameters[std::size_t(condition.parameterIndex)].value);
    });
}

const AnimatorTransition* Animator::FindDueTransition() const {
    if (_next.state) return nullptr;
    for (const AnimatorTransition& transition : controller->transitions)
        if (_current.time >= transition.after - kAlmost && Applies(transition)) return &transition;
    return nullptr;
}

void Animator::Take(const AnimatorTransition& transition) {
    for (const AnimatorCondition& condition : transition.when) {
        Parameter& parameter = _parameters[std::size_t(condition.parameterIndex)];
        // Triggers are used up before Begin, so that one set by a behaviour in there survives.
        if (parameter.once) parameter = {};
    }
    Begin({controller->Find(transition.toHash), transition.fade, transition.offset});
}

void Animator::Begin(const Request& request) {
    const unsigned life = _life;
    if (_next.state) {  // the new request breaks off a running transition
        if (_current.over)
            _current = _next;  // which led from a state to itself
        else
            Leave(_next);
        _next = {};
    }
    const bool atOnce = request.duration <= 0;
    // Both plays of a state share the same behaviour objects, so a state that leads to itself has
    // its exit before it is entered again. In other fades the exit waits for EndFade.
    if (life == _life && (atOnce || request.state == _current.state)) Leave(_current);
    if (life != _life) return;
    // The duration is a share of the running state: 0.25 at a rate of 0.5 per second lasts 0.5 s.
    _fadeLeft = request.duration / RateOf(*_current.state);
    Playing& entered = atOnce ? _current : _next;
    entered = {.state = request.state, .time = request.time, .play = ++_plays};
    Enter(entered);
}

void Animator::EndFade() {
    const unsigned life = _life;
    Leave(_current);
    if (life != _life) return;
    _current = _next;
    _next = {};
}

// Every behaviour gets its exit, even when one of them switches the animator off: open things are closed there.
void Animator::Leave(Playing& playing) {
    if (!playing.state || std::exchange(playing.over, true)) return;
    const AnimatorState& state = *playing.state;
    // Taken before the calls, since an exit that switches the animator off may clear playing.
    const AnimatorStateInfo info = InfoOf(playing);
    for (std::size_t i = 0; i < state.behaviours.size(); ++i)
        CallOne(state, i, "OnStateExit", [&](StateBehaviour& behaviour) { behaviour.OnStateExit(*this, info); });
}

void Animator::Enter(const Playing& playing) {
    const AnimatorState& state = *playing.state;
    const unsigned life = _life;
    if (_timeline) _timeline->Show(state, float(playing.time), true);
    const AnimatorStateInfo info = InfoOf(playing);
    // Here playing refers to the member itself, so an EndBehaviours called by one behaviour is
    // seen at once and spares the rest.
    for (std::size_t i = 0; i < state.behaviours.size() && life == _life && !playing.over; ++i)
        CallOne(state, i, "OnStateEnter", [&](StateBehaviour& behaviour) { behaviour.OnStateEnter(*this, info); });
}

void Animator::Update(const Playing& playing) {
    if (!playing.state || playing.over) return;
    const AnimatorState& state = *playing.state;
    const unsigned life = _life;
    if (_timeline) _timeline->Show(state, float(playing.time), false);
    if (state.behaviours.empty()) return;
    const AnimatorStateInfo info = InfoOf(playing);
    for (std::size_t i = 0; i < state.behaviours.size() && life == _life && !playing.over; ++i)
        CallOne(state, i, "OnStateUpdate", [&](StateBehaviour& behaviour) { behaviour.OnStateUpdate(*this, info); });
}
