/*
 * Plays whole runs in a simulated scene and checks how they end: won, lost, broken off and
 * resumed, or begun again with more strength. A test opens a TestScene from a named account,
 * enters a run, and jumps to the stage or map it needs or lets a RoadPlayer walk there. It then
 * forces the moment in question, mostly by taking more health than anyone has, and lets game time
 * pass until a condition holds or the seconds run out. The count of EndGame calls is the usual
 * sign that a run is over. Game state sits in singletons, so actors are fetched after the stage is
 * entered.
 */
#include <fmt/format.h>

#include "data/drops.h"
#include "engine/core/game_time.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "engine/core/settings.h"
#include "engine/physics/collider.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "game/account/client_save_data.h"
#include "game/account/currency_data.h"
#include "game/account/lost_tries.h"
#include "game/account/player_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/dialogs/fade_canvas.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/attack_bonus_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/power_source.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/boss_monster_gauge_canvas.h"
#include "game/battle/gauges/skill_slot_canvas.h"
#include "game/battle/hitobject/hit_object.h"
#include "game/battle/monster_actor.h"
#include "game/battle/new_strength.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/battle/team.h"
#include "game/drops/drop_manager.h"
#include "game/drops/drop_processor.h"
#include "game/lobby/lobby_testing.h"
#include "game/run/chapter_goal.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/run_outcome.h"
#include "game/run/visit_testing.h"

namespace {

// A lobby that is still being built does not count, so a test goes on only when it can be used.
bool IsInLobby() {
    return CurrentScene::IsInLobby() && !CurrentScene::IsBuilding();
}

// Without a StageManager the answer is -1, so conditions such as Stage() > 0 are simply false
// outside a run and need no check of their own.
int Stage() {
    return StageManager::Exists() ? StageManager::instance().playStage : -1;
}

}  // namespace

/// Through the first road and a whole chapter, with perks, bosses and results, and back with what was earned.
TEST(Run, AChapterIsWonWithAFingerAlone) {
    TestScene scene("new");
    RoadPlayer player(scene);
    // The first road ends with the first EndGame call; the chapter below counts on from there.
    ASSERT_TRUE(player.PlayUntil([&] { return scene.CountCalls("EndGame") == 1; }, 240));
    ASSERT_TRUE(player.PlayUntil(&IsInLobby, 30));
    EXPECT_EQ(PlayerData::instance().highestPlayChapter, 1);
    EXPECT_TRUE(PlayerData::instance().ContainsActor("Actor1002")) << "Marrit has joined";

    const int gold = CurrencyData::instance().gold;
    // A fall leaves highestPlayChapter at 1, so the chapter may be tried up to eight times. The
    // count starts at 1 because the first road has made one call already: the first try waits for
    // call 2, the second for call 3.
    for (int tries = 1; PlayerData::instance().highestPlayChapter == 1 && tries <= 8; ++tries) {
        ASSERT_TRUE(player.PlayUntil([&] { return scene.CountCalls("EndGame") > tries; }, 600));
        ASSERT_TRUE(player.PlayUntil(&IsInLobby, 30));
    }
    EXPECT_EQ(PlayerData::instance().highestPlayChapter, 2);
    EXPECT_GT(CurrencyData::instance().gold, gold + 10);
}

