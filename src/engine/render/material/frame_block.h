#pragma once
#include "engine/core/math.h"

/// What all shaders of a scene share: camera, light, fog. Written once a frame; the names are those of the shaders.
/// Every member is four floats wide or a multiple of it, which is how OpenGL lays out such a block.
struct FrameBlock {
    static constexpr int kMostLights = 12;

    Mat4 viewProjection{1};
    Mat4 shadowProjection{1};
    /// Towards the light; w: how much thinner than elsewhere strikes are in the middle of `opening`.
    Vec4 keyDirection{0, 1, 0, 0};
    Vec4 keyColor{0};
    Vec4 skyColor{0};     // w: how brightly lamps burn
    Vec4 groundColor{0};  // w: how far scenery steps back
    Vec4 rimColor{0};
    /// Towards the camera, the same everywhere: it is far away. w: see `opening`.
    Vec4 viewDirection{0, 1, 0, 0};
    /// Between light and camera; w: what PullForward needs of the projection.
    Vec4 halfway{0, 1, 0, 0};
    Vec4 fogLow{0};
    Vec4 fogHigh{0};
    /// Height and distance at which fog begins, each with the reach over which it thickens.
    Vec4 fogRange{0};
    /// 1 / width, 1 / height of the target, size of a shadow pixel, number of point lights.
    Vec4 sizes{0};
    /// Where surfaces that open are seen through: the middle in pixels, 1 / the radius; from how many metres on nothing
    /// opens, and by how many that is less a radius further up.
    Vec4 opening{0};
    /// The middle of the floor, x and z, and 1 / half its extents; 0 where it has no end.
    Vec4 floorPlace{0};
    Vec4 lightPlaces[kMostLights]{};  // w: 1 / range²
    Vec4 lightColors[kMostLights]{};
};

/// The same for GLSL. Colours are linear.
#define FRAME_BLOCK                                                                               \
    "layout(std140) uniform Frame {\n"                                                            \
    "    mat4 viewProjection; mat4 shadowProjection;\n"                                           \
    "    vec4 keyDirection, keyColor, skyColor, groundColor, rimColor, viewDirection, halfway;\n" \
    "    vec4 fogLow, fogHigh, fogRange, sizes, opening, floorPlace;\n"                           \
    "    vec4 lightPlaces[12], lightColors[12];\n"                                                \
    "};\n"

/// Changes the depth of a vertex as if it were so many metres nearer, without moving it in the picture.
#define DEPTH_SHIFT                                                                       \
    "void PullForward(float metres) {\n"                                                  \
    "    float w = gl_Position.w, slope = halfway.w * w;\n"                               \
    "    gl_Position.z = slope + (gl_Position.z - slope) * (w / max(w - metres, 0.1));\n" \
    "}\n"

/// Where an instance stands: points and normals of its mesh, seen from the world.
#define INSTANCE_PLACE                                                                    \
    "layout(location = 4) in vec4 row0;\n"                                                \
    "layout(location = 5) in vec4 row1;\n"                                                \
    "layout(location = 6) in vec4 row2;\n"                                                \
    "vec3 Placed(vec3 point) {\n"                                                         \
    "    vec4 p = vec4(point, 1.);\n"                                                     \
    "    return vec3(dot(row0, p), dot(row1, p), dot(row2, p));\n"                        \
    "}\n"                                                                                 \
    "// Stretched parts: normals divide by the square of the stretch.\n"                  \
    "vec3 Turned(vec3 v) {\n"                                                             \
    "    v /= row0.xyz * row0.xyz + row1.xyz * row1.xyz + row2.xyz * row2.xyz;\n"         \
    "    return normalize(vec3(dot(row0.xyz, v), dot(row1.xyz, v), dot(row2.xyz, v)));\n" \
    "}\n"
