/*
 * Plays a small dialog from JSON through its animator and timeline, and checks values and calls at
 * chosen moments. It covers fields and positions, calls listed out of order, a value that is free
 * after its last key, a handler that closes its own object, and a fresh start when that is
 * switched on again.
 */
#include "engine/animation/timeline.h"

#include "engine/animation/animator.h"
#include "engine/animation/components.h"
#include "engine/content/content_testing.h"
#include "engine/content/load.h"
#include "engine/core/registration.h"

namespace {

struct Page final : Component {
    static void Describe(Fields& fields) { fields.Add<&Page::alpha, &Page::Say, &Page::Close>(); }
    void Say(const std::string& word) { said += word; }
    void Close() { object().SetActive(false); }
    float alpha = 1;
    std::string said;
};

}  // namespace

TEST(Timeline, MovesFadesAndCallsOnUnscaledTime) {
    TestContent engine;
    AddAnimationComponents(ComponentRegistry::global());
    ComponentRegistry::global().Add<Page>();
    engine.Write("installed/ui/Dialog.json", R"({
        "components": [{ "type": "Page" }, { "type": "Animator", "unscaledTime": true }, { "type": "Timeline", "states": [
            { "name": "Dialog In", "tracks": { "alpha": [[0, 0], [0.2, 1, "line"]], "Panel.pos": [[0, 300,0,0], [0.2]] },
              "calls": [{ "at": 0.5, "call": [["Dialog.Say", "two"]] }, { "at": 0, "call": [["Dialog.Say", "one"]] }] },
            { "name": "Dialog Out", "tracks": { "alpha": [[0, 1], [0.1, 0]], "Panel.size": [[0, 1], [0.1, 0.5]] },
              "calls": [{ "at": 0.1, "call": ["Dialog.Close"] }] }] }],
        "children": [{ "name": "Panel", "position": [10, 0, 0] }] })");
    engine.Open();
    const Ref<SceneObject> dialog = Instantiate(LoadNow("Dialog"));
    Page& page = *dialog->Get<Page>();
    const Transform& panel = dialog->Find("Panel")->transform;
    // The game's clock stands still from here on, so only `unscaledTime` keeps the dialog moving.
    Time::SetScale(0);
    engine.Frames(1);
    EXPECT_EQ(page.alpha, 0);
    // The track adds its 300 to the panel's own 10.
    EXPECT_EQ(panel.localPosition().x, 310);
    engine.Run(0.1f);
    EXPECT_NEAR(page.alpha, 0.5f, 0.01f);
    engine.Run(0.2f);
    EXPECT_EQ(page.alpha, 1);
    // The last key has no numbers and adds nothing, which leaves the panel's own position.
    EXPECT_EQ(panel.localPosition().x, 10);
    EXPECT_EQ(page.said, "one");
    // No key holds this value at the end, so a track that still wrote would be noticed.
    page.alpha = 0.3f;
    engine.Run(1);
    EXPECT_EQ(page.said, "onetwo");
    EXPECT_EQ(page.alpha, 0.3f) << "once it is over the value is free";

    dialog->Get<Animator>()->PlayState("Dialog Out");
    engine.Run(0.3f);
    // The last key and the closing call are both at 0.1; the value is written before the call
    // switches the dialog off.
    EXPECT_EQ(page.alpha, 0);
    EXPECT_FALSE(dialog->activeSelf());
    dialog->SetActive(true);
    engine.Run(0.3f);
    EXPECT_EQ(page.alpha, 1) << "it begins anew each time it is switched on";
    // The first state plays again and its call at 0 is repeated, but 0.3 seconds do not reach the
    // one at 0.5.
    EXPECT_EQ(page.said, "onetwoone");
}
