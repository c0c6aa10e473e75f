/*
 * Fires hit objects in small scenes and checks whom they strike, how often, and how many of them
 * are still in flight. A test takes a description from HitScene::Shot or HitScene::Area, changes
 * the fields it is about, places targets and walls, and fires it. Flying shots are judged by Hits,
 * which is given a time and yields one count for each target in the order of AddTarget; areas and
 * thick rays are judged at once by the health that is missing. Where one scene serves several
 * firings, health, targets or level packs have to be put back in between, or one round would leak
 * into the next.
 */
#include "engine/content/load.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_manager.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/hitobject/me_hit_object_info.h"
#include "game/battle/mecanim_state.h"

namespace {

using Counts = std::vector<int>;

}  // namespace

TEST(HitObject, AShotStrikesWhomItMeetsAndEnds) {
    HitScene scene;
    scene.AddTarget({0, 0, 4});
    scene.AddTarget({0, 0, 7});
    scene.Fire(HitScene::Shot());
    // After 0.2 s the shot is still on its way to the target at 4 m, so nobody is struck yet and
    // the one hit object has to be there.
    EXPECT_EQ(scene.Hits(0.2f), Counts({0, 0}));
    EXPECT_EQ(HitScene::Live(), 1);
    // The target at 7 m stands right behind the other and stays whole, because a shot without
    // passes ends at the first body.
    EXPECT_EQ(scene.Hits(1), Counts({1, 0}));
    EXPECT_EQ(HitScene::Live(), 0);
}

TEST(HitObject, AnAreaForFeetSparesWhoOnlyReachesIntoIt) {
    HitScene scene;
    const auto area = HitScene::Area(2, 360);
    // The radius is 2 m. With onlyFeet a target counts as a point that has to be 0.1 m within the
    // edge: 1.8 + 0.1 is inside, 2.1 + 0.1 is not. Without it the body's width counts, so that the
    // one at 2.1 m is struck as well.
    for (const float z : {0.f, 1.8f, -1.8f, 2.1f}) {
        MonsterActor& target = scene.AddTarget({0, 0, z});
        for (const bool onlyFeet : {false, true}) {
            // Place and health are put back for both rounds; a ratio still below 1 from the first
            // would pass for a hit in the second.
            target.transform().SetPosition({0, 0, z});
            target.actorStatus->SetHpRatio(1);
            area->onlyFeet = onlyFeet;
            scene.Fire(area);
            EXPECT_EQ(target.actorStatus->GetHPRatio() < 1, z < 2 || !onlyFeet) << z;
        }
        // Makes room for the next target, so that a single one is active at a time.
        target.object().SetActive(false);
    }
}

TEST(HitObject, ARectangleTurnsWithWhoStrikes) {
    HitScene scene;
    // The circle of 9 m holds every place below, so that the rectangle alone decides.
    const auto area = HitScene::Area(9, 360);
    // Half sizes: 3 m to both sides of the attacker, 1 m ahead and behind.
    area->areaHalfSize = {3, 1};
    area->onlyFeet = true;
    MonsterActor& target = scene.AddTarget({0, 0, 0});
    for (const float yaw : {0.f, 90.f})
        for (const Vec3& place : {Vec3(2.5f, 0, 0), Vec3(-2.5f, 0, 0.5f), Vec3(0, 0, 2.5f), Vec3(3.5f, 0, 0)}) {
            scene.hero.transform().SetRotation(AngleAxis(yaw, kUp));
            target.transform().SetPosition(place);
            target.actorStatus->SetHpRatio(1);
            scene.Fire(area);
            // Facing ahead, x may reach 3 m and z 1 m. After a quarter turn the long side lies
            // along z, so that of the four places only (0, 0, 2.5) is inside; (2.5, 0, 0) is then
            // 2.5 m ahead, where 1 m is allowed.
            const bool isInside = yaw > 0 ? place.x == 0 : std::fabs(place.x) < 3 && place.z < 1;
            EXPECT_EQ(target.actorStatus->GetHPRatio() < 1, isInside) << yaw << ": " << place.x << ", " << place.z;
        }
}

