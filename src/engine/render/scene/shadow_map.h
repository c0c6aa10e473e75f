#pragma once
#include "engine/core/math.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/texture.h"

/// How far everything is from the sun: what it does not see lies in shadow.
class ShadowMap final : public Texture {
public:
    explicit ShadowMap(int side);

    void Bind(int unit) override;
    void BindTarget();

    /// The sun's own camera, laid over what the view sees of the ground. Moves in whole pixels, so that the edges of
    /// shadows do not crawl while the camera follows somebody.
    Mat4 Fit(const CameraView& view, const Vec3& towardsSun) const;

private:
    void Create();

    GlName _name = GlName::Texture();
    GlName _target = GlName::Framebuffer();
};
