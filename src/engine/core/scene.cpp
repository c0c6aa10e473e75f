/*
 * Copies and destroys objects and loads the scene anew. Destroying has two stages: Remove switches
 * off, cuts the references and queues, while DeleteDestroyed later calls OnDestroyed and frees the
 * memory, so that code still running inside an object does not lose it. Load only leaves a
 * request, which LoadIfAsked answers with End and the builder.
 */
#include "engine/core/scene.h"

#include "engine/core/game_time.h"
#include "engine/core/instances.h"
#include "engine/core/routine.h"
#include "engine/core/scene_lists.h"
#include "engine/core/tick_lists.h"
#include "engine/core/tween.h"

namespace {

std::function<void()> s_build;
bool s_loadAsked = false;
std::vector<SceneObject*> s_destroyedObjects;
std::vector<Component*> s_destroyedComponents;

std::vector<InstanceSlot*> s_sceneInstances;

}  // namespace

void InstanceSlot::Set(Object* instance, bool endsWithScene) {
    if (endsWithScene && !object) s_sceneInstances.push_back(this);
    object = instance;
}

void InstanceSlot::ForgetSceneInstances() {
    for (InstanceSlot* slot : s_sceneInstances) slot->object = nullptr;
    s_sceneInstances.clear();
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, SceneObject* parent) {
    return Scene::Copy(*original, parent, nullptr, nullptr);
}

Ref<SceneObject> Instantiate(const Ref<SceneObject>& original, const Vec3& position, const Quat& rotation,
                             SceneObject* parent) {
    return Scene::Copy(*original, parent, &position, &rotation);
}

Ref<SceneObject> Scene::Copy(SceneObject& original, SceneObject* parent, const Vec3* position, const Quat* rotation) {
    if (s_ending) return {};
    SceneObject* copy = SceneObject::Clone(original, parent);
    // Placed before FollowState, so that the callbacks of the copy already see its pose. Position
    // and rotation are given together or not at all.
    if (position) copy->transform.SetPose(*position, *rotation);
    const Ref<SceneObject> result = copy;  // its own callbacks may destroy it
    copy->FollowState();
    return result;
}

void Destroy(SceneObject* object) {
    if (object) Scene::Remove(*object);
}

void Destroy(Component* component) {
    if (component) Scene::Remove(*component);
}

void Scene::Remove(SceneObject& object) {
    if (object.forgotten() || SceneLists::IsGoing(object)) return;
    // FollowState counts what is listed here as inactive. References still work during the
    // callbacks and are cut by ForgetTree below; a callback that destroys the object again is
    // turned away by the check above.
    SceneLists::going.push_back(&object);
    object.FollowState();
    // What is above it may just be being switched off: then its own turn has not come yet, and never would.
    const auto stop = [](const auto& self, SceneObject& at) -> void {
        for (std::size_t i = 0; i < at._components.size(); ++i)
            if (at._components[i]->_created) at._components[i]->FollowState();
        for (std::size_t i = 0; i < at._children.size(); ++i) self(self, *at._children[i]);
    };
    stop(stop, object);
    std::erase(SceneLists::going, &object);
    object.Detach();
    object.ForgetTree();
    s_destroyedObjects.push_back(&object);
}

void Scene::Remove(Component& component) {
    if (component.forgotten()) return;
    // Switched off first, while references still find it. It stays in its object's list until
    // DeleteDestroyed, so walks over that list are not upset.
    component.SetEnabled(false);
    component.Forget();
    s_destroyedComponents.push_back(&component);
}

void DestroyLater(const Ref<SceneObject>& object, float seconds) {
    // The Ref reads none if the object has gone meanwhile. The timer has no owner, so the end of
    // the scene cancels it, even for an object kept for ever.
    Scheduler::After(seconds, [object] { Destroy(object); });
}

void Scene::DeleteDestroyed() {
    // By index, because OnDestroyed may destroy more components, which are appended and still
    // reached.
    for (std::size_t i = 0; i < s_destroyedComponents.size(); ++i) {
        Component& component = *s_destroyedComponents[i];
        if (component._created) CallGuarded(component, "OnDestroyed", [&] { component.OnDestroyed(); });
    }
    for (Component* component : s_destroyedComponents) {
        // Taken out before the delete, or the destructor of its object would delete it a second
        // time. Components go before objects because this line needs the object.
        std::erase(component->object()._components, component);
        delete component;
    }
    s_destroyedComponents.clear();
    for (std::size_t i = 0; i < s_destroyedObjects.size(); ++i) s_destroyedObjects[i]->DestroyedTree();
    for (SceneObject* object : s_destroyedObjects) delete object;
    s_destroyedObjects.clear();
}

const std::vector<SceneObject*>& Scene::roots() {
    return SceneLists::roots;
}

void Scene::SetBuilder(std::function<void()> build) {
    s_build = std::move(build);
}

void Scene::Load() {
    s_loadAsked = true;
}

void Scene::LoadIfAsked() {
    // The request is cleared first, so a Load asked for while ending or building counts for the
    // next time.
    if (!std::exchange(s_loadAsked, false)) return;
    End(false);
    if (s_build) RunGuarded("building the scene", s_build);
}

void Scene::End(bool keptOnesToo) {
    s_ending = true;
    InstanceSlot::ForgetSceneInstances();
    // A list of its own, since Remove takes roots out of the other one.
    std::vector<SceneObject*> leaving;
    for (SceneObject* root : SceneLists::roots)
        if (keptOnesToo || !root->_keptForever) leaving.push_back(root);
    SceneLists::going = leaving;
    for (SceneObject* root : leaving) root->FollowState();
    // Remove passes over whatever is listed here, so the list must be empty before the roots are
    // removed below.
    SceneLists::going.clear();
    Scheduler::StopUnowned();
    Tween::EndScene();
    for (SceneObject* root : leaving) Remove(*root);
    // The scene still counts as ending, so OnDestroyed cannot create objects.
    DeleteDestroyed();
    Time::OnSceneEnded();
    s_ending = false;
}

void Scene::EndAll() {
    End(true);
    // Cleared after End, whose callbacks may have asked for a load.
    s_loadAsked = false;
}
