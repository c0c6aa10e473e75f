/*
 * Tests level packs in small battles, with the game's own tables. Some tests let a hero take packs
 * and look at his status, his offers or his save. Others go through all rows and hold what a card
 * says against what its effect does. Those mostly end with a least number of cases, because a loop
 * whose filter lets nothing through would otherwise pass without having checked anything.
 */
#include "game/battle/perks/level_pack_data_manager.h"

#include <algorithm>
#include <cctype>
#include <cstdlib>
#include <set>

#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/core/scene_object.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/affector/fire_description.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/hitobject/continuous_hit_object_generator_base.h"
#include "game/battle/hitobject/hit_testing.h"
#include "game/battle/hitobject/me_hit_object.h"
#include "game/battle/hitobject/me_hit_object_info.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"

namespace {

// Both halves are needed: the record is what saves and transfers read, the skill processor is
// where the stack counts come from.
void Take(PlayerActor& hero, const std::string& levelPackId) {
    LevelPackDataManager::instance().AddLevelPack(hero.actorId, levelPackId);
    hero.skillProcessor->AddLevelPack(levelPackId, false, 0);
}

// When there are generators, the first one decides how many fly; the sector count only matters
// without any.
int FliesAtOnce(const MeHitObject& meHit) {
    const auto& patterns = meHit.continuousHitObjectGeneratorBaseList;
    return patterns.empty() ? meHit.circularSectorCount
                            : patterns.front()->Get<ContinuousHitObjectGeneratorBase>()->createCount;
}

}  // namespace

TEST(LevelPacks, EachTimeCountsAsMuchAsItsRowSays) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    const float attack = hero.actorStatus->GetValue(eActorStatus::Attack);
    Take(hero, "AtkBest");
    EXPECT_FLOAT_EQ(hero.actorStatus->GetValue(eActorStatus::Attack), attack * 1.6f);
    Take(hero, "AtkBest");
    // The shares add up on the base: 1 + 0.6 + 0.6 = 2.2. If they multiplied, it would be 2.56.
    EXPECT_FLOAT_EQ(hero.actorStatus->GetValue(eActorStatus::Attack), attack * 2.2f);
    EXPECT_EQ(hero.skillProcessor->GetLevelPackStackCount("AtkBest"), 2);
}

// The card said "Twice as strong", but only what flew alone was.
TEST(LevelPacks, TheSecondTimeCountsForAllThatFliesOut) {
    HitScene scene;
    scene.hero.targetingProcessor->ForceSetTarget(*scene.AddTarget({0, 0, 6}).GetCollider());
    for (int i = 0; i < 2; ++i) Take(scene.hero, "NightMoths");
    EXPECT_TRUE(scene.RunUntil([] { return HitScene::Live() > 0; }, 6));
    std::vector<int> levels;
    // Only active objects at the root count, so one that is switched off doesn't spoil the list.
    for (const SceneObject* object : Scene::roots())
        if (const auto* moth = object->Get<HitObject>(); moth && object->activeSelf())
            levels.push_back(moth->statusStructForHitObject().skillLevel);
    // Comparing the whole list checks two things at once: that three moths are out, and that each
    // of them has level 2.
    EXPECT_EQ(levels, std::vector<int>({2, 2, 2}));
}

