#pragma once
#include <memory>

#include "engine/core/fields.h"
#include "engine/render/gl_name.h"
#include "engine/render/mesh/mesh_data.h"

class Mesh;
using MeshRef = std::shared_ptr<Mesh>;

/// A finished mesh, shared by everything that is drawn with it. Works without a device as far as particles and bounds
/// need it.
class Mesh final {
public:
    /// A stretch of triangles that lie together, so that what is out of sight can be left out.
    struct Part {
        int firstIndex;
        int indexCount;
        Vec3 center;
        float radius;
    };

    explicit Mesh(MeshData data);
    /// The same recipe gives the same mesh. None and a message when the recipe is wrong.
    static MeshRef FromRecipe(const Json& recipe, std::string& error);

    const MeshData& data() const { return _data; }
    const std::vector<Part>& parts() const { return _parts; }
    int id() const { return _id; }

    /// Binds its vertices and indices; the caller adds the attributes of the instances.
    void Bind();
    void Draw(const Part& part, int instances) const;

private:
    void SplitIntoParts();
    void Upload();

    int _id;
    MeshData _data;
    std::vector<Part> _parts;
    GlName _array = GlName::VertexArray();
    GlName _vertices = GlName::Buffer();
    GlName _indices = GlName::Buffer();
    bool _shortIndices = false;
};

/// Templates write recipes; see BuildMesh.
template <>
struct FieldType<MeshRef> {
    static void Read(MeshRef& field, const Json& value, FieldReader& reader);
};
