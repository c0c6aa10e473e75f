/*
 * Tests of how the picture moves in a fight: where the follow camera wants to be, how it gets
 * there over frames, and how wide it shows. The first fixture holds a bare camera and a hero
 * object for plain motion, while the fights use a battle scene with real actors. Some tests ask
 * for the wanted place directly, right after moving somebody, and so leave smoothing out; others
 * run frames and read the camera's transform or project places onto the screen. In those, a jump
 * has to be asked for before the frame that shall make it. The last tests cover the field of view
 * and shakes.
 */
#include "game/battle/custom_follow_camera.h"

#include "engine/core/engine_testing.h"
#include "engine/core/registration.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/camera_shake.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/basics/option_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/camera_fov_controller.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/random_camera_shake.h"
#include "game/player_view_testing.h"

namespace {

struct CameraScene : TestEngine {
    // The order of these members matters: follow is made from camera, so camera has to be
    // declared, and thus initialised, first.
    Ref<SceneObject> camera = SceneObject::Create("Camera"), hero = SceneObject::Create("Hero");
    CustomFollowCamera& follow = *camera->Add<CustomFollowCamera>();

    CameraScene() {
        TypeOf<CustomFollowCamera>().LateOrder(kPictureOrder);  // as the game registers it
        follow.targetTransform = hero;
        follow.SetDistanceToTarget(10);
        // One frame lets the camera take its place behind the hero, at z -10 for a hero at the
        // origin. Tests that move him afterwards start from there.
        Frames(1);
    }
    // The camera is never turned in this fixture, so it looks along z: x tells how far aside it
    // stands, and z is the target's z less the distance.
    float x() const { return camera->transform.position().x; }
    float z() const { return camera->transform.position().z; }
};

/// As in a fight.
CustomFollowCamera& AddEyesOn(const PlayerActor& hero) {
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    // The tilt looks down on the floor, so the height of a point on the screen depends on its z.
    // Tests that judge what is high or low in the picture need it; cameras made without this
    // function look level.
    camera->transform.SetRotation(AngleAxis(46, kRight));
    camera->Add<Camera>();
    camera->Add<CameraFovController>()->horizontalFov = 17.4f;
    CustomFollowCamera& follow = *camera->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    return follow;
}

/// What the camera sees of somebody, frame by frame.
struct Film final : Component {
    // Both values are taken in the same late step, so the place and its projection belong to one
    // drawn frame. Read after the frame, the transform may differ from what was drawn.
    struct Picture {
        Vec3 place;
        Vec2 onScreen;
    };
    std::vector<Picture> pictures;
    void OnLateUpdate() override {
        const Vec3 place = transform().position();
        pictures.push_back({place, Vec2(Camera::main()->WorldToScreenPoint(place))});
    }
};

}  // namespace

TEST(CustomFollowCamera, StaysInsideTheFloorSideways) {
    CameraScene scene;
    // The arguments are up, down, left and right, so x runs from -10 to 10. With 3.93 kept to each
    // side, the camera may go as far as 10 - 3.93 = 6.07: a hero at 9 leaves it at 6.07, one at 2
    // is followed exactly.
    scene.follow.OnLoadPlaneObject(20, -20, -10, 10);
    for (const auto& [hero, camera] : {std::pair(9.f, 6.07f), {-9.f, -6.07f}, {2.f, 2.f}}) {
        scene.hero->transform.SetPosition({hero, 0, 0});
        // The wish to jump holds for one late step, so it is set anew for each place. Without it a
        // single frame would show a point on the way.
        scene.follow.immediatelyUpdate = true;
        scene.Frames(1);
        EXPECT_NEAR(scene.x(), camera, 0.001f);
    }
    scene.follow.checkPlaneLeftRightQuad = false;
    scene.hero->transform.SetPosition({9, 0, 0});
    // No jump is asked for here, so the camera needs time to glide from 2 to 9, which is past the
    // limit of 6.07.
    scene.Run(3);
    EXPECT_NEAR(scene.x(), 9, 0.01f);
}

