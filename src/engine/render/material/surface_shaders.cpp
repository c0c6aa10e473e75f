/*
 * Builds the three families of surface shaders from shared GLSL text. `Surface` joins that text
 * with draw states into a fixed list of passes, and the families differ in the defines for four of
 * them. Vertex shaders place each instance and pass on its look; fragment shaders light it, burn
 * holes into it or draw it as an outline, a veil or a figure behind cover. The passes lean on each
 * other through depth and `keepFree`, so shaders, states and their order in the list have to
 * change together.
 */
#include "engine/render/material/engine_shaders.h"
#include "engine/render/material/frame_block.h"
#include "engine/render/material/shader.h"

namespace {

using eType = ShaderProperty::eType;

// Vertices come from Mesh, instances from SurfaceInstance. LIVELY is for those that differ from the plain look by a
// flash, a rim, a hue or a light of their own; the many others do not pay for it. With VERTEX_LIGHT only the shadow is
// looked up for each pixel: good enough for floors, and for everything on weak machines.
constexpr std::string_view kVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 normalGloss;
layout(location = 2) in vec4 colorGlow;
layout(location = 3) in vec4 outlineNormal;
layout(location = 7) in vec4 tintFlash;
layout(location = 8) in vec4 emissive;
layout(location = 9) in vec4 rimFlash;
layout(location = 10) in vec4 outlineColorWidth;
layout(location = 11) in vec4 hueCutoffRimOutline;

#ifdef VERTEX_LIGHT
out vec3 baseLight;
out vec4 keyLightGlow;
#else
out vec3 albedo;
out vec3 normal;
out vec3 addedLight;
out vec2 glossGlow;
#endif
out vec4 shadowPlaceFog;
#ifdef DISSOLVE
out vec4 dissolve;
#endif
#ifdef FAINT
out float seen;
#endif

const vec3 kFlashColor = vec3(1., 0.6, 0.32);

#ifdef WIND
uniform vec4 _WindParameterUpdater;
#endif

vec3 WithHue(vec3 color, float turn) {
    const vec3 axis = vec3(0.57735);
    float angle = turn * 6.28319, c = cos(angle);
    return max(color * c + cross(axis, color) * sin(angle) + axis * dot(axis, color) * (1. - c), 0.);
}

vec3 PointLights(vec3 world, vec3 n) {
    vec3 sum = vec3(0.);
    int count = int(sizes.w);
    for (int i = 0; i < count; i++) {
        vec3 way = lightPlaces[i].xyz - world;
        float square = dot(way, way), near = max(1. - square * lightPlaces[i].w, 0.);
        sum += lightColors[i].rgb * (near * near * (0.35 + 0.65 * max(dot(n, way) * inversesqrt(square + 1e-4), 0.)));
    }
    return sum;
}

void main() {
    vec3 world = Placed(position);
#ifdef WIND
    // Not all by the same way, as gusts do.
    float bend = position.y * (0.6 + 0.4 * sin(world.x * 1.9 + world.z * 1.3));
    world.xz += _WindParameterUpdater.xz * max(bend, 0.);
#endif
    vec3 color = colorGlow.rgb * colorGlow.rgb * tintFlash.rgb * tintFlash.rgb;
    float glow = colorGlow.a;
#ifdef LAMPS
    glow *= skyColor.w;
#endif

#if defined(LAMPS) || defined(WIND)
    float quiet = groundColor.w * (1. - glow);
    color = mix(color, vec3(dot(color, vec3(0.3, 0.55, 0.15))), 0.45 * quiet) * (1. - 0.36 * quiet);
#endif

    vec3 n = Turned(normalGloss.xyz);
    gl_Position = viewProjection * vec4(world, 1.);
    shadowPlaceFog.xyz = (shadowProjection * vec4(world + n * 0.045, 1.)).xyz * 0.5 + 0.5;
    shadowPlaceFog.z -= 0.0016 + step(0.9, emissive.a);  // who stands over all effects stays out of shadows too
    float low = clamp((fogRange.x - world.y) * fogRange.y, 0., 1.);
    float far = clamp((gl_Position.w - fogRange.z) * fogRange.w, 0., 1.);
    shadowPlaceFog.w = (1. - (1. - low * low * (3. - 2. * low)) * (1. - far * far)) * (1. - emissive.a);

    vec3 added = vec3(0.);
    float away = 1. - clamp(dot(n, viewDirection.xyz), 0., 1.);
#ifdef LIVELY
    color = WithHue(color, hueCutoffRimOutline.x);
    color *= mix(vec3(1.), emissive.rgb * emissive.rgb, glow);
    color = mix(color, kFlashColor, tintFlash.a);
    glow = max(glow, tintFlash.a * 0.6);
    added = kFlashColor * (rimFlash.w * 4. * max(dot(n, rimFlash.xyz), 0.) * (0.3 + away));
    added += vec3(2.6, 0.9, 0.25) * (hueCutoffRimOutline.z * away * away);
#endif
    added += PointLights(world, n) * color;
#ifdef VERTEX_LIGHT
    float rim = away * away * away;
    vec3 ambient = mix(groundColor.rgb, skyColor.rgb, n.y * 0.5 + 0.5);
    baseLight = color * ambient + added + rimColor.rgb * (rim * (n.y * 0.5 + 0.6)) * (0.25 + color);
    baseLight = mix(baseLight, color * 1.9, glow);
    keyLightGlow = vec4(color * keyColor.rgb * (max(dot(n, keyDirection.xyz), 0.) * (1. - glow)), glow);
#else
    albedo = color;
    normal = n;
    addedLight = added;
    glossGlow = vec2(normalGloss.w, glow);
#endif
#ifdef DISSOLVE
    dissolve = vec4(position, hueCutoffRimOutline.y);
#endif
#ifdef FAINT
    seen = 1. - hueCutoffRimOutline.y;
#endif
}
)";

