/*
 * Plays chosen attacks of late bosses against a hero who does nothing by himself, and checks
 * whether he loses health and what the boss bears meanwhile. Begin sets a boss up, turns both AIs
 * off and starts the attack's animator state; the tests then move or heal the hero by hand while
 * RunUntil carries the scene on. Hurt means a health ratio below 1, so whoever asks twice has to
 * refill it in between. Loops within the fixture put each boss out of the scene and let time run
 * before the next one comes.
 */
#include "engine/animation/animator.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/render/effects/beam_renderer.h"
#include "engine/render/effects/soft_shape.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/control_affectors.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/hitobject/warned_ground.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

// What the attacks of late bosses ask of a player.

namespace {

// googletest builds the fixture anew for each test, so a test starts with a scene of its own and a
// hero at z -2, 7 m from where Begin puts the boss.
class LateBosses : public BattleScene, public testing::Test {
protected:
    PlayerActor& hero = AddHero("Actor0201", {0, 0, -2});

    // The attack is the name of an animator state. Two frames pass before the AIs are turned off
    // and the state is started, so the seconds in the tests count from the return of this call.
    MonsterActor& Begin(const std::string& address, const char* attack) {
        MonsterActor& boss = AddMonster(address, {0, 0, 5});
        Frames(2);
        boss.EnableAI(false);
        hero.EnableAI(false);
        boss.actionController->animator->CrossFade(AnimatorHash(attack), 0.05f);
        return boss;
    }
    // Needs a hero at full health: with a ratio below 1 from an earlier blow it would be true at
    // once.
    bool IsHurtWithin(float seconds) {
        return RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, seconds);
    }
};

}  // namespace

TEST_F(LateBosses, TheLightOfABottleCrownBurnsWhoeverStandsStillAndNobodyWhoWalks) {
    for (const bool walks : {false, true}) {
        hero.transform().SetPosition({0, 0, -2});
        hero.actorStatus->SetHpRatio(1);
        MonsterActor& crown = Begin("BottleCrown", "Focus");
        const auto isHurt = [&] {
            constexpr float kWalks = 3.5f;  // m/s
            // He is moved by hand, since his AI is off: at most 3.5 * 6 = 21 m straight back.
            if (walks) hero.transform().SetPosition(hero.transform().position() - kForward * (kWalks * Time::delta()));
            return hero.actorStatus->GetHPRatio() < 1;
        };
        EXPECT_EQ(RunUntil(isHurt, 6), !walks);
        // The next pass adds another crown at the same place, so this one has to be gone, and its
        // light too.
        crown.object().SetActive(false);
        BattleScene::Run(2);
    }
}

TEST_F(LateBosses, TheOldSongDrawsWhoeverStandsStillToItsJaws) {
    Begin("OldSong", "Lure");
    EXPECT_TRUE(IsHurtWithin(3.5f));
}

TEST_F(LateBosses, ParasolsComeBackToWhereTheyWereThrownFrom) {
    const MonsterActor& madam = Begin("GreatNet", "Fling");
    // With her at z 5 this is z 1, and the hero goes 3 m to the side of it.
    const Vec3 behind = madam.transform().position() - kForward * 4.f;
    hero.transform().SetPosition(behind + kRight * 3.f);
    EXPECT_TRUE(IsHurtWithin(2.4f)) << "there";
}

TEST(ReadingBoss, LosesHisWordsWhenHeIsStruckInTime) {
    for (const bool isStruck : {true, false}) {
        // Each pass has its own scene, so nothing of the first reading is left for the second.
        BattleScene scene;
        scene.AddHero("Actor0201", {0, 0, -2}).EnableAI(false);
        MonsterActor& letter = scene.AddMonster("LastLetter", {0, 0, 5});
        scene.Frames(2);
        letter.EnableAI(false);
        letter.actionController->animator->CrossFade(AnimatorHash("Read"), 0.05f);
        scene.Run(1);
        const float blow = letter.actorStatus->GetValue(eActorStatus::MaxHp) * 0.1f;
        // A tenth of the full health is handed straight to the affector, one second into the
        // reading. Without it the same 3.5 seconds have to pass with no EnlargeDamage.
        if (isStruck) ChargingActionAffector::OnDamage(*letter.affectorProcessor, blow);
        const auto pants = [&] {
            return letter.affectorProcessor->IsContinuousAffectorType(eAffectorType::EnlargeDamage);
        };
        EXPECT_EQ(scene.RunUntil(pants, 3.5f), isStruck);
    }
}

