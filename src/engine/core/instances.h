#pragma once
#include "engine/core/scene.h"

/// Where one instance is remembered. Those of the scene read none as soon as it begins to end.
struct InstanceSlot {
    Ref<Object> object;

    void Set(Object* instance, bool endsWithScene);
    static void ForgetSceneInstances();
};

/// A component of which the scene holds one: it is the instance from its creation on.
///
///     class StageManager final : public SceneInstance<StageManager> { … };
///     if (StageManager::Exists()) StageManager::instance().…
template <class T, class Base = Component>
class SceneInstance : public Base {
public:
    static bool Exists() { return bool(s_slot.object); }
    /// There is one, and it is switched on.
    static bool IsShown() { return Exists() && instance().object().activeInHierarchy(); }
    /// Throws Missing when there is none.
    static T& instance() { return static_cast<T&>(*s_slot.object); }
    /// Takes over, for what becomes the instance each time it is switched on.
    static void SetInstance(T* instance) { s_slot.Set(instance, true); }

private:
    inline static InstanceSlot s_slot;
};

namespace detail {

/// A copy of the template that has the name of the class, else a new object. None while the scene ends.
Component* MakeInstance(const ComponentType& type);

template <class T, class Base, bool EndsWithScene>
class MadeOnUse : public Base {
public:
    static bool Exists() { return bool(s_slot.object); }
    /// There is one, and it is switched on.
    static bool IsShown() { return Exists() && instance().object().activeInHierarchy(); }
    /// The first use makes it. Throws Missing where it cannot be made: while the scene ends.
    static T& instance() {
        if (!s_slot.object) Make();
        return static_cast<T&>(*s_slot.object);
    }
    static void SetInstance(T* instance) { s_slot.Set(instance, EndsWithScene); }

private:
    static void Make() {
        Component* made = MakeInstance(TypeOf<T>());
        if (!made) return;
        s_slot.Set(made, EndsWithScene);  // an inactive template has not been created yet
        if (!EndsWithScene) made->object().KeepForever();
    }

    inline static InstanceSlot s_slot;
};

}  // namespace detail

/// Made by its first use, gone with the scene.
template <class T, class Base = Component>
using SceneService = detail::MadeOnUse<T, Base, true>;

/// Made by its first use, kept as long as the program runs.
template <class T, class Base = Component>
using ProcessInstance = detail::MadeOnUse<T, Base, false>;