/// Killed at any moment, the run goes on where it was: before a fight, in it, after it, and while the post opens.
TEST(Run, GoesOnAfterTheProgramWasKilled) {
    TestScene scene("new");
    RoadPlayer player(scene);
    // The actor is looked up at each call, because the one from before the restart must not be
    // asked after it.
    const auto hpRatio = [] { return BattleInstanceManager::instance().playerActor->actorStatus->GetHPRatio(); };
    ASSERT_TRUE(player.PlayUntil([] { return Stage() > 1; }, 30));
    int restarts = 0;
    // Uneven spans let the kill fall at different moments of a stage. There are eleven of them and
    // eight restarts are demanded below, so the run may end early from the ninth span on, but not
    // before.
    for (const float seconds : {1.f, 5.f, 7.f, 6.f, 7.6f, 5.2f, 3.f, 6.6f, 4.f, 7.2f, 6.f}) {
        // Here the time limit is the normal way out: PlayUntil returning false means that the span
        // is over and the run is still going.
        if (player.PlayUntil([&] { return scene.CountCalls("EndGame") > 0; }, seconds)) break;
        const int stage = Stage();
        const bool isLast = stage == StageManager::instance().GetCurrentMaxStage();
        if (isLast && BattleInstanceManager::instance().GetLiveMonsterList().empty()) break;  // nothing to go on with
        // Stage and health are noted before the kill, as they are what the resumed run is measured
        // against.
        const float hp = hpRatio();
        scene.KillAndStartAgain();
        scene.Run(1);
        // Agrees to the question put after the start; the wait that follows needs both a stage and
        // a scene that is not the lobby.
        scene.Click("YesNoCanvas/Panel/Yes");
        ASSERT_TRUE(scene.RunUntil([] { return Stage() > 0 && !CurrentScene::IsInLobby(); }, 20));
        scene.Run(0.5f);
        EXPECT_EQ(Stage(), stage);
        EXPECT_NEAR(hpRatio(), hp, 0.05f);
        ++restarts;
    }
    EXPECT_GE(restarts, 8);
    // Resuming is not enough: the run that was broken off so often must also come to its end.
    EXPECT_TRUE(player.PlayUntil([&] { return scene.CountCalls("EndGame") > 0; }, 200));
}

/// His last shots may still strike after he has fallen. They bring no choice, no post and no word of victory.
TEST(Run, WhoHasFallenWinsNothingMore) {
    enum eLast { FirstStage, BossWithPerk, LastBoss };
    // Three places where a win would bring something different: a plain stage, a stage with a boss
    // on the way, and the last stage, where victory would be announced.
    for (const eLast last : {FirstStage, BossWithPerk, LastBoss}) {
        SCOPED_TRACE(int(last));
        TestScene scene("loft");
        EnterRun(scene);
        const StageManager& stage = StageManager::instance();
        // Walks on stage by stage until the first boss, since its number depends on the chapter;
        // the last one can be asked for directly.
        if (last == BossWithPerk)
            while (!stage.bossStage()) VisitStage(scene, stage.playStage + 1);
        if (last == LastBoss) VisitStage(scene, stage.GetCurrentMaxStage());
        ASSERT_EQ(stage.bossStage(), last != FirstStage);
        BattleInstanceManager& battle = BattleInstanceManager::instance();
        // He has to fall before the monsters do. The other way round the stage would be won first,
        // and the rewards looked for below would be right.
        battle.playerActor->actorStatus->AddHP(-1e9f);
        // A copy of the list, so that the loop does not walk over the live one while deaths may
        // change it. The other tests do the same.
        const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
        for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
        const std::string victory = ChapterGoal::TellLastLamp(stage.playChapter);
        // The full six seconds have to pass without a choice of perks, a post or the words of
        // victory. A toast with any other text is allowed.
        EXPECT_FALSE(scene.RunUntil(
            [&] {
                return LevelUpIndicatorCanvas::IsShow() || GatePillar::IsShown() ||
                       (TestScene::IsShown("BattleToastCanvas") &&
                        TestScene::TextOf("BattleToastCanvas/Toast/Message") == victory);
            },
            6));
        EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 10));
    }
}

TEST(Run, NobodyChoosesASkillWhenTheWalkIsWon) {
    for (const bool isOpenWater : {false, true}) {
        SCOPED_TRACE(isOpenWater);
        TestScene scene(isOpenWater ? "sea" : "loft");
        EnterRun(scene);
        StageManager& stage = StageManager::instance();
        VisitStage(scene, stage.GetCurrentMaxStage());
        // Enough experience for a choice of skills is stacked before the last foes fall. Without
        // it no choice would be due, and its absence would prove nothing.
        DropManager::instance().StackDropExp(10000);
        const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
        for (const Ref<MonsterActor>& monster : monsters)
            monster->actorStatus->AddHP(-2 * monster->actorStatus->GetHP());
        bool isAsked = false;
        EXPECT_TRUE(scene.RunUntil(
            [&] {
                // Remembered over all polls: a choice that opened and closed again before EndGame
                // would be missed by a single look at the end.
                isAsked = isAsked || LevelUpIndicatorCanvas::IsShow();
                return scene.CountCalls("EndGame") == 1;
            },
            25));
        EXPECT_FALSE(isAsked);
    }
}

