#pragma once
#include <string>

#include "data/json.h"
#include "engine/render/mesh/mesh_data.h"

/// Makes a mesh of a recipe: one shape or a list of them. A shape names itself, then says how it is made, then what
/// happens to it, in the order in which it is written:
///
///     { "lathe": [[0, 0], [0.2, 0.1], [0, 0.4]], "segments": 12, "turnX": 30, "move": [0, 1, 0], "color": "F2B544" }
///
/// Shapes with their arguments, and how they are made:
/// - box [x, y, z]: bevel
/// - roundBox [x, y, z]: radius, steps
/// - lathe [[radius, height], …]: segments, crease, lobes [count, depth], fadingLobes, tips [count, length]
/// - ball radius; dome [radius, height]; capsule [bottom radius, top radius, height]: segments
/// - cylinder [bottom radius, top radius, height]: bevel, segments
/// - tube [[x, y, z, radius], …]: segments, steps, flat
/// - outline [[x, y], …]: thickness, bevel, bevelDepth, crease
/// - tiles [[[x, z], …], …]: bevel; pieces of a floor that are seen from above alone, at a height of 0
/// - polygon [corners, radius, turn], gear [teeth, inner radius, outer radius]: as outline
/// - strokes [[x, y, x, y], …]: width, depth; lines of a rune
/// - sheet [[[x, y, z], …], …]: grid [columns, rows], thickness, crease, folds [count, depth]
/// - rock radius: seed, roughness, crease
/// - blades [count, height, lean]: width, seed
/// - slabs [width, length]: tile, columns, seed, stretch, tint, moss; a stone floor from the middle outwards
/// - ringStones [inner radius, outer radius, count]: seed, height, tint, moss
/// - wall [length, height, thickness]: tile, seed, tint
/// - sand [width, length]: tile, tint, moss; a plain whose pieces join without a seam
/// - group [shape, …]
///
/// what happens: scale, move, turnX, turnY, turnZ, taper [bottom, top], lean [x, z], bend [[begin, length, degrees], …]
/// (what leads along z turns there to the right), smooth (degrees), mirror (adds its picture on the other side of
/// x = 0), ring (so many copies around y), scatter [count, width, length] (copies strewn over the ground), press (so
/// much of its height is left, but light falls on it as before: a pit to walk over), color, glow, gloss. color, glow:
/// one value, or several from bottom to top; [value, place] puts one at a place from 0 to 1.
///
/// An empty mesh and a message that names the shape when something is wrong.
MeshData BuildMesh(const Json& recipe, std::string& error);
