/*
 * Takes the four side planes from the rows of viewProjection, scaled to unit normals so that Sees
 * can compare distances with a radius.
 */
#include "engine/render/scene/camera_view.h"

void CameraView::FindSides() {
    const Mat4 rows = glm::transpose(viewProjection);
    sides = {rows[3] + rows[0], rows[3] - rows[0], rows[3] + rows[1], rows[3] - rows[1]};
    for (Vec4& side : sides) side /= Length(Vec3(side));
}
