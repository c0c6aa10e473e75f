/*
 * Proves that the gain promised for a growth step equals what the player then gets, both in the
 * numbers on the growth page and in the damage of a real hit. The fixture opens that page for the
 * leader of one account. The test measures page and strike, applies a step, which returns its
 * promised gain, and measures again. Steps are never taken back, so each one starts from the hero
 * that the former ones left behind.
 */
#include <fmt/format.h>

#include "engine/content/load.h"
#include "engine/ui/widgets/text.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/monster_actor.h"
#include "game/equip/leader_score.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

/// On his page, which stays open.
struct GrowthShown : testing::Test {
    // Has to stay above hero: members are initialised in this order, and the reference below needs
    // the account that the scene loads.
    TestScene scene{"veteran"};
    CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);

    // Goes the player's way, from the list through its Show button, and waits until the page is
    // really there, since canvases open asynchronously.
    GrowthShown() {
        UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas");
        scene.Frames(3);
        CharacterListCanvas::instance().OnClickListItem(hero.actorId);
        scene.Click("CharacterListCanvas/Panel/Show");
        EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 5));
    }

    // Reads the number out of the visible text after a refresh, so rounding and formatting are
    // part of what is tested.
    static float OnPage(const std::string& rating) {
        CharacterInfoGrowthCanvas::instance().RefreshInfo();
        const CharacterInfoGrowthCanvas& page = CharacterInfoGrowthCanvas::instance();
        return float(NumberOf((rating == "Attack" ? page.atkText : page.hpText)->text));
    }

    /// What one plain hit takes from somebody who bears anything.
    double Strike() {
        const Ref<SceneObject> object = Instantiate(LoadNow("Puddle"), Vec3(0, 0, 50), kNoRotation);
        scene.Frames(2);
        ActorStatus& foe = *object->Get<MonsterActor>()->actorStatus;
        foe.ChangeExperienceMode(*BattleInstanceManager::instance().playerActor);
        constexpr float kShare = 0.01f;
        AffectorValueLevelTableData row;
        row.fValue1 = kShare;
        row.sValue4 = "never critical";
        // The damage is measured as lost HP, so the hit passes through the full calculation. Each
        // call makes a new foe and destroys him afterwards, which keeps one strike from affecting
        // the next.
        const float before = foe.GetHP();
        object->Get<MonsterActor>()->affectorProcessor->ExecuteAffectorValueWithoutTable(
            eAffectorType::BaseDamage, row, BattleInstanceManager::instance().playerActor.Get());
        const float lost = before - foe.GetHP();
        Destroy(object);
        return lost;
    }
};

}  // namespace

TEST_F(GrowthShown, WhatIsPromisedIsWhatThePageShowsAndWhatAStrikeDoes) {
    const auto become = [this](const CharacterData& grown) {
        hero = grown;
        // Writing over the data alone wouldn't change the actor, whose status is calculated from
        // them beforehand.
        PlayerData::instance().ReinitializeActorStatus();
    };
    const auto growBy = [&](const std::function<void(CharacterData&)>& step) {
        CharacterData grown = hero;
        step(grown);
        // Has to come before become, which overwrites hero. After it both scores would be the same
        // and the gain 0.
        const HeroScore gain = HeroScore::Of(grown) - HeroScore::Of(hero);
        become(grown);
        return gain;
    };
    const std::pair<const char*, std::function<HeroScore()>> kinds[] = {
        {"a level", [&] { return growBy([](CharacterData& grown) { ++grown.powerLevel; }); }},
        {"levels", [&] { return growBy([](CharacterData& grown) { grown.powerLevel += 4; }); }},
        {"Mastery", [&] { return growBy([](CharacterData& grown) { grown.OnApplyStats(2, 0, 0, 3); }); }},
        {"training", [&] { return growBy([](CharacterData& grown) { grown.trainingValue += 900; }); }},
        {"a tool",
         [] {
             TimeSpaceData& loft = TimeSpaceData::instance();
             // A copy, because tripling the value of the equipped tool itself would change the
             // present score as well and hide the gain.
             const auto tool = std::make_shared<EquipData>(*loft.GetEquippedDataByType(TimeSpaceData::Axe));
             tool->mainStatusValue *= 3;
             const HeroScore gain = LeaderScoreWith({{TimeSpaceData::Axe, tool}}) - LeaderScoreWith({});
             loft.Try(TimeSpaceData::Axe, tool);
             PlayerData::instance().ReinitializeActorStatus();
             return gain;
         }},
    };
    for (const int pages : {2, 9}) {  // of the Almanac, whose HP he outgrows
        PlayerData::instance().researchLevel = pages;
        PlayerData::instance().ReinitializeActorStatus();
        for (const auto& [name, grow] : kinds) {
            SCOPED_TRACE(fmt::format("{} after {} pages", name, pages));
            const float attack = OnPage("Attack"), hp = OnPage("Life");
            // Taken before grow changes the hero. The second strike, inside the expectation below,
            // then shows the difference.
            const double strike = Strike();
            const HeroScore gain = grow();
            EXPECT_GT(gain.HitsHarder(), 0);
            EXPECT_EQ(PercentMore(strike, Strike()), gain.HitsHarder());
            // Two rounded numbers are subtracted, so their difference can be off from the exact
            // gain by up to 1.
            constexpr float kRounded = 1;
            EXPECT_NEAR(OnPage("Attack") - attack, gain.attack, kRounded);
            EXPECT_NEAR(OnPage("Life") - hp, gain.hp, kRounded);
        }
    }
}