TEST(Run, WhoTapsWhenTheLastBossHasFallenNeedNotWait) {
    constexpr float kLongest = 20, kMoment = 1.5f;
    const Vec2 field = Vec2(Screen::size()) * Vec2(0.3f, 0.5f);
    // Indexed by the bool of the loop: 0 holds the time without a tap, 1 the time with one.
    double seconds[2];
    for (const bool taps : {false, true}) {
        TestScene scene("loft");
        EnterRun(scene);
        VisitStage(scene, StageManager::instance().GetCurrentMaxStage());
        const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
        ASSERT_FALSE(monsters.empty());
        for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
        // Unscaled time is what the player waits. Measured in game time, a change of Time::scale
        // would hide or feign a gain.
        const double fell = Time::unscaledNow();
        scene.Run(kMoment);
        if (taps) Hand::Tap(field);
        ASSERT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, kLongest));
        seconds[taps] = Time::unscaledNow() - fell;
        EXPECT_LE(Time::scale(), 1) << "the next scene is no hurry";
    }
    EXPECT_GT(seconds[true], kMoment) << "he has to see who falls";
    // The tap must save at least half of what is left after the first moment. If the end takes 6.5
    // seconds untouched, 5 remain after 1.5, so with a tap it has to come before 4.
    EXPECT_LT(seconds[true], kMoment + (seconds[false] - kMoment) / 2);
}

/// A tool that lies beside the boss comes to him as soon as he has won, however far he stood.
TEST(Run, WhoStoodFarFromTheLastBossSoonReadsWhatHeHasWon) {
    constexpr float kFar = 13, kSoon = 4.4f;
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, StageManager::instance().GetCurrentMaxStage());
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
    ASSERT_FALSE(monsters.empty());
    // The distance is set while the boss still stands, so that his fall and the box dropped at his
    // place are both 13 units from the player.
    monsters[0]->transform().SetPosition(battle.playerActor->transform().position() + kForward * kFar);
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
    DropProcessor::Drop(monsters[0]->transform(), DropIds::kEquipBox1, "", true, false);
    // The limit covers everything from the fall to EndGame, including the way of the box to him.
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, kSoon));
}

/// A sabre lay below it, and nobody was left to strike.
TEST(Run, TheButtonOfTheUltimateGoesWithTheLastBoss) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, StageManager::instance().GetCurrentMaxStage());
    const auto seen = [] { return SkillSlotCanvas::instance().object().GetInChildren<CanvasGroup>()->alpha; };
    scene.Run(1);
    // The button has to be visible first; otherwise one that never appeared would pass the check
    // below.
    EXPECT_GT(seen(), 0.3f);
    const std::vector<Ref<MonsterActor>> monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
    EXPECT_TRUE(scene.RunUntil([&] { return seen() < 0.05f; }, 1.5f));
}

/// What was on its way when the last of them fell: he has just read that nobody hit him.
TEST(Run, WhoHasWonIsHitByNothingMore) {
    TestScene scene("loft");
    EnterRun(scene);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Looks through the active roots of the scene for a hit object of the monsters' team. The
    // player's own shots do not count, nor do roots that are switched off.
    const auto isShotUnderWay = [] {
        return std::ranges::any_of(Scene::roots(), [](SceneObject* root) {
            const HitObject* shot = root->activeSelf() ? root->Get<HitObject>() : nullptr;
            return shot && shot->statusStructForHitObject().teamId == Team::DefaultMonster;
        });
    };
    while (!scene.RunUntil(isShotUnderWay, 5)) VisitStage(scene, StageManager::instance().playStage + 1);
    const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
    // Two frames are too short for the shots to be gone by flying on, so they must have been
    // removed.
    scene.Frames(2);
    EXPECT_FALSE(isShotUnderWay());
}

