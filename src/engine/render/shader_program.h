#pragma once
#include <glm/fwd.hpp>
#include <span>
#include <string>
#include <vector>

#include "engine/render/gl_name.h"

class Texture;

/// A vertex and a fragment shader that run together. The sources need no header: version, precisions and the defines
/// come before them.
///
/// Uniforms are addressed by ShaderPropertyId. Setting one that the program does not use is no fault, as the compiler
/// drops what has no effect.
class ShaderProgram final {
public:
    /// Defines are separated by blanks: "OUTLINE SHADOW=2".
    ShaderProgram(std::string name, std::string_view vertex, std::string_view fragment, std::string_view defines = {});

    /// Compiles at once instead of at the first use; false and a line in the log when the sources are wrong.
    bool Prepare();
    /// Where the block "Frame" of the shaders is bound, if they have one.
    static constexpr unsigned kFrameBinding = 0;
    /// The following draws and `Set` calls go to this program.
    void Use();

    void Set(int property, int value);
    void Set(int property, float value);
    void Set(int property, const glm::vec2& value);
    void Set(int property, const glm::vec3& value);
    void Set(int property, const glm::vec4& value);
    void Set(int property, const glm::mat4& value);
    void Set(int property, std::span<const glm::vec3> values);
    void Set(int property, std::span<const glm::vec4> values);
    /// Gives the texture the next free unit; `Use` starts again at the first.
    void Set(int property, Texture& texture);

    /// -1 when the program does not use it.
    int Location(int property);

private:
    std::string _name;
    std::string _vertex;
    std::string _fragment;
    GlName _program = GlName::Program();
    /// By property number; kUnknown until somebody asks.
    std::vector<int> _locations;
    int _nextUnit = 0;
    bool _broken = false;
};