TEST(CustomFollowCamera, FollowsSmoothlyButJumpsToSomebodyElse) {
    CameraScene scene;
    scene.hero->transform.SetPosition({0, 0, 8});
    scene.Frames(1);
    // The goal is now 8 - 10 = -2. After one frame the camera must have gone less than one of
    // these eight metres.
    EXPECT_LT(scene.z(), -9) << "no jerk";
    scene.Run(2);
    EXPECT_NEAR(scene.z(), -2, 0.05f);
    const Ref<SceneObject> other = SceneObject::Create("Other");
    other->transform.SetPosition({0, 0, 50});
    scene.follow.targetTransform = other;
    scene.Frames(1);
    // Another target counts as a jump without immediatelyUpdate: 50 - 10 = 40 is reached in one
    // frame, and exactly, hence no tolerance.
    EXPECT_EQ(scene.z(), 40);
}

TEST(CustomFollowCamera, HoldsHeroAndBoss) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 5});
    scene.Frames(1);
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    // At distance 0 the wanted place of the camera is the middle of the picture itself, so it can
    // be compared with places on the floor. Other tests below use the same trick.
    follow.SetDistanceToTarget(0);
    for (const Vec3& place : {Vec3(4.5f, 0, 0), Vec3(-4.5f, 0, 0), Vec3(0, 0, -9), Vec3(0, 0, 11)}) {
        boss.transform().SetPosition(place);
        const Vec3 middle = follow.cameraRelativePosition();
        // Together with the next check this leaves a narrow band: for a boss at x 4.5 the middle
        // has to lie between 2.5 and 3.2, nearer to him than to the hero at the origin.
        EXPECT_LT(std::fabs(middle.x - place.x), 2);
        EXPECT_LT(std::fabs(middle.x), 3.2f) << "the hero";
        EXPECT_LT(std::fabs(middle.z - place.z), 10);
    }
}

// Wings and horns were cut off: there was as much room for each boss.
TEST(CustomFollowCamera, HoldsABossAsWideAsHeIs) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {3.4f, 0, 1});
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 3});
    CustomFollowCamera& follow = AddEyesOn(hero);
    follow.SetDistanceToTarget(31.5f);
    hero.EnableAI(false);
    boss.EnableAI(false);
    // More than twice his size, so that room for a boss of usual width would cut him off at the
    // side.
    boss.transform().SetLocalScale(Vec3(2.3f));
    scene.Run(3);
    // The frame spans the width of the screen exactly but reaches far above and below it, so what
    // is lost at the sides alone lowers the share.
    EXPECT_GT(ShareOfBoundsWithin({{0, -9}, {1, 9}}, boss.object()), 0.98f);
}

// Whoever had won at a side wall saw half of the post, or none of it.
TEST(CustomFollowCamera, TurnsToThePostAfterAFight) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    CustomFollowCamera& follow = AddEyesOn(hero);
    follow.OnLoadPlaneObject(12, -12, -6, 6);
    follow.SetDistanceToTarget(31.5f);
    follow.aimOffset = {0, 0, 5.5f};
    follow.mostLookBack = 8;
    const Ref<SceneObject> post = SceneObject::Create("Post");
    // No foe is in this scene, so the post is what the camera may lean to. It is given as a
    // collider, whose object the loop below moves about.
    BattleInstanceManager::instance().post = post->Add<SphereCollider>();
    // The post lies ahead and aside, then close to the hero's height but far aside, then eight
    // metres behind him. The last one needs the look back, as aimOffset alone leads the picture
    // away from it.
    for (const auto& [heroAt, postAt] :
         {std::pair(Vec3(5.8f, 0, 2), Vec3(0, 0, 9)), {{-5.8f, 0, 2}, {0.5f, 0, 4}}, {{0, 0, 8}, {0, 0, 0}}}) {
        hero.transform().SetPosition(heroAt);
        post->transform.SetPosition(postAt);
        follow.immediatelyUpdate = true;
        scene.Frames(2);
        for (const Vec3& place : {heroAt, postAt}) {
            // Divided by the screen's size, places run from 0 to 1, with y going up. The top fifth
            // is kept free, which is more than at the other edges.
            const Vec2 seen = Vec2(Camera::main()->WorldToScreenPoint(place)) / Vec2(Screen::size());
            EXPECT_TRUE(seen.x > 0.1f && seen.x < 0.9f && seen.y > 0.1f && seen.y < 0.8f)
                << seen.x << ", " << seen.y << " for " << place.x << " from " << follow.transform().position().x;
        }
    }
}

