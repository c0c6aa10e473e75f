/*
 * Plays short battles in a simulated scene and checks how long foes last, how they hurt by touch,
 * how they die and come back from the pool, and how their strength follows that of the hero. A
 * test builds its scene, puts a changed stage row in place, adds hero and foes, lets frames pass
 * and then reads HP, weariness or counts. StageManager, TableDataManager, BattleInstanceManager
 * and OpenWater are shared instances or static state, so row and memories have to be set before a
 * foe appears whose HP is to show them. Harm is dealt by hand where its size matters, and by the
 * hero's own fighting where it is enough that somebody falls in time.
 */
#include "game/battle/monster_actor.h"

#include <set>

#include "engine/animation/animator.h"
#include "engine/content/load.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/mesh_renderer.h"
#include "engine/render/shader_property.h"
#include "game/account/client_save_data.h"
#include "game/account/open_water.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/boss_pace.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gentle_blows.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"
#include "game/battle/team.h"
#include "game/looks/material_copies.h"

namespace {

// Takes the object from the pool, so a call after a death can hand out the same monster again; two
// tests below insist on that. Its team and group are not settled yet, so flags such as
// reservedAllyTeam can still be set before the next frames.
MonsterActor& Spawn(const Vec3& position = Vec3(0, 0, 5)) {
    return *BattleInstanceManager::instance()
                .GetCachedObject(LoadNow("Puddle"), position, kNoRotation)
                ->Get<MonsterActor>();
}

// Filters the live list by team: an ally on the player's side stands in that list too, and must
// not be taken for somebody to be defeated.
int Enemies() {
    const std::vector<Ref<MonsterActor>>& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    return int(std::count_if(monsters.begin(), monsters.end(), [](const Ref<MonsterActor>& monster) {
        return monster->team->teamId() == Team::DefaultMonster;
    }));
}

// Takes the amount straight off the HP. Tests that care about Bear or weariness work these into
// the amount themselves.
void Kill(MonsterActor& monster) {
    monster.actorStatus->AddHP(-100000);
}

/// A hero at a lamp of Open Water that is so many times as strong as others.
struct OnOpenWater {
    enum eLamp { Room, Boss };

    // The stage gets a pointer to the member lamp, not a copy, so this object must stay where it
    // was built. The scene is declared before the other members and therefore stands before
    // StageManager is asked for its row. The hero comes last, when row and chapter are in place.
    OnOpenWater(eLamp kind, float strength) {
        StageManager& stage = StageManager::instance();
        lamp = *stage.currentStageTableData;
        lamp.chaos = true;
        // This value alone tells the two kinds apart here: a Boss keeps what the copied row has, a
        // Room has none.
        if (kind == Room) lamp.bossHpRatioPer1Line = 0;
        const float ready = TableDataManager::instance().GetGlobalConstantFloat("OpenWaterReadyAttack");
        // Strength scales both values alike. If the constant were 3, a strength of 2 would give
        // 20000 for standardHp and 300 / 3 * 2 = 200 for standardAtk.
        lamp.standardHp = 1e4f * strength, lamp.standardAtk = 300 / ready * strength;
        stage.currentStageTableData = &lamp;
        lamp.chapter = stage.playChapter = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
        hero = &scene.AddHero("Actor0201");
        scene.Frames(2);
    }
    /// For somebody who comes there now.
    float CountBlows(const char* foe) {
        // Blows are the foe's full HP over the hero's Attack: 3000 HP against 300 make 10. Callers
        // set playStage and what OpenWater remembers before they call this, for the foe is made
        // here.
        const ActorStatus& status = *scene.AddMonster(foe, {0, 0, 8}).actorStatus;
        scene.Frames(2);
        return status.GetValue(eActorStatus::MaxHp) / hero->actorStatus->GetValue(eActorStatus::Attack);
    }

    BattleScene scene;
    // Tests go on changing this row after construction, and the stage sees it at once through its
    // pointer.
    StageTableData lamp;
    const PlayerActor* hero = nullptr;
};

}  // namespace

TEST(MonsterActor, TiresWithThoseWhoStandThere) {
    BattleScene scene;
    MonsterActor &first = Spawn(), &second = Spawn({3, 0, 5});
    scene.Run(10);
    // A single point starts the clock for both who stand there. At 15 seconds the second is still
    // within the 20 that are free; at 30 it is 10 seconds past them and has reached 2. The third
    // came after the wound, and has no clock yet.
    first.actorStatus->AddHP(-1);
    scene.Run(15);
    EXPECT_EQ(second.weariness(), 1);
    Kill(first);
    MonsterActor& later = Spawn({-3, 0, 5});
    scene.Run(15);
    EXPECT_NEAR(second.weariness(), 2, 0.1f) << "nobody has struck it yet";
    EXPECT_EQ(later.weariness(), 1) << "who comes later is fresh";
}

