/*
 * Sets monsters before one hero and checks what each does that others don't: what it leaves behind
 * when it falls, what shields it, how it comes closer. Meet places a monster straight ahead with
 * its AI on, and each test then decides who acts. The hero's AI stays on where he has to strike,
 * and is turned off where he is to be a target or a bystander. RunUntil both waits and answers
 * whether something came true in time, so checks in a row follow the course of one fight, and
 * their order matters.
 */
#include "engine/animation/animator.h"
#include "engine/animation/figure.h"
#include "engine/core/scene_object.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"

// What is special about the monsters of each chapter, each against Pell.

namespace {

class LateMonsters : public BattleScene, public testing::Test {
protected:
    PlayerActor& hero = AddHero("Actor0201");

    // The distance is along z from the origin. The AI is left on, so a test that wants the monster
    // still has to turn it off after this.
    MonsterActor& Meet(const std::string& address, float distance = 4) {
        MonsterActor& monster = AddMonster(address, {0, 0, distance});
        Frames(2);
        return monster;
    }
    /// It outlasts the test.
    static void MakeLasting(MonsterActor& monster) { TestFight::SetStatus(monster, eActorStatus::MaxHp, 1e6f); }
    // Also asked of monsters that have already fallen, through the reference Meet returned.
    static bool Lives(const MonsterActor& monster) { return !monster.actorStatus->IsDie(); }
};

}  // namespace

TEST_F(LateMonsters, AKegRollsOverItsOwnFolk) {
    hero.EnableAI(false);
    MonsterActor& keg = Meet("Kegling", 5);
    MonsterActor& between = AddMonster("Puddle", {0, 0, 3});
    between.EnableAI(false);
    // The keg comes from z 5, the other stands at 3 and the hero at 0, so the blow to its own folk
    // is awaited before the one to him.
    EXPECT_TRUE(RunUntil([&] { return between.actorStatus->GetHPRatio() < 1; }, 8));
    EXPECT_EQ(keg.actorStatus->GetHPRatio(), 1);
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 8));
}

TEST_F(LateMonsters, GasTakesItsOwnFolkAlongAndNobodyElse) {
    hero.EnableAI(false);
    MonsterActor& gas = Meet("BurstingLampwisp", 2);
    MonsterActor& near = AddMonster("Boater", {2, 0, 2});
    MonsterActor& far = AddMonster("SmallBoater", {0, 0, 7});
    for (MonsterActor* monster : {&gas, &near, &far}) monster->EnableAI(false);
    Frames(2);
    // Taking exactly the health it has left ends it without a blow from anybody. Gas, hero and
    // near are placed so that both others are 2 m from it: near has to fall and the hero has to
    // stay whole. The far one is 5 m away.
    gas.actorStatus->AddHP(-gas.actorStatus->GetHP());
    BattleScene::Run(1);
    EXPECT_FALSE(Lives(near));
    EXPECT_TRUE(Lives(far));
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1);
}

TEST_F(LateMonsters, HoneyHoldsWhoeverWalksThroughIt) {
    hero.EnableAI(false);
    MonsterActor& jar = Meet("Honeyjar");
    MonsterActor& beside = AddMonster("Puddle", {1, 0, 4});
    for (MonsterActor* monster : {&jar, &beside}) monster->EnableAI(false);
    hero.transform().SetPosition({0, 0, 3});
    // Reads the status value rather than how fast anybody moves, as both stand still here.
    const auto speed = [](const Actor& actor) { return actor.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate); };
    // Read before the jar ends, since each is compared with its own value. The hero's has to come
    // back to exactly this one within 6 seconds.
    const float dry = speed(hero), dryBeside = speed(beside);
    jar.actorStatus->AddHP(-jar.actorStatus->GetHP());
    BattleScene::Run(1);
    EXPECT_LT(speed(hero), dry);
    EXPECT_LT(speed(beside), dryBeside);
    EXPECT_TRUE(RunUntil([&] { return speed(hero) == dry; }, 6));
}

