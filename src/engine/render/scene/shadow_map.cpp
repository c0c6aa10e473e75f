#include "engine/render/scene/shadow_map.h"

#include <GLES3/gl3.h>

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/texture_format.h"

namespace {

/// Shadows are thrown by what stands between these heights.
constexpr float kLowest = -0.2f;
constexpr float kHighest = 2.5f;
/// Nobody looks for shadows further away, nor so many times as far as the nearest ground in the picture: a camera that
/// looks over a stage wants its map for what stands in front.
constexpr float kFarthest = 60;
constexpr float kReach = 3;
/// The area grows in steps, so that it does not breathe with every turn of the camera.
constexpr float kSizeStep = 1;

/// The corners of what the view sees between two heights.
std::array<Vec3, 8> SeenGround(const CameraView& view) {
    const Mat4 toWorld = glm::inverse(view.viewProjection);
    std::array<Vec3, 4> ways;
    float farthest = kFarthest;
    for (int i = 0; i < 4; ++i) {
        const Vec2 place(i & 1 ? 1 : -1, i & 2 ? 1 : -1);
        const Vec4 far = toWorld * Vec4(place, 1, 1);
        ways[std::size_t(i)] = Normalize(Vec3(far) / far.w - view.position);
        const float drop = -ways[std::size_t(i)].y, height = view.position.y - kLowest;
        if (drop > 1e-4f && height > 0) farthest = std::min(farthest, height / drop * kReach);
    }
    std::array<Vec3, 8> corners;
    for (int i = 0; i < 4; ++i) {
        const Vec3& way = ways[std::size_t(i)];
        for (int j = 0; j < 2; ++j) {
            const float height = j ? kHighest : kLowest;
            // A ray that looks up or runs level never comes down: it ends where it becomes too far.
            const float down = view.position.y - height;
            const float distance = way.y * down < -1e-4f ? -down / way.y : farthest;
            Vec3 point = view.position + way * std::min(distance, farthest);
            point.y = std::clamp(point.y, kLowest, kHighest);
            corners[std::size_t(i * 2 + j)] = point;
        }
    }
    return corners;
}

}  // namespace

ShadowMap::ShadowMap(int side) : Texture(side, side, eTextureFormat::Depth16) {}

void ShadowMap::Create() {
    _name.Set(NewTexture(_format, _width, _height));
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_FUNC, GL_LEQUAL);

    unsigned target = 0;
    glGenFramebuffers(1, &target);
    _target.Set(target);
    int before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, target);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, _name.Get(), 0);
    const unsigned none = GL_NONE;
    glDrawBuffers(1, &none);
    glBindFramebuffer(GL_FRAMEBUFFER, before);
}

void ShadowMap::Bind(int unit) {
    glActiveTexture(GL_TEXTURE0 + unsigned(unit));
    if (_name.IsNone()) Create();
    glBindTexture(GL_TEXTURE_2D, _name.Get());
}

void ShadowMap::BindTarget() {
    if (_name.IsNone()) Create();
    glBindFramebuffer(GL_FRAMEBUFFER, _target.Get());
    glViewport(0, 0, _width, _height);
}

Mat4 ShadowMap::Fit(const CameraView& view, const Vec3& towardsSun) const {
    // Along the view: the longer side of the ground lies along one side of the map.
    const Vec3 along = SquaredLength(Flat(view.forward)) > 1e-6f ? Flat(view.forward) : kForward;
    const Mat4 turn = glm::lookAtLH(Vec3(0), -towardsSun, along);
    Vec3 low(1e9f), high(-1e9f);
    for (const Vec3& corner : SeenGround(view)) {
        const Vec3 seen(turn * Vec4(corner, 1));
        low = glm::min(low, seen);
        high = glm::max(high, seen);
    }
    const Vec3 size = glm::ceil((high - low) / kSizeStep + 0.5f) * kSizeStep;
    const Vec2 pixel = Vec2(size) / Vec2(_width, _height);
    const Vec2 corner = glm::floor(Vec2(low) / pixel) * pixel;
    constexpr float kMargin = 6;  // for tall things between the sun and the ground
    const Mat4 projection =
        glm::orthoLH_NO(corner.x, corner.x + size.x, corner.y, corner.y + size.y, low.z - kMargin, high.z + 1);
    return projection * turn;
}
