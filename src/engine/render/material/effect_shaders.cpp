/*
 * Draws glows, ground warnings, signs, ribbons, floor light, sky, outlines and shields with GLSL
 * programs, which are appended to the caller's list as five shaders. One pair of quad programs
 * serves six passes: defines choose which branches are compiled, and the shape number of each quad
 * chooses among them. The vertex program hands on shape, progress and size in metres; the fragment
 * program derives cover, whiteness and heat from the place within the quad and turns them into
 * light and alpha. Camera, floor and fog come from the Frame block, so it must be written before
 * these are drawn.
 */
#include "engine/render/material/engine_shaders.h"
#include "engine/render/material/frame_block.h"
#include "engine/render/material/shader.h"

namespace {

using eType = ShaderProperty::eType;

// Quads from EffectQuad: corners come from gl_VertexID.
constexpr std::string_view kQuadVertex = FRAME_BLOCK DEPTH_SHIFT R"(
layout(location = 0) in vec3 center;
layout(location = 1) in vec3 across;
layout(location = 2) in vec3 along;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 look;  // brightness, shape, progress, part that covers instead of shining
layout(location = 5) in float fill;
out vec2 place;
out vec4 light;
#ifdef FIGURES
out vec2 onFloor;  // 1 at its edges
#endif
flat out vec3 shapeProgressCover;
flat out float size, breadth;  // metres from the middle to the edge, along it and across
flat out float filled;
uniform float strength;
uniform float yields;  // how much smaller and thinner it is where `opening` lets something be seen
// 1 in the middle of `opening`, 0 outside.
float Opening() {
    vec4 clip = viewProjection * vec4(center, 1.);
    vec2 away = ((clip.xy / clip.w * 0.5 + 0.5) / sizes.xy - opening.xy) * opening.z;
    return opening.z > 0. ? smoothstep(1.2, 0.4, length(away)) : 0.;
}
void main() {
    place = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2. - 1.;
    float yielded = yields > 0. ? yields * Opening() : 0.;
    light = vec4(color.rgb * color.rgb * look.x, color.a * strength * (1. - yielded));
    shapeProgressCover = look.yzw;
    size = length(along);
    breadth = length(across);
    filled = fill;
    vec2 corner = place * (1. - 0.4 * yielded);
    vec3 world = center + across * corner.x + along * corner.y;
    gl_Position = viewProjection * vec4(world, 1.);
#ifdef FIGURES
    onFloor = (world.xz - floorPlace.xy) * floorPlace.zw;
#endif
    // What faces the camera stands for a ball: its front is nearer, so that the ground does not cut it in half. What
    // lies on the ground lies on top of its stones, however uneven they are.
    bool isBall = abs(dot(normalize(cross(across, along)), viewDirection.xyz)) > 0.999;
    PullForward(isBall ? length(along) * 0.9 : 0.12);
}
)";

// Many lights on one place have the colour of one instead of turning white: each takes away some of those below it.
#define DIMMED "float Dimmed(vec3 shine) { return 0.55 * min(max(shine.r, max(shine.g, shine.b)), 1.); }\n"

// In the order of eEffectShape. Everything is drawn from the distance to the middle, so that no picture is needed.
// FIGURES and WAYS are programs of their own: software pays for all branches of a program at each pixel, and most of
// what is seen is a simple glow.
constexpr std::string_view kQuadFragment = DIMMED R"(
in vec2 place;
in vec4 light;
#ifdef FIGURES
in vec2 onFloor;
#endif
flat in vec3 shapeProgressCover;
flat in float size, breadth;
flat in float filled;
out vec4 result;
// How much it may cover of what is behind it, how much more it does that than it shines, and how bright it is.
float most = 1., deepens = 1., shines = 1.;

// From 0 to 1 between two values, in either order.
float Soft(float from, float to, float x) {
    float t = clamp((x - from) / (to - from), 0., 1.);
    return t * t * (3. - 2. * t);
}

#ifdef SIGNS
float Stroke(float away, float width, float soft) { return Soft(width + soft, width - soft, abs(away)); }

// All are made of equal parts around the middle, of which one is drawn: x leads outwards.
vec2 Part(float angle, float r, float count) {
    float part = 6.2832 / count, inPart = (fract(angle / part + 0.5) - 0.5) * part;
    return vec2(cos(inPart), sin(inPart)) * r;
}

