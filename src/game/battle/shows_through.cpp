#include "game/battle/shows_through.h"

#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/hitobject/hit_surface.h"

/// Models are wider than their bodies, so that it looks for them around him.
bool ShowsThrough::IsHidden() const {
    constexpr float kAround = 0.8f, kTallest = 7;
    const Camera* camera = Camera::main();
    if (!camera) return false;
    std::array<RayHit, 16> found;
    const int count = Physics::SphereCast(transform().position() + kUp, kAround, -camera->transform().forward(),
                                          kTallest, Layers::kAll, found);
    return std::any_of(found.begin(), found.begin() + count, [this](const RayHit& hit) {
        const eHitSurface surface = HitSurfaceOf(*hit.collider);
        return surface == eHitSurface::Wall || (surface == eHitSurface::Actor && &hit.collider->object() != &object());
    });
}

void ShowsThrough::OnUpdate() {
    if (_hidden == IsHidden()) return;
    _hidden = !_hidden;
    if (_parts.empty()) {
        std::vector<MeshRenderer*> parts;
        object().GetAllInChildren(parts);
        _parts.assign(parts.begin(), parts.end());
    }
    for (const Ref<MeshRenderer>& part : _parts)
        if (part) part->showsThrough = _hidden;
}
