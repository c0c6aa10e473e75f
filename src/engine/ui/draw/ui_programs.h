#pragma once
#include <deque>
#include <map>
#include <string>

#include "engine/core/math.h"
#include "engine/render/shader_program.h"
#include "engine/ui/draw/ui_quad.h"

class Material;
class Texture;

/// The programs that draw quads. Each kind has a short one of its own: on machines without a graphics card every pixel
/// pays for everything that stands in its program.
class UiPrograms {
public:
    enum eProgram { Box, Ring, Blur, Glyph, Picture, Count };

    UiPrograms();
    static eProgram For(UiQuad::eKind kind);

    /// Compiles all of them, so that none is compiled during a fight.
    void Prepare();
    struct Frame {
        Mat4 projection;
        Vec2 screen;
        /// In the scene colours are linear.
        bool inScene;
        Texture& atlas;
        Texture* pictures;
    };
    void Use(eProgram program, const Material* effect, const Frame& frame);

private:
    static ShaderProgram Make(int kind, bool inScene, const std::string& effect);
    ShaderProgram& ProgramFor(eProgram program, const Material* effect, bool inScene);

    std::deque<ShaderProgram> _programs;            // those for the screen, then those for the scene
    std::map<std::string, ShaderProgram> _effects;  // by shader and program; made when first drawn
};
