#pragma once
#include <cstddef>
#include <span>
#include <vector>

#include "engine/render/gl_name.h"

/// One value that a vertex shader reads: its `layout(location = n)` and where it stands in the data.
struct VertexAttribute {
    enum class eType { Float, Half, Byte, UnsignedByte, UnsignedShort };

    int location;
    int count;
    eType type;
    int offset;
    /// Whole numbers arrive as 0 to 1, signed ones as -1 to 1.
    bool normalized = false;
};

/// Points the attributes of the bound vertex array into the bound buffer.
void BindAttributes(std::span<const VertexAttribute> attributes, int stride, std::size_t start, bool perInstance);

/// Drawn shapes that change while the game runs: interface quads, glyphs, particles, lines. Fill it again only when
/// something changed.
class VertexStream final {
public:
    enum class eShape { Triangles, TriangleStrip };

    /// With `perInstance` each record is one instance of a shape that the vertex shader makes from gl_VertexID.
    VertexStream(std::vector<VertexAttribute> attributes, int stride, bool perInstance);

    /// Replaces the contents. They are kept in graphics memory only: after a lost context, `IsLost` asks for them
    /// again.
    void Fill(const void* records, int count);
    template <class Record>
    void Fill(std::span<const Record> records) {
        Fill(records.data(), static_cast<int>(records.size()));
    }
    bool IsLost() const { return _buffer.IsNone(); }
    int count() const { return _count; }

    /// Vertices first to first + count.
    void Draw(eShape shape, int first, int count);
    /// The shape of `vertices` corners, once for each record from first to first + count.
    void DrawInstances(eShape shape, int vertices, int first, int count);

private:
    void Bind(int first);

    std::vector<VertexAttribute> _attributes;
    int _stride;
    bool _perInstance;
    int _count = 0;
    int _boundFirst = -1;
    GlName _array = GlName::VertexArray();
    GlName _buffer = GlName::Buffer();
};

/// Draws three vertices without data; with a full-screen vertex shader they cover the whole target.
void DrawFullScreen();
