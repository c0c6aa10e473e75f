/*
 * Checks the stack by what screens experience: a small component logs a word for each call it
 * gets, and the tests switch objects on and off and compare the logs. Hidden screens, visible
 * menus and Home are covered, and a last test drives back and home buttons through clicks and the
 * Escape key. The words are the contract: "covered" and "again" for a screen that stays open,
 * "open" and "closed" for one that really comes or goes.
 */
#include "game/basics/screens/stack_canvas.h"

#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/input/input.h"
#include "engine/ui/widgets/button.h"
#include "game/basics/screens/back_key_button.h"
#include "game/basics/screens/home_button.h"

namespace {

/// Takes part in the stack as all screens do, and writes down what it went through.
struct Page final : Component {
    std::string log;
    bool forceShow = false;

    void OnEnabled() override {
        if (StackCanvas::Push(object(), forceShow, Bind([this] { log += "uncovered "; }),
                              Bind([this] { log += "closed "; })))
            log += "again ";
        else
            log += "open ";
    }
    // Pop returns true if the page was switched off by another one above it.
    void OnDisabled() override { log += StackCanvas::Pop(object()) ? "covered " : "closed "; }
};

class StackTest : public testing::Test {
public:
    Page& Add(const std::string& name, bool forceShow = false) {
        SceneObject* object = SceneObject::Create(name).Get();
        // Off before the component is added, so that OnEnabled does not run until forceShow is set
        // and the test switches the page on.
        object->SetActive(false);
        Page* page = object->Add<Page>();
        page->forceShow = forceShow;
        return *page;
    }
    // Empties the log, so that the next check sees just what came after this one.
    static std::string Take(Page& page) { return std::exchange(page.log, ""); }

    TestEngine engine;
};

}  // namespace

TEST_F(StackTest, AScreenHidesTheOneBelowAndGivesItBack) {
    Page &a = Add("A"), &b = Add("B");
    a.object().SetActive(true);
    b.object().SetActive(true);
    EXPECT_FALSE(a.object().activeSelf());
    // Switching B on pushed it above A and then switched A off, whose Pop found it below the top.
    EXPECT_EQ(Take(a), "open covered ");
    EXPECT_TRUE(StackCanvas::IsInStack(a.object(), true));
    b.object().SetActive(false);
    EXPECT_EQ(Take(b), "open closed ");
    // A was switched on by the Pop of B and found its own entry on top, hence no second "open".
    EXPECT_EQ(Take(a), "again ");
    a.object().SetActive(false);
    EXPECT_EQ(Take(a), "closed ");
    EXPECT_FALSE(StackCanvas::IsStacked());
}

TEST_F(StackTest, AMenuStaysVisibleBelowScreens) {
    Page &menu = Add("Menu", true), &screen = Add("Screen");
    menu.object().SetActive(true);
    screen.object().SetActive(true);
    EXPECT_TRUE(menu.object().activeSelf());
    // The "closed " comes from the pop action: the menu is told that it is covered, though its
    // object stays on.
    EXPECT_EQ(Take(menu), "open closed ");
    screen.object().SetActive(false);
    EXPECT_EQ(Take(menu), "uncovered ");
}

/// Its way out takes a moment, in which something else may open.
TEST_F(StackTest, AMenuThatClosesBelowAScreenDoesNotComeBack) {
    Page &menu = Add("Menu", true), &screen = Add("Screen");
    menu.object().SetActive(true);
    screen.object().SetActive(true);
    Take(menu);
    menu.object().SetActive(false);
    // It leaves from below the top: first it is told that it is uncovered, then Pop returns false
    // and it closes.
    EXPECT_EQ(Take(menu), "uncovered closed ");
    screen.object().SetActive(false);
    // Its entry is gone, so the screen above has nothing left to bring back when it closes.
    EXPECT_EQ(Take(menu), "");
    EXPECT_FALSE(StackCanvas::IsStacked());
}

TEST_F(StackTest, HomeClosesAllWithTheirClosingSteps) {
    Page &a = Add("A"), &b = Add("B"), &c = Add("C");
    for (Page* page : {&a, &b, &c}) page->object().SetActive(true);
    // Drops the words from opening, where A and B were covered in turn.
    for (Page* page : {&a, &b, &c}) Take(*page);
    StackCanvas::Home();
    for (Page* page : {&a, &b, &c}) {
        // C logs this from OnDisabled, A and B from their pop actions. Being off already, those
        // two do not log it a second time.
        EXPECT_EQ(Take(*page), "closed ");
        EXPECT_FALSE(page->object().activeSelf());
    }
    EXPECT_FALSE(StackCanvas::IsStacked());
    // Would not get into the stack if Home had left its flag set.
    a.object().SetActive(true);
    EXPECT_TRUE(StackCanvas::IsStacked()) << "and new ones open as before";
}

/// Each button closes its screen.
TEST_F(StackTest, TheBackKeyClosesOneScreenAndHomeAll) {
    std::vector<SceneObject*> screens;
    std::vector<Button*> homes;
    for (const char* name : {"A", "B", "C"}) {
        SceneObject* screen = screens.emplace_back(SceneObject::Create(name).Get());
        for (const bool home : {false, true}) {
            SceneObject* object = SceneObject::Create(home ? "Home" : "Back", screen).Get();
            Button* button = object->Add<Button>();
            // Added before HomeButton adds its own handler in OnCreated. These screens are plain
            // objects outside the stack, so it is the buttons that close them.
            button->click.Add([screen] { screen->SetActive(false); });
            if (home)
                object->Add<HomeButton>(), homes.push_back(button);
            else
                object->Add<BackKeyButton>();
        }
    }
    const auto shown = [&] {
        return std::count_if(screens.begin(), screens.end(), [](SceneObject* screen) { return screen->activeSelf(); });
    };
    engine.Frames(1);
    Input::FeedKey(eKey::Escape, true);
    engine.Frames(1);
    EXPECT_EQ(shown(), 2);
    // Of the three back buttons, the one made last has taken the key.
    EXPECT_FALSE(screens[2]->activeSelf());
    // This closes A and is passed on to the button of B; C is closed already.
    homes[0]->Click();
    EXPECT_EQ(shown(), 0);
}
