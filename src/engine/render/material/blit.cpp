/*
 * Runs one or all passes of a material over a whole target, with the source bound as _MainTex.
 * Without a target it draws to the current device's screen, so a device must exist then.
 */
#include "engine/render/material/blit.h"

#include "engine/render/graphics_device.h"
#include "engine/render/material/material.h"
#include "engine/render/material/shader.h"
#include "engine/render/render_texture.h"
#include "engine/render/shader_property.h"
#include "engine/render/vertex_stream.h"

void Blit(const std::shared_ptr<Texture>& source, RenderTexture* target, Material* material, int pass) {
    static const int s_mainTexture = ShaderPropertyId("_MainTex");
    // Made at the first call and kept, so the copy shader has to be findable by then.
    static Material s_copy(*Shader::Find("Hidden/Copy"));
    if (!material) material = &s_copy;
    material->SetTexture(s_mainTexture, source);

    if (target)
        target->BindTarget();
    else
        GraphicsDevice::Current()->BindScreen();

    Shader& shader = material->shader();
    // A negative pass covers 0 up to passCount; pass 2 runs from 2 to below 3, just once.
    const int last = pass < 0 ? shader.passCount() : pass + 1;
    for (int i = std::max(pass, 0); i < last; ++i) {
        shader.state(i).Apply();
        ShaderProgram& program = shader.Program(i, material->keywords());
        // The program has to be in use before the material and the globals set their uniforms on
        // it.
        program.Use();
        material->Apply(program);
        Shader::ApplyGlobals(program);
        DrawFullScreen();
    }
    // A pooled texture must not live on because a material remembers it.
    material->SetTexture(s_mainTexture, nullptr);
}
