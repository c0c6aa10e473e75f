// What the player's hand and the hero's own brain make of a fight.

#include "engine/content/load.h"
#include "engine/input/input.h"
#include "engine/input/virtual_axes.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/basics/option_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/collider_util.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/local_player_controller.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/screen_joystick.h"
#include "game/battle/shows_through.h"
#include "game/battle/targeting_processor.h"
#include "game/player_view_testing.h"

namespace {

// A battle with one hero, a camera and a joystick, steered by fed touches. Pixels in the tests
// belong to the screen of 720 by 1280 that is set here.
struct ControlScene : BattleScene {
    PlayerActor& hero;

    explicit ControlScene(const std::string& address = "Actor0201") : hero(AddHero(address)) {
        Screen::SetSizeWithoutWindow({720, 1280});
        const Ref<SceneObject> camera = SceneObject::Create("Camera");
        camera->Add<Camera>();
        // 20 up, 20 back and tilted by 45 degrees, it looks at the origin. So whatever has a
        // smaller z than the hero stands between him and the camera.
        camera->transform.SetPose({0, 20, -20}, Euler(45, 0, 0));
        Instantiate(LoadNow("ScreenJoystick"));
        Frames(2);
    }
    // Touches are global state: a finger that a test leaves down would still be down in the next
    // one.
    ~ControlScene() override { Input::ReleaseAll(); }
    void Finger(Touch::ePhase phase, const Vec2& pixel) {
        Input::Feed({0, phase, pixel});
        // Each event gets a frame of its own, so Down and Move are not handled in the same one.
        Frames(1);
    }
    void Tap(const Vec2& pixel) {
        Finger(Touch::ePhase::Down, pixel);
        Finger(Touch::ePhase::Up, pixel);
    }
    bool IsState(eMecanimState state) const { return hero.actionController->mecanimState->IsState(state); }
    MonsterActor& AddTarget(const Vec3& position) {
        MonsterActor& monster = AddMonster("Puddle", position);
        // The monster gets its two frames before its AI is switched off. After that it only serves
        // as something to aim at.
        Frames(2);
        monster.EnableAI(false);
        return monster;
    }
};

}  // namespace

TEST(PlayerControl, TheHeroTurnsInTheFrameOfTheTouchAndMovesInTheNextStep) {
    ControlScene scene;
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {312, 300});  // a little is enough
    EXPECT_GT(scene.hero.transform().forward().x, 0.2f);
    // The frame that turns him must not move him yet. The next one does so at the full 4 units per
    // second, with no running up.
    EXPECT_EQ(scene.hero.transform().position().x, 0);
    scene.Frames(1);
    EXPECT_NEAR(scene.hero.transform().position().x, 4 * Time::kStep, 0.001f) << "at full speed at once";
    scene.Finger(Touch::ePhase::Up, {312, 300});
    // Read after the frame in which the finger was lifted: from there on he must not slide.
    const Vec3 position = scene.hero.transform().position();
    scene.Frames(2);
    EXPECT_EQ(scene.hero.transform().position(), position);
}

TEST(PlayerControl, WhoSlowsTheWorldWalksAsFastAsEver) {
    ControlScene scene;
    scene.hero.affectorProcessor->ApplyAffectorValue("Actor1039Ultimate", {});
    // If the affector did not slow the world, the distance below would prove nothing.
    ASSERT_LT(Time::scale(), 0.5f);
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {300, 400});
    scene.Run(1);
    // 4 units in a second is his normal speed. Slowed with the world, at a scale below 0.5, he
    // would not even get 2 far.
    EXPECT_NEAR(scene.hero.transform().position().z, 4, 0.2f);
}

