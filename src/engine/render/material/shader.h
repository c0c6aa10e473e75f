#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/math.h"
#include "engine/render/draw_state.h"
#include "engine/render/shader_program.h"

/// A property as a shader declares it. The list stands by itself: the compiler drops uniforms without effect, while
/// code asks materials by `HasProperty` which of them it may drive.
struct ShaderProperty {
    enum class eType { Float, Color, Vector, Texture };

    ShaderProperty(std::string_view name, eType type, Vec4 value = Vec4(0));

    int id;
    eType type;
    Vec4 value;
    /// Textures: where their offset and size are found, "_MainTex_ST" and "_MainTex_TexelSize".
    int offsetId = -1;
    int sizeId = -1;
};

/// One way through the pipeline. Without a vertex shader it covers the whole target and gets `in vec2 uv`.
struct ShaderPass {
    std::string_view fragment;
    std::string_view vertex = {};
    std::string_view defines = {};
    DrawState state = {};
};

struct ShaderSource {
    std::string name;
    std::vector<ShaderProperty> properties;
    std::vector<ShaderPass> passes;
    /// Switches that materials turn on and off; each makes a program of its own, with the name defined.
    std::vector<std::string> keywords = {};
    /// One of the surface shaders: MeshRenderer packs the properties and keywords into each instance, and the passes
    /// are those of eSurfacePass.
    bool isSurface = false;
    /// Surfaces with a smaller order are drawn earlier. Of others those without one lie below all marks on the ground.
    int order = 0;
};

/// What materials are made of: declared properties, keywords and passes. All programs are compiled while loading.
class Shader final {
public:
    explicit Shader(ShaderSource source);

    /// Null when there is none of that name.
    static Shader* Find(std::string_view name);
    /// Compiles every variant of every shader, so that none is compiled during a fight. False when one has an error.
    static bool PrepareAll();

    /// What all programs are compiled with, such as "SHADOW_TAPS=4". A change makes them anew.
    static void SetQuality(std::string_view defines);

    /// Seen by every program that has a uniform of that name.
    static void SetGlobalTexture(int property, std::shared_ptr<Texture> texture);
    /// None as long as nobody has published it.
    static std::shared_ptr<Texture> GetGlobalTexture(int property);
    static void SetGlobalVector(int property, const Vec4& value);
    static void ApplyGlobals(ShaderProgram& program);

    const std::string& name() const { return _source.name; }
    const std::vector<ShaderProperty>& properties() const { return _source.properties; }
    /// Its place in `properties`, or -1.
    int IndexOf(int property) const;
    bool isSurface() const { return _source.isSurface; }
    int order() const { return _source.order; }
    /// The bit of a keyword; 0 for one that it does not know.
    unsigned KeywordBit(std::string_view keyword) const;

    int passCount() const { return int(_source.passes.size()); }
    const DrawState& state(int pass) const { return _source.passes[std::size_t(pass)].state; }
    ShaderProgram& Program(int pass, unsigned keywords);

private:
    void Build();
    int variantBits() const { return _source.isSurface ? 0 : int(_source.keywords.size()); }

    ShaderSource _source;
    /// All combinations of keywords for each pass.
    std::vector<std::unique_ptr<ShaderProgram>> _programs;
};
