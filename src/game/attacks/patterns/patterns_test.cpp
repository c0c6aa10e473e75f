/*
 * Runs attack patterns in a small battle scene and checks where, when and in which directions
 * their hits appear. Each test fills in a generator through a callback; Fired hangs it on a shot,
 * lets the scene run, then collects the live hits and ends them, and Yaws reduces these to whole
 * degrees. The hero, the foes and patterns that are still running outlast such a call, so several
 * calls on one scene build on each other and their order matters.
 */
#include "engine/content/load.h"
#include "game/attacks/patterns/announced_generators.h"
#include "game/attacks/patterns/arc_form_generator.h"
#include "game/attacks/patterns/area_generators.h"
#include "game/attacks/patterns/fan_generators.h"
#include "game/attacks/patterns/paint_generator.h"
#include "game/attacks/patterns/placing_generators.h"
#include "game/attacks/patterns/side_fan_generators.h"
#include "game/attacks/patterns/stream_generators.h"
#include "game/attacks/patterns/wind_up_toy.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/skill_processor.h"

namespace {

/// Fires one pattern and answers the yaws of its shots, in the order in which they came.
class PatternScene : public HitScene {
public:
    // Almost at rest, about a centimetre in a second, so that a hit is still near the place where
    // it appeared when the run is over.
    PatternScene() { shot->speed = 0.01f; }

    template <class T>
    std::vector<float> Yaws(float seconds, const std::function<void(T&)>& describe) {
        // Rounding makes exact comparison possible. Halves go away from zero: -22.5 becomes -23
        // and 7.5 becomes 8.
        std::vector<float> yaws;
        for (const Ref<HitObject>& shot : Fired<T>(seconds, describe))
            yaws.push_back(std::round(YawOf(shot->transform().forward())));
        return yaws;
    }

    // The callback writes to the prototype before the hit is initialized, so whatever else it
    // does, such as moving a foe, also happens before the first shot.
    template <class T>
    std::vector<Ref<HitObject>> Fired(float seconds, const std::function<void(T&)>& describe, HitOrigin origin = {}) {
        const SceneObject::Prototype prototype = SceneObject::CreatePrototype("Pattern");
        T* generator = prototype->Add<T>();
        describe(*generator);
        shot->continuousHitObjectGeneratorBaseList = {prototype.get()};
        EXPECT_FALSE(HitObject::InitializeHit(hero.transform(), *shot, hero, hero.transform(), std::move(origin)))
            << "the pattern takes the place of the shot";
        Run(seconds);
        std::vector<Ref<HitObject>> fired;
        // Only active roots of the scene are seen; a hit that hangs on another object would be
        // missing here.
        for (SceneObject* object : Scene::roots())
            if (auto* one = object->Get<HitObject>(); one && object->activeSelf()) fired.emplace_back(one);
        // Ends the hits but not the patterns behind them. One that has not run down can fire into
        // the next call on the same scene, which some tests below rely on.
        for (const auto& one : fired) one->FinalizeHitObject(true);
        return fired;
    }

    std::shared_ptr<MeHitObject> shot = Shot();
};

using Yaws = std::vector<float>;

}  // namespace

// A reach of 1 gives three by three tiles, nine in all, which at 0.2 seconds apart need well under
// the 3 seconds. The first lies one tile's depth of 2 from the hero, and the middle one comes
// last.
TEST(Patterns, TilesBeginBesideTheMiddleAndEndThere) {
    PatternScene scene;
    std::vector<Vec3> places;
    const auto describe = [](TilesGenerator& tiles) {
        tiles.reach = 1;
        tiles.tileSize = {3, 2};
        tiles.interval = 0.2f;
    };
    for (const Ref<HitObject>& tile : scene.Fired<TilesGenerator>(3, describe))
        places.push_back(Flat(tile->transform().position() - scene.hero.transform().position()));
    ASSERT_EQ(places.size(), 9U);
    EXPECT_NEAR(Length(places.front()), 2, 0.1f);
    EXPECT_NEAR(Length(places.back()), 0, 0.1f);
}