// One or two strong ones stood for half a minute, and did nothing new.
TEST(MonsterActor, TheLastOfARoomFallSoon) {
    BattleScene scene;
    // Set before anybody is spawned, so that the hero's own shots could not fell them in the time
    // allowed below.
    scene.BecomeRoom().standardHp = 1e6f;  // half a minute for each
    scene.AddHero("Actor0201");
    scene.Frames(2);
    std::vector<MonsterActor*> foes;
    // One more than the two whom IsLeftOver takes by default, so all three stay fresh until the
    // first is killed.
    for (const float x : {-3.f, 0.f, 3.f}) foes.push_back(&Spawn({x, 0, 4}));
    scene.Frames(2);
    for (MonsterActor* foe : foes) foe->EnableAI(false);
    scene.Run(6);
    for (const MonsterActor* foe : foes) EXPECT_EQ(foe->weariness(), 1) << "the fight is still on";
    Kill(*foes[0]);
    // Two with half a minute of HP each have to go in 5.5 seconds, which the hero manages only if
    // both tire.
    EXPECT_TRUE(scene.RunUntil([] { return Enemies() == 0; }, 5.5f));
}

// Rooms were won before anybody had struck, most of them without a scratch.
TEST(MonsterActor, OneInEachRoomStrikesBeforeHeFallsAndThenFallsSoon) {
    for (const char* who : {"BoldKegling", "BoldLadler", "BoldBigCuckoo"}) {
        BattleScene scene;
        scene.BecomeRoom();
        // His AI is off, so that the blows of this test are the only ones the foe has to bear.
        scene.AddHero("Actor0201", {0, 0, -4}).EnableAI(false);
        scene.Frames(2);
        MonsterActor& foe = scene.AddMonster(who, {0, 0, 2});
        scene.Frames(2);
        const float hp = foe.actorStatus->GetValue(eActorStatus::MaxHp);
        // Each blow is worth the whole bar, and Bear decides how much of it arrives.
        const auto strike = [&] { foe.actorStatus->AddHP(-foe.Bear(hp)); };
        float before = 1;
        // The second condition ends the loop if he falls too early; the check after it then
        // reports that, where the loop would otherwise wait for a strike that cannot come.
        while (foe.monsterAI->timesStruck() == 0 && before > 0) {
            strike();
            EXPECT_LT(foe.actorStatus->GetHPRatio(), before) << who << ": his bar never stands still";
            before = foe.actorStatus->GetHPRatio();
            scene.Run(0.3f);
        }
        EXPECT_GT(before, 0) << who;
        // The same blow as before, but now he has struck once: Bear has to let enough through to
        // empty what is left of the bar.
        strike();
        EXPECT_TRUE(foe.actorStatus->IsDie()) << who;
    }
}

// An inkpot kept away for ten seconds: nobody had struck it yet.
TEST(MonsterActor, WhoeverIsLeftOfAFightFallsSoonThoughNobodyHasStruckHim) {
    BattleScene scene;
    scene.BecomeRoom();
    scene.AddHero("Actor0201").EnableAI(false);
    scene.Frames(2);
    MonsterActor& first = Spawn({0, 0, 4});
    scene.Frames(2);
    // This wound comes before the other one is there, so it starts no clock for him.
    first.actorStatus->AddHP(-1);
    scene.Run(1);
    const MonsterActor& later = Spawn({3, 0, 9});
    scene.Run(3);
    EXPECT_EQ(later.weariness(), 1) << "the fight has gone on without him";
    // Now he is present at a wound, though it isn't his own, and the death that follows leaves him
    // as the last. Nobody strikes him in the three seconds after, so what he has gained by then
    // comes from time alone.
    first.actorStatus->AddHP(-1);
    Kill(first);
    scene.Run(3);
    EXPECT_GT(later.weariness(), 8);
}

// A crab rolled to and fro for eight seconds, and every shot missed it.
TEST(MonsterActor, TheLastOneOnRailsSlowsDown) {
    BattleScene scene;
    scene.BecomeRoom();
    scene.AddHero("Actor0201").EnableAI(false);
    scene.Frames(2);
    // The monster sits on a child of this object, hence the search in its children below. It is
    // put there before the other one falls, so that somebody is left over.
    const Ref<SceneObject> rail = Instantiate(LoadNow("RollingShardling"), {-4.2f, 0, 4.4f}, kNoRotation);
    MonsterActor& first = Spawn({0, 0, 4});
    scene.Frames(2);
    first.actorStatus->AddHP(-1);
    Kill(first);
    // Time to slow down. After it the way of one further second is measured, and half a unit is
    // the most that passes.
    scene.Run(2.5f);
    const Transform& last = rail->GetInChildren<MonsterActor>()->transform();
    const Vec3 before = last.position();
    scene.Run(1);
    EXPECT_LT(Length(last.position() - before), 0.5f);
}

// A harp stood for a quarter of a minute between two waves.
TEST(MonsterActor, WhoeverStandsAloneBeforeTheNextWaveFallsSoon) {
    BattleScene scene;
    scene.BecomeRoom().standardHp = 1e6f;
    // With a wave still due he is alone, yet the fight is not won, so this is another case than
    // that of the last ones of a room.
    BattleInstanceManager::instance().delayedSummonMonsterRefCount = 1;  // others are to come
    scene.AddHero("Actor0201");
    scene.Frames(2);
    MonsterActor& foe = Spawn({0, 0, 4});
    scene.Frames(2);
    foe.EnableAI(false);
    scene.Run(2);
    EXPECT_EQ(foe.weariness(), 1) << "he shows what he can do";
    // His HP would last far longer than these seven seconds if he stayed as fresh as he is after
    // two.
    EXPECT_TRUE(scene.RunUntil([] { return Enemies() == 0; }, 7));
}

