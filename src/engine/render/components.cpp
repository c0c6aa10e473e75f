#include "engine/render/components.h"

#include "engine/core/component_type.h"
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

void AddRenderComponents(ComponentRegistry& registry) {
    registry.Add<Atmosphere>("Atmosphere");
    registry.Add<BeamRenderer>("BeamRenderer");
    registry.Add<BoltRenderer>("BoltRenderer").LateOrder(100);
    registry.Add<Camera>("Camera");
    registry.Add<CameraShake>("CameraShake").LateOrder(50);
    registry.Add<Light>("Light");
    registry.Add<LineRenderer>("LineRenderer");
    registry.Add<MeshRenderer>("MeshRenderer");
    registry.Add<ParticleSystem>("ParticleSystem").LateOrder(100);
    registry.Add<SoftShape>("SoftShape");
    registry.Add<TrailRenderer>("TrailRenderer").LateOrder(100);
}