TEST(Patterns, EachShotGoesItsWay) {
    PatternScene scene;
    // The start angle is that of the first shot, and each later one adds the shift: 10, then 10 +
    // 30, up to 10 + 3 * 30 = 100.
    EXPECT_EQ(scene.Yaws<SpiralGenerator>(1,
                                          [](SpiralGenerator& spiral) {
                                              spiral.createCount = 4;
                                              spiral.startAngleY = 10;
                                              spiral.shiftAngleY = 30;
                                              spiral.interval = 0.1f;
                                          }),
              Yaws({10, 40, 70, 100}));
    // Within a line the middle comes first, then one step to each side. Lines are centred on 0, 40
    // and 80; two full lines use six of the seven, so the third has only its middle shot.
    EXPECT_EQ(scene.Yaws<SpiralNwayGenerator>(1,
                                              [](SpiralNwayGenerator& spiral) {
                                                  spiral.createCount = 7;
                                                  spiral.wayNum = 3;
                                                  spiral.betweenAngle = 10;
                                                  spiral.shiftAngleY = 40;
                                              }),
              Yaws({0, 10, -10, 40, 50, 30, 80}))
        << "the count may end within a line";
    // Eight places 45 degrees apart lie at plus and minus 22.5, 67.5, 112.5 and 157.5; the ninth
    // of the count belongs to the ring itself. The gap reaches from 22 - 30 = -8 to 22 + 30 = 52
    // and swallows only 22.5, so seven shots are left.
    EXPECT_EQ(scene.Yaws<HoleCircularGenerator>(1,
                                                [](HoleCircularGenerator& ring) {
                                                    ring.createCount = 9;  // one ring
                                                    ring.circularSectorCount = 8;
                                                    ring.betweenAngle = 45;
                                                    ring.useHole = true;
                                                    ring.holeCenterAngle = 22;
                                                    ring.holeSize = 60;
                                                }),
              Yaws({-23, -68, 68, -113, 113, -158, 158}));
    // The comment row and the blank line drop out, with either kind of line end. The last row is
    // three letters wide, so its stars are at -4 and 4, and the star in the middle of the other
    // row is at 0.
    EXPECT_EQ(scene.Yaws<PaintGenerator>(1,
                                         [](PaintGenerator& paint) {
                                             paint.paintDataText = "# a roof\r\n\n * \n* *\n";
                                             paint.betweenAngle = 4;
                                         }),
              Yaws({-4, 4, 0}))
        << "the last row comes first";
    // The two late shots come half a second after the first three and fill the spaces between
    // them, at -7.5 and 7.5.
    EXPECT_EQ(scene.Yaws<ArcFormGenerator>(1,
                                           [](ArcFormGenerator& arc) {
                                               arc.createCount = 3;
                                               arc.delayedAdditionalCreateCount = 2;
                                               arc.delay = 0.5f;
                                           }),
              Yaws({0, 15, -15, -8, 8}));
}

// The count holds for each side, so 3 gives six shots: 0 to 2 on the left, 3 to 5 on the right.
// The sides are 0.45 * 1.2 = 0.54 from the middle of the body. Shot 4 is the second on the right,
// one step of 5 degrees past 90.
TEST(Patterns, SideFansBeginOutsideTheBody) {
    PatternScene scene;
    const auto fan =
        scene.Fired<LeftRightNwayGenerator>(0.1f, [](LeftRightNwayGenerator& sides) { sides.createCount = 3; });
    ASSERT_EQ(fan.size(), 6u);
    const float radius = 0.45f * 1.2f;
    EXPECT_NEAR(fan[0]->createPosition().x, -radius, 0.15f);
    EXPECT_NEAR(fan[3]->createPosition().x, radius, 0.15f);
    EXPECT_NEAR(YawOf(fan[4]->transform().forward()), 95, 0.1f);
}

