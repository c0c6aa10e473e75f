// What a battle costs to draw: the whole frame at each graphics level, and what the processor prepares for it. On a
// machine without a graphics card this is the drawing itself.
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/main_loop.h"
#include "engine/core/settings.h"
#include "engine/render/frame/frame_painter.h"
#include "engine/render/frame/render_quality.h"
#include "engine/render/graphics_device.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/renderer.h"
#include "engine/render/scene/scene_painter.h"
#include "game/components.h"

namespace {

/// The scene "ShowBattle", off screen at 540 x 960.
class Battle {
public:
    // Without a device the constructor returns early and _painter stays null. That is what ready()
    // reports, so it has to be asked before Draw() or counts(), which use the painter unchecked.
    explicit Battle(int level) {
        Settings::OpenInMemory();
        std::string error;
        _device = GraphicsDevice::Open({.width = 540, .height = 960, .offscreen = true}, error);
        if (!_device) return;
        RenderQuality::SetLevel(level);
        // A benchmark function can be called several times in one process, and each call makes a
        // new Battle. The components and the content are set up only while the catalog is still
        // empty.
        if (Content::catalog().empty()) {
            AddEngineComponents(ComponentRegistry::global());
            AddGameComponents(ComponentRegistry::global());
            Content::Open({Content::FindInstalled(), {}, {}});
        }
        Instantiate(LoadNow("ShowBattle"));
        _painter = std::make_unique<FramePainter>();
        // Ten frames go by before anything is timed, so that the work of the first ones is not
        // counted.
        for (int frame = 0; frame < 10; ++frame) Draw();
    }
    // The body runs before the members are destroyed, so the scene ends while the painter and the
    // device still exist.
    ~Battle() { Scene::EndAll(); }

    bool ready() const { return _painter != nullptr; }
    void Draw() {
        MainLoop::Frame(1.f / 60);
        _painter->Paint();
        // Waits until the drawing is done. Without it the time would cover little more than
        // handing over the commands.
        glFinish();
    }
    const ScenePainter::Counts& counts() const { return _painter->scene().counts(); }

private:
    // Stands before the painter because members are destroyed in reverse order: the painter goes
    // first, the device after it.
    std::unique_ptr<GraphicsDevice> _device;
    std::unique_ptr<FramePainter> _painter;
};

void DrawBattle(benchmark::State& state) {
    Battle battle(int(state.range(0)));
    if (!battle.ready()) return state.SkipWithError("there is no OpenGL ES 3.0 here");
    for (auto _ : state) battle.Draw();
    // Read once after the loop, so this describes the last frame painted and is no average.
    state.counters["triangles"] = battle.counts().triangles;
    state.counters["draws"] = battle.counts().draws;
}

void CollectBattle(benchmark::State& state) {
    Battle battle(RenderQuality::kHighest);
    if (!battle.ready()) return state.SkipWithError("there is no OpenGL ES 3.0 here");
    // Taken once, and no frame runs inside the loop, so each iteration collects the same scene
    // from the same view.
    const CameraView view = Camera::main()->View({540, 960});
    DrawList list;
    for (auto _ : state) {
        list.Clear();
        for (Renderer* renderer : Renderer::All()) renderer->Draw(list, view);
        list.Finish();
    }
    state.counters["renderers"] = double(Renderer::All().size());
}

}  // namespace

BENCHMARK(DrawBattle)
    ->DenseRange(0, RenderQuality::kHighest)
    ->ArgName("level")
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()  // software drawing has threads of its own
    ->UseRealTime();
BENCHMARK(CollectBattle)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
