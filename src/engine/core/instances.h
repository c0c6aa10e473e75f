#pragma once
#include "engine/core/scene.h"

/// Where one instance is remembered. Those of the scene read none as soon as it begins to end.
class InstanceSlot {
public:
    explicit InstanceSlot(bool endsWithScene);
    static void ForgetSceneInstances();

    Ref<Object> object;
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
    static void SetInstance(T* instance) { s_slot.object = Ref<Object>(static_cast<Object*>(instance)); }

private:
    inline static InstanceSlot s_slot{true};
};

namespace detail {

/// Made from the template that `static Ref<SceneObject> Template()` names, else as a new object.
template <class T>
Ref<T> MakeInstance() {
    if constexpr (requires { T::Template(); }) {
        const Ref<SceneObject> copy = Instantiate(T::Template());
        return copy ? Ref<T>(copy->template GetInChildren<T>()) : Ref<T>();
    } else {
        const Ref<SceneObject> object = SceneObject::Create(TypeOf<T>().name);
        return object ? Ref<T>(object->template Add<T>()) : Ref<T>();
    }
}

template <class T, class Base, bool EndsWithScene>
class MadeOnUse : public Base {
public:
    static bool Exists() { return bool(s_slot.object); }
    /// There is one, and it is switched on.
    static bool IsShown() { return Exists() && instance().object().activeInHierarchy(); }
    /// The first use makes it. Throws Missing where it cannot be made: while the scene ends.
    static T& instance() {
        if (!s_slot.object && !Scene::ending()) {
            const Ref<T> made = MakeInstance<T>();
            if (made) {
                SetInstance(made.Get());  // an inactive template has not been created yet
                if constexpr (!EndsWithScene) made->object().KeepForever();
            }
        }
        return static_cast<T&>(*s_slot.object);
    }
    static void SetInstance(T* instance) { s_slot.object = Ref<Object>(static_cast<Object*>(instance)); }

private:
    inline static InstanceSlot s_slot{EndsWithScene};
};

}  // namespace detail

/// Made by its first use, gone with the scene.
template <class T, class Base = Component>
using SceneService = detail::MadeOnUse<T, Base, true>;

/// Made by its first use, kept as long as the program runs.
template <class T, class Base = Component>
using ProcessInstance = detail::MadeOnUse<T, Base, false>;