TEST(Patterns, PlacesLieWhereTheyShould) {
    PatternScene scene;
    // The first lies at the start and the third two steps on: 2 * 1.5 = 3 metres and 2 * 0.2 = 0.4
    // seconds. The start delay shifts all three alike and so drops out of the difference.
    const auto row = scene.Fired<ForwardAreaGenerator>(1, [](ForwardAreaGenerator& march) {
        march.createCount = 3;
        march.betweenDistance = 1.5f;
        march.startDelay = 0.2f;
        march.interval = 0.2f;
    });
    ASSERT_EQ(row.size(), 3u);
    EXPECT_NEAR(row[2]->createPosition().z, 3, 0.01f);
    EXPECT_NEAR(row[2]->createTime() - row[0]->createTime(), 0.4f, 0.02f);

    const auto around = scene.Fired<TripleAreaGenerator>(0.1f, [](TripleAreaGenerator& areas) {
        areas.createCount = 3;
        areas.distance = 2;
    });
    ASSERT_EQ(around.size(), 3u);
    // Three points evenly spread on a circle of radius 2 are 2 * sqrt(3), about 3.46, from each
    // other; the remainder closes the round from the last to the first.
    for (int i = 0; i < 3; ++i) {
        const Vec3 one = around[i]->transform().position(), next = around[(i + 1) % 3]->transform().position();
        EXPECT_NEAR(Length(Flat(one - next)), 2 * std::sqrt(3.f), 0.1f) << "a third of the circle apart";
    }

    scene.shot->targetDetectType = eTargetDetectType::Area;
    const std::function<void(MultiTargetAreaGenerator&)> onTwo = [](auto& areas) { areas.createCount = 2; };
    for (const float z : {2.f, 4.f, 6.f}) scene.AddTarget({0, 0, z});
    EXPECT_EQ(scene.Fired(0.1f, onTwo).size(), 1u) << "without a target only here";
    // The second monster added, the one at z = 4. The first area must lie on it, the second on one
    // of the others at 2 or 6, whichever the lot picks.
    const Ref<MonsterActor> target = BattleInstanceManager::instance().GetLiveMonsterList()[1];
    scene.hero.targetingProcessor->ForceSetTarget(*target->GetCollider());
    const auto areas = scene.Fired(0.1f, onTwo);
    ASSERT_EQ(areas.size(), 2u);
    EXPECT_NEAR(areas[0]->createPosition().z, 4, 0.1f);
    EXPECT_GT(std::fabs(areas[1]->createPosition().z - 4), 1);
}

TEST(Patterns, WhoFightsAtHisSideHasRoomThere) {
    PatternScene scene;
    // Places are drawn at random up to 5 metres away, but those nearer than 4 are barred. All
    // twelve must still come, so a place that is too near may not cost a drop; the limit of 3.9
    // allows for rounding.
    const auto rain = scene.Fired<RandomAreaGenerator>(1, [](RandomAreaGenerator& areas) {
        areas.createCount = 12;
        areas.randomDistance = 5;
        areas.clearOfAttacker = 4;
    });
    ASSERT_EQ(rain.size(), 12u);
    for (const Ref<HitObject>& drop : rain)
        EXPECT_GT(Length(Flat(drop->createPosition() - scene.hero.transform().position())), 3.9f);
}

TEST(Patterns, EachFoeWithinReachIsStruckOnceTheNearestFirst) {
    PatternScene scene;
    scene.shot->targetDetectType = eTargetDetectType::Area;
    // Added out of order, so that the order of the strikes cannot come from that of the list. The
    // foe at 11 is beyond the reach of 8.
    for (const float z : {6.f, -2.f, 4.f, 11.f}) scene.AddTarget({0, 0, z});
    const auto strikes = scene.Fired<EachFoeGenerator>(1, [](EachFoeGenerator& chord) {
        // Nine strikes 0.1 seconds apart would fit into the run, so a foe struck twice would show
        // up in the list.
        chord.createCount = 9;
        chord.interval = 0.1f;
        chord.reach = 8;
    });
    std::vector<float> places;
    for (const Ref<HitObject>& strike : strikes) places.push_back(std::round(strike->createPosition().z));
    EXPECT_EQ(places, (std::vector<float>{-2, 4, 6}));
}

// Letters flew past everybody, behind whom a hit had struck.
TEST(Patterns, FromOneFoeShotsGoToTheNearestOthers) {
    const auto letters = [](OtherFoesGenerator& others) { others.createCount = 2; };
    PatternScene scene;
    // With nobody to fly to, no shot is fired at all, not even straight ahead.
    EXPECT_EQ(scene.Yaws<OtherFoesGenerator>(0.1f, letters), Yaws());
    scene.AddTarget({3, 0, 0});
    // A single foe gets both shots. When there are three, at distances 2, 3 and 4, the two nearest
    // get one each, and the one straight ahead at yaw 0 gets none.
    EXPECT_EQ(scene.Yaws<OtherFoesGenerator>(0.1f, letters), Yaws({90, 90}));
    scene.AddTarget({-2, 0, 0});
    scene.AddTarget({0, 0, 4});
    EXPECT_EQ(scene.Yaws<OtherFoesGenerator>(0.1f, letters), Yaws({-90, 90}));
}