// He was let go with his last HP, and lay half outside.
TEST(CustomFollowCamera, HoldsABossUntilHisBodyIsGone) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {-3, 0, 4});
    MonsterActor& boss = scene.AddMonster("OldBollard", {3, 0, -1});
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    hero.EnableAI(false);
    boss.EnableAI(false);
    scene.Run(1);
    // The distance stays at its default here. It is part of both places that are compared below,
    // so it cancels out.
    const Vec3 seen = follow.cameraRelativePosition();
    boss.actorStatus->AddHP(-boss.actorStatus->GetHP());
    scene.Run(1);
    // His HP are gone for a second now, yet the picture must hardly have moved. Five seconds later
    // it must have let go of him, or it would lean to an empty place for good.
    EXPECT_LT(Length(follow.cameraRelativePosition() - seen), 0.5f);
    scene.Run(5);
    EXPECT_GT(Length(follow.cameraRelativePosition() - seen), 1) << "nobody is there";
}

// A foe at the edge was struck for seconds while half of the picture was empty.
TEST(CustomFollowCamera, LeansTowardsWhomTheHeroStrikes) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& foe = scene.AddMonster("Lidcrab", {0, 0, 4});
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    follow.SetDistanceToTarget(0);
    follow.aimOffset = {0, 0, 5.5f};
    follow.mostLookBack = 8;
    // The foe stands still, but the hero keeps his AI: he has to strike by himself for the camera
    // to have somebody to lean to.
    foe.EnableAI(false);
    for (const Vec3& place : {Vec3(-4.6f, 0, 1), Vec3(4.6f, 0, 0), Vec3(0, 0, -5)}) {
        foe.transform().SetPosition(place);
        // Full health before each second of blows keeps the foe alive, as his fall would end what
        // is tested.
        foe.actorStatus->SetHpRatio(1);
        scene.Run(1);
        const Vec3 middle = follow.cameraRelativePosition();
        EXPECT_LT(std::fabs(middle.x - place.x), 2.6f);
        EXPECT_LT(std::fabs(middle.x), 3) << "the hero";
        // With the hero at the origin, aimOffset alone would put the middle at z 5.5, which is
        // 10.5 ahead of a foe at -5. To pass, it has to come back behind z 0.
        EXPECT_LT(middle.z - place.z, 5) << "under the thumb";
    }
}

// Those who strike furthest shot for seconds at somebody whom the edge cut: there was no room for both.
TEST(CustomFollowCamera, SeesWhomTheHeroStrikesFromAfar) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor1005");
    MonsterActor& foe = scene.AddMonster("Lidcrab", {7.5f, 0, 1});
    CustomFollowCamera& follow = AddEyesOn(hero);
    const Camera& eye = follow.Need<Camera>();
    follow.SetDistanceToTarget(31.5f);
    foe.EnableAI(false);
    // Gives a share of the screen's width: 0 is the left edge, 1 the right one.
    const auto seen = [&](const MonsterActor& one) {
        return Vec2(eye.WorldToScreenPoint(one.transform().position())).x / float(Screen::size().x);
    };
    // Three seconds in steps of a tenth. The foe is healed before each step, since one healing for
    // the whole time might not outlast the blows.
    for (int i = 0; i < 30; ++i) {
        foe.actorStatus->SetHpRatio(1);
        scene.Run(0.1f);
    }
    EXPECT_LT(seen(foe), 0.9f);
    // When he falls, the next one waits at the other side.
    MonsterActor& next = scene.AddMonster("Lidcrab", {-6.5f, 0, 1});
    next.EnableAI(false);
    // The next foe is there before this one falls, so the hero can turn to him at once, and the
    // camera has one second to cross from the right side to the left.
    foe.actorStatus->AddHP(-foe.actorStatus->GetHP());
    for (int i = 0; i < 10; ++i) {
        next.actorStatus->SetHpRatio(1);
        scene.Run(0.1f);
    }
    EXPECT_GT(seen(next), 0.1f) << "a second later";
}

