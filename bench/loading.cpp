// What content costs: looking through its folders, and reading a screen that is put together from parts.
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <fstream>

#include "engine/content/content.h"
#include "engine/content/load.h"
#include "engine/core/main_loop.h"
#include "engine/core/registration.h"

namespace {

// Has a text, a number, a reference and an event, so that reading a template has to deal with each
// of these kinds.
struct Label final : Component {
    std::string text;
    float size = 0;
    Ref<Label> next;
    Event<> click;

    static void Describe(Fields& fields) {
        // Press is listed beside the fields because the screen's "click" names it as
        // "Label.Press".
        fields.Add<&Label::text, &Label::size, &Label::next, &Label::click, &Label::Press>();
    }
    void Press() {}
};

/// A thousand small templates, and "Screen": 100 cells of 3 objects, each included from a part.
struct ManyFiles {
    std::filesystem::path folder;

    ManyFiles() {
        ComponentRegistry::global().Add<Label>();
        // mkdtemp writes the unique ending into this very string, so it has to be a changeable
        // copy.
        std::string name = (std::filesystem::temp_directory_path() / "kestrand-XXXXXX").string();
        folder = ::mkdtemp(name.data());
        std::filesystem::create_directories(folder / "ui/parts");
        const std::string label = R"("components": [{ "type": "Label", "text": "some text", "size": 12.5 }])";
        // The stream is a temporary and closes at the end of the statement, so the file is
        // complete on disk.
        std::ofstream(folder / "ui/parts/Cell.json")
            << R"({ "children": [{ "name": "Icon", )" << label << R"( }, { "name": "Price", )" << label << " }] }";
        for (int i = 0; i < 1000; ++i)
            std::ofstream(folder / ("ui/Small" + std::to_string(i) + ".json")) << "{ " << label << " }";
        std::ofstream screen(folder / "ui/Screen.json");
        screen << "{ " << label << R"(, "children": [)";
        // Each cell takes Icon and Price from the part, then changes the text of Price by naming
        // it again. Its "next" points to the screen, so references must be resolved as well.
        for (int i = 0; i < 100; ++i)
            screen << (i ? "," : "") << R"({ "name": "Cell)" << i << R"(", "include": "@parts/Cell",
                "components": [{ "type": "Label", "next": "Screen", "click": ["Label.Press"] }],
                "children": [{ "name": "Price", "components": [{ "type": "Label", "text": "7" }] }] })";
        screen << "] }";
    }
    ~ManyFiles() { std::filesystem::remove_all(folder); }
};

void LookThroughFolders(benchmark::State& state) {
    const ManyFiles files;
    // Looks through 1002 files: the small templates, the cell and the screen.
    for (auto _ : state) Content::Open({files.folder, "", ""});
}

void ReadScreen(benchmark::State& state) {
    const ManyFiles files;
    Content::Open({files.folder, "", ""});
    for (auto _ : state) {
        Load<> load("Screen");
        // The load is only asked for its result after a frame has run, in which it can be
        // completed.
        MainLoop::Frame(0);
        if (!load.Succeeded()) state.SkipWithError("the screen was not loaded");
        // The load must let go before UnloadUnused, or the screen would still be in use and the
        // next pass would not read it again.
        load.Release();
        Assets::UnloadUnused();
    }
}

void ReadSmallTemplates(benchmark::State& state) {
    const ManyFiles files;
    Content::Open({files.folder, "", ""});
    for (auto _ : state) {
        std::vector<Load<>> loads;
        // All thousand are requested before the one frame that follows, so they are handled
        // together.
        for (int i = 0; i < 1000; ++i) loads.emplace_back("Small" + std::to_string(i));
        MainLoop::Frame(0);
        // Destroys the loads, which frees the templates for UnloadUnused, as Release does in
        // ReadScreen.
        loads.clear();
        Assets::UnloadUnused();
    }
}

}  // namespace

BENCHMARK(LookThroughFolders)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadScreen)->Unit(benchmark::kMillisecond);
BENCHMARK(ReadSmallTemplates)->Unit(benchmark::kMillisecond);
BENCHMARK_MAIN();