// Broad while it opens, then thin.
float Sign(int shape, float r, float progress) {
    float angle = atan(place.x, place.y), soft = fwidth(r);
    float width = mix(0.1, 0.035, Soft(0., 0.5, progress)) / size;
    if (shape == 20) {  // cog, with its rivets
        float rivet = length(Part(angle + 0.3142 + progress, r, 10.) - vec2(0.62, 0.));
        float teeth = 0.83 + 0.08 * Soft(-0.4, 0.4, cos((angle + progress) * 10.));
        return Stroke(r - teeth, width * 1.4, soft) + Stroke(rivet, width * 2., soft);
    }
    if (shape == 21) {  // beams
        vec2 p = Part(angle + progress * 0.7, r, 8.);
        float spread = p.x * mix(0.05, 0.008, progress);
        return Stroke(p.y, width + spread, soft + spread * 0.6) * Soft(0.1, 0.3, r) * Soft(1., 0.6, r);
    }
    if (shape == 22) {  // snowflake
        vec2 p = Part(angle, r, 6.);
        p.y = abs(p.y);
        float twig = 0.;
        for (float at = 0.35; at < 0.8; at += 0.2) {
            vec2 q = p - vec2(at, 0.);
            twig += Stroke(q.x * 0.866 - q.y * 0.5, width, soft) * step(q.x * 0.5 + q.y * 0.866, 0.24) * step(0., q.y);
        }
        return (Stroke(p.y, width, soft) + twig) * Soft(0.97, 0.93, r);
    }
    if (shape == 23) {  // dial, with a hand that goes round once
        vec2 p = Part(angle, r, 12.);
        float turned = angle - 6.2832 * Soft(0., 0.7, progress);
        float hand = Stroke(sin(turned) * r, width * 1.5, soft) * step(0., cos(turned)) * step(r, 0.7);
        return Stroke(r - 0.93, width, soft) + Stroke(p.y, width * 1.5, soft) * step(0.78, r) * step(r, 0.9) + hand;
    }
    if (shape == 24) {  // swirl
        vec2 p = Part(angle + 1.8 * r - progress * 2., r, 5.);
        return Stroke(p.y, width * 1.6 * Soft(1., 0.6, r), soft) * Soft(0.2, 0.5, r) * Soft(1., 0.9, r);
    }
    // cracks
    float bend = abs(fract(r * 2.6) - 0.5), fork = max(r - 0.45, 0.) * 0.55;
    vec2 p = Part(angle + 0.3 * bend, r, 7.);
    return Stroke(abs(p.y) - fork * Soft(0.2, 0.3, bend + fork), width * 2. * (1.05 - r), soft) * Soft(1., 0.9, r);
}
#elif defined(FIGURES)
uniform float largeLines;  // how much of them is seen
const vec3 kWarningEdge = vec3(1.5, 1.1, 0.95), kWarningHeat = vec3(1.8, 0.24, 0.06), kWater = vec3(0.8, 1.5, 2.);

// The edge of a large warning is no wall.
float Thin(float width) { return width * min(1., 6. / size); }

float Ring(float r, float at, float width) {
    float soft = fwidth(r) * 1.2;
    return Soft(width + soft, width, abs(r - at));
}

// Blue and pale ground, beside what is red.
float IsSafe() { return step(0.3 * max(light.r, max(light.g, light.b)), min(light.g, light.b)); }

// 1 for warnings that would be one red sheet over half of the picture, 0 for small ones.
float Calm() { return Soft(2., 3.2, sqrt(size * breadth)); }

// Whose turn it is: a warning that has only just come is paler than one beside it that is about to strike.
float Ripe(float progress) { return Soft(0.3, 0.8, progress); }

// A large one breathes, slowly enough for tired eyes, and the deeper the sooner it strikes.
float Pulse(float progress) { return progress * (0.5 - 0.5 * cos(progress * 15.7)); }

float Wave(float x) {
    x = abs(fract(x) - 0.5) * 2.;
    return x * x * (6. - 4. * x) - 1.;
}

// What covers most of the floor is deep water at night: dark, with light on it that drifts, and a crest that runs the
// way of the blow. How bright it is there.
float Sea(float way, float progress) {
    vec2 p = place * vec2(breadth, size) * 0.3;
    p += 0.2 * vec2(Wave(p.y * 0.9 + progress * 0.5), Wave(p.x * 0.8 - progress * 0.4));
    float light = abs(Wave(p.x + 0.4 * p.y) + Wave(p.y - 0.3 * p.x + progress * 0.3));
    float crest = fract((way - progress * 5.) / 3.2);
    return 0.5 + 0.55 * Soft(0.24, 0., light) + 0.45 * crest * crest * crest * Soft(1., 0.94, crest);
}