TEST(Patterns, OfTwoHalvesWithAWayBetweenThemOneIsOpenInwards) {
    PatternScene scene;
    scene.shot->targetDetectType = eTargetDetectType::Area;
    scene.hero.transform().SetPosition({5, 0, 0});
    // Repeated, since one run could come out right by chance.
    for (int i = 0; i < 8; ++i) {
        const auto halves = scene.Yaws<AreaLineGenerator>(0.1f, [](AreaLineGenerator& bed) {
            bed.createCount = 2;
            bed.betweenAngle = 180;
        });
        ASSERT_EQ(halves.size(), 2u);
        // The distance of the yaw from the x axis, on which the hero stands, whichever way it
        // points: 0 and 180 both give 90, while 90 and -90 give 0. At least 54 means that each
        // half points within 36 degrees of the z axis.
        for (const float yaw : halves)
            EXPECT_GE(std::fabs(std::fabs(yaw) - 90), 54) << "it lies to the side of the way";
    }
}

TEST(Patterns, WhatIsSownWhereSomebodyWalksComesUpTogether) {
    PatternScene scene;
    scene.shot->targetDetectType = eTargetDetectType::Area;
    MonsterActor& walker = scene.AddTarget({0, 0, 4});
    scene.hero.targetingProcessor->ForceSetTarget(*walker.GetCollider());
    auto warning = std::make_shared<MeAttackIndicator>();
    warning->attackIndicatorPrefab = LoadNow("WarningCircle");
    warning->overrideLifeTime = 0.5f;
    warning->attachPrefab = false;
    const auto sow = [&](SowingGenerator& seeds) {
        seeds.createCount = 3;
        seeds.interval = 0.3f;
        seeds.meAttackIndicatorReference = warning;
        // Runs while the pattern is set up, so the walker has already left z = 4 straight ahead
        // when the first seed is sown.
        walker.transform().SetPosition({3, 0, 4});
    };
    // The third seed is sown at 0.6 seconds and its warning lasts 0.5, so nothing may come up
    // before about 1.1. Seeds that did not wait for the last would show by 0.9.
    EXPECT_EQ(scene.Fired<SowingGenerator>(0.9f, sow).size(), 0u);
    const auto seeds = scene.Fired<SowingGenerator>(1.4f, sow);
    // The first pattern may still come up during this second run, so there can be more than three.
    ASSERT_GE(seeds.size(), 3u);
    EXPECT_NEAR(seeds[2]->createTime() - seeds[0]->createTime(), 0, 0.05f);
    EXPECT_NEAR(seeds[0]->createPosition().x, 3, 0.1f);
}

TEST(Patterns, APatternEndsWithTheAttackThatFiredIt) {
    PatternScene scene;
    const auto stream = [](TransformForwardGenerator& forward) {
        forward.createCount = 100;
        forward.interval = 0.1f;
    };
    EXPECT_NEAR(double(scene.Fired<TransformForwardGenerator>(1, stream).size()), 10, 1);
    // The first stream still has about ninety shots left. Unless the new action ends it, they
    // would turn up in the next count, which covers both streams.
    scene.hero.actionController->PlayActionByActionName("Attack");
    EXPECT_LE(scene.Fired<TransformForwardGenerator>(1, stream).size(), 1u);
}

TEST(Patterns, AToyShootsAtWhomItIsNearestToUntilItHasRunDown) {
    PatternScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({0, 0, 5}).GetCollider());
    scene.AddTarget({3, 0, 0});
    const auto toy = [](WindUpToy& one) {
        one.seconds = 1.9f;
        one.interval = 0.5f;
        one.rewindMark = "Key";
    };
    // Shots at 0, 0.5, 1 and 1.5 seconds fit into 1.9. They go to the foe at x = 3, yaw 90,
    // although the target that was set stands straight ahead at yaw 0.
    EXPECT_EQ(scene.Yaws<WindUpToy>(3, toy), Yaws({90, 90, 90, 90}));

    // Whoever has the key goes away and comes back after a second: it runs as long once more.
    DefaultContainerAffector::Mark(scene.hero, "Key", -1);
    // These two, at 0 and 0.5 seconds, are ended by Fired, while the toy goes on and is wound up
    // again below.
    EXPECT_EQ(scene.Fired<WindUpToy>(0.9f, toy).size(), 2u);
    scene.hero.transform().SetPosition({0, 0, -3});
    scene.Run(0.1f);
    scene.hero.transform().SetPosition({0, 0, 0});
    scene.Run(3);
    // Wound up at about 1 second, it runs until about 2.9, enough for four more shots. Without
    // that it would stop at 1.9, after two.
    EXPECT_EQ(HitScene::Live(), 4);
}

