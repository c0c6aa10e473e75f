/*
 * Builds the engine's shader list by passing one vector through five functions in a fixed order.
 */
#include "engine/render/material/engine_shaders.h"

#include "engine/render/material/shader.h"

std::vector<ShaderSource> EngineShaders() {
    std::vector<ShaderSource> shaders;
    AddSurfaceShaders(shaders);
    AddEffectShaders(shaders);
    AddWaterShader(shaders);
    AddBloomShader(shaders);
    AddPictureShaders(shaders);
    return shaders;
}