// How dense the inside of a warning is. In a large one the floor is seen, and bands that run the way of the blow, `way`
// in metres. Safe ground is the floor, hardly lit.
float Dense(float usual, float way, float reached, float progress) {
    float run = (way - progress * 3.) / 1.6, soft = fwidth(way) / 1.6 + 0.06;
    float band = Soft(0.25 + soft, 0.25 - soft, abs(fract(run) - 0.5)), vast = Soft(4., 7., sqrt(size * breadth));
    float pulse = Pulse(progress), deep = 0.4 + 0.06 * band + 0.08 * reached + 0.1 * pulse;
    most = 1. - 0.22 * Calm();
    deepens = mix(mix(0.7, 1., Ripe(progress)), 0.95, Calm());
    shines = mix(1., 0.66 + 0.34 * pulse, Calm());
    if (vast > 0.) shines = mix(shines, (0.85 + 0.15 * pulse) * Sea(way, progress), vast);
    return mix(mix(usual, deep, Calm()), 0.1, IsSafe());
}

// A thin line at first. It fills from where the blow comes while it counts down, and grows bright and hot before it
// strikes: where several lie over each other, one sees which is next.
vec3 Filling(float rim, float inside, float r, float progress) {
    float soft = fwidth(r) * 1.2, hot = Soft(0.7, 1., progress), reached = Soft(soft, -soft, r - progress * 0.955);
    float dense = Dense(mix(0.42 + 0.1 * r * r, mix(0.5, 0.88, Ripe(progress)), reached), r * size, reached, progress);
    return vec3(max(rim * (0.6 + 0.4 * progress), inside * dense), rim * (0.8 + 0.1 * progress), inside * reached * hot);
}

// The same along a way: `front` is how far along it one is.
vec3 Lane(float rim, float inside, float front, float progress) {
    float reached = step(front, progress), way = front * 2. * size + abs(place.x) * breadth * 0.6;
    float dense = Dense(mix(0.45, mix(0.5, 0.86, Ripe(progress)), reached), way, reached, progress);
    return vec3(max(rim * (0.7 + 0.3 * progress), dense) * inside,
                rim * inside * (0.8 + 0.1 * progress), reached * Soft(0.7, 1., progress));
}

// 0 where a ring is free in its middle.
float BeyondInner(float r) {
    float soft = fwidth(r) * 1.2;
    return filled > 0. ? Soft(filled - soft, filled, r) : 1.;
}

// What hurts as long as one stands on it is never still and has no round edge. A ring keeps to its way: who stands
// beside it has to know.
float WanderingEdge(float time) {
    if (filled > 0.) return 0.97;
    float angle = atan(place.y, place.x) / 6.2832, tongues = floor(3. + 2. * size);
    return 0.88 + 0.06 * Wave(angle * tongues + time * 0.2) + 0.05 * Wave(angle * (tongues + 2.) - time * 0.3);
}

// Bubbles rise in it, grow, and burst. x: how much is covered, y: how bright it is, z: how white.
vec3 Pool(float r, float time) {
    float edge = WanderingEdge(time * 0.5), rim = Soft(edge - 0.13 / max(size, 0.6), edge, r);
    vec2 p = place * size * 1.3;
    float ripple = 0.5 + 0.5 * Wave(0.5 * p.x + 0.25 * Wave(0.5 * p.y + time * 0.2) + time * 0.1);
    p.x += 0.5 * floor(p.y);
    vec2 cell = floor(p);
    float chance = fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453), age = fract(time * 0.45 + chance);
    vec2 away = fract(p) - 0.5 - 0.15 * vec2(Wave(chance * 7.), Wave(chance * 11.));
    float radius = (0.14 + 0.2 * fract(chance * 17.)) * sqrt(age);
    float bubble = Soft(0.07, 0.02, abs(length(away) - radius)) * Soft(1., 0.7, age);
    float glint = Soft(0.1, 0.04, length(away - radius * vec2(-0.4, 0.4))) * Soft(1., 0.7, age);
    return vec3(Soft(edge + fwidth(r) * 1.5, edge, r), 0.62 + 0.14 * ripple + 0.3 * max(bubble, rim), max(0.75 * rim * rim, 0.8 * glint));
}

// Burning feathers, side by side around the top.
vec3 Feathers(float r, float time) {
    float reach = -filled * 3.14159, angle = atan(place.x, place.y), soft = fwidth(r) * 1.5;
    float border = abs(fract(angle / reach * 2.5) - 0.5) * 2.;  // 1 in the middle of each: there are five
    float edge = 0.84 + 0.14 * sqrt(border), width = 0.05 / max(r, 0.2);
    float inside = Soft(edge + soft, edge, r) * Soft(soft, -soft, (abs(angle) - reach) * r);
    float quill = Soft(1. - width, 1., border) * Soft(0.9, 0.7, r), rim = max(Soft(2. * width, 0., border), Soft(edge - 0.07, edge, r));
    float flicker = 0.5 + 0.5 * Wave(r * 2. - time * 0.7);
    return vec3(inside, max(rim, max(quill, 0.45 * flicker)), 0.7 * max(rim * rim, quill));
}