// His bar stood on its last sliver for ten seconds, however often he was hit.
TEST(MonsterActor, ABossOnHisLastLegsFallsSoon) {
    OnOpenWater here(OnOpenWater::Boss, 1);
    MonsterActor& boss = here.scene.AddMonster("OldBollard", {0, 0, 8});
    here.scene.Frames(2);
    boss.EnableAI(false);
    const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    // Half of the bar is left, far above the last tenth, so six seconds change nothing. The next
    // wound takes another 42 %, which leaves 8 %, and then five seconds are enough to go beyond
    // 10.
    boss.actorStatus->AddHP(-0.5f * hp);
    here.scene.Run(6);
    EXPECT_EQ(boss.weariness(), 1) << "the fight is still on";
    boss.actorStatus->AddHP(-0.42f * hp);
    here.scene.Run(5);
    EXPECT_GT(boss.weariness(), 10);
}

// Whoever was far too weak took 8 % of his bar in 44 seconds; before that he beat four in a row.
// One crowd of five stood around him for eighteen seconds.
TEST(MonsterActor, NoRoomOfOpenWaterHoldsAnybodyUp) {
    OnOpenWater here(OnOpenWater::Room, 1);
    MonsterActor& foe = Spawn({0, 0, 5});
    here.scene.Frames(2);
    foe.EnableAI(false);
    foe.actorStatus->AddHP(-1);
    float felt = 0;  // of blows that would take a minute
    for (int seconds = 0; seconds < 14; ++seconds) {
        // Sums up shares of a fight that takes 60 seconds at weariness 1. Fresh all the time, he
        // would have felt 14 / 60 = 0.23 of it; to get past 1 his weariness has to be above 4.2 on
        // average.
        felt += foe.weariness() / 60;
        here.scene.Run(1);
    }
    EXPECT_GT(felt, 1);
}

TEST(MonsterActor, ABossOfOpenWaterLastsLongerForWhoIsTooWeakButNoneIsAWall) {
    constexpr float kOutgrown = 0.01f, kFarTooStrong = 100;
    // The lamp reached is 14 each time, so 15 is the next one and 18 lies four ahead. Each call
    // builds a place of its own, and only strength and lamp differ.
    const auto blowsAt = [](float strength, int lamp) {
        OnOpenWater here(OnOpenWater::Boss, strength);
        OpenWater::Remember(14, "");
        StageManager::instance().playStage = here.lamp.stage = lamp;
        return here.CountBlows("OldBollard");
    };
    const float next = blowsAt(kFarTooStrong, 15), behind = blowsAt(kFarTooStrong, 18);
    // The boss further ahead has to take between 1.1 and 1.5 times the blows: enough to be felt,
    // too little to stop anybody.
    EXPECT_GT(behind, 1.1f * next);
    EXPECT_LT(behind, 1.5f * next);
    EXPECT_FLOAT_EQ(blowsAt(kOutgrown, 18), blowsAt(kOutgrown, 15)) << "who is ready is not held up";
}

TEST(MonsterActor, LivesAgainAfterItsDeath) {
    BattleScene scene;
    MonsterActor& monster = Spawn();
    scene.Frames(2);
    EXPECT_EQ(Enemies(), 1);
    const float hp = monster.actorStatus->GetHP();

    // A stun that nobody ends must not hold it in its next life.
    monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                ContinuousAffector::Lasting(100), &monster);
    monster.monsterAI->standbyContinuousAttack = true;  // it was to strike once more
    Kill(monster);
    // The second blow meets one who is dead already. It must neither take him out of the counts
    // again nor put off his vanishing, which the next lines expect between 1.1 and 1.3 seconds
    // after the first.
    Kill(monster);
    EXPECT_EQ(Enemies(), 0);
    EXPECT_FALSE(monster.GetCollider()->enabled());
    scene.Run(1.1f);
    EXPECT_TRUE(monster.object().activeSelf());
    scene.Run(0.2f);
    EXPECT_FALSE(monster.object().activeSelf());

    // Unless the pool gives back this very object, the checks below would look at a fresh one and
    // prove nothing.
    ASSERT_EQ(&Spawn(), &monster);
    scene.Frames(2);
    EXPECT_EQ(Enemies(), 1);
    EXPECT_FLOAT_EQ(monster.actorStatus->GetHP(), hp);
    EXPECT_TRUE(monster.GetCollider()->enabled());
    EXPECT_EQ(monster.actionController->animator->speed, 1);
    EXPECT_FALSE(monster.monsterAI->standbyContinuousAttack);
    EXPECT_GT(monster.object().FindInTree("root")->transform.localScale().x, 0.9f);  // it had shrunk away
}

TEST(MonsterActor, ADeathOfALastLifeDoesNotEndTheNext) {
    BattleScene scene;
    MonsterActor& monster = Spawn();
    scene.Frames(2);
    Kill(monster);
    scene.Run(0.5f);
    // Switched off in the middle of dying and taken into use again at once. What the old death had
    // still to do would come due within the two seconds below, and must not touch the new life.
    monster.object().SetActive(false);  // the map has changed
    ASSERT_EQ(&Spawn(), &monster);
    scene.Run(2);
    EXPECT_TRUE(monster.object().activeSelf());
    EXPECT_FALSE(monster.actorStatus->IsDie());
}