// Small lumps go one after the other; the edge of what is left burns. What stands before the player's character opens
// there: it takes one colour more and more, and from the middle of `Open` on only a veil of that is left.
#define BURN                                                                                            \
    "#ifdef DISSOLVE\n"                                                                                 \
    "in vec4 dissolve;\n"                                                                               \
    "float Lump(vec3 cell) { return fract(sin(dot(cell, vec3(127.1, 311.7, 74.7))) * 43758.5453); }\n"  \
    "float Burn() {\n"                                                                                  \
    "    if (dissolve.w == 0.) return 0.;\n"                                                            \
    "    vec3 p = dissolve.xyz * 9.;\n"                                                                 \
    "    float left = mix(Lump(floor(p)), Lump(floor(p * 2.3 + 7.)), 0.4) - dissolve.w * 1.1 + 0.05;\n" \
    "    if (left < 0.) discard;\n"                                                                     \
    "    return clamp(1. - left * 12., 0., 1.);\n"                                                      \
    "}\n"                                                                                               \
    "float Open() {\n"                                                                                  \
    "    vec2 r = (gl_FragCoord.xy - opening.xy) * opening.z;\n"                                        \
    "    if (1. >= gl_FragCoord.w * (opening.w - viewDirection.w * r.y)) return 0.;\n"                  \
    "    return smoothstep(0.85, 0.15, dot(r, r));\n"                                                   \
    "}\n"                                                                                               \
    "vec3 Veil() { return (skyColor.rgb + groundColor.rgb) * 0.5; }\n"                                  \
    "#endif\n"

// Finishes what `kVertex` began: with VERTEX_LIGHT the light arrives ready and the shadow dims the
// key light's share, otherwise everything but point lights and flashes is worked out here from the
// normal. Both stages get the same defines, and their `in` and `out` lists have to stay alike
// under each of them. The shoulder takes 1 to 1.12 / 1.32 = 0.85 and reaches its limit of 1 at
// 1.25; full glow without fog then multiplies by 3.5. In full fog that factor is 1, so nothing
// glows through it.
constexpr std::string_view kFragment = FRAME_BLOCK BURN R"(
#ifdef VERTEX_LIGHT
in vec3 baseLight;
in vec4 keyLightGlow;
#else
in vec3 albedo;
in vec3 normal;
in vec3 addedLight;
in vec2 glossGlow;
#endif
in vec4 shadowPlaceFog;
#ifdef FAINT
in float seen;
uniform float strength, aroundHero;
#endif
uniform sampler2DShadow shadowMap;
out vec4 result;