// A dark crust with glowing cracks that wander.
vec3 Seething(float r, float time) {
    if (filled < 0.) return Feathers(r, time);
    vec2 p = place * size;
    float edge = WanderingEdge(time);
    vec2 bent = p + 0.25 * vec2(Wave(p.y * 0.7 + time * 0.33), Wave(p.x * 0.6 - time * 0.29));
    float away = abs(Wave(bent.x * 0.9 + 0.3 * bent.y) + Wave(bent.y * 1.1 - 0.2 * bent.x + time * 0.15));
    float crack = 0.75 * Soft(0.55, 0., away), wide = 0.2 / max(size, 0.6), rim = Soft(edge - wide, edge, r);
    if (filled > 0.) rim = max(rim, Soft(filled + wide, filled, r));
    return vec3(Soft(edge + fwidth(r) * 1.5, edge, r) * BeyondInner(r), max(crack, rim), 0.6 * max(0.5 * Soft(0.2, 0., away), rim * rim * rim));
}
#endif

void main() {
    int shape = int(shapeProgressCover.x + 0.5);
    float r = length(place), cover = 0., white = 0., glow = 0.;
    vec3 edgeTint = vec3(1.), tint = light.rgb;
    float level = max(light.r, max(light.g, light.b));
#ifdef SIGNS
    cover = Sign(shape, r, shapeProgressCover.y);
#elif !defined(FIGURES)
    if (shape == 0) {  // glow
        cover = max(1. - r, 0.);
        cover *= cover;
    } else if (shape == 1) {  // soft disc
        cover = max(1. - r * r, 0.);
        cover *= cover;
    } else if (shape == 2) {  // star
        vec2 p = abs(place);
        cover = max(1. - r, 0.) * Soft(0.06, 0., p.x * p.y * 1.2);
        cover = cover * cover + 0.6 * max(1. - r * 2.6, 0.);
    } else if (shape == 3) {  // streak
        float t = place.y * 0.5 + 0.5;
        cover = clamp(1. - abs(place.x) / max(t, 0.02), 0., 1.) * t * t * Soft(1., 0.75, t);
        cover *= cover * 2.2;
        white = cover * 0.5;
    } else if (shape == 4) {  // dot
        float soft = fwidth(r);
        cover = Soft(1., 1. - 2. * soft, r);
    } else if (shape == 5) {  // flake
        float d = abs(place.x) + abs(place.y);
        cover = Soft(1., 0.9, d);
    } else {  // ball: white-hot in its middle, within a glow
        cover = Soft(0.37, 0.3, r);
        white = cover * Soft(0.25, 0., r);
        glow = max(1. - r, 0.);
        glow *= glow * 0.8 * (1. - cover);
    }
#else
    float progress = shapeProgressCover.y, heat = 0.;
#ifdef WAYS
    if (shape == 15) {  // jet: foam at both edges, and drops that shoot along it
        float along = place.y * size, flow = progress * 4., end = min(size - abs(along), 1.) - 1.;
        float edge = 0.9 + 0.07 * Wave(along * 0.35 - flow * 0.4 + 0.2 * sign(place.x)) + 0.03 * Wave(along * 0.8 - flow);
        float x = abs(place.x) / (edge * sqrt(max(1. - end * end, 0.001))), soft = fwidth(x) * 1.2;
        float front = place.y * 0.5 + 0.5 + 0.02 * Wave(place.x * 1.3 + flow);
        vec2 cell = vec2(place.x * 2.5 + 0.5, along * 0.45 - flow * 1.5);
        cell.y += 0.38 * floor(cell.x);
        vec2 drop = fract(cell) - vec2(0.5, 0.1);
        float ahead = clamp(drop.y / 0.7, 0., 1.), wide = 0.55 * ahead * sqrt(1. - ahead);  // round before, thin behind
        float foam = max(Soft(wide, 0.6 * wide, abs(drop.x)) * step(0.01, wide), Soft(0.03, 0.01, abs(front - progress)));
        vec3 fillEdgeHeat = Lane(Soft(0.84, 0.92, x), Soft(1. + soft, 1., x), front, progress);
        cover = fillEdgeHeat.x;
        white = max(fillEdgeHeat.y, foam * step(front, progress + 0.03) * step(x, 1.));  // never hot
        edgeTint = kWater;
    } else {  // lanes of one figure behind the other
        float across = abs(place.x), along = (place.y + 1.) * size, edge, mark;
        if (shape == 16) {  // pairs of wings, with an eye on each
            float t = fract(along / 3.6);
            vec2 lobes = vec2(t - 0.64, t - 0.2) / vec2(0.36, 0.22);
            lobes = sqrt(max(1. - lobes * lobes, 0.)) * vec2(1., 0.84);
            edge = max(0.62, max(lobes.x, lobes.y));
            float eye = length(vec2((across - 0.56) * 2.4, (t - 0.64) * 3.6));
            mark = max(Soft(0.12, 0.06, abs(eye - 0.42)), Soft(0.18, 0.12, eye));
        } else if (shape == 17) {  // links, every other one on its edge
            vec2 link = vec2(across * 2.2, (fract(along / 2.6) - 0.5) * 2.6), joint = vec2(link.x, 1.3 - abs(link.y));
            edge = max(0.78, sqrt(max(1. - link.y * link.y / 1.7, 0.)));
            mark = max(Soft(0.3, 0.22, abs(length(link / vec2(0.6, 0.85)) - 1.)), Soft(0.16, 0.1, joint.x) * Soft(0.66, 0.6, joint.y));
        } else if (shape == 19) {  // heaps that spill to both sides, and grains on them
            vec2 cell = vec2(place.x * 5., along * 2.2), at = floor(cell);
            float chance = fract(sin(dot(at, vec2(12.9898, 78.233))) * 43758.5453);
            edge = 0.89 + 0.07 * Wave(along / 1.9 + 0.3 * sign(place.x)) + 0.04 * Wave(along / 0.7);
            vec2 away = abs(fract(cell) - 0.5 - 0.25 * vec2(Wave(chance * 7.), Wave(chance * 11.)));
            mark = Soft(0.2, 0.14, max(away.x, away.y)) * step(0.4, chance);
        } else {  // tongues of fire
            float tongue = fract(along / 1.7 - progress * 2. + 0.25 * sign(place.x));
            edge = 0.72 + 0.28 * tongue * tongue;
            mark = Soft(0.05, 0.02, abs(across / edge - 0.66));
        }
        float x = across / edge, soft = fwidth(place.x) * 1.5;
        vec3 fillEdgeHeat = Lane(max(Soft(0.88, 0.93, x), Soft(0.16, 0.1, (1. - abs(place.y)) * size)), Soft(1. + soft, 1., x),
                                 place.y * 0.5 + 0.5, progress);
        cover = fillEdgeHeat.x;
        white = max(fillEdgeHeat.y, 0.7 * mark);
        heat = fillEdgeHeat.z;
        edgeTint = kWarningEdge;
    }
#else
    if (shape == 7) {  // warning
        float width = Thin(0.022 + 0.02 * progress) * (1. - filled), beyond = BeyondInner(r), rim = Ring(r, 0.955, width);
        if (filled > 0.) rim = max(rim, Ring(r, filled + width, width) * beyond);
        vec3 fillEdgeHeat = Filling(rim, Soft(0.955 + fwidth(r) * 1.2, 0.955, r) * beyond, (r - filled) / (1. - filled), progress);
        cover = fillEdgeHeat.x;
        white = fillEdgeHeat.y;
        heat = fillEdgeHeat.z;
        edgeTint = kWarningEdge;
    } else if (shape == 8) {  // crescent
        float inner = length(place - vec2(0., -0.24)) / 0.86;
        float side = clamp(1. - abs(atan(place.x, place.y)) / 2.05, 0., 1.);
        cover = Soft(1., 0.97, r) * Soft(0.86, 1.04, inner) * Soft(0., 0.5, side);
        white = Soft(0.9, 0.985, r) * 0.8;
    } else if (shape == 9) {  // marker
        float small = min(1., 0.8 / size);  // a large one would be a road
        cover = Ring(r, 0.95 - 0.09 * small, 0.09 * small) * (0.55 + 0.45 * Soft(0.2, 0.4, abs(sin(atan(place.y, place.x) * 2.))));
        cover += max(1. - r, 0.) * 0.25 * small;
    } else if (shape == 10) {  // smoke
        float angle = atan(place.y, place.x);
        float lumps = sin(angle * 3. + progress * 4.) * 0.1 + sin(angle * 5. - progress * 6.) * 0.06;
        cover = Soft(1., 0.2, r * (1.16 + lumps));
        cover *= cover;
    } else if (shape == 11) {  // lane: a warning along a way, near end at y = -1
        vec2 inwards = (1. - abs(place)) * vec2(breadth, size);  // metres
        float edge = clamp(0.1 * breadth, 0.05, 0.2), front = place.y * 0.5 + 0.5;
        float rim = Soft(edge, 0.6 * edge, min(inwards.x, inwards.y));
        vec3 fillEdgeHeat = Lane(rim, 1., front, progress);
        cover = fillEdgeHeat.x;
        white = fillEdgeHeat.y;
        heat = fillEdgeHeat.z;
        edgeTint = kWarningEdge;
    } else if (shape == 12) {  // cone: a warning in a sector of `progress` half turns, pointing to y = 1
        float angle = abs(atan(place.x, place.y)), reach = progress * 3.14159;
        float soft = fwidth(r) * 1.5, width = min(0.035, 0.12 / size);
        float inside = Soft(soft, -soft, (angle - reach) * r) * Soft(1. + soft, 1., r);
        float border = max(Ring(r, 0.97, Thin(0.03)), Soft(width + soft, width, abs(angle - reach) * r));
        vec3 fillEdgeHeat = Filling(inside * border, inside, r, filled);
        cover = fillEdgeHeat.x;
        white = fillEdgeHeat.y;
        heat = fillEdgeHeat.z;
        edgeTint = kWarningEdge;
    } else {  // pool and seething
        vec3 coverGlowWhite = shape == 13 ? Pool(r, progress) : Seething(r, progress);
        cover = coverGlowWhite.x * (0.72 + 0.28 * coverGlowWhite.y);
        white = coverGlowWhite.z;
        tint *= 0.06 + 1.1 * coverGlowWhite.y * coverGlowWhite.y;
        edgeTint = mix(light.rgb / max(level, 0.01), vec3(1.6, 1.4, 1.1), 0.5);
    }
#endif
    heat *= (1. - IsSafe()) * (1. - 0.8 * Calm());
    tint = mix(tint, kWarningHeat * level, max(0.7 * heat, 0.5 * Calm() * (1. - IsSafe()))) * shines;
#ifdef LINES
    cover *= white * mix(1., largeLines, Soft(2.5, 4.5, size));
#endif
#endif
    cover = min(cover, 1.) * light.a;
#ifdef FIGURES
    const float kFlood = 6.;  // what strikes the whole floor ends with it
    float toEdge = size > kFlood ? max(abs(onFloor.x), abs(onFloor.y)) : 0.;
    cover *= step(toEdge, 1.);
    white = max(white, 0.7 * Soft(0.97, 0.985, toEdge) * (1. - IsSafe()));
    if (cover < 0.03) discard;  // a warning keeps free only what is seen of it
#endif
    vec3 shine = mix(tint, edgeTint * level, white) * (cover + glow * light.a);
    result = vec4(shine, max(min(cover * shapeProgressCover.z * deepens, most), Dimmed(shine)));
}
)";

