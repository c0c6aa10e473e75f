#pragma once
#include <unordered_map>
#include <vector>

#include "engine/core/log.h"
#include "engine/core/scene.h"

/// Copies of templates that are used again and again. A copy is free as soon as its object's own switch is off; the
/// oldest free one is taken first.
template <class T>
class InstancePool {
public:
    /// Placed in the world, then switched on.
    Ref<T> Get(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation, SceneObject* parent) {
        std::vector<Ref<Object>>& instances = _instances[prefab];
        for (const Ref<Object>& instance : instances) {
            SceneObject* object = ObjectOf(Of(instance));
            if (!object || object->activeSelf()) continue;
            object->SetParent(parent);
            object->transform.SetPose(position, rotation);
            object->SetActive(true);
            return Of(instance);
        }
        return Remember(instances, Instantiate(prefab, position, rotation, parent));
    }
    /// Where its template stands below the parent.
    Ref<T> Get(const Ref<SceneObject>& prefab, SceneObject* parent) {
        std::vector<Ref<Object>>& instances = _instances[prefab];
        for (const Ref<Object>& instance : instances) {
            SceneObject* object = ObjectOf(Of(instance));
            if (!object || object->activeSelf()) continue;
            object->SetParent(parent, false);
            object->transform.SetLocalPosition(prefab->transform.localPosition());
            object->transform.SetLocalRotation(prefab->transform.localRotation());
            object->SetActive(true);
            return Of(instance);
        }
        return Remember(instances, Instantiate(prefab, parent));
    }

private:
    static T* Of(const Ref<Object>& instance) { return static_cast<T*>(instance.Get()); }
    static SceneObject* ObjectOf(T* instance) {
        if constexpr (std::is_same_v<T, SceneObject>)
            return instance;
        else
            return instance ? &instance->object() : nullptr;
    }
    static Ref<T> Remember(std::vector<Ref<Object>>& instances, const Ref<SceneObject>& object) {
        if (!object) return {};
        Ref<T> instance;
        if constexpr (std::is_same_v<T, SceneObject>)
            instance = object;
        else
            instance = object->template Get<T>();
        if (!instance) {
            Log::Error("{} has not the component for which it was taken from a pool", object->name);
            Destroy(object);
            return {};
        }
        instances.push_back(instance);
        object->SetActive(true);
        return instance;
    }

    // All pools share this type: it is a heavy one to compile.
    std::unordered_map<Ref<SceneObject>, std::vector<Ref<Object>>> _instances;
};
