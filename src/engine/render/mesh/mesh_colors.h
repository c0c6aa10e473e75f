#pragma once
#include "data/json.h"
#include "engine/render/mesh/mesh_data.h"

// Colour and light of a finished shape, by height: one value, several from bottom to top, or [value, place].

void PaintColor(MeshData& mesh, const Json& stops);
void PaintGlow(MeshData& mesh, const Json& stops);
