/*
 * Opens the game's pages without a window, in two languages, at several picture sizes and after
 * touches on their buttons, and fails for words that are cut, covered, pale or out of the picture.
 * The finder functions return one sentence for each thing they see, so an empty list means a good
 * picture and the tests turn sentences into failures. Each test makes its TestScene before it asks
 * for anything else. Some tests build a bad picture on purpose, to prove that a finder notices it.
 */
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <set>

#include "data/stage_rows.h"
#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/fit_text.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/option_manager.h"
#include "game/basics/scene_news.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/localized_text.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/player_view_testing.h"
#include "game/run/road_player_testing.h"
#include "game/test_scene_testing.h"
#include "game/words_in_sight_testing.h"

namespace {

constexpr const char* kLanguages[] = {"ENG", "KOR"};
// A name serves twice: ShowCanvasAsync opens the page by it, and with a "/" before it, it is how
// the paths of the page's buttons begin.
constexpr const char* kPages[] = {"CashShopCanvas",  "CharacterListCanvas", "CharacterInfoCanvas", "ChapterCanvas",
                                  "EquipListCanvas", "EquipSellCanvas",     "MailCanvas",          "ResearchCanvas",
                                  "QuestInfoCanvas", "QuestSelectCanvas",   "SettingCanvas",       "SwapCanvas",
                                  "BalanceCanvas",   "DotMainMenuCanvas"};
// Width and height in pixels. The last is wider than high.
constexpr glm::ivec2 kScreens[] = {{720, 1280}, {450, 975}, {720, 960}, {1280, 720}};

/// What stands in templates, whether or not some player gets to see it in a test.
void CheckLabels(const std::string& file, SceneObject& root) {
    // A template without a Rect gets one as large as the canvas, so that the labels below it have
    // something to be laid out in.
    if (!root.Get<Rect>()) root.Add<Rect>()->SetSize({Canvas::kWidth, Canvas::kHeight});
    std::vector<LocalizedText*> labels;
    root.GetAllInChildren(labels);
    for (const LocalizedText* label : labels) {
        const Ref<Text> text = label->Get<Text>();
        // A label counts only if it has a Text beside it, no FitText, and a key to look up.
        if (!text || text->Get<FitText>() || label->uiStringKey.empty()) continue;
        SetLocalizedText(text, GetString(label->uiStringKey));
        // EXPECT rather than ASSERT, so that one run names all cut labels of a template and not
        // just the first.
        EXPECT_FALSE(IsCut(*text)) << file << PathOf(&text->object()) << ": " << text->text;
    }
}

void Open(TestScene& scene, const std::string& page) {
    // This page lies over the list of characters, so the list is opened first and given time to
    // stand.
    if (page == "CharacterInfoCanvas")
        UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas"), scene.Run(1);
    UIInstanceManager::instance().ShowCanvasAsync(page);
    scene.Run(1);
}

void CloseAll(TestScene& scene, const std::string& page) {
    // The bound ends the loop even when a page does not answer to Escape. Otherwise it stops as
    // soon as nothing is stacked and the page is gone.
    constexpr int kMost = 6;
    for (int i = 0; i < kMost && (StackCanvas::IsStacked() || TestScene::IsShown(page)); ++i)
        scene.Press(eKey::Escape), scene.Run(0.4f);
}

/// Of this page, one that has not been touched yet.
SceneObject* FindNextButton(const std::string& page, std::set<std::string>& touched) {
    // The key is the path with the rounded pixel, so rows of a list that share one path still
    // count as different buttons, and a button that has moved counts as new. The page is compared
    // first, so buttons of other pages never enter the set. insert() gives true only for a key
    // that was not there, and null means that nothing is left to touch.
    for (SceneObject* button : AllButtons()) {
        const std::string path = PathOf(button);
        const Vec2 pixel = Hand::PixelOf(*button);
        if (path.starts_with('/' + page) &&
            touched.insert(fmt::format("{} {:.0f} {:.0f}", path, pixel.x, pixel.y)).second)
            return button;
    }
    return nullptr;
}

}  // namespace

TEST(TextsFit, EveryLabelInItsPlace) {
    TestScene scene("new");
    for (const char* language : kLanguages) {
        UIString::instance().Initialize(language);
        // CheckLabels writes the words of the current language into each label before it measures,
        // so nothing of the previous language is judged.
        for (const auto& [file, entry] : Content::catalog().entries())
            if (entry.isTemplate && file.find("ui/") != std::string::npos)
                if (const Ref<SceneObject> root = LoadNow(entry.address)) CheckLabels(file, *root);
    }
}

// The parameter is the name of a prepared account, which goes straight to TestScene.
class PagesOf : public testing::TestWithParam<std::string> {};

