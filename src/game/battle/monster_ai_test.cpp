/*
 * Plays short battles frame by frame and checks what the monsters do in them: when they strike,
 * how near they come, and how they leave room for each other. BrainScene gives one monster a
 * chosen list of states, while other tests put groups or bosses into a plain BattleScene. A strike
 * is read from the animation state and not from the AI's own flags, so what counts is what shows.
 * Places and times are partly drawn at random, so many limits are ranges or shares. Several long
 * fights fill up the hero's HP each frame so that he outlasts them.
 */
#include "game/battle/monster_ai.h"

#include <algorithm>

#include "data/stage_rows.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/physics/collider.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/ground.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/mecanim_state.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/seen_shape.h"

namespace {

/// A hero who does nothing, and a monster six metres ahead of him that attacks for a second.
struct BrainScene : BattleScene {
    PlayerActor& hero;
    MonsterActor& monster;
    MonsterAI& brain;

    explicit BrainScene(std::vector<MonsterAI::eStateType> states)
        : hero(AddHero("Actor0201", {0, 0, -3})),
          monster(AddMonster("Puddle", {0, 0, 3}, R"({ "type": "MeState", "state": "Attack", "EndTime": 0.6 })")),
          brain(*monster.monsterAI) {
        Frames(2);
        hero.EnableAI(false);
        brain.useStateList = std::move(states);
        // An empty list still needs a first state. Chase then stands outside the list, which
        // DoesNothingWhenItsFirstStateIsNotUsed relies on.
        brain.startState = brain.useStateList.empty() ? MonsterAI::Chase : brain.useStateList[0];
        brain.startDelayRange = Vec2(0);
        // Both ends of the range are the same, which leaves nothing to chance, though Breath still
        // scales the pause.
        brain.attackDelayTimeRange = Vec2(0.5f);
        // Comes last, so that the brain starts over with the settings above.
        brain.InitializeAI();
    }
    float distance() const { return Length(monster.transform().position() - hero.transform().position()); }
    bool Attacks() const { return monster.actionController->mecanimState->IsState(eMecanimState::Attack); }
    // Counts beginnings: a frame with a strike after one without. A strike under way at the call
    // isn't counted, and two that follow each other without a frame between them count as one.
    int CountAttacks(float seconds) {
        int count = 0;
        bool before = Attacks();
        for (float time = 0; time < seconds; time += Time::kStep) {
            Frames(1);
            count += Attacks() && !before;
            before = Attacks();
        }
        return count;
    }
};

}  // namespace

TEST(MonsterAI, ComesAsNearAsItWantsThenStrikesAndWaits) {
    BrainScene scene({MonsterAI::Chase, MonsterAI::AttackAction, MonsterAI::AttackDelay});
    scene.brain.chaseDistanceRange = Vec2(2);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.Attacks(); }, 5));
    // The reach of CheckArrival: 2 m squared, both radii together squared, and 0.01 on top, which
    // gives 2.16 m.
    EXPECT_NEAR(scene.distance(), std::sqrt(4 + 0.8f * 0.8f + 0.01f), 0.1f);
    // The hero stands towards negative z, so this means that the monster faces him.
    EXPECT_LT(scene.monster.transform().forward().z, -0.99f);
    // A strike of a second and half a second between two.
    const int attacks = scene.CountAttacks(6);
    // Six seconds hold four rounds of about 1.5 s. The strike at which RunUntil stopped isn't
    // counted, and the last one may fall past the end.
    EXPECT_GE(attacks, 3);
    EXPECT_LE(attacks, 4);
}

TEST(MonsterAI, GivesUpAChaseWithoutAStrike) {
    BrainScene scene({MonsterAI::Chase, MonsterAI::AttackAction});
    scene.brain.chaseCancelTimeRange = Vec2(0.5f);
    // 14 m away, too far to reach in the half second after which a chase is cancelled.
    scene.hero.transform().SetPosition({0, 0, -11});
    EXPECT_EQ(scene.CountAttacks(3), 0);
    // Now a cancelled chase leaves _currentState alone, so the next step is the strike, from
    // wherever he stands.
    scene.brain.cancelLeadsToAttack = true;
    EXPECT_GE(scene.CountAttacks(3), 1);
}

