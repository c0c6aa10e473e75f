/*
 * Drives values over time, one TweenState for each running tween. A Tween holds just an id that
 * Find looks up on each call, so a handle to a finished tween does nothing. Tween::Step advances
 * the states by the frame's time, and each passes its eased progress to its set function. Ending a
 * tween only marks it as over; the states are erased at the end of Tween::Step, so callbacks may
 * start, kill or complete tweens meanwhile.
 */
#include "engine/core/tween.h"

#include "engine/core/game_time.h"
#include "engine/core/random.h"
#include "engine/core/scene_object.h"

struct TweenState {
    int id = 0;
    // Once this is gone, the tween ends at the next Tween::Step without a last value and without
    // onDone.
    Ref<Object> target;
    std::function<void(float)> set;
    std::function<void()> onDone;
    float seconds = 0;
    float delay = 0;
    float time = 0;
    eEase ease = eEase::OutQuad;
    float overshoot = 0;
    // Turns left, the current one included; 0 or less goes on without end.
    int loops = 1;
    bool pingPong = false;
    bool goesBack = false;
    bool unscaled = false;
    bool paused = false;
    bool over = false;

    void Show(float t) {
        const float eased = Ease(ease, t, overshoot);
        RunGuarded("tween", [&] { set(goesBack ? 1 - eased : eased); });
    }
    void Finish() {
        // Set before onDone runs, so that the callback finds this tween done and cannot complete
        // it a second time.
        over = true;
        if (onDone) RunGuarded("end of a tween", onDone);
    }
    void Step(float delta) {
        if (paused) return;
        if (delay > 0) {
            delay -= delta;
            if (delay > 0) return;
            // What the frame has beyond the delay counts as running time: a delay of 0.1 and a
            // delta of 0.25 leave 0.15.
            delta = -delay;
        }
        time += delta;
        // With seconds = 0 this is never true, which also avoids the division by zero.
        if (time < seconds) return Show(time / seconds);
        const bool lastTurn = loops > 0 && --loops == 0;
        if (!lastTurn) {
            // The rest goes into the next turn: with seconds = 1, a time of 1.2 goes on at 0.2. A
            // frame longer than several turns still counts as one.
            time = seconds > 0 ? std::fmod(time, seconds) : 0;
            if (pingPong) goesBack = !goesBack;
            return Show(seconds > 0 ? time / seconds : 1);
        }
        Show(1);
        // The set function may have killed the tween during Show; then onDone must not run.
        if (!over) Finish();
    }
};

namespace {

// The pointers keep a state in place while its own callback starts a tween and the vector grows.
std::vector<std::unique_ptr<TweenState>> s_tweens;  // by rising id
int s_lastId = 0;

TweenState* Find(int id) {
    // Binary search works because ids only rise, new tweens go to the end, and erasing keeps the
    // order.
    const auto found = std::lower_bound(s_tweens.begin(), s_tweens.end(), id,
                                        [](const auto& tween, int wanted) { return tween->id < wanted; });
    return found != s_tweens.end() && (*found)->id == id && !(*found)->over ? found->get() : nullptr;
}

/// The start value is read when the tween really begins, after its delay.
template <class T, class Read, class Write>
Tween FromHere(const Ref<SceneObject>& object, float seconds, Read read, Write write) {
    return Tween::Run(object, seconds, [=, from = T(), begun = false](float t) mutable {
        if (!std::exchange(begun, true)) from = read(object->transform);
        write(object->transform, from, t);
    });
}

}  // namespace

// Each curve leads from 0 at t = 0 to 1 at t = 1. With a positive overshoot the Back curves leave
// that range on the way: with 1, InBack gives -0.03125 at t = 0.25, and OutBack mirrors it with
// 1.03125 at t = 0.75.
float Ease(eEase ease, float t, float overshoot) {
    const float left = 1 - t;
    switch (ease) {
        case eEase::Linear:
            return t;
        case eEase::InQuad:
            return t * t;
        case eEase::OutQuad:
            return 1 - left * left;
        case eEase::InOutQuad:
            return t < 0.5f ? 2 * t * t : 1 - 2 * left * left;
        case eEase::OutCubic:
            return 1 - left * left * left;
        case eEase::InBack:
            return t * t * ((overshoot + 1) * t - overshoot);
        case eEase::OutBack:
            return 1 - left * left * ((overshoot + 1) * left - overshoot);
        case eEase::InOutSine:
            return 0.5f - 0.5f * std::cos(t * kPi);
        case eEase::OutBounce: {
            constexpr float n = 7.5625f;
            // Each arc is a parabola with its end, its lowest point in time and its lowest value.
            // At t = 0.5 the second arc applies and gives 0.765625; the value touches 1 where arcs
            // meet.
            for (const auto [end, middle, floor] :
                 {std::array{1 / 2.75f, 0.f, 0.f}, std::array{2 / 2.75f, 1.5f / 2.75f, 0.75f},
                  std::array{2.5f / 2.75f, 2.25f / 2.75f, 0.9375f}})
                if (t < end) return n * (t - middle) * (t - middle) + floor;
            const float u = t - 2.625f / 2.75f;
            return n * u * u + 0.984375f;
        }
    }
    return t;
}

