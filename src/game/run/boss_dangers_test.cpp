/*
 * Compares the attacks of bosses with one another, so that they do not all ask the same of the
 * player. Two tests let a hero fight the bosses of a chapter, record what is seen in each frame
 * and sum it up by boss name. The third plays nothing: it follows each boss's attack states
 * through the animator and counts the plain red circles among them.
 */
#include <algorithm>
#include <map>
#include <set>

#include "data/actor_rows.h"
#include "data/stage_rows.h"
#include "engine/animation/animator.h"
#include "engine/render/scene/environment.h"
#include "game/attacks/animator_signals.h"
#include "game/attacks/effect_signals.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/action_controller.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/control_states.h"
#include "game/battle/danger_forms_testing.h"
#include "game/battle/hitobject/me_attack_indicator.h"
#include "game/battle/monster_actor.h"
#include "game/battle/monster_ai.h"
#include "game/battle/player_actor.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

constexpr int kLastRoad = 8;

// Also serves as a condition for PlayUntil, where a null pointer means that he has not come yet.
MonsterActor* FindBoss() {
    const auto& monsters = BattleInstanceManager::instance().GetLiveMonsterList();
    const auto found = std::ranges::find_if(monsters, [](const auto& monster) { return monster->bossMonster; });
    return found == monsters.end() ? nullptr : found->Get();
}

// Both counters grow in the same frames, so flooded divided by frames is the share of the fight
// spent on a flooded floor.
struct Sight {
    DangerForms forms;
    int frames = 0, flooded = 0;  // with more than a third of the floor in red
};

/// So many seconds before he is roused, and as many after that.
std::map<std::string, Sight> FightBossesOf(int chapter, float half) {
    constexpr float kRoused = 0.45f;  // HP
    TestScene scene("new");
    EnterRun(scene);
    OpenChapter(scene, chapter, false);
    const TableDataManager& tables = TableDataManager::instance();
    RoadPlayer player(scene);
    std::map<std::string, Sight> bosses;
    for (const StageTableData& stage : tables.stageTable.dataArray) {
        const MapTableData* map = tables.FindMapTableData(stage.firstFixedMap);
        // The chapter's rows are narrowed down to those whose fixed map is known and names a boss.
        // The null check has to come before bossName is read.
        if (stage.chapter != chapter || stage.chaos || !map || map->bossName.empty()) continue;
        ArmHero(stage, 1);
        VisitStage(scene, stage.stage);
        EXPECT_TRUE(player.PlayUntil(&FindBoss, 20)) << map->bossName;
        // A boss met in two stages of the chapter adds to the same entry. The reference stays
        // valid while others are added, since a std::map does not move its elements.
        Sight& sight = bosses[map->bossName];
        // Each value of health is held for the whole of half, so with 40 the fight lasts 80
        // seconds in all.
        for (const float hp : {1.f, kRoused})
            player.PlayUntil(
                [&] {
                    // Health is set again in every frame, which keeps the boss in the phase under
                    // test however hard he is hit.
                    for (const Ref<MonsterActor>& monster : BattleInstanceManager::instance().GetLiveMonsterList())
                        if (monster->bossMonster)
                            monster->actorStatus->SetHpRatio(hp);
                        else
                            monster->object().SetActive(false);  // whom he has called has dangers of his own
                    // The hero is healed in every frame as well, so that his death does not cut
                    // the observation short.
                    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(1);
                    sight.forms.Look();
                    ++sight.frames;
                    sight.flooded += Environment::flooded > 0.5f;
                    // Never true, so PlayUntil runs for its full time; its result means nothing
                    // here and is dropped.
                    return false;
                },
                half);
    }
    return bosses;
}

}  // namespace

// Nearly every boss threw the same lump in another colour, then another toy into the same red box.
TEST(DangersOfBosses, DifferFromOneToTheNext) {
    constexpr float kMostly = 0.67f;  // of all that one sends
    constexpr float kHalf = 40;
    const std::string kPlain = "1 circle ";  // means the same with all of them
    std::map<std::string, std::set<std::string>> bossesWith;
    std::map<std::string, std::string> names;
    for (int chapter = 1; chapter <= kLastRoad; ++chapter)
        for (const auto& [boss, sight] : FightBossesOf(chapter, kHalf))
            for (const auto& [shapes, form] : sight.forms.forms()) {
                // The form's part in all that this boss showed: 12 of 20 is 0.6 and passes, 14 of
                // 20 is 0.7 and fails.
                const float share = float(form.times) / float(sight.forms.CountAll());
                if (shapes == kPlain) continue;
                EXPECT_LE(share, kMostly) << boss << ", " << form.name;
                // A set, so a boss who returns in a later chapter is not counted as a second owner
                // of the same form.
                bossesWith[shapes].insert(boss);
                names[shapes] += form.name + " of " + boss + " ";
            }
    // The Great Diver is the Bell Diver, grown: both strike everything but one round place.
    const std::string kAllButOnePlace = "2 circle ";
    // Two bosses may share a form, and three the one named above; the names are gathered only for
    // the message.
    for (const auto& [shapes, bosses] : bossesWith)
        EXPECT_LE(bosses.size(), shapes == kAllButOnePlace ? 3u : 2u) << names[shapes];
}