TEST_F(LateMonsters, ACubeFallsIntoTwo) {
    hero.EnableAI(false);
    MonsterActor& cube = Meet("Saltcube", 6);
    cube.EnableAI(false);
    // Kept as a reference, so that the condition below sees the list as it is in each frame.
    const auto& alive = BattleInstanceManager::instance().GetLiveMonsterList();
    cube.actorStatus->AddHP(-cube.actorStatus->GetHP());
    // Ends early, and fails, if there is even one frame without a living monster between the fall
    // of the cube and the coming of its two halves.
    EXPECT_FALSE(RunUntil([&] { return alive.empty(); }, 0.7f)) << "nobody has won between the two";
    EXPECT_FALSE(Lives(cube));
    EXPECT_EQ(alive.size(), 2);
}

TEST_F(LateMonsters, AParasolHoldsWhatComesFromAhead) {
    MonsterActor& brolly = Meet("Brolly", 3);
    MakeLasting(brolly);
    brolly.EnableAI(false);
    // Faces the monster the given way and tells whether the hero, whose AI is on, takes health
    // from it in 2 seconds of its attack. It goes through Idle first, so that both calls begin
    // alike.
    const auto isHurt = [&](float facing) {
        brolly.actionController->animator->CrossFade(AnimatorHash("Idle"), 0);
        BattleScene::Run(0.5f);
        brolly.transform().SetRotation(Euler(0, facing, 0));
        brolly.actionController->animator->CrossFade(AnimatorHash("Attack"), 0);
        BattleScene::Run(0.5f);
        // Measured only half a second into the attack, so blows from before the parasol is up
        // don't count.
        const float hp = brolly.actorStatus->GetHP();
        BattleScene::Run(2);
        return brolly.actorStatus->GetHP() < hp;
    };
    // At 180 degrees it looks down towards the hero, at 0 away from him.
    EXPECT_FALSE(isHurt(180));
    EXPECT_TRUE(isHurt(0));
}

TEST_F(LateMonsters, ASeahorseHoldsABlowOffItsFolk) {
    hero.EnableAI(false);
    Meet("Podhorse", 6);
    const MonsterActor& beside = AddMonster("Puddle", {1.5f, 0, 6});
    const auto hasBubble = [&] {
        return beside.affectorProcessor->IsContinuousAffectorType(eAffectorType::CountBarrier);
    };
    // The hero's AI is off, so nobody strikes the bubble, and its end can only come from itself.
    EXPECT_TRUE(RunUntil(hasBubble, 40));
    EXPECT_TRUE(RunUntil([&] { return !hasBubble(); }, 6)) << "it bursts by itself";
}

TEST_F(LateMonsters, ABubbleHasToBreakFirst) {
    MonsterActor& snail = Meet("Pearlsnail");
    snail.EnableAI(false);
    const auto hasBubble = [&] {
        return snail.affectorProcessor->IsContinuousAffectorType(eAffectorType::CountBarrier);
    };
    // An assertion, as the rest means nothing if there is no bubble to begin with.
    ASSERT_TRUE(hasBubble());
    EXPECT_TRUE(RunUntil([&] { return !hasBubble(); }, 6));
    // Looked at in the frame in which the bubble is gone: the blow that broke it must not have
    // reached the snail.
    EXPECT_EQ(snail.actorStatus->GetHPRatio(), 1);
    EXPECT_TRUE(RunUntil([&] { return !Lives(snail); }, 6));
}

TEST_F(LateMonsters, AShutLidKeepsEverythingOutForAWhile) {
    MonsterActor& crab = Meet("Lidcrab", 2);
    MakeLasting(crab);
    const auto isShut = [&] { return crab.affectorProcessor->IsContinuousAffectorType(eAffectorType::Invincible); };
    ASSERT_TRUE(RunUntil(isShut, 8));
    // Taken as soon as the lid is shut. The hero goes on striking, so the same health 1.5 seconds
    // later means that his blows do nothing, and less of it soon after means that the lid is open
    // again.
    const float hp = crab.actorStatus->GetHP();
    BattleScene::Run(1.5f);
    EXPECT_EQ(crab.actorStatus->GetHP(), hp);
    EXPECT_TRUE(RunUntil([&] { return crab.actorStatus->GetHP() < hp; }, 2));
}

