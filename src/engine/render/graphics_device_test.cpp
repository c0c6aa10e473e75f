/*
 * Checks that drawing survives a lost context, and that the texture pool reuses and frees its
 * textures. The first test draws the same objects in two contexts and reads the pixels back; it is
 * skipped where no context can be opened. The pool test opens no device at all.
 */
#include "engine/render/graphics_device.h"

#include <gtest/gtest.h>

#include <glm/vec4.hpp>

#include "engine/render/draw_state.h"
#include "engine/render/render_texture.h"
#include "engine/render/screenshot.h"
#include "engine/render/shader_program.h"
#include "engine/render/shader_property.h"
#include "engine/render/vertex_stream.h"

namespace {

// Vertices 0, 1 and 2 land at (-1, -1), (3, -1) and (-1, 3): one triangle that covers the whole
// screen without any vertex buffer.
const char* kVertex = "void main() { gl_Position = vec4(vec2(gl_VertexID & 1, gl_VertexID >> 1) * 4. - 1., 0., 1.); }";
// Dividing by 16, the side of the target, spreads the texture once over the picture.
const char* kFragment = R"(
    uniform vec4 _Color; uniform sampler2D _MainTex; out vec4 color;
    void main() { color = texture(_MainTex, gl_FragCoord.xy / 16.) * _Color; })";

std::unique_ptr<GraphicsDevice> OpenOffscreen() {
    std::string error;
    return GraphicsDevice::Open({.width = 16, .height = 16, .offscreen = true}, error);
}

}  // namespace

// Textures, programs and buffers come back by themselves: nobody who draws has to know that the context was lost.
TEST(GraphicsDevice, DrawsTheSameAfterALostContext) {
    const auto device = OpenOffscreen();
    if (!device) GTEST_SKIP() << "no OpenGL ES 3.0 here";

    ImageTexture texture(1, 2, eTextureFormat::Rgba8);
    // Two rows of one pixel each: red, then green.
    const std::array<unsigned char, 8> pixels{255, 0, 0, 255, 0, 255, 0, 255};
    texture.Update(pixels.data());
    ShaderProgram program("test", kVertex, kFragment);

    // The second round uses the same texture and program after RestartContext, without uploading
    // or building anything again here.
    for (int context = 0; context < 2; ++context) {
        device->BeginFrame();
        device->BindScreen();
        DrawState{}.Apply();
        program.Use();
        program.Set(ShaderPropertyId("_Color"), glm::vec4(1.f, 0.5f, 1.f, 1.f));
        program.Set(ShaderPropertyId("_MainTex"), texture);
        DrawFullScreen();
        const Picture picture = ReadTarget(device->size());
        EXPECT_EQ(picture.At(3, 15), glm::ivec3(255, 0, 0));
        // Green is halved by _Color: 255 * 0.5 = 127.5, so either rounding passes.
        EXPECT_NEAR(picture.At(3, 0).g, 128, 1);
        device->RestartContext();
    }
}

TEST(RenderTexturePool, HandsTheSameTextureOutAgainAndFreesWhatNobodyTakes) {
    const RenderTextureRef first = RenderTexturePool::Get(8, 4);
    // The first texture is still taken, so an equal request must get another one.
    EXPECT_NE(RenderTexturePool::Get(8, 4), first);
    RenderTexturePool::Release(first);
    // A free texture of a different size must not be handed out.
    EXPECT_NE(RenderTexturePool::Get(8, 5), first);
    EXPECT_EQ(RenderTexturePool::Get(8, 4), first);

    RenderTexturePool::Release(first);
    for (int frame = 0; frame < 20; ++frame) RenderTexturePool::EndFrame();
    // Three textures were made. The released one is gone after twenty frames; the two that were
    // never released still count.
    EXPECT_EQ(RenderTexturePool::size(), 2u);
}
