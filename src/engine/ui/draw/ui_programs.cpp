#include "engine/ui/draw/ui_programs.h"

#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"
#include "engine/render/texture.h"

namespace {

constexpr std::string_view kVertexShader = R"(
layout(location=0) in vec3 middle; layout(location=1) in vec3 right; layout(location=2) in vec3 up;
layout(location=3) in vec2 half_; layout(location=4) in vec4 part; layout(location=5) in vec4 texels;
layout(location=6) in vec4 shape_; layout(location=7) in vec4 top; layout(location=8) in vec4 bottom;
layout(location=9) in vec4 edge_; layout(location=10) in vec3 flags;
uniform mat4 _Projection; uniform vec2 _ScreenSize, _TextureSize;
out vec2 place; out vec2 texel; out vec4 color;
flat out vec4 shape; flat out vec4 edge; flat out vec2 size; flat out float soft; flat out float pixels;
flat out float gray;
void main() {
    gray = flags.y; shape = shape_; edge = edge_; size = half_;
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vec2 at = mix(part.xy, part.zw, corner);
    soft = flags.x == 1. ? 1. : 0.;
#ifdef LETTERS
    float padding = 0.;
#else
    float padding = mix(1., shape.y, soft);
#endif
    place = (at * 2. - 1.) * (half_ + padding);
    texel = mix(texels.xw, texels.zy, at) / _TextureSize;
    color = mix(bottom, top, clamp(place.y / half_.y * .5 + .5, 0., 1.));
    gl_Position = _Projection * vec4(middle + right * place.x + up * place.y, 1.);
    vec4 a = _Projection * vec4(middle, 1.), b = _Projection * vec4(middle + up, 1.);
    pixels = max(length((b.xy / b.w - a.xy / a.w) * _ScreenSize) * .5, .01);
})";

constexpr std::string_view kHead = R"(
in vec2 place; in vec2 texel; in vec4 color;
flat in vec4 shape; flat in vec4 edge; flat in vec2 size; flat in float soft; flat in float pixels; flat in float gray;
uniform sampler2D _Atlas, _MobileBlur, _MobileStrongBlur;
uniform vec2 _ScreenSize;
out vec4 result;
float box() {
    vec2 d = abs(place) - size + shape.x;
    return length(max(d, 0.)) + min(max(d.x, d.y), 0.) - shape.x;
}
void main() {
)";

constexpr std::string_view kTail = R"(
    result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(.3, .59, .11))), gray);
#ifdef LINEAR
    result.rgb *= result.rgb;
#endif
})";

struct Source {
    const char* name;
    const char* defines;
    std::string_view body;
};

// In the order of eProgram.
constexpr Source kSources[] = {
    {"boxes", "", R"(
    // A shadow is a box without rim whose edge takes its time.
    float d = box();
    float cover = clamp(.5 - d * mix(pixels, .5 / max(shape.y, .01), soft), 0., 1.);
    float rim = clamp(.5 + (d + shape.y) * pixels, 0., 1.) * step(.01, shape.y) * (1. - soft);
    vec4 c = mix(color, edge, rim * edge.a);
    float shine = clamp(.5 + (d + shape.y + shape.z) * pixels, 0., 1.) * (1. - rim) * step(.01, shape.z);
    c.rgb += shine * clamp(place.y / size.y * 1.5, 0., 1.) * shape.w;
    cover = mix(cover, cover * cover * (3. - 2. * cover), soft);
    result = vec4(c.rgb, max(c.a, rim * edge.a) * cover);)"},
    {"rings", "", R"(
    float r = length(place), width = shape.x * .5;
    float turn = fract(atan(place.x, place.y) * .15915494 - shape.y);
    float d = abs(r - size.x + width) - width;
    float end = shape.z >= 1. ? -1. : turn < shape.z ? -min(shape.z - turn, turn) : min(turn - shape.z, 1. - turn);
    result = vec4(color.rgb, color.a * clamp(.5 - max(d, end * 6.2831853 * r) * pixels, 0., 1.));)"},
    {"blurs", "", R"(
    vec2 at = gl_FragCoord.xy / _ScreenSize;
    vec3 behind = shape.w > 0. ? texture(_MobileStrongBlur, at).rgb : texture(_MobileBlur, at).rgb;
    result = vec4(mix(behind, color.rgb, color.a), edge.a * clamp(.5 - box() * pixels, 0., 1.));)"},
    {"letters", "LETTERS", R"(
    float d = texture(_Atlas, texel).r - .502 + shape.z, sharp = shape.x * pixels;
    float inner = clamp(d * sharp + .5, 0., 1.), outer = clamp((d + shape.y) * sharp + .5, 0., 1.);
    // Without an outline there is nothing to fade into but the ground.
    float outlined = step(.001, shape.y);
    result = vec4(mix(edge.rgb, color.rgb, max(inner, 1. - outlined)), mix(outer * edge.a * outlined, color.a, inner));)"},
    {"pictures", "LETTERS", R"(
    result = texture(_Atlas, texel) * color;
    result.a *= clamp(.5 - box() * pixels, 0., 1.);)"},
};

}  // namespace

UiPrograms::UiPrograms() {
    for (const bool inScene : {false, true})
        for (const Source& source : kSources)
            _programs.emplace_back(std::string("Interface, ") + source.name, kVertexShader,
                                   std::string(kHead) + std::string(source.body) + std::string(kTail),
                                   std::string(source.defines) + (inScene ? " LINEAR" : ""));
}

UiPrograms::eProgram UiPrograms::For(UiQuad::eKind kind) {
    switch (kind) {
        case UiQuad::eKind::Box:
        case UiQuad::eKind::Shadow:
            return Box;
        case UiQuad::eKind::Ring:
            return Ring;
        case UiQuad::eKind::Blur:
            return Blur;
        case UiQuad::eKind::Glyph:
            return Glyph;
        case UiQuad::eKind::Picture:
            return Picture;
    }
    return Box;
}

void UiPrograms::Prepare() {
    for (ShaderProgram& program : _programs) program.Prepare();
}

void UiPrograms::Use(eProgram kind, const Frame& frame) {
    static const int s_projection = ShaderPropertyId("_Projection"), s_screen = ShaderPropertyId("_ScreenSize"),
                     s_textureSize = ShaderPropertyId("_TextureSize"), s_atlas = ShaderPropertyId("_Atlas"),
                     s_blur = ShaderPropertyId("_MobileBlur"), s_strongBlur = ShaderPropertyId("_MobileStrongBlur");
    // Without a picture of the scene a blurred panel is a tinted one.
    if (kind == Blur && !Shader::GetGlobalTexture(s_blur) && !Shader::GetGlobalTexture(s_strongBlur)) kind = Box;
    ShaderProgram& program = _programs[std::size_t(kind) + (frame.inScene ? Count : 0)];
    program.Use();
    program.Set(s_projection, frame.projection);
    program.Set(s_screen, frame.screen);
    if (kind == Blur) Shader::ApplyGlobals(program);
    Texture* texture = kind == Glyph ? &frame.atlas : kind == Picture ? frame.pictures : nullptr;
    if (!texture) return;
    program.Set(s_atlas, *texture);
    program.Set(s_textureSize, Vec2(texture->width(), texture->height()));
}
