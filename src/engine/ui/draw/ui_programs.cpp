/*
 * Builds the shader programs for quads from shared pieces and sets them up for drawing. A fragment
 * shader is kHead, one body of kSources and kTail: the body becomes the inside of Paint(), which
 * Show() calls once, or several times for an effect. Programs without effect are made in the
 * constructor, for screen and scene, and Prepare compiles them; those with an effect are made when
 * Use first asks for them. Use must come right before the draw, as it selects the program and
 * gives it the values of the frame.
 */
#include "engine/ui/draw/ui_programs.h"

#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"
#include "engine/render/texture.h"

namespace {

// The vertex number gives the corner: 0 to 3 are (0,0), (1,0), (0,1), (1,1), a strip of two
// triangles. `part` cuts a piece out of the quad, in fractions. Shapes grow by one unit so that
// their smooth edge has room, and shadows by their softness; letters and pictures must not grow,
// or their texels would be stretched. `pixels` tells how many pixels one unit covers; the half is
// there because clip space is 2 wide.
constexpr std::string_view kVertexShader = R"(
layout(location=0) in vec3 middle; layout(location=1) in vec3 right; layout(location=2) in vec3 up;
layout(location=3) in vec2 half_; layout(location=4) in vec4 part; layout(location=5) in vec4 texels;
layout(location=6) in vec4 shape_; layout(location=7) in vec4 top; layout(location=8) in vec4 bottom;
layout(location=9) in vec4 edge_; layout(location=10) in vec3 flags;
uniform mat4 _Projection; uniform vec2 _ScreenSize, _TextureSize;
out vec2 place_; out vec2 texel_; out vec4 color;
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
    vec2 place = (at * 2. - 1.) * (half_ + padding);
    place_ = place;
    texel_ = mix(texels.xw, texels.zy, at) / _TextureSize;
    color = mix(bottom, top, clamp(place.y / half_.y * .5 + .5, 0., 1.));
    gl_Position = _Projection * vec4(middle + right * place.x + up * place.y, 1.);
    vec4 a = _Projection * vec4(middle, 1.), b = _Projection * vec4(middle + up, 1.);
    pixels = max(length((b.xy / b.w - a.xy / a.w) * _ScreenSize) * .5, .01);
})";

// box() is the distance to a box with round corners, negative inside. With a size of (50, 20) and
// a radius of 10, the place (55, 0) gives d = (15, -10) and so 15 + 0 - 10 = 5 units outside. The
// text ends within Paint(), which kTail closes.
constexpr std::string_view kHead = R"(
in vec2 place_; in vec2 texel_; in vec4 color;
flat in vec4 shape; flat in vec4 edge; flat in vec2 size; flat in float soft; flat in float pixels; flat in float gray;
uniform sampler2D _Atlas, _MobileBlur, _MobileStrongBlur;
uniform vec2 _ScreenSize;
out vec4 result;
vec2 place, texel;
float box() {
    vec2 d = abs(place) - size + shape.x;
    return length(max(d, 0.)) + min(max(d.x, d.y), 0.) - shape.x;
}
void Paint() {
)";

// PaintAside moves place and texel together, using the derivatives to learn how many texels a unit
// has, so shapes and letters shift alike. The glitch paints three times and takes red and blue
// from the outer two; colours are weighted by their alpha and divided by the joint cover, so that
// an empty copy adds no colour. Squaring at the end is a cheap step from screen colours to linear
// ones, and comes after the gray.
constexpr std::string_view kTail = R"(
}
// The same shape, drawn so many units aside.
void PaintAside(float units) {
    vec2 texels = dFdx(texel_) / max(abs(dFdx(place_.x)), 1e-4);
    place = place_ - vec2(units, 0.);
    texel = texel_ - texels * units;
    Paint();
}
#ifdef GLITCH
uniform vec4 _ScanLineJitter, _ColorDrift; uniform float _HorizontalShake;
float Noise(float x) { return fract(sin(x * 12.9898 + _ColorDrift.y * .013) * 43758.5453); }
void Show() {
    float width = size.x * 2., noise = Noise(floor(gl_FragCoord.y * .4)) * 2. - 1.;
    float aside = noise * step(_ScanLineJitter.y, abs(noise)) * _ScanLineJitter.x + (Noise(7.) - .5) * _HorizontalShake;
    float drift = sin(_ColorDrift.y) * _ColorDrift.x;
    PaintAside((aside + drift) * width);
    vec4 red = result;
    PaintAside((aside - drift) * width);
    vec4 blue = result;
    PaintAside(aside * width);
    float cover = max(max(red.a, blue.a), result.a);
    result = vec4(vec3(red.r * red.a, result.g * result.a, blue.b * blue.a) / max(cover, .001), cover);
}
#elif defined(SHINE)
uniform vec4 _ShineTex_ST; uniform float _ShineWidth;
void Show() {
    PaintAside(0.);
    float across = (place_.x + place_.y * .5) / max(size.x, size.y) * .25 + .5;
    result.rgb += smoothstep(_ShineWidth, 0., abs(fract(across - _ShineTex_ST.z) - .5)) * .6;
}
#else
void Show() { place = place_; texel = texel_; Paint(); }
#endif
void main() {
    Show();
    result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(.3, .59, .11))), gray);
