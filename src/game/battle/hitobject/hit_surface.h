#pragma once

class Collider;

/// What a collider is to an attack.
enum class eHitSurface {
    None,  // triggers and other hits
    Actor,
    Plane,       // the floor
    GroundQuad,  // the edges of the ground
    Barrier,     // raised by somebody on the player's side
    Wall,
};

eHitSurface HitSurfaceOf(const Collider& collider);
