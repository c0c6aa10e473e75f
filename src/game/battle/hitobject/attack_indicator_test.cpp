/*
 * Follows warnings through whole scenes: their timing and pooling, size under a scaled attacker,
 * length at walls, end with a fallen boss, paleness beside earlier blows, and the lit floor behind
 * cover. Warning builds the settings, InitializeForGenerator shows them, and the scene is then run
 * for a while before the result is read. The waiting times are chosen around the 0.2 seconds that
 * a fade takes.
 */
#include "game/battle/hitobject/attack_indicator.h"

#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/soft_shape.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/camera_view.h"
#include "engine/render/scene/draw_list.h"
#include "engine/render/scene/environment.h"
#include "engine/render/shader_property.h"
#include "game/battle/actor_status.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/hitobject/light_fan.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/monster_actor.h"

namespace {

// Not attached to anybody unless a test says so; areaRadius and the type are left for the test to
// set.
std::shared_ptr<MeAttackIndicator> Warning(const char* address, float seconds) {
    auto warning = std::make_shared<MeAttackIndicator>();
    warning->attackIndicatorPrefab = LoadNow(address);
    warning->overrideLifeTime = seconds;
    warning->attachPrefab = false;
    return warning;
}

}  // namespace

TEST(AttackIndicator, FillsUntilTheBlowAndGoesBackToItsPool) {
    HitScene scene;
    const auto circle = Warning("WarningCircle", 1);
    circle->areaRadius = 2;
    const Ref<AttackIndicator> shown(circle->InitializeForGenerator({1, 0, 1}, kNoRotation, scene.hero.transform()));
    scene.Run(0.5f);
    EXPECT_EQ(shown->transform().scale().x, 2);
    EXPECT_NEAR(shown->Get<SoftShape>()->progress, 0.5f, 0.05f);
    // 1.1 seconds have now passed. The life time ended at 1 and the fade lasts until about 1.2, so
    // the object is still active here and gone after the next 0.2.
    scene.Run(0.6f);
    EXPECT_TRUE(shown->object().activeSelf()) << "it is fading";
    scene.Run(0.2f);
    EXPECT_FALSE(shown->object().activeSelf());
    // The same object comes back, which shows that switching it off was enough to return it to the
    // pool.
    EXPECT_EQ(circle->InitializeForGenerator({0, 0, 0}, kNoRotation, scene.hero.transform()), shown.Get());
}

TEST(AttackIndicator, IsAsLargeAsTheBlowOfAGreatAttacker) {
    HitScene scene;
    scene.hero.transform().SetLocalScale(Vec3(1.25f));
    const auto circle = Warning("WarningCircle", 1), line = Warning("WarningLine", 1);
    circle->areaRadius = 2;
    line->indicatorType = MeAttackIndicator::eIndicatorType::Line;
    line->lineMaxDistance = 8;
    for (MeAttackIndicator* warning : {circle.get(), line.get()}) warning->attachPrefab = true;
    const Transform& hero = scene.hero.transform();
    // The attacker's scale of 1.25 must cancel out: a local 1.6 for the circle and 6.4 for the
    // line give 2 and 8 in the world.
    EXPECT_FLOAT_EQ(circle->InitializeForGenerator(Vec3(0), kNoRotation, hero)->transform().scale().x, 2);
    const Ref<AttackIndicator> shown(line->InitializeForGenerator(Vec3(0), kNoRotation, hero));
    scene.Frames(1);
    EXPECT_FLOAT_EQ(shown->lineRootTransform->transform.scale().z, 8);
}

TEST(AttackIndicator, ALineEndsWhereAShotWould) {
    HitScene scene;
    scene.AddTarget({0, 0, 3});  // nobody shortens it
    const auto line = Warning("WarningLine", 10);
    line->indicatorType = MeAttackIndicator::eIndicatorType::Line;
    line->lineMaxDistance = 8;
    const Ref<AttackIndicator> shown(line->InitializeForGenerator(Vec3(0), kNoRotation, scene.hero.transform()));
    const auto length = [&] {
        // The line is measured in OnLateUpdate, so a new wall shows in its length only after a
        // frame.
        scene.Frames(1);
        return shown->lineRootTransform->transform.localScale().z;
    };
    EXPECT_EQ(length(), 8);
    scene.AddWall({0, 1, 5}, {3, 2, 1});
    // A wall 1 deep around z = 5 begins at 4.5, and the cast sphere touches it 0.2 earlier, by its
    // radius.
    EXPECT_NEAR(length(), 4.3f, 0.01f);
}

