/*
 * Drives loads, downloads and cache clearing frame by frame, against folders that each test fills
 * itself. A test writes files below "installed" and in some cases "server", opens them, begins
 * work and then runs frames, since nothing is finished inside the call that began it. The size
 * that is still to be downloaded serves as the measure of what the cache holds.
 */
#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/content/read_ahead.h"
#include "engine/core/routine.h"

namespace {

const std::string kAll = "_ui";

/// Has "Big" and "Small" installed; `Update` brings a new version of both and a third that needs them.
struct Updates : TestContent {
    // "Small" is the same text in both folders, so nothing of it has to be downloaded. "Big" is
    // padded with spaces to 2,000,000 bytes: still valid JSON, but enough for several steps. "New"
    // needs it through its include.
    Updates() {
        big = R"({ "name": "Bigger" })";
        big.resize(2'000'000, ' ');
        Write("installed/folders.json", R"({ "assets": ["sounds"], "labels": { "ui": "_ui", "sounds": "_sound" } })");
        Write("installed/ui/Small.json", R"({ "name": "Small" })");
        Write("installed/ui/Big.json", R"({ "name": "Big" })");
        Write("server/ui/Small.json", R"({ "name": "Small" })");
        Write("server/ui/Big.json", big);
        Write("server/ui/New.json", R"({ "include": "@Big" })");
        Open();
    }
    std::int64_t SizeOf(const std::string& key) {
        const ContentWork size = Content::DownloadSize({key});
        Frames(1);
        return size.bytes();
    }

    std::string big;
};

}  // namespace

TEST(Content, LoadsArriveInALaterFrame) {
    TestContent engine;
    engine.Write("installed/ui/Window.json", R"({ "name": "Window" })");
    engine.Open();
    Load<> window("Window"), gone("Gone"), dropped("Window");
    std::string calls;
    window.Then([&] { calls += "window "; });
    dropped.Then([&] { calls += "dropped "; });
    // Release clears the waiting actions and the step, so "dropped " never reaches `calls` and
    // this load logs nothing.
    dropped.Release();
    EXPECT_FALSE(window.IsDone());
    EXPECT_TRUE(dropped.IsDone() && dropped.Failed());

    engine.Frames(1);
    EXPECT_TRUE(window.Succeeded());
    EXPECT_EQ(window.result()->name, "Window");
    EXPECT_TRUE(gone.Failed());
    EXPECT_FALSE(gone.result());
    EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{gone.error()});
    // The load is over by now, so this action queues the work once more and runs a frame later,
    // not inside `Then`.
    window.Then([&] { calls += "again "; });
    EXPECT_EQ(calls, "window ");
    engine.Frames(1);
    EXPECT_EQ(calls, "window again ");
}

TEST(Content, WhatIsReadAheadIsThereWithAllThatItNames) {
    TestContent engine;
    engine.Write("installed/ui/Page.json", R"({ "children": [{ "include": "@parts/Door" }, { "include": "@Gone" }] })");
    engine.Write("installed/ui/parts/Door.json", R"({ "name": "Door" })");
    engine.Open();
    const ContentWork ahead = ReadAhead({"Page", "Nowhere"});
    for (int i = 0; i < 100 && !ahead.IsDone(); ++i) engine.Frames(1);
    // The file on the disk is spoilt after the reading ahead, so the name "Door" below can only
    // come from the copy that `ahead` still holds.
    engine.Write("installed/ui/parts/Door.json", "broken");
    const Load<> page("Page");
    engine.Frames(1);
    ASSERT_TRUE(page.Succeeded());
    EXPECT_EQ(page.result()->children()[0]->name, "Door");
    EXPECT_EQ(Log::TakeErrors().size(), 1u) << "only what is gone";
}

/// Small ones come together.
TEST(Content, LoadsTakeTurnsOnceTheSceneIsBuilt) {
    TestContent engine;
    // Each large file has 5,002 bytes, more than the 4,096 after which a frame takes no further
    // load. "One" fills the first frame, "Two" the second, and the two small ones share the third:
    // 1, 2, 4 done.
    const std::string large(5000, ' ');
    for (const char* name : {"One", "Two"}) engine.Write(fmt::format("installed/ui/{}.json", name), "{}" + large);
    for (const char* name : {"Three", "Four"}) engine.Write(fmt::format("installed/ui/{}.json", name), "{}");
    engine.Open();
    Content::loadsTakeTurns = true;
    const Load<> loads[] = {Load("One"), Load("Two"), Load("Three"), Load("Four")};
    for (const int done : {1, 2, 4}) {
        engine.Frames(1);
        EXPECT_EQ(std::count_if(std::begin(loads), std::end(loads), [](const auto& load) { return load.IsDone(); }),
                  done);
    }
    // The switch is static and would otherwise stay on for later tests.
    Content::loadsTakeTurns = false;
}

