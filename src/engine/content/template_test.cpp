/*
 * Checks how templates and assets written as JSON become live objects. Each test writes its files
 * into a test content folder, opens it, instantiates or loads by address, and compares the
 * resulting tree or the error lines taken from the log. Door holds a field of each kind under
 * test, while Bell, Lodge, Song and Ballad serve single cases. Files must be written before the
 * content is opened, and errors a test provokes are taken by that test.
 */
#include "engine/content/content_sweep_testing.h"
#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/core/instances.h"
#include "engine/core/registration.h"

namespace {

// The default of verses is 1, so the 3 and 4 used in the include test can only have come from
// files.
struct Song {
    static constexpr const char* kFolder = "songs";
    static void Describe(Fields& fields) { fields.Add<&Song::title, &Song::verses>(); }
    std::string title;
    int verses = 1;
};

/// Another kind of thing in the same folder.
struct Ballad {
    // Shares its folder with Song but has no title, so a song file read as a Ballad gives an error
    // line.
    static constexpr const char* kFolder = "songs";
    static void Describe(Fields& fields) { fields.Add<&Ballad::lines>(); }
    std::vector<std::string> lines;
};

struct Door final : Component {
    static void Describe(Fields& fields) {
        fields.Add<&Door::label, &Door::width, &Door::wood, &Door::next>();
        // Optional means that a sweep accepts it unset: ASweepFindsWhatIsLeftOpen leaves window
        // empty on both wings and expects a line about next alone.
        fields.AddOptional<&Door::window>();
        fields.Add<&Door::song, &Door::opened, &Door::Open, &Door::Paint>();
    }
    void Open() { opened(); }
    // Appends instead of replacing, so the label shows which calls arrived and with which
    // arguments: "front" painted with "red" and 2 becomes "frontred2".
    void Paint(const std::string& color, int coats) { label += color + std::to_string(coats); }

    enum class eWood { Oak, Pine };

    std::string label;
    float width = 1;
    eWood wood = eWood::Oak;
    Ref<Door> next;
    Ref<SceneObject> window;
    Asset<Song> song;
    Event<> opened;
};

/// Stands beside a door, and lets ever new ones begin if it is told to.
struct Bell final : Component {
    static void Describe(Fields& fields) { fields.Add<&Bell::copies>(); }
    Ref<SceneObject> copies;

    // Relies on a Door on the same object; without one the log gets the line that the first case
    // of WhatCannotLiveSaysSo expects.
    void OnCreated() override { Need<Door>().width = 2; }
    // With copies set to "." this instantiates its own object, whose Bell does the same at its own
    // start, and so on.
    void OnStart() override { Instantiate(copies); }
};

struct Lodge final : SceneService<Lodge> {
    static void Describe(Fields& fields) { fields.Add<&Lodge::name>(); }
    std::string name;
};

// Registers the component classes so that "type" in a template can find them by name. The registry
// is global, but adding a class again for the next test only writes the same entry once more.
struct Templates : TestContent {
    Templates() {
        ComponentRegistry::global().Add<Door>();
        ComponentRegistry::global().Add<Bell>();
        ComponentRegistry::global().Add<Lodge>();
    }
    // The address is the path below ui without its ending: "parts/Wing" is written to
    // installed/ui/parts/Wing.json, which error lines call content/ui/parts/Wing.json.
    void Template(const std::string& address, const std::string& text) {
        Write("installed/ui/" + address + ".json", text);
    }
    // Opens the content on each call, so a test may write another template after one Make and
    // fetch it with the next.
    Ref<SceneObject> Make(const std::string& address) {
        Open();
        return Instantiate(LoadNow(address));
    }
};

// The path must lead to an object that has a Door, since both results are dereferenced unchecked.
Door& DoorOf(const SceneObject& object, const char* path) {
    return *object.Find(path)->Get<Door>();
}

}  // namespace