// Three targets in a row ahead, a wall behind them, one target behind the hero.
TEST(HitObject, WhatItPassesJumpsToAndBouncesOff) {
    struct Case {
        const char* name;
        void (*describe)(MeHitObject&);
        // Expected hits on the targets at 3, 5, 7 and -3 m, in this order.
        Counts hits;
    };
    const Case cases[] = {
        {"one pass", [](MeHitObject& shot) { shot.monsterThroughCount = 1; }, {1, 1, 0, 0}},
        {"through everybody, but not the wall", [](MeHitObject& shot) { shot.monsterThroughCount = -1; }, {1, 1, 1, 0}},
        {"jumps twice", [](MeHitObject& shot) { shot.ricochetCount = 2; }, {1, 1, 1, 0}},
        {"jumps to and fro",
         [](MeHitObject& shot) {
             // Neighbours are 2 m apart, so a jump of at most 2.6 m reaches the next one but not
             // the one after it. Three jumps after the first hit go 3, 5, 7 and back to 5, which
             // is therefore struck twice.
             shot.ricochetCount = 3;
             shot.overrideRicochetDistance = 2.6f;
         },
         {1, 2, 1, 0}},
        {"never twice to the same one",
         [](MeHitObject& shot) {
             // Two of the five jumps are used. After 3, 5 and 7 m nobody within reach is left
             // unstruck, and the shot has to end instead of waiting for a target.
             shot.ricochetCount = 5;
             shot.overrideRicochetDistance = 2.6f;
             shot.ricochetOneHitPerTarget = true;
         },
         {1, 1, 1, 0}},
        {"jumps by time",
         [](MeHitObject& shot) {
             // The same way as with two plain jumps, so the result must not depend on what sets
             // off the jump.
             shot.ricochetCount = 2;
             shot.useTimerRicochet = true;
         },
         {1, 1, 1, 0}},
        {"back from the wall",
         [](MeHitObject& shot) {
             // Passes the three, turns at the wall, passes them again and flies on past the hero
             // to the one behind him.
             shot.monsterThroughCount = -1;
             shot.bounceWallQuadCount = 1;
         },
         {2, 2, 2, 1}},
        {"hits each once on both ways",
         [](MeHitObject& shot) {
             // What has been struck must be remembered across the bounce: the way back adds only
             // the target behind the hero.
             shot.monsterThroughCount = -1;
             shot.bounceWallQuadCount = 1;
             shot.oneHitPerTarget = true;
         },
         {1, 1, 1, 1}},
        {"stays in whom it strikes",
         [](MeHitObject& shot) {
             // At 8 m/s a body 0.9 m wide is crossed in about 0.11 s. With 0.05 s between hits
             // that makes three: at once, after 0.05 s and after 0.1 s.
             shot.useHitStay = true;
             shot.hitStayInterval = 0.05f;
             shot.monsterThroughCount = -1;
             shot.speed = 8;
         },
         {3, 3, 3, 0}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        HitScene scene;
        for (const float z : {3.f, 5.f, 7.f, -3.f}) scene.AddTarget({0, 0, z});
        // The two boxes meet at x = 0, where the shot arrives. Only one bounce is allowed, so
        // touching both must count as one, or the ways back below would fail.
        scene.AddWall({-1.5f, 1, 9}, {3, 2, 0.5f});  // a joint right ahead
        scene.AddWall({1.5f, 1, 9}, {3, 2, 0.5f});
        const auto shot = HitScene::Shot();
        one.describe(*shot);
        scene.Fire(shot);
        EXPECT_EQ(scene.Hits(3), one.hits);
        EXPECT_EQ(HitScene::Live(), 0);
        Scene::EndAll();
    }
}

TEST(HitObject, LevelPacksAddShotsToNormalAttacksAlone) {
    struct Case {
        eAffectorType type;
        // What the pack gets as iValue1, and how many hit objects are then expected from one
        // firing.
        int count, shots;
    };
    // The diagonal and side packs add a shot on both sides for each count: 1 + 2 * 1 = 3 and 1 + 2
    // * 2 = 5. The one for passing changes the shot itself and adds none.
    const Case cases[] = {{eAffectorType::ParallelHitObject, 2, 2},  // in place of the shot
                          {eAffectorType::DiagonalNwayGenerator, 1, 3},
                          {eAffectorType::LeftRightNwayGenerator, 2, 5},
                          {eAffectorType::BackNwayGenerator, 1, 2},
                          {eAffectorType::MonsterThroughHitObject, 3, 1}};
    HitScene scene;
    auto& battle = BattleManager::instance();
    battle.diagonalNwayGeneratorPrefab = LoadNow("DiagonalNway");
    battle.leftRightNwayGeneratorPrefab = LoadNow("LeftRightNway");
    battle.backNwayGeneratorPrefab = LoadNow("BackNway");
    MecanimState& state = *scene.hero.actionController->mecanimState;
    for (const Case& one : cases) {
        AffectorValueLevelTableData row;
        row.iValue1 = one.count;
        row.fValue2 = 0.5f;
        const auto pack =
            scene.hero.affectorProcessor->ExecuteAffectorValueWithoutTable(one.type, row, &scene.hero, true);
        for (const bool attacks : {true, false}) {
            // The state has to be on when the shot is fired. It ends before the frames run, so
            // what the pack adds must not depend on the state afterwards.
            if (attacks) state.StartState(int(eMecanimState::Attack), 0, false, false);
            scene.Fire(HitScene::Shot());
            if (attacks) state.EndState(int(eMecanimState::Attack), 0);
            scene.Frames(2);
            EXPECT_EQ(HitScene::Live(), attacks ? one.shots : 1) << int(one.type);
            // Clears the shots in flight, which would otherwise be counted in the next round.
            BattleInstanceManager::instance().FinalizeAllHitObject();
            EXPECT_EQ(HitScene::Live(), 0);
        }
        // Takes the pack away again, as the packs would add up in this shared scene.
        pack->SetFinalized();
    }
}

// He turns to his foe, so that hardly anybody ever stands exactly behind him, and beside a lone boss nobody at all.
TEST(HitObject, ShotsBehindTheHeroFindWhoStandsThere) {
    // Three shots fly: one ahead and two from behind. With two foes at the back, everyone gets
    // one. With a lone foe in front, the two from behind come round to him and land together,
    // which counts once beside the first shot.
    const std::pair<std::vector<Vec3>, Counts> cases[] = {
        {{Vec3(0, 0, 4), Vec3(2, 0, -3), Vec3(-3, 0, -0.5f)}, {1, 1, 1}},
        {{Vec3(0, 0, 4)}, {2}},  // both at once, later
    };
    for (const auto& [places, hits] : cases) {
        HitScene scene;
        for (const Vec3& place : places) scene.AddTarget(place);
        BattleManager::instance().backNwayGeneratorPrefab = LoadNow("BackNway");
        AffectorValueLevelTableData row;
        row.iValue1 = 2;
        scene.hero.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::BackNwayGenerator, row,
                                                                       &scene.hero, true);
        scene.hero.actionController->mecanimState->StartState(int(eMecanimState::Attack), 0, false, false);
        const auto shot = HitScene::Shot();
        shot->monsterThroughCount = 2;  // nor does it circle whom it has struck
        scene.Fire(shot);
        EXPECT_EQ(scene.Hits(2), hits);
    }
}

