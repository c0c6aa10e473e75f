/*
 * Plays attacks with signals written as JSON in a small battle scene and checks when and how often
 * somebody is hurt, or how many objects are active. Most tests use Practice, which sets up a
 * passive hero and monster and heals the monster after every frame, so that each loss of health
 * stands for itself. The frame numbers and running times are matched to the start times and
 * intervals in the JSON and have to be changed together with them.
 */
#include "game/attacks/hit_signals.h"

#include "engine/animation/animator.h"
#include "engine/core/scene.h"
#include "game/attacks/patterns/stream_generators.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/path_finder_controller.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/targeting_processor.h"

namespace {

/// A hero who does nothing by himself beside a monster that does nothing either, and that no blow throws back.
struct Practice : BattleScene {
    explicit Practice(const char* signals, const Vec3& place = Vec3(0, 0, 1.5f))
        : hero(AddHero("Actor0201", Vec3(0), signals)), monster(AddMonster("Puddle", place)) {
        Frames(2);
        hero.EnableAI(false);
        monster.EnableAI(false);
        monster.pathFinderController->SetSpeed(0);
        monster.actorStatus->AddHP(0);
        // The baseline for Hits, taken after the scene has run its first frames.
        _hp = monster.actorStatus->GetHP();
    }
    /// The frames, counted from now, in which the monster is hurt.
    std::vector<int> Hits(int frames) {
        std::vector<int> hits;
        for (int i = 1; i <= frames; ++i) {
            Frames(1);
            // Healing back to the baseline makes every frame comparable and keeps the monster
            // alive. Several blows within one frame give a single entry.
            const float hp = monster.actorStatus->GetHP();
            if (hp < _hp) hits.push_back(i);
            monster.actorStatus->AddHP(_hp - hp);
        }
        return hits;
    }

    template <class T>
    static int CountActive() {
        std::vector<T*> found;
        for (SceneObject* root : Scene::roots()) root->GetAllInChildren(found);
        return int(std::count_if(found.begin(), found.end(), [](const T* one) { return one->activeAndEnabled(); }));
    }

    PlayerActor& hero;
    MonsterActor& monster;

private:
    float _hp;
};

}  // namespace

TEST(HitSignals, RepeatsComeAfterTheirIntervalFromWhereTheAttackerStood) {
    Practice scene(
        R"({ "type": "MeHitObject", "StartTime": 0.1, "meHit": { "targetDetectType": "Area", "areaDistanceMax": 2,
          "areaAngle": 360, "areaHeightMin": -1, "areaHeightMax": 2, "affectorValueIdList": ["Actor0201Attack"],
          "repeatCount": 2, "repeatInterval": 0.1 } })");
    scene.hero.actionController->PlayActionByActionName("Attack");
    // Nine frames are enough for the first blow and too few for its first repeat.
    std::vector<int> hits = scene.Hits(9);
    ASSERT_EQ(hits.size(), 1u);
    // Over 12 metres from the monster, with an area of 2: what still hurts it can only come from
    // the place that was held.
    scene.hero.transform().SetPosition({8, 0, -8});
    hits = scene.Hits(30);
    ASSERT_EQ(hits.size(), 2u);
    // Six frames for an interval of 0.1 seconds, at 60 frames a second.
    EXPECT_EQ(hits[1] - hits[0], 6);
}

TEST(HitSignals, OfTwoShotsEachDoesOnceWhatItDoesAtItsEnd) {
    Practice scene(
        R"({ "type": "MeState", "state": "Attack" }, { "type": "MeHitObject", "StartTime": 0.1, "meHit": {
          "include": "@MonsterLob", "hitObjectPrefab": "@EnemyLobMud", "lifeTime": 0.2 } })");
    // Must be there before the attack, since CountRepeats asks the affectors when the signal
    // fires.
    scene.hero.skillProcessor->AddLevelPack("Repeat", false, 0);
    scene.hero.actionController->PlayActionByActionName("Attack");
    // Hits counts frames, so the two shots also have to end in different ones.
    EXPECT_EQ(scene.Hits(60).size(), 2u);
}

TEST(HitSignals, PatternsOfRepeatsGoOnAfterTheLastOne) {
    Practice scene(
        R"({ "type": "MeHitObject", "StartTime": 0.1, "meHit": { "targetDetectType": "Area",
          "continuousHitObjectGeneratorBaseList": ["@BlowOffSteam"], "repeatCount": 2, "repeatInterval": 0.1 } })");
    scene.hero.actionController->PlayActionByActionName("Attack");
    // Long enough for the first hit and both repeats, at about 0.1, 0.2 and 0.3, so the held
    // places have already been released when the generators are counted.
    scene.Run(0.35f);
    EXPECT_EQ(Practice::CountActive<SpiralGenerator>(), 3);
}

TEST(HitSignals, OnlyAnotherAttackEndsWhatIsThereOnlyOnce) {
    Practice scene(
        R"({ "type": "MeHitObject", "StartTime": 0.1, "meHit": { "targetDetectType": "Area", "lifeTime": 5,
          "aliveOnlyOne": true, "repeatCount": 2, "repeatInterval": 0.1 } })");
    // The first round shows that the repeats of one attack spare each other. In the second the
    // earlier hits are little more than 2 of their 5 seconds old, so 6 would be active if the new
    // attack had not ended them.
    for (const int attack : {1, 2}) {
        scene.hero.actionController->PlayActionByActionName("Attack");
        scene.Run(0.4f);
        EXPECT_EQ(Practice::CountActive<HitObject>(), 3) << attack;
        scene.Run(1.5f);
    }
}