TEST_F(LateMonsters, ALidcrabComesAfterWhoeverWalksAway) {
    hero.EnableAI(false);
    MonsterActor& crab = Meet("Lidcrab", 1.5f);
    ASSERT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 6));
    hero.transform().SetPosition({0, 0, -8});
    // He now stands at z -8. From 1.5 to beyond -4 the crab has to cover at least 5.5 m.
    EXPECT_TRUE(RunUntil([&] { return crab.transform().position().z < -4; }, 15));
}

TEST_F(LateMonsters, AReedShootsAndIsGone) {
    MonsterActor& reed = Meet("Emberreed", 2.5f);
    hero.EnableAI(false);
    // Gone means carried more than 100 m up, not removed, so the same reference tells when it is
    // back on the ground. It was met at 2.5 m and has to come back farther from him, beyond 3.9.
    EXPECT_TRUE(RunUntil([&] { return reed.transform().position().y > 100; }, 8));
    EXPECT_TRUE(RunUntil([&] { return reed.transform().position().y < 1; }, 2));
    EXPECT_GT(Length(reed.transform().position() - hero.transform().position()), 3.9f);
}

TEST_F(LateMonsters, TheGroundBurnsWhereASkipHasRun) {
    hero.EnableAI(false);
    MonsterActor& skip = Meet("Cinderskip");
    EXPECT_TRUE(RunUntil([&] { return Length(skip.transform().position() - Vec3(0, 0, 4)) > 1.5f; }, 4));
    hero.transform().SetPosition(skip.transform().position());
    // He is put where the skip is now, and its AI is stopped so that it starts nothing new. What
    // hurts him then is the ground.
    skip.EnableAI(false);
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 3));
}

TEST_F(LateMonsters, TheDeckBurnsWhereATarlingFell) {
    hero.EnableAI(false);
    MonsterActor& tarling = Meet("Tarling");
    MonsterActor& beside = AddMonster("Puddle", {1, 0, 4});
    for (MonsterActor* monster : {&tarling, &beside}) monster->EnableAI(false);
    hero.transform().SetPosition({0, 0, 3});
    tarling.actorStatus->AddHP(-tarling.actorStatus->GetHP());
    BattleScene::Run(1);
    // Both he and the other monster are 1 m from the place. One second after the fall he is still
    // whole, another second later both are burnt.
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << "there is time to leave";
    BattleScene::Run(1);
    EXPECT_LT(hero.actorStatus->GetHPRatio(), 1);
    EXPECT_LT(beside.actorStatus->GetHPRatio(), 1);
}

TEST_F(LateMonsters, AHornLosesItsBreathWhenItIsStruck) {
    MonsterActor& horn = Meet("Squallhorn");
    // Called twice on the same fight. The first time the hero strikes the horn, and for 7 seconds
    // nothing may reach him; then his AI is turned off and the horn gets its breath out. It is
    // made lasting so that it survives the first part.
    const auto hurts = [&] { return RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 7); };
    MakeLasting(horn);
    EXPECT_FALSE(hurts());
    hero.EnableAI(false);
    EXPECT_TRUE(hurts());
}

TEST_F(LateMonsters, ABlockFollowsItsHook) {
    hero.EnableAI(false);
    const MonsterActor& block = Meet("Blockeye", 7);
    const auto isClose = [&] { return Length(block.transform().position() - hero.transform().position()) < 2.2f; };
    ASSERT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 8));
    // In the frame of the hit the block is still at least 2.2 m away; within the next second it
    // has to be closer than that. This tells a hook that pulls its owner along from a plain blow
    // at close range.
    EXPECT_FALSE(isClose());
    EXPECT_TRUE(RunUntil(isClose, 1));
}

