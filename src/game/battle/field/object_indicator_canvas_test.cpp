/*
 * Signs are placed on a target in a running scene, time passes, and the edges of the box are then
 * turned into screen pixels and compared with the picture or with the hero's figure. Pixels are
 * needed because the same box covers more of them the nearer it lies to the camera. Each test
 * first lets the scene run so that camera and box have settled, changes one thing, and measures
 * again.
 */
#include "game/battle/field/object_indicator_canvas.h"

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/run/return_scroll_point.h"
#include "game/run/visit_testing.h"

// The lower it lies, the nearer and the larger it is.
TEST(ObjectIndicator, ABoxThatANoticePushesDownIsNotCutByTheEdge) {
    // The right edge is what counts here, since the post is set at seven tenths of the width. The
    // sideways shift has to be reckoned from the lowered place: taken before lowering, it would be
    // too small for the larger box.
    TestScene scene("new");
    EnterRun(scene);
    const Camera& camera = *Camera::main();
    const Vec2 screen(Screen::size());
    const Ref<SceneObject> post = SceneObject::Create("Post");
    Vec3 place(0);  // just so far from the edge that the box still stands beside it
    for (int i = 0; i < 100; ++i) {
        // Each round moves the point by 0.005 units for each pixel still missing, so 200 pixels
        // become one unit. It takes many rounds because a pixel is worth more ground the farther
        // away it lies.
        const Vec2 away = screen * Vec2(0.7f, 0.9f) - Vec2(camera.WorldToScreenPoint(place));
        place += Vec3(away.x, 0, away.y) * 0.005f;
    }
    post->transform.SetPosition(place);
    const Ref<ObjectIndicatorCanvas> sign = ObjectIndicatorCanvas::Place(LoadNow("BossSign"), post);
    scene.Run(1);
    // While the notice is shown, the box must keep 320 canvas units from the top instead of 155,
    // which drives it down and towards the camera.
    BattleToastCanvas::instance().ShowToast("Fresh legs.", 5);
    scene.Run(0.5f);
    const Rect& box = *sign->contentGroupRectTransform;
    // A rect's width is in its own units, so the scale has to be multiplied in before it can be
    // added to a world position.
    const Vec3 toEdge = kRight * (box.width() * box.transform().scale().x * 0.5f);
    EXPECT_LE(camera.WorldToScreenPoint(box.transform().position() + toEdge).x, screen.x);
}

// Once he has drunk he walks on to the post, and may tie his line from there.
TEST(ObjectIndicator, TheButtonOfTheWellStaysInThePictureUpToThePost) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("ReturnScrollPointIndicator/Box/Save"); }, 5));
    Transform& hero = BattleInstanceManager::instance().playerActor->transform();
    const Vec3 post = StageManager::instance().currentGatePillarSpawnPosition;
    // The hero is set forward by 0.08 units a frame instead of walking, so no frame of the way
    // goes unmeasured. The loop ends 1.5 units before the post.
    while (hero.position().z < post.z - 1.5f) {
        hero.SetPosition(hero.position() + kForward * 0.08f);
        // The box is placed in the late update, so one frame must pass before its new place can be
        // read.
        scene.Frames(1);
        const Rect& box = *ReturnScrollPointIndicatorCanvas::instance().contentGroupRectTransform;
        const Vec3 toEdge = box.transform().up() * (box.height() * box.transform().scale().y * 0.5f);
        ASSERT_GE(Camera::main()->WorldToScreenPoint(box.transform().position() - toEdge).y, 0) << hero.position().z;
    }
    scene.Run(1);
    // Being in the picture is not enough: the button must still take a press at the end of the
    // way.
    scene.Click("ReturnScrollPointIndicator/Box/Save");
    scene.Run(0.3f);
    EXPECT_TRUE(scene.IsShown("ReturnScrollConfirmCanvas"));
}

