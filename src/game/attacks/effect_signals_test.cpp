/*
 * Plays attacks with one or two signals on a small monster, and once a state of a real boss, then
 * looks at what stands in the scene: effects, indicators, marks and messages. Attack starts the
 * state and lets time pass; playing "Move" breaks it off. Messages depend on what was said and
 * suffered before, so in their tests the order of attacks, wounds and pauses is itself what is
 * tested.
 */
#include "game/attacks/effect_signals.h"

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "engine/render/effects/soft_shape.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/continuous_affector.h"
#include "game/battle/battle_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/ends_with_owner.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/battle_toast_canvas.h"
#include "game/battle/hitobject/attack_indicator.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/targeting_processor.h"
#include "game/test_scene_testing.h"

namespace {

// The constructor starts no attack, so that a test can first add a hero and set a target, which a
// warning may need when it begins.
struct Attacker : BattleScene {
    explicit Attacker(const std::string& signals) : monster(AddMonster("Puddle", {0, 0, 3}, signals)) {
        Frames(2);
        monster.EnableAI(false);
    }
    void Attack(float seconds) {
        monster.actionController->PlayActionByActionName("Attack");
        Run(seconds);
    }
    /// Where the active ones stand.
    template <class T>
    static std::vector<Vec3> Places() {
        std::vector<T*> all;
        std::vector<Vec3> places;
        for (const SceneObject* root : Scene::roots()) root->GetAllInChildren(all);
        // Pooled objects can stay in the scene switched off, and those must not be counted.
        for (T* one : all)
            if (one->activeAndEnabled()) places.push_back(one->transform().position());
        return places;
    }

    MonsterActor& monster;
};

}  // namespace

TEST(MeEffect, ANewOneMayEndTheOneBefore) {
    Attacker scene(R"({ "type": "MeEffect", "StartTime": 0.1, "effectData": "@WarningCircle", "offset": [0, 0, 1],
                        "aliveOnlyOne": true, "immediateDisableAliveOnlyOne": true })");
    scene.Attack(1.2f);
    // The monster has moved, so the place tells which of the two effects is left: the second
    // belongs at (5, 0, 0) + (0, 0, 1).
    scene.monster.transform().SetPosition({5, 0, 0});
    scene.Attack(0.5f);
    const std::vector<Vec3> places = scene.Places<AttackIndicator>();
    ASSERT_EQ(places.size(), 1u);
    EXPECT_NEAR(Length(places[0] - Vec3(5, 0, 1)), 0, 0.05f);
}

// A shell of thorns stood around the place where a boss had fallen, and the red light of one who had been roused.
TEST(MeEffect, WhatSomebodyBearsIsGoneWhenHeFalls) {
    for (const std::string effect :
         {R"("effectData": "@SpikedShell")", R"("effectData": "@TollKeeperRouses", "followPosition": true)"}) {
        Attacker scene(R"({ "type": "MeEffect", "StartTime": 0.1, )" + effect + " }");
        scene.Attack(0.5f);
        // Without this, an effect that was not shown at all would pass as gone.
        ASSERT_EQ(scene.Places<EndsWithOwner>().size(), 1u) << effect;
        scene.monster.actorStatus->SetHpRatio(0);
        scene.Frames(2);
        EXPECT_TRUE(scene.Places<EndsWithOwner>().empty()) << effect;
    }
}

TEST(MeAttackIndicator, WarnsWhereTheTargetIsUntilTheAttackEnds) {
    Attacker scene(R"({ "type": "MeAttackIndicator", "StartTime": 0.1, "EndTime": 0.6, "meAttackIndicator": {
                        "attackIndicatorPrefab": "@WarningCircle", "createPositionType": "TargetPosition",
                        "attachPrefab": false, "registerCustomTargetPosition": true } })");
    scene.Attack(0.3f);
    EXPECT_TRUE(scene.Places<AttackIndicator>().empty()) << "nobody is aimed at";
    scene.Run(1);

    PlayerActor& hero = scene.AddHero("Actor0201", {-4, 0, 0});
    scene.Frames(2);
    scene.monster.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    scene.Attack(0.3f);
    ASSERT_EQ(scene.Places<AttackIndicator>().size(), 1u);
    // He steps aside after the warning has begun: the place was taken down at -4 and must not
    // follow him to 4.
    hero.transform().SetPosition({4, 0, 0});
    EXPECT_NEAR(scene.monster.targetingProcessor->GetCustomTargetPosition(0).x, -4, 0.01f) << "where it will strike";
    // The state is left inside the span, which ends it early. ComesFor then gives 0, so the circle
    // does not stay for a blow that won't come.
    scene.monster.actionController->PlayActionByActionName("Move");
    scene.Run(0.5f);
    EXPECT_TRUE(scene.Places<AttackIndicator>().empty()) << "a broken attack warns no longer";
}