TEST_F(LateMonsters, WeightsFallBesideWhoeverStandsStill) {
    hero.EnableAI(false);
    MonsterActor& scales = Meet("Scalepan", 5);
    scales.EnableAI(false);
    // The step back comes first because he isn't healed between the passes: he has to come out of
    // it whole for the second to mean anything. 0.9 seconds into the attack he goes 1.5 m back and
    // is missed; without that step he is hit.
    for (const float stepBack : {1.5f, 0.f}) {
        scales.actionController->PlayActionByActionName("Attack");
        BattleScene::Run(0.9f);
        hero.transform().SetPosition(hero.transform().position() - Vec3(0, 0, stepBack));
        BattleScene::Run(1.5f);
        EXPECT_EQ(hero.actorStatus->GetHPRatio() < 1, stepBack == 0);
    }
}

TEST_F(LateMonsters, AMothMendsOthers) {
    hero.EnableAI(false);
    MonsterActor& friendOfIt = Meet("Kettlecrab", 5);
    friendOfIt.EnableAI(false);
    friendOfIt.actorStatus->SetHpRatio(0.5f);
    Meet("Nursemoth", 6);
    // From half health to above 0.6, so a single small gain isn't enough. The moth comes last,
    // when its patient is already hurt.
    EXPECT_TRUE(RunUntil([&] { return friendOfIt.actorStatus->GetHPRatio() > 0.6f; }, 10));
}

TEST_F(LateMonsters, AMineThrowsShotsWhenItEnds) {
    MonsterActor& mine = Meet("Seamine");
    mine.EnableAI(false);
    mine.transform().LookAt(hero.transform().position());
    EXPECT_TRUE(RunUntil([&] { return !Lives(mine); }, 8));
    // Still whole in the very frame in which the mine ends, so what hurts him afterwards comes
    // from its end.
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1);
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 3)) << "he has stood still";
}

TEST_F(LateMonsters, AKettleRisesOnce) {
    MonsterActor& kettle = Meet("Rimekettle");
    kettle.EnableAI(false);
    // The first fall has to be followed by a rise within 4 seconds, the second by none in the same
    // time. That is why the list of the living must be empty at the end.
    for (const bool rises : {true, false}) {
        EXPECT_TRUE(RunUntil([&] { return !Lives(kettle); }, 8));
        EXPECT_EQ(RunUntil([&] { return Lives(kettle); }, 4), rises);
        // Turned off once more after the rise, so that the second round goes like the first.
        if (rises) kettle.EnableAI(false);
    }
    EXPECT_TRUE(BattleInstanceManager::instance().GetLiveMonsterList().empty());
}

/// By one blow others fly far. These rise again, or something comes from where their body lies.
TEST_F(LateMonsters, SomeAreSeenToFallWhereTheyStood) {
    // One blow of this strength is enough, which is the case in which a body would fly.
    TestFight::SetStatus(hero, eActorStatus::Attack, 1e6f);
    for (const char* address : {"Rimekettle", "Seamine", "Staghorn", "Tarling"}) {
        const MonsterActor& monster = Meet(address);
        ASSERT_TRUE(RunUntil([&] { return !Lives(monster); }, 8)) << address;
        BattleScene::Run(0.4f);
        // The body may move away from its actor, so the root of the figure is measured against the
        // actor's own place, along the ground only.
        const SceneObject& model = *monster.object().GetInChildren<Figure>()->object().Find("root");
        EXPECT_LT(Length(Flat(model.transform.position() - monster.transform().position())), 0.6f) << address;
        // Leaves time for what rises again or comes out of the body before the next is met at the
        // same place.
        BattleScene::Run(6);
    }
}

TEST_F(LateMonsters, WhoFliesTakesItsLegsAlong) {
    TestFight::SetStatus(hero, eActorStatus::Attack, 1e6f);
    const MonsterActor& crab = Meet("SmallKettlecrab");
    // Found while it still lives; the distance between the two then tells whether the leg stays
    // whole in flight.
    const SceneObject& hip = *crab.object().FindInTree("thigh1");
    const SceneObject& knee = *crab.object().FindInTree("shin1");
    ASSERT_TRUE(RunUntil([&] { return !Lives(crab); }, 8));
    float longest = 0;
    EXPECT_FALSE(RunUntil(
        [&] { return (longest = std::max(longest, Length(knee.transform.position() - hip.transform.position()))) > 1; },
        0.8f))
        << longest;
}