TEST_P(PagesOf, ShowAllThatTheySay) {
    TestScene scene(GetParam());
    for (const char* language : kLanguages) {
        // Set before the scene loads again, so that all pages of this round are built in the new
        // language.
        OptionManager::instance().language = language;
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        // Stands for the touch on the title. The pages are opened only when CurrentScene has no
        // title any more.
        SceneNews::lobbyTouched();
        ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::instance().title; }));
        // Each sentence begins with the picture size, so the set drops repeats within one size and
        // keeps the sizes apart. It is reported after the last page, so one run shows a whole
        // language.
        std::set<std::string> cut;
        for (const char* page : kPages) {
            // The string_view makes this compare letters; two plain char pointers would compare
            // addresses.
            const bool isOverList = page == std::string_view("CharacterInfoCanvas");
            if (isOverList) UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas"), scene.Run(1);
            UIInstanceManager::instance().ShowCanvasAsync(page);
            scene.Run(1.5f);
            // The page stays open while the picture changes its size, and the short run lets the
            // layout follow. The last size stays in force while the next page opens.
            for (const glm::ivec2& size : kScreens) {
                Screen::SetSizeWithoutWindow(size);
                scene.Run(0.2f);
                for (const auto& find : {&CutTexts, &CoveredTexts, &TextsOverTheEdge, &HalfHiddenTexts, &PaleTexts})
                    for (const std::string& text : find()) cut.insert(fmt::format("{} x {}: {}", size.x, size.y, text));
            }
            // One Escape for each page opened above: two where the list lies below, otherwise one.
            for (int back = 0; back < (isOverList ? 2 : 1); ++back) scene.Press(eKey::Escape), scene.Run(0.5f);
        }
        for (const std::string& text : cut) ADD_FAILURE() << text;
    }
}

/// What each button of a page opens or changes is as good to read and to touch as the page itself.
TEST_P(PagesOf, AreWholeWhateverIsTouched) {
    constexpr const char* kPassing[] = {"/TooltipCanvas/", "/ToastCanvas/"};  // the next touch takes them away
    // Touches for each page at most. Buttons that move count as new ones, so without a bound the
    // loop might not end.
    constexpr int kMost = 40;
    TestScene scene(GetParam());
    SceneNews::lobbyTouched();
    ASSERT_TRUE(scene.RunUntil([] { return !CurrentScene::instance().title; }));
    // Kept for all pages of the account, so something that stays wrong is reported once, with the
    // touch after which it first appeared.
    std::set<std::string> wrong;
    const auto look = [&](const std::string& touched) {
        for (const auto& find : {&CutTexts, &TextsOverTheEdge, &HalfHiddenTexts, &ButtonsBehindNothing})
            for (const std::string& what : find())
                if (std::ranges::none_of(kPassing,
                                         [&](const char* note) { return what.find(note) != std::string::npos; }))
                    if (wrong.insert(what).second) ADD_FAILURE() << what << "\nafter a touch on " << touched;
    };
    for (const std::string page : kPages) {
        Open(scene, page);
        look("nothing");
        // Starts empty for each page, but lasts over its closing and opening again, which is how
        // the loop gets on to the next button.
        std::set<std::string> touched;
        for (int i = 0; i < kMost; ++i) {
            const SceneObject* button = FindNextButton(page, touched);
            if (!button) break;
            // Taken before the touch, which may close the page and remove the button.
            const std::string path = PathOf(button);
            Hand::Tap(Hand::PixelOf(*button));
            scene.Run(1.2f);
            look(path);
            CloseAll(scene, page);
            Open(scene, page);
            // Without the page the next search would find no button and the loop would end as if
            // all had been touched.
            ASSERT_TRUE(TestScene::IsShown(page)) << "after a touch on " << path;
        }
        CloseAll(scene, page);
    }
}

// The lambda makes the account part of the test's name, as in
// Accounts/PagesOf.ShowAllThatTheySay/loft, so a new account needs a name that GoogleTest accepts
// there.
INSTANTIATE_TEST_SUITE_P(Accounts, PagesOf, testing::Values("loft", "thinfog", "veteran", "finished", "lean"),
                         [](const auto& info) { return info.param; });

/// Notices, signs in the scene, gauges and names come from many sides at once.
TEST(TextsFit, NothingLiesInTheWayOfWordsOnTheFirstRoads) {
    // Looks in a row until something counts as standing in the way, and frames from one look to
    // the next. What merely passes by is let go.
    constexpr int kMoment = 3, kFramesBetween = 10;
    constexpr float kSeconds = 100;
    TestScene scene("new");
    Screen::SetSizeWithoutWindow({540, 960});
    RoadPlayer player(scene);
    std::map<std::string, int> seen;
    for (int look = 0; float(look * kFramesBetween) * Time::kStep < kSeconds; ++look) {
        for (int frame = 0; frame < kFramesBetween; ++frame) player.Play(), scene.Frames(1);
        // Holds only what this look has found. Found in looks 5, 6 and 7, a text counts 1, 2, 3
        // and fails at 7; at look 8 it counts 4 and is not reported again. Missing from one look,
        // it starts again at 1.
        std::map<std::string, int> still;
        for (const std::string& text : WordsInTheWay())
            if ((still[text] = seen[text] + 1) == kMoment) ADD_FAILURE() << text;
        seen = still;
    }
    // The counter-proof: two equal notices in the same place have to collide, or the silence of
    // the walk above would prove nothing.
    const Ref<SceneObject> first = Instantiate(LoadNow("BattleToastCanvas"));
    const Ref<SceneObject> second = Instantiate(LoadNow("BattleToastCanvas"));
    for (const Ref<SceneObject>& notice : {first, second}) {
        notice->SetActive(true);
        notice->Find("Toast")->Need<Image>().SetEnabled(false);  // its plate
        notice->Find("Toast/Message")->Need<Text>().text = "Words";
        notice->Need<CanvasGroup>().alpha = 1;
    }
    EXPECT_FALSE(CollidingTexts().empty()) << "they are found";
}