// Red ground that glows on beside a fallen boss frightens for nothing.
TEST(AttackIndicator, GoesWithTheBossWhoThreatensAndStaysWithOthers) {
    HitScene scene;
    MonsterActor& foe = scene.AddTarget({0, 0, 3});
    const auto circle = Warning("WarningCircle", 5);
    const auto staysBehind = [&](bool boss) {
        foe.bossMonster = boss;
        // The foe serves twice, so he is given his health back before the second warning is shown.
        foe.actorStatus->SetHpRatio(1);
        const Ref<AttackIndicator> shown(
            circle->InitializeForGenerator(Vec3(0), kNoRotation, scene.hero.transform(), &foe));
        foe.actorStatus->SetHpRatio(0);
        // Longer than the fade of 0.2 seconds, yet far short of the warning's 5, so only the fall
        // can have ended it.
        scene.Run(0.3f);
        return shown->object().activeSelf();
    };
    EXPECT_TRUE(staysBehind(false)) << "what it has thrown still comes down";
    EXPECT_FALSE(staysBehind(true));
}

// Red on red said neither what strikes next nor where to go, nor did two red rows side by side.
TEST(AttackIndicator, IsPaleWhereAnotherOneStrikesBeforeThereOrBesideIt) {
    HitScene scene;
    Transform& eye = SceneObject::Create("Camera")->Add<Camera>()->transform();
    eye.SetPosition({0, 30, 0});
    eye.SetRotation(AngleAxis(90, kRight));
    Environment::floorFrom = Vec2(-5);
    Environment::floorTo = Vec2(5);
    const auto show = [&](float seconds, const Vec3& place) {
        const auto circle = Warning("WarningCircle", seconds);
        circle->areaRadius = 1.5f;
        return Ref<AttackIndicator>(circle->InitializeForGenerator(place, kNoRotation, scene.hero.transform()));
    };
    // Radii of 1.5 make two circles touch at 3 metres. The later one overlaps the first at a
    // distance of 1; the one beside it, at 3.5, leaves a gap of half a metre and must still turn
    // pale; the one away is more than 5 metres off.
    const Ref<AttackIndicator> first = show(1, {0, 0, 0}), later = show(2, {1, 0, 0}), beside = show(2, {0, 0, 3.5f}),
                               away = show(2, {-4, 0, -4});
    const auto strength = [](const Ref<AttackIndicator>& warning) {
        return warning->Get<SoftShape>()->materials()[0]->GetColor(ShaderPropertyId("_TintColor")).a;
    };
    scene.Run(0.6f);
    EXPECT_EQ(strength(first), 1);
    EXPECT_EQ(strength(away), 1);
    EXPECT_LT(strength(beside), 0.5f);
    // Standing back fades to an alpha of 0.4, which lies between the two limits.
    EXPECT_LT(strength(later), 0.5f);
    EXPECT_GT(strength(later), 0.3f) << "it is seen all the same";
    // At 1.5 seconds the first has struck and faded, and the later one, due at 2, has had time to
    // return to full strength.
    scene.Run(0.9f);
    EXPECT_EQ(strength(later), 1);
    // The bounds of the floor are static and outlive the scene, so they are set back for the tests
    // that follow.
    Environment::floorFrom = Environment::floorTo = Vec2(0);
}

// "Hide behind a bone", and where that was had to be guessed.
TEST(AttackIndicator, WhatEndsAtWallsLightsTheFloorBehindThem) {
    HitScene scene;
    const auto circle = Warning("WarningDazzle", 5);
    circle->areaRadius = 8;
    const Ref<AttackIndicator> shown(circle->InitializeForGenerator(Vec3(0), kNoRotation, scene.hero.transform()));
    const auto findLit = [&] {
        // Long enough for the fade to finish and for the fan to take note of a new wall.
        scene.Run(0.3f);
        DrawList list;
        shown->Need<LightFan>().Draw(list, CameraView());
        std::vector<Vec3> lit;
        // Lit floor is told by having more blue than red. The outermost 0.1 metres are left out,
        // so what is drawn at the rim does not count.
        for (const RibbonVertex& vertex : list.ribbonsOnFloor())
            if (vertex.color[2] > vertex.color[0] && Length(Flat(vertex.position)) < circle->areaRadius - 0.1f)
                lit.push_back(vertex.position);
        return lit;
    };
    EXPECT_TRUE(findLit().empty());
    scene.AddWall({0, 1, 3}, {2, 2, 0.5f});
    const std::vector<Vec3> lit = findLit();
    EXPECT_FALSE(lit.empty());
    // The wall stands around z = 3, so nothing in front of it may be lit.
    for (const Vec3& place : lit) EXPECT_GT(place.z, 3);
}