TEST(MonsterAI, StrikesAgainWhenASignalAsksForIt) {
    BrainScene scene({MonsterAI::AttackAction, MonsterAI::AttackDelay});
    // So long a pause that a second strike within the test can only come from the signal.
    scene.brain.attackDelayTimeRange = Vec2(100);
    ASSERT_TRUE(scene.RunUntil([&] { return scene.Attacks(); }, 1));
    // Has to be set while the first strike is running: UpdateAttackAction reads it when that
    // strike ends, waits the 0.4 s and clears it, so that exactly one more follows.
    scene.brain.standbyContinuousAttack = true;
    scene.brain.standbyContinuousAttackDelay = 0.4f;
    EXPECT_EQ(scene.CountAttacks(5), 1);
}

TEST(MonsterAI, StrikesAgainOnlyWhenItsRushIsOver) {
    BrainScene scene({MonsterAI::AttackAction, MonsterAI::AttackDelay});
    AffectorValueLevelTableData rush;
    rush.fValue1 = 0.5f;  // four seconds, to a place before him
    rush.iValue1 = 1;
    rush.fValue3 = -4;
    rush.iValue2 = -1;
    scene.monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Rush, rush, &scene.monster);
    // These three seconds lie within the rush of four, and the next three reach two seconds past
    // it.
    EXPECT_EQ(scene.CountAttacks(3), 0);
    EXPECT_GE(scene.CountAttacks(3), 1);
}

TEST(MonsterAI, StandsStillWhileItCannotAct) {
    BrainScene scene({MonsterAI::Chase});
    scene.Run(0.5f);
    const float before = scene.distance();
    scene.monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                      ContinuousAffector::Lasting(1), &scene.hero);
    // Ends 0.1 s before the state does. The second after it then leaves 0.9 s of walking for the
    // half metre asked for.
    scene.Run(0.9f);
    EXPECT_NEAR(scene.distance(), before, 0.1f);
    scene.Run(1);
    EXPECT_LT(scene.distance(), before - 0.5f);
}

TEST(MonsterAI, DoesNothingWhenItsFirstStateIsNotUsed) {
    BrainScene scene({});
    scene.Run(2);
    // The 6 m at which BrainScene sets them, from z = 3 to z = -3.
    EXPECT_NEAR(scene.distance(), 6, 0.01f);
    EXPECT_EQ(scene.brain.targetActor, &scene.hero) << "but it has seen him";
}

TEST(MonsterAI, WalksAboutWithinTheWalls) {
    BrainScene scene({MonsterAI::RandomMove, MonsterAI::StraightMove});
    scene.brain.moveTimeRange = scene.brain.straightMoveTimeRange = Vec2(1);
    scene.brain.refreshTickTimeRange = scene.brain.straightRefreshTickTimeRange = Vec2(0.4f);
    // Near a corner, so that many of the directions drawn lead towards a wall.
    scene.monster.transform().SetPosition({10.5f, 0, 10.5f});
    const Vec3 start = scene.monster.transform().position();
    for (int i = 0; i < 20; ++i) {
        scene.Run(0.5f);
        const Vec3 position = scene.monster.transform().position();
        // The larger of the two coordinates covers all four walls at once. It is looked at twice a
        // second for ten seconds.
        EXPECT_LT(std::max(std::fabs(position.x), std::fabs(position.z)), 11.6f);
    }
    EXPECT_GT(Length(scene.monster.transform().position() - start), 0.5f);
}

// Whoever strikes from afar stayed beyond the edge of the picture.
TEST(MonsterAI, WhoIsLeftOverComesCloser) {
    BrainScene scene({MonsterAI::RandomMove});
    scene.BecomeRoom();
    scene.brain.moveTimeRange = Vec2(1);
    scene.brain.refreshTickTimeRange = Vec2(0.4f);
    scene.hero.transform().SetPosition({0, 0, -10});
    scene.monster.transform().SetPosition({0, 0, 10});
    // Three in all, the number that ComesCloser still takes for few.
    for (const float x : {-8.f, 8.f}) scene.AddMonster("Puddle", {x, 0, 10});  // nobody has to look for three of them
    // They begin 20 m apart. ComesCloser sends him on until 3.5 m, so he passes 4 m on the way.
    EXPECT_TRUE(scene.RunUntil([&] { return scene.distance() < 4; }, 14)) << scene.distance();
    scene.Run(3);
    EXPECT_GT(scene.distance(), 1.5f) << "it does not walk into him";
}

