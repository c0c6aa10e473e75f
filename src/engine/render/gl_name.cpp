/*
 * Owns one OpenGL name together with the number of the context it was made in. A name counts only
 * while that context is the live one, which decides both whether the owner must make the object
 * again and whether there is anything to delete.
 */
#include "engine/render/gl_name.h"

#include <GLES3/gl3.h>

#include "engine/render/graphics_device.h"

// The source is left with 0, so its destructor deletes nothing.
GlName::GlName(GlName&& other) noexcept
    : _deleter(other._deleter), _name(std::exchange(other._name, 0)), _context(other._context) {}

GlName& GlName::operator=(GlName&& other) noexcept {
    // Moving onto itself would otherwise delete the object in Reset and lose its name.
    if (this != &other) {
        Reset();
        _deleter = other._deleter;
        _name = std::exchange(other._name, 0);
        _context = other._context;
    }
    return *this;
}

bool GlName::IsNone() const {
    return _name == 0 || _context != GraphicsDevice::context();
}

void GlName::Set(unsigned name) {
    Reset();
    _name = name;
    _context = GraphicsDevice::context();
}

void GlName::Reset() {
    // A name from an earlier context is only forgotten: the same number may by now belong to
    // another object in the new context.
    if (!IsNone()) _deleter(_name);
    _name = 0;
}

GlName GlName::Buffer() {
    // Without captures the lambda converts to the plain function pointer that Deleter is.
    return GlName([](unsigned name) { glDeleteBuffers(1, &name); });
}

GlName GlName::VertexArray() {
    return GlName([](unsigned name) { glDeleteVertexArrays(1, &name); });
}

GlName GlName::Texture() {
    return GlName([](unsigned name) { glDeleteTextures(1, &name); });
}

GlName GlName::Framebuffer() {
    return GlName([](unsigned name) { glDeleteFramebuffers(1, &name); });
}

GlName GlName::Renderbuffer() {
    return GlName([](unsigned name) { glDeleteRenderbuffers(1, &name); });
}

GlName GlName::Program() {
    return GlName([](unsigned name) { glDeleteProgram(name); });
}
