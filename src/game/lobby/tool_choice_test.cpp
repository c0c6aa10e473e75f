/*
 * Plays through what happens when the player wins, buys or merely might buy a tool, from the offer
 * in the lobby to the note about the result. The fixture starts in the loft and can hand him tools
 * in two ways: Win sends a grant as the back end would, Have rewrites a tool that he owns. The
 * tests then wait for a card or plate, click it and compare what was promised with how much
 * stronger he has become and with what he carries.
 */
#include "game/equip/tool_choice.h"

#include <fmt/format.h>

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
#include "game/showcase/strength_testing.h"

namespace {

// Paths of the two cards of the question, of the plate for plain growth, and of the note that
// tells the result. kNote ends with a slash, since the name of a part is added to it.
const std::string kFirst = "LobbyCanvas/Menu/Offer", kSecond = "LobbyCanvas/Menu/Offer2";
const std::string kPlate = "LobbyCanvas/Menu/Growth", kNote = "AutoEquipResultCanvas/Panel/";

struct ToolChoiceTest : testing::Test {
    // Has to stay the first member: members are set up in the order of their declaration, and the
    // two below read what the scene has loaded.
    TestScene scene{"loft"};  // he carries a Lamp Staff
    TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* known = WornTools::FindCarried();

    // Builds the answer of a grant and feeds it in. Doubled braces stand for single ones in the
    // format: Win("Equip0316", 430) gives one item with that ItemId and a mainOp of "430".
    void Win(const std::string& equipId, int score = 99999) {
        // Static, so the number goes on from one test to the next in the same run and no two
        // grants share an instance id.
        static int s_won = 0;
        tools.OnRecvGrantEquip(fmt::format(R"({{"ItemGrantResults": [{{"ItemId": "{}", "ItemInstanceId": "won{}", )"
                                           R"("CustomData": {{"mainOp": "{}"}}}}]}})",
                                           equipId, ++s_won, score),
                               1);
    }
    /// In the place of a hatchet that the back end knows as well.
    EquipDataPtr Have(std::size_t index, const std::string& equipId, float score) {
        // Rewrites the object itself, so whoever shares the pointer sees the new tool. The index
        // must exist in the list of axes, as at() throws otherwise.
        const EquipDataPtr tool = tools.GetEquipListByType(TimeSpaceData::Axe).at(index);
        // Saved before everything is wiped. The wipe also clears whatever the old tool had kept
        // about its table row, and the id is put back so that the back end still knows the tool.
        const std::string uniqueId = tool->uniqueId;
        *tool = EquipData();
        tool->uniqueId = uniqueId;
        tool->equipId = equipId;
        tool->mainStatusValue = score;
        // Both flags are needed for a tool that has just come: the one of the tool and the one of
        // the whole account.
        tool->newEquip = tools.grantNewEquip = true;
        return tool;
    }
    /// For the very stand of the one that he carries.
    void WinRival(const std::string& rival = "Equip0315") {
        // The order matters: the first tool is put on with 90 and carried, then known is read
        // again, and only then does the rival come with 300. Read earlier, known would still be
        // the tool from the start. ASSERT_TRUE returns from the function around it, which is why
        // this helper gives nothing back.
        EndTitle(scene);
        tools.OnEquip(Have(0, "Equip0314", 90), false);
        WornTools::Carry(TimeSpaceData::Axe);
        known = WornTools::FindCarried();
        Have(1, rival, 300);
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 8));
        scene.Run(1);  // until it has grown
    }
    std::string ReadNote(const std::string& part) {
        // Waits for the final gain whichever part is asked for, as a sign that the note has been
        // filled. EXPECT and not ASSERT, because a function that returns a string cannot hold an
        // ASSERT.
        EXPECT_TRUE(scene.RunUntil([] { return !TestScene::TextOf(kNote + "Gain/Final").empty(); }, 4));
        return TestScene::TextOf(kNote + part);
    }
};

}  // namespace

