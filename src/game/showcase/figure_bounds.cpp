/*
 * Measures a figure by its mesh vertices, carried from each part's space to the world and on into
 * the stage's. Parts without a mesh, without an outline or switched off do not count.
 */
#include "game/showcase/figure_bounds.h"

#include <cfloat>
#include <vector>

#include "engine/core/scene_object.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/mesh_renderer.h"

Bounds BoundsOf(const SceneObject& figure, const Transform& stage) {
    std::vector<MeshRenderer*> parts;
    figure.GetAllInChildren(parts);
    // Starts inside out, so that the first point sets both corners. If no part counts, this
    // inverted box is what the caller gets.
    Bounds seen{Vec3(FLT_MAX), Vec3(-FLT_MAX)};
    for (const MeshRenderer* part : parts) {
        if (!part->mesh() || !part->outline || !part->object().activeInHierarchy()) continue;
        for (const MeshVertex& vertex : part->mesh()->data().vertices) {
            const Vec3 point = stage.InverseTransformPoint(part->transform().TransformPoint(vertex.position));
            seen = seen.With({point, point});
        }
    }
    return seen;
}
