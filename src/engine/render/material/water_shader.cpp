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

// The height of a point says how far out it lies, from 0 where water meets land to 1 in the open: all of it is drawn
// flat.
constexpr std::string_view kSurfVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
out vec3 place;
out float clear;
out vec3 hue;
void main() {
    vec3 world = Placed(vec3(position.x, 0., position.z));
    gl_Position = viewProjection * vec4(world, 1.);
    place = vec3(world.xz, position.y);
    float far = clamp((gl_Position.w - fogRange.z) * fogRange.w, 0., 1.);
    clear = 1. - far * far;
    vec3 light = skyColor.rgb + keyColor.rgb * keyDirection.y;
    hue = mix(vec3(1.), light / max(max(light.r, light.g), max(light.b, 0.01)), 0.8);
}
)";

// Shallow water is paler. Foam clings to the land and breathes, and where there are waves one line after the other
// comes in and breaks up on its way.
constexpr std::string_view kSurfFragment = R"(
in vec3 place;
in float clear;
in vec3 hue;
uniform vec4 _TintColor;
uniform vec4 _Foam_ST;
uniform float _Waves;
out vec4 result;

void main() {
    float time = _Foam_ST.z * 20.;
    vec2 p = place.xy;
    float bends = sin(p.x * 2.3 + p.y * 1.1 + time * 0.5) + sin(p.y * 2.9 - p.x * 1.7 - time * 0.4);
    float away = place.z + 0.045 * bends;
    float rim = 0.2 + 0.05 * sin(time * 1.1 + p.x * 0.4);
    float foam = smoothstep(rim + 0.03, rim - 0.03, away);
    float way = fract(time * 0.16 + 0.05 * sin(p.x * 0.7 + p.y * 0.5));
    float line = smoothstep(0.05, 0.02, abs(away - 1. + 0.7 * way)) * smoothstep(-0.5, 0.3, sin(p.x * 1.3 - p.y * 1.9) + 1. - way);
    foam = max(foam, line * _Waves * min(1., 4. * way * (1. - way)));
    float shallow = 0.3 * (1. - place.z) * (1. - place.z);
    result = vec4(_TintColor.rgb * hue, 1.) * (max(foam * _TintColor.a, shallow) * clear);
}
)";

// Deep water keeps warnings off: they end with the floor. So does what rises from it and stays below the floor, such as
// rocks. A flood that lies on the floor doesn't.
constexpr std::string_view kDeepVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
void main() {
    const float kBelowFloor = -0.15;
    vec3 world = Placed(position);
    gl_Position = world.y < -0.3 ? viewProjection * vec4(world.x, kBelowFloor, world.z, 1.) : vec4(0., 0., 2., 1.);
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
    shaders.push_back({.name = "Surf",
                       .properties = {{"_TintColor", eType::Color, {1, 1, 1, 1}},
                                      {"_Foam", eType::Texture},
                                      {"_Waves", eType::Float}},
                       .passes = {{kSurfFragment,
                                   kSurfVertex,
                                   "",
                                   {.blend = eBlend::Premultiplied, .cull = eCull::Back, .depthTest = true}}}});
}
