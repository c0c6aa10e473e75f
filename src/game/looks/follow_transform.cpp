/*
 * Sets an object to its target's position plus an offset in each late update; disabling drops the
 * target, so Follow is needed again for the next use.
 */
#include "game/looks/follow_transform.h"

#include "engine/core/scene_object.h"

void FollowTransform::Follow(SceneObject& root, SceneObject& target, const Vec3& worldOffset,
                             bool disableOnDisableTarget) {
    FollowTransform& follow = *root.GetOrAdd<FollowTransform>();
    follow._target = target;
    follow._worldOffset = worldOffset;
    follow._disableOnDisableTarget = disableOnDisableTarget;
}

void FollowTransform::OnLateUpdate() {
    if (!_target) return;
    transform().SetPosition(_target->transform.position() + _worldOffset);
    // The position is set first, so the object ends at the target's last place.
    if (_disableOnDisableTarget && !_target->activeInHierarchy()) object().SetActive(false);
}
