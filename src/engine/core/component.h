#pragma once
#include <cstddef>
#include <functional>
#include <utility>

#include "engine/core/object.h"

struct ComponentType;
class RoutineHandle;
class Routine;
class SceneObject;
class Transform;

/// Behaviour of a scene object. The callbacks are public, since the engine looks at registration which of them a class
/// has of its own.
class Component : public Object {
public:
    SceneObject& object() const { return *_object; }
    Transform& transform() const;
    const ComponentType& type() const { return *_type; }

    /// Its own switch; it runs only while its object is active as well.
    bool enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    bool activeAndEnabled() const { return _running; }

    /// Another component of the same object, or null.
    template <class T>
    T* Get() const;
    template <class T>
    T& Need() const;

    /// Once, inside the call that instantiates or adds; every component of the new tree exists already.
    virtual void OnCreated() {}
    /// Inside the call that switches it on, each time.
    virtual void OnEnabled() {}
    /// Once, in the next start slot and before the first update.
    virtual void OnStart() {}
    virtual void OnPhysicsStep() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    /// Inside the call that switches it off.
    virtual void OnDisabled() {}
    /// At the end of the frame, or when the scene ends. References to it read none already.
    virtual void OnDestroyed() {}

    /// Runs a routine that ends when this is switched off or destroyed.
    RoutineHandle Run(Routine routine);
    void StopRoutines();

    // Components of one size lie side by side: that is what makes updating many of them fast.
    static void* operator new(std::size_t size);
    static void operator delete(void* memory, std::size_t size);

protected:
    Component() = default;
    ~Component() override;

    /// Gives a pooled component another OnStart. Called in OnEnabled.
    void StartAgain();

    /// A callback to be kept for later: does nothing once this component is gone.
    template <class F>
    auto Bind(F function) {
        return [owner = Ref<Component>(this), function = std::move(function)](auto&&... args) mutable {
            if (owner) function(std::forward<decltype(args)>(args)...);
        };
    }

private:
    friend class SceneObject;
    friend class Scene;
    friend class TickLists;

    void Create();
    void FollowState();

    SceneObject* _object = nullptr;
    const ComponentType* _type = nullptr;
    bool _enabled = true;
    bool _created = false;
    bool _running = false;
    bool _started = false;
    bool _startQueued = false;
    int _ticks[3] = {-1, -1, -1};  // places in the lists of the running frame
};