TEST(Template, BindsFieldsAndHandlersOfEachInstance) {
    Templates engine;
    // "Hall/Back#b" needs its id because Back has two doors, while plain "Back" suffices for
    // window, as only one object has that name. A handler in brackets carries its arguments after
    // the target.
    engine.Template("House", R"({
        "components": [{ "type": "Door", "label": "front" }],
        "children": [
            { "name": "Hall", "position": [1, 2, 3], "children": [
                { "name": "Back", "components": [
                    { "type": "Door", "id": "a", "label": "first" },
                    { "type": "Door", "id": "b", "label": "second", "width": 2.5 } ] } ] },
            { "name": "Side", "active": false,
              "components": [{ "type": "Door", "next": "Hall/Back#b", "window": "Back", "wood": "Pine" }],
              "on": { "opened": ["Door.Open", ["House.Paint", "red", 2], ["Back#b.Paint", "blue", 1],
                                 ["Hall.SetActive", false]] } } ] })");
    // Two instances of one template, to show that references and handlers stay inside their own
    // copy.
    const auto house = engine.Make("House"), other = Instantiate(LoadNow("House"));
    Door& side = DoorOf(*house, "Side");
    EXPECT_EQ(house->name, "House");
    EXPECT_FALSE(side.object().activeSelf());
    EXPECT_EQ(side.next->width, 2.5f);
    EXPECT_EQ(side.window, house->Find("Hall/Back"));
    EXPECT_EQ(side.wood, Door::eWood::Pine);
    EXPECT_EQ(house->Find("Hall")->transform.localPosition(), Vec3(1, 2, 3));

    side.opened.bindings.list.erase(side.opened.bindings.list.begin());  // it would open itself for ever
    // Side is inactive, yet its handlers run: the call is direct and does not depend on the tick
    // lists.
    side.Open();
    EXPECT_EQ(house->Get<Door>()->label, "frontred2");
    EXPECT_EQ(side.next->label, "secondblue1");
    EXPECT_FALSE(house->Find("Hall")->activeSelf());
    // The handler switched off the Hall of the first house only.
    EXPECT_TRUE(other->Find("Hall")->activeSelf());
    EXPECT_EQ(other->Get<Door>()->label, "front");
}

TEST(Template, IncludesAreLaidOver) {
    Templates engine;
    engine.Template("parts/Handle", R"({ "components": [{ "type": "Door", "label": "handle" }] })");
    // The child has no name of its own and is found as "Handle", the name its include brings.
    // "next" is resolved per copy, so the two Handles in Gate do not make it ambiguous.
    engine.Template("parts/Wing", R"({
        "components": [{ "type": "Door", "id": "main", "label": "wing", "width": 3, "next": "Handle" }],
        "children": [{ "include": "@parts/Handle" }] })");
    // The first Door entry of Right has no id and is laid over the included door; the second finds
    // none left and is added. Handle is found by name and changes only its width, whereas Bell is
    // new. "Left#main" uses an id that comes from Wing.
    engine.Template("Gate", R"({ "children": [
        { "name": "Left", "include": "@parts/Wing" },
        { "name": "Right", "include": "@parts/Wing", "scale": 2,
          "components": [{ "type": "Door", "label": "right" }, { "type": "Door", "label": "added" }],
          "children": [{ "name": "Handle", "components": [{ "type": "Door", "width": 7 }] },
                       { "name": "Bell", "components": [{ "type": "Door", "next": "Left#main" }] }] } ] })");
    const auto gate = engine.Make("Gate");
    Door &left = DoorOf(*gate, "Left"), &right = DoorOf(*gate, "Right");
    EXPECT_EQ(left.label, "wing");
    EXPECT_EQ(left.next, gate->Find("Left/Handle")->Get<Door>());
    EXPECT_EQ(right.label, "right");
    // Not given in Gate, so the 3 from Wing survives beside the new label.
    EXPECT_EQ(right.width, 3);
    EXPECT_EQ(right.next, gate->Find("Right/Handle")->Get<Door>());
    EXPECT_EQ(right.next->label, "handle");
    EXPECT_EQ(right.next->width, 7);
    // One door from Wing plus the added one; had both entries been added, there would be 3.
    EXPECT_EQ(right.object().components().size(), 2u);
    EXPECT_EQ(DoorOf(*gate, "Right/Bell").next, &left);
}

