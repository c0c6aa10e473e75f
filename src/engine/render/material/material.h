#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/fields.h"

class Shader;
class ShaderProgram;
class Texture;

class Material;
using MaterialRef = std::shared_ptr<Material>;

/// Values for the properties of a shader. Several renderers may share one; see Renderer for copies of their own.
/// Writing a property that the shader does not declare changes nothing, reading it answers 0 or none.
class Material final {
public:
    explicit Material(Shader& shader);
    /// None, with a line in the log, when there is no such shader.
    static MaterialRef Make(std::string_view shaderName);
    MaterialRef Clone() const;

    std::string name;

    Shader& shader() const { return *_shader; }
    bool HasProperty(int property) const;

    float GetFloat(int property) const { return GetVector(property).x; }
    void SetFloat(int property, float value) { SetVector(property, Vec4(value, 0, 0, 0)); }
    Color GetColor(int property) const;
    void SetColor(int property, const Color& color) { SetVector(property, {color.r, color.g, color.b, color.a}); }
    Vec4 GetVector(int property) const;
    void SetVector(int property, const Vec4& value);
    std::shared_ptr<Texture> GetTexture(int property) const;
    void SetTexture(int property, std::shared_ptr<Texture> texture);
    /// Moves a texture over the surface, in its own widths and heights.
    Vec2 GetTextureOffset(int property) const;
    void SetTextureOffset(int property, const Vec2& offset);

    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    bool IsKeywordEnabled(std::string_view keyword) const;
    unsigned keywords() const { return _keywords; }

    /// Grows with every change.
    unsigned version() const { return _version; }
    /// All values into the program in use.
    void Apply(ShaderProgram& program) const;

private:
    struct TextureValue {
        std::shared_ptr<Texture> texture;
        Vec2 offset{0};
    };

    Shader* _shader;
    std::vector<Vec4> _values;
    std::vector<TextureValue> _textures;
    unsigned _keywords = 0;
    unsigned _version = 0;
};

/// In templates a material is the name of its shader, or an object: { "shader": "Glow", "_TintColor": "FFD15E80",
/// "keywords": ["_BASERIM"], "name": "Halo" }. The same text gives the same, shared material.
template <>
struct FieldType<MaterialRef> {
    static void Read(MaterialRef& field, const Json& value, FieldReader& reader);
};
