/*
 * Plays the introduction of a newcomer in test scenes and checks what the player gets from it: the
 * whole figure in view, no word against him, and gold spent only where a price was named. The
 * tests that need the screen open it by name through UIInstanceManager, then call ShowCanvas, and
 * wait for it to appear before they touch or measure. Answers are followed into the lobby and
 * beyond, because a hero who sets out passes through it too.
 */
#include "game/lobby/recruit_canvas.h"

#include <set>

#include "data/json.h"
#include "data/stage_rows.h"
#include "engine/core/scene.h"
#include "engine/render/mesh/mesh.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "game/account/character_data.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/hero/hero_choice.h"
#include "game/player_view_testing.h"
#include "game/run/visit_testing.h"
#include "game/showcase/stage_camera.h"
#include "game/test_scene_testing.h"

/// Tilted under the button of the way home, with his anchor out of the picture, nobody saw whom he had won.
TEST(RecruitCanvas, WhoeverIsNewIsSeenAsAWholeAndFromTheFront) {
    for (const std::string who : {"Actor1002", "Actor0114", "Actor1017"}) {
        SCOPED_TRACE(who);
        TestScene scene("veteran");
        UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                      [=] { RecruitCanvas::instance().ShowCanvas(who); });
        SceneObject* body = nullptr;
        // Loading takes a while, so frames run until the right hero is active and the canvas is
        // up.
        ASSERT_TRUE(scene.RunUntil([&] {
            for (SceneObject* object : Scene::roots())
                if (const auto* hero = object->Get<PlayerActor>(); hero && hero->actorId == who)
                    if (object->activeInHierarchy()) body = object->FindInTree("root");
            return body && RecruitCanvas::IsShown();
        }));
        // Starts at 1, the most a cosine can be, so that the first frame can only lower it.
        float least = 1;
        const auto edgeOf = [](const char* path, bool upper) {
            const Rect& rect = RecruitCanvas::instance().object().Find(path)->Need<Rect>();
            return rect.transform().TransformPoint(Vec3(upper ? rect.area().max : rect.area().min, 0)).y;
        };
        std::vector<MeshRenderer*> parts;
        body->GetAllInChildren(parts);
        const auto countCut = [&] {
            // The whole width counts as room, with 8 pixels of slack at the top and the bottom.
            const Area room{{0, edgeOf("Panel/New", true) - 8}, {Screen::size().x, edgeOf("Top/Wallet", false) + 8}};
            int cut = 0;
            // Counts vertices, not parts. Hidden parts and those without a mesh give an empty
            // list, and parts without an outline add nothing.
            for (const MeshRenderer* part : parts)
                for (const MeshVertex& vertex : part->mesh() && part->object().activeInHierarchy()
                                                    ? part->mesh()->data().vertices
                                                    : std::vector<MeshVertex>())
                    cut += part->outline && !room.Contains(Vec2(Camera::main()->WorldToScreenPoint(
                                                part->transform().TransformPoint(vertex.position))));
            return cut;
        };
        // Facing is taken in each of the 480 frames, the costlier count only in every 60th: at 59,
        // 119 and so on to 479.
        for (int frame = 0; frame < 8 * 60; ++frame) {
            scene.Frames(1);
            Vec3 toPlayer = StageCamera::view().position - body->transform.position();
            // Only the direction on the ground counts; a camera above him must not look like a
            // hero who turns away.
            toPlayer.y = 0;
            least = std::min(least, glm::dot(glm::normalize(toPlayer), body->transform.forward()));
            if (frame % 60 != 59) continue;
            EXPECT_EQ(countCut(), 0) << frame;
        }
        // A cosine above 0.5 keeps him within 60 degrees of the camera even in his worst frame.
        EXPECT_GT(least, 0.5f);
    }
}

/// "Damage -20%" greeted a hero who had just come, and read like a punishment.
TEST(RecruitCanvas, SaysNothingAgainstSomebodyNew) {
    const std::string who = "Actor0114";
    TestScene scene("veteran");
    // A reference into the player data: the loop moves the player himself from chapter 11 to 17,
    // and what UseOf says depends on it.
    int& road = PlayerData::instance().selectedChapter;
    std::set<bool> praised;
    for (road = 11; road < 18; ++road) {
        const StageTableData* lamp = TableDataManager::instance().FindStageTableData(road, 1, false);
        const bool isWeak = PenaltyAt(lamp, who) != nullptr;
        EXPECT_EQ(HeroChoice::UseOf(who), isWeak ? "" : GetString("HeroUse_" + who)) << road;
        praised.insert(!isWeak);
    }
    // Both outcomes have to occur on these roads, or one half of the expectation above would go
    // untested.
    EXPECT_EQ(praised.size(), 2u);
}

