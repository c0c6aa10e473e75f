#include "game/lobby/tool_choice.h"

#include "data/equip_rows.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/worn_tools.h"
#include "game/lobby/lobby_testing.h"

namespace {

const std::string kFirst = "LobbyCanvas/Menu/Offer", kSecond = "LobbyCanvas/Menu/Offer2";

struct ToolChoiceTest : testing::Test {
    TestScene scene{"loft"};  // he carries a Lamp Staff
    TimeSpaceData& tools = TimeSpaceData::instance();

    /// In the place of a plain one that he has.
    void Win(const std::string& equipId) {
        EndTitle(scene);
        EquipData& tool = *tools.GetEquipListByType(TimeSpaceData::Axe).front();
        const std::string uniqueId = tool.uniqueId;
        tool = EquipData();
        tool.uniqueId = uniqueId;
        tool.equipId = equipId;
        tool.mainStatusValue = tool.cachedEquipTableData()->max;
        tools.grantNewEquip = true;
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 8));
        scene.Run(1);  // until it has grown
    }
};

}  // namespace

TEST_F(ToolChoiceTest, WhoeverKeepsHisToolIsStrongerAllTheSame) {
    const EquipTableData* carried = WornTools::FindCarried();
    ASSERT_TRUE(carried);
    Win("Equip0314");
    EXPECT_EQ(TestScene::TextOf(kFirst + "/Label"), GetString(carried->nameId));
    EXPECT_EQ(TestScene::TextOf(kSecond + "/Use"), GetString("JoinsSplintersWay"));
    scene.Click(kFirst);
    EXPECT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    EXPECT_TRUE(tools.GetEquippedDataByType(TimeSpaceData::Axe));
    EXPECT_EQ(WornTools::FindCarried(), carried);
}

TEST_F(ToolChoiceTest, TheNewOneHangsOnHisBackIfHeTakesIt) {
    Win("Equip0314");
    scene.Click(kSecond);
    EXPECT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    ASSERT_TRUE(WornTools::FindCarried());
    EXPECT_EQ(WornTools::FindCarried()->equipId, "Equip0314");
    scene.Run(3);
    EXPECT_FALSE(TestScene::TextOf(kFirst + "/Label").starts_with("Lamp")) << "he has answered";
}

TEST(ToolChoice, EachToolThatFightsAlongSaysHow) {
    TestScene scene("new");
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray)
        EXPECT_TRUE(row.joinsInWith.empty() || UIString::instance().HasString(row.joinsInWith + "Way")) << row.equipId;
}