float Shadow() {
#if SHADOW_TAPS == 0
    return 1.;
#elif SHADOW_TAPS == 1
    return texture(shadowMap, shadowPlaceFog.xyz);
#else
    vec3 place = shadowPlaceFog.xyz;
    float e = sizes.z;
    return 0.25 * (texture(shadowMap, place + vec3(-0.4 * e, -1.2 * e, 0.)) +
                   texture(shadowMap, place + vec3(1.2 * e, -0.4 * e, 0.)) +
                   texture(shadowMap, place + vec3(0.4 * e, 1.2 * e, 0.)) +
                   texture(shadowMap, place + vec3(-1.2 * e, 0.4 * e, 0.)));
#endif
}

void main() {
#ifdef VERTEX_LIGHT
    vec3 color = baseLight + keyLightGlow.rgb * Shadow();
    float glow = keyLightGlow.a;
#else
    vec3 n = normalize(normal);
    float key = clamp(dot(n, keyDirection.xyz) * 1.15, 0., 1.) * Shadow();
    vec3 color = albedo * (mix(groundColor.rgb, skyColor.rgb, n.y * 0.5 + 0.5) + keyColor.rgb * key) + addedLight;
    float away = 1. - clamp(dot(n, viewDirection.xyz), 0., 1.);
    away *= away * away;
    color += rimColor.rgb * (away * (n.y * 0.5 + 0.6)) * (0.25 + albedo);
    float shine = clamp(dot(n, halfway.xyz), 0., 1.);
    shine *= shine;
    shine *= shine;
    shine *= shine;
    shine *= shine;
    color += (albedo + 0.12) * keyColor.rgb * (shine * glossGlow.x * (0.35 + key));
    float glow = glossGlow.y;
    color = mix(color, albedo * 1.9, glow);
#endif
#ifdef FAINT
    glow *= seen;  // what is seen through would shine as brightly as before
#endif
    float height = gl_FragCoord.y * sizes.y;
    float fog = shadowPlaceFog.w;
    color = mix(color, mix(fogLow.rgb, fogHigh.rgb, height * height), fog);
    // A soft shoulder holds lit surfaces below the threshold of the bloom; what glows is lifted over it.
    color = min(color / (1. + color * 0.32) * 1.12, 1.) * (1. + glow * 2.5 * (1. - fog));
#ifdef DISSOLVE
    color = mix(color, vec3(3., 1.2, 0.4), Burn());
    float open = Open();
    if (open > 0.5) discard;
    color = mix(color, Veil(), open * 1.8);
#endif
    result = vec4(color, 1.);
#ifdef FAINT
    vec2 aside = (gl_FragCoord.xy - opening.xy) * opening.z;
    result.a = strength * seen * (1. - aroundHero * smoothstep(1.8, 0.7, length(aside)));
#endif
}
)";

// Places vertices through the same `Placed` as the visible passes, but projects them as the light
// sees them. No other input is needed, since the pass goes with an empty fragment shader and
// leaves just depth.
constexpr std::string_view kShadowVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
void main() { gl_Position = shadowProjection * vec4(Placed(position), 1.); }
)";