TEST(PlayerControl, TheHeroStopsToStrikeAndGoesOn) {
    ControlScene scene;
    MonsterActor& monster = scene.AddTarget({0, 0, 5});
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {300, 400});
    scene.Run(0.5f);
    // He walks straight at a living target for half a second, and the Move state alone keeps him
    // from striking.
    EXPECT_EQ(monster.actorStatus->GetHPRatio(), 1) << "nobody strikes while he walks";
    scene.Finger(Touch::ePhase::Up, {300, 400});
    scene.Frames(1);
    EXPECT_TRUE(scene.IsState(eMecanimState::Attack)) << "one frame later";
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {200, 300});
    scene.Frames(1);
    // He is still in the strike that has just begun when the finger pulls left, and he has to
    // follow it at once.
    EXPECT_LT(scene.hero.transform().position().x, 0) << "a strike never holds him";
}

TEST(PlayerControl, TheUltimateHoldsTheHeroOnlyUntilItsBlowIsOut) {
    ControlScene scene("Actor0104");
    scene.hero.actionController->PlayActionByActionName("Ultimate");
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {400, 300});
    // The finger pulls right all the time. He stands after 0.65 seconds and has moved after one,
    // so the hold must end in between, without a new touch.
    scene.Run(0.65f);
    EXPECT_EQ(scene.hero.transform().position().x, 0);
    scene.Run(0.35f);
    EXPECT_GT(scene.hero.transform().position().x, 0);
}

TEST(PlayerControl, ATapStrikesTowardsItButNoFartherThanHeReaches) {
    ControlScene scene;
    // His own AI would strike or aim by itself; without it only the tap can bring about what is
    // checked.
    scene.hero.EnableAI(false);
    // The point on the ground is turned into the pixel that shows it, so the tap means exactly (3,
    // 0, 9).
    const Vec2 far = Vec2(Camera::main()->WorldToScreenPoint({3, 0, 9}));
    scene.Tap(far);
    const TargetingProcessor& targeting = *scene.hero.targetingProcessor;
    ASSERT_TRUE(targeting.IsRegisteredCustomTargetPosition());
    const float range = scene.hero.playerAI->currentAttackRange();
    // The point is about 9.5 away. Only if his range is shorter does the next check show that the
    // aim is cut.
    ASSERT_LT(range, Length(Vec3(3, 0, 9)));
    // The direction of the tap is kept and its length is cut to his range. The small tolerance
    // makes up for the way through the screen and back.
    EXPECT_LT(Length(targeting.GetCustomTargetPosition(0) - Normalize(Vec3(3, 0, 9)) * range), 0.02f);
    scene.Run(0.2f);
    EXPECT_TRUE(scene.IsState(eMecanimState::Attack));
    scene.Run(2);
    EXPECT_FALSE(targeting.IsRegisteredCustomTargetPosition()) << "forgotten with the strike";

    scene.AddTarget({0, 0, 8});
    // The same tap as before, but now with a foe about.
    scene.Tap(far);
    EXPECT_FALSE(targeting.IsRegisteredCustomTargetPosition()) << "in a fight he aims by himself";
}

TEST(PlayerAI, AsksToWalkCloserOnlyWhenNothingElseIsSaid) {
    ControlScene scene;
    MonsterActor& monster = scene.AddTarget({0, 0, 9});
    BattleToastCanvas& toast = BattleToastCanvas::instance();
    const auto shown = [&] { return toast.messageText->text; };
    toast.ShowToast("The sea is coming.", 8);
    // After 6 seconds his patience of 4 is long over, but the other message lasts 8 and has to
    // stay. At 9 it is gone and his own has come up.
    scene.Run(6);
    EXPECT_EQ(shown(), "The sea is coming.");
    scene.Run(3);
    EXPECT_EQ(shown(), GetString("GameUI_TooFar"));
    toast.ShowToast("The sea is coming.", 8);
    // The foe comes into reach while his own message would still be withdrawn. As that goes by the
    // text, it must not take away the one that has replaced it.
    monster.transform().SetPosition({0, 0, 1});
    scene.Run(0.5f);
    EXPECT_TRUE(BattleToastCanvas::IsShown()) << "only his own words are taken back";
}