/// Thorns that were already rising, a charge that he carried, a trap beside the post: the last lamp is safe ground.
TEST(Run, NothingThatIsLeftBehindHurtsWhoHasWon) {
    TestScene scene("loft");
    EnterRun(scene);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& hero = *battle.playerActor;
    // Left to himself he would fight, and the foes whose blows are borrowed here might fall too
    // early.
    hero.EnableAI(false);
    AffectorValueLevelTableData blow;
    blow.fValue1 = 1;
    blow.fValue2 = 0.5f;  // seconds, where it comes later
    // Strikes him in the name of the first living monster. It needs one: once all have fallen,
    // front() would be called on an empty list.
    const auto suffer = [&](eAffectorType type) {
        hero.affectorProcessor->ExecuteAffectorValueWithoutTable(type, blow, battle.GetLiveMonsterList().front().Get());
    };
    constexpr eAffectorType kHarms[] = {eAffectorType::BaseDamage, eAffectorType::CollisionDamage,
                                        eAffectorType::DelayedBaseDamage};
    // First the proof that each harm does hurt while foes live. Without it, unharmed health after
    // the win would say nothing.
    for (const eAffectorType harm : kHarms) {
        // Filled up before each harm, so that the loss seen belongs to this one and not to the one
        // before.
        hero.actorStatus->SetHpRatio(1);
        suffer(harm);
        // Longer than the delay of 0.5 seconds, so the late blow lands within the wait as well.
        scene.Run(0.7f);
        EXPECT_LT(hero.actorStatus->GetHPRatio(), 1) << int(harm);
    }
    hero.actorStatus->SetHpRatio(0.5f);
    // Started while the fight is on and due after it is won: the charge he carries over. The two
    // harms further down are dealt only when the win stands.
    suffer(eAffectorType::DelayedBaseDamage);
    const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
    ASSERT_TRUE(BattleManager::IsWon());
    for (const eAffectorType harm : {eAffectorType::BaseDamage, eAffectorType::CollisionDamage})
        hero.affectorProcessor->ExecuteAffectorValueWithoutTable(harm, blow, monsters.front().Get());
    scene.Run(0.7f);
    // Not less than before, rather than equal: healing after the win is no fault.
    EXPECT_GE(hero.actorStatus->GetHPRatio(), 0.5f);
}

TEST(Run, AShadowThatStrikesAlongGoesWithTheLastFoe) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 1);
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    PlayerActor& hero = *battle.playerActor;
    // The shadow needs this pack, a strike and a step away from the spot; it is asserted to be
    // there before the foes fall, so that its absence later means something.
    hero.skillProcessor->AddLevelPack("LongShadow", false, 1);
    scene.Run(0.3f);
    hero.actionController->PlayActionByActionName("Attack");
    scene.Run(0.6f);
    hero.transform().SetPosition(hero.transform().position() - kForward * 2.f);
    const auto isThere = [] { return TestScene::IsShown("StayingShadow"); };
    scene.Frames(2);
    ASSERT_TRUE(isThere());
    const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
    for (const Ref<MonsterActor>& monster : monsters) monster->actorStatus->AddHP(-1e9f);
    ASSERT_TRUE(BattleManager::IsWon());
    scene.Frames(2);
    EXPECT_FALSE(isThere());
}

/// Foes come one after the other, and each falls at once: more than once nobody is there though others will come. What
/// lies there then waits for the end of the stage, and his own end does not wait for it.
TEST(Run, EndsWhenHeFallsBetweenTwoWaves) {
    // The number of foes felled before him runs from 1 to 8, so that his own end meets different
    // points between the waves.
    for (int fallen = 1; fallen < 9; ++fallen) {
        SCOPED_TRACE(fallen);
        TestScene scene("loft");
        EnterRun(scene);
        VisitMap(scene, "BellPit2");
        BattleInstanceManager& battle = BattleInstanceManager::instance();
        int left = fallen;
        ASSERT_TRUE(scene.RunUntil(
            [&] {
                const std::vector<Ref<MonsterActor>> monsters = battle.GetLiveMonsterList();
                for (const Ref<MonsterActor>& monster : monsters)
                    if (left > 0 && monster->sequentialMonster) {
                        monster->actorStatus->AddHP(-1e9f);
                        --left;
                    }
                return left == 0;
            },
            60));
        // He falls right after the last counted foe, before the next poll could find another.
        battle.playerActor->actorStatus->AddHP(-1e9f);
        EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 15));
    }
}

