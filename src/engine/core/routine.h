#pragma once
#include <concepts>
#include <coroutine>
#include <cstring>
#include <functional>
#include <type_traits>

#include "engine/core/component.h"

/// A callback without arguments.
using Action = std::function<void()>;

// What a routine can wait for. Waits return nothing; what came out of a load is asked from its handle.
struct NextFrame {};
struct EndOfFrame {};
/// Scaled time: stands still while the game is paused.
struct Seconds {
    explicit Seconds(float seconds) : seconds(seconds) {}
    float seconds;
};
struct RealSeconds {
    explicit RealSeconds(float seconds) : seconds(seconds) {}
    float seconds;
};
/// Asked once a frame. The condition may hold only Refs and numbers, since our compiler frees anything else twice.
template <class F>
struct Until {
    explicit Until(F condition) : condition(condition) {}
    F condition;
    static_assert(std::is_trivially_copyable_v<F>, "capture only Refs and numbers here");
    static_assert(sizeof(F) <= 48, "too much to remember: capture a Ref to it");
};

/// Loads and other operations that are done some time: they can be waited for as they are.
template <class T>
concept Waitable = requires(const T& operation) {
    { operation.IsDone() } -> std::convertible_to<bool>;
};

/// Behaviour over time, written as one function:
///
///     Routine GatePillar::Open(Ref<GatePillar> self) {  // by value: a reference may outlive its object
///         co_await Seconds(0.2f);
///         if (!self) co_return;
///         …
///
/// It runs at once up to its first wait; `Component::Run` or `Scheduler::Run` take it from there.
class Routine {
public:
    struct promise_type;
    using Handle = std::coroutine_handle<promise_type>;

    struct Wait {
        bool (*ready)(void* state) = nullptr;
        alignas(8) std::byte state[48];
        bool endOfFrame = false;
        int frame = 0;  // a wait begun in this frame is over in a later one
    };

    struct Awaiter {
        bool await_ready() const noexcept { return false; }
        void await_suspend(Handle) const noexcept {}
        void await_resume() const noexcept {}
    };

    struct promise_type {
        Wait wait;
        std::function<bool()> operation;
        Routine* inner = nullptr;

        promise_type() = default;
        template <class First, class... Rest>
        promise_type(First&, Rest&...) {
            using F = std::remove_cvref_t<First>;
            static_assert(
                !requires { &F::operator(); } || std::is_empty_v<F> || std::same_as<F, Action>,
                "a lambda with captures cannot be a routine: its captures die at the first wait");
        }
        Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
        std::suspend_never initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception();

        Awaiter await_transform(NextFrame);
        Awaiter await_transform(EndOfFrame);
        Awaiter await_transform(Seconds seconds);
        Awaiter await_transform(RealSeconds seconds);
        template <class F>
        Awaiter await_transform(Until<F> until) {
            Begin([](void* state) { return bool((*static_cast<F*>(state))()); });
            std::memcpy(wait.state, &until.condition, sizeof(F));
            return {};
        }
        template <Waitable T>
        Awaiter await_transform(T& running) {
            operation = [copy = running] { return copy.IsDone(); };
            Begin(nullptr);
            return {};
        }
        /// A routine kept in a variable; it runs on as part of this one.
        Awaiter await_transform(Routine& inner);

    private:
        void Begin(bool (*ready)(void*));
    };

    Routine() = default;
    explicit Routine(Handle handle) : _handle(handle) {}
    Routine(Routine&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(_handle, other._handle);
        return *this;
    }
    ~Routine() {
        if (_handle) _handle.destroy();
    }

    bool IsDone() const { return !_handle || _handle.done(); }
    /// Goes on if what it waits for has come.
    void Step(bool endOfFrame);

private:
    Handle _handle;
};

/// A running routine, to stop it or to ask whether it still runs.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(int id) : _id(id) {}
    bool IsDone() const;
    void Stop();

private:
    int _id = 0;
};

/// Runs routines frame by frame.
class Scheduler {
public:
    /// Belongs to nobody: goes on while its starter is switched off, ends with the scene, and looks at its Refs after
    /// every wait.
    static RoutineHandle Run(Routine routine);
    /// Runs the action after some seconds of scaled time, unless the scene has ended.
    static RoutineHandle After(float seconds, Action action);

private:
    friend class Component;
    friend class MainLoop;
    friend class RoutineHandle;
    friend class Scene;
    static RoutineHandle Run(Routine routine, Ref<Component> owner);
    static void Step(bool endOfFrame);
    static void StopAllOf(const Component& owner);
    static void StopUnowned();
};