// He reads it while he walks up to the post.
TEST(ObjectIndicator, TheCardOfABossNeverLiesOnTheHero) {
    TestScene scene("veteran");
    EnterRun(scene);
    scene.Run(2);
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.EnableAI(false);
    // With nobody acting by himself, the hero stays where the loop below puts him.
    for (const Ref<MonsterActor>& foe : BattleInstanceManager::instance().GetLiveMonsterList()) foe->EnableAI(false);
    const Ref<SceneObject> post = SceneObject::Create("Post");
    post->transform.SetPosition(StageManager::instance().currentGatePillarSpawnPosition);
    const Ref<ObjectIndicatorCanvas> sign = ObjectIndicatorCanvas::Place(LoadNow("BossSign"), post);
    scene.Run(6);  // his health is full, and its bar has faded
    const Rect& box = *sign->contentGroupRectTransform;
    const auto pixel = [&](const Vec2& corner) {
        // Going through the transform brings in the scale and tilt of the box, which a sum of
        // position and half size would have to repeat.
        return Vec2(Camera::main()->WorldToScreenPoint(box.transform().TransformPoint(Vec3(corner, 0))));
    };
    for (const float z : {-3.f, -1.5f, 0.f})
        for (const float x : {-2.f, -1.f, 1.5f, 2.5f}) {
            hero.transform().SetPosition(post->transform.position() + Vec3(x, 0, z));
            // Time enough for the box to arrive: its tween takes 1.2 seconds, and the plain glide
            // has closed nearly the whole gap by then.
            scene.Run(1.5f);
            const Vec2 low = pixel(box.area().min), high = pixel(box.area().max);
            const FigureOnScreen figure(hero);
            const bool isBeside = figure.feet.x < low.x || figure.feet.x > high.x;
            // Pixels count upwards, so a head at 580 is clear of a box whose lower edge is at 600.
            // One clear direction is enough: to the side, below or above.
            EXPECT_TRUE(isBeside || figure.head.y < low.y || figure.feet.y > high.y) << x << ' ' << z;
        }
}

// What it says may be beside the lower edge, where one changes heroes.
TEST(ObjectIndicator, WhatIsOnlyReadIsNotCutByTheLowerEdge) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    ASSERT_TRUE(scene.RunUntil([] { return ReturnScrollPoint::Exists(); }, 3));
    // The size is shared by all scenes, so it is kept here and put back at the end. The checks in
    // the loop only expect, and so a failed one does not skip that.
    const glm::ivec2 usual = Screen::size();
    for (const glm::ivec2& screen : {glm::ivec2(540, 960), {540, 1200}, {720, 960}}) {
        Screen::SetSizeWithoutWindow(screen);
        const Ref<ObjectIndicatorCanvas> sign = ObjectIndicatorCanvas::Place(LoadNow("ReturnScrollPointTextIndicator"),
                                                                             ReturnScrollPoint::instance().object());
        scene.Run(1.5f);
        const Rect& box = *sign->contentGroupRectTransform;
        const Vec3 toEdge = box.transform().up() * (box.height() * box.transform().scale().y * 0.5f);
        constexpr float kButton = 0.08f;
        // The limit grows with the picture: 76.8 pixels at a height of 960, 96 at 1200.
        EXPECT_GT(Camera::main()->WorldToScreenPoint(box.transform().position() - toEdge).y, screen.y * kButton)
            << screen.x << 'x' << screen.y;
        // Switched off, the sign goes back to its pool before the next size asks for one.
        sign->object().SetActive(false);
    }
    Screen::SetSizeWithoutWindow(usual);
}

// The post may have to be tapped while the hero walks past it.
TEST(ObjectIndicator, ABoxThatChangesSidesDoesNotSlideOverItsTarget) {
    TestScene scene("new");
    EnterRun(scene);
    scene.Run(3);  // the camera begins closer
    const Ref<SceneObject> post = SceneObject::Create("Post");
    const Ref<ObjectIndicatorCanvas> sign = ObjectIndicatorCanvas::Place(LoadNow("BossSign"), post);
    const Rect& box = *sign->contentGroupRectTransform;
    // Straight ahead of the camera, so that the sign of x alone tells which half of the picture
    // the post is in.
    const Vec3 middle = Flat(Camera::main()->transform().position()) + kForward * 12.f;
    const auto aside = [&] { return box.transform().position().x - post->transform.position().x; };
    const auto standAt = [&](float x) { post->transform.SetPosition(middle + kRight * x); };
    standAt(-0.8f);
    scene.Run(1);
    ASSERT_GT(aside(), 0);
    standAt(0.8f);
    // An update picks the side after it has placed the box, so the box moves one frame later.
    // Three frames cover that, yet are too few for a glide to get across.
    scene.Frames(3);
    const float halfWidth = box.width() * box.transform().scale().x * 0.5f;
    // More than half a width to the left means the whole box has left the post: with a half width
    // of 1, -1.2 passes and -0.9 would still cover it.
    EXPECT_LT(aside(), -halfWidth);
}