TEST(MonsterActor, HurtsWhomItTouchesOnceAnInterval) {
    BattleScene scene;
    // Edited before the monster is spawned, so that its contact damage is there from the first
    // touch.
    TableDataManager::instance().monsterTable.Edit("Puddle")->collisionDamageRate = 0.5f;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor& monster = Spawn({0, 0, 0.5f});
    scene.Frames(2);
    monster.EnableAI(false);
    int hits = 0;
    float hp = hero.actorStatus->GetValue(eActorStatus::MaxHp);
    // At 60 frames a second these 150 frames are 2.5 seconds: touches count at 0, 1 and 2 seconds,
    // and a fourth would come too late.
    for (int i = 0; i < 60 * 5 / 2; ++i) {
        // Put back each frame, so that the touch is not broken off when the two bodies push each
        // other apart.
        monster.transform().SetPosition(hero.transform().position() + Vec3(0, 0, 0.5f));
        scene.Frames(1);
        if (hero.actorStatus->GetHP() < hp) ++hits;
        hp = hero.actorStatus->GetHP();
    }
    EXPECT_EQ(hits, 3) << "at once, after one second and after two";
}

// Flocks took a third of somebody's health in a few seconds, and nothing was to be seen.
TEST(MonsterActor, SmallOnesRearUpBeforeTheyBiteOneAfterTheOther) {
    constexpr float kSeen = 0.5f, kApart = 0.2f;  // seconds
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor* const flock[] = {&scene.AddMonster("SmallPuddle", {0, 0, 0.6f}),
                                   &scene.AddMonster("SmallPuddle", {0, 0, -0.6f})};
    scene.Frames(2);
    for (MonsterActor* monster : flock) monster->EnableAI(false);
    const Vec3 place = hero.transform().position();
    // Holds one before and one behind the hero, and has to run each frame, which is why both
    // conditions below call it.
    const auto stay = [&] {
        for (int i = 0; i < 2; ++i) flock[i]->transform().SetPosition(place + Vec3(0, 0, i == 0 ? 0.6f : -0.6f));
    };
    float hp = hero.actorStatus->GetHP();
    const auto isBitten = [&] {
        stay();
        // Each call compares with the one before and moves the mark. If hp was 100 and he has 90
        // now, exchange stores 90 and returns 100, so he was bitten; the next call compares 90
        // with 90 and says no.
        return std::exchange(hp, hero.actorStatus->GetHP()) > hero.actorStatus->GetHP();
    };
    const auto isWarned = [&] { return stay(), WarnedGround::instance().Covers(place); };
    ASSERT_TRUE(scene.RunUntil(isWarned, 1));
    EXPECT_FALSE(scene.RunUntil(isBitten, kSeen));
    // Either may be the one that rears up, so the heights of both are added and have to exceed
    // twice that of the untouched prefab.
    EXPECT_GT(flock[0]->object().GetInChildren<Animator>()->transform().localScale().y +
                  flock[1]->object().GetInChildren<Animator>()->transform().localScale().y,
              2 * LoadNow("SmallPuddle")->GetInChildren<Animator>()->transform().localScale().y + 0.1f);
    EXPECT_TRUE(scene.RunUntil(isBitten, 0.2f));
    // The bite just seen has moved the mark, so this waits for a further one: not within 0.2
    // seconds, but, as the next line asks, within a second.
    EXPECT_FALSE(scene.RunUntil(isBitten, kApart)) << "both at once";
    EXPECT_TRUE(scene.RunUntil(isBitten, 1));

    ASSERT_TRUE(scene.RunUntil(isWarned, 2));
    const float left = hero.actorStatus->GetHP();
    // He leaves while the ground is marked. The second that follows is longer than the wait from
    // warning to bite measured above, so a bite that still reached him would show in his HP.
    hero.transform().SetPosition(place + Vec3(3, 0, 0));
    scene.Run(1);
    EXPECT_EQ(hero.actorStatus->GetHP(), left) << "he has stepped away";
}

TEST(MonsterActor, GivesLessSpTheLongerItLives) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    hero.EnableAI(false);
    MonsterActor& early = Spawn({5, 0, 5});
    MonsterActor& late = Spawn({-5, 0, 5});
    // One falls at 4.9 seconds, the other at 10.1. Both were spawned together, so their age is the
    // only difference: if the first gives 10, the second must give 6.4.
    scene.Run(4.9f);
    Kill(early);
    // His whole SP is taken as the gift of the first, which holds as long as he began with none.
    const float sp = hero.actorStatus->GetSP();
    EXPECT_GT(sp, 0);
    scene.Run(5.2f);
    Kill(late);
    EXPECT_NEAR(hero.actorStatus->GetSP() - sp, sp * 0.64f, 0.01f);
}

TEST(MonsterActor, ABossInTheFogIsAMatchForWhoeverComes) {
    for (const bool fog : {false, true}) {
        BattleScene scene;
        StageTableData row = *StageManager::instance().currentStageTableData;
        row.chaos = fog;
        row.standardHp = row.standardAtk = 0.1f;  // long outgrown
        StageManager::instance().currentStageTableData = &row;
        const ActorStatus& hero = *scene.AddHero("Actor0201").actorStatus;
        scene.Frames(2);
        const ActorStatus& boss = *scene.AddMonster("Scoop", {0, 0, 8}).actorStatus;
        scene.Frames(2);
        const float blows = boss.GetValue(eActorStatus::MaxHp) / hero.GetValue(eActorStatus::Attack);
        const float harm = boss.GetValue(eActorStatus::Attack) / hero.GetValue(eActorStatus::MaxHp);
        // Compared with fog, not just with true: in the fog the boss has to hold out for more than
        // 20 blows, and without it the outgrown row must leave him short of that. Harm is checked
        // both ways in the same manner.
        EXPECT_EQ(blows > 20, fog) << blows;
        EXPECT_EQ(harm > 0.05f, fog) << harm;
    }
}