constexpr std::string_view kOutlineVertex = FRAME_BLOCK DEPTH_SHIFT INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
layout(location = 2) in vec4 colorGlow;
layout(location = 3) in vec4 outlineNormal;
layout(location = 7) in vec4 tintFlash;
layout(location = 10) in vec4 outlineColorWidth;
layout(location = 11) in vec4 hueCutoffRimOutline;
out vec4 albedo;
#ifdef DISSOLVE
out vec4 dissolve;
#endif
void main() {
    float width = outlineColorWidth.a * 4.;
#ifdef BORDER
    width += 1.6 * hueCutoffRimOutline.w;  // a line that is only a dark shade needs none
#endif
    gl_Position = viewProjection * vec4(Placed(position) + Turned(outlineNormal.xyz) * (width * keyColor.a), 1.);
    // No lines inside a figure and no specks on thin parts.
    float behind = 0.1 + 0.1 * max(width - 2., 0.);
#ifdef BORDER
    behind += 0.06;
#endif
    PullForward(-behind);
    vec3 color = colorGlow.rgb * colorGlow.rgb * tintFlash.rgb * tintFlash.rgb * vec3(0.10, 0.08, 0.16);
    color = mix(color, outlineColorWidth.rgb * outlineColorWidth.rgb, hueCutoffRimOutline.w);
    color = mix(color, vec3(1., 0.85, 0.6), min(tintFlash.a * 3., 1.));
#ifdef BORDER
    // Dark around a bright line, bright around a dark one: one of them stands out from whatever is behind.
    // The fainter the line, the fainter is the bright one.
    vec3 bright = vec3(0.95, 0.9, 0.84) * (hueCutoffRimOutline.w * hueCutoffRimOutline.w);
    color = max(color.r, max(color.g, color.b)) > 0.2 ? vec3(0.01, 0.008, 0.03) : bright;
#endif
    albedo = vec4(color, 1. - hueCutoffRimOutline.y);
#ifdef DISSOLVE
    dissolve = vec4(position, hueCutoffRimOutline.y);
#endif
}
)";

// `Burn` is called for its `discard` alone. It works from the unswollen position and the same
// cutoff as the body, so the line vanishes together with the lumps beneath it. A cutoff of 0 keeps
// everything; at 1 `left` is below 1 - 1.1 + 0.05 and nothing remains.
constexpr std::string_view kOutlineFragment = FRAME_BLOCK BURN R"(
in vec4 albedo;
out vec4 result;
void main() {
    result = albedo;
#ifdef DISSOLVE
    Burn();
#endif
}
)";

// One layer of one colour, so that nothing in it draws the eye away from who stands behind.
constexpr std::string_view kVeilVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
layout(location = 11) in vec4 hueCutoffRimOutline;
out vec4 dissolve;
void main() {
    gl_Position = viewProjection * vec4(Placed(position), 1.);
    dissolve = vec4(position, hueCutoffRimOutline.y);
}
)";

// Fills the hole that `kFragment` leaves: that one drops pixels where `open` is above 0.5, this
// one drops the rest, so both limits have to stay equal. The look meets there as well. The surface
// has taken on 0.5 * 1.8 = 0.9 of the veil's colour, and the veil starts with an alpha of 1.35 -
// 0.45 = 0.9, thinning to 0.45 where `open` is 1. `Burn` comes first, so that burnt lumps get no
// veil.
constexpr std::string_view kVeilFragment = FRAME_BLOCK BURN R"(
out vec4 result;
void main() {
    Burn();
    float open = Open();
    if (open <= 0.5) discard;
    result = vec4(Veil(), 1.35 - 0.9 * open);
}
)";

// Who stands behind something is seen as through blue glass, with a bright edge around him.
constexpr std::string_view kHiddenVertex = FRAME_BLOCK DEPTH_SHIFT INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
#ifdef EDGE
layout(location = 3) in vec4 outlineNormal;
#else
layout(location = 1) in vec4 normalGloss;
layout(location = 2) in vec4 colorGlow;
out vec3 color;
#endif
void main() {
    vec3 world = Placed(position);
#ifdef EDGE
    world += Turned(outlineNormal.xyz) * (3.4 * keyColor.a);
#else
    float light = 0.75 + 0.35 * Turned(normalGloss.xyz).y;
    color = mix(colorGlow.rgb * colorGlow.rgb, vec3(0.6, 0.68, 0.95), 0.42) * light;
#endif
    gl_Position = viewProjection * vec4(world, 1.);
    // Not through the stones and blades at his feet, but through whoever stands close before him.
    PullForward(mix(0.6, 0.05, smoothstep(0.2, 0.5, world.y)));
#ifdef FAR
    gl_Position.z = gl_Position.w;
#endif
}
)";

