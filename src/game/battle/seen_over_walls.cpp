/*
 * Ten times a second a short ray goes from a foe's knee back towards the camera, and if it meets
 * the surface of a wall, his meshes are drawn over the scenery. The meshes are gathered once at
 * the start and touched only when the answer changes.
 */
#include "game/battle/seen_over_walls.h"

#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/hitobject/hit_surface.h"

bool SeenOverWalls::IsBehindWall() const {
    constexpr float kKnee = 0.25f, kFar = 2.5f;  // metres
    const Camera* camera = Camera::main();
    if (!camera) return false;
    std::array<RayHit, 8> found;
    // The ray runs against the view, so it finds what stands between him and the camera, but no
    // farther off than 2.5 metres.
    const int count = Physics::Ray(transform().position() + kUp * kKnee, -camera->transform().forward(), kFar,
                                   Layers::kDefault, found);
    return std::any_of(found.begin(), found.begin() + count,
                       [](const RayHit& hit) { return HitSurfaceOf(*hit.collider) == eHitSurface::Wall; });
}

void SeenOverWalls::OnStart() {
    std::vector<MeshRenderer*> parts;
    object().GetAllInChildren(parts);
    _parts.assign(parts.begin(), parts.end());
}

void SeenOverWalls::OnUpdate() {
    constexpr float kSeconds = 0.1f;
    _untilLook -= Time::delta();
    if (_untilLook > 0) return;
    _untilLook = kSeconds;
    if (_behindWall == IsBehindWall()) return;
    _behindWall = !_behindWall;
    // A mesh may have gone since OnStart gathered it.
    for (const Ref<MeshRenderer>& part : _parts)
        if (part) part->overScenery = _behindWall;
}