TEST(HitObject, WallsStopAShotUnlessItPassesThem) {
    HitScene scene;
    scene.AddTarget({0, 0, 5});
    scene.AddWall({0, 1, 3}, {3, 2, 0.5f});
    const auto shot = HitScene::Shot();
    scene.Fire(shot);
    EXPECT_EQ(scene.Hits(1), Counts({0}));
    // The first shot has ended at the wall and left the target whole, so this hit can only come
    // from the second one.
    const auto ghost = HitScene::Shot();
    ghost->wallThrough = true;
    scene.Fire(ghost);
    EXPECT_EQ(scene.Hits(1), Counts({1}));
}

TEST(HitObject, AnAreaStrikesItsSector) {
    struct Case {
        const char* name;
        Vec3 place;
        bool struck;
    };
    // A half ring from 2 to 4 m. Targets are 0.45 m wide to each side.
    const Case cases[] = {{"in the middle", {0, 0, 3}, true},
                          {"too near", {0, 0, 1.4f}, false},
                          {"across the inner edge", {0, 0, 1.7f}, true},
                          {"across the outer edge", {0, 0, 4.3f}, true},
                          {"too far", {0, 0, 4.6f}, false},
                          {"to the side", {3, 0, 0}, true},
                          {"just behind the side", {3, 0, -0.3f}, true},
                          {"behind", {1, 0, -3}, false},
                          {"above", {0, 2.5f, 3}, false}};
    HitScene scene;
    const auto area = HitScene::Area(4, 180);
    area->areaDistanceMin = 2;
    // Width counts at every edge: 1.4 + 0.45 stays below 2, while 1.7 + 0.45 does not; 4.3 - 0.45
    // is within 4, while 4.6 - 0.45 is not.
    for (const Case& one : cases) {
        MonsterActor& target = scene.AddTarget(one.place);
        target.transform().SetPosition(one.place);  // before it falls
        scene.Fire(area);
        EXPECT_EQ(target.actorStatus->GetHPRatio() < 1, one.struck) << one.name;
        target.object().SetActive(false);
    }
}

