/*
 * Declares the shaders that turn one picture into another, as GLSL text with the properties and
 * passes around it. `Effect` puts the source picture `_MainTex` before the properties of each
 * effect, and `AddPictureShaders` appends the finished sources to the caller's list. None of the
 * passes here names a vertex shader, so `Shader::Build` gives them the one that covers the whole
 * target and supplies `uv`.
 */
#include "engine/render/material/engine_shaders.h"
#include "engine/render/material/shader.h"

// Pictures into pictures. Scene textures hold linear light, brighter than 1 where something glows.

namespace {

using eType = ShaderProperty::eType;

// Nine samples that lie between four pixels each: a blur five pixels wide.
constexpr std::string_view kGaussianBlur = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform vec4 _MainTex_TexelSize;
out vec4 result;
vec4 At(float x, float y) { return texture(_MainTex, uv + vec2(x, y) * 1.2 * _MainTex_TexelSize.xy); }
void main() {
    result = At(0., 0.) * 0.142 + (At(-1., 0.) + At(1., 0.) + At(0., -1.) + At(0., 1.)) * 0.1175 +
             (At(-1., -1.) + At(1., -1.) + At(-1., 1.) + At(1., 1.)) * 0.097;
}
)";

// Leaves the mixing to the blend state: the factor goes out as alpha, so the pass needs
// `eBlend::Alpha` to have any effect on what the target already holds.
constexpr std::string_view kCameraBlur = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform float _BlendFactor;
out vec4 result;
void main() { result = vec4(texture(_MainTex, uv).rgb, _BlendFactor); }
)";

// Turns the colour around the grey axis, whose parts are 1 / sqrt(3) = 0.57735, so greys stay as
// they are. `_Hue` counts whole turns: 1/3 takes pure red to pure green. The turn can leave parts
// below 0, which are cut off.
constexpr std::string_view kHue = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform float _Hue;
out vec4 result;
void main() {
    const vec3 axis = vec3(0.57735);
    vec3 color = texture(_MainTex, uv).rgb;
    float angle = _Hue * 6.28319, c = cos(angle);
    color = color * c + cross(axis, color) * sin(angle) + axis * dot(axis, color) * (1. - c);
    result = vec4(max(color, 0.), 1.);
}
)";

// The table is made for the screen's own scale; what shines brighter keeps its brightness.
constexpr std::string_view kTable = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform sampler3D _LUTTex;
out vec4 result;
void main() {
    vec3 color = texture(_MainTex, uv).rgb;
    float peak = max(max(color.r, max(color.g, color.b)), 1.);
    float side = float(textureSize(_LUTTex, 0).x);
    vec3 place = sqrt(color / peak) * ((side - 1.) / side) + 0.5 / side;
    vec3 graded = texture(_LUTTex, place).rgb;
    result = vec4(graded * graded * peak, 1.);
}
)";

// _SplitValue says how far red, green and blue part, _SplitPower by how many thousandths of the picture.
constexpr std::string_view kSplit = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform float _SplitPower;
uniform vec4 _SplitValue;
out vec4 result;
void main() {
#ifdef WHOLE
    vec2 way = vec2(_SplitPower * 0.001, 0.);
#else
    vec2 way = (uv - 0.5) * (_SplitPower * 0.004);
#endif
    result = vec4(texture(_MainTex, uv + way * _SplitValue.r).r, texture(_MainTex, uv + way * _SplitValue.a).g,
                  texture(_MainTex, uv - way * _SplitValue.b).b, 1.);
}
)";

constexpr std::string_view kRadialBlur = R"(
in vec2 uv;
uniform sampler2D _MainTex;
uniform float _BlurStrength, _BlurWidth;
out vec4 result;
void main() {
    vec2 way = (0.5 - uv) * _BlurWidth * 0.2;
    vec3 sum = vec3(0.);
    for (int i = 0; i < 8; i++) sum += texture(_MainTex, uv + way * (float(i) / 8.)).rgb;
    float outside = clamp(length(uv - 0.5) * 2. * _BlurStrength, 0., 1.);
    result = vec4(mix(texture(_MainTex, uv).rgb, sum / 8., outside), 1.);
}
)";

// `_MainTex` comes first, so it has the place 0 in each effect. No keywords are set, which makes
// one program for each pass.
ShaderSource Effect(std::string name, std::vector<ShaderProperty> properties, std::vector<ShaderPass> passes) {
    properties.insert(properties.begin(), {"_MainTex", eType::Texture});
    return {.name = std::move(name), .properties = std::move(properties), .passes = std::move(passes)};
}

}  // namespace

void AddPictureShaders(std::vector<ShaderSource>& shaders) {
    shaders.push_back(Effect("Hidden/Copy", {}, {{kCopyPass}}));
    // The weights add up to 1, as 0.142 + 4 * 0.1175 + 4 * 0.097, so repeated passes neither
    // brighten nor darken the picture.
    shaders.push_back(Effect("Hidden/GaussianBlur_Mobile", {}, {{kGaussianBlur}}));
    shaders.push_back(Effect("PostProcess/CameraBlur", {{"_BlendFactor", eType::Float, {0.5f, 0, 0, 0}}},
                             {{kCameraBlur, {}, "", {.blend = eBlend::Alpha}}}));
    shaders.push_back(Effect("PostProcess/Hue", {{"_Hue", eType::Float}}, {{kHue}}));
    // Light of (4, 1, 0) has a peak of 4 and is looked up at the roots of (1, 0.25, 0), that is
    // (1, 0.5, 0); the answer is squared and multiplied by 4 again. The scaling by `side` aims at
    // the middles of the outer cells: with 16 of them 0 goes to 1/32 and 1 to 31/32.
    shaders.push_back(Effect("PostProcess/LUT3D", {{"_LUTTex", eType::Texture}}, {{kTable}}));
    // Pass 0 moves the whole picture sideways by the same amount, 0.003 of its width at the
    // default power. Pass 1 moves outwards from the middle, by 0.006 at the edges. Green follows
    // the alpha of `_SplitValue`, which is 0 by default, so green stays in place while red and
    // blue part in opposite directions.
    shaders.push_back(
        Effect("PostProcess/RGBSplit",
               {{"_SplitPower", eType::Float, {3, 0, 0, 0}}, {"_SplitValue", eType::Vector, {1, 1, 1, 0}}},
               {{kSplit, {}, "WHOLE"}, {kSplit}}));
    shaders.push_back(
        Effect("PostProcess/RadialBlur",
               {{"_BlurStrength", eType::Float, {0.5f, 0, 0, 0}}, {"_BlurWidth", eType::Float, {0.5f, 0, 0, 0}}},
               {{kRadialBlur}}));
    // Of graphics; how they draw stands with the programs of the interface.
    shaders.push_back({.name = "Interface/Glitch",
                       .properties = {{"_ScanLineJitter", eType::Vector},
                                      {"_HorizontalShake", eType::Float},
                                      {"_ColorDrift", eType::Vector}},
                       .passes = {}});
    // Without passes there is no program to ask `Program` for; the entry lets materials hold and
    // answer for these properties.
    shaders.push_back({.name = "Interface/Shine",
                       .properties = {{"_ShineTex", eType::Texture}, {"_ShineWidth", eType::Float, {0.12f, 0, 0, 0}}},
                       .passes = {}});
}
