/*
 * Runs content work from one queue that the main loop steps once a frame. The constructor wraps a
 * step function in a shared state and queues it. `StepAll` calls the step until it answers true,
 * then runs the actions added by `Then` and lets go of the state. `Release` marks the shared
 * state, so all copies of the work end with it.
 */
#include "engine/content/content_work.h"

#include <deque>

#include "engine/core/event.h"
#include "engine/core/main_loop.h"

namespace {

// Never destroyed: at the program's end the objects that a result refers to may be gone already.
auto& s_running = *new std::deque<std::shared_ptr<ContentWork::State>>;

void Begin(const std::shared_ptr<ContentWork::State>& state) {
    static const bool s_hooked = [] {
        MainLoop::Add(eFrameWork::Deliver, &ContentWork::StepAll);
        return true;
    }();
    (void)s_hooked;
    s_running.push_back(state);
}

/// Answers whether it is over.
bool Step(ContentWork::State& state) {
    if (state.released) return true;
    if (!state.done) {
        state.done = state.step(state);
        if (!state.done) return false;
        // Frees what the step has captured, such as the download that a load waited for.
        state.step = nullptr;
    }
    for (std::size_t i = 0; i < state.then.size() && !state.released; ++i) {
        const auto action = state.then[i];  // it may add another
        RunGuarded("after loading", action);
    }
    state.then.clear();
    return true;
}

}  // namespace

ContentWork::ContentWork(std::function<bool(State&)> step) : _state(std::make_shared<State>()) {
    _state->step = std::move(step);
    Begin(_state);
}

const std::string& ContentWork::error() const {
    static const std::string s_released = "it was released or never begun";
    return IsValid() ? _state->error : s_released;
}

void ContentWork::Then(std::function<void()> action) {
    if (!IsValid()) return;
    // Finished work without actions has left the queue and must enter it again. With actions it is
    // still queued, and a second entry would be one too many.
    if (_state->done && _state->then.empty()) Begin(_state);
    _state->then.push_back(std::move(action));
}

void ContentWork::Release() {
    if (!_state) return;
    _state->released = true;
    _state->step = nullptr;
    _state->asset = nullptr;
    _state->then.clear();
}

void ContentWork::StepAll() {
    // The count is taken beforehand, so work that is begun during this pass waits for the next
    // frame.
    for (std::size_t count = s_running.size(); count > 0; --count) {
        const auto state = std::move(s_running.front());
        s_running.pop_front();
        if (!Step(*state)) s_running.push_back(state);
    }
}