TEST_F(LateMonsters, NobodyWaitsForAKettleToRise) {
    MonsterActor& kettle = Meet("Rimekettle");
    // Off to the side at (3, 0, 4.5), about 5.4 m from the hero, so he has to turn to it and leave
    // the place of the fallen kettle.
    MonsterActor& other = AddMonster("Puddle", kettle.transform().position() + Vec3(3, 0, 0.5f));
    Frames(2);
    for (MonsterActor* monster : {&kettle, &other}) monster->EnableAI(false);
    kettle.actorStatus->AddHP(-kettle.actorStatus->GetHP());
    ASSERT_FALSE(Lives(kettle));
    // Within 2 seconds, and with the kettle still down at that moment: he has gone on to the other
    // before the rise.
    EXPECT_TRUE(RunUntil([&] { return other.actorStatus->GetHPRatio() < 1; }, 2));
    EXPECT_FALSE(Lives(kettle)) << "it has not risen yet";
}

TEST_F(LateMonsters, ABoneHoldsTheSongHoweverLongItLasts) {
    MonsterActor& whale = Meet("OldSong", 7);
    whale.EnableAI(false);
    hero.EnableAI(false);
    hero.transform().SetPosition({0, 0, -4.5f});
    whale.actionController->animator->CrossFade(AnimatorHash("Song"), 0.05f);
    BattleScene::Run(1.5f);
    // Comes in the midst of the song, to hold it up. The bone has to shelter him through the 4
    // seconds after that as well.
    TestFight::Give(whale, eAffectorType::CannotAction, TableRow(2));
    BattleScene::Run(4);
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << "he stands behind one";
    hero.transform().SetPosition({6, 0, 5});
    // Out in the open he has to be hurt, which shows that the song was still going on and that it
    // was the bone that kept him whole.
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 4));
}

// Red circles lay on the free ground behind the first ones.
TEST_F(LateMonsters, NoBoneOfTheNextVerseFallsWhereOneHidesFromTheFirst) {
    MonsterActor& whale = Meet("OldSong", 7);
    whale.EnableAI(false);
    hero.EnableAI(false);
    for (const float x : {-1.3f, 1.3f}) {
        hero.transform().SetPosition({x, 0, -5.6f});
        // Both passes use the same whale. The 6 seconds at the end let its song run out and may
        // cost him health, so it is refilled here.
        hero.actorStatus->SetHpRatio(1);
        whale.actionController->animator->CrossFade(AnimatorHash("Song"), 0.05f);
        BattleScene::Run(5.8f);
        EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << x;
        BattleScene::Run(6);
    }
}

TEST_F(LateMonsters, TheSongRollsOverTheFloorInWaves) {
    MonsterActor& whale = Meet("OldSong", 7);
    whale.EnableAI(false);
    hero.EnableAI(false);
    // The whale is at z 7, so outside is about 12.5 m from it and inside about 6. After 3.8
    // seconds the wave hasn't come to the first and has already left the second behind.
    const Vec3 outside(2.6f, 0, -5.2f), inside(1.6f, 0, 1.2f);
    hero.transform().SetPosition(outside);
    whale.actionController->animator->CrossFade(AnimatorHash("Song"), 0.05f);
    BattleScene::Run(3.8f);
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << "it has not come that far";
    hero.transform().SetPosition(inside);
    // He stays inside from 3.8 to 5 seconds and is whole; by 9 seconds the next wave has to have
    // caught him there.
    BattleScene::Run(1.2f);
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << "it has passed there";
    BattleScene::Run(4);
    EXPECT_LT(hero.actorStatus->GetHPRatio(), 1) << "the next verse";
}

