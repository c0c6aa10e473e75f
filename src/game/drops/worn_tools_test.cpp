/*
 * Checks in a running battle scene which tool hangs on the hero's back, which effect it brings and
 * how it flies at a foe. Tools are put into the shared inventory by Use, and the scene then has to
 * run some frames before WornTools notices them and their models are there. Strikes are set off by
 * hand through ToolStrikeAffector or by creating the blow's prefab. The results are read from the
 * names and scales of scene objects, from the latest effect and from the foe's health.
 */
#include "game/drops/worn_tools.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <map>

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/log.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/fight_testing.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"

namespace {

// Puts a tool into the slot of its type. The id is set before the table row is asked for, as
// nothing else here says which row it is.
void Use(const std::string& equipId, float value) {
    const auto tool = std::make_shared<EquipData>();
    tool->equipId = equipId;
    tool->mainStatusValue = value;
    TimeSpaceData::instance().Try(tool->cachedEquipTableData()->equipType, tool);
}

struct WornToolsTest : testing::Test {
    // The inventory is a singleton that outlives a test, so it is emptied before and after each.
    WornToolsTest() { TimeSpaceData::instance().ClearInventory(); }
    ~WornToolsTest() override { TimeSpaceData::instance().ClearInventory(); }

    BattleScene scene;
};

}  // namespace

// Two tools are in use, but one model is expected. A tool of a higher grade then has to look
// larger than the rough one.
TEST_F(WornToolsTest, TheBestOneHangsOnHisBackAsLargeAsItsGrade) {
    const PlayerActor& hero = scene.AddHero("Actor0201");
    const WornTools& worn = *hero.object().GetInChildren<WornTools>();
    const auto seen = [&] {
        scene.Run(1);
        std::map<std::string, float> sizes;
        // The prefix leaves out other children, such as the lights of the grades.
        for (const SceneObject* tool : worn.object().children())
            if (tool->name.starts_with("Equip")) sizes[tool->name] = tool->transform.localScale().x;
        return sizes;
    };
    EXPECT_TRUE(seen().empty());
    Use("Equip0001", 10);
    Use("Equip1001", 11);
    const auto rough = seen();
    ASSERT_EQ(rough.size(), 1u) << "more would hide him";
    Use("Equip5401", 99);
    // The lookups with at() also check the names: a wrong model on his back makes them throw.
    EXPECT_GT(seen().at("EquipBottleSabreStoried"), rough.at("EquipGuttingKnifeRough"));
}

/// Each by itself, against somebody who stands at arm's length.
TEST_F(WornToolsTest, EachEpicToolFightsAlongInItsOwnWay) {
    std::map<std::string, std::string> tools, icons, models;
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray) {
        // A rule for the whole table: rows of grade 3 and above have an effect, those below have
        // none.
        EXPECT_EQ(row.joinsInWith.empty(), row.grade < 3) << row.equipId;
        // try_emplace keeps the first effect seen for an icon, so a second row with the same icon
        // and another effect fails here; the next line does the same for models.
        EXPECT_EQ(icons.try_emplace(row.joinsIcon, row.joinsInWith).first->second, row.joinsInWith) << row.equipId;
        EXPECT_EQ(models.try_emplace(row.prefabAddress, row.joinsInWith).first->second, row.joinsInWith) << row.equipId;
        // Keeps the first tool of each effect, so each effect is fought with once.
        if (!row.joinsInWith.empty()) tools.try_emplace(row.joinsInWith, row.equipId);
    }
    PlayerActor& hero = scene.AddHero("Actor0201");
    scene.Frames(2);
    // Keeps him from acting, so that the foe's lost health comes from the tool and not from his
    // own attacks.
    TestFight::Give(hero, eAffectorType::CannotAction, {.fValue1 = -1});
    for (const auto& [effect, tool] : tools) {
        SCOPED_TRACE(effect);
        // Leaves one tool in use at a time; otherwise a recorded choice or a stronger tool could
        // decide which effect is tested.
        TimeSpaceData::instance().ClearInventory();
        Use(tool, 1);
        MonsterActor& foe = scene.AddMonster("Puddle", {0, 0, 1.5f});
        scene.Frames(10);  // what it sends is loaded now
        foe.EnableAI(false);
        ToolStrikeAffector::OnStrike(*hero.affectorProcessor, *foe.affectorProcessor);
        EXPECT_EQ(ToolStrikeAffector::FindLatest(*hero.affectorProcessor), effect);
        EXPECT_LT(foe.actorStatus->GetHPRatio(), 1);
        // Gives what the strike has set off time to play out, so that its errors are logged before
        // they are looked at.
        scene.Run(2);
        EXPECT_TRUE(Log::TakeErrors().empty());
        // Out of the way, or the next effect might hit this foe instead of the new one.
        foe.object().SetActive(false);
    }
}

