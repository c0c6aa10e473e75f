// Spawners, groups and rails: how monsters come together.

#include <functional>

#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/render/scene/mesh_renderer.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/group_monster.h"
#include "game/battle/monster_actor.h"
#include "game/battle/rail_monster.h"
#include "game/battle/sequential_monster.h"

namespace {

// The manager's own list and no copy. Whoever is killed drops out of it, so killing the first one
// twice in a row fells two monsters.
const std::vector<Ref<MonsterActor>>& Monsters() {
    return BattleInstanceManager::instance().GetLiveMonsterList();
}

// Far more than the 1e6 that one test sets as standard health. It goes through AddHP, so that the
// monster dies in the ordinary way.
void Kill(MonsterActor& monster) {
    monster.actorStatus->AddHP(-1e9f);
}

using Settings = std::function<void(SequentialMonster&)>;

/// So many of them come, all to one place unless `adjust` says otherwise.
Ref<SequentialMonster> Release(
    const char* who, int count, const Settings& adjust = [](SequentialMonster&) {}) {
    // The settings are made on a prototype, so that the copy has them from its start. The
    // prototype belongs to this function and goes with it; what is returned belongs to the copy.
    const auto prototype = SceneObject::CreatePrototype("Spawner");
    SequentialMonster& settings = *prototype->Add<SequentialMonster>();
    settings.spawnPrefab = LoadNow(who);
    settings.totalCount = count;
    settings.listSpawnPositionInfo = {SceneObject::Create("Here")};
    // Comes last, so that it can replace the values above or add to them, as the test with a
    // second place does.
    adjust(settings);
    return Instantiate(Ref<SceneObject>(prototype.get()))->Get<SequentialMonster>();
}

}  // namespace

TEST(SequentialMonster, ReleasesItsMonstersUnderACap) {
    BattleScene scene;
    const SequentialMonster& spawner = *Release("Puddle", 4, [](SequentialMonster& settings) {
        settings.maxAliveMonsterCount = 2;
        settings.defaultSpawnInterval = settings.defaultSpawnLoopInterval = 0.5f;
        settings.listSpawnPositionInfo.push_back(SceneObject::Create("There"));
    });

    // With half a second between them all four could have come in this time; the cap holds them at
    // two.
    scene.Run(6);
    ASSERT_EQ(Monsters().size(), 2u);
    EXPECT_FALSE(spawner.IsLastAliveMonster(*Monsters()[0])) << "there are more to come";
    EXPECT_FALSE(BattleInstanceManager::instance().CheckFinishSequentialMonster());
    Kill(*Monsters()[0]);
    Kill(*Monsters()[0]);
    scene.Run(0.5f);
    EXPECT_EQ(Monsters().size(), 1u) << "nobody there: the next one comes at once";
    scene.Run(2);
    ASSERT_EQ(Monsters().size(), 2u);
    Kill(*Monsters()[0]);
    // Two fell, two more came, and one of those has just fallen: the fourth stands alone, with
    // nobody left to come.
    EXPECT_TRUE(spawner.IsLastAliveMonster(*Monsters()[0]));
    Kill(*Monsters()[0]);
    EXPECT_TRUE(BattleInstanceManager::instance().CheckFinishSequentialMonster());
    EXPECT_FALSE(spawner.object().activeSelf());
}

// The last two of those who had come by turns stood at the edge for ten seconds, as if others were still to come.
TEST(SequentialMonster, TheLastOfThoseWhomItReleasedFallSoon) {
    BattleScene scene;
    scene.BecomeRoom().standardHp = 1e6f;  // half a minute for each
    scene.AddHero("Actor0201");
    // Four in all and three at once, so one is held back until the first kill. After the second
    // kill two are left and none is to come, and these have to fall within 5.5 seconds in spite of
    // their great health.
    Release("Puddle", 4, [](SequentialMonster& settings) { settings.maxAliveMonsterCount = 3; });
    ASSERT_TRUE(scene.RunUntil([] { return Monsters().size() == 3; }, 10));
    scene.Run(3);
    for (const Ref<MonsterActor>& foe : Monsters()) EXPECT_EQ(foe->weariness(), 1) << "another one is to come";
    Kill(*Monsters()[0]);
    ASSERT_TRUE(scene.RunUntil([] { return Monsters().size() == 3; }, 10));
    Kill(*Monsters()[0]);
    EXPECT_TRUE(scene.RunUntil([] { return Monsters().empty(); }, 5.5f));
}

