#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <stdexcept>
#include <string_view>

class Object;

/// Thrown by using what is gone. The engine catches it around every call into a component, a callback or a routine,
/// logs who it was and goes on.
struct Missing : std::runtime_error {
    using runtime_error::runtime_error;
};

[[noreturn]] void ThrowMissing();
/// Says that there is no such component here.
[[noreturn]] void ThrowMissing(std::string_view className);

/// Where a Ref looks up whether its object still lives.
struct ObjectSlot {
    Object* object = nullptr;
    std::uint32_t generation = 0;
};
extern ObjectSlot* g_objectSlots;

/// The way to remember an object or component for longer than one call: reads as none from its Destroy on.
/// Two numbers, cheap to copy; T may be only declared.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) {
        if (object) Take(*object);
    }
    Ref(T& object) { Take(object); }
    template <class U>
    requires std::convertible_to<U*, T*> Ref(const Ref<U>& other)
        : _slot(other.slot()), _generation(other.generation()) {}

    explicit operator bool() const {
        const ObjectSlot& entry = g_objectSlots[_slot];
        return entry.generation == _generation && entry.object;
    }
    /// Null when there is none.
    T* Get() const {
        const ObjectSlot& entry = g_objectSlots[_slot];
        return entry.generation == _generation ? static_cast<T*>(entry.object) : nullptr;
    }
    T* operator->() const {
        if (T* object = Get()) return object;
        ThrowMissing();
    }
    T& operator*() const { return *operator->(); }

    template <class U>
    bool operator==(const Ref<U>& other) const {
        return (_slot == other.slot() && _generation == other.generation()) || (!*this && !other);
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !*this; }

    std::uint32_t slot() const { return _slot; }
    std::uint32_t generation() const { return _generation; }

private:
    void Take(const T& object) {
        _slot = object.slot();
        _generation = g_objectSlots[_slot].generation;
    }

    std::uint32_t _slot = 0;
    std::uint32_t _generation = 0;
};

template <class T>
Ref(T*) -> Ref<T>;
template <class T>
Ref(T&) -> Ref<T>;

template <class T>
struct std::hash<Ref<T>> {
    std::size_t operator()(const Ref<T>& ref) const noexcept {
        return std::hash<std::uint64_t>()(std::uint64_t(ref.generation()) << 32 | ref.slot());
    }
};
