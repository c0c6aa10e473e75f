#include "game/drops/worn_tools.h"

#include <algorithm>
#include <map>

#include "data/equip_rows.h"
#include "engine/content/load.h"
#include "engine/core/scene.h"
#include "engine/render/scene/camera.h"
#include "game/account/time_space_data.h"
#include "game/battle/battle_scene_testing.h"
#include "game/battle/player_actor.h"

namespace {

void Use(const std::string& equipId, float value) {
    const auto tool = std::make_shared<EquipData>();
    tool->equipId = equipId;
    tool->mainStatusValue = value;
    TimeSpaceData::instance().Try(tool->cachedEquipTableData()->equipType, tool);
}

struct WornToolsTest : testing::Test {
    WornToolsTest() { TimeSpaceData::instance().ClearInventory(); }
    ~WornToolsTest() override { TimeSpaceData::instance().ClearInventory(); }

    BattleScene scene;
};

}  // namespace

TEST_F(WornToolsTest, TheBestOnesAreSeenAndTheVeryBestIsTheLargest) {
    const PlayerActor& hero = scene.AddHero("Actor0201");
    const WornTools& worn = *hero.object().GetInChildren<WornTools>();
    const auto seen = [&] {
        scene.Frames(3);
        std::map<std::string, float> sizes;
        for (const SceneObject* tool : worn.object().children())
            if (tool->name.starts_with("Equip")) sizes[tool->name] = tool->transform.localScale().x;
        return sizes;
    };
    EXPECT_TRUE(seen().empty());
    for (const auto& [tool, value] :
         {std::pair("Equip0001", 10), {"Equip1001", 11}, {"Equip2001", 12}, {"Equip3001", 13}})
        Use(tool, float(value));
    EXPECT_GT(seen().at("EquipLampStaffRough"), seen().at("EquipBowRough"));
    Use("Equip5401", 99);
    EXPECT_GT(seen().at("EquipSabreStoried"), seen().at("EquipLampStaffRough"));
    EXPECT_EQ(seen().count("EquipHatchetRough"), 0u) << "his back has room for so many";
}

TEST_F(WornToolsTest, TheBestOneStrikesWithHardBlowsOnceInAWhile) {
    SceneObject::Create("Camera")->Add<Camera>();
    const auto strikes = [&] {
        const Ref<SceneObject> blow = Instantiate(LoadNow("BlowLandsHard"));
        scene.Frames(2);
        const auto count = std::ranges::count(Scene::roots(), "EquipHatchetProud", &SceneObject::name);
        Destroy(blow);
        scene.Frames(2);
        return count;
    };
    EXPECT_EQ(strikes(), 0) << "he has none";
    Use("Equip0301", 50);
    EXPECT_EQ(strikes(), 1);
    EXPECT_EQ(strikes(), 0) << "a hail of them would hide the foes";
    scene.Run(1);
    EXPECT_EQ(strikes(), 1);
    EXPECT_EQ(std::ranges::count(Scene::roots(), "EquipHatchetProud", &SceneObject::name), 0);
}
