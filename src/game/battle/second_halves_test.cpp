/*
 * Bosses fight here in a BattleScene against a hero who has no AI, and the tests watch which
 * states their animators enter. Where a test is about low health, the function given to RunUntil
 * does two jobs: it sets the health of both again and then looks at the boss's state, so that
 * neither blows nor time change the share under test. The expectations are about states: new
 * attacks, finishes, a "Rouse" before what it announces. The last test holds no health and looks
 * at distance and damage instead.
 */
#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "data/actor_rows.h"
#include "engine/animation/animator.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/camera.h"
#include "game/attacks/effect_signals.h"
#include "game/attacks/hit_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"

namespace {

/// A charge strikes by itself, and is only announced.
bool IsAttack(const AnimatorState& state) {
    // One behaviour of either kind is enough. The cast only asks for the type of the recipe's
    // original; nothing of it is run.
    return std::ranges::any_of(state.behaviours, [](const StateBehaviourRecipe& behaviour) {
        return dynamic_cast<const MeHitObjectSignal*>(behaviour.original.get()) ||
               dynamic_cast<const MeAttackIndicatorSignal*>(behaviour.original.get());
    });
}

class SecondHalves : public testing::TestWithParam<const char*> {};

}  // namespace

// Many did the same things in the same order until they fell.
TEST_P(SecondHalves, BringAnAttackThatIsNewMoreThanOnce) {
    BattleScene scene;
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    MonsterActor& boss = scene.AddMonster(GetParam(), {0, 0, 2});
    hero.EnableAI(false);  // whoever stands for minutes is tired, and falls to one blow
    // Counts how often each attack is entered while the boss is held at the given share of his
    // health.
    const auto countAttacks = [&](float health, float seconds) {
        std::map<std::string, int> counts;
        const AnimatorState* last = nullptr;
        scene.RunUntil(
            [&] {
                // The hero is healed so that he outlasts the minutes; the boss is set back so that
                // the blows he takes don't carry him into another part of the fight.
                hero.actorStatus->SetHpRatio(1);
                boss.actorStatus->SetHpRatio(health);
                // There are no walls to stop who charges, or is thrown back.
                if (Length(Flat(hero.transform().position())) > 7) hero.transform().SetPosition({0, 0, -6});
                // The limits are distances from the origin, 7 for the hero and 9 for the boss;
                // whoever passes his goes back to where he started.
                if (Length(Flat(boss.transform().position())) > 9) boss.transform().SetPosition({0, 0, 2});
                const AnimatorState* now = boss.actionController->animator->GetCurrentStateInfo().state;
                // The exchange stores the state on every call, so one that lasts a hundred frames
                // counts once, when it is entered. The null test comes before IsAttack, which
                // needs a state.
                if (std::exchange(last, now) != now && now && IsAttack(*now)) ++counts[now->name];
                // Never being satisfied makes RunUntil use up the whole time.
                return false;
            },
            seconds);
        return counts;
    };
    // The same boss fights on: first 60 seconds at 95 percent, then 150 at 45. Declarators are
    // evaluated from left to right, so known is complete before later begins.
    const std::map<std::string, int> known = countAttacks(0.95f, 60), later = countAttacks(0.45f, 150);
    // With known {A: 9} and later {A: 7, B: 1, C: 2} only C satisfies this: A isn't new, and B
    // came just once.
    EXPECT_TRUE(std::ranges::any_of(later, [&](const auto& attack) {
        return attack.second > 1 && !known.contains(attack.first);
    })) << testing::PrintToString(later);
}

// The last argument names each case after its boss. GoogleTest wants these names to be unique and
// made of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Bosses, SecondHalves,
                         testing::Values("TollKeeper", "MotherNet", "DrumMajor", "BellDiver", "Undertow",
                                         "WalkingLight", "Strongbox", "GreatBollard", "Wildfire", "GreatScoop",
                                         "MothQueen", "GreatNet", "LongFuse", "GreatDiver", "Salt", "GreatLight",
                                         "FogWarden", "LaneKeeper", "MarshLight", "GaleMoth", "Dredger", "HungryChest"),
                         [](const auto& boss) { return std::string(boss.param); });

// Whoever came to the last quarter saw what he knew, once more.
TEST(LastQuarters, BringAFinishOfTwoKnownMoves) {
    // The boss is held a little below the limit, so that signals with a belowHp of 0.25 are within
    // reach.
    constexpr float kLast = 0.25f, kLeft = 0.2f;
    const auto isFinish = [](const AnimatorState& state) {
        // A finish is a state with a signal whose belowHp is a quarter or less; signals that are
        // atOnce don't count.
        return std::ranges::any_of(state.behaviours, [](const StateBehaviourRecipe& behaviour) {
            const auto* signal = dynamic_cast<const MecanimEventBase*>(behaviour.original.get());
            return signal && signal->belowHp <= kLast && !signal->atOnce;
        });
    };
    // The table is read in a scene of its own, which is gone before the first fight is set up. The
    // names are copied and outlast it.
    std::vector<std::string> bosses;
    {
        BattleScene scene;
        for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray)
            if (row.boss) bosses.push_back(row.monsterId);
    }
    int all = 0;
    for (const std::string& name : bosses) {
        BattleScene scene;
        SceneObject::Create("Camera")->Add<Camera>();
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -5});
        MonsterActor& boss = scene.AddMonster(name, {0, 0, 2});
        hero.EnableAI(false);
        scene.Frames(2);
        const Animator& animator = *boss.actionController->animator;
        // Bosses without such a state are passed over; the count after the loop keeps the test
        // from succeeding because all of them were.
        if (std::ranges::none_of(animator.controller->states, isFinish)) continue;
        ++all;
        const auto finishes = [&] {
            hero.actorStatus->SetHpRatio(1);
            boss.actorStatus->SetHpRatio(kLeft);
            const AnimatorState* now = animator.GetCurrentStateInfo().state;
            return now && isFinish(*now);
        };
        // An expectation rather than an assertion, so that one boss who fails doesn't hide the
        // others.
        EXPECT_TRUE(scene.RunUntil(finishes, 40)) << name;
    }
    // At least 31 bosses must have had a finish to show.
    EXPECT_GT(all, 30);
}

