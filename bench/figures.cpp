// What moving figures cost: states and pose of a hero who walks and strikes, limbs and cape included. Nothing is drawn.
#include <benchmark/benchmark.h>

#include "engine/animation/animator.h"
#include "engine/animation/components.h"
#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/main_loop.h"
#include "engine/render/components.h"

namespace {

// Figures are made before the loop and so are not timed. EndAll clears them, since the library may
// call this function several times for one model.
void Pose(benchmark::State& state, const std::string& model) {
    AddAnimationComponents(ComponentRegistry::global());
    AddRenderComponents(ComponentRegistry::global());
    Content::Open({Content::FindInstalled(), "", ""});
    constexpr int kCount = 100;
    std::vector<Ref<SceneObject>> figures;
    for (int i = 0; i < kCount; ++i) figures.push_back(Instantiate(LoadNow(model)));
    int frame = 0;
    for (auto _ : state) {
        for (const Ref<SceneObject>& figure : figures) {
            // Two units a second at 60 frames.
            figure->transform.MoveLocal({0, 0, 2.f / 60});
            // A new strike starts in frame 0 and then every 48 frames, which is 0.8 seconds.
            if (frame % 48 == 0) figure->Get<Animator>()->CrossFade(Animator::Hash("Attack"), 0.05f, 0);
        }
        MainLoop::Frame(1 / 60.f);
        ++frame;
    }
    // The rate is figures in millions per second, and its inverse is microseconds per figure: a
    // frame of 500 us gives 500 / 100 = 5.
    state.counters["us per figure"] =
        benchmark::Counter(kCount * 1e-6, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
    Scene::EndAll();
}

}  // namespace

BENCHMARK_CAPTURE(Pose, Pell, "models/Pell")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Pose, Puddle, "models/Puddle")->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Pose, Kettlecrab, "models/Kettlecrab")->Unit(benchmark::kMicrosecond);
BENCHMARK_MAIN();
