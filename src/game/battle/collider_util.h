#pragma once

class Collider;

/// Measures of whatever collider an actor carries; -1 for none and for shapes without such a measure.
struct ColliderUtil {
    static float GetRadius(const Collider* collider);
    static float GetHeight(const Collider* collider);
    static float GetCenterY(const Collider* collider);
};
