/*
 * Puts words of the scene where something would cover them and checks where they end up. Each test
 * builds its own TestScene, sets a sign or the hero in place and lets some time pass before it
 * measures, because a word finds its place only while frames run. Plates are compared by their
 * corners in pixels, with y growing upwards, and the number of the lamp by its distance from the
 * post in the world.
 */
#include <algorithm>
#include <cmath>

#include "engine/content/load.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/widgets/text.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/player_actor.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"
#include "game/test_scene_testing.h"

TEST(StayReadable, AWordInTheSceneStandsBesideANoticeInsteadOfBehindIt) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    BattleToastCanvas::instance().ShowToast("Step off red ground.", 5);
    scene.Run(0.5f);
    const Ref<SceneObject> word = Instantiate(LoadNow("parts/Sign"));
    // The ray through the middle of the notice: a sign set anywhere along it starts out right
    // behind the notice on the screen.
    const Ray sight =
        Camera::main()->ScreenPointToRay(Vec2(TestScene::Find("BattleToastCanvas/Toast")->transform.position()));
    word->transform.SetPosition(sight.origin + 12.f * sight.direction);
    scene.Frames(3);

    const std::vector<Plate> plates = FindPlates();
    const auto find = [&](const SceneObject& canvas) {
        const auto plate = std::ranges::find(plates, &canvas, [](const Plate& one) { return &one.canvas->object(); });
        return plate == plates.end() ? Plate{} : *plate;
    };
    const Plate notice = find(BattleToastCanvas::instance().object()), sign = find(*word);
    ASSERT_LT(notice.min.x, sign.max.x);
    // The upper edge of the sign has to meet the lower edge of the notice to within 2 pixels, so a
    // sign that fled far away fails as well.
    EXPECT_NEAR(notice.min.y, sign.max.y, 2) << "just below it";
}

// It stood beside his health, as if it counted that.
TEST(StayReadable, TheNumberOfALampIsOnItsPostOrNowhere) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown(); }, 10));
    // Has to come before he is placed by hand below, or he could walk on from the distance that is
    // being tried.
    player.StandStill();
    const Text& number = *GatePillar::instance().floorText;
    const Vec3 post = GatePillar::instance().transform().position();
    for (const float before : {5.f, 1.2f, 0.6f}) {
        BattleInstanceManager::instance().playerActor->transform().SetPosition(post - kForward * before);
        scene.Run(1);
        const Vec3 away = number.transform().position() - post;
        // Of the three distances only 5 leaves room. At 1.2 and 0.6 the number may not merely step
        // aside: it has to be more than 5 units from its post.
        const bool isFree = before > 2;
        EXPECT_EQ(Length(away) < 1.2f, isFree) << before << ' ' << away.x << ' ' << away.y << ' ' << away.z;
        EXPECT_TRUE(isFree || Length(away) > 5) << "it is gone";
    }
}

// The number of a lamp shone through what a bottle beside it says.
TEST(StayReadable, TwoWordsInTheSceneDoNotLieOnEachOther) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    const Ray sight = Camera::main()->ScreenPointToRay(Vec2(Screen::size()) * Vec2(0.5f, 0.6f));
    std::vector<Ref<SceneObject>> words;
    for (int i = 0; i < 2; ++i) {
        words.push_back(Instantiate(LoadNow("parts/Sign")));
        words.back()->transform.SetPosition(sight.origin + 12.f * sight.direction);
    }
    scene.Frames(3);
    std::vector<Plate> signs;
    for (const Plate& plate : FindPlates())
        if (std::ranges::count(words, &plate.canvas->object(), [](const auto& word) { return word.Get(); }) > 0)
            signs.push_back(plate);
    ASSERT_EQ(signs.size(), 2u);
    // Two signs 40 pixels high need lower edges at least 39 apart: the 1 forgives rounding.
    EXPECT_GE(std::fabs(signs[0].min.y - signs[1].min.y) + 1, signs[0].max.y - signs[0].min.y);
}