TEST(MonsterActor, ABossCanBeWornDownByWhoeverGetsToHim) {
    for (const bool isOpenWater : {false, true}) {
        BattleScene scene;
        StageManager& stage = StageManager::instance();
        StageTableData row = *stage.currentStageTableData;
        row.chaos = true;
        row.standardHp = 1e7f, row.standardAtk = 1e5f;  // many levels too much
        stage.currentStageTableData = &row;
        // The bool is subtracted as 0 or 1: were the constant 8, open water would be chapter 8 and
        // the other case chapter 7. Row and stage get the same number.
        row.chapter = stage.playChapter =
            TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit") - !isOpenWater;
        const ActorStatus& hero = *scene.AddHero("Actor0201").actorStatus;
        scene.Frames(2);
        const ActorStatus& boss = *scene.AddMonster("Scoop", {0, 0, 8}).actorStatus;
        scene.Frames(2);
        const float blows = boss.GetValue(eActorStatus::MaxHp) / hero.GetValue(eActorStatus::Attack);
        EXPECT_LT(blows, 5000) << isOpenWater;
    }
}

/// What stands at the end of a road is much stronger than who comes there, and must not hide what he has bought.
TEST(MonsterActor, WhoeverStrikesTwiceAsHardNeedsAQuarterLessTimeForTheLastBossOfARoad) {
    BattleScene scene;
    const TableDataManager& tables = TableDataManager::instance();
    const int openWater = tables.GetGlobalConstantInt("ChaosChapterLimit");
    // Ends before the chapter of open water, whose foes are measured in tests of their own.
    for (int chapter = 2; chapter < openWater; ++chapter) {
        const StageTableData& lamp =
            *tables.FindStageTableData(chapter, tables.FindChapterTableData(chapter)->maxStage, false);
        const auto blows = [&](float attack) { return StageManager::HpFor(lamp, "Actor0201", attack, 99) / attack; };
        // A two-hundredth of the lamp's standardHp. With HP that did not follow the attack, twice
        // as much would halve the blows; with HP that followed it fully, they would stay the same.
        // The limit of 0.75 lies between.
        const float usual = lamp.standardHp / 200;
        EXPECT_LT(blows(2 * usual), 0.75f * blows(usual)) << chapter;
    }
}

TEST(MonsterActor, OnOpenWaterARoomTakesThoseWhoAreNotReadyNoLongerAndOthersNoTime) {
    // The temporary place lives until the whole return expression is done, so its scene still
    // stands while the blows are counted.
    const auto blowsAt = [](float strength) { return OnOpenWater(OnOpenWater::Room, strength).CountBlows("Puddle"); };
    const float soon = blowsAt(10);
    // The lamp is a hundred times stronger here, and may still cost less than twice the blows.
    EXPECT_LT(blowsAt(1000), 2 * soon) << "about nine levels more";
    EXPECT_LT(blowsAt(0.001f), soon / 100) << "left behind long ago";
}

// Half a minute of blows took a twelfth of his bar.
TEST(MonsterActor, OnOpenWaterABossHoldsUpWhoIsNotReadyForHimButIsNoWall) {
    const auto blowsAt = [](float strength) { return OnOpenWater(OnOpenWater::Boss, strength).CountBlows("Scoop"); };
    const float match = blowsAt(0.2f);
    // Five times the strength has to cost at least a quarter more blows, while 50,000 times must
    // stay below five times as many.
    EXPECT_GT(blowsAt(1), 1.25f * match) << "about three levels more";
    EXPECT_LT(blowsAt(1e4f), 5 * match) << "nearly twenty";
}

// Nobody fell below 60% of his HP any more, and each further level made it easier.
TEST(MonsterActor, OnOpenWaterFoesAreAsStrongAsWhoeverHasLitAllLamps) {
    for (const auto kind : {OnOpenWater::Room, OnOpenWater::Boss}) {
        // Rounded to whole percent, so 4.237 blows go in as 424. If the strength of the lamp has
        // no say, all three runs put in the same number and each set ends with one element.
        std::set<int> blows, lost;  // in percent
        for (const float strength : {0.001f, 1.f, 1000.f}) {
            OnOpenWater place(kind, strength);
            OpenWater::Remember(OpenWater::LastLamp(), "");
            StageManager::instance().playStage = place.lamp.stage = OpenWater::LastLamp();
            blows.insert(int(std::lround(100 * place.CountBlows(kind == OnOpenWater::Boss ? "Scoop" : "Puddle"))));
            lost.insert(int(std::lround(100 * StageManager::instance().currentMonstrStandardAtk() /
                                        place.hero->actorStatus->GetValue(eActorStatus::MaxHp))));
        }
        EXPECT_EQ(blows.size(), 1u);
        EXPECT_EQ(lost.size(), 1u);
        EXPECT_GT(*lost.begin(), 100) << "they are to be feared";
    }
}