// All of the floor, as light or shade on whatever it is made of.
constexpr std::string_view kFloodVertex = FRAME_BLOCK DEPTH_SHIFT R"(
out vec2 onFloor;
void main() {
    onFloor = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1.;  // one triangle around it
    vec2 ground = floorPlace.xy + onFloor / floorPlace.zw;
    gl_Position = viewProjection * vec4(ground.x, 0.02, ground.y, 1.);
    PullForward(0.12);
}
)";

// The share of light common to red, green and blue goes into alpha, and only what exceeds it stays
// as colour; colour plus alpha gives back _Light in each channel. With _Light at (0.5, 0.7, 1.2)
// the least is 0.5 and the result is (0, 0.2, 0.7, 0.5). Since the least stops at 1, light of
// (1.5, 1.5, 2) becomes (0.5, 0.5, 1, 1), and plain white leaves no colour. The triangle from
// kFloodVertex reaches to 3 on both axes, so whatever is past 1 is cut here; its straight sides
// end the floor at -1.
constexpr std::string_view kFloodFragment = R"(
in vec2 onFloor;
uniform vec3 _Light;
out vec4 result;
void main() {
    if (max(onFloor.x, onFloor.y) > 1.) discard;
    float least = min(min(_Light.r, min(_Light.g, _Light.b)), 1.);
    result = vec4(_Light - least, least);
}
)";

