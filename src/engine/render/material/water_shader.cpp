#include "engine/render/material/engine_shaders.h"
#include "engine/render/material/frame_block.h"
#include "engine/render/material/shader.h"

namespace {

using eType = ShaderProperty::eType;

constexpr std::string_view kVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
out vec2 place;
out float clear;
void main() {
    vec3 world = Placed(position);
    gl_Position = viewProjection * vec4(world, 1.);
    place = world.xz;
    float far = clamp((gl_Position.w - fogRange.z) * fogRange.w, 0., 1.);
    clear = 1. - far * far;
}
)";

// Foam lies in cells that are longer than wide, some of them empty. Two layers drift at different speeds, so that the
// pattern never stands still.
constexpr std::string_view kFragment = R"(
in vec2 place;
in float clear;
uniform vec4 _TintColor;
uniform vec4 _Foam_ST;
out vec4 result;

float Foam(vec2 p, float seed) {
    vec2 cell = floor(p), inside = fract(p) - 0.5;
    vec3 mixed = fract(vec3(cell.xyx + seed) * 0.1031);
    mixed += dot(mixed, mixed.yzx + 33.33);
    float a = fract((mixed.x + mixed.y) * mixed.z), b = fract(a * 57.31);
    vec2 away = (inside - vec2(a - 0.5, b - 0.5) * vec2(0.4, 0.7)) / vec2(0.12 + 0.18 * b, 0.07);
    return step(0.55, a) * smoothstep(1., 0.5, dot(away, away));
}

void main() {
    vec2 p = place * vec2(0.34, 0.9);
    float foam = Foam(p + _Foam_ST.zw, 0.) + 0.6 * Foam(p * 1.3 + _Foam_ST.zw * 1.6, 4.);
    result = vec4(_TintColor.rgb, 1.) * (min(foam, 1.) * _TintColor.a * clear);
}
)";

// Deep water keeps warnings off: they end with the floor. A flood that lies on the floor doesn't.
constexpr std::string_view kDeepVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
void main() {
    vec3 world = Placed(position);
    gl_Position = world.y < -0.3 ? viewProjection * vec4(world, 1.) : vec4(0., 0., 2., 1.);
}
)";
constexpr std::string_view kNothing = "void main() {}";

}  // namespace

void AddWaterShader(std::vector<ShaderSource>& shaders) {
    shaders.push_back({.name = "Foam",
                       .properties = {{"_TintColor", eType::Color, {1, 1, 1, 1}}, {"_Foam", eType::Texture}},
                       .passes = {{kFragment, kVertex, "", {.blend = eBlend::Premultiplied, .depthTest = true}},
                                  {kNothing,
                                   kDeepVertex,
                                   "",
                                   {.depthTest = true, .colors = false, .keepFree = eKeepFree::ClaimedByWater}}}});
}