TEST(Run, InAQuietRoomStiltsLightsTheLamps) {
    for (const char* map : {"BellPit3", "BellPit5", "BellPit7"}) {
        SCOPED_TRACE(map);
        TestScene scene("loft");
        EnterRun(scene);
        VisitMap(scene, map);
        // The lamp must be dark at first, or finding it lit would not show that anyone lit it.
        EXPECT_TRUE(Hand::Find("Dark/Lamp0"));
        EXPECT_TRUE(scene.RunUntil([] { return Hand::Find("Lit/Lamp0") && !Hand::Find("Dark/Lamp0"); }, 6));
    }
}

/// Levels bought between two runs are felt at once in the second.
/// The night between two rooms leaves the player's character in the light.
bool IsSeenWalkingOn() {
    const Image& night = *FadeCanvas::instance().night;
    // With no fade shown, or with the night switched off, nothing covers him and there is nothing
    // to measure.
    if (!FadeCanvas::IsShown() || !night.enabled()) return true;
    const Vec3 place = BattleInstanceManager::instance().playerActor->transform().position();
    const auto& ring = night.Need<Rect>();
    // His place on the screen is turned into the coordinates of the ring, where the distance from
    // the origin is compared with half the width less the border. A ring 400 wide with a border of
    // 30 shows him up to 170 from the middle.
    return glm::length(ring.FromScreen(Vec2(Camera::main()->WorldToScreenPoint(place)))) <
           ring.width() / 2 - night.surface->ring;
}

// A screen with nothing but a lantern stood between any two rooms, for longer than a blow takes.
TEST(Run, TheNextFoesAreThereAtOnceWhenThePostWasStruck) {
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, 1, false);
    VisitStage(scene, 1);
    RoadPlayer player(scene);
    // The stage expected after each strike of the post.
    for (const int next : {2, 3}) {  // where they stand, and where they land
        ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown() && GatePillar::instance().processing(); }, 60));
        // The expectations inside are checked at every poll, not just at the last: a single moment
        // with a lantern, a blank screen or a hidden hero fails the test even if the foes come in
        // time.
        const auto areThere = [&] {
            EXPECT_EQ(FadeCanvas::instance().lantern->color.a, 0);
            EXPECT_LT(FadeCanvas::instance().fadeImage->color.a, 0.95f) << "a blank screen";
            EXPECT_TRUE(IsSeenWalkingOn());
            return Stage() == next && !BattleInstanceManager::instance().GetLiveMonsterList().empty();
        };
        // The clock starts when the post is already at work, so the limit covers the passage alone
        // and not the fight before it.
        EXPECT_TRUE(scene.RunUntil(areThere, 0.85f)) << next;
    }
}

TEST(Run, WhoHasGrownHearsItOnTheNextRoad) {
    TestScene scene("loft");
    EnterRun(scene);
    EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas")) << "harder than when? It is the first walk";
    CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
    // The second walk is made without any growth and has to be silent too: having walked before is
    // no reason for a toast.
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    EXPECT_FALSE(TestScene::IsShown("BattleToastCanvas"));
    // The growth adds up, 1 level and then 4 more, with a walk after each. Both raise NewStrength
    // above 1, but the toast is expected for the second alone.
    for (const int levels : {1, 4}) {
        hero.powerLevel += levels;
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        EnterRun(scene);
        EXPECT_GT(NewStrength::instance().times, 1);
        ASSERT_EQ(TestScene::IsShown("BattleToastCanvas"), levels > 1) << "a fight speaks of much growth alone";
    }
    const std::string words = TestScene::TextOf("BattleToastCanvas/Toast/Message");
    EXPECT_EQ(words.find('%'), std::string::npos) << "than when? " << words;
}