/// All of them count. The one that he knows stays on his back.
TEST_F(ToolChoiceTest, ToolsOnStandsOfTheirOwnAddUpWithoutAQuestion) {
    EndTitle(scene);
    WornTools::Carry(known->equipType);
    // Marked as known beforehand, so the tool is no novelty and the plain plate appears instead of
    // a question.
    WornTools::Know(*Have(0, "Equip0316", 99999)->cachedEquipTableData());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kPlate); }, 8));
    scene.Run(1);
    EXPECT_TRUE(ToolChoice::Find().empty());
    const std::string promised = TestScene::TextOf(kPlate + "/Name");
    // What the plate promises has to be read before the click, for afterwards nothing better is
    // left to add up.
    const int sum = LeaderGrowthByBest().HitsHarder();
    // Remembers his strength at this point, so it has to stand before the click. Its growth is
    // then compared with the promise, the sum and the note.
    const StrengthSince leader;
    scene.Click(kPlate);
    ASSERT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    EXPECT_EQ(promised, GetString("GameUI_ToolsWait", leader.growth().TellAttack()));
    EXPECT_EQ(sum, leader.growth().HitsHarder());
    EXPECT_EQ(WornTools::FindCarried(), known);
    EXPECT_EQ(ReadNote("Gain/Final"), leader.growth().TellAttack());
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
}

/// Both make him as strong: only how they fight is left to choose by.
TEST_F(ToolChoiceTest, WhoWinsAToolThatDoesSomethingNewSaysWhichOneFightsAlong) {
    EndTitle(scene);
    // Two rounds in one scene. The scores are 90000 and 180000, so the tool of the second round
    // also beats the one that the first has put on.
    for (const auto& [index, id, answer] : {std::tuple(0, "Equip0314", kSecond), std::tuple(1, "Equip0315", kFirst)}) {
        SCOPED_TRACE(id);
        const EquipDataPtr won = Have(std::size_t(index), id, 90000 * float(1 + index));
        // The first round may have changed what he carries; both start from the same tool.
        WornTools::Carry(known->equipType);
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 8));
        scene.Run(1);
        for (const auto& [card, tool] : {std::pair(kFirst, won->cachedEquipTableData()), std::pair(kSecond, known)})
            EXPECT_EQ(TestScene::TextOf(card + "/Use"), GetString(tool->joinsInWith + "Way"));
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        // Both are taken before the answer: the growth that is foretold and the strength from
        // which the real one is measured.
        const int sum = ToolChoice::GrowthBy(*won).HitsHarder();
        const StrengthSince leader;
        scene.Click(answer);
        // The new tool is put on after either answer. The answer decides only which one he
        // carries.
        ASSERT_TRUE(scene.RunUntil([&] { return tools.IsEquipped(*won); }, 3)) << "whatever he answers";
        EXPECT_EQ(sum, leader.growth().HitsHarder());
        EXPECT_EQ(WornTools::FindCarried(), answer == kFirst ? won->cachedEquipTableData() : known);
        EXPECT_TRUE(ToolChoice::Find().empty());
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        // Gives the note of this round time to go before the next one begins.
        scene.Run(4);
    }
}

/// It had been promised to him, and then nothing spoke of it until more had come together.
TEST_F(ToolChoiceTest, ANewEpicToolCallsHoweverLittleItAdds) {
    EndTitle(scene);
    tools.AutoEquip();
    ASSERT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    // Takes whichever of the first two axes is not in use. To rewrite one that he wears would
    // change the strength against which the gain is measured.
    const std::size_t spare = tools.IsEquipped(*tools.GetEquipListByType(TimeSpaceData::Axe).at(0)) ? 1 : 0;
    for (const auto& [id, calls] : {std::pair("Equip0101", false), std::pair("Equip0314", true)}) {
        SCOPED_TRACE(id);
        // Starts at a score of 0, and the loop raises it by one until there is a gain at all. So
        // the gain is as small as it can be, and the next line makes sure that it would not be
        // worth a tap by itself.
        const EquipDataPtr tool = Have(spare, id, 0);
        while (LeaderGainBy(tool) <= 0) ++tool->mainStatusValue;
        ASSERT_FALSE(IsWorthATap(LeaderGainBy(tool)));
        // With the same tiny gain the two ids must differ: the first stays silent, the second
        // calls because its kind is new to him.
        EXPECT_EQ(IsBestWorthATap(), calls);
        WornTools::Know(*tool->cachedEquipTableData());
        EXPECT_FALSE(IsBestWorthATap()) << "the second one of that kind";
    }
}

