/*
 * Plays attacks in a small battle and checks where they leave the actor. Six cases go through
 * Lunge, vary the signal's fields or lay an affector on the hero, and compare the distance it
 * returns. The two cases about stuns drive the scene themselves, since the stun has to fall in the
 * middle of the movement.
 */
#include "game/attacks/movement_signals.h"

#include "engine/content/load.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// How far an attack carries a hero towards a monster that stands 5 m ahead.
float Lunge(BattleScene& scene, const std::string& signal, eAffectorType hindrance = eAffectorType::Amount) {
    // `signal` is pasted behind the two times, so it must be bare JSON fields without braces or a
    // leading comma. The movement has 0.4 s, from 0.1 to 0.5.
    PlayerActor& hero = scene.AddHero("Actor0201", Vec3(0), R"({ "StartTime": 0.1, "EndTime": 0.5, )" + signal + '}');
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 5});
    scene.Frames(2);
    hero.EnableAI(false);
    monster.EnableAI(false);
    hero.targetingProcessor->ForceSetTarget(*monster.GetCollider());
    // `Amount` stands for no affector at all. A hindrance starts before the attack and lasts 5 s,
    // so it covers the whole second that is played.
    if (hindrance != eAffectorType::Amount)
        hero.affectorProcessor->ExecuteAffectorValueWithoutTable(hindrance, ContinuousAffector::Lasting(5), &hero);
    hero.actionController->PlayActionByActionName("Attack");
    scene.Run(1);
    return hero.transform().position().z;
}

}  // namespace

TEST(MeMoveToTarget, StopsShortOfItsTarget) {
    BattleScene scene;
    // The monster at 5 m less the offset of 1.5 gives 3.5.
    EXPECT_NEAR(Lunge(scene, R"("type": "MeMoveToTarget", "useTransform": true, "distanceOffset": 1.5)"), 3.5f, 0.05f);
}

TEST(MeMoveToTarget, GoesNoFartherThanItsLimit) {
    BattleScene scene;
    EXPECT_NEAR(Lunge(scene, R"("type": "MeMoveToTarget", "useTransform": true, "maxDistance": 2)"), 2, 0.05f);
}

TEST(MeMoveToTarget, GoesToAPlaceOfTheWorldInstead) {
    BattleScene scene;
    const char* signal =
        R"("type": "MeMoveToTarget", "useTransform": true, "useWorldPosition": true, "worldPosition": [0, 0, 2.5])";
    EXPECT_NEAR(Lunge(scene, signal), 2.5f, 0.05f);
}

TEST(MeMoveToTarget, PushesTheBodyToo) {
    BattleScene scene;
    // Without useTransform the offset is added: 5 + (-2) = 3.
    EXPECT_NEAR(Lunge(scene, R"("type": "MeMoveToTarget", "distanceOffset": -2)"), 3, 0.3f);
}

TEST(MeMoveToTarget, RootedActorsStay) {
    BattleScene scene;
    EXPECT_LT(Lunge(scene, R"("type": "MeMoveToTarget", "useTransform": true)", eAffectorType::CannotMove), 0.1f);
}

TEST(MeMoveToTarget, WhoIsStunnedInTheAirStaysThere) {
    BattleScene scene;
    PlayerActor& hero =
        scene.AddHero("Actor0201", Vec3(0),
                      R"({ "StartTime": 0.1, "EndTime": 0.5, "type": "MeMoveToTarget", "useTransform": true })");
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 5});
    scene.Frames(2);
    hero.EnableAI(false);
    monster.EnableAI(false);
    hero.targetingProcessor->ForceSetTarget(*monster.GetCollider());
    hero.actionController->PlayActionByActionName("Attack");
    const auto way = [&] { return hero.transform().position().z; };
    // The stun must fall within the movement, so wait until the hero is past 2 of the 5 m.
    ASSERT_TRUE(scene.RunUntil([&] { return way() > 2; }, 1));
    const float before = way();
    hero.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                             ContinuousAffector::Lasting(1), &hero);
    // 0.8 s is less than the 1 s of the stun, so he must still be where it caught him. The second
    // run outlasts it and leaves time for the rest of the way.
    scene.Run(0.8f);
    EXPECT_NEAR(way(), before, 0.2f);
    scene.Run(1);
    EXPECT_NEAR(way(), 5, 0.1f) << "and then goes on";
}

TEST(MeMovePositionCurve, WhoDiesStunnedInTheAirLivesAgainOnTheGround) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 3});
    scene.Frames(2);
    hero.EnableAI(false);
    const auto appear = [] {
        return BattleInstanceManager::instance().GetCachedObject(LoadNow("Mudskip"), Vec3(0), kNoRotation);
    };
    const Ref<SceneObject> skip = appear();
    MonsterActor& monster = skip->Need<MonsterActor>();
    // The leap lifts only the model, so the height is read from the animator's transform and not
    // from the actor's own.
    const auto height = [&] { return monster.actionController->cachedAnimatorTransform().localPosition().y; };
    const MeshRenderer& part = *monster.object().GetInChildren<MeshRenderer>();
    EXPECT_FALSE(part.opens);
    ASSERT_TRUE(scene.RunUntil([&] { return height() > 1; }, 10));
    EXPECT_TRUE(part.opens) << "nobody loses sight of his hero below a leap";
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                ContinuousAffector::Lasting(1), &monster);
    scene.Run(0.2f);
    EXPECT_GT(height(), 1);
    monster.actorStatus->AddHP(-1e6f);
    ASSERT_TRUE(scene.RunUntil([&] { return !skip->activeSelf(); }, 5));
    // Getting the same object again gives the checks below their meaning: a height or an `opens`
    // left from its first life would still show.
    ASSERT_EQ(appear(), skip);
    scene.Frames(2);
    EXPECT_EQ(height(), 0);
    EXPECT_FALSE(part.opens);
}

TEST(MeMovePositionCurve, MovesByItsCurve) {
    BattleScene scene;
    const char* signal =
        R"("type": "MeMovePositionCurve", "useLocalPositionZ": true, "curveZ": [[0, 0, 2, 2], [1, 2, 2, 2]])";
    EXPECT_NEAR(Lunge(scene, signal), 2, 0.2f);
}
