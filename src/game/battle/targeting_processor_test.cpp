/*
 * Checks the choice of targets in a small battle scene with one hero at the centre and monsters
 * put at known places. The tests call the searches directly and then compare the actor behind the
 * chosen collider. Monsters are of one kind, so their radius cancels out when two plain distances
 * are compared, and the positions can be read as scores. Moving a monster between two searches
 * shows when the target changes.
 */
#include "game/battle/targeting_processor.h"

#include "engine/physics/collider.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

/// The hero in the middle, who looks along z, and monsters that stand still.
struct TargetScene : BattleScene {
    TargetingProcessor& targeting;

    TargetScene() : targeting(*AddHero("Actor0201").targetingProcessor) {
        Frames(2);
        static_cast<PlayerActor&>(*targeting.actor).EnableAI(false);
        // Any value above 0 turns on the wall test in the scoring, which is off by default.
        targeting.sphereCastRadiusForCheckWall = 0.2f;
    }
    MonsterActor& Add(const Vec3& position) {
        MonsterActor& monster = AddMonster("Puddle", position);
        Frames(2);
        monster.EnableAI(false);
        return monster;
    }
    const Actor* Target(int index = 0) const {
        const Collider* target = targeting.GetTarget(index);
        return target ? target->object().Get<Actor>() : nullptr;
    }
};

Ref<SceneObject> AddWall(const Vec3& position) {
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->transform.SetPosition(position);
    // Wide enough to close the way along z but not the one along x. Its height lets it meet the
    // sphere, which is cast at height 1.
    wall->Add<BoxCollider>()->SetSize({2, 4, 0.2f});
    return wall;
}

}  // namespace

TEST(TargetingProcessor, KeepsItsTargetUntilAnotherIsMuchNearer) {
    TargetScene scene;
    EXPECT_FALSE(scene.targeting.FindNearestMonster(50, 3, 2));
    MonsterActor& first = scene.Add({0, 0, 3.2f});
    EXPECT_TRUE(scene.targeting.FindNearestMonster(50, 3, 2));
    MonsterActor& second = scene.Add({0, 0, -1.5f});
    // The second is nearer by 3.2 - 1.5 = 1.7, less than the threshold of 2. At 1.1 the gain is
    // 2.1 and the target changes.
    EXPECT_TRUE(scene.targeting.FindNearestMonster(50, 3, 2));
    EXPECT_EQ(scene.Target(), &first);
    second.transform().SetPosition({0, 0, -1.1f});
    scene.targeting.FindNearestMonster(50, 3, 2);
    EXPECT_EQ(scene.Target(), &second);
    // The first is now nearer by only 0.8, which would not be enough within the attack range.
    second.transform().SetPosition({0, 0, -4});
    scene.targeting.FindNearestMonster(50, 3, 2);
    EXPECT_EQ(scene.Target(), &first) << "the target has left the range, so the nearest is taken at once";
}

TEST(TargetingProcessor, WallsHideTargets) {
    TargetScene scene;
    MonsterActor& hidden = scene.Add({0, 0, 2});
    MonsterActor& free = scene.Add({4, 0, 0});
    // No threshold is given, so the earlier target has no advantage in either search.
    scene.targeting.FindNearestMonster(50, 3);
    EXPECT_EQ(scene.Target(), &hidden);
    const Ref<SceneObject> wall = AddWall({0, 1, 1});
    // Behind the wall the score is about 2 * 3 = 6, more than that of the free monster, whose
    // centre is 4 away.
    scene.targeting.FindNearestMonster(50, 3);
    EXPECT_EQ(scene.Target(), &free);
    free.object().SetActive(false);
    wall->Get<Collider>()->SetTrigger(true);
    EXPECT_FALSE(TargetingProcessor::CheckWall(Vec3(0), {0, 0, 2}, 0.2f)) << "triggers are no walls";
}

TEST(TargetingProcessor, SleepersWaitWhileSomebodyAwakeIsWithinReach) {
    TargetScene scene;
    MonsterActor& sleeper = scene.Add({0, 0, 2});
    MonsterActor& awake = scene.Add({4, 0, 0});
    sleeper.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::MonsterSleeping,
                                                                ContinuousAffector::Lasting(-1), &sleeper);
    // With an attack range of 6 the sleeper scores just above 6 although he is nearer, so the
    // other wins with less than 4. Moved to 9, that one is both out of reach and the worse score.
    scene.targeting.FindNearestMonster(50, 6, 2);
    EXPECT_EQ(scene.Target(), &awake);
    awake.transform().SetPosition({9, 0, 0});
    scene.targeting.FindNearestMonster(50, 6, 2);
    EXPECT_EQ(scene.Target(), &sleeper);
}

/// In a crowd that comes until he has fallen.
TEST(TargetingProcessor, WhoseFallEndsTheFightIsStruckFirstOnceHeIsWithinReach) {
    TargetScene scene;
    MonsterActor& wanted = scene.Add({0, 0, 5});
    wanted.wanted = true;
    MonsterActor& near = scene.Add({1.5f, 0, 0});
    // At 5 the wanted monster is still outside the attack range of 3 and counts by distance alone.
    // At 2.8 his score drops by 100, far more than the threshold.
    scene.targeting.FindNearestMonster(50, 3, 2);
    EXPECT_EQ(scene.Target(), &near);
    wanted.transform().SetPosition({0, 0, 2.8f});
    scene.targeting.FindNearestMonster(50, 3, 2);
    EXPECT_EQ(scene.Target(), &wanted);
    near.transform().SetPosition({0.8f, 0, 0});
    scene.targeting.FindNearestMonster(50, 3, 2);
    EXPECT_EQ(scene.Target(), &wanted) << "he stays the target";
}

TEST(TargetingProcessor, SpreadsOverTheWeakestWithinACone) {
    TargetScene scene;
    MonsterActor& main = scene.Add({0, 0, 3});
    // The centre lies about 33 degrees off the line of sight, outside the 30 of half the cone.
    // Only the monster's own width brings it in, and the same holds for its mirror image.
    MonsterActor& strong = scene.Add({1.3f, 0, 2});
    MonsterActor& weak = scene.Add({-1.3f, 0, 2});
    scene.Add({0, 0, -2});
    weak.actorStatus->SetHpRatio(0.5f);
    // Without a main target the cone search returns at once.
    scene.targeting.ForceSetTarget(*main.GetCollider());
    const auto meHit = std::make_shared<MeHitObject>();
    scene.targeting.FindPresetMultiTargetMonsterList(*meHit);
    EXPECT_EQ(scene.targeting.GetTargetCount(), 1) << "his row has no cone";
    TableDataManager::instance().actorTable.Edit(std::string_view("Actor0201"))->multiTargetAngle = 60;
    // This works in the same frame because the call before ended at the missing cone without
    // noting the frame. The row is already cached by then, so the edit must reach that same row.
    scene.targeting.FindPresetMultiTargetMonsterList(*meHit);
    ASSERT_EQ(scene.targeting.GetTargetCount(), 3) << "not the one behind";
    EXPECT_EQ(scene.Target(1), &weak);
    EXPECT_EQ(scene.Target(2), &strong);
}