// A boss fell beyond the edge of the picture when the hero had shot him from the side of the floor.
TEST(CustomFollowCamera, ShowsAGreatMomentAsAWhole) {
    CameraScene scene;
    // asidePlace keeps its default, the origin: the moment happens there, and the picture goes
    // most of the way from the hero towards it.
    scene.follow.asideShare = 0.85f;
    scene.follow.closer = 0.3f;
    for (const float hero : {-6.f, -4.f, 3.f, 6.f}) {
        scene.hero->transform.SetPosition({hero, 0, 0});
        const Vec3 middle = scene.follow.cameraRelativePosition();
        // Hero and moment both lie at z 0, so the camera's z is its distance alone. This is the
        // part of the usual distance that is left, 0.7 if it comes closer by the full 0.3, and the
        // room at the sides shrinks with it.
        const float seen = -middle.z / scene.follow.distanceToTarget();
        // Both checks together limit how close it may come. For a hero at 6 the two rooms have to
        // add up to 6: (2.2 + 4) * seen > 6 needs seen above 0.96, so nearly nothing of closer may
        // be left.
        EXPECT_LT(std::fabs(middle.x), 2.2f * seen) << hero;
        EXPECT_LT(std::fabs(middle.x - hero), 4 * seen) << "the hero at " << hero;
    }
    scene.hero->transform.SetPosition({3, 0, -20});
    // A share of 0.85 alone would leave the middle at 3 * 0.15 = 0.45. So far below the moment,
    // the picture has to stay nearer to the hero's side.
    EXPECT_GT(scene.follow.cameraRelativePosition().x, 1.5f) << "the hero is under the button of the ultimate";
}

// Near the far edge there was nothing but sea above the hero, and foes below him were cut off.
TEST(CustomFollowCamera, ShowsFoesRatherThanWhatLiesBeyondTheFloor) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& foe = scene.AddMonster("Lidcrab", {0, 0, 0});
    scene.Frames(1);
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    follow.SetDistanceToTarget(0);
    follow.aimOffset = {0, 0, 5.5f};
    follow.mostLookBack = 8;
    follow.OnLoadPlaneObject(12, -12, -6, 6);
    // In the first pair the hero's place and aimOffset add up to z 15.5, beyond the floor's end at
    // 12, while the foe waits at 3. The others put the two across the floor, at opposite sides, or
    // at the near end.
    for (const auto& [heroPlace, foePlace] : {std::pair(Vec3(0, 0, 10), Vec3(0, 0, 3)),
                                              {{5.5f, 0, 0}, {0.7f, 0, -2}},
                                              {{0, 0, -8}, {-4.5f, 0, 3}},
                                              {{-5, 0, -3}, {-5, 0, -10}}}) {
        hero.transform().SetPosition(heroPlace);
        foe.transform().SetPosition(foePlace);
        const Vec3 middle = follow.cameraRelativePosition();
        for (const Vec3& place : {heroPlace, foePlace}) {
            EXPECT_LT(std::fabs(place.x - middle.x), 3.6f);
            // Screen space below the middle is counted in metres of z. In the last pair the foe at
            // -10 forces the middle below -2.9, although the hero at -3 with aimOffset would ask
            // for 2.5.
            EXPECT_GT(place.z - middle.z, -7.1f) << "under the thumb";
        }
        EXPECT_LT(middle.z, 8) << "there is only sea";
    }
}

TEST(CustomFollowCamera, ShowsMoreWhileFoesStandFarApart) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    const Ref<SceneObject> camera = SceneObject::Create("Camera");
    const CameraFovController& fov = *camera->Add<CameraFovController>();
    CustomFollowCamera& follow = *camera->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    MonsterActor& left = scene.AddMonster("Lidcrab", {-3, 0, 0});
    MonsterActor& right = scene.AddMonster("Lidcrab", {3, 0, 0});
    const auto widened = [&] {
        // The width changes smoothly as well, so each measurement jumps. One frame also leaves the
        // foes, whose AI is on, little time to walk away from their places.
        follow.immediatelyUpdate = true;
        scene.Frames(1);
        return fov.wider;
    };
    EXPECT_EQ(widened(), 1);
    left.transform().SetPosition({-3.8f, 0, 0});
    right.transform().SetPosition({3.8f, 0, 0});
    EXPECT_GT(widened(), 1.05f);
    // At 30 he can't be shown beside the others at any useful size, so the width has to stop
    // growing rather than follow him.
    right.transform().SetPosition({30, 0, 0});
    EXPECT_LT(widened(), 1.2f) << "he would be too small";
}

