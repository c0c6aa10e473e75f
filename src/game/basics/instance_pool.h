#pragma once
#include <memory>

#include "engine/core/scene.h"

/// Copies of templates that are used again and again. A copy is free as soon as its object's own switch is off; the
/// oldest free one is taken first.
class InstancePool {
public:
    InstancePool();
    ~InstancePool();

    /// Placed in the world, then switched on.
    Ref<SceneObject> Get(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                         SceneObject* parent);
    /// Where its template stands below the parent.
    Ref<SceneObject> Get(const Ref<SceneObject>& prefab, SceneObject* parent);
    /// The same where the template brings that component.
    template <class T, class... Where>
    Ref<T> Get(const Ref<SceneObject>& prefab, const Where&... where) {
        const Ref<SceneObject> object = Get(prefab, where...);
        return object ? Ref<T>(object->Need<T>()) : Ref<T>();
    }

private:
    struct Copies;
    std::unique_ptr<Copies> _copies;
};