/// "New tools: Attack +1%" stood in gold, with a banner of its own.
TEST_F(ToolChoiceTest, WhatNobodyWouldFeelIsPutUpWithoutAWord) {
    EndTitle(scene);
    tools.AutoEquip();
    ASSERT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    // Time for the note of the AutoEquip above to pass; else it would be taken for one about the
    // new tool.
    scene.Run(4);
    const std::size_t spare = tools.IsEquipped(*tools.GetEquipListByType(TimeSpaceData::Axe).at(0)) ? 1 : 0;
    const EquipDataPtr tool = Have(spare, "Equip0101", 0);
    while (LeaderGainBy(tool) <= 0) ++tool->mainStatusValue;
    ASSERT_LT(LeaderGainBy(tool), HeroGrowth::kFelt);
    // Collected over the whole wait, because a plate that is shown for a few frames and goes again
    // would be missed by one look at the end.
    bool isTold = false;
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            // Looked at before the return value, so the frame in which the tool is put on counts
            // as well.
            isTold |= TestScene::IsShown(kPlate) || TestScene::IsShown("AutoEquipResultCanvas");
            return tools.IsEquipped(*tool);
        },
        3));
    // The note could also come after the tool is in its place, hence one more look.
    scene.Run(1);
    EXPECT_FALSE(isTold || TestScene::IsShown("AutoEquipResultCanvas"));
}

/// Also when he knows what such a tool does: it was dear.
TEST_F(ToolChoiceTest, WhoBuysAToolThatFightsAlongCarriesIt) {
    EndTitle(scene);
    for (const std::size_t index : {0, 1}) {
        // Back to the old tool in each round, so that the second purchase has something to change
        // too.
        WornTools::Carry(known->equipType);
        scene.Run(1);
        // Scores of 90000 and 180000: the second tool is also stronger than the one bought before.
        const EquipDataPtr bought = Have(index, index == 0 ? "Equip0314" : "Equip0316", 90000 * float(1 + index));
        ToolChoice::TakeBought(bought);
        ASSERT_TRUE(scene.RunUntil([&] { return tools.IsEquipped(*bought); }, 3));
        // Compared by id, since what he carries is given as a table row and what he bought as a
        // tool of his own.
        EXPECT_EQ(WornTools::FindCarried()->equipId, bought->equipId);
        EXPECT_EQ(ReadNote("Sight"), GetString(WornTools::FindCarried()->joinsInWith + "Way"));
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        scene.Run(4);
    }
}

/// It would only lie in the Loft.
TEST_F(ToolChoiceTest, NothingIsPromisedOfAToolForSaleThatHeWouldNotCarry) {
    EndTitle(scene);
    scene.Run(1);
    const EquipTableData* carried = WornTools::FindCarried();
    // Makes the tool in use as weak as can be, so that a missing gain below cannot come from a
    // score that is too low.
    tools.GetEquippedDataByType(carried->equipType)->mainStatusValue = 1;
    const auto gainBy = [](const char* id) {
        return LeaderGainByToolForSale(*TableDataManager::instance().FindEquipTableData(id));
    };
    // The pair is listed both ways round, and the carried tool decides which one counts: the round
    // whose first id fights otherwise than his tool is skipped. The one left expects a gain from
    // the same kind and none from the other.
    for (const auto& [same, other] : {std::pair("Equip3314", "Equip3315"), std::pair("Equip3315", "Equip3314")}) {
        if (TableDataManager::instance().FindEquipTableData(same)->joinsInWith != carried->joinsInWith) continue;
        EXPECT_GT(gainBy(same), 0);
        EXPECT_EQ(gainBy(other), 0);
    }
}