// Harps played at the upper edge, beneath what was said there.
TEST(MonsterAI, WhoStrikesFromAfarComesIntoThePicture) {
    BrainScene scene({MonsterAI::RandomMove, MonsterAI::AttackAction, MonsterAI::AttackDelay});
    scene.BecomeRoom();
    scene.brain.moveTimeRange = Vec2(1);
    scene.brain.refreshTickTimeRange = Vec2(0.4f);
    scene.hero.transform().SetPosition({0, 0, -8});
    scene.monster.transform().SetPosition({0, 0, 3});
    // Four more make five, too many to be left over, so the limit is now kInPicture. Their AI is
    // off so that nobody else takes a turn.
    for (const float x : {-8.f, -7.f, 7.f, 8.f}) scene.AddMonster("Puddle", {x, 0, 10}).EnableAI(false);
    // They begin 11 m apart. ComesCloser ends at 6 m, and half a metre is left to spare.
    EXPECT_TRUE(scene.RunUntil([&] { return scene.distance() < 6.5f; }, 12)) << scene.distance();
}

// Fifteen seconds against two who shot from afar, with bars that hardly shrank.
TEST(MonsterAI, WhoIsLeftOverDoesNotStopToStrikeFromAfar) {
    BrainScene scene({MonsterAI::RandomMove, MonsterAI::AttackAction, MonsterAI::AttackDelay});
    scene.BecomeRoom();
    scene.brain.moveTimeRange = Vec2(1);
    scene.brain.refreshTickTimeRange = Vec2(0.4f);
    scene.brain.attackDelayTimeRange = Vec2(2);
    scene.hero.transform().SetPosition({0, 0, -10});
    scene.monster.transform().SetPosition({0, 0, 10});
    scene.monster.actorStatus->AddHP(-1);
    // Alone he counts as left over. Once he is weary enough, KeepsComing draws new move time in
    // place of the next step until he is near.
    EXPECT_TRUE(scene.RunUntil([&] { return scene.distance() < 4; }, 16)) << scene.distance();
    EXPECT_GT(scene.CountAttacks(8), 1) << "there it fights";
}

// Who moves in diagonals alone would stand there and complain, which fails a test.
TEST(MonsterAI, FindsItsWayOutBetweenAPostAndTheWall) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    const Ref<SceneObject> post = SceneObject::Create("Post");
    post->transform.SetPosition({10, 1, 0});
    post->Add<BoxCollider>()->SetSize({0.8f, 4, 0.8f});
    // The post reaches to x = 10.4, so he begins 0.7 m from its side, with the wall behind him.
    MonsterActor& wisp = scene.AddMonster("Lampwisp", {11.1f, 0, 0});
    wisp.monsterAI->startDelayRange = Vec2(0);
    scene.Run(4);
    // The middle of the post is 1 m up, and that counts too: at the start this is the root of 1.21
    // + 1, or 1.49, so he must have moved.
    EXPECT_GT(Length(wisp.transform().position() - post->transform.position()), 1.5f);
}

// Red discs lay three and four deep over each other, and all went off at once.
TEST(MonsterAI, FoesStrikeOneAfterTheOther) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", Vec3(0));
    std::vector<MonsterActor*> foes;
    for (const Vec3& place : {Vec3(2, 0, 0), Vec3(-2, 0, 0), Vec3(0, 0, 2), Vec3(0, 0, -2)})
        foes.push_back(&scene.AddMonster("Puddle", place));
    scene.Frames(2);
    hero.EnableAI(false);
    std::vector<bool> strikes(foes.size());
    int begun = 0, together = 0;
    // Lies before the scene's time, so that the first strike isn't taken for one that follows
    // another.
    double last = -1;
    for (float time = 0; time < 20; time += Time::kStep) {
        hero.actorStatus->SetHpRatio(1);
        scene.Frames(1);
        for (std::size_t i = 0; i < foes.size(); ++i) {
            const bool now = foes[i]->actionController->mecanimState->IsState(eMecanimState::Attack);
            if (now && !strikes[i]) {
                ++begun;
                // Two that begin in the same frame count as well, since the second finds last at
                // the present time.
                together += Time::now() - last < 0.25;
                last = Time::now();
            }
            strikes[i] = now;
        }
    }
    EXPECT_GT(begun, 12);
    // Divided in whole numbers: 13 strikes give 2, so only one of them may have followed another
    // within a quarter of a second.
    EXPECT_LT(together, begun / 6);
}

