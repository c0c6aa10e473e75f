#pragma once
#include "data/names.h"
#include "engine/core/component_type.h"

// What describes a component class to the engine. Only for the sources that register classes, and for those that have
// a component class of their own: everywhere else it would be compiled again.

namespace detail {

template <class M>
constexpr bool kInherited = std::is_same_v<M, void (Component::*)()>;

template <class T>
constexpr ComponentType MakeType() {
    ComponentType type;
    type.name = ClassName<T>();
    type.create = []() -> Component* { return new T; };
    type.has[int(eTick::PhysicsStep)] = !kInherited<decltype(&T::OnPhysicsStep)>;
    type.has[int(eTick::Update)] = !kInherited<decltype(&T::OnUpdate)>;
    type.has[int(eTick::LateUpdate)] = !kInherited<decltype(&T::OnLateUpdate)>;
    type.fields = &Fields::None;
    if constexpr (Described<T>) type.fields = &FieldsOf<T>;
    if constexpr (requires(T * t) { T::SetInstance(t); })
        type.claimInstance = [](Component& component) { T::SetInstance(static_cast<T*>(&component)); };
    // For what a clone needs beyond the described fields, such as a part that code has set up.
    if constexpr (requires(T & t, const CloneMap& map) { t.CopyFrom(t, map); })
        type.copyMore = [](Component& to, const Component& from, const CloneMap& map) {
            static_cast<T&>(to).CopyFrom(static_cast<const T&>(from), map);
        };
    return type;
}

}  // namespace detail

template <class T>
constinit ComponentType Registered<T>::type = detail::MakeType<T>();
