#include "game/lobby/recruit_canvas.h"

#include "data/json.h"
#include "engine/core/scene.h"
#include "game/account/currency_data.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/player_actor.h"
#include "game/hero/hero_choice.h"
#include "game/showcase/stage_camera.h"
#include "game/test_scene_testing.h"

/// Also those whose great blow is a whirl.
TEST(RecruitCanvas, WhoeverIsNewNeverTurnsHisBackOnThePlayer) {
    for (const std::string who : {"Actor1002", "Actor0114"}) {
        SCOPED_TRACE(who);
        TestScene scene("veteran");
        UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                      [=] { RecruitCanvas::instance().ShowCanvas(who); });
        SceneObject* body = nullptr;
        ASSERT_TRUE(scene.RunUntil([&] {
            for (SceneObject* object : Scene::roots())
                if (const auto* hero = object->Get<PlayerActor>(); hero && hero->actorId == who)
                    if (object->activeInHierarchy()) body = object->FindInTree("root");
            return body && RecruitCanvas::IsShown();
        }));
        float least = 1;
        for (int frame = 0; frame < 8 * 60; ++frame) {
            scene.Frames(1);
            Vec3 toPlayer = StageCamera::view().position - body->transform.position();
            toPlayer.y = 0;
            least = std::min(least, glm::dot(glm::normalize(toPlayer), body->transform.forward()));
        }
        EXPECT_GT(least, 0.5f);
    }
}

/// "Weak there" alone was a riddle.
TEST(RecruitCanvas, TellsWhyTheNextRoadIsNotForHim) {
    const std::string who = "Actor0114";
    TestScene scene("veteran");
    int& road = PlayerData::instance().selectedChapter;
    for (road = 1; road < 18 && HeroChoice::WeaknessAhead(who).empty(); ++road) {
    }
    const std::string reason = HeroChoice::WeaknessAhead(who);
    ASSERT_NE(reason.find(CharacterData::GetLowNameByActorId(who)), std::string::npos);
    UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas", [=] { RecruitCanvas::instance().ShowCanvas(who); });
    ASSERT_TRUE(scene.RunUntil([] { return RecruitCanvas::IsShown(); }));
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("RecruitCanvas/Panel/Use"), reason);
}

/// After the twelfth chapter both cards took nearly all of it, led home to a chest, and there was no other way.
TEST(RecruitCanvas, GoldIsTakenOnlyOnTheWayToTheNextRoadAndNeverOnTheWayHome) {
    const std::string lead = "RecruitCanvas/Panel/Choice/Lead";
    enum eAnswer { Card, House, BackKey };
    struct Case {
        bool isChestNew;
        eAnswer answer;
        bool setsOut;
    };
    for (const auto& [isChestNew, answer, setsOut] :
         {Case{true, Card, false}, Case{true, BackKey, false}, Case{false, Card, true}, Case{false, House, false}}) {
        SCOPED_TRACE(testing::Message() << isChestNew << answer);
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        player.highestPlayChapter = player.selectedChapter = 3;
        player.sealCount = TableDataManager::instance().GetGlobalConstantInt("SealMaxCount");
        player.sharedDailyBoxOpened = false;
        player.originOpenCount = isChestNew ? 0 : 1;
        const int gold = CurrencyData::instance().gold = 100'000;
        scene.backend->ChangeAccount(Json::Object({{"balances", Json::Object({{"GO", gold}})}}));
        CurrentScene::instance().lobby = false;  // as after a walk
        UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                      [] { RecruitCanvas::instance().ShowCanvas("Actor0201"); });
        ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(lead); }, 10));
        scene.Run(2.5f);
        EXPECT_EQ(TestScene::IsShown(lead + "/Price"), !isChestNew);
        if (answer == BackKey)
            scene.Press(eKey::Escape);
        else
            scene.Click(answer == Card ? lead : "RecruitCanvas/Panel/Home");
        ASSERT_TRUE(scene.RunUntil([&] { return CurrentScene::IsInLobby(); }, 10));
        scene.Run(3);
        EXPECT_EQ(CurrencyData::instance().gold < gold, setsOut);
        EXPECT_EQ(!CurrentScene::IsInLobby(), setsOut);
    }
}