TEST(CustomFollowCamera, WhoFightsAtTheEdgeOfTheFloorIsNotCutOff) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(1);
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.OnLoadPlaneObject(12, -12, -6, 6);
    follow.targetTransform = hero.object();
    for (const float x : {-5.5f, 5.5f}) {
        hero.transform().SetPosition({x, 0, 0});
        // The plain limit would hold the middle at 6 - 3.93 = 2.07, 3.43 from a hero at 5.5. In a
        // fight it has to go further, to 3.5 at least.
        EXPECT_LT(std::fabs(follow.cameraRelativePosition().x - x), 2);
    }
}

// It had become wider for both of them, and at the edge half of it was water.
TEST(CustomFollowCamera, AWidePictureShowsMoreOfTheFloorNotOfTheWater) {
    // kHalfWidth is the floor seen to each side of the middle, in metres, while wider is 1.
    constexpr float kEdge = 6, kHalfWidth = 4.7f;
    for (const float side : {-1.f, 1.f}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {5 * side, 0, 0});
        MonsterActor& boss = scene.AddMonster("OldBollard", {-5 * side, 0, 6});
        hero.EnableAI(false);
        boss.EnableAI(false);
        CustomFollowCamera& follow = AddEyesOn(hero);
        scene.Frames(2);
        follow.OnLoadPlaneObject(12, -12, -kEdge, kEdge);
        const auto measureWater = [&] {
            const float half = kHalfWidth * follow.Need<CameraFovController>().wider;
            // The part of the picture's width that lies past the edge. With the camera at x 2.5
            // and wider at 1.1, half is 5.17, so 1.67 of 10.34 metres are water, or 0.16. Short of
            // the edge it is 0, not negative.
            return std::max(std::fabs(follow.transform().position().x) + half - kEdge, 0.f) / (2 * half);
        };
        scene.Run(1);
        // The boss comes over to the hero's side, so the two no longer need a wide picture. It has
        // to be wide still two seconds later, as checked below, and this is when water could fill
        // it.
        boss.transform().SetPosition({3.5f * side, 0, 4});
        scene.Run(2);
        EXPECT_GT(follow.Need<CameraFovController>().wider, 1.1f);
        EXPECT_LT(measureWater(), 0.2f);
    }
}

// He ran along the edge, the boss came after him, and half of him was outside for seconds; later only his staff was.
TEST(CustomFollowCamera, NeverLosesWhoRunsFromABoss) {
    constexpr float kStaff = 2.1f;  // metres aside when he swings it
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& boss = scene.AddMonster("OldBollard", {-3, 0, 4});
    CustomFollowCamera& follow = AddEyesOn(hero);
    const Camera& eye = follow.Need<Camera>();
    scene.Frames(2);
    for (int i = 0; i < 90; ++i) {
        // A fifth of a metre in each frame until x 6 at the 30th; for the other 60 he stands
        // there, so the time after the run is tested too.
        hero.transform().SetPosition({std::min(0.2f * float(i), 6.f), 0, 0});
        // The boss keeps his AI and would walk after the hero, so he is put back before each
        // frame.
        boss.transform().SetPosition({-3, 0, 4});
        scene.Frames(1);
        const auto seen = [&](float aside) {
            const Vec3 place = hero.transform().position() + kRight * aside;
            return Vec2(eye.WorldToScreenPoint(place)).x / float(Screen::size().x);
        };
        // An assertion ends the test at the first frame that fails, so one slip isn't reported
        // again for each frame that follows.
        ASSERT_GT(seen(-kStaff), 0) << i;
        ASSERT_LT(seen(kStaff), 1) << i;
    }
}

// The picture ran along with the hero at first, and the edge cut the boss whom he left.
TEST(CustomFollowCamera, HoldsABossWhomOneRunsFrom) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {-1, 0, 0});
    MonsterActor& boss = scene.AddMonster("OldBollard", {-2, 0, 3});
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.targetTransform = hero.object();
    follow.SetDistanceToTarget(0);
    hero.EnableAI(false);
    boss.EnableAI(false);
    scene.Run(1);
    for (float x = -1; x < 2.2f; x += 0.1f) {
        hero.transform().SetPosition({x, 0, 0});
        scene.Frames(1);
        // This reads the smoothed transform, not the wanted place, since the lag between them is
        // what could lose the boss. He is at x -2, so the camera has to stay below 0 even with the
        // hero beyond 2.
        ASSERT_LT(follow.transform().position().x - boss.transform().position().x, 2) << "the hero at " << x;
    }
}