// Three circles overlapped under the hero, and nobody saw which of them hurt. The others stood there like posts.
TEST(MonsterAI, OfManyTwoStrikeAtATimeAndTheOthersGoRound) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", Vec3(0));
    std::vector<MonsterActor*> foes;
    // Seven times 51 degrees is 357, so they stand almost evenly around him, 2 m away.
    for (int i = 0; i < 7; ++i)
        foes.push_back(
            &scene.AddMonster(i % 2 ? "Puddle" : "Wickling", AngleAxis(51.f * float(i), kUp) * Vec3(0, 0, 2)));
    scene.Frames(2);
    hero.EnableAI(false);
    constexpr float kSeconds = 15, kStill = 2.5f;
    float crowded = 0;
    std::vector<float> still(foes.size());
    for (float time = 0; time < kSeconds; time += Time::kStep) {
        hero.actorStatus->SetHpRatio(1);
        std::vector<Vec3> before;
        for (const MonsterActor* foe : foes) before.push_back(foe->transform().position());
        scene.Frames(1);
        int striking = 0;
        for (std::size_t i = 0; i < foes.size(); ++i) {
            const bool strikes = foes[i]->actionController->mecanimState->IsState(eMecanimState::Attack);
            striking += strikes;
            // Less than a millimetre in one frame is standing, but whoever strikes may stand. Each
            // step or strike sets the time back to 0, so only unbroken waiting counts.
            const bool stands = !strikes && Length(foes[i]->transform().position() - before[i]) < 0.001f;
            still[i] = stands ? still[i] + Time::kStep : 0;
            EXPECT_LT(still[i], kStill) << i;
        }
        // Two at a time is where AreOthersAtHim holds back the next one outside a node war. The
        // limit below leaves one second of the fifteen for more.
        if (striking > 2) crowded += Time::kStep;
    }
    EXPECT_LT(crowded, kSeconds / 15);
}

// Two snails were on their way for seven seconds, and nothing happened.
TEST(MonsterAI, WhoComesFromFarAwayStrikesWithinSeconds) {
    // Each keeps its own settings and begins 10 m away, so the 5.5 s have to cover the start, the
    // way and whatever it waits for before it strikes.
    for (const char* who : {"Moonsnail", "Drumtoad", "Kettlecrab"}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -5});
        const MonsterActor& foe = scene.AddMonster(who, {0, 0, 5});
        scene.Frames(2);
        hero.EnableAI(false);
        const auto strikes = [&] { return foe.actionController->mecanimState->IsState(eMecanimState::Attack); };
        EXPECT_TRUE(scene.RunUntil(strikes, 5.5f)) << who;
    }
}

// Circles, strips and shots of both lay over each other, and nobody saw which came first.
TEST(MonsterAI, TwoBossesTakeTurns) {
    for (const auto& [one, other] : {std::pair("PairedMoth", "PairedKite"), std::pair("Flotsam", "Jetsam")}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -4});
        const MonsterActor* const bosses[] = {&scene.AddMonster(one, {-2.5f, 0, 4}),
                                              &scene.AddMonster(other, {2.5f, 0, 4})};
        scene.Frames(2);
        hero.EnableAI(false);
        int strikes[] = {0, 0}, together = 0;  // frames
        for (float time = 0; time < 30; time += Time::kStep) {
            hero.actorStatus->SetHpRatio(1);
            scene.Frames(1);
            int now = 0;
            for (int i = 0; i < 2; ++i)
                if (bosses[i]->actionController->mecanimState->IsState(eMecanimState::Attack)) ++now, ++strikes[i];
            // A frame in which both strike adds one here, but one to each of the two counts as
            // well.
            together += now == 2;
        }
        // Both must get their turns: if one held back all the time, the next check would pass
        // without any taking of turns.
        EXPECT_GT(std::min(strikes[0], strikes[1]), 100) << one;
        // Less than one frame in fifty: with 150 and 150 at most five.
        EXPECT_LT(together, (strikes[0] + strikes[1]) / 50) << one;
    }
}