// Strikes side by side are weaker, each of them. A toy has only one.
TEST(Patterns, AToyIsAsStrongWhateverItsOwnerSendsOut) {
    PatternScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({0, 0, 5}).GetCollider());
    AffectorValueLevelTableData two;
    two.iValue1 = 2;
    scene.hero.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::ParallelHitObject, two, &scene.hero);
    TestFight::SetState(scene.hero, eMecanimState::Attack);
    // The long interval leaves a single shot, whose count of parallel strikes must stay 0 although
    // its owner has the affector for them.
    const auto shots = scene.Fired<WindUpToy>(0.3f, [](WindUpToy& toy) { toy.interval = 9; });
    ASSERT_FALSE(shots.empty());
    EXPECT_EQ(shots.back()->statusStructForHitObject().parallelAddCountByLevelPack, 0);
}

// Mab gained half as much as others from skills about more strikes: his toys do most of his work.
TEST(Patterns, AToyStrikesHarderForSkillsThatAddStrikes) {
    PatternScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({0, 0, 5}).GetCollider());
    const auto strength = [&](bool isOwnStrike) -> float {
        HitOrigin origin;
        origin.normalAttack = isOwnStrike;
        const auto shots = scene.Fired<WindUpToy>(
            0.3f, [](WindUpToy& toy) { toy.interval = 9; }, origin);
        // No shot gives 0, which fails each of the checks below instead of reading past the end.
        // Toys from earlier calls stay silent, as their next shot is 9 seconds off.
        return shots.empty() ? 0 : shots.back()->statusStructForHitObject().strength;
    };
    EXPECT_EQ(strength(true), 1);
    // Added between the measurements: the first call gives the strength without it, and the last
    // shows that the same pack does nothing for a toy that no normal attack sent.
    scene.hero.skillProcessor->AddLevelPack("SideShot", false, 0);
    EXPECT_GT(strength(true), 1.1f);
    EXPECT_EQ(strength(false), 1) << "a toy that comes by itself";
}

TEST(Patterns, AToyThatHasRunDownBurstsWhereItsNearestFoeIs) {
    PatternScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({5, 0, 0}).GetCollider());
    const auto blasts = scene.Fired<WindUpToy>(1, [](WindUpToy& toy) {
        toy.seconds = 0.2f;
        // Longer than the toy lives, so it never shoots and the one hit found must be its burst.
        // That lies near the foe at x = 5, not at the hero's feet where the toy was set down.
        toy.startDelay = 9;
        toy.lastRun = 8;
        toy.burst = LoadNow("ToyBurst");
    });
    ASSERT_EQ(blasts.size(), 1u);
    EXPECT_NEAR(blasts[0]->createPosition().x, 5, 1);
}

TEST(Patterns, AToyCanGoWithWhoeverSetItDown) {
    PatternScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({0, 0, 5}).GetCollider());
    const auto march = [](WindUpToy& toy) {
        toy.seconds = 0.6f;
        toy.startDelay = 0.5f;
        toy.followParentTransform = true;
    };
    EXPECT_EQ(scene.Fired<WindUpToy>(0.2f, march).size(), 0u);
    scene.hero.transform().SetPosition({4, 0, 5});
    // The second toy waits 9 seconds, so the shot seen is that of the first, due at 0.5 seconds,
    // during this run. Yaw -90 leads from the hero's new place at x = 4 to the foe at x = 0; from
    // the old place it would have been 0.
    EXPECT_EQ(scene.Yaws<WindUpToy>(0.55f, [](WindUpToy& toy) { toy.startDelay = 9; }), Yaws({-90}));
}