TEST(TextsFit, WhatToDoAboutEachBossWhenHeArrives) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    const Ref<SceneObject> notice = Instantiate(LoadNow("BattleToastCanvas"));
    notice->SetActive(true);
    notice->Need<BattleToastCanvas>().SetEnabled(false);  // it would go at once
    Text& words = *notice->Find("Toast/Message")->Get<Text>();
    // A set, because several maps may share one description; maps without a boss are left out.
    std::set<std::string> tricks;
    for (const MapTableData& map : TableDataManager::instance().mapTable.dataArray)
        if (!map.bossName.empty()) tricks.insert(map.descriptionId);
    // Keeps the test from passing with an empty or half-loaded table, where the loops below would
    // have nothing to check.
    EXPECT_GT(tricks.size(), 40u);
    for (const char* language : kLanguages) {
        UIString::instance().Initialize(language);
        for (const std::string& trick : tricks) {
            SetLocalizedText(&words, GetString(trick));
            scene.Frames(2);  // the plate is as wide as its words
            EXPECT_FALSE(IsCut(words)) << words.text;
        }
    }
}

TEST(TextsFit, TheLongestQuestionAboutAWalkThatWasCutShort) {
    for (const char* language : kLanguages) {
        TestScene scene("new");
        UIString::instance().Initialize(language);
        YesNoCanvas::instance().ShowCanvas(
            true, GetString("SystemUI_LastWalk"),
            GetString("GameUI_ReenterOrTools", 188'888, 12) + '\n' + GetString("GameUI_ReenterChallenge"),
            GetString("SystemUI_GoOn"));
        scene.Frames(2);
        Text& message = *YesNoCanvas::instance().messageText;
        // Measured at the width of its area, the message returns the height it needs with its
        // lines broken, and that must not exceed the height there is.
        EXPECT_LE(message.Measure(message.area().size().x).y, message.area().size().y) << language;
    }
}

/// "Attack +83%" stood there in pale green, and hardly anybody could read it.
TEST(TextsFit, PaleWordsOnAGoldenButtonAreFound) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    const Ref<SceneObject> window = Instantiate(LoadNow("parts/Question"));
    Text& label = *window->Find("Panel/Yes/Label")->Get<Text>();
    // The same words with and without the colour, so the finder has to stay silent once and speak
    // once. #8CF0A0 has a brightness of about 0.70; without an outline it would need a face no
    // brighter than about 0.12 to reach a contrast of 4.5.
    for (const bool isPale : {false, true}) {
        label.text = isPale ? "<color=#8CF0A0>Attack +83%</color>" : "Attack +83%";
        scene.Frames(2);
        EXPECT_EQ(!PaleTexts().empty(), isPale);
    }
}

TEST(TextsFit, WordsBehindSomethingAreFound) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    // HalfHiddenTexts looks at the whole picture, and the sizes compared below must count these
    // two notices alone.
    TestScene::Find("TitleCanvas")->SetActive(false);
    const Ref<SceneObject> below = Instantiate(LoadNow("BattleToastCanvas"));
    const Ref<SceneObject> above = Instantiate(LoadNow("BattleToastCanvas"));
    for (const Ref<SceneObject>& notice : {below, above}) {
        notice->SetActive(true);
        notice->Need<BattleToastCanvas>().SetEnabled(false);  // it would go at once
        notice->Find("Toast/Message")->Need<Text>().text = "Words that say something";
    }
    above->Need<Canvas>().SetSortOrder(below->Need<Canvas>().sortOrder() + 1);
    scene.Frames(1);  // plates are as wide as their words
    for (const Ref<SceneObject>& notice : {below, above}) notice->Need<CanvasGroup>().alpha = 1;
    Transform& plate = above->Find("Toast")->transform;
    // Each step is measured from this place, so the shifts do not add up.
    const Vec3 place = plate.position();
    // From units of the canvas to those in which the plate is moved.
    const float width = above->Find("Toast")->Need<Rect>().width() * above->Need<Canvas>().scaleFactor();
    // In widths of the plate: at 0 the words are hidden as a whole, which does not count; at 0.5 a
    // part of them is hidden; at 2 the plate lies clear of them. No frame is needed in between,
    // since the finder updates the graphics itself.
    for (const auto& [aside, isFound] : {std::pair{0.f, false}, {0.5f, true}, {2.f, false}}) {
        plate.SetPosition(place + kRight * aside * width);
        // The bool becomes 0 or 1, so exactly one text has to be found, not just some.
        EXPECT_EQ(HalfHiddenTexts().size(), isFound) << aside;
    }
}