// Words lay on his head just when he began something new, and moved about to leave it free.
TEST(CustomFollowCamera, NothingThatIsWrittenAboveLiesOnABossOrOnTheHero) {
    // kHat is the share of a figure's bounds that may reach above the lower edge of the plate: the
    // tip of a hat may, a head may not.
    constexpr float kAhead = 12, kAside = 5, kHat = 0.08f;
    Screen::SetSizeWithoutWindow({540, 960});
    // Ends, sides, middle and corners of the floor. Each pair of them is tried both ways round, as
    // it matters who of the two stands higher in the picture.
    const Vec3 places[] = {{0, 0, kAhead},   {0, 0, -kAhead},     {-kAside, 0, 0},      {kAside, 0, 0},
                           {0, 0, 0},        {kAside, 0, 4},      {-kAside, 0, kAhead}, {kAside, 0, kAhead},
                           {-kAside, 0, -6}, {kAside, 0, -kAhead}};
    for (const char* name : {"OldBollard", "GreatScoop", "StarMoth", "BottleCrown"}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201");
        MonsterActor& boss = scene.AddMonster(name, {0, 0, 6});
        CustomFollowCamera& follow = AddEyesOn(hero);
        follow.SetDistanceToTarget(31.5f);
        follow.aimOffset = {0, 0, 5.5f};
        follow.mostLookBack = 8;
        follow.OnLoadPlaneObject(14, -14, -6, 6);
        hero.EnableAI(false);
        boss.EnableAI(false);
        scene.Run(4);  // his entrance
        BattleToastCanvas& note = BattleToastCanvas::instance();
        for (const Vec3& heroPlace : places)
            for (const Vec3& bossPlace : places) {
                // Pairs more than 12 metres apart are left out: the two far ends are 24 apart,
                // while an end and the middle are exactly 12 and stay in.
                if (heroPlace == bossPlace || Length(heroPlace - bossPlace) > kAhead) continue;
                hero.transform().SetPosition(heroPlace);
                boss.transform().SetPosition(bossPlace);
                note.ShowToast("Now it rains. Stand between the red strips.", 9);
                follow.immediatelyUpdate = true;
                // The camera jumps in the first frame; the rest gives the note and the figures
                // time to settle into the new picture before they are measured.
                scene.Run(0.3f);
                const Rect& plate = *Rect::Around(*note.messageText->object().parent());
                // The plate is measured as it is laid out now, not by a fixed number, so a longer
                // text or another layout moves the line that the figures have to stay under.
                const float low = plate.transform().TransformPoint({0, plate.area().min.y, 0}).y / 960;
                constexpr float kButton = 0.13f;  // of the ultimate, up to there
                EXPECT_GT(FigureOnScreen(hero).feet.y / 960, kButton) << heroPlace.x << ' ' << heroPlace.z;
                for (const Actor* actor : std::initializer_list<const Actor*>{&hero, &boss})
                    EXPECT_LT(ShareOfBoundsWithin({{0, low}, {1, 9}}, actor->object()), kHat)
                        << actor->actorId << " with the hero at " << heroPlace.x << ' ' << heroPlace.z << ", " << name
                        << " at " << bossPlace.x << ' ' << bossPlace.z;
            }
    }
}

// Beside him at the far end of the floor one fought at the upper edge, above an empty half.
TEST(CustomFollowCamera, NobodyFightsABossRightUnderHisGauge) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {2, 0, 11});
    scene.AddMonster("OldBollard", {-2, 0, 10});
    scene.Frames(1);
    CustomFollowCamera& follow = *SceneObject::Create("Camera")->Add<CustomFollowCamera>();
    follow.OnLoadPlaneObject(12, -12, -6, 6);
    follow.targetTransform = hero.object();
    follow.SetDistanceToTarget(0);
    // How far the hero is above the middle, in metres of z. At z 11 he needs the middle above 8,
    // close to the floor's end at 12.
    const auto below = [&] { return hero.transform().position().z - follow.cameraRelativePosition().z; };
    EXPECT_LT(below(), 3);
    // Going 0.85 of the way from z 11 to z 6 would put the middle at 6.75 and leave the hero 4.25
    // above it, so the aside lead has to yield to him.
    follow.asidePlace = {-2, 0, 6};
    follow.asideShare = 0.85f;
    follow.closer = 0.3f;
    EXPECT_LT(below(), 3) << "when the boss is roused";
}