TEST(LevelPacks, OffersFollowTheWeightsOfWhatCanStillBeTaken) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    TableDataManager& tables = TableDataManager::instance();
    // A weight of 0 is never offered, so after this loop just the two packs that get a weight
    // below can appear.
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray)
        tables.levelPackTable.Edit(row.levelPackId)->dropWeight = 0;
    tables.levelPackTable.Edit(std::string("AtkBest"))->dropWeight = 1;
    tables.levelPackTable.Edit(std::string("CritBetter"))->dropWeight = 3;
    // With a max of 1, taking it once is enough to make it full.
    tables.levelPackTable.Edit(std::string("CritBetter"))->max = 1;

    LevelPackDataManager& packs = LevelPackDataManager::instance();
    const auto& offers = packs.GetRandomLevelPackTableDataList(hero, false);
    ASSERT_EQ(offers.size(), 2u);
    EXPECT_EQ(offers[0].levelPackTableData->levelPackId, "AtkBest");
    // The weights are 1 and 3, so the first share ends at 1 / 4 and the second at 4 / 4.
    EXPECT_FLOAT_EQ(offers[0].rate, 0.25f);
    EXPECT_FLOAT_EQ(offers[1].rate, 1);
    // From here on the offers have to be fetched again: the reference above shows the manager's
    // own list, which each call overwrites.
    Take(hero, "CritBetter");
    EXPECT_EQ(packs.GetRandomLevelPackTableDataList(hero, false).size(), 1u);
    // Whether AtkBest passes the filter for runs without hits or the fallback steps in, a single
    // entry remains, and its share ends at 1.
    EXPECT_FLOAT_EQ(packs.GetRandomLevelPackTableDataList(hero, true)[0].rate, 1) << "there is always something";
}

TEST(LevelPacks, NobodyIsOfferedWhatHisStrikesDoAnyway) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    // The offers look at the id of the character, so changing that on the same hero is enough and
    // no second one has to be set up.
    const auto isOffered = [&](const char* actorId) {
        hero.actorId = actorId;
        const auto& offers = LevelPackDataManager::instance().GetRandomLevelPackTableDataList(hero, false);
        return std::ranges::any_of(offers,
                                   [](const auto& offer) { return offer.levelPackTableData->levelPackId == "Pierce"; });
    };
    EXPECT_TRUE(isOffered("Actor0201"));
    EXPECT_FALSE(isOffered("Actor2103")) << "a scythe mows through everybody";
}

/// "Now twice as strong."
TEST(LevelPacks, WhatACardPromisesOfAStrikeIsWhatItDoes) {
    constexpr float kAttack = 100;
    TestFight fight;
    const TableDataManager& tables = TableDataManager::instance();
    PlayerActor& hero = fight.AddPlayer("Actor0201");
    TestFight::SetStatus(hero, eActorStatus::Attack, kAttack);
    MonsterActor& foe = fight.AddMonster();
    // So much health that no strike at an attack of 100 comes near to killing the foe, and the
    // whole damage can be read off.
    TestFight::SetStatus(foe, eActorStatus::MaxHp, 1e6f);
    const auto kindOf = [&](const std::string& effect) {
        return eAffectorType(tables.FindAffectorValueTableData(effect)->affectorId);
    };
    const auto damageOf = [&](const std::string& strike, int level) {
        HitParameter hit = HitOf(&hero, kAttack);
        hit.statusStructForHitObject.skillLevel = level;
        // Luck can make a strike harder, so the weakest of five counts. A single one could upset
        // the ratio between two levels.
        float least = 1e6f;  // without luck
        for (int i = 0; i < 5; ++i) {
            // Full health before each strike, so that what is missing afterwards comes from this
            // one alone.
            foe.actorStatus->SetHpRatio(1);
            foe.affectorProcessor->ApplyAffectorValue(strike, hit);
            // A delayed strike hasn't landed yet when the call returns; the fight has to run on
            // before the health is read.
            if (kindOf(strike) == eAffectorType::DelayedBaseDamage) fight.Run(1.5f);
            least = std::min(least, foe.actorStatus->GetValue(eActorStatus::MaxHp) - foe.actorStatus->GetHP());
        }
        return least;
    };
    int strikes = 0, promises = 0;
    for (const AffectorValueTableData& row : tables.affectorValueTable.dataArray) {
        const bool strikesFoes =
            kindOf(row.id) == eAffectorType::BaseDamage || kindOf(row.id) == eAffectorType::DelayedBaseDamage;
        // Without a row for level 2 there is nothing to compare, so those effects are left out.
        if (!strikesFoes || !row.id.starts_with("Perk") || !tables.FindAffectorValueLevelTableData(row.id, 2)) continue;
        // If level 1 takes 50, level 2 has to take between 99.5 and 100.5.
        EXPECT_NEAR(damageOf(row.id, 2) / damageOf(row.id, 1), 2, 0.01f) << row.id;
        ++strikes;
    }
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
        // Only cards whose numbers stay the same the second time are looked at, since a change in
        // numbers already tells what is gained. Packs without a limit have a max of -1 and drop
        // out too.
        if (row.max < 2 || LevelPackNumbers(row.levelPackId, 2) != LevelPackNumbers(row.levelPackId, 1)) continue;
        SCOPED_TRACE(row.levelPackId);
        // From level 1 to 2 the damage doubles, but from 2 to 3 it grows only by half, so the
        // promise can't be kept a third time.
        EXPECT_EQ(row.max, 2) << "the third time brings only half as much";
        const auto* info = LoadNow(row.effectAddress.front())->Get<MeHitObjectInfo>();
        // An effect that isn't a hit object leaves the list empty, and then only the max above is
        // checked.
        const std::vector<std::string> effects = info ? info->meHit->affectorValueIdList : std::vector<std::string>();
        for (const std::string& effect : effects)
            EXPECT_TRUE(kindOf(effect) != eAffectorType::BaseDamage ||
                        tables.FindAffectorValueLevelTableData(effect, 2))
                << effect << " stays the same";
        ++promises;
    }
    // Ties the two loops together: there must be at least as many strikes proven to double as
    // cards that promise it.
    EXPECT_GE(strikes, promises);
    EXPECT_GT(promises, 20);
}

