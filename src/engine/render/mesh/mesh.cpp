/*
 * Keeps finished meshes and draws them. A recipe is looked up by key before it is built, the
 * constructor regroups the triangles into parts with bounding spheres, and the first Bind packs
 * everything into graphics memory. The regrouping rewrites the indices, so the ranges in the parts
 * fit the index buffer that Upload fills later. Bind has to come before Draw, because Upload also
 * decides how wide an index is and Draw derives its offset from that.
 */
#include "engine/render/mesh/mesh.h"

#include <GLES3/gl3.h>

#include "engine/render/mesh/mesh_recipe.h"
#include "engine/render/mesh/mesh_shapes.h"
#include "engine/render/vertex_stream.h"

namespace {

/// Meshes wider than this are cut into cells.
constexpr float kLargeMesh = 7;
constexpr float kCell = 4;

/// A vertex as graphics memory has it: 24 bytes.
struct PackedVertex {
    Vec3 position;
    std::int8_t normalGloss[4];
    std::uint8_t colorGlow[4];
    std::int8_t outlineNormal[4];
};

// Gives -127 to 127, which a normalized byte attribute divides by 127 again: 0.5 becomes 64 and is
// read as about 0.504.
std::int8_t PackSigned(float value) {
    return std::int8_t(std::lround(std::clamp(value, -1.f, 1.f) * 127));
}

std::uint8_t PackUnsigned(float value) {
    return std::uint8_t(std::lround(Clamp01(value) * 255));
}

std::vector<PackedVertex> Pack(const MeshData& data) {
    const std::vector<Vec3> outline = OutlineNormals(data);
    std::vector<PackedVertex> packed(data.vertices.size());
    for (std::size_t i = 0; i < packed.size(); ++i) {
        const MeshVertex& vertex = data.vertices[i];
        PackedVertex& to = packed[i];
        to.position = vertex.position;
        for (int axis = 0; axis < 3; ++axis) {
            to.normalGloss[axis] = PackSigned(vertex.normal[axis]);
            to.colorGlow[axis] = PackUnsigned(vertex.color[axis]);
            to.outlineNormal[axis] = PackSigned(outline[i][axis]);
        }
        to.normalGloss[3] = PackSigned(vertex.gloss);
        to.colorGlow[3] = PackUnsigned(vertex.glow);
        to.outlineNormal[3] = 0;
    }
    return packed;
}

// Leaves the buffer bound. An index buffer is recorded in the vertex array that is bound at that
// moment, so Upload binds its array first.
unsigned NewBuffer(unsigned target, const void* data, std::size_t size) {
    unsigned name = 0;
    glGenBuffers(1, &name);
    glBindBuffer(target, name);
    glBufferData(target, GLsizeiptr(size), data, GL_STATIC_DRAW);
    return name;
}

int NextId() {
    static int s_last = 0;
    return ++s_last;
}

}  // namespace

Mesh::Mesh(MeshData data) : _id(NextId()), _data(std::move(data)) {
    SplitIntoParts();
    _data.vertices.shrink_to_fit();
    _data.indices.shrink_to_fit();
}

MeshRef Mesh::FromRecipe(const Json& recipe, std::string& error) {
    // Never destroyed: statics may still hold meshes.
    static auto& s_known = *new std::unordered_map<std::string, std::weak_ptr<Mesh>>;
    // The detail is part of the key, so the same recipe at another detail gets an entry of its
    // own.
    std::string key = std::to_string(MeshDetail()) + recipe.Dump();
    if (const auto known = s_known.find(key); known != s_known.end()) return known->second.lock();
    MeshData data = BuildMesh(recipe, error);
    if (!error.empty()) return nullptr;
    // The map holds weak references, so the last user's release deletes the mesh and this takes
    // its entry out. The key is captured as a copy because the original is moved into the map
    // below.
    const auto forget = [key](Mesh* mesh) {
        s_known.erase(key);
        delete mesh;
    };
    MeshRef made(new Mesh(std::move(data)), forget);
    s_known[std::move(key)] = made;
    return made;
}

