#pragma once
#include <string>
#include <typeinfo>
#include <unordered_map>

#include "engine/core/component.h"
#include "engine/core/fields.h"

/// The three callbacks that come again and again.
enum class eTick { PhysicsStep, Update, LateUpdate };

/// Late updates of this order and above see bodies where they are drawn: the camera, what hangs on its picture, trails.
constexpr int kPictureOrder = 30;

/// What the engine knows of a component class.
struct ComponentType {
    std::string name;
    Component* (*create)() = nullptr;
    const Fields* fields = nullptr;
    void (*claimInstance)(Component&) = nullptr;  // for classes of which there is one
    void (*copyMore)(Component& to, const Component& from, const CloneMap& map) = nullptr;
    bool has[3] = {};
    int order[3] = {};

    /// Within one callback lower orders come first; the same order keeps the order of activation.
    ComponentType& StepOrder(int value) { return order[int(eTick::PhysicsStep)] = value, *this; }
    ComponentType& UpdateOrder(int value) { return order[int(eTick::Update)] = value, *this; }
    ComponentType& LateOrder(int value) { return order[int(eTick::LateUpdate)] = value, *this; }
};

namespace detail {

template <class M>
constexpr bool kInherited = std::is_same_v<M, void (Component::*)()>;

template <class T>
ComponentType MakeType() {
    ComponentType type;
    type.name = typeid(T).name();
    type.create = []() -> Component* { return new T; };
    type.has[int(eTick::PhysicsStep)] = !kInherited<decltype(&T::OnPhysicsStep)>;
    type.has[int(eTick::Update)] = !kInherited<decltype(&T::OnUpdate)>;
    type.has[int(eTick::LateUpdate)] = !kInherited<decltype(&T::OnLateUpdate)>;
    static const Fields s_none;
    type.fields = &s_none;
    if constexpr (Described<T>) type.fields = &FieldsOf<T>();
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

/// The one description of a class, made at its first use.
template <class T>
ComponentType& TypeOf() {
    static ComponentType s_type = detail::MakeType<T>();
    return s_type;
}

/// Component classes by the name that templates use.
class ComponentRegistry {
public:
    static ComponentRegistry& global();

    template <class T>
    ComponentType& Add(const std::string& name) {
        ComponentType& type = TypeOf<T>();
        type.name = name;
        _types[name] = &type;
        return type;
    }
    const ComponentType* Find(const std::string& name) const;
    const std::unordered_map<std::string, const ComponentType*>& types() const { return _types; }

private:
    std::unordered_map<std::string, const ComponentType*> _types;
};