// "Stand on blue, all else is red" was what three bosses asked for within seven minutes, and seven in a row.
TEST(DangersOfBosses, FewFloodTheFloorAndNoNeighboursDo) {
    constexpr int kLast = 17, kApart = 3;      // roads
    constexpr float kHalf = 22, kMain = 0.2f;  // of the fight
    std::vector<std::string> flooding;
    // Starting at -3 lets a flooding boss pass even in chapter 1, as 1 is not below -3 + 3. It
    // also keeps the message below from reading the last entry of a list that is still empty.
    int all = 0, last = -kApart;
    for (int chapter = 1; chapter <= kLast; ++chapter)
        for (const auto& [boss, sight] : FightBossesOf(chapter, kHalf)) {
            ++all;
            // Of 1000 frames, 150 flooded ones are let pass, while 250 make him a flooding boss.
            if (float(sight.flooded) < kMain * float(sight.frames)) continue;
            // After one in chapter 4 the next may come in chapter 7 at the earliest, and a second
            // one within chapter 4 fails too.
            EXPECT_GE(chapter, last + kApart) << boss << " after " << flooding.back();
            flooding.push_back(boss);
            last = chapter;
        }
    EXPECT_GT(all, 30);
    // At most a quarter: of 33 bosses 8 may flood the floor, as 32 is within 33, but 9 may not. A
    // boss is counted once for each chapter he appears in.
    EXPECT_LE(int(flooding.size()) * 4, all) << testing::PrintToString(flooding);
}

// "The red circle slam is everybody's filler": the Old Song had three of them.
TEST(DangersOfBosses, ABareRedCircleIsOneAttackOfEachAtMost) {
    constexpr float kSmall = 2.5f;  // metres: a spot, not a slam
    BattleScene scene;
    // A state is a slam if any of its signals shows the round warning, without an onlyWithin limit
    // and wider than a small spot. Behaviours of other kinds give a null pointer and are passed
    // over.
    const auto isSlam = [&](const AnimatorState& state) {
        return std::ranges::any_of(state.behaviours, [&](const StateBehaviourRecipe& behaviour) {
            const auto* signal = dynamic_cast<const MeAttackIndicatorSignal*>(behaviour.original.get());
            const MeAttackIndicator* warning = signal ? signal->meAttackIndicator.get() : nullptr;
            return warning && warning->attackIndicatorPrefab->name == "WarningCircle" && warning->onlyWithin == 0 &&
                   warning->areaRadius > kSmall;
        });
    };
    for (const MonsterTableData& row : TableDataManager::instance().monsterTable.dataArray) {
        if (!row.boss) continue;
        const MonsterActor& boss = scene.AddMonster(row.monsterId, {0, 0, 2});
        const AnimatorController& controller = *boss.actionController->animator->controller;
        std::set<std::string> slams, seen;
        // Names still to be visited, beginning with the state his AI attacks with. Each state
        // found adds those it can lead on to, by a fixed change or by a random choice.
        std::vector<std::string> next{boss.monsterAI->attackActionName};
        while (!next.empty()) {
            const std::string name = next.back();
            next.pop_back();
            const AnimatorState* state = controller.Find(AnimatorHash(name));
            // Attacks may lead back to earlier states, so a name already seen ends that path;
            // otherwise the walk would not end. Names without a state are not added to seen, which
            // keeps the count below honest.
            if (!state || !seen.insert(name).second) continue;
            if (isSlam(*state)) slams.insert(name);
            for (const StateBehaviourRecipe& behaviour : state->behaviours) {
                if (const auto* on = dynamic_cast<const MeChangeMecanimState*>(behaviour.original.get()))
                    next.push_back(on->stateName);
                if (const auto* any = dynamic_cast<const PlayRandomStateWithCondition*>(behaviour.original.get()))
                    for (const auto& entry : any->randomStateWithConditionInfoList) next.push_back(entry.stateName);
            }
        }
        // A walk that stuck at its first states would find no slams and pass for the wrong reason.
        EXPECT_GT(seen.size(), 2u) << row.monsterId;
        EXPECT_LE(slams.size(), 1u) << row.monsterId << testing::PrintToString(slams);
    }
}
