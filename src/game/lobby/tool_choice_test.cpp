#include "game/equip/tool_choice.h"

#include "data/equip_rows.h"
#include "engine/core/scene_object.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/account_news.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/drops/worn_tools.h"
#include "game/equip/leader_score.h"
#include "game/lobby/lobby_testing.h"
#include "game/player_view_testing.h"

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
    EXPECT_EQ(TestScene::TextOf(kFirst + "/Label"), GetString("GameUI_KeepTool", GetString(carried->nameId)));
    EXPECT_EQ(TestScene::TextOf(kSecond + "/Use"), GetString("JoinsSplintersWay"));
    int better = 0;
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot) better += bool(tools.FindBetterEquip(slot));
    scene.Click(kFirst);
    EXPECT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    EXPECT_TRUE(tools.GetEquippedDataByType(TimeSpaceData::Axe));
    EXPECT_EQ(WornTools::FindCarried(), carried);
    const std::string note = "AutoEquipResultCanvas/Panel/";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(note + "Numbers"); }, 3));
    EXPECT_EQ(TestScene::TextOf(note + "Ribbon/Title"), GetString("GameUI_KeepsTool", GetString(carried->nameId)));
    EXPECT_EQ(TestScene::TextOf(note + "Text"), GetString("GameUI_HelpFromStands", better));
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
}

/// It would only lie in the Loft.
TEST_F(ToolChoiceTest, NothingIsPromisedOfAToolForSaleThatHeWouldNotCarry) {
    EndTitle(scene);
    scene.Run(1);
    const EquipTableData* carried = WornTools::FindCarried();
    tools.GetEquippedDataByType(carried->equipType)->mainStatusValue = 1;
    const auto gainBy = [](const char* id) {
        return LeaderGainByToolForSale(*TableDataManager::instance().FindEquipTableData(id));
    };
    for (const auto& [same, other] : {std::pair("Equip3314", "Equip3315"), std::pair("Equip3315", "Equip3314")}) {
        if (TableDataManager::instance().FindEquipTableData(same)->joinsInWith != carried->joinsInWith) continue;
        EXPECT_GT(gainBy(same), 0);
        EXPECT_EQ(gainBy(other), 0);
    }
}

TEST_F(ToolChoiceTest, TheNewOneHangsOnHisBackIfHeTakesIt) {
    Win("Equip0314");
    scene.Click(kSecond);
    EXPECT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    ASSERT_TRUE(WornTools::FindCarried());
    EXPECT_EQ(WornTools::FindCarried()->equipId, "Equip0314");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas/Panel/Ribbon/Title"); }, 3));
    EXPECT_NE(
        TestScene::TextOf("AutoEquipResultCanvas/Panel/Ribbon/Title").find(GetString(WornTools::FindCarried()->nameId)),
        std::string::npos);
    scene.Run(3);
    EXPECT_FALSE(TestScene::TextOf(kFirst + "/Label").starts_with("Lamp")) << "he has answered";
}

TEST_F(ToolChoiceTest, TheNameOfAHardChapterNoLongerSpeaksOfToolsThatHeHasTaken) {
    Win("Equip0314");
    PlayerData& player = PlayerData::instance();
    player.selectedChapter = player.highestPlayChapter = 9;
    AccountNews::chapterOpened(9);
    const std::string advice = "NewChapterCanvas/Banner/Advice/Words";
    const auto speaksOfTools = [&] {
        return TestScene::TextOf(advice).find(GetString("GameUI_AdviceTools")) != std::string::npos;
    };
    ASSERT_TRUE(scene.RunUntil(speaksOfTools, 5));
    scene.Click(kSecond);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 3));
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(advice); }, 5)) << "it comes back";
    EXPECT_FALSE(speaksOfTools());
}

/// A result has just said what a tool does for whoever carries it.
TEST_F(ToolChoiceTest, WhoHasKeptHisToolIsAskedAgainWhenHeWinsTheOtherOneAnew) {
    Win("Equip0314");
    scene.Click(kFirst);
    ASSERT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    tools.OnRecvGrantEquip(
        R"({"ItemGrantResults": [{"ItemId": "Equip0316", "ItemInstanceId": "new", "CustomData": {"mainOp": "99999"}}]})",
        1);
    EXPECT_FALSE(ToolChoice::Find().empty());
}

