#pragma once
#include "engine/physics/collider_grid.h"

class Collider;
class SceneObject;

/// Where all enabled colliders are: what physics itself and its queries look into.
class ColliderPlaces {
public:
    static void Add(Collider& collider);
    static void Remove(Collider& collider);
    /// After a change of shape, trigger or body.
    static void Refresh(Collider& collider);
    /// A body came, went or changed its kind.
    static void RefreshBelow(SceneObject& object);
    /// Takes in all transforms written since the last call.
    static void Follow();

    /// Of an enabled one, as of the last `Follow`.
    static const Shape& ShapeOf(const Collider& collider);

    /// The enabled colliders of one object.
    static Collider* FirstOn(const SceneObject& object);
    static Collider* NextOn(const Collider& collider);

    /// What stops others: solid colliders, except those of projectiles.
    static const ColliderGrid& solid() { return s_solid; }
    /// Triggers, and the colliders of projectiles.
    static const ColliderGrid& passable() { return s_passable; }

private:
    static void Place(Collider& collider);
    static void Unplace(Collider& collider);

    static ColliderGrid s_solid, s_passable;
};