// A hero who stood in a corner had the boss there with him, and saw neither him nor the way out. Two of them hung
// together over him.
TEST(MonsterAI, KeepsBossesInTheMiddleOfTheRoomAndApart) {
    struct Case {
        int chapter;
        const char *ground, *boss, *other;
        // How far from the middle of the ground a boss may be at the end, in metres.
        float mostFromMiddle;
    };
    for (const auto& [chapter, ground, boss, other, mostFromMiddle] :
         {Case{13, "GroundBossBasin13", "OldSong", "", 5.5f}, Case{7, "GroundCauseway9", "MothQueen", "GaleMoth", 6}}) {
        BattleScene scene;
        Instantiate(LoadNow(ground), Vec3(0), kNoRotation);
        PlayerActor& hero = scene.AddHero("Actor0201", {4, 0, -9});
        // Two of them begin only 0.6 m apart, at the other end from the hero, and have to part on
        // their way to him.
        std::vector<MonsterActor*> bosses{&scene.AddMonster(boss, {-0.3f, 0, 8})};
        if (*other) bosses.push_back(&scene.AddMonster(other, {0.3f, 0, 8}));
        hero.EnableAI(false);
        scene.Frames(2);
        StageManager::instance().playChapter = chapter;
        for (MonsterActor* monster : bosses)  // what he does between two attacks
            monster->monsterAI->useStateList = {MonsterAI::RandomMove, MonsterAI::Chase};
        scene.Run(12);
        for (const MonsterActor* monster : bosses)
            EXPECT_LT(Length(Flat(monster->transform().position())), mostFromMiddle) << monster->actorId;
        if (bosses.size() > 1) {
            EXPECT_GT(std::fabs(bosses[0]->transform().position().x - bosses[1]->transform().position().x), 3.5f);
        }
    }
}

// Whoever was struck from within a boss saw neither himself nor the blow.
TEST(MonsterAI, ABossPartsFromTheHeroBeforeHeStrikes) {
    for (const char* who : {"MothQueen", "Gardener", "Wildfire"}) {
        BattleScene scene;
        const Vec3 place(0);
        PlayerActor& hero = scene.AddHero("Actor0201", place);
        MonsterActor& boss = scene.AddMonster(who, {0, 0, 5});
        hero.EnableAI(false);
        scene.Frames(2);
        boss.monsterAI->useStateList = {MonsterAI::AttackAction};
        // Plays on until the boss strikes, or until he has stopped. The hero is put back and
        // healed each frame, so that no blow changes where he is.
        const auto isStriking = [&](bool strikes) {
            return scene.RunUntil(
                [&] {
                    hero.transform().SetPosition(place);
                    hero.actorStatus->SetHpRatio(1);
                    return boss.actionController->mecanimState->IsState(eMecanimState::Attack) == strikes;
                },
                12);
        };
        // One whole strike comes first, so that _timesStruck % 3 is 1: the turn in which StepBack
        // lets a kept boss stay close unless he covers the hero. Placing him over the hero then
        // tests that exception.
        ASSERT_TRUE(isStriking(true) && isStriking(false)) << who;
        boss.transform().SetPosition({0.8f, 0, -1.2f});
        ASSERT_TRUE(isStriking(true)) << who;
        // LiesOverHero asks for a step above 0.4 m, so this leaves 0.2 m to spare.
        EXPECT_LT(Length(boss.Need<SeenShape>().WayOut(place)), 0.6f) << who;
    }
}

// Hero and boss stood in a corner, one over the other, and more than half of the arena lay empty.
TEST(MonsterAI, ABossWindsUpSomeStepsOffOnTheOpenSide) {
    constexpr float kLeast = 3, kMost = 6, kFromWall = 2.5f;  // metres
    for (const char* who : {"OldSong", "KelpBull", "MastheadFire"}) {
        BattleScene scene;
        Instantiate(LoadNow("GroundBossBasin13"), Vec3(0), kNoRotation);
        const Vec3 place(5, 0, 2);
        PlayerActor& hero = scene.AddHero("Actor0201", place);
        MonsterActor& boss = scene.AddMonster(who, {5, 0, 3.5f});
        hero.EnableAI(false);
        scene.Frames(2);
        StageManager::instance().playChapter = 13;
        // Also puts the hero back in each frame, so that the distances below are taken from a
        // known place.
        const auto strikes = [&] {
            hero.transform().SetPosition(place);
            return boss.actionController->mecanimState->IsState(eMecanimState::Attack);
        };
        ASSERT_TRUE(scene.RunUntil(strikes, 8)) << who;
        // Taken as soon as the strike shows, before it can carry him anywhere.
        const Vec3 from = boss.transform().position();
        EXPECT_GT(Length(from - place), kLeast) << who;
        EXPECT_LT(Length(from - place), kMost) << who;
        const Ground& ground = *BattleInstanceManager::instance().currentGround;
        // The hero stands at x = 5, towards the right wall. If there is still ground 2.5 m to the
        // right of the boss, he has gone to the open side.
        EXPECT_TRUE(ground.IsInQuadBound(from + kRight * kFromWall)) << who;
    }
}