TEST(HitObject, AThickRayEndsAtTheLastThatItPassesOrAtAWall) {
    HitScene scene;
    std::vector<MonsterActor*> targets;
    for (const float z : {2.f, 4.f, 6.f, 8.f}) targets.push_back(&scene.AddTarget({0, 0, z}));
    const auto ray = HitScene::Area(0, 0);
    ray->targetDetectType = eTargetDetectType::SphereCast;
    ray->offset = {0, 0.6f, 0};
    // Reaches past the last target at 8 m, so that only passes and walls can shorten the ray.
    ray->defaultSphereCastDistance = 10;
    ray->sphereCastRadius = 0.2f;
    // Counts who has lost health and heals them in the same go, so that the next firing starts
    // with whole targets.
    const auto struck = [&] {
        int count = 0;
        for (MonsterActor* target : targets) {
            count += target->actorStatus->GetHPRatio() < 1;
            target->actorStatus->SetHpRatio(1);
        }
        return count;
    };
    for (const int passes : {0, 1, 2}) {
        ray->monsterThroughCount = passes;
        scene.Fire(ray);
        EXPECT_EQ(struck(), passes + 1);
    }
    // Below 0 there is no limit, and the ray goes through all four.
    ray->monsterThroughCount = -1;
    scene.Fire(ray);
    EXPECT_EQ(struck(), 4);
    // Stands between the second and the third target, so that even a ray without a limit gets just
    // two.
    scene.AddWall({0, 1, 5}, {3, 2, 0.5f});
    scene.Fire(ray);
    EXPECT_EQ(struck(), 2);
}