TEST(PlayerAI, LeavesSleepersAlone) {
    ControlScene scene;
    MonsterActor& monster = scene.AddTarget({0, 0, 5});
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::MonsterSleeping,
                                                                ContinuousAffector::Lasting(-1), &monster);
    // The only foe sleeps, so nobody else is awake to justify a strike. The mark is the one for
    // sleepers.
    scene.Run(1);
    EXPECT_TRUE(scene.hero.playerAI->IsSleepingTarget());
    EXPECT_FALSE(scene.IsState(eMecanimState::Attack));
}

// He stood between sleepers and was shot at from afar.
TEST(PlayerAI, WakesSleepersWhileSomebodyElseFights) {
    ControlScene scene;
    MonsterActor& monster = scene.AddTarget({0, 0, 3});
    // At 60 it lies beyond the 50 within which he looks for targets, so he cannot choose it. It is
    // alive and awake all the same, and that alone makes the sleeper fair game.
    scene.AddTarget({0, 0, 60});
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::MonsterSleeping,
                                                                ContinuousAffector::Lasting(-1), &monster);
    scene.Run(1);
    EXPECT_FALSE(scene.hero.playerAI->IsSleepingTarget());
    EXPECT_LT(monster.actorStatus->GetHPRatio(), 1);
}

TEST(PlayerAI, TellsHowToWakeSleepersOnlyBeginnersAndWhoeverWaits) {
    ControlScene scene;
    // Somebody who has come this far is no beginner, so at first only the mark is there. The help
    // comes when he has waited: not yet after 0.8 seconds, but after 1.8.
    PlayerData::instance().highestPlayChapter = 9;
    MonsterActor& monster = scene.AddTarget({0, 0, 5});
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::MonsterSleeping,
                                                                ContinuousAffector::Lasting(-1), &monster);
    scene.Run(0.8f);
    EXPECT_TRUE(Hand::Find("TargetCircleSleep/Mark"));
    EXPECT_FALSE(Hand::Find("TargetCircleSleep/Help"));
    scene.Run(1);
    EXPECT_TRUE(Hand::Find("TargetCircleSleep/Help"));
}

/// A beginner who doesn't find out what to tap stood there for eight seconds.
TEST(PlayerAI, SleepersWakeUpBesideWhoeverDoesNotStrikeThem) {
    ControlScene scene;
    const auto sleeps = [](const MonsterActor& one) {
        return one.affectorProcessor->IsContinuousAffectorType(eAffectorType::MonsterSleeping);
    };
    // One is close by, the other almost 13 away. Both have to wake, not only the one beside him.
    std::array<MonsterActor*, 2> sleepers{&scene.AddTarget({0, 0, 2}), &scene.AddTarget({9, 0, 9})};
    for (MonsterActor* one : sleepers)
        one->affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::MonsterSleeping,
                                                                 ContinuousAffector::Lasting(-1), one);
    // They sleep after 2 seconds and are awake after 3. The fourth second is for his strike, which
    // has to follow without any touch.
    scene.Run(2);
    EXPECT_TRUE(sleeps(*sleepers[0])) << "he has time to read";
    scene.Run(1);
    for (const MonsterActor* one : sleepers) EXPECT_FALSE(sleeps(*one));
    scene.Run(1);
    EXPECT_LT(sleepers[0]->actorStatus->GetHPRatio(), 1);
}