// Somebody had risen by twelve levels, and was down to an eighth of his HP two fights later.
TEST(MonsterActor, OnOpenWaterAGreatRiseIsFeltUpToTheFirstBoss) {
    struct Fight {
        float blows;
        int lampsBeyond;
    };
    const auto fightAt = [](OnOpenWater::eLamp kind, int lamp, float grown) {  // times as strong as last time; 0: new
        OnOpenWater place(kind, 1);
        const float attack = place.hero->actorStatus->GetCachedValue(eActorStatus::Attack);
        // Remembers a smaller attack than he has: with 3 it is a third, so he seems to have
        // tripled since. With 0 the division is left out and nothing is remembered, as for
        // somebody new.
        if (grown > 0) OpenWater::RememberAttack(place.hero->actorId, attack / grown);
        OpenWater::Remember(OpenWater::LastLamp(), "");
        StageManager::instance().playStage = place.lamp.stage = lamp;
        const float blows = place.CountBlows(kind == OnOpenWater::Boss ? "Scoop" : "Puddle");
        return Fight{blows, StageManager::instance().LampsBeyondReach()};
    };
    constexpr int kFirst = 31, kBoss = 33;  // those before are passed
    for (const float risen : {0.f, 3.f}) {
        SCOPED_TRACE(risen);
        EXPECT_LT(fightAt(OnOpenWater::Room, kFirst, risen).blows, 1) << "they fall at a touch";
        EXPECT_LT(fightAt(OnOpenWater::Room, kFirst, risen).lampsBeyond, 0) << "and hardly hurt him";
        // The same boss, met by one who has risen and by one who is as strong as last time. Right
        // after him, at the next lamp, the advantage has to be used up.
        EXPECT_LT(fightAt(OnOpenWater::Boss, kBoss, risen).blows, 0.7f * fightAt(OnOpenWater::Boss, kBoss, 1).blows);
        EXPECT_GT(fightAt(OnOpenWater::Room, kBoss + 1, risen).blows, 1);
        EXPECT_GT(fightAt(OnOpenWater::Room, kBoss + 1, risen).lampsBeyond, 0);
    }
    EXPECT_GT(fightAt(OnOpenWater::Room, kFirst, 1.5f).blows, 1) << "a level is no great rise";
}

// "7 times the attack" for 44,000 gold, and a late room took 14 seconds in place of 17.
TEST(MonsterActor, OnOpenWaterWhatSomebodyBuysMakesAllRoomsShorterAndTheFirstOnesMost) {
    constexpr float kLevel = 1.48f;
    constexpr int kBest = 36;
    const auto blowsAt = [](int lamp, float grown) {  // times as strong as last time
        OnOpenWater place(OnOpenWater::Room, 1);
        const float attack = place.hero->actorStatus->GetCachedValue(eActorStatus::Attack);
        // The hero is equally strong in all runs; what differs is the attack they remember of him,
        // and so their HP.
        OpenWater::RememberAttack(place.hero->actorId, attack / grown);
        OpenWater::Remember(kBest, "");
        StageManager::instance().playStage = place.lamp.stage = lamp;
        return place.CountBlows("Puddle");
    };
    constexpr int kFirst = 31, kLast = 34;
    for (const float grown : {kLevel, 7.f}) {
        SCOPED_TRACE(grown);
        const float first = blowsAt(kFirst, grown) / blowsAt(kFirst, 1);
        const float last = blowsAt(kLast, grown) / blowsAt(kLast, 1);
        // HP that simply followed the remembered attack would give 1 / 7 = 0.143 for a growth of
        // 7. The test asks for less than 0.85 / 7 = 0.121, and in the first room for a fifth less
        // again.
        EXPECT_LT(last, 0.85f / grown) << "more than he has paid for";
        EXPECT_LT(first, 0.8f * last);
    }
}

TEST(MonsterActor, OnOpenWaterALevelIsFeltForAnEvening) {
    const auto blowsAfter = [](int walks, float strength) {  // with half as much attack again
        OnOpenWater place(OnOpenWater::Boss, strength);
        const float attack = place.hero->actorStatus->GetCachedValue(eActorStatus::Attack);
        // The first memory is two thirds of his attack, and each walk after it adds one of his
        // full attack. Twenty walks stand for foes that are used to him, none for the evening on
        // which he has risen.
        OpenWater::RememberAttack(place.hero->actorId, attack / 1.5f);
        for (int walk = 0; walk < walks; ++walk) OpenWater::RememberAttack(place.hero->actorId, attack);
        return place.CountBlows("Scoop");
    };
    constexpr int kEvening = 5;
    for (const float lamp : {0.01f, 1.f, 100.f}) {
        const float usual = blowsAfter(20, lamp);
        EXPECT_LT(blowsAfter(0, lamp), 0.85f * usual) << lamp;
        EXPECT_GT(blowsAfter(kEvening, lamp), 0.9f * usual) << lamp << ": they know him by then";
    }
}

// "48% harder" made no difference to the boss for whom it was bought.
TEST(MonsterActor, OnOpenWaterTheBossWhoEndedAWalkIsNoStrongerWhenHeComesBack) {
    constexpr int kLamp = 15;
    OnOpenWater here(OnOpenWater::Boss, 1);
    StageManager& stage = StageManager::instance();
    stage.playStage = kLamp;
    const float before = stage.currentMonstrStandardHp();
    // What is read from the stage contains FoesLast, so it is divided out before it is remembered;
    // the half then shows as half when it is read again.
    OpenWater::RememberBoss(here.hero->actorId, kLamp, before / stage.FoesLast() / 2);
    EXPECT_NEAR(stage.currentMonstrStandardHp(), before / 2, 0.01f * before);
    // A later memory replaces the one before. Twice the usual HP is not taken over: the usual
    // value is the upper limit.
    OpenWater::RememberBoss(here.hero->actorId, kLamp, 2 * before);
    EXPECT_FLOAT_EQ(stage.currentMonstrStandardHp(), before) << "nor stronger than for whoever comes";
    OpenWater::RememberBoss("Actor1002", kLamp, before / 100);
    EXPECT_FLOAT_EQ(stage.currentMonstrStandardHp(), before) << "that was somebody else";
}