// Four flames, fans on the floor and a red circle at once: nobody saw what had felled him.
TEST(MonsterAI, WhoIsCalledStrikesBetweenTheBlowsOfItsBoss) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -4});
    const MonsterActor& boss = scene.AddMonster("MastheadFire", {0, 0, 3});
    std::vector<const MonsterActor*> flames;
    // Behind the hero, who thus stands between them and the boss.
    for (const float x : {-4.f, 0.f, 4.f}) flames.push_back(&scene.AddMonster("CalledMastFlame", {x, 0, -7}));
    scene.Frames(2);
    hero.EnableAI(false);
    const auto strikes = [](const MonsterActor* foe) {
        return foe->actionController->mecanimState->IsState(eMecanimState::Attack);
    };
    float striking = 0, together = 0;  // seconds
    for (float time = 0; time < 30; time += Time::kStep) {
        hero.actorStatus->SetHpRatio(1);
        scene.Frames(1);
        const auto flamesNow = std::ranges::count_if(flames, strikes);
        if (flamesNow > 0) striking += Time::kStep;
        // Counts two flames at once as well as one flame with the boss. The boss alone adds
        // nothing.
        if (flamesNow + strikes(&boss) > 1) together += Time::kStep;
    }
    // The flames must get their turns at all, so that they don't keep the peace by never striking.
    EXPECT_GT(striking, 1);
    EXPECT_LT(together, striking / 4);
}

// He stood between the boss and the upper wall until he fell, with the free half of the room below them.
TEST(MonsterAI, BossesLetOutWhoeverStandsBetweenThemAndAWall) {
    for (const Vec3 corner : {Vec3(0, 0, 9), Vec3(0, 0, -9), Vec3(5.2f, 0, 0), Vec3(-5.2f, 0, 0)}) {
        BattleScene scene;
        Instantiate(LoadNow("GroundBossBasin13"), Vec3(0), kNoRotation);
        PlayerActor& hero = scene.AddHero("Actor0201", corner);
        // Between the hero and the middle: for the wall at z = 9 he begins at z = 3.6, in the way
        // into the room.
        MonsterActor& boss = scene.AddMonster("OldSong", corner * 0.4f);
        hero.EnableAI(false);
        scene.Frames(2);
        StageManager::instance().playChapter = 13;
        boss.monsterAI->useStateList = {MonsterAI::RandomMove, MonsterAI::Chase};
        scene.Run(6);
        // Room between the two measured straight off the wall, so steps to the side don't count.
        // At the side walls it begins as 5.2 - 2.08 = 3.12, and to pass 4.7 he has to go back to
        // less than 0.5 m from the middle line.
        const float wayOut = Length(corner) - glm::dot(boss.transform().position(), Normalize(corner));
        EXPECT_GT(wayOut, 4.7f) << corner.x << ' ' << corner.z;
    }
}

// The Old Song walked off with his back to the player.
TEST(MonsterAI, ABossFacesWhomHeFightsAlsoBetweenBlows) {
    constexpr float kSeconds = 25, kTurnsWithin = 0.4f;
    for (const char* who : {"OldSong", "Pepper", "MothQueen", "MastheadFire"}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -3});
        const MonsterActor& boss = scene.AddMonster(who, {0, 0, 3});
        scene.Frames(2);
        hero.EnableAI(false);
        float away = 0;
        for (float time = 0; time < kSeconds; time += Time::kStep) {
            // Once round in nine seconds, 6 m from the middle. The first placing takes him from z
            // = -3 to z = 6, behind the boss at z = 3, who has to turn at once.
            hero.transform().SetPosition(AngleAxis(40 * time, kUp) * Vec3(0, 0, 6));
            hero.actorStatus->SetHpRatio(1);
            scene.Frames(1);
            const Vec3 toHero = hero.transform().position() - boss.transform().position();
            const bool strikes = boss.actionController->mecanimState->IsState(eMecanimState::Attack);
            // More than 90 degrees off counts as turned away, and only between strikes.
            if (!strikes && glm::dot(boss.transform().forward(), toHero) < 0) away += Time::kStep;
        }
        // Summed over all 25 s, so the turn at the start and any later ones share these 0.4 s.
        EXPECT_LT(away, kTurnsWithin) << who;
    }
}