// EDGE has to match the define of the vertex shader, which passes on no colour then. The edge has
// one colour for everybody; the figure itself brings its own, already mixed with blue and lit from
// above.
constexpr std::string_view kHiddenFragment = R"(
#ifndef EDGE
in vec3 color;
#endif
out vec4 result;
void main() {
#ifdef EDGE
    result = vec4(1., 0.9, 0.74, 1.);
#else
    result = vec4(color, 1.);
#endif
}
)";

// For surfaces that cover what is behind them. The shadow pass uses it too, as it needs the same
// test and the written depth.
constexpr DrawState kSolid{.cull = eCull::Back, .depthTest = true, .depthWrite = true};
// Blends by the alpha that FAINT puts out, yet writes depth: of a surface's own parts, those
// farther back no longer show through once a nearer one is drawn.
constexpr DrawState kFaint{.blend = eBlend::Alpha, .cull = eCull::Back, .depthTest = true, .depthWrite = true};
// First of the four passes for a figure behind something. It writes no depth, so the swollen edge
// does not stand in the way of the passes that draw the figure.
constexpr DrawState kHiddenEdge{.cull = eCull::Back, .depthTest = true, .hidden = true};
// What covers him says nothing of which part of him is in front: there his own depth takes its place.
constexpr DrawState kCovered{
    .cull = eCull::Back, .depthTest = true, .colors = false, .hidden = true, .keepFree = eKeepFree::ClaimedAsCovered};
// Goes with FAR, which sets z to w and so writes the farthest depth, on the pixels that `kCovered`
// has claimed. That clears away the depth of the cover; otherwise `kHidden` would be tested
// against it and fail. Colours are off because the picture is not to change yet.
constexpr DrawState kCoveredDepth{.cull = eCull::Back,
                                  .depthTest = true,
                                  .depthWrite = true,
                                  .colors = false,
                                  .hidden = true,
                                  .keepFree = eKeepFree::OnCovered};
// Draws the colours at last. Depth is tested and written in the usual way on the claimed pixels,
// so that an arm before the body hides the body, although both are behind the cover.
constexpr DrawState kHidden{
    .cull = eCull::Back, .depthTest = true, .depthWrite = true, .keepFree = eKeepFree::OnCovered};
// Writes no depth, so depth cannot stop a second layer of the same surface from blending over the
// first; `keepFree` is there for that.
constexpr DrawState kVeil{.blend = eBlend::Alpha, .cull = eCull::Back, .depthTest = true, .keepFree = eKeepFree::Once};
// The line of dissolving surfaces. Unlike `kInsideOut` it writes no depth and has a `keepFree` of
// its own, since these surfaces can be open, and a line across the opening would cover who is to
// be seen there.
constexpr DrawState kBesideVeil{.cull = eCull::Front, .depthTest = true, .keepFree = eKeepFree::Beside};
// For the second line around the first. It is tested against depth but writes none, so it does not
// hide what is drawn later.
constexpr DrawState kBorder{.cull = eCull::Front, .depthTest = true};
// Shows the faces turned away from the camera. Of the swollen mesh these lie behind the body, and
// what sticks out around it is the line; with the front faces it would cover the body whole.
constexpr DrawState kInsideOut{.cull = eCull::Front, .depthTest = true, .depthWrite = true};

