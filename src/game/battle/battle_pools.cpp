/*
 * Hands out objects for fights and reuses those that have been switched off, which is how a user
 * gives one back. Objects with a template come from _instancePool or _hitObjectPool; those without
 * come from two plain lists searched by TakeBareObject. The typed getters take an object and
 * return the wanted component on it. Position and rotation are passed with each request, because a
 * reused object still has those of its last use.
 */
#include "engine/render/effects/beam_renderer.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/on_off_collider_area.h"
#include "game/battle/field/portal.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"
#include "game/battle/hitobject/hit_object.h"

namespace {

/// The oldest free object of the list, or a new bare one.
Ref<SceneObject> TakeBareObject(std::vector<Ref<SceneObject>>& objects, const char* name, const Vec3& position,
                                const Quat& rotation) {
    // The list is in order of creation and never shortened, so the first match is the oldest.
    // Destroyed objects leave null entries that are skipped.
    for (const Ref<SceneObject>& object : objects) {
        if (!object || object->activeSelf()) continue;
        // Without this, an object left under a switched-off parent would remain inactive in the
        // hierarchy even after SetActive(true).
        object->SetParent(nullptr);  // a ray hangs on whoever fires it
        object->transform.SetPose(position, rotation);
        object->SetActive(true);
        return object;
    }
    const Ref<SceneObject> made = SceneObject::Create(name);
    // A failed creation is not entered in the list, and the caller gets null.
    if (!made) return {};
    made->transform.SetPose(position, rotation);
    // From here on the object is found by later searches, once its user switches it off.
    objects.push_back(made);
    return made;
}

// The template need not carry a HitObject: the first use adds it, and later uses of the same
// object find it again instead of adding a second. Null stays null.
Ref<HitObject> AsHitObject(const Ref<SceneObject>& object) {
    return object ? object->GetOrAdd<HitObject>() : nullptr;
}

}  // namespace

Ref<SceneObject> BattleInstanceManager::GetCachedObject(const Ref<SceneObject>& prefab, const Vec3& position,
                                                        const Quat& rotation, SceneObject* parent) {
    return _instancePool.Get(prefab, position, rotation, parent);
}

Ref<SceneObject> BattleInstanceManager::GetCachedObject(const Ref<SceneObject>& prefab, SceneObject* parent) {
    return _instancePool.Get(prefab, parent);
}

// Uses a pool of its own, so an object that was given a HitObject here is not handed out by
// GetCachedObject for the same template.
Ref<HitObject> BattleInstanceManager::GetCachedHitObject(const Ref<SceneObject>& prefab, const Vec3& position,
                                                         const Quat& rotation, SceneObject* parent) {
    return AsHitObject(_hitObjectPool.Get(prefab, position, rotation, parent));
}

// Has its own list apart from GetEmptyTransform, so the plain transforms given out there do not
// come with a HitObject left from an earlier use.
Ref<HitObject> BattleInstanceManager::GetEmptyHitObject(const Vec3& position, const Quat& rotation) {
    return AsHitObject(TakeBareObject(_listCachedEmptyHitObject, "EmptyHitObject", position, rotation));
}

Ref<SceneObject> BattleInstanceManager::GetEmptyTransform(const Vec3& position, const Quat& rotation) {
    return TakeBareObject(_listCachedTransform, "DuplicatedObject", position, rotation);
}

// Generators, lines, beams, bolts and indicators share _instancePool with the plain objects; the
// type argument only says which component the caller gets.
Ref<ContinuousHitObjectGeneratorBase> BattleInstanceManager::GetContinuousHitObjectGenerator(
    const Ref<SceneObject>& prefab, const Vec3& position, const Quat& rotation, SceneObject* parent) {
    return _instancePool.Get<ContinuousHitObjectGeneratorBase>(prefab, position, rotation, parent);
}

Ref<LineRenderer> BattleInstanceManager::GetCachedLineRenderer(const Ref<SceneObject>& prefab, const Vec3& position,
                                                               const Quat& rotation, SceneObject* parent) {
    return _instancePool.Get<LineRenderer>(prefab, position, rotation, parent);
}

Ref<BeamRenderer> BattleInstanceManager::GetCachedRayDesigner(const Ref<SceneObject>& prefab, const Vec3& position,
                                                              const Quat& rotation, SceneObject* parent) {
    return _instancePool.Get<BeamRenderer>(prefab, position, rotation, parent);
}

Ref<BoltRenderer> BattleInstanceManager::GetCachedLightningBoltPrefabScript(const Ref<SceneObject>& prefab,
                                                                            const Vec3& position, const Quat& rotation,
                                                                            SceneObject* parent) {
    return _instancePool.Get<BoltRenderer>(prefab, position, rotation, parent);
}

Ref<AttackIndicator> BattleInstanceManager::GetCachedAttackIndicator(const Ref<SceneObject>& prefab,
                                                                     const Vec3& position, const Quat& rotation,
                                                                     SceneObject* parent) {
    return _instancePool.Get<AttackIndicator>(prefab, position, rotation, parent);
}

// Portals stand free on the map, so no parent is given; the template is looked up in the
// BattleManager when asked for.
Ref<Portal> BattleInstanceManager::GetCachedPortal(const Vec3& position, const Quat& rotation) {
    return _instancePool.Get<Portal>(BattleManager::instance().portalPrefab, position, rotation, nullptr);
}

Ref<OnOffColliderArea> BattleInstanceManager::GetCachedOnOffColliderArea(const Vec3& position, const Quat& rotation) {
    return _instancePool.Get<OnOffColliderArea>(BattleManager::instance().onOffColliderAreaPrefab, position, rotation,
                                                nullptr);
}

// Keeps at most one portal on record as open. If A is open and B reports, B is recorded and A is
// closed. If B reports again, before is B itself and it stays open.
void BattleInstanceManager::OnOpenedPortal(Portal& portal) {
    const Ref<Portal> before = std::exchange(_openedPortal, Ref<Portal>(portal));
    if (before && before != &portal) before->ClosePortal();
}