// "Now waves come. Hide behind a bone." came when bones and waves were over, and none followed.
TEST(RousedBosses, SayWhatHelpsBeforeTheyDoIt) {
    // For each boss, the attacks that "Rouse" has to precede. The keys are pointers and sorted as
    // such, so the bosses come in no particular order; nothing looks them up.
    const std::map<const char*, std::set<std::string>> newAttacks{{"OldSong", {"Song"}},
                                                                  {"WrongMoon", {"Eclipse", "Moonfall"}},
                                                                  {"LastLetter", {"Corks"}},
                                                                  {"DrumMajor", {"Parade", "OffBeat"}},
                                                                  {"WalkingLight", {"LampsOut"}}};
    for (const auto& [name, attacks] : newAttacks) {
        BattleScene scene;
        SceneObject::Create("Camera")->Add<Camera>();
        PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
        MonsterActor& boss = scene.AddMonster(name, {0, 0, 2});
        hero.EnableAI(false);
        scene.Frames(2);
        // Between two attacks he is roused before he comes closer.
        ASSERT_TRUE(scene.RunUntil([&] { return boss.monsterAI->isChasing(); }, 20)) << name;
        std::string began;
        // Stops at whichever comes first, the rousing or one of the attacks, and leaves its name
        // in began. An attack that came too early therefore fails the comparison below by its
        // name.
        const auto isRousedOrBegins = [&] {
            hero.actorStatus->SetHpRatio(1);
            boss.actorStatus->SetHpRatio(0.3f);
            if (const AnimatorState* now = boss.actionController->animator->GetCurrentStateInfo().state)
                began = now->name;
            return began == "Rouse" || attacks.contains(began);
        };
        ASSERT_TRUE(scene.RunUntil(isRousedOrBegins, 60)) << name;
        EXPECT_EQ(began, "Rouse") << name;
        // began keeps its value while the animator has no state, so an old name could end the next
        // wait at once.
        began.clear();
        // The order matters: the first call refreshes began, and only then is it compared.
        const auto begins = [&] { return isRousedOrBegins() && began != "Rouse"; };
        EXPECT_TRUE(scene.RunUntil(begins, 20)) << name << " then does it soon";
    }
}

// He struck the same rows until he fell.
TEST(Organist, PlaysRingsInPlaceOfRowsInTheEnd) {
    BattleScene scene;
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -6});
    MonsterActor& boss = scene.AddMonster("Organist", {0, 0, 2});
    hero.EnableAI(false);
    std::map<std::string, int> moves;
    const AnimatorState* last = nullptr;
    // Counting starts with the first "Finale" and ends on entering the second. Tune, Finale, Gap,
    // Finale leaves {Finale: 2, Gap: 1}; the Tune before them isn't counted.
    const auto hasPlayedRingsTwice = [&] {
        hero.actorStatus->SetHpRatio(1);
        boss.actorStatus->SetHpRatio(0.4f);
        const AnimatorState* now = boss.actionController->animator->GetCurrentStateInfo().state;
        const bool isNew = std::exchange(last, now) != now && now;
        if (isNew && (now->name == "Finale" || moves.contains("Finale"))) ++moves[now->name];
        return isNew && moves.contains("Finale") && moves["Finale"] > 1;
    };
    EXPECT_TRUE(scene.RunUntil(hasPlayedRingsTwice, 60)) << testing::PrintToString(moves);
    // A move that wasn't seen is inserted here with 0, so the sum is 0 only if neither came
    // between the two finales.
    EXPECT_EQ(moves["Tune"] + moves["Encore"], 0) << "between them";
}

// He stood on whom he had struck, where nobody saw the red ground, and charged again.
TEST(AnchorBull, StepsBackFromWhomHeHasStruck) {
    BattleScene scene;
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = scene.AddHero("Actor0201", {0, 0, -2});
    MonsterActor& bull = scene.AddMonster("GreatBollard", {0, 0, 4});
    scene.Frames(2);
    hero.EnableAI(false);
    // With both AIs off, neither of them chooses a move: the bull is put into "Rampage" by hand,
    // and what follows comes out of that state.
    bull.EnableAI(false);
    Animator& animator = *bull.actionController->animator;
    animator.CrossFade(AnimatorHash("Rampage"), 0.05f);
    // Without a hit there is nothing to step back from, so the test ends here if none lands within
    // three seconds.
    ASSERT_TRUE(scene.RunUntil([&] { return hero.actorStatus->GetHPRatio() < 1; }, 3));

    // The hero isn't healed in this test, so any later blow shows as a difference from this value.
    const float left = hero.actorStatus->GetHPRatio();
    const auto isBack = [&] { return Length(Flat(bull.transform().position() - hero.transform().position())) > 3.5f; };
    EXPECT_TRUE(scene.RunUntil(isBack, 1.5f));
    const auto charges = [&] { return animator.GetCurrentStateInfo().state->name == "Gore"; };
    // Expected to run out: two seconds must pass without a "Gore".
    EXPECT_FALSE(scene.RunUntil(charges, 2));
    EXPECT_EQ(hero.actorStatus->GetHPRatio(), left);
}