TEST_F(ToolChoiceTest, TheNewOneHangsOnHisBackIfHeTakesIt) {
    WinRival();
    // Read before the click, as the card goes with the answer.
    const std::string promised = TestScene::TextOf(kSecond + "/Use");
    scene.Click(kSecond);
    EXPECT_TRUE(scene.RunUntil([&] { return WornTools::FindCarried()->equipId == "Equip0315"; }, 3));
    EXPECT_EQ(ReadNote("Ribbon/Title"),
              GetString("GameUI_CarriesNewTool", GetString(WornTools::FindCarried()->nameId)));
    // The gain on the note must be found word for word within what the card had said.
    EXPECT_NE(promised.find(TestScene::TextOf(kNote + "Gain/Final")), std::string::npos) << promised;
    scene.Run(3);
    EXPECT_TRUE(ToolChoice::Find().empty()) << "he has answered";
}

TEST_F(ToolChoiceTest, TheNameOfAHardChapterNoLongerSpeaksOfToolsThatHeHasTaken) {
    EndTitle(scene);
    // Known already, so the plate offers it and no question comes in between.
    WornTools::Know(*Have(0, "Equip0314", 90000)->cachedEquipTableData());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kPlate); }, 8));
    scene.Run(1);
    PlayerData& player = PlayerData::instance();
    // Both are set before the news, so that chapter 9 is the selected one and the furthest when
    // the banner looks for its advice.
    player.selectedChapter = player.highestPlayChapter = 9;
    AccountNews::chapterOpened(9);
    const std::string advice = "NewChapterCanvas/Banner/Advice/Words";
    const auto speaksOfTools = [&] {
        return TestScene::TextOf(advice).find(GetString("GameUI_AdviceTools")) != std::string::npos;
    };
    // First the advice must speak of tools, or its silence at the end would prove nothing.
    ASSERT_TRUE(scene.RunUntil(speaksOfTools, 5));
    scene.Click(kPlate);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("AutoEquipResultCanvas"); }, 3));
    // The note covers the banner for a time. What counts is what the banner says when it is shown
    // again.
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(advice); }, 5)) << "it comes back";
    EXPECT_FALSE(speaksOfTools());
}

/// A result has just said what a tool does for whoever carries it.
TEST_F(ToolChoiceTest, WhoHasKeptHisToolIsAskedAgainWhenHeWinsTheOtherOneAnew) {
    WinRival();
    scene.Click(kFirst);
    // The rival is put to use although he keeps his own, so nothing better is left waiting.
    ASSERT_TRUE(scene.RunUntil([&] { return !tools.HasBetterEquip(); }, 3));
    EXPECT_EQ(WornTools::FindCarried(), known);
    EXPECT_EQ(ReadNote("Text"), GetString("GameUI_KeepsTool", GetString(known->nameId)))
        << "the note is about the tools that make him stronger";
    EXPECT_TRUE(ToolChoice::Find().empty());
    // The new win has a higher score than the 300 of the rival that he declined, and the question
    // opens again.
    Win("Equip0317", 1800);
    EXPECT_FALSE(ToolChoice::Find().empty());
}

TEST_F(ToolChoiceTest, ABetterOneOfTheKindThatHeCarriesIsNoQuestion) {
    WinRival();
    ASSERT_FALSE(ToolChoice::Find().empty());
    // Stronger than the rival's 300. He does have something better for that stand now, as the next
    // line checks, but it is no longer a matter of choice.
    Win("Equip0316", 430);
    ASSERT_TRUE(tools.FindBetterEquip(WornTools::FindCarried()->equipType));
    EXPECT_TRUE(ToolChoice::Find().empty());
}

