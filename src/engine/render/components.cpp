/*
 * Enters the rendering components into the registry it is given, so that they are known there by
 * their types.
 */
#include "engine/render/components.h"

#include "engine/core/registration.h"
#include "engine/render/effects/beam_renderer.h"
#include "engine/render/effects/bolt_renderer.h"
#include "engine/render/effects/line_renderer.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/effects/trail_renderer.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/camera_shake.h"
#include "engine/render/scene/environment.h"
#include "engine/render/scene/light.h"
#include "engine/render/scene/mesh_renderer.h"

// Four of them also set a late order: CameraShake has 50, while bolts, particles and trails share
// the higher 100. The others keep what the registry gives them.
void AddRenderComponents(ComponentRegistry& registry) {
    registry.Add<Atmosphere>();
    registry.Add<BeamRenderer>();
    registry.Add<BoltRenderer>().LateOrder(100);
    registry.Add<Camera>();
    registry.Add<CameraShake>().LateOrder(50);
    registry.Add<Light>();
    registry.Add<LineRenderer>();
    registry.Add<MeshRenderer>();
    registry.Add<ParticleSystem>().LateOrder(100);
    registry.Add<SoftShape>();
    registry.Add<TrailRenderer>().LateOrder(100);
}
