/*
 * Fires hit objects into a small scene, lets time run and compares their place, direction, speed
 * or hits with values worked out beforehand. Several tests change one description between shots
 * and fire it again, so the order of the assignments matters. Where a shot would outlive its
 * check, the test finalizes it before it fires the next.
 */
#include "game/battle/hitobject/hit_testing.h"

namespace {

Vec3 PlaceOf(const HitObject& shot) {
    return shot.transform().position();
}

}  // namespace

TEST(HitObjectMovement, ALobbedShotIsThereInTime) {
    HitScene scene;
    const auto lob = HitScene::Shot();
    lob->movementType = eMovementType::Howitzer;
    lob->startDirectionType = eStartDirectionType::ToFirstTarget;
    for (const float distance : {3.f, 9.f}) {
        scene.hero.targetingProcessor->SetCustomTargetPosition(Vec3(0, 0, distance));
        // FixedTime takes its 0.8 s from lifeTime, whatever the speed of 1 says. FixedSpeed
        // divides distance by speed, so 3 away takes 0.3 s and 9 away 0.9 s, and its lifeTime of 5
        // does not shape the arc.
        const struct {
            eHowitzerType type;
            float lifeTime, speed, seconds;
        } cases[] = {{eHowitzerType::FixedTime, 0.8f, 1, 0.8f}, {eHowitzerType::FixedSpeed, 5, 10, distance / 10}};
        for (const auto& one : cases) {
            lob->howitzerType = one.type;
            lob->lifeTime = one.lifeTime;
            lob->speed = one.speed;
            const Ref<HitObject> shot(scene.Fire(lob));
            // Stops while the shot is still in the air. For 9 away in 0.9 s, z should by then be 9
            // * (1 - 0.1 / 0.9) = 8.
            scene.Run(one.seconds - 0.1f);
            const Vec3 early = PlaceOf(*shot);
            EXPECT_GT(early.y, 0.2f) << "it comes down from above";
            // 0.1 s before the end it is a tenth of its way off.
            EXPECT_NEAR(early.z, distance * (1 - 0.1f / one.seconds), 0.2f);
            shot->FinalizeHitObject(true);
        }
    }
}

TEST(HitObjectMovement, ALobThrownAsideComesDownAsFarOffAsItsTarget) {
    HitScene scene;
    for (const Vec3& place : {Vec3(-6, 0, 0), Vec3(0, 0, 6), Vec3(6, 0, 0)}) scene.AddTarget(place);
    scene.hero.targetingProcessor->SetCustomTargetPosition(Vec3(0, 0, 6));
    const auto lob = HitScene::Shot();
    lob->movementType = eMovementType::Howitzer;
    lob->startDirectionType = eStartDirectionType::ToFirstTarget;
    // The three shots leave 90 degrees apart and take only the distance of 6 from the aimed point,
    // so each comes down on its own target.
    lob->howitzerKeepsDirection = true;
    lob->lifeTime = 0.8f;
    lob->circularSectorCount = 3;
    lob->circularSectorBetweenAngle = 90;
    lob->ignoreMainHitObjectByCircularSector = true;
    scene.Fire(lob);
    EXPECT_EQ(scene.Hits(1), std::vector<int>({1, 1, 1}));
}

TEST(HitObjectMovement, AHomingShotTurnsAsFastAsItMay) {
    HitScene scene;
    MonsterActor& target = scene.AddTarget({6, 0, 0});
    scene.hero.targetingProcessor->ForceSetTarget(*target.GetCollider());
    const auto homing = HitScene::Shot();
    homing->movementType = eMovementType::FollowTarget;
    homing->curve = 90;
    homing->speed = 4;
    const Ref<HitObject> shot(scene.Fire(homing));
    scene.Run(0.5f);
    // Half a second at 90 degrees a second makes 45. The target began 90 degrees off, so the turn
    // is still under way and its rate is what gets measured.
    EXPECT_NEAR(YawOf(shot->transform().forward()), 45, 3);
    EXPECT_EQ(scene.Hits(3), std::vector<int>({1}));

    // Nobody to follow: it goes straight on, also where it has followed somebody before.
    scene.hero.targetingProcessor->ClearTarget();
    // Passes only because Launch clears both the followed actor and _follows on the reused object.
    const Ref<HitObject> again(scene.Fire(homing));
    EXPECT_EQ(again, shot) << "the same one, from the pool";
    scene.Run(0.5f);
    EXPECT_NEAR(YawOf(again->transform().forward()), 0, 0.1f);
}