// He lay over the bone that one had to hide behind.
TEST_F(LateMonsters, TheSingingWhaleCoversNoBone) {
    MonsterActor& whale = Meet("OldSong", 7);
    whale.EnableAI(false);
    hero.EnableAI(false);
    whale.actionController->animator->CrossFade(AnimatorHash("Song"), 0.05f);
    // These add up: the bones are looked for 2.5 and then 6.5 seconds into the song.
    for (const float verse : {2.5f, 4.f}) {
        BattleScene::Run(verse);
        // Read anew for each verse, as the whale may have moved.
        const float he = whale.transform().position().z;
        const auto isBoneBetween = [&](float from, float to) {
            // Tries five lines side by side, at x -1, -0.5, 0, 0.5 and 1, and one wall on any of
            // them is enough. Steps of a half are exact in a float, so the last one isn't lost.
            for (float x = -1; x <= 1; x += 0.5f)
                if (TargetingProcessor::CheckWall({x, 0, from}, {x, 0, to}, 0.3f)) return true;
            return false;
        };
        // With the whale at z 7 there has to be a bone between -2 and 5, where one can use it, and
        // none between 6 and 12.
        EXPECT_TRUE(isBoneBetween(he - 9, he - 2));
        EXPECT_FALSE(isBoneBetween(he - 1, he + 5)) << "behind him nobody sees it";
    }
}

TEST_F(LateMonsters, CoralGrowsForAWhileWhereAStaghornFell) {
    MonsterActor& staghorn = Meet("Staghorn");
    staghorn.EnableAI(false);
    // Kept from before the fall, as the coral is looked for where it stood.
    const Vec3 place = staghorn.transform().position();
    const auto isCover = [&] {
        return TargetingProcessor::CheckWall(place - kForward * 2.f, place + kForward * 2.f, 0.3f);
    };
    // The staghorn itself must not count as cover, or the check after its fall would prove
    // nothing. The hero is the one who brings it down.
    EXPECT_FALSE(isCover());
    EXPECT_TRUE(RunUntil([&] { return !Lives(staghorn); }, 8));
    EXPECT_TRUE(RunUntil(isCover, 2));
    EXPECT_TRUE(RunUntil([&] { return !isCover(); }, 11));
}

TEST_F(LateMonsters, ASnailDrawsWhoeverStandsStill) {
    hero.EnableAI(false);
    const MonsterActor& snail = Meet("Moonsnail", 4.4f);
    // Measured between the two, so it doesn't matter which of them moves.
    const auto distance = [&] { return Length(snail.transform().position() - hero.transform().position()); };
    EXPECT_TRUE(RunUntil([&] { return distance() < 2.4f; }, 6));
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 6));
}

/// Each in a way of its own: by touch, by its spines, by tones beside and between which one could stand.
TEST_F(LateMonsters, SmallOnesOfTheReefsHurtWhoeverStandsStill) {
    hero.EnableAI(false);
    for (const char* address : {"Flickshrimp", "Urchin", "Ribling", "Jawharp", "Shardling", "Inkpot"}) {
        MonsterActor& monster = Meet(address);
        EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 10)) << address;
        // Ended by hand, then 5 seconds pass, and only then is he healed. In this order nothing
        // that lingers from one monster is taken for a blow of the next.
        monster.actorStatus->AddHP(-monster.actorStatus->GetHP());
        BattleScene::Run(5);
        hero.actorStatus->SetHpRatio(1);
    }
}

TEST_F(LateMonsters, InkHoldsWhoeverStandsInItForAsLongAsItLies) {
    hero.EnableAI(false);
    MonsterActor& pot = Meet("Inkpot");
    const auto speed = [&] { return hero.actorStatus->GetValue(eActorStatus::MoveSpeedAddRate); };
    const float dry = speed();
    ASSERT_TRUE(RunUntil([&] { return speed() < dry; }, 10));
    // The ink has to outlast its pot: 2 seconds later he is still slowed, and within another 4 he
    // has exactly the value from before.
    pot.actorStatus->AddHP(-pot.actorStatus->GetHP());
    BattleScene::Run(2);
    EXPECT_LT(speed(), dry);
    EXPECT_TRUE(RunUntil([&] { return speed() == dry; }, 4));
}