/// Far stronger than yesterday was hardly more than the other hero, and the fight said so.
TEST(Run, WhoeverWalksInAnothersPlaceIsComparedWithHimself) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    EnterRun(scene);
    // Takes the first hero in the account who is not the leader; the test needs an account that
    // has one.
    const auto other = std::ranges::find_if(player.listCharacterData, [&](const CharacterDataPtr& hero) {
        return hero->actorId != player.mainCharacterId;
    });
    ASSERT_NE(other, player.listCharacterData.end());
    CharacterData& hero = **other;
    // The numbers keep the two comparisons apart. With the other at level 3 the leader is put at
    // 7, and the other then rises to 8: five levels above himself, but just one above the former
    // leader.
    player.GetCharacterData(player.mainCharacterId)->powerLevel = hero.powerLevel + 4;
    player.mainCharacterId = hero.actorId;
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    scene.Frames(2);
    hero.powerLevel += 5;
    EnterRun(scene);
    ASSERT_TRUE(TestScene::IsShown("BattleToastCanvas"));
    const std::string words = TestScene::TextOf("BattleToastCanvas/Toast/Message");
    EXPECT_NE(words.find(" falls in one hit now."), std::string::npos) << "nobody has walked as him: " << words;
}

TEST(Run, WhoFallsAgainIsStrongerOnTheFirstRoads) {
    TestScene scene("new");
    std::vector<float> attacks;
    // The first pass is the measure, without a fall. The second has the same level after two
    // falls, the third has level 5 after four.
    for (const int powerLevel : {1, 1, 5}) {
        if (!attacks.empty()) {
            // An empty outcome is not clear, so at the furthest chapter and outside chaos mode
            // Apply books it as a fall and adds a lost try.
            for (int fall = 0; fall < 2; ++fall) RunOutcome{}.Apply();
            // The scene is loaded anew so that the next run is built from the changed account.
            Scene::Load();
            ASSERT_TRUE(scene.RunUntilBuilt());
        }
        for (const CharacterDataPtr& character : PlayerData::instance().listCharacterData)
            character->powerLevel = powerLevel;
        EnterRun(scene);
        const ActorStatus& status = *BattleInstanceManager::instance().playerActor->actorStatus;
        attacks.push_back(status.GetValue(eActorStatus::AttackAddRate));
        if (attacks.size() == 1) continue;
        // Compares the start of the message alone, as the rest may differ from one fall to the
        // next.
        const auto isTold = [] {
            return TestScene::IsShown("BattleToastCanvas") &&
                   TestScene::TextOf("BattleToastCanvas/Toast/Message").starts_with("You learned");
        };
        EXPECT_TRUE(scene.RunUntil(isTold, 8)) << "whatever else was to be said";
    }
    // The help must be plain at equal level. For the grown heroes a smaller margin is enough, but
    // it may not vanish.
    EXPECT_GT(attacks[1], attacks[0] + 0.5f);
    EXPECT_GT(attacks[2], attacks[0] + 0.2f) << "also with heroes who have grown";
}

TEST(Run, WhoTapsThePostFromBehindAWallWalksRoundIt) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    TakeHero(scene, "Actor1002");  // whose rivets the wall would stop
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown(); }, 10));
    // The RoadPlayer has brought him to the post and must now let go, or it would move him from
    // the place he is put in.
    player.StandStill();
    const Vec3 post = GatePillar::instance().transform().position();
    BattleInstanceManager::instance().playerActor->transform().SetPosition(post - kForward * 3.5f);
    const Ref<SceneObject> wall = SceneObject::Create("Wall");
    wall->Add<BoxCollider>()->SetSize({2, 2, 0.5f});
    // The wall is 2 wide and stands between him, 3.5 away, and the post, so the straight way and
    // the straight shot are both barred.
    wall->transform.SetPosition(post - kForward * 1.8f);
    scene.Run(1);
    TapPost();
    // Processing is the sign that the post was struck, which he can do only from another side.
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 5));
}

