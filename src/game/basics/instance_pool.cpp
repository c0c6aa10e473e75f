/*
 * Hands out copies of templates, with one list of copies for each template. Get takes the first
 * copy in that list that is switched off, and only if there is none does it make a new one and
 * remember it. Nobody gives a copy back: switching it off is enough.
 */
#include "game/basics/instance_pool.h"

namespace {

using Instances = std::vector<Ref<SceneObject>>;

// It looks at the copy's own switch, so a copy that is merely hidden with its parent still counts
// as taken. Empty Refs are passed over.
SceneObject* FindFree(const Instances& instances) {
    for (const Ref<SceneObject>& instance : instances)
        if (instance && !instance->activeSelf()) return instance.Get();
    return nullptr;
}

Ref<SceneObject> Remember(Instances& instances, const Ref<SceneObject>& instance) {
    if (!instance) return {};
    instances.push_back(instance);
    // A copy of a switched-off template would otherwise count as free while its first user still
    // holds it.
    instance->SetActive(true);
    return instance;
}

}  // namespace

struct InstancePool::Copies : std::unordered_map<Ref<SceneObject>, Instances> {};

InstancePool::InstancePool() : _copies(std::make_unique<Copies>()) {}
// Defined here, where Copies is complete; the unique_ptr could not delete it from the header.
InstancePool::~InstancePool() = default;

Ref<SceneObject> InstancePool::Get(const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation,
                                   SceneObject* parent) {
    Instances& instances = (*_copies)[prefab];
    SceneObject* free = FindFree(instances);
    if (!free) return Remember(instances, Instantiate(prefab, position, rotation, parent));
    free->SetParent(parent);
    free->transform.SetPose(position, rotation);
    // Switched on last, so that it already stands in its new place when it wakes.
    free->SetActive(true);
    return free;
}

Ref<SceneObject> InstancePool::Get(const Ref<SceneObject>& prefab, SceneObject* parent) {
    Instances& instances = (*_copies)[prefab];
    SceneObject* free = FindFree(instances);
    if (!free) return Remember(instances, Instantiate(prefab, parent));
    free->SetParent(parent, false);
    // The last user may have moved or turned the copy, so its place comes from the template again.
    free->transform.SetLocalPosition(prefab->transform.localPosition());
    free->transform.SetLocalRotation(prefab->transform.localRotation());
    free->SetActive(true);
    return free;
}