// Three straw hats came down on one spot: nobody saw the ground there, nor who was below.
TEST(MeAttackIndicator, WhoeverLeapsAtAHeroComesDownOnHisOwnSide) {
    Attacker scene(R"({ "type": "MeAttackIndicator", "StartTime": 0.1, "EndTime": 0.6, "meAttackIndicator": {
                        "include": "@WarningLeap", "shortOfTarget": 0.5 } })");
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
    scene.Frames(2);
    scene.monster.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    // From -3 he lands 0.5 short of the hero at 0, so at -0.5, and from 3 at 0.5. At 0.2 he is
    // nearer than that already and stays, rather than leaping back.
    for (const auto& [from, landing] : {std::pair(-3.f, -0.5f), {3.f, 0.5f}, {0.2f, 0.2f}}) {
        scene.monster.transform().SetPosition({from, 0, 0});
        scene.Attack(0.3f);
        EXPECT_NEAR(scene.monster.targetingProcessor->GetCustomTargetPosition(0).x, landing, 0.1f);
        scene.Run(1);
    }
}

// Who stood where a boss came down was seen through a hole in him.
TEST(MeAttackIndicator, ABossComesDownBehindAHeroAsTheCameraSeesHim) {
    Attacker scene(R"({ "type": "MeAttackIndicator", "StartTime": 0.1, "EndTime": 0.6, "meAttackIndicator": {
                        "include": "@WarningLeap", "beyondTarget": 1 } })");
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 0});
    scene.Frames(2);
    scene.monster.targetingProcessor->ForceSetTarget(*hero.GetCollider());
    // Beyond the hero as the attacker sees him would be z 1 from -4, but -1 from 4. Both have to
    // give 1, since the side is that of the camera.
    for (const float from : {-4.f, 4.f}) {
        scene.monster.transform().SetPosition({0, 0, from});
        scene.Attack(0.3f);
        EXPECT_NEAR(scene.monster.targetingProcessor->GetCustomTargetPosition(0).z, 1, 0.1f);
        scene.Run(1);
    }
}

TEST(MeAttackIndicator, IsNeitherRedNorFillsWhileTheAttackerIsStunned) {
    Attacker scene(R"({ "type": "MeAttackIndicator", "EndTime": 0.8, "meAttackIndicator": {
                        "attackIndicatorPrefab": "@WarningCircle", "attachPrefab": true } })");
    scene.Attack(0.4f);
    // The shape is a reference and shows what is true now, while the colour and the filling kept
    // below are copies from before the stun.
    const SoftShape& shape = *scene.monster.object().GetInChildren<AttackIndicator>()->Get<SoftShape>();
    const auto filled = [&] { return shape.progress; };
    const Color red = shape.color;
    EXPECT_NEAR(filled(), 0.5f, 0.1f);
    const float before = filled();
    scene.monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::CannotAction,
                                                                      ContinuousAffector::Lasting(1), &scene.monster);
    // Half of the stun's one second. After 0.6 s more it has been over for 0.1 s, and the colour
    // has to be exactly the old one.
    scene.Run(0.5f);
    EXPECT_NEAR(filled(), before, 0.05f);
    EXPECT_LT(shape.color.r, shape.color.b);
    EXPECT_NEAR(shape.color.r, shape.color.b, 0.1f) << "only what strikes has a colour";
    scene.Run(0.6f);
    EXPECT_EQ(shape.color, red) << "now it strikes";
}

/// "Step back, then come close": both within two seconds of the first word.
TEST(MeBattleToast, WhatAsksForTwoMovesComesSlowlyTheFirstTimes) {
    BattleScene scene;
    scene.AddHero("Actor0201", {0, 0, -9}).EnableAI(false);
    MonsterActor& bull = scene.AddMonster("GreatBollard", {0, 0, 3});
    scene.Run(1);
    bull.EnableAI(false);
    Animator& animator = *bull.actionController->animator;
    std::vector<float> seconds;
    for (int time = 0; time < 4; ++time) {
        // Goes through "Idle" so that "Hawsers" is entered anew and its signals come again.
        animator.Play(Animator::Hash("Idle"));
        scene.Frames(2);
        animator.Play(Animator::Hash("Hawsers"));
        scene.Run(0.3f);
        ASSERT_TRUE(animator.GetCurrentStateInfo().IsName(Animator::Hash("Hawsers")));
        seconds.push_back(animator.GetCurrentStateInfo().length);
    }
    // The first two times run at 0.65 of the speed and last 1.54 times as long, so 1.4 leaves some
    // room. Then the count is used up, hence the two equal pairs.
    EXPECT_GT(seconds.front(), 1.4f * seconds.back());
    EXPECT_EQ(seconds[1], seconds[0]);
    EXPECT_EQ(seconds[2], seconds[3]);
}

