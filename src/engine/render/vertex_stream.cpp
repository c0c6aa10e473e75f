/*
 * Sends records to a vertex buffer and draws them, as plain vertices or as instances. Fill
 * replaces the buffer's contents, and both draw calls go through Bind, which points the vertex
 * array at the wanted first record. _boundFirst remembers that record, so repeated draws from the
 * same place skip the attribute setup.
 */
#include "engine/render/vertex_stream.h"

#include <GLES3/gl3.h>

namespace {

unsigned ToGl(VertexAttribute::eType type) {
    switch (type) {
        case VertexAttribute::eType::Float:
            return GL_FLOAT;
        case VertexAttribute::eType::Half:
            return GL_HALF_FLOAT;
        case VertexAttribute::eType::Byte:
            return GL_BYTE;
        case VertexAttribute::eType::UnsignedByte:
            return GL_UNSIGNED_BYTE;
        case VertexAttribute::eType::UnsignedShort:
            return GL_UNSIGNED_SHORT;
    }
    return GL_FLOAT;
}

unsigned ToGl(VertexStream::eShape shape) {
    return shape == VertexStream::eShape::Triangles ? GL_TRIANGLES : GL_TRIANGLE_STRIP;
}

unsigned NewVertexArray() {
    unsigned name = 0;
    glGenVertexArrays(1, &name);
    return name;
}

}  // namespace

void BindAttributes(std::span<const VertexAttribute> attributes, int stride, std::size_t start, bool perInstance) {
    for (const VertexAttribute& attribute : attributes) {
        // With a buffer bound, OpenGL takes this pointer as a byte offset into it.
        const auto* offset = reinterpret_cast<const void*>(start + attribute.offset);
        glEnableVertexAttribArray(attribute.location);
        glVertexAttribPointer(attribute.location, attribute.count, ToGl(attribute.type), attribute.normalized, stride,
                              offset);
        // A divisor of 1 moves on once per instance, 0 once per vertex.
        glVertexAttribDivisor(attribute.location, perInstance ? 1 : 0);
    }
}

VertexStream::VertexStream(std::vector<VertexAttribute> attributes, int stride, bool perInstance)
    : _attributes(std::move(attributes)), _stride(stride), _perInstance(perInstance) {}

void VertexStream::Fill(const void* records, int count) {
    if (_buffer.IsNone()) {
        unsigned name = 0;
        glGenBuffers(1, &name);
        _buffer.Set(name);
        // The vertex array may still point into an earlier buffer, so the next Bind must set it up
        // anew. Refilling the same buffer needs no such reset, as its name stays.
        _boundFirst = -1;
    }
    _count = count;
    glBindBuffer(GL_ARRAY_BUFFER, _buffer.Get());
    // A new store each time: the driver may still be reading the old one.
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(count) * _stride, records, GL_STREAM_DRAW);
}

// OpenGL ES 3.0 cannot start drawing at a later instance, so the attributes are moved instead:
// with a stride of 32, first 10 starts at byte 320.
void VertexStream::Bind(int first) {
    if (_array.IsNone()) {
        _array.Set(NewVertexArray());
        _boundFirst = -1;
    }
    glBindVertexArray(_array.Get());
    if (first == _boundFirst) return;
    _boundFirst = first;
    // Each attribute records the buffer bound at the time it is set, so this comes before
    // BindAttributes.
    glBindBuffer(GL_ARRAY_BUFFER, _buffer.Get());
    BindAttributes(_attributes, _stride, static_cast<std::size_t>(first) * _stride, _perInstance);
}

void VertexStream::Draw(eShape shape, int first, int count) {
    if (count <= 0 || _buffer.IsNone()) return;
    // Here glDrawArrays does the skipping to `first`; binding at `first` as well would skip twice.
    Bind(0);
    glDrawArrays(ToGl(shape), first, count);
}

void VertexStream::DrawInstances(eShape shape, int vertices, int first, int count) {
    if (count <= 0 || _buffer.IsNone()) return;
    Bind(first);
    glDrawArraysInstanced(ToGl(shape), 0, vertices, count);
}

void DrawFullScreen() {
    // An array with no attributes enabled, so the draw reads no buffer and leaves the arrays of
    // streams alone.
    static GlName s_empty = GlName::VertexArray();
    if (s_empty.IsNone()) s_empty.Set(NewVertexArray());
    glBindVertexArray(s_empty.Get());
    glDrawArrays(GL_TRIANGLES, 0, 3);
}
