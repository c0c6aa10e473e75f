#pragma once
#include <span>

#include "engine/render/mesh/mesh_data.h"

/// One turn of a way that leads along z: where it begins, how long it is, and by how many degrees it turns to the
/// right.
struct Bend {
    float begin;
    float length;
    float turn;
};

/// Lays a straight piece of road along a way with turns. They follow each other.
void BendAlong(MeshData& mesh, std::span<const Bend> way);