/// His shots flew past it on both sides, again and again.
TEST(Run, TheLampIsLitWhateverHeStrikesFoesWith) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    TakeHero(scene, "Actor1002");
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.skillProcessor->AddLevelPack("Parallel", false, 0);
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return GatePillar::IsShown(); }, 10));
    player.StandStill();
    const Vec3 post = GatePillar::instance().transform().position();
    hero.transform().SetPosition(post - kForward * 4.f);
    // Two walls, each 1 wide and 0.75 off the line, leave a gap from -0.25 to 0.25. A shot along
    // the middle passes; shots that fly side by side may be caught.
    for (const float side : {-1.f, 1.f}) {
        const Ref<SceneObject> wall = SceneObject::Create("Wall");
        wall->Add<BoxCollider>()->SetSize({1, 2, 0.5f});
        wall->transform.SetPosition(post - kForward * 2.f + kRight * side * 0.75f);
    }
    scene.Run(1);
    TapPost();
    // Two seconds leave little time for a walk round the walls: he should strike from where he
    // stands.
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::instance().processing(); }, 2));
}

TEST(Run, WhoTapsAWellGoesThereAndDrinks) {
    TestScene scene("veteran");
    EnterRun(scene);
    VisitStage(scene, FindWell());
    scene.Run(1);
    const PowerSource* well = nullptr;
    // Keeps the first well found and asks the remaining roots no more.
    for (const SceneObject* root : Scene::roots()) well = well ? well : root->GetInChildren<PowerSource>();
    ASSERT_TRUE(well);
    // Aims half a unit above the foot of the well, so that the tap meets its body and not the
    // ground.
    Hand::Tap(Vec2(Camera::main()->WorldToScreenPoint(well->transform().position() + kUp * 0.5f)));
    // The post appears once he has drunk, so its coming shows that the tap led him all the way.
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 5));
}

/// It has one bar, leaves its things behind with the last of them, and only then the way is free.
TEST(Run, ABossWhoComesTwiceIsBeatenWithTheSecond) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitMap(scene, "Causeway4MarshLight", StageManager::instance().GetCurrentMaxStage());
    BattleInstanceManager& battle = BattleInstanceManager::instance();
    // Null while no boss stands, which is the case between the two; the loop below waits for that
    // to pass.
    const auto boss = [&]() -> MonsterActor* {
        for (const Ref<MonsterActor>& monster : battle.GetLiveMonsterList())
            if (monster->bossMonster) return monster.Get();
        return nullptr;
    };
    // What the one bar shall show after each fall: half when the first is beaten, nothing when the
    // second is.
    for (const float left : {0.5f, 0.f}) {
        ASSERT_TRUE(scene.RunUntil([&] { return boss() != nullptr; }, 10));
        // Healed each time, so that he outlives the three seconds in which a second boss would
        // have the chance to show up beside the first.
        battle.playerActor->actorStatus->SetHpRatio(1);
        scene.Run(3);
        EXPECT_EQ(battle.GetLiveMonsterList().size(), 1u) << "one at a time";
        boss()->actorStatus->AddHP(-1e9f);
        scene.Frames(2);
        ASSERT_EQ(BossMonsterGaugeCanvas::IsShow(), left > 0);
        // The ratio is asked for only while the bar is shown; after the second fall the bar itself
        // has to be gone.
        if (left > 0) {
            EXPECT_NEAR(BossMonsterGaugeCanvas::GetHpRatio(), left, 0.01f);
        }
    }
    EXPECT_TRUE(scene.RunUntil([&] { return scene.CountCalls("EndGame") == 1; }, 30));
}

// The empty pier, and how to walk, came again after each fall.
TEST(Run, WhoHasFallenOnTheFirstRoadBeginsBehindItsFirstSteps) {
    TestScene scene("new");
    // One lost try is booked before the scene is loaded again, since the run has to be built with
    // it in place.
    LostTries::Add();
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    EnterRun(scene);
    EXPECT_EQ(StageManager::instance().playStage, 2);
    // Beginning further on must also mean meeting foes soon, not standing on another empty stage.
    EXPECT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 5));
}
