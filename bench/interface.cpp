// What a list of 200 cells costs: while it scrolls, and while nothing happens.
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "engine/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/component_type.h"
#include "engine/core/main_loop.h"
#include "engine/core/settings.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/draw/canvas_picture.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/scroll_view.h"
#include "game/components.h"

namespace {

/// A list of 200 cells as the screens have them: frame, picture, stars, number.
struct CellList {
    Ref<Canvas> canvas;
    Ref<ScrollView> view;
    // Kept between frames, so that a benchmark measures updating a picture and not building it
    // anew.
    CanvasPicture picture;

    CellList() {
        // Settings, components and content serve the whole process, so they are set up only once,
        // although each benchmark call makes a list of its own.
        static const bool s_open = [] {
            Settings::OpenInMemory();
            Screen::SetSizeWithoutWindow({720, 1280});
            AddEngineComponents(ComponentRegistry::global());
            AddGameComponents(ComponentRegistry::global());
            Content::Open({Content::FindInstalled(), {}, {}});
            return true;
        }();
        if (!s_open) return;
        canvas = SceneObject::Create("Canvas")->Add<Canvas>();
        const Ref<SceneObject> list = Instantiate(LoadNow("parts/GridList"), &canvas->object());
        view = list->Get<ScrollView>();
        for (int i = 0; i < 200; ++i) Instantiate(LoadNow("parts/ItemCell"), &view->content->object());
        // The first frame and the first picture are done here, so that their one-time work is
        // neither timed nor counted.
        MainLoop::Frame(1 / 60.f);
        picture.Update(*canvas);
    }
    ~CellList() { Scene::EndAll(); }
};

void ScrollAFrame(benchmark::State& state) {
    CellList list;
    float offset = 0;
    // Read after the list is built, so that its allocations stay out of the count.
    const long before = s_allocations;
    for (auto _ : state) {
        // Moves on by 7 in each frame up to 2002, then starts again at 0, so the scrolling never
        // stops however many frames are run.
        offset = offset > 2000 ? 0 : offset + 7;
        list.view->SetOffset({0, offset});
        MainLoop::Frame(1 / 60.f);
        benchmark::DoNotOptimize(list.picture.Update(*list.canvas));
    }
    // The library divides by the number of iterations: 600 allocations in 300 frames are shown as
    // 2.
    state.counters["allocations"] =
        benchmark::Counter(double(s_allocations - before), benchmark::Counter::kAvgIterations);
}
// The same work as ScrollAFrame without a new offset, so the difference between the two is the
// price of scrolling.
void RestAFrame(benchmark::State& state) {
    CellList list;
    const long before = s_allocations;
    for (auto _ : state) {
        MainLoop::Frame(1 / 60.f);
        benchmark::DoNotOptimize(list.picture.Update(*list.canvas));
    }
    state.counters["allocations"] =
        benchmark::Counter(double(s_allocations - before), benchmark::Counter::kAvgIterations);
}
}  // namespace

BENCHMARK(ScrollAFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK(RestAFrame)->Unit(benchmark::kMicrosecond);
BENCHMARK_MAIN();