// He came with three skills in place of five, and the boss stood for a minute.
TEST(MonsterActor, OnOpenWaterTheBossFallsSoonerToWhoeverIsBroughtBackToHim) {
    OnOpenWater here(OnOpenWater::Boss, 1);
    StageManager& stage = StageManager::instance();
    stage.playStage = OpenWater::LastLamp();
    OpenWater::RememberAttack(here.hero->actorId, here.hero->actorStatus->GetCachedValue(eActorStatus::Attack));
    OpenWater::Remember(OpenWater::LastLamp(), "");
    const float usual = stage.currentMonstrStandardHp();
    // The boss at the last lamp stays the same, but the last walk now ended just before him. That
    // difference alone has to bring him below 0.7 of his usual HP.
    OpenWater::Remember(OpenWater::LastLamp() - 1, "");
    EXPECT_LT(stage.currentMonstrStandardHp(), 0.7f * usual);
}

// The Sea, in Person lost its HP no faster after a level that had brought "48% harder", and stood for 85 seconds.
TEST(MonsterActor, OnOpenWaterEachLevelShowsInTheBarOfABossHoweverManySkillsStrikeHim) {
    const auto secondsFor = [](int lacking, bool isLast) {  // levels
        constexpr float kLevel = 1.48f;
        OnOpenWater here(OnOpenWater::Boss, 1);
        if (isLast) StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
        // Sets the lamp to what a hero with so many levels more would be ready for: 1.48 times the
        // present attack for one level, 2.19 times for two.
        here.lamp.standardAtk = here.hero->actorStatus->GetCachedValue(eActorStatus::Attack) *
                                std::pow(kLevel, float(lacking)) /
                                TableDataManager::instance().GetGlobalConstantFloat("OpenWaterReadyAttack");
        MonsterActor& boss = here.scene.AddMonster("Scoop", {0, 0, 8});
        here.scene.Frames(2);
        boss.EnableAI(false);
        const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
        int seconds = 0;
        for (float left = 1; left > 0 && seconds < 100; ++seconds) {
            // Each second brings a blow worth the whole bar, and what Soften lets through is taken
            // from a share kept here. The real HP is not touched. The bound of 100 ends the loop
            // for a boss who would not fall.
            left -= BossPace::instance().Soften(hp, boss) / hp;
            here.scene.Run(1);
        }
        return seconds;
    };
    for (const bool isLast : {false, true}) {
        const int ready = secondsFor(0, isLast), oneLess = secondsFor(1, isLast), twoLess = secondsFor(2, isLast);
        EXPECT_GE(ready, 18) << "he shows what he can do";
        // A level has to add more than a fifth in time. With 18 seconds for who is ready, one
        // level less takes at least 22 and two at least 27, and 55 is the most.
        EXPECT_GT(float(oneLess), 1.2f * float(ready)) << isLast;
        EXPECT_GT(float(twoLess), 1.2f * float(oneLess)) << isLast;
        EXPECT_LE(twoLess, 55) << isLast;
    }
}

// The Queen and the Kite lost a seventh of their HP in half a minute, and did the same for 107 seconds.
TEST(MonsterActor, OnOpenWaterABossFallsWithinAMinuteAlsoToWhoHardlyReachesHim) {
    OnOpenWater here(OnOpenWater::Boss, 1);
    here.lamp.standardAtk *= 10;  // for somebody far stronger
    MonsterActor& boss = here.scene.AddMonster("Scoop", {0, 0, 8});
    here.scene.Frames(2);
    boss.EnableAI(false);
    const float hp = boss.actorStatus->GetValue(eActorStatus::MaxHp);
    int seconds = 0;
    for (; boss.actorStatus->GetHPRatio() > 0 && seconds < 200; ++seconds) {
        // Half a percent of the bar each second would take 200 seconds at weariness 1. Weariness
        // is part of the blow before it is softened, and the two together have to end the fight
        // after 41 to 64 seconds.
        boss.actorStatus->AddHP(-BossPace::instance().Soften(0.005f * hp * boss.weariness(), boss));
        here.scene.Run(1);
    }
    EXPECT_GT(seconds, 40);
    EXPECT_LT(seconds, 65);
}

// Three blows of 30% in a row were a wall.
TEST(MonsterActor, OnOpenWaterNoGreatBlowOfABossFollowsAnother) {
    OnOpenWater here(OnOpenWater::Boss, 100);
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    ActorStatus& health = *here.hero->actorStatus;
    const float maxHp = health.GetValue(eActorStatus::MaxHp);
    std::array<bool, 6> great{};
    for (bool& isGreat : great) {
        // Filled up to the same 90 % before each blow, so that a difference between the answers
        // comes from what went before and not from his HP.
        health.SetHpRatio(0.9f);
        // Nine whole bars are asked for each time, and great is what still takes more than a fifth
        // of one. At five seconds apart every second blow has to be a small one.
        isGreat = GentleBlows::instance().Soften(9 * maxHp, health) > 0.2f * maxHp;
        here.scene.Run(5);
    }
    EXPECT_EQ(great, (std::array{true, false, true, false, true, false}));
}

