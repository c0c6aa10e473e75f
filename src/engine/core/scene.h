#pragma once
#include <functional>

#include "engine/core/scene_object.h"

/// Copies a template or a live tree. References inside it follow the copy. With an active original OnCreated and
/// OnEnabled have run when this returns. None while the scene ends.
Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, SceneObject* parent = nullptr);
Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Vec3& position, const Quat& rotation,
                             SceneObject* parent = nullptr);

/// The same from one of its components, answering the copy's.
template <class T, class... Where>
requires std::derived_from<T, Component> Ref<T> Instantiate(const Ref<T>& original, Where&&... where) {
    const Ref<SceneObject> copy = Instantiate(Ref<SceneObject>(original->object()), std::forward<Where>(where)...);
    return copy ? Ref<T>(copy->template Get<T>()) : Ref<T>();
}

/// Switches off at once; from now on references read none. The memory goes at the end of the frame.
void Destroy(SceneObject* object);
void Destroy(Component* component);
template <class T>
void Destroy(const Ref<T>& what) {
    if (T* there = what.Get()) Destroy(there);
}
/// After some seconds of scaled time, if it is still there.
void DestroyLater(const Ref<SceneObject>& object, float seconds);

/// The one scene. Loading it anew ends everything that was not kept for ever, then builds it again.
class Scene {
public:
    /// What puts the first objects into an empty scene.
    static void SetBuilder(std::function<void()> build);
    /// At the end of this frame.
    static void Load();
    static bool ending() { return s_ending; }
    static const std::vector<SceneObject*>& roots();

    /// Ends the scene and everything kept for ever, for the end of the program and of a test.
    static void EndAll();

private:
    friend class MainLoop;
    friend Ref<SceneObject> Instantiate(const Ref<SceneObject>&, SceneObject*);
    friend Ref<SceneObject> Instantiate(const Ref<SceneObject>&, const Vec3&, const Quat&, SceneObject*);
    friend void Destroy(SceneObject*);
    friend void Destroy(Component*);

    static Ref<SceneObject> Copy(SceneObject& original, SceneObject* parent, const Vec3* position,
                                 const Quat* rotation);
    static void Remove(SceneObject& object);
    static void Remove(Component& component);
    static void End(bool keptOnesToo);
    static void LoadIfAsked();
    static void DeleteDestroyed();

    inline static bool s_ending = false;
};
