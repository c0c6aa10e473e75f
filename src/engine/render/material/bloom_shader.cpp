/*
 * Holds the GLSL for a glow around bright things and for the finished picture, and registers it as
 * one shader with several passes. The prefilter keeps what is brighter than a threshold, the
 * downsample pass shrinks a picture softly, and the upsample pass spreads a picture and adds it to
 * another. The composite pass lays the glow over the scene, then grades the result. Values travel
 * between the passes only through textures and the uniforms named in the property list.
 */
#include "engine/render/material/engine_shaders.h"
#include "engine/render/material/shader.h"

namespace {

using eType = ShaderProperty::eType;

// Averages four diagonal neighbours after cutting each one down. The colour is scaled as a whole,
// so its hue stays: at the default threshold of 1.82 a brightness of 3 keeps 1.18 / 3, about 0.39,
// and anything up to 1.82 turns black. The cap stops a single extreme pixel from flooding the
// glow, and 1e-4 avoids dividing by zero on black.
constexpr std::string_view kPrefilter = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize;
uniform float _Threshold, _BrightnessMax;
out vec4 result;
vec3 Bright(vec2 offset) {
    vec3 color = min(texture(_MainTex, uv + offset * _MainTex_TexelSize.xy).rgb, vec3(_BrightnessMax));
    float brightness = max(color.r, max(color.g, color.b));
    return color * (max(brightness - _Threshold, 0.) / max(brightness, 1e-4));
}
void main() {
    result = vec4((Bright(vec2(-1., -1.)) + Bright(vec2(1., -1.)) + Bright(vec2(-1., 1.)) + Bright(vec2(1., 1.))) * 0.25, 1.);
}
)";

// The vector d holds both signs of one source texel, so xy, zy, xw and zw name the four diagonal
// neighbours. With linear filtering and a target of half the size, each read blends four texels
// and a pixel covers 4 by 4 of them.
constexpr std::string_view kDownsample = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize;
out vec4 result;
void main() {
    vec4 d = _MainTex_TexelSize.xyxy * vec4(-1., -1., 1., 1.);
    result = 0.25 * (texture(_MainTex, uv + d.xy) + texture(_MainTex, uv + d.zy) + texture(_MainTex, uv + d.xw) +
                     texture(_MainTex, uv + d.zw));
}
)";

// Here _MainTex is the picture to spread and _BaseTex the one it is added to. The sum is not
// averaged, so glow builds up when the pass is repeated. The default _SampleScale of 0.5 gives
// offsets of exactly one texel.
constexpr std::string_view kUpsample = R"(
in vec2 uv;
uniform sampler2D _MainTex, _BaseTex;
uniform vec4 _MainTex_TexelSize;
uniform float _SampleScale;
out vec4 result;
void main() {
    vec4 d = _MainTex_TexelSize.xyxy * vec4(-1., -1., 1., 1.) * (_SampleScale * 2.);
    vec4 wide = 0.25 * (texture(_MainTex, uv + d.xy) + texture(_MainTex, uv + d.zy) + texture(_MainTex, uv + d.xw) +
                        texture(_MainTex, uv + d.zw));
    result = texture(_BaseTex, uv) + wide;
}
)";

// The finished picture: the scene with its glow, anti-aliased, graded and in the screen's own scale.
constexpr std::string_view kComposite = R"(
in vec2 uv;
uniform sampler2D _MainTex, _BaseTex;
uniform vec4 _BaseTex_TexelSize;
uniform float _Intensity;
#ifdef DIRT
uniform sampler2D _DirtTex;
uniform float _DirtIntensity;
#endif
out vec4 result;

const vec3 kWeights = vec3(0.3, 0.59, 0.11);

// As the screen shows it. What is brighter than the screen keeps its hue, and turns a little towards white.
vec3 Scene(vec2 offset) {
    vec3 color = texture(_BaseTex, uv + offset * _BaseTex_TexelSize.xy).rgb;
    float peak = max(max(color.r, max(color.g, color.b)), 1.);
    return sqrt(color * (1. / peak) + (1. - 1. / peak) * 0.03);
}