TEST(HitObjectMovement, AZigZagShotSwingsAboutItsWay) {
    HitScene scene;
    const auto shot = HitScene::Shot();
    shot->movementType = eMovementType::ZigZag;
    shot->zigZagIntervalTime = 0.4f;
    shot->speed = 5;
    const Ref<HitObject> flying(scene.Fire(shot));
    float least = 0, most = 0;
    // The first side is random, so both extremes are tracked, and looking after every frame
    // catches the turning points.
    for (int i = 0; i < 90; ++i) {
        scene.Frames(1);
        least = std::min(least, PlaceOf(*flying).x);
        most = std::max(most, PlaceOf(*flying).x);
    }
    // The first leg lasts half of 0.4 s, so it strays 5 * 0.2 * sin 45, about 0.71, from the line.
    const float swing = 5 * 0.2f * std::sin(45 * kDegrees);
    EXPECT_NEAR(most, swing, 0.1f);
    EXPECT_NEAR(least, -swing, 0.1f);
}

TEST(HitObjectMovement, SpeedsChangeAndComeBack) {
    HitScene scene;
    const auto shot = HitScene::Shot();
    shot->speed = 2;
    shot->useSpeedChange = true;
    shot->targetSpeed = 8;
    shot->speedChangeTime = 0.5f;
    shot->speedChangeEase = eEase::Linear;
    const auto speedAfter = [&](float seconds) {
        const Ref<HitObject> flying(scene.Fire(shot));
        scene.Run(seconds);
        const Vec3 before = PlaceOf(*flying);
        scene.Frames(1);
        // Measured from the way covered in one frame, so it shows what the body really does and
        // not what the component has stored.
        const float speed = Length(PlaceOf(*flying) - before) / Time::kStep;
        flying->FinalizeHitObject(true);
        return speed;
    };
    // Linear from 2 to 8 in 0.5 s: halfway it is 5, and past the end it stays at 8.
    EXPECT_NEAR(speedAfter(0.25f), 5, 0.3f);
    EXPECT_NEAR(speedAfter(0.8f), 8, 0.1f);
    shot->moveStartDelay = 0.5f;
    EXPECT_EQ(speedAfter(0.3f), 0);
    // The change begins only after the delay: 0.75 - 0.5 leaves 0.25 s, which gives 5 again.
    EXPECT_NEAR(speedAfter(0.75f), 5, 0.3f);
}

// Out of a corner there is one way only.
TEST(HitObjectMovement, NoShotHangsInACorner) {
    HitScene scene;
    scene.AddWall({2, 1, 5}, {6, 2, 0.5f});
    scene.AddWall({2, 1, 3}, {0.5f, 2, 6});
    const auto shot = HitScene::Shot();
    shot->bounceWallQuadCount = 20;
    shot->startDirectionType = eStartDirectionType::Direction;
    shot->lifeTime = 20;
    // The walls cross near x 2 and z 5, a slope of 0.4, so these directions lead into or close to
    // the corner, where both walls are touched in quick succession.
    for (const float x : {0.3f, 0.37f, 0.38f, 0.385f, 0.4f}) {
        shot->startDirection = {x, 0, 1};
        const Ref<HitObject> flying(scene.Fire(shot));
        scene.Run(1.2f);
        EXPECT_LT(PlaceOf(*flying).z, 3.5f) << x;
        flying->FinalizeHitObject(true);
    }
}

TEST(HitObjectMovement, WhatIsThrownThereAndBackStrikesEachTwice) {
    HitScene scene;
    scene.AddTarget({0, 0, 2.5f});
    scene.AddTarget({0, 0, 5.2f});
    scene.AddTarget({0, 0, 7});
    const auto thrown = HitScene::Shot();
    thrown->movementType = eMovementType::ThereAndBack;
    thrown->maxDistance = 5;
    thrown->speed = 15;
    thrown->monsterThroughCount = -1;
    thrown->oneHitPerTarget = true;
    scene.Fire(thrown);
    // Despite oneHitPerTarget the way back counts anew. The second target is struck although its
    // middle lies just beyond the reach of 5; the third is too far off.
    EXPECT_EQ(scene.Hits(2), std::vector<int>({2, 2, 0}));
    EXPECT_EQ(HitScene::Live(), 0) << "it is caught";

    // The wall stands between the first two targets and turns the shot round early, so the second
    // is no longer reached.
    scene.AddWall({0, 1, 3.6f}, {4, 2, 0.3f});
    scene.Fire(thrown);
    EXPECT_EQ(scene.Hits(2), std::vector<int>({2, 0, 0}));

    // Back to the hand, not to where it was thrown from.
    const Ref<HitObject> shot(scene.Fire(thrown));
    // At a speed of 15 this would be 6 straight on, well past the wall, so it is already coming
    // back when the hero steps aside.
    scene.Run(0.4f);
    scene.hero.transform().SetPosition({4, 0, 0});
    scene.Run(0.25f);
    EXPECT_GT(PlaceOf(*shot).x, 0.5f);
    scene.Run(2);
    EXPECT_EQ(HitScene::Live(), 0);
}