void Mesh::SplitIntoParts() {
    std::vector<std::uint32_t>& indices = _data.indices;
    const Vec3 low = _data.Min(), size = _data.Max() - low;
    // The first corner alone picks the cell, so a triangle that spans several stays whole. In a
    // mesh 10 wide, a first corner 5 along x and 9 along z from the low corner gives 2 * 1000 + 1
    // = 2001.
    auto cellOf = [&](std::size_t triangle) {
        if (std::max(size.x, size.z) < kLargeMesh) return 0;
        const Vec3 place = _data.vertices[indices[triangle * 3]].position - low;
        return int(place.z / kCell) * 1000 + int(place.x / kCell);
    };
    std::map<int, std::vector<std::uint32_t>> cells;
    for (std::size_t triangle = 0; triangle < indices.size() / 3; ++triangle) {
        std::vector<std::uint32_t>& cell = cells[cellOf(triangle)];
        cell.insert(cell.end(), &indices[triangle * 3], &indices[triangle * 3] + 3);
    }
    // Only now may the indices go: cellOf reads them through the reference.
    indices.clear();
    for (const auto& [place, cell] : cells) {
        // A cell exists only once it has a triangle, so these start values are always replaced.
        // The sphere encloses the box of the cell's real corners, which may reach beyond the cell.
        Vec3 min(1e9f), max(-1e9f);
        for (std::uint32_t index : cell) {
            min = glm::min(min, _data.vertices[index].position);
            max = glm::max(max, _data.vertices[index].position);
        }
        _parts.push_back({int(indices.size()), int(cell.size()), (min + max) * 0.5f, Length(max - min) * 0.5f});
        indices.insert(indices.end(), cell.begin(), cell.end());
    }
}

void Mesh::Upload() {
    unsigned array = 0;
    glGenVertexArrays(1, &array);
    _array.Set(array);
    glBindVertexArray(array);

    const std::vector<PackedVertex> vertices = Pack(_data);
    _vertices.Set(NewBuffer(GL_ARRAY_BUFFER, vertices.data(), vertices.size() * sizeof(PackedVertex)));
    static const VertexAttribute s_layout[] = {
        {0, 3, VertexAttribute::eType::Float, offsetof(PackedVertex, position)},
        {1, 4, VertexAttribute::eType::Byte, offsetof(PackedVertex, normalGloss), true},
        {2, 4, VertexAttribute::eType::UnsignedByte, offsetof(PackedVertex, colorGlow), true},
        {3, 4, VertexAttribute::eType::Byte, offsetof(PackedVertex, outlineNormal), true}};
    BindAttributes(s_layout, sizeof(PackedVertex), 0, false);

    // 65,536 vertices still fit, as their highest index is 65,535.
    _shortIndices = vertices.size() <= 0x10000;
    if (_shortIndices) {
        const std::vector<std::uint16_t> indices(_data.indices.begin(), _data.indices.end());
        _indices.Set(NewBuffer(GL_ELEMENT_ARRAY_BUFFER, indices.data(), indices.size() * sizeof(std::uint16_t)));
    } else {
        _indices.Set(NewBuffer(GL_ELEMENT_ARRAY_BUFFER, _data.indices.data(), _data.indices.size() * 4));
    }
}

// The first call needs a current graphics context. Upload leaves the new array bound, so both
// branches end in the same state.
void Mesh::Bind() {
    if (_array.IsNone())
        Upload();
    else
        glBindVertexArray(_array.Get());
}

void Mesh::Draw(const Part& part, int instances) const {
    const std::size_t size = _shortIndices ? 2 : 4;
    // With an index buffer bound, this pointer is an offset in bytes: index 300 lies at 600 with
    // short indices and at 1200 with long ones.
    const auto* first = reinterpret_cast<const void*>(std::size_t(part.firstIndex) * size);
    glDrawElementsInstanced(GL_TRIANGLES, part.indexCount, _shortIndices ? GL_UNSIGNED_SHORT : GL_UNSIGNED_INT, first,
                            instances);
}

// A wrong recipe leaves the field empty and passes the message on to the reader.
void FieldType<MeshRef>::Read(MeshRef& field, const Json& value, FieldReader& reader) {
    std::string error;
    field = Mesh::FromRecipe(value, error);
    if (!error.empty()) reader.Error(error);
}
