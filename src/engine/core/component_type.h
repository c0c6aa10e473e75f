#pragma once
#include <string_view>
#include <unordered_map>

#include "engine/core/component.h"
#include "engine/core/fields.h"

/// The three callbacks that come again and again.
enum class eTick { PhysicsStep, Update, LateUpdate };

/// Late updates of this order and above see bodies where they are drawn: the camera, what hangs on its picture, trails.
constexpr int kPictureOrder = 30;

/// What the engine knows of a component class.
struct ComponentType {
    std::string_view name;
    Component* (*create)() = nullptr;
    const Fields& (*fields)() = nullptr;
    void (*claimInstance)(Component&) = nullptr;  // for classes of which there is one
    void (*copyMore)(Component& to, const Component& from, const CloneMap& map) = nullptr;
    bool has[3] = {};
    int order[3] = {};

    /// Within one callback lower orders come first; the same order keeps the order of activation.
    ComponentType& StepOrder(int value) { return order[int(eTick::PhysicsStep)] = value, *this; }
    ComponentType& UpdateOrder(int value) { return order[int(eTick::Update)] = value, *this; }
    ComponentType& LateOrder(int value) { return order[int(eTick::LateUpdate)] = value, *this; }
};

/// The description of a class. It is compiled once, where the class is registered; everybody else only refers to it.
/// A class that nobody has registered does not link: "undefined reference to `Registered<OkCanvas>::type'".
template <class T>
struct Registered {
    static ComponentType type;
};

template <class T>
ComponentType& TypeOf() {
    return Registered<T>::type;
}

/// Component classes by the name that templates use: that of the class.
class ComponentRegistry {
public:
    static ComponentRegistry& global();

    template <class T>
    ComponentType& Add() {
        return Add(TypeOf<T>());
    }
    const ComponentType* Find(std::string_view name) const;
    const std::unordered_map<std::string_view, const ComponentType*>& types() const { return _types; }

private:
    ComponentType& Add(ComponentType& type);

    std::unordered_map<std::string_view, const ComponentType*> _types;
};
