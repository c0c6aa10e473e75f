#pragma once
#include <functional>
#include <string>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/core/ref.h"

/// A larger thing that an event passes along, such as a pointer event; valid during the call.
struct EventPayload {
    const std::type_info* type = nullptr;
    const void* data = nullptr;
};

/// One value that an event passes or that a template writes behind a handler's name.
using EventValue = std::variant<std::monostate, bool, int, float, std::string, EventPayload>;

struct Handler;

/// One handler that a template has bound to an event.
struct EventBinding {
    Ref<Object> target;
    const Handler* handler = nullptr;
    std::vector<EventValue> arguments;  // those of the template come first, then the event's own
};

struct EventBindings {
    EventBindings();
    EventBindings(const EventBindings&);
    EventBindings& operator=(const EventBindings&);
    ~EventBindings();

    std::vector<EventBinding> list;

    bool empty() const { return list.empty(); }
    void Call(const EventValue* values, std::size_t count) const;
};

/// Runs a call into game code. What it throws is logged with the name, and the caller goes on.
void RunGuarded(const char* what, const std::function<void()>& call);

/// Something that happened, for whoever wants to know: handlers bound in templates, and functions added by code.
/// A function that belongs to a component is added as `Bind([this] { ... })`.
template <class... Args>
class Event {
public:
    EventBindings bindings;

    void Add(std::function<void(Args...)> listener) { _listeners.push_back(std::move(listener)); }
    void Clear() { _listeners.clear(); }
    bool empty() const { return bindings.empty() && _listeners.empty(); }

    void operator()(const Args&... args) const {
        if (!bindings.empty()) {
            const EventValue values[] = {ToValue(args)..., EventValue()};
            const EventBindings current = bindings;  // a handler may replace them
            current.Call(values, sizeof...(Args));
        }
        for (std::size_t i = 0; i < _listeners.size(); ++i) {
            const auto listener = _listeners[i];  // a listener may add more
            RunGuarded("event", [&] { listener(args...); });
        }
    }

private:
    template <class T>
    static EventValue ToValue(const T& value) {
        if constexpr (std::is_constructible_v<EventValue, T> && !std::is_pointer_v<T>)
            return EventValue(value);
        else
            return EventPayload{&typeid(T), &value};
    }

    std::vector<std::function<void(Args...)>> _listeners;
};