// Lines and trails: ready-made corners from RibbonVertex; `side` runs from -1 to 1 across the line.
constexpr std::string_view kRibbonVertex = FRAME_BLOCK R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec4 color;
layout(location = 2) in vec4 look;  // side, brightness, part that covers, softness
out vec4 light;
out vec3 sideCoverSoft;
void main() {
    light = vec4(color.rgb * color.rgb * look.y, color.a);
    sideCoverSoft = look.xzw;
    gl_Position = viewProjection * vec4(position, 1.);
}
)";

constexpr std::string_view kRibbonFragment = DIMMED R"(
in vec4 light;
in vec3 sideCoverSoft;
uniform float strength;
out vec4 result;
void main() {
    float side = abs(sideCoverSoft.x), soft = max(sideCoverSoft.z, fwidth(sideCoverSoft.x) * 1.5);
    float cover = smoothstep(0., soft, 1. - side) * light.a * mix(strength, 1., sideCoverSoft.y);
    vec3 shine = mix(light.rgb, vec3(max(light.r, max(light.g, light.b))), sideCoverSoft.z * (1. - side) * 0.5);
    result = vec4(shine * cover, max(cover * sideCoverSoft.y, Dimmed(shine * cover)));
}
)";

// Squaring the height lets the low fog colour dominate for longer: halfway up, only a quarter of
// fogHigh is mixed in. The last line presses bright colours together instead of clipping them. A
// channel of 0.375 comes out unchanged, because 1 + 0.375 * 0.32 is just 1.12; darker ones rise
// slightly, 1 falls to about 0.85, and however bright the input, the result stays below 3.5. The
// fourth component of both fog colours is ignored, and alpha is fixed at 1.
constexpr std::string_view kSkyFragment = FRAME_BLOCK R"(
in vec2 uv;
out vec4 result;
void main() {
    vec3 color = mix(fogLow.rgb, fogHigh.rgb, uv.y * uv.y);
    result = vec4(color / (1. + color * 0.32) * 1.12, 1.);
}
)";