TEST(MonsterActor, OnOpenWaterWhatIsBeatenAgainAndAgainFallsInPassing) {
    // Each entry is a walk and the lamp it reached, the oldest first, while the room measured is
    // at lamp 17.
    const auto blowsAfter = [](const std::vector<int>& walks) {
        OnOpenWater place(OnOpenWater::Room, 100);
        StageManager::instance().playStage = place.lamp.stage = 17;
        for (const int lit : walks) OpenWater::Remember(lit, "");
        return place.CountBlows("Puddle");
    };
    const float passing = blowsAfter({27});
    EXPECT_LT(passing, 3);
    EXPECT_GT(blowsAfter({17}), 10 * passing) << "where he turns it is still a fight";
    // One walk to 36 is followed by two that ended at 12, short of this room, so the best alone
    // must not decide.
    EXPECT_GT(blowsAfter({36, 12, 12}), 10 * passing) << "one lucky walk makes nobody strong";
}

TEST(MonsterActor, AResumedRunHasTheSameElites) {
    BattleScene scene;
    StageTableData row = *StageManager::instance().currentStageTableData;
    row.createEliteRate = 0.5f;
    StageManager::instance().currentStageTableData = &row;
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    ClientSaveData::instance().OnEnterGame(false, "run");
    const auto spawn = [&] {
        // Counting starts anew in both rounds, so the second asks about the same numbers as the
        // first.
        battle.monsterIndex = 0;
        std::vector<MonsterActor*> monsters;
        for (int i = 0; i < 8; ++i) monsters.push_back(&Spawn());
        // Set before the frames in which elites are chosen. It has to be left out of the numbering
        // as well, or the string of the second round would be shifted against the first.
        monsters[2]->summonMonster = true;  // marked by whoever has called it, and never counted
        scene.Frames(2);
        std::string elites;
        for (MonsterActor* monster : monsters) {
            elites += monster->eliteMonster ? 'E' : '.';
            // Gives them back to the pool, alive, so that the next round starts without them.
            monster->object().SetActive(false);
        }
        return elites;
    };
    const std::string first = spawn();
    EXPECT_NE(first.find('E'), std::string::npos);
    EXPECT_EQ(first[2], '.');
    // From here on the choice comes from what the first round has kept, and has to give the same
    // string, letter by letter.
    battle.useCachedEliteInfo = true;
    EXPECT_EQ(spawn(), first);
}

TEST(MonsterActor, AnAllyThatIsTakenAwayLeavesAllCounts) {
    BattleScene scene;
    scene.AddHero("Actor0201");
    scene.Frames(2);
    MonsterActor& ally = Spawn();
    // The team is settled in the first frames of the first life, so this has to be set before they
    // run.
    ally.reservedAllyTeam = true;
    scene.Frames(2);
    EXPECT_EQ(ally.team->teamId(), 0);
    EXPECT_EQ(Enemies(), 0);
    EXPECT_EQ(BattleInstanceManager::instance().GetLiveMonsterList().size(), 1u);
    // Switched off without dying: the way out of the list must not depend on a death.
    ally.object().SetActive(false);
    EXPECT_TRUE(BattleInstanceManager::instance().GetLiveMonsterList().empty());
}

TEST(MonsterActor, OnlyFoesHaveALineOfTheirOwn) {
    BattleScene scene;
    scene.AddHero("Actor0201");
    MonsterActor &foe = Spawn(), &ally = Spawn(Vec3(3, 0, 5));
    ally.reservedAllyTeam = true;
    scene.Frames(2);
    const int line = ShaderPropertyId("_OutlineColor");
    EXPECT_GT(OwnMaterialsWith(foe.object(), line).front()->GetColor(line).a, 0);
    EXPECT_EQ(OwnMaterialsWith(ally.object(), line).front()->GetColor(line).a, 0);
}

// In a crowd all were as bright, and as red, as the one who was about to strike.
TEST(MonsterActor, OnlyWhoeverIsAboutToStrikeIsRedAndInFullLight) {
    BattleScene scene;
    scene.AddHero("Actor0201").EnableAI(false);
    const MonsterActor& foe = scene.AddMonster("Kettlecrab", {0, 0, 4});
    scene.Frames(2);
    const MeshRenderer& part = *foe.object().GetInChildren<MeshRenderer>();
    const int line = ShaderPropertyId("_OutlineColor");
    // Reads the outline, not the body: much red and little green, so neither a white nor a yellow
    // line passes.
    const auto isRed = [&] {
        const Color color = OwnMaterialsWith(foe.object(), line).front()->GetColor(line);
        return color.r > 0.8f && color.g < 0.3f;
    };
    const float usual = part.yields;
    EXPECT_GT(usual, 0.5f);
    EXPECT_FALSE(isRed());
    EXPECT_TRUE(scene.RunUntil([&] { return part.yields < 0.1f; }, 8));
    EXPECT_TRUE(isRed());
    // Compared exactly, for the value from before the strike has to come back, not one close to
    // it.
    EXPECT_TRUE(scene.RunUntil([&] { return part.yields == usual; }, 3)) << "he has struck";
    EXPECT_FALSE(isRed());
}