TEST(PlayerControl, WhoStrikesABossStandsAtTheEdgeOfHisBody) {
    for (const char* id : {"Actor2103", "Actor1108", "Actor1039", "Actor0201"}) {
        SCOPED_TRACE(id);
        ControlScene scene(id);
        PlayerData::instance().highestPlayChapter = 2;
        // The boss starts 1.7 nearer to the camera than the hero, so on the screen he stands in
        // front of him.
        MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, -1.7f});
        scene.Frames(2);
        // With his AI off the boss takes no action of his own that could spoil the distance.
        boss.EnableAI(false);
        scene.Run(3);
        const float away = Length(scene.hero.transform().position() - boss.transform().position());
        EXPECT_GT(away, ColliderUtil::GetRadius(boss.GetCollider()) + 1.4f) << "behind him he would be hidden";
        // Standing at the edge must not cost him his reach: in the next two seconds the boss still
        // has to lose health.
        const float hp = boss.actorStatus->GetHP();
        scene.Run(2);
        EXPECT_LT(boss.actorStatus->GetHP(), hp) << "he still reaches him";
    }
}

// He struck on for seconds there, and only a hole in the boss showed him.
TEST(PlayerControl, WhoStrikesABossFromBehindComesRoundToHisSide) {
    for (const char* id : {"Actor0104", "Actor0201"}) {
        SCOPED_TRACE(id);
        ControlScene scene(id);
        PlayerData::instance().highestPlayChapter = 2;
        MonsterActor& boss = scene.AddMonster("BellDiver", {0, 0, -2.6f});
        scene.Frames(2);
        boss.EnableAI(false);
        const ShowsThrough& sight = scene.hero.Need<ShowsThrough>();
        // He has to be seen behind the boss first. Otherwise the next check would pass at once
        // without anybody having moved.
        ASSERT_TRUE(scene.RunUntil([&] { return sight.IsBehindBoss(); }, 0.3f));
        // RunUntil gives up after 2.5 seconds, so this is also a limit on how long he may stay
        // hidden.
        EXPECT_TRUE(scene.RunUntil([&] { return !sight.IsBehindBoss(); }, 2.5f));
        const float hp = boss.actorStatus->GetHP();
        scene.Run(2);
        EXPECT_LT(boss.actorStatus->GetHP(), hp) << "he still reaches him";
    }
}

TEST(PlayerControl, NobodyStepsBackFromABossIntoItsFire) {
    constexpr float kFire = 0.6f;
    ControlScene scene("Actor2103");
    PlayerData::instance().highestPlayChapter = 2;
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 2});
    scene.Frames(2);
    boss.EnableAI(false);
    const auto fire = std::make_shared<MeHitObject>();
    fire->targetDetectType = eTargetDetectType::Area;
    fire->areaDistanceMax = kFire;
    fire->areaAngle = 360;
    fire->useHitStay = true;
    fire->lifeTime = 10;
    const Ref<SceneObject> place = SceneObject::Create("Fire");
    // The boss stands at z 2 and the hero at the origin, so the straight way back leads to smaller
    // z. There the fire covers -1.8 to -0.6.
    place->transform.SetPosition({0, 0, -1.2f});
    HitObject::InitializeHit(place->transform, *fire, boss, place->transform);
    // Any start value above the distances that occur will do, as only the minimum counts.
    float nearest = 9;
    // Looks ten times a second for 3 seconds. The final place alone would not show that he had
    // stepped through the fire on his way, and the fire lasts 10 seconds, so it cannot go out
    // meanwhile.
    for (int i = 0; i < 30; ++i) {
        scene.Run(0.1f);
        nearest = std::min(nearest, Length(Flat(scene.hero.transform().position() - place->transform.position())));
    }
    EXPECT_GT(nearest, kFire);
}

// Half of the floor burnt, and he stood in the boss for as long as it did, on the other half.
TEST(PlayerControl, FireElsewhereKeepsNobodyInsideABoss) {
    ControlScene scene("Actor2103");
    PlayerData::instance().highestPlayChapter = 2;
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 1.7f});
    scene.Frames(2);
    boss.EnableAI(false);
    const auto fire = std::make_shared<MeHitObject>();
    fire->targetDetectType = eTargetDetectType::Area;
    fire->areaDistanceMax = 12;
    // A sector of a third of a circle, large but not all around, so some ground beside the boss
    // stays free. It burns for longer than the test runs, so waiting for its end is no way out.
    fire->areaAngle = 120;
    fire->useHitStay = true;
    fire->lifeTime = 10;
    const Ref<SceneObject> place = SceneObject::Create("Fire");
    place->transform.SetPosition({0, 0, 3});
    HitObject::InitializeHit(place->transform, *fire, boss, place->transform);
    scene.Run(1.5f);
    EXPECT_LT(ShareOn(scene.hero.object(), boss.object()), 0.1f);
}