// It came so close that there was room for the hero alone, and the edge cut the boss who fell.
TEST(CustomFollowCamera, ComesNoCloserThanBothHaveRoom) {
    CameraScene scene;
    scene.follow.asideShare = 0.85f;
    scene.follow.closer = 0.3f;
    scene.hero->transform.SetPosition({3.5f, 0, 0});
    // closer asks for 0.7 of the distance. With the hero 3.5 metres from the moment the camera has
    // to stop before that.
    EXPECT_GT(-scene.follow.cameraRelativePosition().z / scene.follow.distanceToTarget(), 0.8f);
}

TEST(CustomFollowCamera, KeepsUpInASlowWorld) {
    const auto zAfterAStep = [](float timeScale) {
        CameraScene scene;
        Time::SetScale(timeScale);
        scene.Run(1);
        scene.hero->transform.SetPosition({0, 0, 8});
        // Measured halfway: after a long time the camera would be at -2 at any speed, and a lag in
        // the slow world wouldn't show.
        scene.Run(0.4f);
        return scene.z();
    };
    EXPECT_NEAR(zAfterAStep(0.35f), zAfterAStep(1), 0.1f);
}

// The last blow slows the world at once, and the picture leapt by metres.
TEST(CustomFollowCamera, DoesNotLeapWhenTheWorldSlowsDown) {
    CameraScene scene;
    scene.Run(1);
    scene.hero->transform.SetPosition({0, 0, 8});
    // The world slows in the same moment as the hero is moved, before the camera has seen either.
    // Of the eight metres to go, less than one may be done two frames later.
    Time::SetPace(0.05f);
    scene.Frames(2);
    EXPECT_LT(scene.z(), -9);
}

// Physics has steps of its own: without care the hero jerks at all but one frame rate.
TEST(CustomFollowCamera, SeesASteadyWalkAtAnyFrameRate) {
    CameraScene scene;
    scene.camera->Add<Camera>();
    // The film has to run after the camera in the late step. Before it, the hero's new place would
    // be projected with the camera's old one.
    TypeOf<Film>().LateOrder(kPictureOrder + 10);
    std::vector<Film::Picture>& drawn = scene.hero->Add<Film>()->pictures;
    Body& body = *scene.hero->Add<Body>();
    // Without gravity the velocity set below is the whole motion, its length being 5 for {4, 0,
    // 3}.
    body.SetUseGravity(false);
    for (const int rate : {30, 50, 60, 75, 144}) {
        const auto walk = [&](float seconds) {
            for (int i = 0; i < int(seconds * float(rate)); ++i) {
                body.SetVelocity({4, 0, 3});
                scene.Frames(1, 1.f / float(rate));
            }
        };
        // Three seconds bring the camera to a steady lag behind the walker. These pictures are
        // thrown away, as the catching up would count as drift.
        walk(3);
        drawn.clear();
        walk(1);
        float shortest = 1e9f, longest = 0, drift = 0;
        for (std::size_t i = 1; i < drawn.size(); ++i) {
            // The way between two pictures times the frame rate is a speed, so one pair of bounds
            // around 5 serves for all rates. Shortest and longest are kept, as a mean would hide
            // single jerks.
            const float way = Length(drawn[i].place - drawn[i - 1].place) * float(rate);
            shortest = std::min(shortest, way);
            longest = std::max(longest, way);
            drift = std::max(drift, glm::distance(drawn[i].onScreen, drawn[i - 1].onScreen));
        }
        EXPECT_GT(shortest, 4.9f) << "metres a second at " << rate << " frames";
        EXPECT_LT(longest, 5.1f) << rate;
        EXPECT_LT(drift, 0.1f) << "pixels in a frame at " << rate;
        // What is drawn may differ from the body's own place, but by no more than it goes along x
        // in one physics step, at 4 metres a second.
        EXPECT_NEAR(scene.hero->transform.position().x, drawn.back().place.x, 4 * Time::kStep);
    }
}