// The test instantiates nothing itself: instance() gives the Lodge described by the template of
// that name, even though the component sits on an unnamed child. Asking twice must give the same
// object.
TEST(Template, AServiceIsMadeFromTheOneOfItsName) {
    Templates engine;
    engine.Template("halls/Lodge", R"({ "children": [{ "components": [{ "type": "Lodge", "name": "warm" }] }] })");
    engine.Open();
    EXPECT_EQ(Lodge::instance().name, "warm");
    EXPECT_EQ(&Lodge::instance(), &Lodge::instance());
}

TEST(Template, PointsToOtherTemplatesAndAssets) {
    Templates engine;
    // Names songs as a folder of assets, in which "@Tide" is then looked up.
    engine.Write("installed/folders.json", R"({ "assets": ["songs"] })");
    engine.Write("installed/songs/Tide.json", R"({ "title": "The tide" })");
    // A and B refer to each other. Unlike an include, a reference copies nothing, so this circle
    // is allowed.
    engine.Template("A", R"({ "components": [{ "type": "Door", "next": "@B", "song": "@Tide" }] })");
    // An object in place of an address describes an asset belonging to this field alone.
    engine.Template("B", R"({ "components": [{ "type": "Door", "window": "@A", "song": { "title": "own" } }] })");
    const auto a = engine.Make("A");
    Door& door = *a->Get<Door>();
    EXPECT_EQ(door.song->title, "The tide");
    EXPECT_EQ(door.next->song->title, "own");
    // "@A" means the loaded template, not the instance made above.
    EXPECT_EQ(door.next->window, LoadNow("A"));
    EXPECT_FALSE(door.next->object().activeInHierarchy()) << "the template itself, which never runs";
}

TEST(Template, AnAssetPassesForNothingElse) {
    Templates engine;
    engine.Write("installed/folders.json", R"({ "assets": ["songs"] })");
    engine.Write("installed/songs/Tide.json", R"({ "title": "The tide" })");
    engine.Open();
    const Asset<Song> song = LoadNow<Song>("Tide");
    // The wrong type still gives a usable, empty Ballad, along with one error line.
    EXPECT_TRUE(LoadNow<Ballad>("Tide")->lines.empty());
    EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{"content/songs/Tide.json: title: there is no such field"});
    // Loading the same address as a Ballad has not displaced the Song: the type counts as well as
    // the address.
    EXPECT_EQ(song, LoadNow<Song>("Tide"));
}

TEST(Template, AssetsStartAsCopiesOfWhatTheyInclude) {
    Templates engine;
    engine.Write("installed/folders.json", R"({ "assets": ["songs"] })");
    engine.Write("installed/songs/Tide.json", R"({ "title": "The tide", "verses": 3 })");
    engine.Write("installed/songs/Ebb.json", R"({ "include": "@Tide", "title": "The ebb" })");
    // Three layers: Tide gives title and verses 3, Ebb replaces the title, and the field itself
    // sets verses to 4.
    engine.Template("A", R"({ "components": [{ "type": "Door", "song": { "include": "@Ebb", "verses": 4 } }] })");
    const auto a = engine.Make("A");
    EXPECT_EQ(a->Get<Door>()->song->title, "The ebb");
    EXPECT_EQ(a->Get<Door>()->song->verses, 4);
    engine.Template("B", R"({ "components": [{ "type": "Door", "song": "@Ebb" }] })");
    // The 4 went into a copy, so Ebb still has the 3 it took from Tide.
    EXPECT_EQ(engine.Make("B")->Get<Door>()->song->verses, 3) << "a shared one stays as it is";
}