/// Both cards took nearly all of it: nobody could send the one or the other and keep his gold.
TEST(RecruitCanvas, GoldIsTakenByNothingButTheButtonThatNamesItsPrice) {
    const std::string lead = "RecruitCanvas/Panel/Choice/Lead", grow = lead + "Grow";
    enum eAnswer { Go, Grow, House, BackKey };
    struct Case {
        bool isNewAtHome;
        eAnswer answer;
        bool setsOut, pays;
    };
    // In chapter 1 both answers end in the lobby. In chapter 3 either card sets out, but only Grow
    // pays, and House does neither.
    for (const auto& [isNewAtHome, answer, setsOut, pays] :
         {Case{true, Go, false, false}, Case{true, BackKey, false, false}, Case{false, Go, true, false},
          Case{false, Grow, true, true}, Case{false, House, false, false}}) {
        SCOPED_TRACE(testing::Message() << isNewAtHome << answer);
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        player.highestPlayChapter = player.selectedChapter = isNewAtHome ? 1 : 3;
        // Client and backend get the same balance, so a purchase finds 100,000 on both sides.
        const int gold = CurrencyData::instance().gold = 100'000;
        scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"GO", gold}})}}));
        CurrencyData::instance().dia = 0;        // nobody else to be had
        CurrentScene::instance().lobby = false;  // as after a walk
        const std::string newcomer = "Actor0201";
        UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                      [=] { RecruitCanvas::instance().ShowCanvas(newcomer); });
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(lead); }, 10));
        scene.Run(2.5f);
        EXPECT_EQ(TestScene::IsShown(grow), !isNewAtHome);
        // Both said "To the Landing": nobody saw that the touch chooses a hero.
        EXPECT_NE(TestScene::TextOf(lead + "/Way/Words"),
                  TestScene::TextOf("RecruitCanvas/Panel/Choice/Stay/Way/Words"));
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        if (answer == BackKey)
            scene.Press(eKey::Escape);
        else if (answer == House)
            scene.Click("RecruitCanvas/Top/Home");
        else
            scene.Click(answer == Grow ? grow : lead);
        // All five cases reach the lobby first, so setting out shows only in leaving it again.
        ASSERT_TRUE(scene.RunUntil([&] { return CurrentScene::IsInLobby(); }, 10));
        constexpr float kTakesGiftsAlong = 15, kWouldHaveGone = 3;
        // RunUntil tells whether he left. Where he should, it may take up to 15; where he
        // shouldn't, 3 have to pass without it.
        EXPECT_EQ(
            scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, setsOut ? kTakesGiftsAlong : kWouldHaveGone),
            setsOut);
        EXPECT_EQ(CurrencyData::instance().gold < gold, pays);
        // The back key must not choose the newcomer, just like the button for the way home.
        EXPECT_EQ(player.mainCharacterId == newcomer, answer == Go || answer == Grow);
    }
}

/// His first level and the way to his first road took three stops and sixteen seconds.
TEST(RecruitCanvas, WithTheFirstCompanionOneTouchBuysTheLevelThatItNamesAndSetsOut) {
    const std::string stay = "RecruitCanvas/Panel/Choice/Stay";
    TestScene scene("new");
    EnterRun(scene);
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = 1;
    const int gold = CurrencyData::instance().gold = 20;
    scene.backend->ChangeAccount(Json::Object(
        {{"balances", Json::Object({{"GO", gold}})}, {"statistics", Json::Object({{"highestPlayChapter", 1}})}}));
    UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                  [] { RecruitCanvas::instance().ShowCanvas("Actor1002"); });
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(stay); }, 10));
    scene.Run(2.5f);
    const CharacterData& hero = *player.GetCharacterData(player.mainCharacterId);
    // Taken before the touch, because afterwards level and gold are no longer those the card was
    // made from.
    const LevelsInReach levels = LevelsInReach::BeforeWalk(hero);
    // With a price of 0 the last check would hold without a purchase.
    ASSERT_GT(levels.price, 0);
    EXPECT_NE(TestScene::TextOf(stay + "/Way/Words").find(GetString("GameUI_WithLevelFor", levels.last, levels.price)),
              std::string::npos);
    EXPECT_FALSE(TestScene::IsShown(stay + "Grow")) << "the same twice";
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    scene.Click(stay);
    ASSERT_TRUE(scene.RunUntil([] { return CurrentScene::IsInLobby(); }, 10));
    // There is no second touch: he has to leave the lobby by himself.
    EXPECT_TRUE(scene.RunUntil([] { return !CurrentScene::IsInLobby(); }, 5));
    EXPECT_EQ(player.GetCharacterData(player.mainCharacterId)->powerLevel, levels.last);
    // Exactly the named price is gone: a price of 15 would leave 5 of the 20.
    EXPECT_EQ(CurrencyData::instance().gold, gold - levels.price);
}