// A carton that is struck as it lands still breaks in two, and only then is gone.
TEST(SequentialMonster, WaitsForWhoIsStruckAsHeComes) {
    BattleScene scene;
    const SceneObject& spawner = Release("Saltcube", 1)->object();
    // Small steps, so that the blow falls within about a hundredth of a second of its coming. The
    // loop gives up after one second.
    for (int i = 0; i < 100 && Monsters().empty(); ++i) scene.Run(0.01f);
    ASSERT_EQ(Monsters().size(), 1u);
    Kill(*Monsters()[0]);
    scene.Run(0.1f);
    EXPECT_TRUE(spawner.activeSelf());
    scene.Run(3);
    EXPECT_FALSE(spawner.activeSelf());
}

TEST(SequentialMonster, WaitsForThoseWhomItFollows) {
    BattleScene scene;
    const Ref<SceneObject> sign = SceneObject::Create("Sign");
    sign->SetActive(false);
    const auto release = [&](int count, const Ref<SequentialMonster>& follows) {
        return Release("Puddle", count, [&](SequentialMonster& settings) {
            settings.follows = follows;
            // The second spawner waits until no more than this many of the first one's monsters
            // are left. Two come at first and the three hold back; one falls, 1 is few enough, and
            // 1 + 3 makes the 4 counted below.
            settings.mostLeft = 1;
            if (follows) settings.brings = sign;
        });
    };
    const Ref<SequentialMonster> first = release(2, nullptr), second = release(3, first);
    scene.Run(4);
    ASSERT_EQ(Monsters().size(), 2u);
    EXPECT_FALSE(sign->activeSelf()) << "it speaks of somebody who isn't there";
    Kill(*Monsters()[0]);
    scene.Run(2);
    EXPECT_TRUE(sign->activeSelf());
    EXPECT_EQ(Monsters().size(), 4u) << "one of the first is left: few enough";
    EXPECT_EQ(second->GetAliveMonsterCount(), 3);
}

TEST(SequentialMonster, FallsTogetherWithWhatItEndsWith) {
    BattleScene scene;
    const Ref<SceneObject> leader = SceneObject::Create("Leader"), later = SceneObject::Create("Later");
    later->SetActive(false);
    const Ref<SequentialMonster> spawner = Release("Puddle", 9, [&](SequentialMonster& settings) {
        settings.maxAliveMonsterCount = 3;
        // Longer than the half second that runs after the kill below, so the replacement is still
        // on its way when the leader goes.
        settings.defaultSpawnInterval = settings.defaultSpawnLoopInterval = 1.2f;
        settings.endsWith = leader;
        settings.leadsTo = later;
    });
    scene.Run(4);
    ASSERT_EQ(Monsters().size(), 3u);
    Kill(*Monsters()[0]);  // the next one is on its way when the leader falls
    scene.Run(0.5f);
    EXPECT_FALSE(later->activeSelf());
    int paid = 0;
    // Nine equal calls add up to 2, so the answer changes from one call to the next: asking is
    // more than looking.
    for (int fallen = 0; fallen < 9; ++fallen) paid += spawner->PaysForNext();
    EXPECT_EQ(paid, 2) << "one has fallen: nobody is paid for letting more of them come";
    // Going inactive is how the leader falls here. The two who stand have to go with it, the one
    // on its way must not appear, and what the spawner leads to is switched on.
    leader->SetActive(false);
    scene.Run(3);
    EXPECT_TRUE(later->activeSelf());
    EXPECT_TRUE(Monsters().empty());
    EXPECT_TRUE(BattleInstanceManager::instance().CheckFinishSequentialMonster());
    EXPECT_FALSE(spawner->object().activeSelf());
}