TEST(PlayerControl, NobodyStaysInsideABossWhileHeStrikesSomebodyElse) {
    ControlScene scene;
    PlayerData::instance().highestPlayChapter = 2;
    scene.AddTarget({0, 0, 0.9f});
    // He takes the near foe as his target before the boss appears on his other side.
    scene.Run(0.5f);
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, -1});
    scene.Frames(2);
    boss.EnableAI(false);
    // Measured on the ground from middle to middle: he has to be clear of the boss's radius by
    // more than 0.9.
    const auto isBeside = [&] {
        const float away = Length(Flat(scene.hero.transform().position() - boss.transform().position()));
        return away > ColliderUtil::GetRadius(boss.GetCollider()) + 0.9f;
    };
    EXPECT_TRUE(scene.RunUntil(isBeside, 1.3f));
    // He has made room without turning to the boss, so this must not depend on whom he aims at.
    EXPECT_NE(scene.hero.playerAI->targetCollider.Get(), boss.GetCollider());
}

TEST(PlayerControl, ABossMakesRoomAlsoForWhoDoesNotStrike) {
    constexpr float kRoom = 0.9f;
    const struct {
        int chapter;
        float place;
    } kCases[] = {{2, 1.7f}, {2, -1.7f}, {0, -1.7f}};
    for (const auto& [chapter, place] : kCases) {
        ControlScene scene;
        PlayerData::instance().highestPlayChapter = chapter;
        scene.Run(0.5f);
        // Without his AI the hero neither strikes nor keeps a target, so the room must not come
        // from his fighting.
        scene.hero.EnableAI(false);
        MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, place});
        scene.Frames(2);
        boss.EnableAI(false);
        scene.Run(1.5f);
        const float away = Length(Flat(scene.hero.transform().position() - boss.transform().position()));
        EXPECT_GT(away, ColliderUtil::GetRadius(boss.GetCollider()) + kRoom) << place;
        EXPECT_LT(ShareOn(scene.hero.object(), boss.object()), 1 / 3.f)
            << "behind him he would be drawn standing on him";
    }
}

// He went on where his leap had led him, and whoever was held there seemed to stand on his head.
TEST(PlayerControl, ABossStepsAsideUntilHeAndTheHeroAreSeenAsTwo) {
    // The way from the boss to the hero, so the boss appears at the opposite offset: once mostly
    // nearer to the camera, once mostly to the side.
    for (const Vec3& way : {Vec3(0.5f, 0, 2), Vec3(1.2f, 0, -0.5f)}) {
        ControlScene scene;
        const Vec3 place = scene.hero.transform().position();
        MonsterActor& boss = scene.AddMonster("BellDiver", place - way);
        // His AI stays on, unlike in the tests above, but has no states left to choose from. He
        // can still step aside but does not attack or leap.
        boss.monsterAI->useStateList.clear();
        // The condition puts the hero back each time it is asked and then answers false, so the
        // full 3 seconds pass. As he is held in place, only the boss can have made the room.
        scene.RunUntil([&] { return scene.hero.transform().SetPosition(place), false; }, 3);
        EXPECT_LT(ShareOn(scene.hero.object(), boss.object()), 0.1f);
        EXPECT_LT(Length(Flat(boss.transform().position() - place)), 5) << "and no further";
    }
}

