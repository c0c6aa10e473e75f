#include "engine/content/load.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/canvas/canvas.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/player_view_testing.h"
#include "game/test_scene_testing.h"

TEST(StayReadable, AWordInTheSceneStandsBesideANoticeInsteadOfBehindIt) {
    TestScene scene("new");
    ASSERT_TRUE(scene.RunUntilBuilt());
    BattleToastCanvas::instance().ShowToast("Step off red ground.", 5);
    scene.Run(0.5f);
    const Ref<SceneObject> word = Instantiate(LoadNow("parts/Sign"));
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
    EXPECT_NEAR(notice.min.y, sign.max.y, 2) << "just below it";
}
