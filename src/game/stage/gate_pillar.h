#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class Collider;

/// The lamp post at the end of a map: struck after a tap of the player's, it leads on. The one that was shown last is
/// the instance.
class GatePillar final : public SceneInstance<GatePillar> {
public:
    static void Describe(Fields& fields);

    /// Its solid body.
    Ref<SceneObject> meshColliderObject;
    /// Taps that began an attack since it stands there.
    int raycastCount = 0;

    /// An area has struck that collider.
    void CheckHitObject(int teamId, double gatePillarCompareTime, Collider* collider);
};
