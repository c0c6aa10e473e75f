/*
 * Puts a mesh into the frame's draw list, once for each material and each part in sight. Place and
 * look are kept in `_instance` and made anew only when a version shows that their source has
 * changed. What may differ from frame to frame is applied to a copy.
 */
#include "engine/render/scene/mesh_renderer.h"

#include "engine/core/scene_object.h"
#include "engine/render/material/shader.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"

void MeshRenderer::Describe(Fields& fields) {
    Renderer::Describe(fields);
    fields.Add<&MeshRenderer::_mesh, &MeshRenderer::outline, &MeshRenderer::castShadow, &MeshRenderer::opens>();
}

void MeshRenderer::OnCreated() {
    // One material for all that name none, so that equal things can share a draw.
    static const MaterialRef s_surface = Material::Make("Surface");
    FillMaterials(s_surface);
}

void MeshRenderer::Draw(DrawList& list, const CameraView& view) {
    if (!_mesh) return;
    const Mat4& matrix = transform().matrix();
    if (_placeVersion != transform().version()) {
        _placeVersion = transform().version();
        // The matrix is stored by columns, the instance wants rows; the fourth row is not needed
        // for a place.
        const Mat4 rows = glm::transpose(matrix);
        for (int row = 0; row < 3; ++row) _instance.rows[row] = rows[row];
        // The largest scale of the three axes, so that the scaled radius still encloses a part
        // stretched along one of them.
        _size = std::max({Length(Vec3(matrix[0])), Length(Vec3(matrix[1])), Length(Vec3(matrix[2]))});
    }
    const float quiet = yields * Environment::quiet;
    for (const MaterialRef& material : sharedMaterials()) {
        const bool isSurface = material->shader().isSurface();
        // The last version also grows with a new property block, which leaves the material itself
        // unchanged. With several surface materials the look is made anew at each of them.
        const std::tuple source(static_cast<const Material*>(material.get()), material->version(), materialsVersion());
        if (isSurface && _lookSource != source) {
            _lookSource = source;
            _instance.look = SurfaceLook::Of(*material, propertyBlock());
            _instance.look.emissive[3] = overEffects ? 255 : outline ? 153 : 0;
            _pass = _instance.look.Pass(*material);
        }
        // A copy, or stepping back would add up from frame to frame in the kept look.
        SurfaceInstance instance = _instance;
        if (quiet > 0) instance.look.StepBack(quiet);
        const bool isFaint = faint > 0 && !opens && _pass != eSurfacePass::Dissolving;
        if (isFaint) instance.look.extra[1] = std::uint8_t(faint * 255);
        for (const Mesh::Part& part : _mesh->parts()) {
            const Vec3 center(matrix * Vec4(part.center, 1));
            // The margin keeps things just out of sight whose shadows may still fall into the
            // picture.
            if (!view.Sees(center, part.radius * _size + DrawList::kShadowReach)) continue;
            if (isSurface)
                list.AddSurface(*_mesh, part, *material, opens ? eSurfacePass::Dissolving : _pass, instance,
                                {.outline = outline,
                                 .castShadow = castShadow,
                                 .showsThrough = showsThrough,
                                 .overScenery = overScenery,
                                 .overEffects = overEffects,
                                 .seenThrough = isFaint});
            else
                list.AddMesh(*_mesh, part, *material, instance, view.DepthOf(center));
        }
    }
}