// An outline of its own colour, as an additional material on a mesh that already stands there.
constexpr std::string_view kOutlineVertex = FRAME_BLOCK DEPTH_SHIFT INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 outlineNormal;
uniform float _OutlineWidth;
void main() {
    gl_Position = viewProjection * vec4(Placed(position) + Turned(outlineNormal.xyz) * _OutlineWidth * 0.05, 1.);
    PullForward(-0.04);
}
)";

constexpr std::string_view kOutlineFragment = R"(
uniform vec4 _OutlineColor;
out vec4 result;
void main() { result = vec4(_OutlineColor.rgb * 2., 1.) * _OutlineColor.a; }
)";

// A bubble of light, 1 high, that closes from the ground up and opens from its top down.
constexpr std::string_view kShieldVertex = FRAME_BLOCK INSTANCE_PLACE R"(
layout(location = 0) in vec3 position;
layout(location = 3) in vec4 outlineNormal;
out vec2 heightFacing;
void main() {
    heightFacing = vec2(position.y, abs(dot(Turned(outlineNormal.xyz), viewDirection.xyz)));
    gl_Position = viewProjection * vec4(Placed(position), 1.);
}
)";

constexpr std::string_view kShieldFragment = R"(
in vec2 heightFacing;
uniform vec4 _TintColor;
uniform float _ActivationTime;  // 1 closed, 0 open
uniform float _Cover;           // above 0 it is also seen before what is pale
out vec4 result;
void main() {
    float below = _ActivationTime - heightFacing.x;
    float away = 1. - heightFacing.y;
    float edge = smoothstep(0.2, 0., below) * step(_ActivationTime, 0.999);
    float cover = step(0., below) * min(0.05 + 0.6 * away * away + edge, 1.) * _TintColor.a;
    result = vec4(_TintColor.rgb * _TintColor.rgb * 1.8 * cover, cover * _Cover);
}
)";

// Premultiplied blending adds the colour as it is and uses alpha only for how much of the
// background goes, so a glow and a covering warning can share one state. Dimmed sets the least
// alpha: a shine of full red asks for 0.55, so 45 percent of what is below stays. Many such layers
// approach 1 / 0.55, about 1.8, instead of growing with their number. The depth test sees what
// PullForward made of gl_Position.z, which therefore has to be assigned before that call: a quad
// 20 metres off, shifted by 0.12, is tested as if at 19.88.
constexpr DrawState kShining{.blend = eBlend::Premultiplied, .depthTest = true};
// Serves the LINES passes, which draw a figure again and keep only its pale parts: cover is
// multiplied by white there, so the filling falls away while edges and marks remain. Leaving
// depthTest unset is the one difference from kShining. The uniform largeLines thins out big
// figures: up to 2.5 metres from middle to edge they keep their full lines, from 4.5 on just that
// share, and at 3.5 with largeLines 0.4 the factor is 0.7. Pixels whose cover ends below 0.03 are
// discarded.
constexpr DrawState kOverAll{.blend = eBlend::Premultiplied};

}  // namespace

