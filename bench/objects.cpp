// What scene objects cost: updating many components, copying a template, a frame in which nothing is created.
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "engine/core/main_loop.h"
#include "engine/core/registration.h"

namespace {

// Holds an int, a float, a string and a reference to another component, all four listed in
// Describe. InstantiateTree links its components through next, so a copied tree has references
// inside it.
struct Counter final : Component {
    int value = 0;
    float speed = 1;
    std::string text;
    Ref<Counter> next;

    static void Describe(Fields& fields) {
        fields.Add<&Counter::value, &Counter::speed, &Counter::text, &Counter::next>();
    }
};

struct Ticker final : Component {
    int value = 0;
    void OnUpdate() override { ++value; }
};

struct Plain {
    int value = 0;
    virtual ~Plain() = default;
    virtual void Update() {}
};
// Does the same work as Ticker::OnUpdate through one virtual call. With the same kMany in both,
// PlainCalls is the floor against which Updates can be read.
struct Counting final : Plain {
    [[gnu::noipa]] void Update() override { ++value; }  // called, not guessed and inlined
};

constexpr int kMany = 20000;

void PlainCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Plain>> all;
    for (int i = 0; i < kMany; ++i) all.push_back(std::make_unique<Counting>());
    for (auto _ : state)
        for (auto& one : all) one->Update();
}

void Updates(benchmark::State& state) {
    for (int i = 0; i < kMany; ++i) SceneObject::Create("Object")->Add<Ticker>();
    // The first frame runs before the count is read, so what it allocates for the new objects
    // stays out of the counter.
    MainLoop::Frame(0);
    const long before = s_allocations;
    for (auto _ : state) MainLoop::Frame(0);
    // The sum over all iterations, not the number for one frame.
    state.counters["allocations"] = double(s_allocations - before);
    Scene::EndAll();
}

/// 20 objects with 40 components that refer to each other.
void InstantiateTree(benchmark::State& state) {
    const auto root = SceneObject::CreatePrototype("Root");
    Ref<Counter> last;
    for (int i = 0; i < 20; ++i) {
        // The first pass uses the root, which the local pointer keeps owning. For the other 19 the
        // owning pointer is released and the object is hung below the root.
        SceneObject* object = i ? SceneObject::CreatePrototype("Child").release() : root.get();
        if (i) object->SetParent(root.get());
        for (int c = 0; c < 2; ++c) {
            auto* counter = object->Add<Counter>();
            counter->next = last;
            last = counter;
        }
    }
    for (auto _ : state) {
        Destroy(Instantiate(Ref<SceneObject>(root.get())));
        state.PauseTiming();
        // Runs while the clock stands still, so only the copying and the call to Destroy are
        // timed, not what the frame does afterwards.
        MainLoop::Frame(0);
        state.ResumeTiming();
    }
}

}  // namespace

BENCHMARK(PlainCalls)->Unit(benchmark::kMicrosecond);
BENCHMARK(Updates)->Unit(benchmark::kMicrosecond);
BENCHMARK(InstantiateTree)->Unit(benchmark::kMicrosecond);
BENCHMARK_MAIN();