/// All others come from the tables that say what happens.
TEST(LevelPacks, ATextItselfOnlyCountsWhatFliesAtOnce) {
    BattleScene scene;
    const TableDataManager& tables = TableDataManager::instance();
    int counted = 0;
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
            const std::string text = GetString(row.descriptionId);
            for (std::size_t at = 0; at < text.size(); ++at) {
                // A digit right after a brace is the place of a parameter, such as {0}, and not a
                // number that the player reads.
                if (!std::isdigit(text[at]) || (at > 0 && text[at - 1] == '{')) continue;
                // This reads all digits from here on, and the loop below steps over the rest, so
                // that 12 is checked once and not again as 2.
                const int number = std::atoi(&text[at]);
                while (at + 1 < text.size() && std::isdigit(text[at + 1])) ++at;
                ++counted;
                // One effect of the pack with that many in flight is enough; the others may
                // differ.
                EXPECT_TRUE(std::ranges::any_of(row.effectAddress, [&](const std::string& address) {
                    const auto* info = LoadNow(address)->Get<MeHitObjectInfo>();
                    return info && FliesAtOnce(*info->meHit) == number;
                })) << text;
            }
        }
    }
    EXPECT_GT(counted, 4);
}

/// "With Embers: the lid leaves fire."
TEST(LevelPacks, WhatACardPromisesOfTwoIsAnotherAttack) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    const TableDataManager& tables = TableDataManager::instance();
    int pairs = 0;
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray)
        for (const std::string& partner : row.goesWith) {
            const Ref<SceneObject> attack = row.effectAddress.empty() ? nullptr : LoadNow(row.effectAddress[0]);
            if (!attack || !attack->Get<MeHitObjectInfo>()) continue;  // it changes his own strikes
            SCOPED_TRACE(row.levelPackId + " " + partner);
            // Taken before the partner's effect is applied, as the measure for what changes.
            const Asset<MeHitObject> alone = DescriptionOf(attack, hero);
            // The partner's effect is applied directly, without taking the pack, and kept in hand
            // so that it can be ended again.
            const auto held = hero.affectorProcessor->ApplyAffectorValue(
                "Perk" + partner, AffectorProcessor::MakeHitParameter(hero, 1), true);
            const Asset<MeHitObject> together = DescriptionOf(attack, hero);
            EXPECT_NE(alone, together);
            // A new description alone could differ in damage only; another prefab is needed for
            // the player to notice.
            EXPECT_NE(alone->hitObjectPrefab, together->hitObjectPrefab) << "it is seen";
            // Without this the effect would still be on the hero for the next pair, whose attack
            // alone would no longer be alone.
            held->SetFinalized();
            ++pairs;
        }
    EXPECT_GE(pairs, 10);
}

