/*
 * GLSL for quads of all kinds, where the kind is a number that the fragment shader branches on.
 * The vertex shader places a corner from gl_VertexID, widens shapes for their soft edge and passes
 * the kind on unblended. With SHAPES the fragment shader knows boxes, shadows, blurs and rings,
 * and without it pictures and letters, so a quad must be drawn with the variant that has its kind.
 * The numbers follow the order of UiQuad::eKind, from 0 for a box to 5 for a picture; a new kind
 * in between would shift them.
 */
#include "engine/ui/draw/ui_shaders.h"

// Kinds are those of UiQuad.
const char* const kUiVertexShader = R"(
layout(location=0) in vec3 middle; layout(location=1) in vec3 right; layout(location=2) in vec3 up;
layout(location=3) in vec2 half_; layout(location=4) in vec4 part; layout(location=5) in vec4 texels;
layout(location=6) in vec4 shape_; layout(location=7) in vec4 top; layout(location=8) in vec4 bottom;
layout(location=9) in vec4 edge_; layout(location=10) in vec2 kindAndGray;
uniform mat4 _Projection; uniform vec2 _ScreenSize; uniform float _AtlasHeight;
out vec2 place; out vec2 texel; out vec4 color;
flat out vec4 shape; flat out vec4 edge; flat out vec2 size; flat out int kind; flat out float pixels;
flat out float gray;
void main() {
    kind = int(kindAndGray.x); gray = kindAndGray.y; shape = shape_; edge = edge_; size = half_;
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    vec2 at = mix(part.xy, part.zw, corner);
    float padding = kind == 1 ? shape.y : kind < 4 ? 1. : 0.;
    place = (at * 2. - 1.) * (half_ + padding);
    texel = mix(texels.xw, texels.zy, at) / vec2(2048., kind == 5 ? 2048. : _AtlasHeight);
    color = mix(bottom, top, clamp(place.y / half_.y * .5 + .5, 0., 1.));
    gl_Position = _Projection * vec4(middle + right * place.x + up * place.y, 1.);
    vec4 a = _Projection * vec4(middle, 1.), b = _Projection * vec4(middle + up, 1.);
    pixels = max(length((b.xy / b.w - a.xy / a.w) * _ScreenSize) * .5, .01);
})";

// box() is negative inside, and `pixels` turns units into pixels for edges one pixel wide. A
// shadow fades over twice its softness: with 10, it is full 10 units inside, half at the edge and
// gone 10 units outside, just where the padding ends. Without blur the panel's result is replaced
// by its plain colour. A ring of full length skips the test of its ends, which would leave a seam
// at the start. In letters .502 is the outline of the glyph, 128 of 255; the step removes the
// outer colour when there is no outline.
const char* const kUiFragmentShader = R"(
in vec2 place; in vec2 texel; in vec4 color;
flat in vec4 shape; flat in vec4 edge; flat in vec2 size; flat in int kind; flat in float pixels; flat in float gray;
uniform sampler2D _Atlas, _Pictures, _MobileBlur, _MobileStrongBlur;
uniform vec2 _ScreenSize; uniform float _HasBlur;
out vec4 result;
float box(vec2 p, vec2 s, float r) {
    vec2 d = abs(p) - s + r;
    return length(max(d, 0.)) + min(max(d.x, d.y), 0.) - r;
}
void main() {
#ifdef SHAPES
    if (kind == 0) {
        float d = box(place, size, shape.x);
        float cover = clamp(.5 - d * pixels, 0., 1.);
        float rim = clamp(.5 + (d + shape.y) * pixels, 0., 1.) * step(.01, shape.y);
        vec4 c = mix(color, edge, rim * edge.a);
        float shine = clamp(.5 + (d + shape.y + shape.z) * pixels, 0., 1.) * (1. - rim) * step(.01, shape.z);
        c.rgb += shine * clamp(place.y / size.y * 1.5, 0., 1.) * shape.w;
        result = vec4(c.rgb, max(c.a, rim * edge.a) * cover);
    } else if (kind == 1) {
        float fade = clamp(.5 - box(place, size, shape.x) / (2. * shape.y), 0., 1.);
        result = vec4(color.rgb, color.a * fade * fade * (3. - 2. * fade));
    } else if (kind == 3) {
        float cover = clamp(.5 - box(place, size, shape.x) * pixels, 0., 1.);
        vec2 at = gl_FragCoord.xy / _ScreenSize;
        vec3 behind = shape.w > 0. ? texture(_MobileStrongBlur, at).rgb : texture(_MobileBlur, at).rgb;
        result = vec4(mix(behind, color.rgb, color.a), edge.a * cover);
        if (_HasBlur == 0.) result = vec4(color.rgb, color.a * cover);
    } else {
        float r = length(place), width = shape.x * .5;
        float turn = fract(atan(place.x, place.y) * .15915494 - shape.y);
        float d = abs(r - size.x + width) - width;
        float end = shape.z >= 1. ? -1. : turn < shape.z ? -min(shape.z - turn, turn) : min(turn - shape.z, 1. - turn);
        result = vec4(color.rgb, color.a * clamp(.5 - max(d, end * 6.2831853 * r) * pixels, 0., 1.));
    }
#else
    if (kind == 5) {
        result = texture(_Pictures, texel) * color;
        result.a *= clamp(.5 - box(place, size, shape.x) * pixels, 0., 1.);
    } else {
        float d = texture(_Atlas, texel).r - .502 + shape.z, sharp = shape.x * pixels;
        float inner = clamp(d * sharp + .5, 0., 1.), outer = clamp((d + shape.y) * sharp + .5, 0., 1.);
        vec4 c = mix(edge, color, inner);
        result = vec4(c.rgb, mix(outer * edge.a * step(.001, shape.y), color.a, inner));
    }
#endif
    if (gray > 0.) result.rgb = vec3(dot(result.rgb, vec3(.3, .59, .11)));
#ifdef LINEAR
    result.rgb *= result.rgb;
#endif
})";