Tween Tween::Run(const Ref<Object>& target, float seconds, std::function<void(float)> set) {
    auto state = std::make_unique<TweenState>();
    state->id = ++s_lastId;
    state->target = target;
    state->seconds = seconds;
    state->set = std::move(set);
    // Nothing is shown yet: the calls chained to the returned handle can still set ease, delay and
    // loops before the first step.
    s_tweens.push_back(std::move(state));
    return Tween(s_lastId);
}

Tween& Tween::SetEase(eEase ease, float overshoot) {
    if (TweenState* state = Find(_id)) {
        state->ease = ease;
        state->overshoot = overshoot;
    }
    return *this;
}

Tween& Tween::Delay(float seconds) {
    if (TweenState* state = Find(_id)) state->delay = seconds;
    return *this;
}

Tween& Tween::Unscaled() {
    if (TweenState* state = Find(_id)) state->unscaled = true;
    return *this;
}

Tween& Tween::OnDone(std::function<void()> action) {
    if (TweenState* state = Find(_id)) state->onDone = std::move(action);
    return *this;
}

Tween& Tween::Loop(int times, bool pingPong) {
    if (TweenState* state = Find(_id)) {
        // With pingPong each direction is a turn of its own, so 2 goes there and back and ends at
        // the start value.
        state->loops = times;
        state->pingPong = pingPong;
    }
    return *this;
}

bool Tween::IsDone() const {
    return !Find(_id);
}

void Tween::Pause(bool paused) {
    if (TweenState* state = Find(_id)) state->paused = paused;
}

void Tween::Kill() {
    // The value stays where it is, and onDone does not run.
    if (TweenState* state = Find(_id)) state->over = true;
}

void Tween::Complete() {
    if (TweenState* state = Find(_id)) {
        // Jumps to the end of the current direction; turns still to come are dropped.
        state->Show(1);
        if (!state->over) state->Finish();
    }
}

void Tween::KillAllOf(const Ref<Object>& target) {
    for (auto& state : s_tweens)
        if (state->target == target) state->over = true;
}

void Tween::CompleteAllOf(const Ref<Object>& target) {
    // The count is taken beforehand, so tweens that an onDone starts for the same target are left
    // running.
    for (std::size_t i = 0, count = s_tweens.size(); i < count; ++i)
        if (s_tweens[i]->target == target) Tween(s_tweens[i]->id).Complete();
}

void Tween::Step() {
    // Tweens started by callbacks in this pass lie beyond count and take their first step in the
    // next one.
    for (std::size_t i = 0, count = s_tweens.size(); i < count; ++i) {
        TweenState& state = *s_tweens[i];
        if (!state.target) state.over = true;
        if (!state.over) state.Step(state.unscaled ? Time::unscaledDelta() : Time::delta());
    }
    std::erase_if(s_tweens, [](const auto& state) { return state->over; });
}

void Tween::EndScene() {
    for (auto& state : s_tweens)
        if (!state->target) state->over = true;
}

Tween Tween::Move(const Ref<SceneObject>& object, const Vec3& position, float seconds) {
    // The goal is in the world and is set anew at each step, so a moving parent does not carry the
    // object off its way.
    return FromHere<Vec3>(
        object, seconds, [](Transform& at) { return at.position(); },
        [=](Transform& at, const Vec3& from, float t) { at.SetPosition(from + (position - from) * t); });
}

Tween Tween::MoveLocal(const Ref<SceneObject>& object, const Vec3& position, float seconds) {
    return FromHere<Vec3>(
        object, seconds, [](Transform& at) { return at.localPosition(); },
        [=](Transform& at, const Vec3& from, float t) { at.SetLocalPosition(from + (position - from) * t); });
}

Tween Tween::Scale(const Ref<SceneObject>& object, const Vec3& scale, float seconds) {
    return FromHere<Vec3>(
        object, seconds, [](Transform& at) { return at.localScale(); },
        [=](Transform& at, const Vec3& from, float t) { at.SetLocalScale(from + (scale - from) * t); });
}

Tween Tween::Rotate(const Ref<SceneObject>& object, const Quat& rotation, float seconds) {
    return FromHere<Quat>(
        object, seconds, [](Transform& at) { return at.rotation(); },
        [=](Transform& at, const Quat& from, float t) { at.SetRotation(glm::slerp(from, rotation, t)); });
}

Tween Tween::JumpLocal(const Ref<SceneObject>& object, const Vec3& position, float height, float seconds) {
    return FromHere<Vec3>(
               object, seconds, [](Transform& at) { return at.localPosition(); },
               [=](Transform& at, const Vec3& from, float t) {
                   // The arc adds nothing at both ends, 0.75 of height at t = 0.25 and all of it
                   // at t = 0.5. Linear easing puts that top at half the time; the default ease
                   // would reach it earlier.
                   at.SetLocalPosition(from + (position - from) * t + kUp * (height * 4 * t * (1 - t)));
               })
        .SetEase(eEase::Linear);
}

Tween Tween::Shake(const Ref<SceneObject>& object, float strength, float seconds) {
    return FromHere<Vec3>(
               object, seconds, [](Transform& at) { return at.localPosition(); },
               [=](Transform& at, const Vec3& from, float t) {
                   // Each step starts from the same resting place, so offsets never add up. Their
                   // size shrinks with 1 - t, and at t = 1 the object is back at from.
                   at.SetLocalPosition(from + Random::looks().OnSphere() * (strength * (1 - t)));
               })
        .SetEase(eEase::Linear);
}