TEST(Content, IsFoundByItsBareNameWhereThatIsEnough) {
    TestContent engine;
    // "clips" holds assets, not templates, so clips/Wall.json does not compete for the name
    // "Wall". The two roofs lie equally deep, and neither gets the bare name.
    engine.Write("installed/folders.json", R"({ "assets": ["clips"] })");
    for (const char* file : {"ui/Door.json", "ui/parts/Door.json", "ui/a/Wall.json", "clips/Wall.json",
                             "ui/a/Roof.json", "ui/b/Roof.json"})
        engine.Write(std::string("installed/") + file, "{}");
    engine.Open();
    const auto fileOf = [](const char* address) {
        const ContentEntry* entry = Content::catalog().FindTemplate(address);
        return entry ? entry->file : "";
    };
    EXPECT_EQ(fileOf("Door"), "ui/Door.json");
    EXPECT_EQ(fileOf("parts/Door"), "ui/parts/Door.json");
    EXPECT_EQ(fileOf("Wall"), "ui/a/Wall.json");
    EXPECT_EQ(fileOf("Roof"), "");
}

TEST(Content, StaysLoadedWhileSomebodyUsesIt) {
    TestContent engine;
    engine.Write("installed/ui/Window.json", R"({ "name": "Window" })");
    engine.Open();
    Load<> first("Window"), second("Window");
    engine.Frames(1);
    // This reference does not keep the template alive, the loads do. Releasing the last of them is
    // not enough either: the tree goes with the next `UnloadUnused`.
    const Ref<SceneObject> window = first.result();
    first.Release();
    Assets::UnloadUnused();
    EXPECT_EQ(second.result(), window);
    EXPECT_TRUE(window);
    second.Release();
    EXPECT_TRUE(window);
    Assets::UnloadUnused();
    EXPECT_FALSE(window);
}

TEST(Content, WithoutACatalogThereIsNothingToDownload) {
    TestContent engine;
    Content::Open({});
    const ContentWork size = Content::DownloadSize({kAll}), download = Content::Download({kAll});
    engine.Frames(1);
    EXPECT_TRUE(Content::catalog().empty());
    EXPECT_EQ(size.bytes(), 0);
    EXPECT_TRUE(size.Succeeded() && download.Succeeded());
}

TEST(Content, DownloadsWhatIsNewStepByStep) {
    Updates engine;
    EXPECT_TRUE(Content::HasTemplates(kAll));
    EXPECT_FALSE(Content::HasTemplates("_sound"));
    EXPECT_EQ(engine.SizeOf("Small"), 0);
    EXPECT_EQ(engine.SizeOf("Big"), std::int64_t(engine.big.size()));
    const std::int64_t all = engine.SizeOf(kAll);
    EXPECT_EQ(engine.SizeOf("New"), all);  // it needs Big

    // "Big" is asked for twice, by label and by address, yet the last step has to equal `all`: it
    // counts once.
    const ContentWork download = Content::Download({kAll, "Big"});
    std::vector<std::int64_t> steps;
    while (!download.IsDone() && steps.size() < 100) {
        engine.Frames(1);
        steps.push_back(download.bytesDone());
    }
    EXPECT_TRUE(download.Succeeded());
    EXPECT_GT(steps.size(), 3u);
    EXPECT_TRUE(std::is_sorted(steps.begin(), steps.end()));
    EXPECT_EQ(steps.back(), all);
    EXPECT_EQ(engine.SizeOf(kAll), 0);
    EXPECT_EQ(LoadNow("Big")->name, "Bigger");

    // The copy of "New" stays in the cache, so what is left to download is "Big" alone.
    Content::ClearCache({"Big"});
    engine.Frames(1);
    EXPECT_EQ(engine.SizeOf(kAll), std::int64_t(engine.big.size()));
}

TEST(Content, ALoadDownloadsWhatItNeeds) {
    Updates engine;
    const Load<> load("New");
    engine.Frames(20);
    ASSERT_TRUE(load.Succeeded());
    EXPECT_EQ(engine.SizeOf(kAll), 0);
}

TEST(Content, ADamagedDownloadFailsAndIsNotUsed) {
    Updates engine;
    // Written after `Open` and with the same length: the catalog still has the sum of the earlier
    // text, so the damage shows only in the sum of the whole copy.
    engine.Write("server/ui/Big.json", std::string(engine.big.size(), 'x'));
    const ContentWork download = Content::Download({"Big"});
    const Load<> load("Big");
    engine.Frames(20);
    EXPECT_TRUE(download.Failed());
    EXPECT_EQ(download.error(), "content/ui/Big.json arrived damaged");
    EXPECT_TRUE(load.Failed());
    // Both works fail, but only the load writes a line to the log.
    EXPECT_EQ(Log::TakeErrors().size(), 1u);
    EXPECT_EQ(engine.SizeOf("Big"), std::int64_t(engine.big.size()));
}