TEST(Template, EveryFaultIsOneLineAndTheRestWorks) {
    Templates engine;
    // The value is missing, so the parser stops at the brace, which is the second character of the
    // second line.
    engine.Template("Broken", "{ \"name\": \n }");
    engine.Template("Circle", R"({ "include": "@Circle" })");
    engine.Template("House", R"({
        "colour": 1,
        "components": [
            { "type": "Door", "label": 5, "widht": 1, "next": "Nowhere", "window": "@Gone", "song": "@Gone" },
            { "type": "Dor" } ],
        "on": { "opened": ["Door.Close"], "closed": ["Door.Open"] },
        "children": [ { "name": "Room", "include": "@Broken", "components": [{ "type": "Door", "width": "wide" }] },
                      { "name": "Ring", "include": "@Circle" } ] })");
    const auto house = engine.Make("House");
    ASSERT_TRUE(house);
    EXPECT_TRUE(house->Find("Room")->Get<Door>());
    // The order matters: faults in building the tree, includes among them, come first, and those
    // in fields and events follow once the whole tree exists.
    const std::vector<std::string> expected = {
        "content/ui/House.json: House: colour: there is no such field",
        "content/ui/House.json: House: there is no component type \"Dor\"",
        "content/ui/House.json: House: include: content/ui/Broken.json: parse error at line 2, column 2",
        "content/ui/Circle.json: include: content/ui/Circle.json includes itself in a circle",
        "content/ui/House.json: House: Door.label: expected a text, found 5",
        "content/ui/House.json: House: Door.widht: there is no such field",
        "content/ui/House.json: House: Door.next: no single object is called \"Nowhere\"",
        "content/ui/House.json: House: Door.window: there is no template with the address \"Gone\"",
        "content/ui/House.json: House: Door.song: there is no file content/songs/Gone.json",
        "content/ui/House.json: House: on.opened: there is no handler \"Door.Close\"",
        "content/ui/House.json: House: on: no component here has the event \"closed\"",
        "content/ui/House.json: House/Room: Door.width: expected a number, found \"wide\"",
    };
    const auto lines = Log::TakeErrors();
    // Runs to the longer of the two lists, so a missing or surplus line shows up as "nothing" on
    // one side. Each line is cut to the expected length, which leaves room for further detail at
    // its end.
    for (std::size_t i = 0; i < std::max(lines.size(), expected.size()); ++i)
        EXPECT_EQ(i < lines.size() ? lines[i].substr(0, i < expected.size() ? expected[i].size() : 999) : "nothing",
                  i < expected.size() ? expected[i] : "nothing");
}

TEST(Template, WhatCannotLiveSaysSo) {
    // Each case is the text of House and the only error line it may cause. The number 1e300 is
    // valid JSON but too large for a float.
    const std::pair<const char*, const char*> kCases[] = {
        {R"({ "components": [{ "type": "Bell", "copies": "@Nothing" }] })",
         "OnCreated of Bell on \"House\": there is no Door here"},
        {R"({ "components": [{ "type": "Door" }, { "type": "Bell", "copies": "." }] })",
         "\"House\" and what it makes begin ever new ones"},
        {R"({ "components": [{ "type": "Door", "width": 1e300 }] })",
         "content/ui/House.json: House: Door.width: expected a number, found 1e+300"},
        {R"({ "components": [{ "type": "Door", "wood": 7 }] })",
         "content/ui/House.json: House: Door.wood: expected one of Oak, Pine, found 7"},
        {R"({ "components": [{ "type": "Door", "next": "" }] })",
         "content/ui/House.json: House: Door.next: expected the path of an object, found \"\""},
    };
    for (const auto& [text, line] : kCases) {
        Templates engine;
        // Gives "@Nothing" in the first case a real target, so that the missing Door is the sole
        // fault.
        engine.Template("Nothing", "{}");
        engine.Template("House", text);
        engine.Make("House");
        // OnStart waits for a start slot, so the Bell that copies itself needs a frame to show its
        // fault.
        engine.Frames(1);
        EXPECT_EQ(Log::TakeErrors(), std::vector<std::string>{line});
    }
}

TEST(Template, ASweepFindsWhatIsLeftOpen) {
    Templates engine;
    engine.Write("installed/folders.json", R"({ "assets": ["songs"] })");
    engine.Write("installed/songs/Tide.json", "{}");
    // This door has no next either, but the sweep is expected to name only Gate/Right, where the
    // wing is used and next is still open.
    engine.Template("parts/Wing", R"({ "components": [{ "type": "Door", "song": "@Tide" }] })");
    engine.Template("Gate", R"({ "children": [
        { "name": "Left", "include": "@parts/Wing", "components": [{ "type": "Door", "next": "Right" }] },
        { "name": "Right", "include": "@parts/Wing" }] })");
    engine.Template("Shed", R"({ "include": "@parts/Door" })");
    engine.Open();
    EXPECT_EQ(SweepContent(), (std::vector<std::string>{
                                  "content/ui/Gate.json: Gate/Right: Door.next is not set",
                                  "content/ui/Shed.json: include: there is no template with the address \"parts/Door\"",
                              }));
}