TEST_F(LateBosses, MadamCoralFollowsAndThrowsBlowsBackUntilSheIsDizzy) {
    const MonsterActor& coral = Begin("MadamCoral", "Dance");
    const auto bears = [&](eAffectorType type) { return coral.affectorProcessor->IsContinuousAffectorType(type); };
    // The three waits follow one another on the same dance: she reflects first, then hurts him,
    // then bears EnlargeDamage. Reflection has to be gone by the very frame in which that last one
    // is seen.
    EXPECT_TRUE(RunUntil([&] { return bears(eAffectorType::ReflectDamage); }, 2));
    EXPECT_TRUE(IsHurtWithin(3)) << "she comes to whoever stands still";
    EXPECT_TRUE(RunUntil([&] { return bears(eAffectorType::EnlargeDamage); }, 3));
    EXPECT_FALSE(bears(eAffectorType::ReflectDamage));
}

// "Stay between the red rows", he read, and there was no room, or it turned red below him.
TEST_F(LateBosses, WhoeverStaysBetweenRedRowsOfTheAnemoneChoirIsSafe) {
    for (const char* attack : {"Verse", "Descant"}) {
        hero.transform().SetPosition({0, 0, -2});
        MonsterActor& choir = Begin("AnemoneChoir", attack);
        bool hasBegun = false;
        const auto isLost = [&] {
            const WarnedGround& red = WarnedGround::instance();
            const Vec3 place = hero.transform().position();
            // Health is refilled until the first red shows, so only what follows the warning
            // counts. It also gives the second attack a full start.
            if (!hasBegun) hero.actorStatus->SetHpRatio(1);
            hasBegun |= red.IsAny();
            if (!red.Covers(place)) return hero.actorStatus->GetHPRatio() < 1;
            // On red ground he steps at once to the middle of a free row, and is lost if there is
            // none. A blow taken in such a frame isn't missed: health is no longer refilled, so it
            // shows as soon as he stands free.
            const auto free = red.FindRefuge(place);
            if (free) hero.transform().SetPosition({3, 0, free->middle.z});
            return !free;
        };
        EXPECT_FALSE(RunUntil(isLost, 5.8f)) << attack;
        // Without any red the check above would pass for nothing.
        EXPECT_TRUE(hasBegun) << attack;
        choir.object().SetActive(false);
        BattleScene::Run(2);
    }
}

// They stuck out of the free rows in which one was to stand, and rows changed before one was there.
TEST_F(LateBosses, ArmsOfTheAnemoneChoirLeaveFreeRowsAloneAndThoseStay) {
    constexpr float kStay = 2.4f;  // seconds
    for (const char* attack : {"Verse", "Descant"}) {
        MonsterActor& choir = Begin("AnemoneChoir", attack);
        std::string seen;
        // Starting at kStay keeps the first pattern from counting as a change that came too early.
        // Later, a pattern that gives way after 1.5 seconds brings shortest down to 1.5, and the
        // test fails.
        float since = kStay, time = 0, shortest = kStay;
        int arms = 0, inFree = 0, rows = 0;
        for (; time < 8; time += Time::kStep, since += Time::kStep) {
            hero.actorStatus->SetHpRatio(1);
            Frames(1);
            const WarnedGround& red = WarnedGround::instance();
            std::string now;
            // Samples the ground at 24 points, a metre apart along x 0, as a string of R and b, so
            // that two patterns can be compared as a whole.
            for (int z = -12; z < 12; ++z) now += red.Covers({0, 0, float(z)}) ? 'R' : 'b';
            // The loop's header still adds to the time, so a pause counts towards the stay of the
            // pattern before it. As seen is kept, the same rows coming back aren't a change.
            if (now.find('R') == std::string::npos) continue;  // between two verses
            if (now != seen) {
                shortest = std::min(shortest, since);
                seen = now;
                since = 0;
                ++rows;
            }
            for (const Renderer* renderer : Renderer::All()) {
                if (renderer->object().name != "Arms") continue;
                ++arms;
                inFree += !red.Covers(Flat(renderer->transform().position()));
            }
        }
        EXPECT_GT(rows, 1) << attack;
        EXPECT_GE(shortest, kStay) << attack;
        // Rows and arms must have been seen at all, or the other two checks would say nothing.
        EXPECT_GT(arms, 0) << attack;
        EXPECT_EQ(inFree, 0) << attack;
        choir.object().SetActive(false);
        BattleScene::Run(2);
    }
}

// He hung over the edge, and whoever had stepped back to the wall was caught there.
TEST_F(LateBosses, LeapsAndGlidesLeaveAWayBetweenThemAndTheWall) {
    constexpr float kWall = 12, kWay = 2.5f;  // metres
    // The first entry has to keep its std::pair: the type of the list is taken from it, and bare
    // braces can't give one.
    for (const auto& [name, attack] :
         {std::pair("OldSong", "Breach"), {"MadamCoral", "Dance"}, {"MadamCoral", "Reef"}}) {
        hero.transform().SetPosition({kWall - 1, 0, 0});
        MonsterActor& boss = Begin(name, attack);
        StageManager::instance().playChapter = 13;
        float farthest = 0;
        // The condition is false in every frame, so this runs the full 3.5 seconds and merely
        // notes how far the boss got.
        RunUntil(
            [&] {
                hero.actorStatus->SetHpRatio(1);
                farthest = std::max(farthest, boss.transform().position().x);
                return false;
            },
            3.5f);
        EXPECT_GT(farthest, 4) << name << " has leapt";
        // The boss starts at x 0 and the hero stands at 11. It has to pass 4 but stay short of 12
        // - 2.5 = 9.5.
        EXPECT_LT(farthest, kWall - kWay) << name;
        boss.object().SetActive(false);
        BattleScene::Run(2);
    }
}