// Half of the time he stood in the large crab that he struck, which went its way and made no room.
TEST(PlayerControl, WhoStrikesALargeFoeStandsBesideIt) {
    // Once the crab is beyond him and once between him and the camera, where it would cover him.
    for (const float place : {1.2f, -1.2f}) {
        ControlScene scene("Actor0104");
        PlayerData::instance().highestPlayChapter = 2;
        MonsterActor& crab = scene.AddMonster("BigKettlecrab", {0, 0, place});
        // Its AI goes on without states, so it stays a foe that makes no room by itself.
        crab.monsterAI->useStateList.clear();
        scene.Run(2);
        EXPECT_LT(ShareOn(scene.hero.object(), crab.object()), 1 / 3.f) << place;
        const float hp = crab.actorStatus->GetHP();
        // Health is read only after the first 2 seconds, so the loss has to come from strikes made
        // where he now stands.
        scene.Run(2);
        EXPECT_LT(crab.actorStatus->GetHP(), hp) << "he still reaches it";
    }
}

// His body is wider than what strikes meet: who walked at him went through his arms.
TEST(PlayerControl, WhoWalksAtABossGoesRoundHim) {
    ControlScene scene;
    // Straight ahead on his way: an upward drag leads him towards greater z.
    MonsterActor& boss = scene.AddMonster("OldBollard", {0, 0, 3});
    scene.Frames(2);
    boss.EnableAI(false);
    scene.Finger(Touch::ePhase::Down, {300, 300});
    scene.Finger(Touch::ePhase::Move, {300, 400});
    float nearest = 9;
    // Looks at every frame, as the closest moment of passing is short.
    for (int i = 0; i < 150; ++i) {
        scene.Frames(1);
        nearest = std::min(nearest, Length(Flat(scene.hero.transform().position() - boss.transform().position())));
    }
    EXPECT_GT(nearest, ColliderUtil::GetRadius(boss.GetCollider()) + 0.55f);
    // The boss stands at 3, so beyond 5 the hero has gone past him and not merely stopped in
    // front.
    EXPECT_GT(scene.hero.transform().position().z, 5) << "nobody is stopped";
}

// A thumb that steered from there carried it onto the hero, where it stayed.
TEST(PlayerControl, TheUltimatesButtonMovesOnlyForWhoHoldsItAndNeverOntoTheHero) {
    ControlScene scene;
    scene.hero.InitializeCanvas();
    scene.Frames(2);
    // Asked anew each time, because the button may have moved since.
    const auto place = [] { return SkillSlotCanvas::instance().GetButton().middle; };
    const Vec2 home = place(), middle = Vec2(Screen::size()) / 2.f;
    const auto steersWhenHeldFor = [&](float seconds) {
        scene.Finger(Touch::ePhase::Down, place());
        // The holding time is turned into whole frames. Nothing moves during it, so what follows
        // depends only on how long the finger was down.
        scene.Frames(int(seconds / Time::kStep));
        scene.Finger(Touch::ePhase::Move, middle);
        // Read while the finger is still down. A vertical axis other than 0 means that the drag
        // went to the joystick and not to the button.
        const bool steers = VirtualAxes::Get("Vertical") != 0;
        scene.Finger(Touch::ePhase::Up, middle);
        return steers;
    };
    EXPECT_TRUE(steersWhenHeldFor(0.5f));
    EXPECT_EQ(place(), home);
    // With the icon locked even the long hold steers, and the button stays where it was.
    OptionManager::instance().lockIcon = 1;
    EXPECT_TRUE(steersWhenHeldFor(2));
    EXPECT_EQ(place(), home);
    OptionManager::instance().lockIcon = 0;
    // The case that moves the button comes last, because the ones before it compare with its first
    // place.
    EXPECT_FALSE(steersWhenHeldFor(2));
    // It follows the finger in height only. Its x stays at home, so a drag to the middle of the
    // screen does not bring it onto the hero there.
    EXPECT_NEAR(place().x, home.x, 1);
    EXPECT_NEAR(place().y, middle.y, 1);
}