#ifdef LINEAR
    result.rgb *= result.rgb;
#endif
})";

// A body reads place, texel, color and the flat inputs and has to write result. Distances are in
// units, and `pixels` turns them into pixels, so an edge fades over one pixel: a quarter of a
// pixel inside, the cover is .5 + .25 = .75. Rings measure angles in turns from the top, which is
// why atan gets x before y and is divided by a full circle.
struct Source {
    const char* name;
    // LETTERS takes the padding away in the vertex shader.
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
    float known = texture(_Atlas, texel).r, d = known - .502 + shape.z, sharp = shape.x * pixels;
    float inner = clamp(d * sharp + .5, 0., 1.), outer = clamp((d + shape.y) * sharp + .5, 0., 1.);
    outer *= min(known * 16., 1.);  // small ones are softer than the distances reach
    // Without an outline there is nothing to fade into but the ground.
    float outlined = step(.001, shape.y);
    result = vec4(mix(edge.rgb, color.rgb, max(inner, 1. - outlined)), mix(outer * edge.a * outlined, color.a, inner));)"},
    {"pictures", "LETTERS", R"(
    result = texture(_Atlas, texel) * color;
    result.a *= clamp(.5 - box() * pixels, 0., 1.);)"},
};

}  // namespace

// The effect brings its own leading blank, so letters with a glitch in the scene get "LETTERS
// GLITCH LINEAR".
ShaderProgram UiPrograms::Make(int kind, bool inScene, const std::string& effect) {
    const Source& source = kSources[kind];
    return {"Interface, " + std::string(source.name) + effect, kVertexShader,
            std::string(kHead) + std::string(source.body) + std::string(kTail),
            std::string(source.defines) + effect + (inScene ? " LINEAR" : "")};
}

// ProgramFor counts on this order: with five kinds, letters on the screen are at 3 and in the
// scene at 3 + 5 = 8.
UiPrograms::UiPrograms() {
    for (const bool inScene : {false, true})
        for (int kind = 0; kind < Count; ++kind) _programs.push_back(Make(kind, inScene, ""));
}

// Boxes and shadows share a program, so a panel and its shadow can be one run. The vertex shader
// tells them apart by comparing the kind with 1, so Shadow must keep that value.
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
    // For a number that is no kind, as the painter casts it from the instance.
    return Box;
}

void UiPrograms::Prepare() {
    // Programs in `_effects` are not among these.
    for (ShaderProgram& program : _programs) program.Prepare();
}

/// "Interface/Glitch" draws with what stands under GLITCH.
ShaderProgram& UiPrograms::ProgramFor(eProgram kind, const Material* effect, bool inScene) {
    if (!effect) return _programs[std::size_t(kind) + (inScene ? Count : 0)];
    // "Interface/Glitch" becomes " GLITCH". A name without a slash is taken whole, since npos + 1
    // is 0.
    std::string define = ' ' + effect->shader().name().substr(effect->shader().name().rfind('/') + 1);
    std::transform(define.begin(), define.end(), define.begin(),
                   [](char letter) { return char(std::toupper(letter)); });
    // Letters in the scene give " GLITCH3s". Materials of one shader share the program and differ
    // only in the values that Use applies.
    const std::string key = define + std::to_string(int(kind)) + (inScene ? "s" : "");
    const auto found = _effects.find(key);
    // A map does not move its entries, so the reference outlives later additions.
    return found != _effects.end() ? found->second : _effects.emplace(key, Make(kind, inScene, define)).first->second;
}

void UiPrograms::Use(eProgram kind, const Material* effect, const Frame& frame) {
    static const int s_projection = ShaderPropertyId("_Projection"), s_screen = ShaderPropertyId("_ScreenSize"),
                     s_textureSize = ShaderPropertyId("_TextureSize"), s_atlas = ShaderPropertyId("_Atlas"),
                     s_blur = ShaderPropertyId("_MobileBlur"), s_strongBlur = ShaderPropertyId("_MobileStrongBlur");
    // Without a picture of the scene a blurred panel is a tinted one.
    if (kind == Blur && !Shader::GetGlobalTexture(s_blur) && !Shader::GetGlobalTexture(s_strongBlur)) kind = Box;
    // The kind may have become Box just above, so the program and the textures below must go by
    // the changed one.
    ShaderProgram& program = ProgramFor(kind, effect, frame.inScene);
    program.Use();
    if (effect) effect->Apply(program);
    // After the material, so that none of its values can replace those of the frame.
    program.Set(s_projection, frame.projection);
    program.Set(s_screen, frame.screen);
    if (kind == Blur) Shader::ApplyGlobals(program);
    Texture* texture = kind == Glyph ? &frame.atlas : kind == Picture ? frame.pictures : nullptr;
    // Boxes, rings and blurs read no atlas, and the picture texture may be null.
    if (!texture) return;
    program.Set(s_atlas, *texture);
    program.Set(s_textureSize, Vec2(texture->width(), texture->height()));
}