// He stood in a corner beside it for 40 seconds, looked for no bone, and won.
TEST_F(LateBosses, TheOldSongLeavesNobodyAtTheWall) {
    for (const float x : {-4.5f, 0.f, 4.5f}) {
        MonsterActor& song = Begin("OldSong", "Echo");
        hero.transform().SetPosition({x, 0, -9});  // its shots aren't there yet
        hero.actorStatus->SetHpRatio(1);
        // At 4.5 m to either side he has to be hurt in time, while in the middle he has to stay
        // whole for as long.
        EXPECT_EQ(IsHurtWithin(1.9f), x != 0) << x;
        song.object().SetActive(false);
        BattleScene::Run(6);
    }
}

TEST_F(LateBosses, MadamParasolKeepsWhoeverStaysBehindHerDry) {
    const MonsterActor& madam = Begin("GreatNet", "Rain");
    const float first = madam.transform().position().x;
    const auto isHurt = [&] {
        // Set anew in each frame, so he keeps 5 m from her wherever she goes.
        hero.transform().SetPosition(madam.transform().position() - kForward * 5.f);
        return hero.actorStatus->GetHPRatio() < 1;
    };
    EXPECT_FALSE(RunUntil(isHurt, 5));
    // Had she stayed in place, keeping behind her would ask nothing of him. Either side will do.
    EXPECT_GT(std::fabs(madam.transform().position().x - first), 1.9f) << "she leads him elsewhere";
}

TEST_F(LateBosses, TheRainOfMadamParasolFallsTwiceOnWhoeverStandsStill) {
    Begin("GreatNet", "Rain");
    hero.transform().SetPosition({3, 0, -2});
    EXPECT_TRUE(IsHurtWithin(2.5f));
    hero.transform().SetPosition({0, 0, -2});  // where it was dry
    // Needed before the second wait, which begins in the frame of the first hit.
    hero.actorStatus->SetHpRatio(1);
    EXPECT_TRUE(IsHurtWithin(2.5f));
}

TEST_F(LateBosses, TheWrongMoonPushesWhoeverStandsStillIntoItsSurf) {
    Begin("WrongMoon", "Tide");
    const Vec3 beside(0, 0, -0.2f);
    // Puts him back in every frame, whatever pushes him, and is false each time, so all 3.1
    // seconds pass. Afterwards nothing holds him any more.
    const auto standsBeside = [&] { return hero.transform().SetPosition(beside), false; };
    RunUntil(standsBeside, 3.1f);
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << "the first blow doesn't reach there";
    EXPECT_TRUE(IsHurtWithin(2.6f));
}

TEST_F(LateBosses, SmallFlamesHealTheMastheadFireAloneAndOneSeesIt) {
    hero.EnableAI(false);
    MonsterActor& fire = AddMonster("MastheadFire", {0, 0, 5});
    MonsterActor& flame = AddMonster("CalledMastFlame", {3, 0, 3});
    MonsterActor& other = AddMonster("CalledMastFlame", {-3, 0, 3});
    // Only the fire's AI is turned off; the flames have to act by themselves.
    fire.EnableAI(false);
    Frames(2);
    for (const MonsterActor* foe : {&fire, &flame, &other}) foe->actorStatus->SetHpRatio(0.5f);
    const auto leadsToFire = [&](const Renderer* renderer) {
        const auto* line = dynamic_cast<const BeamRenderer*>(renderer);
        // The flames start about 3.6 m from the fire, so a beam that ends at one of them there
        // isn't taken for one that leads to the fire.
        return line && Length(Flat(line->end - fire.transform().position())) < 2;
    };
    EXPECT_TRUE(RunUntil([&] { return std::ranges::any_of(Renderer::All(), leadsToFire); }, 8));
    BattleScene::Run(1);
    EXPECT_GT(fire.actorStatus->GetHPRatio(), 0.5f);
    // The flames have to stay at exactly half: they mend neither themselves nor each other.
    EXPECT_FLOAT_EQ(flame.actorStatus->GetHPRatio(), 0.5f);
    EXPECT_FLOAT_EQ(other.actorStatus->GetHPRatio(), 0.5f);
}