// Adds to what the list already holds, which EngineShaders relies on. Each pass names its fragment
// program first, then the vertex program, the defines and the draw state; the first two are both
// strings, so swapping them would compile here and fail only as GLSL. The views point at constants
// that last as long as the program, so the list may outlive this call. The uniforms strength,
// yields, largeLines and _Light are not among the properties and have to be set elsewhere: OpenGL
// starts uniforms at 0, and with strength at 0 no quad is seen.
void AddEffectShaders(std::vector<ShaderSource>& shaders) {
    // The passes carry no names, so inserting one in the middle shifts those after it. A quad's
    // shape must suit its pass: 0 to 6 the first, 7 to 14 FIGURES, 15 to 19 WAYS, 20 and up SIGNS.
    // Each chain of branches ends in a catch-all, so a wrong pairing raises no error: shape 7 in
    // the first pass becomes a ball. Progress and fill change their meaning: a cone reads its
    // angle from progress, 0.25 reaching 45 degrees to either side, and its countdown from fill,
    // while a warning ring reads its inner radius from fill, kept below 1.
    shaders.push_back({.name = "Effect",
                       .properties = {{"_TintColor", eType::Color, {1, 1, 1, 1}}},
                       .passes = {{kQuadFragment, kQuadVertex, "", kShining},
                                  {kQuadFragment, kQuadVertex, "FIGURES", kShining},
                                  {kRibbonFragment, kRibbonVertex, "", kShining},
                                  {kQuadFragment, kQuadVertex, "FIGURES LINES", kOverAll},
                                  {kQuadFragment, kQuadVertex, "SIGNS", kShining},
                                  {kQuadFragment, kQuadVertex, "FIGURES WAYS", kShining},
                                  {kQuadFragment, kQuadVertex, "FIGURES WAYS LINES", kOverAll}}});
    // Needs no vertex data, just three vertices: gl_VertexID 0, 1 and 2 give (-1, -1), (3, -1) and
    // (-1, 3) in floor units, a triangle whose long side touches the far corner (1, 1). A floor
    // with its middle at x = 10 and half an extent of 20 has floorPlace.z = 0.05, so 3 lands at 10
    // + 3 / 0.05 = 70. The plane lies 0.02 high with its depth pulled 0.12 nearer, so it passes
    // the depth test over slightly uneven ground. Blending is multiplied, so alpha is no measure
    // of cover here.
    shaders.push_back(
        {.name = "Flood",
         .properties = {},
         .passes = {{kFloodFragment, kFloodVertex, "", {.blend = eBlend::Multiplied, .depthTest = true}}}});
    // The empty second entry means that no vertex program is given, so whatever is paired with
    // kSkyFragment has to supply uv, with y growing upwards for fogHigh to end up on top. The
    // colours come from the Frame block alone, which is why there are no properties. With the
    // depth test on, the sky must be given a depth behind the scene, or it would hide it.
    shaders.push_back({.name = "Sky", .properties = {}, .passes = {{kSkyFragment, {}, "", {.depthTest = true}}}});
    // Front culling draws only the far faces of the swollen mesh, so just a rim past the
    // silhouette shows. Without it the hull would hide the mesh: at width 1 a face towards the
    // camera moves out by 0.05, while PullForward(-0.04) sets its depth back by only 0.04 and
    // leaves it 0.01 in front. The mesh has to supply the outline normal at location 3, and the
    // instance its three rows at 4 to 6. A float property uses the first of its four numbers, so
    // {1, 0, 0, 0} is a width of 1.
    shaders.push_back(
        {.name = "Outline",
         .properties = {{"_OutlineColor", eType::Color, {1, 1, 1, 1}}, {"_OutlineWidth", eType::Float, {1, 0, 0, 0}}},
         .passes = {{kOutlineFragment,
                     kOutlineVertex,
                     "",
                     {.blend = eBlend::Premultiplied, .cull = eCull::Front, .depthTest = true}}}});
    // Back culling, the opposite of Outline, leaves only the near half of the bubble; otherwise
    // the far half would add its light through it and the middle would be lit twice. By default
    // the bubble is closed and _Cover is 0, so it hardly shows before something pale until that is
    // raised. Its depth is not shifted, unlike that of quads, so it is cut exactly where it meets
    // the ground or a wall. This is the only shader here that sets order; the others leave it at
    // its default.
    shaders.push_back({.name = "Shield",
                       .properties = {{"_TintColor", eType::Color, {1, 1, 1, 1}},
                                      {"_ActivationTime", eType::Float, {1, 0, 0, 0}},
                                      {"_Cover", eType::Float, {0, 0, 0, 0}}},
                       .passes = {{kShieldFragment,
                                   kShieldVertex,
                                   "",
                                   {.blend = eBlend::Premultiplied, .cull = eCull::Back, .depthTest = true}}},
                       .order = 1});
}
