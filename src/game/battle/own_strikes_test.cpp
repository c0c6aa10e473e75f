/*
 * Plays the strikes that are peculiar to single heroes and measures health ratios and positions
 * afterwards. Where two cases are compared, a lambda builds a fresh BattleScene for each call, so
 * that no run leaves anything behind for the next. Fighters whose own moves would blur a
 * measurement have their AI switched off, and the blow is then started by hand; the scene must run
 * on after it before anything is read.
 */
#include "engine/core/scene.h"
#include "engine/render/effects/particle_system.h"
#include "engine/render/scene/camera.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/arena_testing.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/duel_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"

TEST(OwnStrikes, OsksSweepEndsWithHim) {
    BattleScene scene;
    PlayerActor& osk = scene.AddHero("Actor2103");
    scene.Frames(1);
    const auto isSeen = [] {
        return std::any_of(Scene::roots().begin(), Scene::roots().end(), [](const SceneObject* object) {
            // An object that lingers without a single particle counts as unseen.
            return object->name == "MowSweep" && object->activeSelf() &&
                   object->Get<ParticleSystem>()->particleCount() > 0;
        });
    };
    EXPECT_TRUE(osk.actionController->PlayActionByActionName("Ultimate"));
    scene.Run(0.5f);
    EXPECT_TRUE(isSeen());
    osk.actorStatus->AddHP(-1e6f);
    // Leaves what is already in the air a moment to fade after his death.
    scene.Run(0.6f);
    EXPECT_FALSE(isSeen());
}

/// The tip of his whip hurts more than the rest of it, and draws foes together.
TEST(OwnStrikes, CormFightsBestFromAFewMetresAway) {
    struct Fight {
        float lost = 0, gap = 0;
    };
    const auto strike = [](float distance) {
        BattleScene scene;
        PlayerActor& corm = scene.AddHero("Actor2116");
        // The two start 2.8 apart. A gap of at least 2.7 later on means that they were hardly
        // moved, one below 1.9 that the whip drew them together.
        MonsterActor& left = scene.AddMonster("Kettlecrab", {-1.4f, 0, distance});
        MonsterActor& right = scene.AddMonster("Kettlecrab", {1.4f, 0, distance});
        scene.Frames(1);
        corm.EnableAI(false);
        for (MonsterActor* monster : {&left, &right}) monster->EnableAI(false);
        // His AI is off, so the target has to be found by hand before the attack.
        corm.targetingProcessor->FindNearestMonster(10, 0);
        EXPECT_TRUE(corm.actionController->PlayActionByActionName("Attack"));
        scene.Run(1);
        // The lower ratio counts, so this is the loss of whichever foe was hurt more.
        return Fight{1 - std::min(left.actorStatus->GetHPRatio(), right.actorStatus->GetHPRatio()),
                     Length(left.transform().position() - right.transform().position())};
    };
    const Fight close = strike(1), far = strike(3.4f);
    // Needed for the next line to mean anything: if the close blow missed, any hit from afar would
    // be more than 1.8 times nothing.
    EXPECT_GT(close.lost, 0);
    EXPECT_GT(far.lost, close.lost * 1.8f);
    EXPECT_GE(close.gap, 2.7f);
    EXPECT_LT(far.gap, 1.9f);
}

TEST(OwnStrikes, TovesEchoStrikesAlongAndHardestWithFoesBetweenThem) {
    // Gives the second blow, struck after the walk, as a multiple of the first one struck from the
    // start: 1 means that the walk added nothing.
    const auto lostAfterAWalkTo = [](const Vec3& place) {
        BattleScene scene;
        PlayerActor& tove = scene.AddHero("Actor0221");
        MonsterActor& monster = scene.AddMonster("Kettlecrab", {0, 0, 2.5f});
        scene.Frames(1);
        tove.EnableAI(false);
        monster.EnableAI(false);
        const auto strike = [&] {
            // Both blows start from full health, so their losses can be compared.
            monster.actorStatus->SetHpRatio(1);
            tove.targetingProcessor->FindNearestMonster(10, 0);
            EXPECT_TRUE(tove.actionController->PlayActionByActionName("Attack"));
            scene.Run(1);
            return 1 - monster.actorStatus->GetHPRatio();
        };
        const float alone = strike();
        // Goes in twenty small steps with a frame after each, so that he passes along the way
        // instead of turning up at its end.
        for (int i = 1; i <= 20; ++i) {
            tove.transform().SetPosition(place * (float(i) / 20));
            scene.Frames(1);
        }
        return strike() / alone;
    };
    EXPECT_NEAR(lostAfterAWalkTo({1, 0, 0}), 1, 0.01f) << "a step to the side leaves no echo";
    // The foe stands at z = 2.5. The walk to z = 5 leaves him half way between its start and its
    // end, the one to x = 2 leaves him to the side.
    const float beside = lostAfterAWalkTo({2, 0, 0}), between = lostAfterAWalkTo({0.8f, 0, 5});
    EXPECT_GT(beside, 1.3f);
    // With the line above this asks for more than 1.3 * 1.2 = 1.56 times a lone blow.
    EXPECT_GT(between, beside * 1.2f);
}

TEST(OwnStrikes, DorriesShawlTakesOneBlowInEachFight) {
    BattleScene scene;
    PlayerActor& dorrie = scene.AddHero("Actor0104");
    MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 1});
    scene.Frames(1);
    // The second round shows that the start of a stage makes the shawl ready again.
    for (int fight = 0; fight < 2; ++fight) {
        CallAffectorValueAffector::OnEvent(*dorrie.affectorProcessor, CallAffectorValueAffector::OnStartStage);
        // The first blow of a fight has to leave him whole, the second has to hurt.
        for (const bool hurts : {false, true}) {
            dorrie.actorStatus->SetHpRatio(1);
            dorrie.affectorProcessor->ApplyAffectorValue("MonsterStrike", AffectorProcessor::MakeHitParameter(monster));
            EXPECT_EQ(dorrie.actorStatus->GetHPRatio() < 1, hurts) << fight;
        }
    }
}