// The four texts are the defines of the passes 0, 1, 2 and 12; the nine between them are the same
// for each family. `ShaderPass` keeps views, not copies, so the texts have to outlive the shader,
// as literals do. The keywords give materials their bits, 1 for `_BASERIM` and 2 for `_DISSOLVE`,
// but `isSurface` keeps them from multiplying the programs: 13 passes make 13 programs. The choice
// between plain, lively and dissolving is made by the pass instead. `order` decides which family
// is drawn earlier.
ShaderSource Surface(std::string name, int order, std::string_view plain, std::string_view lively,
                     std::string_view dissolving, std::string_view faint) {
    // SurfaceLook packs the properties for each instance: a new one needs a place there, and the passes are those of
    // eSurfacePass in their order.
    return {.name = std::move(name),
            .properties = {{"_Color", eType::Color, {1, 1, 1, 1}},
                           {"_ColorIntensity", eType::Float},               // 1: all in the colour of a hit
                           {"_EmissiveColor", eType::Color, {1, 1, 1, 1}},  // of what glows
                           {"_RimPower", eType::Float},
                           {"_RimDirAdjust", eType::Vector},
                           {"_EdgeCutoff", eType::Float},  // 1: all gone
                           {"_HueC", eType::Float},
                           {"_HueCI", eType::Float},
                           {"_HueCB", eType::Float},
                           {"_OutlineColor", eType::Color},  // alpha 0: a dark shade of the surface
                           {"_OutlineWidth", eType::Float, {1, 0, 0, 0}},
                           {"_UseBaseRim", eType::Float, {1, 0, 0, 0}},
                           {"_UseDissolve", eType::Float, {1, 0, 0, 0}}},
            .passes = {{kFragment, kVertex, plain, kSolid},
                       {kFragment, kVertex, lively, kSolid},
                       {kFragment, kVertex, dissolving, kSolid},
                       {kOutlineFragment, kOutlineVertex, "", kInsideOut},
                       {kOutlineFragment, kOutlineVertex, "DISSOLVE", kBesideVeil},
                       {"void main() {}", kShadowVertex, "", kSolid},
                       {kHiddenFragment, kHiddenVertex, "EDGE", kHiddenEdge},
                       {kHiddenFragment, kHiddenVertex, "", kCovered},
                       {kHiddenFragment, kHiddenVertex, "FAR", kCoveredDepth},
                       {kHiddenFragment, kHiddenVertex, "", kHidden},
                       {kVeilFragment, kVeilVertex, "DISSOLVE", kVeil},
                       {kOutlineFragment, kOutlineVertex, "BORDER", kBorder},
                       {kFragment, kVertex, faint, kFaint}},
            .keywords = {"_BASERIM", "_DISSOLVE"},
            .isSurface = true,
            .order = order};
}

}  // namespace

// Appends the three families with the orders 0, 1 and 2. In each, the lively text repeats the
// plain defines and adds LIVELY, and the dissolving and faint ones build on that. A define left
// out of one of the four would make a surface change its look when it is hit, dissolves or fades.
void AddSurfaceShaders(std::vector<ShaderSource>& shaders) {
    // The one family without VERTEX_LIGHT: it passes on the normal and is lit for each pixel, with
    // a highlight that the others lack. Squaring four times raises that highlight to the 16th
    // power.
    shaders.push_back(Surface("Surface", 0, "", "LIVELY", "LIVELY DISSOLVE", "LIVELY FAINT"));
    // LAMPS multiplies the glow of the vertices by `skyColor.w`, so 0 there puts the lamps out.
    // What does not glow is also muted by `groundColor.w`: at 1 it goes 45 hundredths of the way
    // to grey and loses 36 hundredths of its brightness, which lets figures stand out. Light for
    // these is worked out at the vertices, the shadow still for each pixel.
    shaders.push_back(Surface("Scenery", 1, "VERTEX_LIGHT LAMPS", "VERTEX_LIGHT LAMPS LIVELY",
                              "VERTEX_LIGHT LAMPS LIVELY DISSOLVE", "VERTEX_LIGHT LAMPS LIVELY FAINT"));
    // WIND moves a vertex by its height in the mesh times a factor between 0.2 and 1 that changes
    // with its place, so neighbours sway by different amounts. At a height of 0 or below nothing
    // moves, which keeps the roots where they are. These are muted by `groundColor.w` like the
    // scenery, but their glow does not follow the lamps.
    shaders.push_back(Surface("Plants", 2, "VERTEX_LIGHT WIND", "VERTEX_LIGHT WIND LIVELY",
                              "VERTEX_LIGHT WIND LIVELY DISSOLVE", "VERTEX_LIGHT WIND LIVELY FAINT"));
}