TEST(HitSignals, ASpanStrikesInEachFrameAndEndsWithItsAnimation) {
    const char* signals =
        R"({ "type": "MeRangeHitObject", "StartTime": 0.1, "EndTime": 0.5, "meHit": { "targetDetectType": "Area",
          "areaDistanceMax": 2, "areaAngle": 360, "areaHeightMin": -1, "areaHeightMax": 2, "useHitStay": true,
          "hitStayInterval": 0.1, "affectorValueIdList": ["Actor0201Attack"], "repeatCount": 1,
          "repeatInterval": 0.2 } })";
    Practice scene(signals);
    scene.hero.actionController->PlayActionByActionName("Attack");
    EXPECT_GE(scene.Hits(60).size(), 6u);

    scene.hero.actionController->PlayActionByActionName("Attack");
    // Makes sure that the span has begun to strike before the next action breaks it off.
    EXPECT_GE(scene.Hits(12).size(), 1u);
    scene.hero.actionController->PlayActionByActionName("Move");
    scene.Hits(8);  // the animations blend for a moment
    // Sixty frames are a second, far more than the repeat interval of 0.2, so a repeat left over
    // would show here.
    EXPECT_TRUE(scene.Hits(60).empty()) << "nothing of a broken attack stays, and no repeat comes after it";
}

TEST(HitSignals, ADescriptionOutlivesTheAttacker) {
    Practice scene(
        R"({ "type": "MeHitObject", "StartTime": 0.05, "meHit": { "targetDetectType": "Collider", "speed": 10,
          "hitObjectPrefab": "@ShotSpark", "lifeTime": 3, "movable": true, "offset": [0, 0.5, 0.6],
          "affectorValueIdList": ["Actor0201Attack"] } })",
        {0, 0, 8});
    scene.hero.actionController->PlayActionByActionName("Attack");
    scene.Frames(8);
    // After 8 frames the shot has covered little more than a metre at most. It needs about 0.7
    // seconds for the way to the monster and so arrives when its owner is long gone.
    Destroy(&scene.hero.object());
    EXPECT_EQ(scene.Hits(60).size(), 1u);
}

// Its fall begins with a fade, during which its attack goes on to be seen.
TEST(HitSignals, WhoFallsStrikesNoMore) {
    // One death comes before the first blow, the other between it and the first repeat, which
    // stops the waiting routine.
    for (const float secondsToDeath : {0.45f, 0.57f}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201");
        MonsterActor& monster = scene.AddMonster(
            "Puddle", {0, 0, 1.5f},
            R"({ "type": "MeHitObject", "StartTime": 0.5, "meHit": { "targetDetectType": "Area", "areaDistanceMax": 3,
              "areaAngle": 360, "areaHeightMin": -1, "areaHeightMax": 2, "affectorValueIdList": ["MonsterStrike"],
              "repeatCount": 2, "repeatInterval": 0.1 } })");
        scene.Frames(2);
        hero.EnableAI(false);
        monster.EnableAI(false);
        monster.actionController->PlayActionByActionName("Attack");
        scene.Run(secondsToDeath);
        // Confirms that the death falls where it is meant to: only in the later case has the hero
        // been struck already.
        EXPECT_EQ(hero.actorStatus->GetHPRatio() < 1, secondsToDeath > 0.5f);
        // Full health again, so that any blow after the death shows in the ratio.
        hero.actorStatus->SetHpRatio(1);
        monster.actorStatus->AddHP(-monster.actorStatus->GetHP());
        scene.Run(1);
        EXPECT_EQ(hero.actorStatus->GetHPRatio(), 1) << secondsToDeath;
    }
}

TEST(HitSignals, OnlyANormalAttackIsThrownBackAtAHero) {
    for (const bool ultimate : {false, true}) {
        BattleScene scene;
        PlayerActor& hero = scene.AddHero("Actor0201");
        MonsterActor& monster = scene.AddMonster("Puddle", {0, 0, 3});
        // The target has to be found while the hero still acts by himself; his AI is switched off
        // only after that.
        scene.RunUntil([&] { return hero.targetingProcessor->GetTargetCount() > 0; }, 2);
        hero.EnableAI(false);
        monster.EnableAI(false);
        AffectorValueLevelTableData row;
        row.fValue1 = -1;
        row.fValue2 = 0.01f;
        monster.affectorProcessor->ExcuteAffector(eAffectorType::ReflectDamage, row, {});
        // From full health, a ratio below 1 can only mean damage that came back.
        hero.actorStatus->SetHpRatio(1);
        const float hp = monster.actorStatus->GetHP();
        hero.actionController->animator->CrossFade(AnimatorHash(ultimate ? "Ultimate" : "Attack"), 0.05f);
        // The blow has to land first, for a hero who hit nobody would be unhurt in either case.
        EXPECT_TRUE(scene.RunUntil([&] { return monster.actorStatus->GetHP() < hp; }, 2)) << ultimate;
        EXPECT_EQ(hero.actorStatus->GetHPRatio() == 1, ultimate);
    }
}
