/*
 * Finds out the shape by trying one cast after another; a null collider fails them all and ends at
 * -1.
 */
#include "game/battle/collider_util.h"

#include "engine/physics/collider.h"

float ColliderUtil::GetRadius(const Collider* collider) {
    if (auto* capsule = dynamic_cast<const CapsuleCollider*>(collider)) return capsule->radius();
    if (auto* sphere = dynamic_cast<const SphereCollider*>(collider)) return sphere->radius();
    if (auto* box = dynamic_cast<const BoxCollider*>(collider)) return box->size().y;
    return -1;
}

// Only a capsule has a height of its own here; everything else answers with GetRadius.
float ColliderUtil::GetHeight(const Collider* collider) {
    if (auto* capsule = dynamic_cast<const CapsuleCollider*>(collider)) return capsule->height();
    return GetRadius(collider);
}

float ColliderUtil::GetCenterY(const Collider* collider) {
    return collider && collider->kind() != eColliderKind::Mesh ? collider->center().y : -1;
}