TEST(GroupMonster, SharesItsHealthAndComesBackWhereItStood) {
    BattleScene scene;
    const auto prototype = SceneObject::CreatePrototype("Group");
    GroupMonster& settings = *prototype->Add<GroupMonster>();
    settings.shareCurrentHp = true;
    settings.shareCurrentHpInterval = 1;
    const Ref<SceneObject> object = Instantiate(Ref<SceneObject>(prototype.get()));
    // Kept inactive while the monsters are put in, so that the group wakes as a copy with all
    // three already inside.
    object->SetActive(false);
    for (const float x : {-2.f, 0.f, 2.f}) {
        const Ref<SceneObject> monster = Instantiate(LoadNow("Puddle"), object.Get());
        monster->transform.SetLocalPosition({x, 0, 0});
    }
    const Ref<SceneObject> copy = Instantiate(object);
    copy->SetActive(true);
    scene.Frames(2);
    GroupMonster& group = *copy->Get<GroupMonster>();
    ASSERT_EQ(group.listMonsterActor.size(), 3u);
    MonsterActor& first = *group.listMonsterActor[0];
    const float whole = first.actorStatus->GetHP();

    // Health is evened out once a second. Half, whole and whole make 2.5, and a third of that is
    // 5/6 for each.
    first.actorStatus->AddHP(-whole / 2);
    scene.Run(1.1f);
    for (const Ref<MonsterActor>& member : group.listMonsterActor)
        EXPECT_NEAR(member->actorStatus->GetHP(), whole * 5 / 6, 0.1f);
    // The dead one still counts, with nothing: 0 + 5/6 + 5/6, divided by three, is 5/9.
    Kill(first);
    scene.Run(1);
    EXPECT_NEAR(group.listMonsterActor[1]->actorStatus->GetHP(), whole * 5 / 9, 0.1f) << "who is lost pulls them down";
    EXPECT_FALSE(group.IsLastAliveMonster(*group.listMonsterActor[1]));

    // Moved away before all are switched off, to show that waking the group again puts each back
    // at its local place, here x = 2 for the third, and gives even the dead one its whole health.
    group.listMonsterActor[2]->transform().SetPosition({5, 0, 5});
    for (const Ref<MonsterActor>& member : group.listMonsterActor) member->object().SetActive(false);
    scene.Frames(2);
    EXPECT_FALSE(copy->activeSelf()) << "free for its pool";
    copy->SetActive(true);
    scene.Frames(1);
    EXPECT_NEAR(group.listMonsterActor[2]->transform().localPosition().x, 2, 0.1f);
    EXPECT_EQ(first.actorStatus->GetHP(), whole);
}

TEST(RailMonster, SlidesItsMonsterRoundAndGoesWithTheMap) {
    BattleScene scene;
    const Ref<SceneObject> object = SceneObject::Create("Rail");
    // Inactive until it has its nodes, its speed and its monster, so that it starts with all of
    // them.
    object->SetActive(false);
    RailMonster& rail = *object->Add<RailMonster>();
    rail.railNodePositionList = {{0, 0, 0}, {2, 0, 0}, {2, 0, 2}};
    rail.speed = 2;
    const Ref<SceneObject> monster = Instantiate(LoadNow("Puddle"), object.Get());
    object->SetActive(true);
    scene.Frames(1);
    // Without this the monster might walk by itself, and the places below would not be those of
    // the rail alone.
    monster->Get<MonsterActor>()->EnableAI(false);
    EXPECT_TRUE(monster->GetInChildren<MeshRenderer>()->opens) << "it rides over heroes, and would hide them";
    const auto at = [&] { return Flat(monster->transform.position()); };
    // At speed 2 each of the first two sides, 2 long, takes one second. The way back to the first
    // node isn't listed but is travelled too: it is the square root of 8 long and takes the square
    // root of 2 seconds.
    scene.Run(1);
    EXPECT_LT(Length(at() - Vec3(2, 0, 0)), 0.1f);
    scene.Run(1);
    EXPECT_LT(Length(at() - Vec3(2, 0, 2)), 0.1f);
    scene.Run(std::sqrt(2.f));
    EXPECT_LT(Length(at()), 0.15f);
    RailMonster::OnPreInstantiateMap();
    EXPECT_FALSE(object->activeSelf());
}

TEST(WantedMark, LeavesNoRingWhereItsBearerFell) {
    BattleScene scene;
    MonsterActor& foe = scene.AddMonster("MarkedScalepan", {0, 0, 3});
    scene.Frames(2);
    EXPECT_TRUE(foe.wanted);
    // Looked up while the bearer lives and asked again two frames after the kill. It is the ring's
    // own flag that counts, so the ring has to be switched off itself, without waiting for the
    // body to vanish.
    const SceneObject& ring = *foe.object().Find("Wanted/Mark");
    EXPECT_TRUE(ring.activeSelf());
    Kill(foe);
    scene.Frames(2);
    EXPECT_FALSE(ring.activeSelf());
}