// Whoever is struck strikes back at once around itself, while the first area is still looking for others.
TEST(HitObject, AHitMayCauseHitsInItsOwnLoop) {
    HitScene scene;
    std::vector<MonsterActor*> targets;
    // At most 2 m lie between them, so an area of 3 m around any of them reaches all three.
    for (const float x : {-1.f, 0.f, 1.f}) targets.push_back(&scene.AddTarget({x, 0, 4}));
    const auto lostBy = [&](const std::shared_ptr<MeHitObject>& area, Actor& attacker) {
        for (MonsterActor* target : targets) target->actorStatus->SetHpRatio(1);
        scene.Fire(area, attacker);
        std::vector<float> lost;
        for (const MonsterActor* target : targets)
            lost.push_back(target->actorStatus->GetValue(eActorStatus::MaxHp) - target->actorStatus->GetHP());
        return lost;
    };
    const auto around = HitScene::Area(3, 360);
    // The monsters have to be able to strike each other and themselves.
    around->teamCheckType = Team::eTeamCheckFilter::Any;
    // Both kinds of hit are measured alone first, so that the sum at the end needs no fixed damage
    // numbers.
    const float byHero = lostBy(HitScene::Area(6, 360), scene.hero)[0];
    const float byMonster = lostBy(around, *targets[0])[0];

    const SceneObject::Prototype echo = SceneObject::CreatePrototype("Echo");
    echo->Add<MeHitObjectInfo>()->meHit = around;
    // The effect finds what it creates by name, so the prototype has to be in the pool's list
    // before anything fires.
    BattleInstanceManager::instance().AddCommonPoolPreloadObjectList(Ref<SceneObject>(echo.get()));
    auto& tables = TableDataManager::instance();
    tables.affectorValueTable.Edit(std::string("MonsterShot"))->affectorId = int(eAffectorType::CreateHitObject);
    tables.affectorValueLevelTable.Edit(std::string("MonsterShot"), 1)->sValue1 = "Echo";
    const auto area = HitScene::Area(6, 360);
    area->affectorValueIdList = {"MonsterStrike", "MonsterShot"};
    // Each of the three is struck once by the hero and sets off one echo, and each echo reaches
    // all three: one hit by the hero and three by monsters for everybody. A lost or doubled target
    // in the outer loop would change the sum.
    for (const float lost : lostBy(area, scene.hero)) EXPECT_NEAR(lost, byHero + 3 * byMonster, 0.1f);
}

// Wherever the attacker looks: beams turn while he stands.
TEST(HitObject, WallsGiveShadeOnTheirFarSide) {
    HitScene scene;
    const MonsterActor& shaded = scene.AddTarget({4, 0, 0});
    const MonsterActor& lit = scene.AddTarget({-4, 0, 0});
    scene.AddWall({2, 1, 0}, {0.5f, 2, 2});
    const auto light = HitScene::Area(6, 360);
    // Both targets are 4 m away within a radius of 6 m; only this check makes the wall matter.
    light->checkRaycastWallInArea = true;
    scene.Fire(light);
    EXPECT_EQ(shaded.actorStatus->GetHPRatio(), 1);
    EXPECT_LT(lit.actorStatus->GetHPRatio(), 1);
}

// They are on their way back to rest when they strike.
TEST(HitObject, QuickAttackersKeepTheShotsOfLevelPacks) {
    HitScene scene;
    BattleManager::instance().leftRightNwayGeneratorPrefab = LoadNow("LeftRightNway");
    const auto give = [&](eAffectorType type, int iValue1, float fValue2) {
        AffectorValueLevelTableData row;
        row.fValue1 = -1;
        row.iValue1 = iValue1;
        row.fValue2 = fValue2;
        scene.hero.affectorProcessor->ExecuteAffectorValueWithoutTable(type, row, &scene.hero, true);
    };
    give(eAffectorType::LeftRightNwayGenerator, 2, 0);
    give(eAffectorType::ChangeActorStatus, int(eActorStatus::AttackSpeedAddRate), 2);
    scene.AddTarget({0, 0, 5});
    // The attack needs its target before it starts.
    scene.hero.targetingProcessor->FindNearestMonster(10, 0);
    scene.hero.actionController->PlayActionByActionName("Attack");
    int most = 0;
    // Keeps the highest number seen, since shots end as they strike. It stops at five, the shot
    // and two on both sides, or when the time is up, and then the check below fails.
    scene.RunUntil([&] { return (most = std::max(most, HitScene::Live())) >= 5; }, 1);
    EXPECT_EQ(most, 5);
}
