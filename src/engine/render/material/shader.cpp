/*
 * Keeps all shaders in one table by name, with a program for each pass and each combination of
 * keywords. The table is built at its first use from `EngineShaders`, and its shaders stay for the
 * rest of the run, so pointers from `Find` can be kept. `SetQuality` replaces the programs inside
 * them. Values for all programs lie in two lists beside the table, which `ApplyGlobals` writes
 * into the program it is given.
 */
#include "engine/render/material/shader.h"

#include "engine/render/material/engine_shaders.h"
#include "engine/render/shader_property.h"
#include "engine/render/texture.h"

namespace {

// Three vertices without any buffer: `uv` becomes (0, 0), (2, 0) and (0, 2), the corners (-1, -1),
// (3, -1) and (-1, 3). That one triangle covers the target, with `uv` from 0 to 1 inside it and
// the depth at the far end.
constexpr std::string_view kFullScreenVertex = R"(
out vec2 uv;
void main() {
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
    gl_Position = vec4(uv * 2. - 1., 1., 1.);
}
)";

using Shaders = std::map<std::string, std::unique_ptr<Shader>, std::less<>>;

Shaders& All() {
    static Shaders s_shaders = [] {
        Shaders shaders;
        for (ShaderSource& source : EngineShaders()) {
            // Copied first, since the source is moved away in the same call that needs its name as
            // the key.
            std::string name = source.name;
            // Of two sources with one name the first stays.
            shaders.emplace(std::move(name), std::make_unique<Shader>(std::move(source)));
        }
        return shaders;
    }();
    return s_shaders;
}

std::string s_quality = "SHADOW_TAPS=4";

struct GlobalTexture {
    int property;
    std::shared_ptr<Texture> texture;
};
std::vector<GlobalTexture> s_globalTextures;
std::vector<std::pair<int, Vec4>> s_globalVectors;

}  // namespace

ShaderProperty::ShaderProperty(std::string_view name, eType propertyType, Vec4 propertyValue)
    : id(ShaderPropertyId(name)), type(propertyType), value(propertyValue) {
    // Other types keep -1 for both ids.
    if (type != eType::Texture) return;
    offsetId = ShaderPropertyId(std::string(name) + "_ST");
    sizeId = ShaderPropertyId(std::string(name) + "_TexelSize");
}

Shader::Shader(ShaderSource source) : _source(std::move(source)) {
    Build();
}

// Programs lie pass by pass, and within a pass by the bits of the variant, where bit i defines
// keyword i. `KeywordBit` and `Program` rely on this order. Two passes with two keywords make
// eight programs; a surface makes one for each pass.
void Shader::Build() {
    _programs.clear();
    for (const ShaderPass& pass : _source.passes) {
        for (unsigned variant = 0; variant < 1u << variantBits(); ++variant) {
            std::string defines = s_quality + ' ' + std::string(pass.defines);
            for (int i = 0; i < variantBits(); ++i)
                if (variant >> i & 1) defines += ' ' + _source.keywords[std::size_t(i)];
            _programs.push_back(std::make_unique<ShaderProgram>(
                _source.name, pass.vertex.empty() ? kFullScreenVertex : pass.vertex, pass.fragment, defines));
        }
    }
}

// References from `Program` end here, as `Build` throws the old programs away; the shaders
// themselves stay where they are.
void Shader::SetQuality(std::string_view defines) {
    if (defines == s_quality) return;
    s_quality = defines;
    for (const auto& [name, shader] : All()) shader->Build();
}

Shader* Shader::Find(std::string_view name) {
    const auto found = All().find(name);
    return found == All().end() ? nullptr : found->second.get();
}

bool Shader::PrepareAll() {
    bool good = true;
    // `Prepare` stands before `good`, so the remaining programs are still prepared after one has
    // failed.
    for (const auto& [name, shader] : All())
        for (const auto& program : shader->_programs) good = program->Prepare() && good;
    return good;
}

// A null texture takes the place of the old one but keeps the entry, and `ApplyGlobals` then
// passes over it.
void Shader::SetGlobalTexture(int property, std::shared_ptr<Texture> texture) {
    for (GlobalTexture& global : s_globalTextures) {
        if (global.property != property) continue;
        global.texture = std::move(texture);
        return;
    }
    s_globalTextures.push_back({property, std::move(texture)});
}

std::shared_ptr<Texture> Shader::GetGlobalTexture(int property) {
    for (const GlobalTexture& global : s_globalTextures)
        if (global.property == property) return global.texture;
    return nullptr;
}

void Shader::SetGlobalVector(int property, const Vec4& value) {
    for (auto& [id, known] : s_globalVectors) {
        if (id != property) continue;
        known = value;
        return;
    }
    s_globalVectors.emplace_back(property, value);
}

void Shader::ApplyGlobals(ShaderProgram& program) {
    for (const GlobalTexture& global : s_globalTextures)
        if (global.texture) program.Set(global.property, *global.texture);
    for (const auto& [property, value] : s_globalVectors) program.Set(property, value);
}

int Shader::IndexOf(int property) const {
    for (std::size_t i = 0; i < _source.properties.size(); ++i)
        if (_source.properties[i].id == property) return int(i);
    return -1;
}

unsigned Shader::KeywordBit(std::string_view keyword) const {
    for (std::size_t i = 0; i < _source.keywords.size(); ++i)
        if (_source.keywords[i] == keyword) return 1u << i;
    return 0;
}

// With two keywords, pass 1 and both bits set give (1 << 2) + 3 = 7. Bits beyond the shader's own
// keywords would reach into the next pass. Surfaces ignore them, having no variants.
ShaderProgram& Shader::Program(int pass, unsigned keywords) {
    return *_programs[(std::size_t(pass) << variantBits()) + (_source.isSurface ? 0 : keywords)];
}
