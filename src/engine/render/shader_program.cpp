/*
 * Builds OpenGL programs from source text on demand and passes uniforms to them. The constructor
 * only assembles the text; Use calls Prepare, which compiles and links when there is no program
 * yet. Each Set finds its uniform through Location, which remembers the answers for as long as the
 * program lives. Uniform calls reach whichever program is current, so Use has to come before Set.
 */
#include "engine/render/shader_program.h"

#include <GLES3/gl3.h>

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include "engine/core/log.h"
#include "engine/render/shader_property.h"
#include "engine/render/texture.h"

namespace {

// Differs from -1, which is OpenGL's answer for a uniform that is not there and is worth
// remembering too.
constexpr int kUnknown = -2;

// Puts the header before a shader body; "OUTLINE SHADOW=2" becomes "#define OUTLINE 1" and
// "#define SHADOW 2". The version line has to be the very first of the text, so bodies must not
// bring their own.
std::string Source(std::string_view defines, std::string_view body) {
    std::string text =
        "#version 300 es\n"
        "precision highp float; precision highp int; precision highp sampler2D;\n"
        "precision highp sampler3D; precision highp sampler2DShadow;\n";
    while (!defines.empty()) {
        std::string define(defines.substr(0, defines.find(' ')));
        // The last define has no blank behind it, so the step is cut to what is left.
        defines.remove_prefix(std::min(defines.size(), define.size() + 1));
        // Two blanks in a row give an empty piece.
        if (define.empty()) continue;
        const std::size_t equals = define.find('=');
        if (equals == std::string::npos)
            define += " 1";
        else
            define[equals] = ' ';
        text += "#define " + define + "\n";
    }
    // Messages count lines from the start of the source as it is written.
    return text + "#line 1\n" + std::string(body);
}

// Returns 0 after logging the compiler's message; otherwise the caller owns the shader and must
// delete it.
unsigned Compile(unsigned kind, const std::string& source, const std::string& name) {
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    int compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled) return shader;
    std::array<char, 2048> message{};
    glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
    Log::Error("Shader \"{}\", {}: {}", name, kind == GL_VERTEX_SHADER ? "vertex" : "fragment", message.data());
    glDeleteShader(shader);
    return 0;
}

}  // namespace

ShaderProgram::ShaderProgram(std::string name, std::string_view vertex, std::string_view fragment,
                             std::string_view defines)
    : _name(std::move(name)), _vertex(Source(defines, vertex)), _fragment(Source(defines, fragment)) {}

// Once _program is none again, this rebuilds it from the kept sources. Old locations go first,
// since a new link may number uniforms differently. After a failure _broken stops further
// attempts, so a faulty shader is logged once and not at each Use.
bool ShaderProgram::Prepare() {
    if (!_program.IsNone()) return true;
    if (_broken) return false;
    _locations.clear();
    const unsigned vertex = Compile(GL_VERTEX_SHADER, _vertex, _name);
    // After a failed vertex shader the fragment shader is not tried, so its errors show only once
    // the first is mended.
    const unsigned fragment = vertex ? Compile(GL_FRAGMENT_SHADER, _fragment, _name) : 0;
    int linked = 0;
    if (fragment) {
        const unsigned program = glCreateProgram();
        glAttachShader(program, vertex);
        glAttachShader(program, fragment);
        glLinkProgram(program);
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
        if (linked) {
            _program.Set(program);
            // GLSL ES 3.00 cannot name a block's binding in the source, so it is set here after
            // each link.
            const unsigned frame = glGetUniformBlockIndex(program, "Frame");
            if (frame != GL_INVALID_INDEX) glUniformBlockBinding(program, frame, kFrameBinding);
        } else {
            std::array<char, 2048> message{};
            glGetProgramInfoLog(program, message.size(), nullptr, message.data());
            Log::Error("Shader \"{}\": {}", _name, message.data());
            glDeleteProgram(program);
        }
    }
    // A linked program keeps its attached shaders until it is deleted itself, and deleting 0 does
    // nothing.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    _broken = !linked;
    return linked;
}

void ShaderProgram::Use() {
    glUseProgram(Prepare() ? _program.Get() : 0);
    _nextUnit = 0;
}

// The property number is the index, so it must come from ShaderPropertyId. An answer of -1 given
// before the program exists is remembered as well, until Prepare clears the list.
int ShaderProgram::Location(int property) {
    const auto index = static_cast<std::size_t>(property);
    if (index >= _locations.size()) _locations.resize(index + 1, kUnknown);
    int& location = _locations[index];
    if (location == kUnknown) {
        location = _program.IsNone() ? -1 : glGetUniformLocation(_program.Get(), ShaderPropertyName(property).c_str());
    }
    return location;
}

void ShaderProgram::Set(int property, int value) {
    glUniform1i(Location(property), value);
}

void ShaderProgram::Set(int property, float value) {
    glUniform1f(Location(property), value);
}

void ShaderProgram::Set(int property, const glm::vec2& value) {
    glUniform2fv(Location(property), 1, &value.x);
}

void ShaderProgram::Set(int property, const glm::vec3& value) {
    glUniform3fv(Location(property), 1, &value.x);
}

void ShaderProgram::Set(int property, const glm::vec4& value) {
    glUniform4fv(Location(property), 1, &value.x);
}

void ShaderProgram::Set(int property, const glm::mat4& value) {
    // Not transposed: glm stores matrices by column, as OpenGL expects.
    glUniformMatrix4fv(Location(property), 1, GL_FALSE, &value[0].x);
}

void ShaderProgram::Set(int property, std::span<const glm::vec3> values) {
    // An empty span has no first element to take the address of.
    if (!values.empty()) glUniform3fv(Location(property), static_cast<int>(values.size()), &values[0].x);
}

void ShaderProgram::Set(int property, std::span<const glm::vec4> values) {
    if (!values.empty()) glUniform4fv(Location(property), static_cast<int>(values.size()), &values[0].x);
}

// The location is checked first, so a texture the program does not use takes no unit. After Use
// the first texture gets unit 0, the next unit 1; setting the same property twice takes two units.
void ShaderProgram::Set(int property, Texture& texture) {
    const int location = Location(property);
    if (location < 0) return;
    texture.Bind(_nextUnit);
    glUniform1i(location, _nextUnit++);
}