TEST(MeBattleToast, SaysNothingTwiceInAFightNorAnyMoreToWhoKnowsIt) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Toll", "showTime": 0.2 })");
    int told = 0;
    for (int road = 0; road < 8; ++road) {
        scene.Attack(0.1f);
        told += BattleToastCanvas::IsShown();
        scene.Run(1.5f);
        scene.Attack(0.1f);
        EXPECT_FALSE(BattleToastCanvas::IsShown()) << road;
        scene.Run(1);
        // With a new canvas the words may come again, as in a new fight, while the count of how
        // often they were told goes on.
        Destroy(&BattleToastCanvas::instance().object());
        scene.Frames(1);
    }
    EXPECT_GT(told, 2) << "one fight is not enough to read it";
    EXPECT_LT(told, 8);
}

// "Corks come back" stood over three rooms of one road.
TEST(MeBattleToast, SaysTheSameAgainOnARoadOnlyToWhomItHasHurtSinceAndOnce) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Toll", "showTime": 0.2 })");
    const auto isTold = [&] {
        scene.Run(31);  // in another room
        scene.Attack(0.1f);
        return BattleToastCanvas::IsShown();
    };
    const auto hurt = [&] { HurtCauses::instance().Add(eHurtBy::Shot, &scene.monster, ""); };
    // Told, silent without a new wound, told once more after one, then silent in spite of a third:
    // being hurt brings the words back a single time.
    hurt();
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    hurt();
    EXPECT_TRUE(isTold());
    hurt();
    EXPECT_FALSE(isTold());
}

// Harps fell so fast that each room of a road began with the same words.
TEST(MeBattleToast, WhoFallsBeforeItIsReadLeavesItToOneMore) {
    const std::string signal = R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Toll", "showTime": 3 })";
    Attacker scene(signal);
    int told = 0;
    // The words need 3 s, but each speaker falls after about half a second. One more foe may then
    // say them and the others not, so 2 of 4.
    for (int foe = 0; foe < 4; ++foe) {
        MonsterActor& speaker = scene.AddMonster("Puddle", {float(foe), 0, 5}, signal);
        scene.Frames(2);
        speaker.EnableAI(false);
        speaker.actionController->PlayActionByActionName("Attack");
        scene.Run(0.5f);
        told += BattleToastCanvas::IsShown();
        speaker.actorStatus->SetHpRatio(0);
        scene.Run(0.2f);
    }
    EXPECT_EQ(told, 2);
}

// Six lines in fourteen seconds, and nobody saw the fight.
TEST(MeBattleToast, ABossIsExplainedOneThingAtATime) {
    // Four runs: with and without "teaches", after 4 s and after 9 s. Even a line that teaches has
    // to wait until other words are long enough ago.
    for (const char* more : {"", R"(, "teaches": true)"})
        for (const auto& [pause, isTold] : {std::pair(4.f, false), {9.f, true}}) {
            Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Toll", "showTime": 1)" +
                           std::string(more) + " }");
            scene.monster.bossMonster = true;
            BattleToastCanvas::instance().ShowToast("Moths fly after you.", 1);
            scene.Run(pause);
            // A line that does not teach needs a wound by this foe. Without it, the silence after
            // 4 s would prove nothing about the pause.
            HurtCauses::instance().Add(eHurtBy::Ground, &scene.monster, "");
            ASSERT_FALSE(BattleToastCanvas::IsShown());
            scene.Attack(0.1f);
            EXPECT_EQ(BattleToastCanvas::IsShown(), isTold) << more << pause;
            if (isTold) continue;
            // Lifts the pause: about 5 s after the first words the boss would still be silent on
            // the same stage.
            StageManager::instance().playStage += 1;  // what was said in another room is no part of his fight
            scene.Run(1);
            scene.Attack(0.1f);
            EXPECT_TRUE(BattleToastCanvas::IsShown()) << more;
        }
}

