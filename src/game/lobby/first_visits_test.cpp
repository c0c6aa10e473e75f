/*
 * Plays eight runs on a new account and samples the lobby after each, to check that a visit brings
 * at most one thing never seen before and that few signs compete at the same moment. The helpers
 * read the live scene: one collects the names of what calls, the others count golden and quiet
 * signs. The test samples them while it follows the signs, and compares the names with a set that
 * outlives the visits.
 */
#include <algorithm>
#include <set>

#include "engine/content/load.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/contents_manager.h"
#include "game/basics/dialogs/alarm_object.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/lobby/events/event_board.h"
#include "game/lobby/landing_call.h"
#include "game/lobby/lobby_canvas.h"
#include "game/lobby/lobby_testing.h"
#include "game/run/long_play_testing.h"
#include "game/run/sign_follower_testing.h"

namespace {

const std::string kMenu = "LobbyCanvas/Menu/";

// Being shown is not enough: the image of the first child must also have some opacity, so an alarm
// that has faded to nothing is no call. The object must have a child.
bool IsCalling(const Ref<SceneObject>& alarm) {
    return AlarmObject::IsShown(*alarm) && alarm->children().front()->Need<Image>().color.a > 0;
}

/// What a newcomer is called to, by its kind; levels are known from the start.
std::set<std::string> FindCalls() {
    std::set<std::string> calls;
    // A flat button can be used but doesn't call, so the chest counts only while its button stands
    // out.
    if (TestScene::IsShown("TreasureChestIndicator/Box/Buttons/Use") &&
        !TestScene::Find("TreasureChestIndicator/Box/Buttons/Use")->Need<ButtonFace>().flat)
        calls.insert("chest");
    if (TestScene::IsShown(kMenu + "BoxGoal")) calls.insert("box");
    const LobbyCanvas& lobby = LobbyCanvas::instance();  // at first its mark speaks of a level
    if (lobby.isMenuCalling() && IsCalling(lobby.alarmRootTransform)) calls.insert("menu");
    if (TestScene::IsShown(kMenu + "Growth") &&
        TestScene::TextOf(kMenu + "Growth/Name") == GetString("GameUI_LettersWait"))
        calls.insert("letters");
    if (IsCalling(EventBoard::instance().alarmRootTransform)) calls.insert("gifts");
    // Under the question for a choice of tools, neither card counts as a call.
    const bool areHis = TestScene::TextOf(kMenu + "Question/Plate/Words") == GetString("GameUI_ToolChoice");
    for (const char* card : {"Offer", "Offer2"}) {
        if (!TestScene::IsShown(kMenu + card) || areHis) continue;
        const std::string name = TestScene::TextOf(kMenu + card + "/Label");
        // Kinds are told apart by the words on the label: "level" is passed over, "Mastery" is a
        // kind of its own, and whatever else stands there counts as a tool.
        if (name.find("level") == std::string::npos)
            calls.insert(name.find("Mastery") == std::string::npos ? "tool" : "Mastery");
    }
    return calls;
}

// Counts canvases, not images: one with three golden buttons adds 1. Where an image has a button
// face, that decides; without one, the golden surface does.
int CountGolden() {
    int golden = 0;
    for (const Canvas* canvas : Canvas::all()) {
        if (canvas->isOverlay() || !canvas->activeAndEnabled()) continue;
        std::vector<Image*> images;
        canvas->object().GetAllInChildren(images);
        golden += std::ranges::any_of(images, [](const Image* image) {
            const ButtonFace* face = image->Get<ButtonFace>();
            return image->object().activeInHierarchy() &&
                   (face ? !face->flat : image->surface == LoadNow<Surface>("WalkSign"));
        });
    }
    return golden;
}

// The four signs of the menu count as one voice together, so the sum of the three conditions lies
// between 0 and 3.
int CountQuiet() {
    const bool isBesideMenu =
        std::ranges::any_of(std::initializer_list<const char*>{"Growth", "Offer", "Goal", "BoxGoal"},
                            [](const char* one) { return TestScene::IsShown(kMenu + one); });
    const SceneObject* company = TestScene::Find("CompanySign");
    return isBesideMenu + DoesPlaceSpeak() + (company && company->Need<Canvas>().activeAndEnabled());
}

}  // namespace

/// In twenty seconds there were the Loft, the chest, Pearls, tools for sale, a box with a hero and letters.
TEST(FirstVisits, IntroduceOneThingEachAndSayLittleAtOnce) {
    TestScene scene("new");
    LongPlay play(scene);
    std::set<std::string> known;
    bool hadLoft = false;
    for (int visit = 1; visit <= 8; ++visit) {
        SCOPED_TRACE(visit);
        ASSERT_TRUE(play.PlayRun()) << LongPlay::Where();
        std::set<std::string> news;
        const bool hasLoft = ContentsManager::IsOpen(ContentsManager::TimeSpace);
        // The exchange is reached only once the Loft is open and returns the old value, so the
        // Loft is news in a single visit.
        if (hasLoft && !std::exchange(hadLoft, hasLoft)) news.insert("Loft");
        SignFollower signs;
        // Each round takes three looks half a second apart and then follows a sign. Two rounds in
        // a row without one end the visit; a followed sign starts the count again, since it may
        // lead to something new.
        for (int idle = 0; idle < 2;) {
            for (int look = 0; look < 3; ++look) {
                scene.Run(0.5f);
                // Time has passed all the same, but with a canvas stacked on top the signs of the
                // lobby are not judged.
                if (StackCanvas::IsStacked()) continue;
                for (const std::string& call : FindCalls())
                    if (known.insert(call).second) news.insert(call);
                EXPECT_LE(CountGolden(), 1);
                EXPECT_LE(CountQuiet(), 2);
            }
            idle = signs.Follow().empty() ? idle + 1 : 0;
        }
        EXPECT_LE(news.size(), 1u) << testing::PrintToString(news);
    }
    EXPECT_GE(known.size(), 3u) << "nothing is held back for good";
}
