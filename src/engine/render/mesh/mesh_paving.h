#pragma once
#include "data/json.h"
#include "engine/render/mesh/mesh_data.h"

class RecipeValues;

/// A floor of bevelled stone slabs of uneven width, its middle at the origin, its top at height 0. The joints are real
/// gaps; a dark base lies below them. With `stretch` above 1 they are planks.
MeshData MakeSlabs(const RecipeValues& values, const Json& size);
/// A ring of curved stones around the origin.
MeshData MakeRingStones(const RecipeValues& values, const Json& size);
/// A wall of stone blocks along x, standing on the ground. `tint` runs from the foot to the top of each block.
MeshData MakeWall(const RecipeValues& values, const Json& size);
/// Wet sand in soft patches between the two shades of `tint`, with `moss` where it is lowest. Pieces of the same size
/// join without a seam.
MeshData MakeSand(const RecipeValues& values, const Json& size);
