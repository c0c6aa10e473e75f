/*
 * Drives coroutines frame by frame. Each co_await stores in the promise what to wait for;
 * Scheduler::Step walks the running ones, and Routine::Step resumes those whose wait is over.
 * Stopping only sets a flag: the entry and its coroutine go at the end of the walk.
 */
#include "engine/core/routine.h"

#include "engine/core/game_time.h"
#include "engine/core/log.h"

namespace {

struct Running {
    int id = 0;
    Routine routine;
    Ref<Component> owner;
    // Tells a routine whose owner is gone from one that never had an owner, since the Ref reads
    // none in both cases.
    bool owned = false;
    bool stopped = false;

    bool IsOver() const { return stopped || routine.IsDone() || (owned && !owner); }
};

// Find searches by halves, so the order must hold. The entries are held by pointer because a
// routine may start another one, and the list may move while the first still runs.
std::vector<std::unique_ptr<Running>> s_running;  // by rising id
int s_lastId = 0;

Running* Find(int id) {
    const auto found = std::lower_bound(s_running.begin(), s_running.end(), id,
                                        [](const auto& running, int wanted) { return running->id < wanted; });
    return found != s_running.end() && (*found)->id == id ? found->get() : nullptr;
}

Routine::Wait Deadline(double at, bool (*ready)(void*)) {
    Routine::Wait wait;
    wait.ready = ready;
    std::memcpy(wait.state, &at, sizeof at);
    return wait;
}

// A wait that ends between two frames ends with the nearer one.
constexpr double kTolerance = 1e-4;

}  // namespace

void Routine::promise_type::unhandled_exception() {
    try {
        throw;
    } catch (const std::exception& exception) {
        Log::Error("a routine ended: {}", exception.what());
    }
}

void Routine::promise_type::Begin(bool (*ready)(void*)) {
    wait.ready = ready;
    // Clears what an earlier EndOfFrame has left.
    wait.endOfFrame = false;
    wait.frame = Time::frame();
}

Routine::Awaiter Routine::promise_type::await_transform(NextFrame) {
    Begin(nullptr);
    return {};
}

Routine::Awaiter Routine::promise_type::await_transform(EndOfFrame) {
    Begin(nullptr);
    wait.endOfFrame = true;
    return {};
}

Routine::Awaiter Routine::promise_type::await_transform(Seconds seconds) {
    // At time 10, a wait of 0.2 seconds gets the deadline 10.1999. Even a wait of 0 lasts into a
    // later frame, because of the frame number set below.
    wait = Deadline(Time::now() + seconds.seconds - kTolerance,
                    [](void* at) { return Time::now() >= *static_cast<double*>(at); });
    wait.frame = Time::frame();
    return {};
}

Routine::Awaiter Routine::promise_type::await_transform(RealSeconds seconds) {
    wait = Deadline(Time::unscaledNow() + seconds.seconds - kTolerance,
                    [](void* at) { return Time::unscaledNow() >= *static_cast<double*>(at); });
    wait.frame = Time::frame();
    return {};
}

Routine::Awaiter Routine::promise_type::await_transform(Routine& running) {
    // Only the address is kept: the inner routine has to stay in its place until it is done.
    inner = &running;
    Begin(nullptr);
    return {};
}

void Routine::Step(bool endOfFrame) {
    if (IsDone()) return;
    promise_type& promise = _handle.promise();
    if (promise.inner) {
        promise.inner->Step(endOfFrame);
        if (!promise.inner->IsDone()) return;
        promise.inner = nullptr;
    } else {
        Wait& wait = promise.wait;
        if (wait.endOfFrame != endOfFrame) return;
        // A wait for the end of the frame may be over in the frame it began in, any other may not.
        if (!endOfFrame && wait.frame == Time::frame()) return;
        if (promise.operation && !promise.operation()) return;
        if (wait.ready && !wait.ready(wait.state)) return;
        // Cleared before resuming, because the code that goes on may store its next operation
        // here.
        promise.operation = nullptr;
    }
    _handle.resume();
}

bool RoutineHandle::IsDone() const {
    const Running* running = Find(_id);
    return !running || running->IsOver();
}

void RoutineHandle::Stop() {
    // Only a flag, since the routine may be stopping itself and its coroutine must not be
    // destroyed while it runs.
    if (Running* running = Find(_id)) running->stopped = true;
}

RoutineHandle Scheduler::Run(Routine routine) {
    if (routine.IsDone()) return {};
    auto running = std::make_unique<Running>();
    running->id = ++s_lastId;
    running->routine = std::move(routine);
    s_running.push_back(std::move(running));
    return RoutineHandle(s_lastId);
}

RoutineHandle Scheduler::Run(Routine routine, Ref<Component> owner) {
    // The routine has already run up to its first wait; without an active owner the rest of it is
    // dropped.
    if (!owner || !owner->activeAndEnabled()) return {};
    const RoutineHandle handle = Run(std::move(routine));
    if (!handle.IsDone()) {
        s_running.back()->owner = owner;
        s_running.back()->owned = true;
    }
    return handle;
}

namespace {

// The action is a parameter, so it lives in the coroutine until its time comes.
Routine WaitAndRun(Action action, float seconds) {
    co_await Seconds(seconds);
    action();
}

}  // namespace

RoutineHandle Scheduler::After(float seconds, Action action) {
    return Run(WaitAndRun(std::move(action), seconds));
}

void Scheduler::Step(bool endOfFrame) {
    // By index, since a step may append routines; these are reached in the same walk.
    for (std::size_t i = 0; i < s_running.size(); ++i) {
        Running& running = *s_running[i];
        if (!running.IsOver()) running.routine.Step(endOfFrame);
    }
    std::erase_if(s_running, [](const auto& running) { return running->IsOver(); });
}

// Finds an owner only while references to it still work. After that IsOver ends its routines.
void Scheduler::StopAllOf(const Component& owner) {
    for (auto& running : s_running)
        if (running->owned && running->owner == &owner) running->stopped = true;
}

void Scheduler::StopUnowned() {
    for (auto& running : s_running)
        if (!running->owned) running->stopped = true;
}