TEST_F(LateMonsters, AForkPlaysTheSameRowTwice) {
    hero.EnableAI(false);
    Meet("Forkling", 5);
    ASSERT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 6));
    // Taken in the frame of the first hit, so the second has to follow within 1.1 seconds of it.
    const float hp = hero.actorStatus->GetHP();
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHP() < hp; }, 1.1f));
}

TEST_F(LateMonsters, WhoWalksOnIsNotThereWhenKelpComesUp) {
    hero.EnableAI(false);
    Meet("Kelpreed");
    int hits = 0;
    for (float z = 0; z > -8; z -= 0.02f) {  // at two metres a second
        hero.transform().SetPosition({0, 0, z});
        Frames(1);
        // He is never healed on the way, so one hit goes on counting in each frame after it, and a
        // blow anywhere along the 8 m is noticed.
        hits += hero.actorStatus->GetHPRatio() < 1;
    }
    EXPECT_EQ(hits, 0);
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 8)) << "who stands is hurt";
}

TEST_F(LateMonsters, AClockcrabRunsDownAfterItsBlow) {
    hero.EnableAI(false);
    MonsterActor& crab = Meet("Clockcrab", 2);
    const auto rests = [&] { return crab.affectorProcessor->IsContinuousAffectorType(eAffectorType::MonsterSleeping); };
    ASSERT_TRUE(RunUntil(rests, 8));
    // The place where it comes to rest. For 1.5 seconds it may not stray more than 0.1 m from
    // there, and the rest has to end within 2 more.
    const Vec3 place = crab.transform().position();
    BattleScene::Run(1.5f);
    EXPECT_LT(Length(crab.transform().position() - place), 0.1f);
    EXPECT_TRUE(RunUntil([&] { return !rests(); }, 2));
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 8));
    // From here the last check needs a fresh blow.
    hero.actorStatus->SetHpRatio(1);
    EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 8)) << "it goes on";
}

TEST_F(LateMonsters, LinesAndRowsStrikeWhoStandsOnThem) {
    hero.EnableAI(false);
    struct Case {
        const char *who, *move;
        Vec3 place;
    };
    for (const auto& [who, move, place] :
         {Case{"WrongMoon", "Figure", {0.5f, 0, -0.46f}}, Case{"Organist", "Tune", {0.5f, 0, -0.46f}}}) {
        // About 30 m from where the hero is put, so the move itself has to reach that far.
        MonsterActor& boss = AddMonster(who, {0, 0, 30});
        Frames(2);
        boss.EnableAI(false);
        hero.actorStatus->SetHpRatio(1);
        hero.transform().SetPosition(place);
        // Play starts the state at once, without a blend, so the 2.5 seconds are those of the move
        // itself.
        boss.actionController->animator->Play(Animator::Hash(move));
        EXPECT_TRUE(RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 2.5f)) << who;
    }
}

TEST_F(LateMonsters, WhoIsNailedDownWhileItDivesGoesOnWithTheSameDive) {
    hero.EnableAI(false);
    MonsterActor& queen = Meet("MothQueen", 5);
    queen.EnableAI(false);
    MakeLasting(queen);
    Animator& animator = *queen.actionController->animator;
    const auto plays = [&](const char* state) {
        return animator.GetCurrentStateInfo().fullPathHash == Animator::Hash(state);
    };
    animator.Play(Animator::Hash("Waltz"));
    // The nail has to come in the middle of the rush, so the test goes no further if there is
    // none.
    ASSERT_TRUE(RunUntil([&] { return queen.affectorProcessor->IsContinuousAffectorType(eAffectorType::Rush); }, 2));
    TestFight::Give(queen, eAffectorType::CannotMove, TableRow(4));
    BattleScene::Run(3.5f);
    // She has to be in the same state 3.5 seconds after being nailed down, neither thrown out of
    // it nor gone on to the next.
    EXPECT_TRUE(plays("Waltz"));
    // In this order, each looked for only once the one before it was seen. A jump from Waltz
    // straight to Pant would fail at WaltzOn.
    for (const char* next : {"WaltzOn", "WaltzEnds", "Pant"})
        EXPECT_TRUE(RunUntil([&] { return plays(next); }, 4)) << next;
}