TEST_F(ToolChoiceTest, ABetterOneOfTheKindThatHeCarriesIsNoQuestion) {
    Win("Equip0316");
    ASSERT_FALSE(ToolChoice::Find().empty());
    tools.OnRecvGrantEquip(
        R"({"ItemGrantResults": [{"ItemId": "Equip3314", "ItemInstanceId": "new", "CustomData": {"mainOp": "99999"}}]})",
        1);
    ASSERT_TRUE(tools.FindBetterEquip(WornTools::FindCarried()->equipType));
    EXPECT_TRUE(ToolChoice::Find().empty());
}

TEST_F(ToolChoiceTest, AStrongerOneThatFightsOtherwiseTakesNoPlaceUnasked) {
    EndTitle(scene);
    const EquipTableData* carried = WornTools::FindCarried();
    tools.OnRecvGrantEquip(
        R"({"ItemGrantResults": [{"ItemId": "Equip3315", "ItemInstanceId": "new", "CustomData": {"mainOp": "99999"}}]})",
        1);
    tools.AutoEquip();  // wherever that is asked for
    scene.Run(1);
    EXPECT_EQ(WornTools::FindCarried(), carried);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 8));
    scene.Run(1);
    EXPECT_EQ(TestScene::TextOf(kFirst + "/Use"), GetString(carried->joinsInWith + "Way"))
        << "what only the other one adds stands there";
    EXPECT_TRUE(TestScene::TextOf(kSecond + "/Use").ends_with(GetString("JoinsDozesWay")));
    EXPECT_NE(TestScene::TextOf(kSecond + "/Use"), GetString("JoinsDozesWay"));
    EXPECT_EQ(Hand::Find(kFirst)->Need<Rect>().height(), Hand::Find(kSecond)->Need<Rect>().height())
        << "else the question stands behind the higher one";
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    scene.Click(kFirst);
    scene.Run(1);
    EXPECT_EQ(WornTools::FindCarried(), carried);
    EXPECT_TRUE(ToolChoice::Find().empty()) << "he has answered";
}

TEST_F(ToolChoiceTest, WhoHasNeverChosenGoesOnWithTheToolThatHeCarries) {
    EndTitle(scene);
    scene.Run(1);
    const EquipTableData* carried = WornTools::FindCarried();
    const auto other = std::make_shared<EquipData>();
    other->equipId = "Equip0314";
    other->mainStatusValue = 99999;
    tools.Try(TimeSpaceData::Axe, other);
    EXPECT_EQ(WornTools::FindCarried(), carried);
}

TEST_F(ToolChoiceTest, WhoIsNotAskedGoesOnWithTheToolThatHeCarries) {
    Win("Equip0316");
    const int slot = WornTools::FindCarried()->equipType;
    ToolChoice::TakeBest();
    tools.Try(TimeSpaceData::Axe, tools.FindBetterEquip(TimeSpaceData::Axe));
    EXPECT_EQ(WornTools::FindCarried()->equipType, slot) << "though the other one is stronger";
}

TEST_F(ToolChoiceTest, EachToolThatFightsAlongSaysHow) {
    Win("Equip0314");
    Text& use = *Hand::Find(kSecond + "/Use")->Get<Text>();
    Text& label = *Hand::Find(kFirst + "/Label")->Get<Text>();
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray) {
            if (row.joinsInWith.empty()) continue;
            ASSERT_TRUE(UIString::instance().HasString(row.joinsInWith + "Way")) << row.equipId;
            SetLocalizedText(&use, GetString(row.joinsInWith + "Way"));
            EXPECT_FALSE(IsCut(use)) << use.text;
            SetLocalizedText(&label, GetString("GameUI_KeepTool", GetString(row.nameId)));
            EXPECT_FALSE(IsCut(label)) << label.text;
        }
        for (const char* question :
             {"GameUI_ToolChoice", "GameUI_ToolRivals", "GameUI_GoldChoice", "GameUI_BuyChoice"}) {
            SetLocalizedText(Hand::Find("LobbyCanvas/Menu/Question/Plate/Words")->Get<Text>(), GetString(question));
            scene.Frames(2);
            EXPECT_EQ(TextsOverTheEdge(), std::vector<std::string>());
        }
    }
}