TEST_F(ToolChoiceTest, AStrongerOneThatFightsOtherwiseTakesNoPlaceUnasked) {
    EndTitle(scene);
    const EquipTableData* carried = WornTools::FindCarried();
    Win("Equip3315");
    // Asked for directly and not through a card: even then the tool that he carries must stay the
    // same.
    tools.AutoEquip();  // wherever that is asked for
    scene.Run(1);
    EXPECT_EQ(WornTools::FindCarried(), carried);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kSecond); }, 8));
    scene.Run(1);
    for (const auto& [card, way] :
         {std::pair(kFirst, carried->joinsInWith), std::pair(kSecond, std::string("JoinsDozes"))}) {
        // The comparison gives 0 or 1 and so serves as the index: the carried tool comes first in
        // the pair, the new one second.
        const EquipDataPtr tool = ToolChoice::Find().at(card == kSecond);
        const std::string gain = ToolChoice::GrowthBy(*tool).TellAttack();
        // A tool that adds nothing has an empty gain. Its card must then say that he hits as
        // before, and an empty text would be found anywhere.
        EXPECT_NE(TestScene::TextOf(card + "/Use").find(gain.empty() ? GetString("GameUI_HitsAsNow") : gain),
                  std::string::npos);
        EXPECT_TRUE(TestScene::TextOf(card + "/Use").starts_with(GetString(way + "Way")));
    }
    EXPECT_EQ(Hand::Find(kFirst)->Need<Rect>().height(), Hand::Find(kSecond)->Need<Rect>().height())
        << "else the question stands behind the higher one";
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    // Keeps his own. The question counts as answered, although the stronger tool is still his.
    scene.Click(kFirst);
    scene.Run(1);
    EXPECT_EQ(WornTools::FindCarried(), carried);
    EXPECT_TRUE(ToolChoice::Find().empty()) << "he has answered";
}

TEST_F(ToolChoiceTest, WhoHasNeverChosenGoesOnWithTheToolThatHeCarries) {
    EndTitle(scene);
    scene.Run(1);
    const EquipTableData* carried = WornTools::FindCarried();
    // Made by hand and not part of his list, so it is merely tried on. However high its score,
    // what he carries must not change with it.
    const auto other = std::make_shared<EquipData>();
    other->equipId = "Equip0314";
    other->mainStatusValue = 99999;
    tools.Try(TimeSpaceData::Axe, other);
    EXPECT_EQ(WornTools::FindCarried(), carried);
}

TEST_F(ToolChoiceTest, APlainOneThatIsStrongerSaysWhatItLacks) {
    // This rival has no way of its own to fight along, and the card has to begin with that on a
    // line by itself.
    WinRival("Equip0201");
    const std::string use = TestScene::TextOf(kSecond + "/Use"), lacks = GetString("GameUI_PlainToolWay");
    EXPECT_TRUE(use.starts_with(lacks + '\n')) << use;
}

TEST_F(ToolChoiceTest, EachToolThatFightsAlongSaysHow) {
    WinRival();
    // The real texts of the open cards, so their true size and font decide what is cut. They are
    // there only because WinRival has opened the question.
    Text& use = *Hand::Find(kSecond + "/Use")->Get<Text>();
    Text& label = *Hand::Find(kFirst + "/Label")->Get<Text>();
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        // Goes through the whole table and not just the tools of these tests, so a new row without
        // its text, or with one that is too long, is found here.
        for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray) {
            if (row.joinsInWith.empty()) continue;
            ASSERT_TRUE(UIString::instance().HasString(row.joinsInWith + "Way")) << row.equipId;
            // The words as a card shows them: a line about the gain and then the way of the tool,
            // since the two have to fit together.
            SetLocalizedText(&use, HeroGrowth{{}, {1130}}.TellAttack() + '\n' + GetString(row.joinsInWith + "Way"));
            EXPECT_FALSE(IsCut(use)) << use.text;
            SetLocalizedText(&label, GetString("GameUI_KeepTool", GetString(row.nameId)));
            EXPECT_FALSE(IsCut(label)) << label.text;
        }
        SetLocalizedText(Hand::Find("LobbyCanvas/Menu/Question/Plate/Words")->Get<Text>(),
                         GetString("GameUI_ToolChoice"));
        // The layout needs a moment to follow the new texts before their edges can be measured.
        scene.Frames(2);
        EXPECT_EQ(TextsOverTheEdge(), std::vector<std::string>());
    }
}