TEST(MeBattleToast, AnAttackOfABossIsExplainedToWhomItHasStruck) {
    // The hit object makes this state an attack for Strikes, so the message is bound to it. The
    // words come at the start, the blow at 0.3.
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Toll", "showTime": 0.2 },
                      { "type": "MeHitObject", "StartTime": 0.3, "meHit": {
                        "include": "@MonsterStrike", "areaDistanceMax": 9 } })");
    UIString::instance().Initialize("ENG");
    BattleManager::instance();
    scene.monster.bossMonster = true;
    scene.AddHero("Actor0201", {0, 0, 0});
    // 40 s cover three rounds of 9.1 s, so the hero can't end the test by felling him.
    scene.monster.affectorProcessor->ExecuteAffectorValueWithoutTable(eAffectorType::Invincible,
                                                                      ContinuousAffector::Lasting(40), &scene.monster);
    HurtCauses::instance().Add(eHurtBy::Shot, &scene.monster, "", 1);  // something else that he does
    for (int attack = 1; attack <= 3; ++attack) {
        scene.Attack(0.1f);
        // The first is silent, as its own blow falls after this look and the wound above belongs
        // to another attack. The second speaks. The third is silent, for the words were said in
        // this fight already. The 9 s below get past the pause between messages.
        EXPECT_EQ(BattleToastCanvas::IsShown(), attack == 2) << attack;
        scene.Run(9);
    }
    // "Run to the bubbles" is a riddle for somebody whom a shot has felled.
    const std::string answer = GetString("MonsterHint_Toll");
    EXPECT_EQ(HurtCauses::instance().AnswerToWorst(), answer);
    // This shot names no attack, so no learnt answer fits and the general one comes.
    HurtCauses::instance().Add(eHurtBy::Shot, &scene.monster, "");
    EXPECT_EQ(HurtCauses::instance().AnswerToWorst(), GetString("GameUI_FelledShot"));
}

TEST(MeBattleToast, GoesWithTheFoeOfWhomItSpeaks) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterRoused_{0}", "showTime": 5 })");
    scene.Attack(0.5f);
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    // About half a second of the 5 s has passed: the message goes because of the fall, not because
    // its time is over.
    scene.monster.actorStatus->SetHpRatio(0);
    scene.Frames(2);
    EXPECT_FALSE(BattleToastCanvas::IsShown());
}

// "Honey holds you", and nobody knew whose.
TEST(MeBattleToast, MarksTheSmallFoeOfWhomItSpeaksAsLongAsItStands) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Honey", "showTime": 1 })");
    scene.Attack(0.5f);
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    // Moved away from where he spoke, so that the mark is counted just if it goes with him.
    scene.monster.transform().SetPosition({2, 0, 4});
    scene.Frames(2);
    const auto countShapes = [&] {
        return std::ranges::count_if(scene.Places<SoftShape>(), [&](const Vec3& place) {
            return Length(Flat(place - scene.monster.transform().position())) < 0.1f;
        });
    };
    const auto marked = countShapes();
    scene.Run(1);
    ASSERT_FALSE(BattleToastCanvas::IsShown());
    // A difference, since other shapes may lie at his feet too. The mark has to go together with
    // the words.
    EXPECT_EQ(countShapes(), marked - 1);
}

// "Strike now!" stood over somebody without HP.
TEST(MeBattleToast, WhoFallsIsToldNothingAboutHisFoes) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterRoused_{0}", "showTime": 5 })");
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, 6});
    scene.Attack(0.5f);
    ASSERT_TRUE(BattleToastCanvas::IsShown());
    hero.actorStatus->SetHpRatio(0);
    scene.Frames(2);
    EXPECT_FALSE(BattleToastCanvas::IsShown());
    // Put on the canvas directly, past the signal, to see that the next attack does not replace
    // it.
    BattleToastCanvas::instance().ShowToast("What felled him.", 5);
    scene.Attack(0.5f);
    EXPECT_EQ(TestScene::TextOf("BattleToastCanvas/Toast/Message"), "What felled him.");
}

TEST(MeBattleToast, TakesBackWhatIsNoLongerTrueWheneverItWasSaid) {
    Attacker scene(R"({ "type": "MeBattleToast", "toastStringId": "MonsterHint_Asleep", "showTime": 5 },
                      { "type": "MeBattleToast", "StartTime": 0.5, "toastStringId": "MonsterHint_Asleep",
                        "showTime": 0 })");
    // The words would stand for 5 s, but the second signal takes them back by their text. Six
    // attacks, because later ones may leave the words unsaid, and taking back must work then too.
    for (int attack = 0; attack < 6; ++attack) {
        scene.Attack(1.5f);
        EXPECT_FALSE(BattleToastCanvas::IsShown()) << attack;
    }
}
