/*
 * Holds the values that one look gives to a shader's properties and hands them to a program.
 * `Shader::IndexOf` turns a property id into a place, which counts in `_values` and `_textures`
 * alike. Materials come from `Make`, from `Clone` or from JSON, where equal values share one
 * material. `Apply` sends the values; keywords take no part in it, being bits that choose among
 * the shader's programs.
 */
#include "engine/render/material/material.h"

#include "engine/core/log.h"
#include "engine/render/material/shader.h"
#include "engine/render/shader_property.h"
#include "engine/render/texture.h"

// Both lists get a place for every property whatever its type, so that one index serves them. The
// shader is held by a bare pointer and has to outlive the material; those from `Shader::Find` stay
// in their table.
Material::Material(Shader& shader) : name(shader.name()), _shader(&shader), _textures(shader.properties().size()) {
    for (const ShaderProperty& property : shader.properties()) _values.push_back(property.value);
}

MaterialRef Material::Make(std::string_view shaderName) {
    if (Shader* shader = Shader::Find(shaderName)) return std::make_shared<Material>(*shader);
    Log::Error("There is no shader \"{}\"", shaderName);
    return nullptr;
}

// Values, keywords and version are copied, textures stay shared. Later writes to the copy leave
// the original as it is.
MaterialRef Material::Clone() const {
    auto copy = std::make_shared<Material>(*this);
    copy->name += " (Instance)";
    return copy;
}

bool Material::HasProperty(int property) const {
    return _shader->IndexOf(property) >= 0;
}

Color Material::GetColor(int property) const {
    const Vec4 value = GetVector(property);
    return {value.r, value.g, value.b, value.a};
}

Vec4 Material::GetVector(int property) const {
    const int index = _shader->IndexOf(property);
    return index < 0 ? Vec4(0) : _values[std::size_t(index)];
}

void Material::SetVector(int property, const Vec4& value) {
    const int index = _shader->IndexOf(property);
    // An equal value leaves the version alone, so writing the same one again and again does not
    // make the material look changed.
    if (index < 0 || _values[std::size_t(index)] == value) return;
    _values[std::size_t(index)] = value;
    ++_version;
}

std::shared_ptr<Texture> Material::GetTexture(int property) const {
    const int index = _shader->IndexOf(property);
    return index < 0 ? nullptr : _textures[std::size_t(index)].texture;
}

void Material::SetTexture(int property, std::shared_ptr<Texture> texture) {
    const int index = _shader->IndexOf(property);
    if (index >= 0) _textures[std::size_t(index)].texture = std::move(texture);
}

Vec2 Material::GetTextureOffset(int property) const {
    const int index = _shader->IndexOf(property);
    return index < 0 ? Vec2(0) : _textures[std::size_t(index)].offset;
}

void Material::SetTextureOffset(int property, const Vec2& offset) {
    const int index = _shader->IndexOf(property);
    if (index >= 0) _textures[std::size_t(index)].offset = offset;
}

void Material::EnableKeyword(std::string_view keyword) {
    // A keyword unknown to the shader has the bit 0: the set stays as it is, though the version
    // still grows.
    _keywords |= _shader->KeywordBit(keyword);
    ++_version;
}

void Material::DisableKeyword(std::string_view keyword) {
    _keywords &= ~_shader->KeywordBit(keyword);
    ++_version;
}

bool Material::IsKeywordEnabled(std::string_view keyword) const {
    return (_keywords & _shader->KeywordBit(keyword)) != 0;
}

void Material::Apply(ShaderProgram& program) const {
    const std::vector<ShaderProperty>& properties = _shader->properties();
    for (std::size_t i = 0; i < properties.size(); ++i) {
        const ShaderProperty& property = properties[i];
        const Vec4& value = _values[i];
        switch (property.type) {
            case ShaderProperty::eType::Float:
                program.Set(property.id, value.x);
                break;
            case ShaderProperty::eType::Vector:
                program.Set(property.id, value);
                break;
            // Shaders count in linear light.
            case ShaderProperty::eType::Color:
                // Squaring stands in for the step from the screen's scale to linear light: 0.5
                // becomes 0.25. Alpha is no light and goes as it is.
                program.Set(property.id, Vec4(Vec3(value) * Vec3(value), value.a));
                break;
            case ShaderProperty::eType::Texture:
                program.Set(property.offsetId, Vec4(1, 1, _textures[i].offset));
                // Without a texture the program gets the offset alone; its sampler and size are
                // not touched.
                if (Texture* texture = _textures[i].texture.get()) {
                    program.Set(property.id, *texture);
                    // A texture of 256 by 128 gives (1/256, 1/128, 256, 128), so shaders can step
                    // by pixels through xy.
                    const Vec2 size(texture->width(), texture->height());
                    program.Set(property.sizeId, Vec4(1.f / size, size));
                }
                break;
        }
    }
}

void FieldType<MaterialRef>::Read(MaterialRef& field, const Json& value, FieldReader& reader) {
    static std::unordered_map<std::string, MaterialRef> s_known;
    // The entry is made empty and filled at the end. When the shader is missing it stays empty, so
    // the next read tries again and reports again, and the field keeps what it had.
    MaterialRef& known = s_known[value.Dump()];
    if (!known) {
        const std::string& shaderName = value.IsText() ? value.ToText() : value["shader"].ToText();
        Shader* shader = Shader::Find(shaderName);
        if (!shader) return reader.Error("there is no shader \"" + shaderName + '"');
        const auto material = std::make_shared<Material>(*shader);
        for (const auto& [name, member] : value.members()) {
            const int property = ShaderPropertyId(name);
            const int index = shader->IndexOf(property);
            if (name == "name") {
                material->name = member.ToText();
            } else if (name == "keywords") {
                for (const Json& keyword : member.elements()) material->EnableKeyword(keyword.ToText());
            } else if (index >= 0) {
                // A number lands in x, as `SetFloat` does it; anything else is read as a colour.
                if (member.IsNumber()) {
                    material->SetFloat(property, member.ToFloat());
                } else {
                    Color color;
                    reader.ReadAt(name, color, member);
                    material->SetColor(property, color);
                }
            } else if (name != "shader") {
                reader.Error("the shader \"" + shaderName + "\" has no property \"" + name + '"');
            }
        }
        // Unknown members are reported but do not keep the material out of the table, so they are
        // reported once for each text. The table holds it from here on, and a write to it shows in
        // all fields that share it.
        known = material;
    }
    field = known;
}