TEST(OwnStrikes, HolmStandsFastWhileHeThrows) {
    BattleScene scene;
    PlayerActor& holm = scene.AddHero("Actor1017");
    MonsterActor& monster = scene.AddMonster("Kettlecrab", {0, 0, 3});
    scene.Frames(1);
    holm.EnableAI(false);
    monster.EnableAI(false);
    ChangeActorStatusAffector::Add(monster, eActorStatus::AttackAddRate, -0.5f);  // no limit bends so light a blow
    // Runs no frames, so it can measure in the midst of a throw without using up any of it.
    const auto lost = [&] {
        holm.actorStatus->SetHpRatio(1);
        holm.affectorProcessor->ApplyAffectorValue("MonsterStrike", AffectorProcessor::MakeHitParameter(monster));
        return 1 - holm.actorStatus->GetHPRatio();
    };
    // How far he is moved within six frames by a hit that pulls at him.
    const auto pushed = [&] {
        const Vec3 before = holm.transform().position();
        holm.affectorProcessor->ApplyAffectorValue("SnailDraws", AffectorProcessor::MakeHitParameter(monster));
        scene.Frames(6);
        return Length(holm.transform().position() - before);
    };
    // Both measures are taken once at rest. Without them, small values during the throw could just
    // as well come from hits that do nothing.
    const float usual = lost();
    EXPECT_GT(pushed(), 0.05f);
    scene.Run(0.5f);
    EXPECT_TRUE(holm.actionController->PlayActionByActionName("Attack"));
    scene.Run(0.6f);  // the anchor is out
    // During the throw he loses 1 / 1.6 of the usual, 62.5 percent, give or take one percent of
    // the usual.
    EXPECT_NEAR(lost(), usual / 1.6f, 0.01f * usual);
    EXPECT_LT(pushed(), 0.01f);
}

TEST(OwnStrikes, HolmsKnacksThrowFartherAndHaulIn) {
    struct Throw {
        bool hits;
        float drawn;
    };
    // Only the foe's AI is off: he stands still, so each change of his place is the chain's doing,
    // while Holm throws of his own accord.
    const auto throwAt = [](float distance, const char* knack, const char* foe) {
        BattleScene scene;
        PlayerActor& holm = scene.AddHero("Actor1017");
        MonsterActor& monster = scene.AddMonster(foe, {0, 0, distance});
        scene.Frames(2);
        monster.EnableAI(false);
        monster.actorStatus->SetHpRatio(1);
        if (*knack) holm.skillProcessor->AddLevelPack(knack, true, 0);
        scene.Run(1.6f);
        // Positive when the foe has come nearer. Only z is compared, the line on which he was
        // placed.
        return Throw{monster.actorStatus->GetHPRatio() < 1, distance - monster.transform().position().z};
    };
    // The same distance with and without the knack, so only the longer chain can make the
    // difference.
    EXPECT_FALSE(throwAt(6.5f, "", "Kettlecrab").hits);
    EXPECT_TRUE(throwAt(6.5f, "LongChain", "Kettlecrab").hits);
    EXPECT_LT(throwAt(4, "", "Kettlecrab").drawn, 0.2f);
    EXPECT_GT(throwAt(4, "HaulIn", "Kettlecrab").drawn, 0.8f);
    EXPECT_LT(throwAt(4, "HaulIn", "OldBollard").drawn, 0.2f) << "no boss";
}

TEST(OwnStrikes, HolmHaulsNobodyIntoHimself) {
    BattleScene scene;
    PlayerActor& holm = scene.AddHero("Actor1017");
    MonsterActor& monster = scene.AddMonster("Kettlecrab", {0, 0, 2.2f});
    scene.Frames(2);
    monster.EnableAI(false);
    holm.skillProcessor->AddLevelPack("HaulIn", true, 0);
    float closest = 9;
    // Looks every tenth of a second for four seconds, as the foe may be nearest somewhere in
    // between.
    for (int i = 0; i < 40; ++i) {
        scene.Run(0.1f);
        closest = std::min(closest, Length(monster.transform().position() - holm.transform().position()));
    }
    // From 2.2 he must come below 1.9, or nothing was hauled at all, and yet stay farther off than
    // 1.2.
    EXPECT_LT(closest, 1.9f);
    EXPECT_GT(closest, 1.2f);
}

TEST(OwnStrikes, HolmsLongChainStrikesAllWhereItTurns) {
    const auto hurtsBeside = [](bool longChain) {
        BattleScene scene;
        PlayerActor& holm = scene.AddHero("Actor1017");
        MonsterActor& target = scene.AddMonster("Kettlecrab", {0, 0, 4.5f});
        // About 7.3 from the origin and to the side of the line to the target, so a chain that
        // merely goes to the target and back does not touch him.
        MonsterActor& beside = scene.AddMonster("Kettlecrab", {1.9f, 0, 7});
        scene.Frames(2);
        target.EnableAI(false);
        beside.EnableAI(false);
        if (longChain) holm.skillProcessor->AddLevelPack("LongChain", true, 0);
        scene.Run(1.6f);
        // Makes sure that a throw took place; otherwise an unhurt neighbour would prove nothing.
        EXPECT_LT(target.actorStatus->GetHPRatio(), 1);
        return beside.actorStatus->GetHPRatio() < 1;
    };
    EXPECT_FALSE(hurtsBeside(false));
    EXPECT_TRUE(hurtsBeside(true));
}