TEST(LevelPacks, AnAttackStrikesHoweverOftenItsSkillWasTaken) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray) {
        if (row.effectAddress.empty()) continue;
        // All components are gone through, because a prefab may carry more than one hit object
        // info and each has its own effects.
        for (const Component* component : LoadNow(row.effectAddress[0])->components()) {
            const auto* info = dynamic_cast<const MeHitObjectInfo*>(component);
            if (!info || !info->meHit) continue;
            // Each count up to the max is tried as a level. With a max of 2, every effect needs a
            // row that answers for 1 and for 2.
            for (int taken = 1; taken <= row.max; ++taken)
                for (const std::string& id : info->meHit->affectorValueIdList)
                    EXPECT_TRUE(hero.affectorProcessor->GetAffectorValueLevelTableData(
                        id, AffectorProcessor::MakeHitParameter(hero, taken)))
                        << row.levelPackId << " " << taken << ": " << id;
        }
    }
}

TEST(LevelPacks, WhoeverHasTwoThatChangeAnAttackSeesBoth) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    const Ref<SceneObject> steps = LoadNow("BrightStep");
    // The set starts with the description before either effect is on him, which makes the first of
    // the three.
    std::set<const MeHitObject*> seen{DescriptionOf(steps, hero).get()};
    for (const char* effect : {"PerkLastEmbers", "PerkColdHands"})
        hero.affectorProcessor->ApplyAffectorValue(effect, AffectorProcessor::MakeHitParameter(hero, 1), true);
    // Each call may pick either of the two changes, so it is asked fifty times to see both. The
    // set keeps each description once, however often it comes.
    for (int i = 0; i < 50; ++i) seen.insert(DescriptionOf(steps, hero).get());
    EXPECT_EQ(seen.size(), 3u) << "alone, burning and freezing";
}

TEST(LevelPacks, AnotherCharacterGetsWhatTheRunTookWithoutIt) {
    BattleScene scene;
    PlayerActor& pell = scene.AddHero("Actor0201");
    scene.Frames(2);
    for (const char* pack : {"AtkBest", "AtkBest", "MaxHpBest"}) Take(pell, pack);
    // The save keeps the order and the repeats; a count for each pack would lose the order.
    EXPECT_EQ(LevelPackDataManager::instance().GetCachedLevelPackData(), R"(["AtkBest","AtkBest","MaxHpBest"])");

    PlayerActor& marrit = scene.AddHero("Actor0201");
    // Built from the same character and then renamed, so that the record keeps a list of its own
    // for this one.
    marrit.actorId = "Actor1002";
    scene.Frames(2);
    LevelPackDataManager& packs = LevelPackDataManager::instance();
    packs.TransferLevelPackList(pell, marrit);
    EXPECT_EQ(marrit.skillProcessor->GetLevelPackStackCount("AtkBest"), 2);
    Take(marrit, "CritBetter");
    // On the way back the first three are already in the older list, and only CritBetter, the
    // fourth, is handed over.
    packs.TransferLevelPackList(marrit, pell);
    // Still 2: a transfer that handed over the whole list again would make it 4.
    EXPECT_EQ(pell.skillProcessor->GetLevelPackStackCount("AtkBest"), 2);
    EXPECT_EQ(pell.skillProcessor->GetLevelPackStackCount("CritBetter"), 1);
}

TEST(LevelPacks, ABrokenSaveGivesNone) {
    BattleScene scene;
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    // Among these are a list that is cut off, an object in place of a list, and a list whose
    // elements are no texts. None may stop the game or leave a pack behind.
    for (const char* saved : {"", "[\"AtkBest\"", "{}", "[1, null]"})
        LevelPackDataManager::instance().SetInProgressLevelPackData(saved);
    EXPECT_TRUE(hero.skillProcessor->dicLevelPack().empty());
    // The counterpart in the same scene: a whole save does give its packs, so the empty result
    // above isn't due to loading that never works.
    LevelPackDataManager::instance().SetInProgressLevelPackData(R"(["AtkBest","AtkBest"])");
    EXPECT_EQ(hero.skillProcessor->GetLevelPackStackCount("AtkBest"), 2);
}