// Goes through the order of FindCarried: first the strongest that joins in, then the chosen slot,
// and the strongest again once that slot is empty.
TEST_F(WornToolsTest, TheOneThatHeCarriesFightsAlong) {
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& foe = scene.AddMonster("Puddle", {0, 0, 4});
    Use("Equip0314", 1);
    Use("Equip2314", 2);
    Use("Equip4201", 3);
    const auto strike = [&] {
        scene.Run(5);  // each blow has its moment
        ToolStrikeAffector::OnStrike(*hero.affectorProcessor, *foe.affectorProcessor);
        return ToolStrikeAffector::FindLatest(*hero.affectorProcessor);
    };
    const auto effectOf = [](const std::string& id) {
        return TableDataManager::instance().FindEquipTableData(id)->joinsInWith;
    };
    const auto isSeen = [&](const char* model) { return hero.object().FindInTree(model) != nullptr; };
    scene.Frames(3);
    TestFight::Give(hero, eAffectorType::CannotAction, {.fValue1 = -1});
    // Equip4201 is stronger with 3, but the bow with 2 is what fights along.
    EXPECT_EQ(strike(), effectOf("Equip2314")) << "the best of those that can";
    EXPECT_TRUE(isSeen("EquipBowProud"));
    WornTools::Carry(TimeSpaceData::Axe);
    EXPECT_EQ(strike(), effectOf("Equip0314"));
    const float left = foe.actorStatus->GetHPRatio();
    // Struck again with no time in between, so the health has to stay the same.
    ToolStrikeAffector::OnStrike(*hero.affectorProcessor, *foe.affectorProcessor);
    EXPECT_EQ(foe.actorStatus->GetHPRatio(), left) << "it rests between its blows";
    EXPECT_TRUE(isSeen("EquipHatchetProud"));
    TimeSpaceData::instance().ClearInventory();
    Use("Equip2314", 2);
    // The choice of the axe's slot is still recorded, but with nothing in it the bow is carried
    // again.
    EXPECT_EQ(strike(), effectOf("Equip2314")) << "he has given it away";
}

// There is no hero in this scene, so no effect can be the latest and the blow falls back on the
// tools in use.
TEST_F(WornToolsTest, TheBestOneStrikesWithHardBlowsOnceInAWhile) {
    // Without a main camera ToolBlow gives up at once.
    SceneObject::Create("Camera")->Add<Camera>();
    const auto strikes = [&] {
        const Ref<SceneObject> blow = Instantiate(LoadNow("BlowLandsHard"));
        scene.Frames(2);
        // The flying copy has no parent, so it is found among the roots of the scene.
        const auto count = std::ranges::count(Scene::roots(), "EquipHatchetFine", &SceneObject::name);
        Destroy(blow);
        scene.Frames(2);
        return count;
    };
    // A blow that finds no tool doesn't start the rest, which is why the next one may strike right
    // away.
    EXPECT_EQ(strikes(), 0) << "he has none";
    Use("Equip0201", 50);
    EXPECT_EQ(strikes(), 1);
    // Just a few frames have passed, less than the rest of 0.9 seconds; the run of one second
    // below is enough to end it.
    EXPECT_EQ(strikes(), 0) << "a hail of them would hide the foes";
    scene.Run(1);
    EXPECT_EQ(strikes(), 1);
    // Destroying the blow has to take its copy along, even in the middle of the flight.
    EXPECT_EQ(std::ranges::count(Scene::roots(), "EquipHatchetFine", &SceneObject::name), 0);
}

/// A second one, much larger, stood in the foe as if somebody had lost it.
TEST_F(WornToolsTest, ItFliesFromHisBackToTheFoeAndIsSeenOnce) {
    SceneObject::Create("Camera")->Add<Camera>();
    PlayerActor& hero = scene.AddHero("Actor0201");
    MonsterActor& foe = scene.AddMonster("Puddle", {0, 0, 5});
    Use("Equip0314", 1);
    scene.Frames(3);
    TestFight::Give(hero, eAffectorType::CannotAction, {.fValue1 = -1});
    foe.EnableAI(false);
    scene.Run(1);
    // Collects the hatchets in sight below an object. It doesn't go into inactive branches, since
    // an active child of a hidden parent isn't seen either.
    const std::function<std::vector<const SceneObject*>(const SceneObject&)> seenIn = [&](const SceneObject& from) {
        std::vector<const SceneObject*> seen;
        if (from.activeSelf() && from.name == "EquipHatchetProud") seen.push_back(&from);
        for (const SceneObject* child : from.children())
            if (from.activeSelf()) std::ranges::copy(seenIn(*child), std::back_inserter(seen));
        return seen;
    };
    // The scale in the world while it hangs on his back, against which the flying copy is
    // measured.
    const float size = seenIn(hero.object()).at(0)->transform.scale().x;
    ToolStrikeAffector::OnStrike(*hero.affectorProcessor, *foe.affectorProcessor);
    // More than the 5 between hero and foe, so that the first frame already lowers it.
    float nearest = 9;
    for (int frame = 0; frame < 60; ++frame) {
        scene.Frames(1);
        std::vector<const SceneObject*> seen;
        for (const SceneObject* root : Scene::roots()) std::ranges::copy(seenIn(*root), std::back_inserter(seen));
        // In each frame there is either the worn one or the copy: two would mean that the worn one
        // wasn't hidden, none that a frame was left empty.
        ASSERT_EQ(seen.size(), 1u) << frame;
        EXPECT_NEAR(seen[0]->transform.scale().x, size, 0.05f);
        nearest = std::min(nearest, Length(Flat(seen[0]->transform.position() - foe.transform().position())));
    }
    EXPECT_LT(nearest, 1);
    // Searched below the hero alone, where the parentless copy isn't found, so this one is the
    // worn tool shown again.
    EXPECT_EQ(seenIn(hero.object()).size(), 1u) << "it hangs there again";
}
