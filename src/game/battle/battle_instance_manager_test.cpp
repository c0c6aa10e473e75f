/*
 * Checks how pooled objects are reused, how table texts are parsed and when navigation meshes
 * exist. Each test first sets up its own engine or scene and then asks BattleInstanceManager or
 * Navigation, so no test builds on what another left behind.
 */
#include "game/battle/battle_instance_manager.h"

#include "engine/navigation/navigation.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"

namespace {

// The offset of one upwards lets a test tell the template's own local position from a zero
// default.
SceneObject::Prototype MakeTemplate() {
    SceneObject::Prototype prototype = SceneObject::CreatePrototype("Spark");
    prototype->transform.SetLocalPosition({0, 1, 0});
    return prototype;
}

Ref<SceneObject> Take(const SceneObject::Prototype& prototype, const Vec3& position = Vec3(0)) {
    return BattleInstanceManager::instance().GetCachedObject(prototype.get(), position, kNoRotation);
}

}  // namespace

TEST(BattlePools, TakeTheOldestFreeObjectOrMakeOne) {
    TestEngine engine;
    const auto prototype = MakeTemplate();
    const Ref<SceneObject> a = Take(prototype), b = Take(prototype), c = Take(prototype);
    EXPECT_FALSE(a == b || b == c || a == c);
    c->SetActive(false);
    b->SetActive(false);
    // Both b and c are free here. Though c was switched off first, b is expected, since age counts
    // from when an object was made.
    const Ref<SceneObject> again = Take(prototype, {3, 0, 0});
    EXPECT_EQ(again, b);
    EXPECT_TRUE(again->activeSelf());
    EXPECT_EQ(again->transform.position(), Vec3(3, 0, 0));
    Destroy(c);
    // With a and b in use and c destroyed, nothing is free, so the pool has to make a fourth
    // object.
    EXPECT_FALSE(Take(prototype) == a) << "a destroyed one is passed over";
}

TEST(BattlePools, ObjectsBelowASwitchedOffParentAreInUse) {
    TestEngine engine;
    const auto prototype = MakeTemplate();
    const Ref<SceneObject> parent = SceneObject::Create("Parent");
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    const Ref<SceneObject> spark = battle.GetCachedObject(prototype.get(), parent.Get());
    EXPECT_EQ(spark->transform.localPosition(), Vec3(0, 1, 0)) << "where the template stands";
    // Only the parent is switched off, the spark itself is not, so it still counts as taken.
    parent->SetActive(false);
    EXPECT_FALSE(Take(prototype) == spark);
}

TEST(BattleLookups, ReadListsAsTheTablesWriteThem) {
    TestEngine engine;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    EXPECT_EQ(battle.GetCachedString2StringList("a, b ,c"), (std::vector<std::string>{"a", "b", "c"}));
    // An empty text is one empty piece, not an empty list.
    EXPECT_EQ(battle.GetCachedString2StringList(""), std::vector<std::string>{""});
    EXPECT_EQ(battle.GetCachedMultiHitDamageRatioList("0.5, 0.25,x,0.25"), (std::vector<float>{0.5f, 0.25f, 0.25f}));
    // The first pair for level 3 wins, and pieces without a colon are dropped.
    EXPECT_EQ(battle.GetCachedSkillLevel2AffectorLevelData("3:2,3:5,x,4"), (std::map<int, int>{{3, 2}}));
    EXPECT_EQ(battle.GetCachedSkillLevel2AffectorLevelData("1:1,2:1,5:2"),
              (std::map<int, int>{{1, 1}, {2, 1}, {5, 2}}));
}

TEST(BattleNavigation, MeshesAreThereAsLongAsSomebodyWalksOnThem) {
    BattleScene scene;
    constexpr int kWalker = 0, kShots = BattleInstanceManager::bulletFlyingAgentTypeID;
    EXPECT_FALSE(Navigation::HasMesh(kWalker));
    MonsterActor& first = scene.AddMonster("Puddle", {0, 0, 3});
    MonsterActor& second = scene.AddMonster("Puddle", {3, 0, 3});
    scene.Frames(1);
    first.actorStatus->AddHP(-1e9f);
    EXPECT_TRUE(Navigation::HasMesh(kWalker) && Navigation::HasMesh(kShots));
    // The first death left one walker and both meshes; this one removes the last user.
    second.actorStatus->AddHP(-1e9f);
    EXPECT_FALSE(Navigation::HasMesh(kWalker) || Navigation::HasMesh(kShots));
}