TEST(CustomFollowCamera, ShowsMoreFramesOnSlowSettingsWhileItCatchesUp) {
    CameraScene scene;
    OptionManager& options = OptionManager::instance();
    for (const auto& [option, moving] : {std::pair(2, 50), {5, 55}}) {
        options.SetFrame(option);
        // He goes on from where the last round left him. Set to a fixed z, he wouldn't move in the
        // second round, and the camera would have nothing to catch up with.
        scene.hero->transform.SetPosition({0, 0, scene.hero->transform.position().z + 8});
        scene.Frames(2);
        EXPECT_EQ(Time::targetFrameRate(), moving);
        scene.Run(3);
        EXPECT_EQ(Time::targetFrameRate(), OptionManager::GetTargetFrameRate(option));
    }
}

// A wide window that kept the width would lose the character below its edge.
TEST(CameraFovController, KeepsTheVisibleWidthAndNeverLosesHeight) {
    TestEngine engine;
    Screen::SetSizeWithoutWindow({1920, 1080});
    const Ref<SceneObject> object = SceneObject::Create("Camera");
    const Camera& camera = *object->Add<Camera>();
    object->Add<CameraFovController>();
    engine.Frames(1);
    // Both results fit 8 degrees divided by width over height: 8 / 0.45 = 17.78 for the tall
    // screen. The wide one would get 4.5 that way, but is held at 14.22, which is 8 / 0.5625, as
    // on a screen of 9 to 16.
    EXPECT_NEAR(camera.fieldOfView, 14.22f, 0.01f);
    Screen::SetSizeWithoutWindow({720, 1600});
    engine.Frames(1);
    EXPECT_NEAR(camera.fieldOfView, 17.78f, 0.01f);
}

TEST(CameraShake, MovesThePictureAndComesToRest) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Camera");
    const Camera& camera = *object->Add<Camera>();
    CameraShake::Shake shake;
    shake.amount = {0, 0.5f, 0};
    object->Add<CameraShake>()->Play(shake);
    engine.Frames(3);
    EXPECT_GT(camera.View({100, 100}).position.y, 0.3f);
    // The shake shows in the view alone. Were the transform moved, whatever follows or reads it
    // would take the shake for real motion.
    EXPECT_EQ(object->transform.position(), Vec3(0));
    engine.Run(0.5f);
    EXPECT_EQ(camera.View({100, 100}).position, Vec3(0));
}

TEST(RandomCameraShake, ShakesEachTimeItsEffectIsShown) {
    TestEngine engine;
    const Ref<SceneObject> object = SceneObject::Create("Camera");
    const Camera& camera = *object->Add<Camera>();
    const auto prototype = SceneObject::CreatePrototype("Boom");
    RandomCameraShake& settings = *prototype->Add<RandomCameraShake>();
    settings.startDelay = 0.2f;
    // Equal bounds leave nothing to chance, so the times checked below hold for each run.
    settings.shakeAmountMin = settings.shakeAmountMax = Vec3(1);
    settings.distanceMin = settings.distanceMax = 1;
    settings.speedMin = settings.speedMax = 10;
    const auto shakes = [&] { return camera.View({100, 100}).position != Vec3(0); };
    const std::string dice = Random::global().State();

    const Ref<SceneObject> boom = Instantiate(Ref<SceneObject>(prototype.get()));
    engine.Run(0.1f);
    EXPECT_FALSE(shakes()) << "not yet";
    engine.Run(0.2f);
    EXPECT_TRUE(shakes());
    engine.Run(1);
    // Switching the effect off and on is showing it again, so its delay of 0.2 starts anew. It is
    // gone after 0.1, and 0.2 later, when the shake would have been under way, nothing may move.
    boom->SetActive(false);
    boom->SetActive(true);
    engine.Run(0.1f);
    boom->SetActive(false);
    engine.Run(0.2f);
    EXPECT_FALSE(shakes()) << "gone before its time";
    // The state of the common dice was taken before the effect was made. Were a shake to draw from
    // them, the same fight would go on differently with other pictures.
    EXPECT_EQ(Random::global().State(), dice) << "a picture draws no lots of the fight";
}