#ifdef FXAA
// Near enough to that of the shown colour, and cheap.
float Luma(vec2 offset) {
    return sqrt(min(dot(texture(_BaseTex, uv + offset * _BaseTex_TexelSize.xy).rgb, kWeights), 1.));
}

// Blurs along edges, never across them.
vec3 Smoothed() {
    float middle = Luma(vec2(0.)), a = Luma(vec2(-0.5, -0.5)), b = Luma(vec2(0.5, -0.5));
    float c = Luma(vec2(-0.5, 0.5)), d = Luma(vec2(0.5, 0.5));
    float low = min(middle, min(min(a, b), min(c, d))), high = max(middle, max(max(a, b), max(c, d)));
    vec2 along = vec2((c + d) - (a + b), (a + c) - (b + d));
    float least = min(abs(along.x), abs(along.y)) + max((a + b + c + d) * 0.03125, 0.0078);
    along = clamp(along / least, -8., 8.);
    vec3 near = 0.5 * (Scene(along / -6.) + Scene(along / 6.));
    vec3 wide = near * 0.5 + 0.25 * (Scene(along * -0.5) + Scene(along * 0.5));
    float wideLuma = sqrt(dot(wide * wide, kWeights));
    return wideLuma < low || wideLuma > high ? near : wide;
}
#endif

void main() {
#ifdef FXAA
    vec3 color = Smoothed();
#else
    vec3 color = Scene(vec2(0.));
#endif
    vec3 glow = texture(_MainTex, uv).rgb * _Intensity;
#ifdef DIRT
    glow *= 1. + texture(_DirtTex, uv).rgb * _DirtIntensity;
#endif
    color *= color;
    color = sqrt(color + glow * (1. - color * 0.6));

    color = mix(vec3(dot(color, kWeights)), color, 1.1);
    color = mix(color, color * color * (3. - 2. * color), 0.38);
    vec2 fromMiddle = uv - 0.5;
    color *= 1. - dot(fromMiddle, fromMiddle) * 0.34;
    vec2 fromSun = vec2(uv.x, (1. - uv.y) * 1.2);
    color += vec3(1., 0.62, 0.25) * color * (1. - color) * (0.42 * max(1. - dot(fromSun, fromSun) * 0.7, 0.));
    result = vec4(color, 1.);
}
)";

}  // namespace

// In the composite pass, Scene returns square roots, so main squares the colour before adding glow
// and takes the root again for grading. A scene colour of (4, 2, 0) is divided by its peak to (1,
// 0.5, 0) and lifted by 0.0225 before the root. White takes only 0.4 of the glow, which keeps
// bright areas from washing out. Smoothed falls back to its narrow blur when the wide one leaves
// the brightness range of its surroundings, a sign that it crossed an edge. Last, corners lose 17
// percent and mid-tones near uv (0, 1) turn warmer.
void AddBloomShader(std::vector<ShaderSource>& shaders) {
    // Passes are chosen by their index here, so a new one belongs at the end: 0 prefilter, 1
    // downsample, 2 upsample, 3 copy, 4 composite. Property names must match the uniforms in the
    // GLSL. FXAA and DIRT switch parts of the composite pass alone, and DIRT brightens only the
    // glow, so a dirty lens stays invisible where nothing glows.
    shaders.push_back({.name = "Bloom",
                       .properties = {{"_MainTex", eType::Texture},
                                      {"_BaseTex", eType::Texture},
                                      {"_DirtTex", eType::Texture},
                                      {"_Threshold", eType::Float, {1.82f, 0, 0, 0}},
                                      {"_BrightnessMax", eType::Float, {5, 0, 0, 0}},
                                      {"_SampleScale", eType::Float, {0.5f, 0, 0, 0}},
                                      {"_Intensity", eType::Float, {0.5f, 0, 0, 0}},
                                      {"_DirtIntensity", eType::Float}},
                       .passes = {{kPrefilter}, {kDownsample}, {kUpsample}, {kCopyPass}, {kComposite}},
                       .keywords = {"FXAA", "DIRT"}});
}
