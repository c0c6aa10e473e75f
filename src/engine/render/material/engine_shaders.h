#pragma once
#include <string_view>
#include <vector>

struct ShaderSource;

/// The shaders that come with the engine:
///
/// Surface        actors and things: light per pixel, outline, flashes, rims, dissolving
/// Scenery        floors and walls: light per vertex, shadows per pixel
/// Plants         the same for what bends in the wind, the more the higher
/// Foam           drifts over water; the offset of "_Foam" says how far
/// Outline        an outline of its own colour around a mesh, as an additional material
/// Effect         glows, decals, particles and lines
/// Bloom          bright parts of a picture, spread; and the finished picture
/// Interface/…    effects over texts and images: disturbed as on an old screen, or a light that wanders over them
/// Hidden/Copy, Hidden/GaussianBlur_Mobile, PostProcess/…   pictures into pictures
std::vector<ShaderSource> EngineShaders();

void AddSurfaceShaders(std::vector<ShaderSource>& shaders);
void AddEffectShaders(std::vector<ShaderSource>& shaders);
void AddWaterShader(std::vector<ShaderSource>& shaders);
void AddBloomShader(std::vector<ShaderSource>& shaders);
void AddPictureShaders(std::vector<ShaderSource>& shaders);

/// A pass that changes nothing.
inline constexpr std::string_view kCopyPass = R"(
in vec2 uv;
uniform sampler2D _MainTex;
out vec4 result;
void main() { result = texture(_MainTex, uv); }
)";
