/*
 * Sorts colliders into two grids by whether they stop others, and chains those of one object
 * through _nextOnObject, starting from a table by object slot. Add and Remove keep the chain,
 * while Place and Unplace handle the grid entry and tell SolidWorld of the solid ones. Written
 * transforms reach the grids through Follow or a Refresh, so whoever reads shapes has to call
 * Follow first.
 */
#include "engine/physics/collider_places.h"

#include "engine/core/scene_object.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/solid_world.h"

ColliderGrid ColliderPlaces::s_solid, ColliderPlaces::s_passable;

namespace {

std::vector<Collider*> s_byObject;  // the first of each object, by slot
std::vector<Ref<SceneObject>> s_moved;

Collider*& FirstOf(const SceneObject& object) {
    // Grows with room to spare: slot 5000 makes 6024 entries, the new ones null. Growth can move
    // the table, so a reference from here holds only until the next call.
    if (object.slot() >= s_byObject.size()) s_byObject.resize(object.slot() + 1024);
    return s_byObject[object.slot()];
}

Body* BodyOf(const SceneObject& object) {
    // The nearest enabled body wins; a disabled one is passed over for one higher up.
    for (const SceneObject* at = &object; at; at = at->parent())
        if (Body* body = at->Get<Body>(); body && body->enabled()) return body;
    return nullptr;
}

}  // namespace

void ColliderPlaces::Add(Collider& collider) {
    static unsigned s_lives = 0;
    // A new number at each Add tells a collider that was removed and added again from its earlier
    // life.
    collider._life = ++s_lives;
    Collider*& first = FirstOf(collider.object());
    collider._nextOnObject = first;
    first = &collider;
    collider.transform().SetWatched(true);
    Place(collider);
}

void ColliderPlaces::Remove(Collider& collider) {
    Unplace(collider);
    collider._body = nullptr;
    Collider** at = &FirstOf(collider.object());
    while (*at && *at != &collider) at = &(*at)->_nextOnObject;
    if (*at) *at = collider._nextOnObject;
    // The watch belongs to the whole object, so it ends with the last collider in the chain.
    if (!FirstOf(collider.object())) collider.transform().SetWatched(false);
}

const Shape& ColliderPlaces::ShapeOf(const Collider& collider) {
    return (collider._placedSolid ? s_solid : s_passable)[collider._place].shape;
}

Collider* ColliderPlaces::FirstOn(const SceneObject& object) {
    return FirstOf(object);
}

Collider* ColliderPlaces::NextOn(const Collider& collider) {
    return collider._nextOnObject;
}

void ColliderPlaces::Refresh(Collider& collider) {
    Unplace(collider);
    Place(collider);
}

void ColliderPlaces::RefreshBelow(SceneObject& object) {
    for (Collider* collider = FirstOf(object); collider; collider = collider->_nextOnObject) Refresh(*collider);
    for (SceneObject* child : object.children()) RefreshBelow(*child);
}

void ColliderPlaces::Place(Collider& collider) {
    Body* body = BodyOf(collider.object());
    collider._body = body;
    if (body && !body->detectCollisions()) return;
    // Stored, because Unplace must find the grid the entry went into even if trigger or kind have
    // changed since.
    collider._placedSolid = !collider._isTrigger && !(body && body->kind() == eBodyKind::Projectile);
    collider._place = (collider._placedSolid ? s_solid : s_passable).Add(collider, collider.WorldShape());
    if (collider._placedSolid) SolidWorld::Add(collider);
}

void ColliderPlaces::Unplace(Collider& collider) {
    if (collider._place < 0) return;
    (collider._placedSolid ? s_solid : s_passable).Remove(collider._place);
    collider._place = -1;
    if (collider._placedSolid) SolidWorld::Remove(collider);
}

void ColliderPlaces::Follow() {
    Transform::TakeMoved(s_moved);
    for (const Ref<SceneObject>& moved : s_moved) {
        const SceneObject* object = moved.Get();
        // The object may be gone since its transform was written.
        if (!object) continue;
        for (Collider* collider = FirstOf(*object); collider; collider = collider->_nextOnObject)
            if (collider->_place >= 0) {
                (collider->_placedSolid ? s_solid : s_passable).Move(collider->_place, collider->WorldShape());
                if (collider->_placedSolid) SolidWorld::Follow(*collider);
            }
    }
}
