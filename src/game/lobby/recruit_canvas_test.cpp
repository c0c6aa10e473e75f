#include "game/lobby/recruit_canvas.h"

#include "engine/core/scene.h"
#include "game/account/player_data.h"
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
