#pragma once
#include <array>

#include "engine/core/math.h"

/// From where a picture is seen. Valid for one frame.
struct CameraView {
    Mat4 viewProjection{1};
    Vec3 position{0};
    Vec3 right{1, 0, 0};
    Vec3 up{0, 1, 0};
    Vec3 forward{0, 0, 1};
    /// Pixels of the picture that is drawn, which can be fewer than the window has.
    glm::ivec2 targetSize{0, 0};
    /// Depth in the picture for each metre of it, far away: (far + near) / (far - near).
    float depthSlope = 1;
    /// A bit for each layer that is seen.
    unsigned layers = ~0u;
    /// Left, right, bottom, top; positive inside.
    std::array<Vec4, 4> sides{};

    void FindSides();
    bool Sees(const Vec3& center, float radius) const {
        for (const Vec4& side : sides)
            if (glm::dot(Vec3(side), center) + side.w < -radius) return false;
        return true;
    }
    float DepthOf(const Vec3& point) const { return glm::dot(point - position, forward); }
};
