/*
 * Plays runs in whole test scenes and checks what the page at their end shows, measures and leads
 * to. A test sets up the account, walks to a lamp, writes the state it needs into the singletons
 * that page and test share, and then opens the page by RefreshChapterInfo() or lets the hero fall
 * in the fight. A defeat is made by taking his HP, a victory by leaving him alive at the last
 * stage. Order counts: the road is chosen before the walk, and drops are added after its start but
 * before the page opens. Some tests leave the page out and ask Advice, DropManager or StageRoad
 * directly.
 */
#include "game/run/result/battle_result_canvas.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/equip/leader_score.h"
#include "game/run/gate_pillar.h"

#include <fmt/format.h>

#include <limits>

#include "data/equip_rows.h"
#include "data/json.h"
#include "data/string_rows.h"
#include "engine/content/content.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/boxes.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/character_data.h"
#include "game/account/client_save_data.h"
#include "game/account/contents_manager.h"
#include "game/account/currency_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/lost_tries.h"
#include "game/account/mail_data.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/time_space_data.h"
#include "game/basics/current_scene.h"
#include "game/basics/scene_news.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/floating_damage_text_root_canvas.h"
#include "game/battle/growth_lately.h"
#include "game/battle/hurt_causes.h"
#include "game/battle/monster_actor.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/drops/drop_manager.h"
#include "game/drops/worn_tools.h"
#include "game/equip/tool_choice.h"
#include "game/hero/power_level_cost.h"
#include "game/player_view_testing.h"
#include "game/run/chapter_goal.h"
#include "game/run/result/harvest.h"
#include "game/run/result/result_prize.h"
#include "game/run/result/stage_road.h"
#include "game/run/road_player_testing.h"
#include "game/run/run_outcome.h"
#include "game/run/sea_wish.h"
#include "game/run/visit_testing.h"
#include "game/words_in_sight_testing.h"

namespace {

/// Who waits and the button beside it, as they stand there.
void ExpectInsideThePage(const SceneObject& row) {
    // Adds up the active children only, since hidden ones take no room in the row. Each brings its
    // width and one spacing, which is one spacing too many, so the last is taken off in the
    // comparison. Three parts of 100, 200 and 50 with a spacing of 10 make 380, and 370 is held
    // against the width of the row.
    float width = 0;
    for (const SceneObject* part : row.children())
        if (part->activeSelf()) width += part->Need<Rect>().width() + row.Need<Row>().spacing;
    EXPECT_LE(width - row.Need<Row>().spacing, row.Need<Rect>().width());
}

/// Of the road that he would walk now.
void GoToTheLastLamp(TestScene& scene) {
    // Only the number of the stage is changed once the run stands at its first one; no lamp
    // between is walked. The page therefore finds a run at its last stage with whatever was
    // gathered on the way to the first. If that first stage is not reached, ASSERT_TRUE ends this
    // helper, not the test that called it.
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    stage.playStage = stage.GetCurrentMaxStage();
}

/// Whoever joins there is not known yet.
void GoToTheEndOf(TestScene& scene, int road) {
    // The account has to name the road before the walk begins, since the scene is played from it.
    // Whoever joins on the road after this one is taken out of the account, so that the page has
    // somebody new to show. FindActorJoiningAt() may give null; then the condition below is false
    // for each hero and nobody is removed.
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = road;
    const ActorTableData* newcomer = TableDataManager::instance().FindActorJoiningAt(road + 1);
    std::erase_if(player.listCharacterData,
                  [&](const CharacterDataPtr& hero) { return newcomer && hero->actorId == newcomer->actorId; });
    GoToTheLastLamp(scene);
    // GoToTheLastLamp() has set the last stage of whichever chapter was being played. The chapter
    // is now written by hand, so the last stage is asked for once more afterwards; in the other
    // order the number could belong to another road.
    StageManager::instance().playChapter = road;
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
}

/// Nothing is counted any more.
bool IsAllThere() {
    // Both signs are needed. The exit may appear while gold is still being counted, and the object
    // that takes the touch to hurry lies over the page until the counting is done. IsShown() is
    // asked first, so this can be polled during the fight, before there is a page to look into.
    return BattleResultCanvas::IsShown() && !BattleResultCanvas::instance().hurryObject->activeSelf() &&
           TestScene::IsShown("BattleResultCanvas/Panel/Gains/Exit");
}

// Opens the page itself instead of waiting for the end of the fight, so the caller has to set HP,
// stage and drops beforehand. Two more frames let the layout settle before the row of who waits is
// measured; in this way each test that reads to the end also checks that this row fits.
void ReadToTheEnd(TestScene& scene) {
    BattleResultCanvas::instance().RefreshChapterInfo("");
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
    scene.Frames(2);
    ExpectInsideThePage(*TestScene::Find("BattleResultCanvas/Panel/Gains/Next"));
}

/// No tools, no money and no letters: nothing there that would help.
void SetOutWithNothingLeftAtHome(TestScene& scene) {
    // The account is emptied after the walk has begun, so the hero sets out as usual and only the
    // advice at the end finds nothing to offer. What the run itself has gathered lies in
    // DropManager and stays: a test that wants no gold at all has to take that off itself.
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    TimeSpaceData::instance().ClearInventory();
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    MailData::instance().listMyMailData.clear();
}

}  // namespace

// Opens the page once for a defeat and then writes other words into it, instead of playing a run
// for each. Four buttons with two goals make eight pairs, and each must fit in the row with the
// goal uncut. The frames between give the layout time to take in the new widths.
TEST(BattleResult, TheWayOnHasRoomBesideWhoWaits) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    for (const char* button : {"GameUI_UseTools", "GameUI_ToLevel", "GameUI_ToHeroes", "GameUI_ToLetters"})
        for (const std::string& goal :
             {GetString("GameUI_JoinsAtLamp", "Otti", 18), GetString("GameUI_AfterFog", "XVII")}) {
            BattleResultCanvas::instance().leadText->text = GetString(button);
            BattleResultCanvas::instance().clearRewardText->text = goal;
            scene.Frames(3);
            ExpectInsideThePage(*TestScene::Find("BattleResultCanvas/Panel/Gains/Next"));
            EXPECT_FALSE(IsCut(*BattleResultCanvas::instance().clearRewardText)) << goal;
        }
}

// Everything comes while the fight stands still.
TEST(BattleResult, ALostRunShowsWhatItBroughtAndLeadsToTheLobby) {
    TestScene scene("veteran");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    DropManager::instance().AddDropGold(1234);
    // With no seal there before, the two of this run fill the first two places: Seal2 is shown and
    // Seal3 is not. An account that already had some would shift what is expected below.
    PlayerData::instance().sealCount = 0;
    DropManager::instance().AddDropSeal(2);
    DropManager::instance().AddDropItem("Equip0001");
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    // Takes exactly the HP that he has and leaves the rest to the game. Unlike the tests that call
    // RefreshChapterInfo(), this one goes the whole way from the fall through the dark to the
    // page.
    hero.actorStatus->AddHP(-hero.actorStatus->GetHP());
    bool nightFell = false;
    ASSERT_TRUE(scene.RunUntil(
        [&] {
            // LampOutCanvas comes and is gone again before the page is complete, so one look at
            // the end would miss it. The |= keeps a single sighting from any frame, and the checks
            // below ask for both: that it was there, and that it has left.
            nightFell |= TestScene::IsShown("LampOutCanvas");
            // Throws up a new word in each frame until the page comes, so that some are surely in
            // the air at the moment it opens. It stops there, or the check below would find words
            // that the test itself had written over the page.
            if (!BattleResultCanvas::IsShown())
                FloatingDamageTextRootCanvas::instance().ShowText(eFloatingDamageType::Miss, hero);
            return IsAllThere();
        },
        20));
    EXPECT_FALSE(FloatingDamageTextRootCanvas::IsShown()) << "words of the fight would stand still over it";
    EXPECT_TRUE(nightFell);
    EXPECT_FALSE(TestScene::IsShown("LampOutCanvas")) << "the stage of the result would be dark";
    // The fight is halted by a time scale of 0 as long as the page stands. The last check of this
    // test asks for 1 after the exit, since a scale left at 0 would halt the lobby as well.
    EXPECT_EQ(Time::scale(), 0);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Value"), "+1,234");
    EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Seals/Card/Row/Seal2"));
    EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Seals/Card/Row/Seal3"));
    EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Clear"));
    scene.Run(0.3f);
    EXPECT_FALSE(Harvest::instance().object().activeInHierarchy()) << "heaps of gold around somebody beaten";

    scene.Click("BattleResultCanvas/Panel/Gains/Tools/Found/List/Content/ItemCell");
    // Nothing is touched to close the small window; it has to go by itself within the limit. The
    // time scale is still 0 here, so a countdown in game time would never end.
    EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Touched"));
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("BattleResultCanvas/Touched"); }, 5));

    scene.Click("BattleResultCanvas/Panel/Gains/Exit");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(CurrentScene::IsInLobby());
    EXPECT_EQ(Time::scale(), 1);
}

TEST(BattleResult, ATouchShowsAllAtOnce) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    DropManager::instance().AddDropGold(1234);
    DropManager::instance().AddDropSeal(6);
    // Five seals are there and six more were found, but the chest takes only one of them to open.
    // So Seal1 is shown with the word that it opens, and Seal2 is not, although the run has
    // brought enough for it.
    PlayerData::instance().sealCount = 5;
    BattleResultCanvas::instance().RefreshChapterInfo("");
    // The page needs its first frames before there is something to touch. Half a second after the
    // touch everything must stand at its final value, the gold at the whole 1,234 and not at a
    // number on the way there.
    scene.Frames(2);
    scene.Click("BattleResultCanvas/Panel/Gains/Hurry");
    scene.Run(0.5f);
    EXPECT_TRUE(IsAllThere());
    const std::string seal = "BattleResultCanvas/Panel/Walk/Seals/Card/Row/Seal";
    EXPECT_TRUE(TestScene::IsShown(seal + "1"));
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Seals/Card/Word"), GetString("GameUI_ResultChestOpens"));
    EXPECT_FALSE(TestScene::IsShown(seal + "2")) << "the chest needed one more";
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Value"), "+1,234");
}

// He looked at an empty page for three seconds, then read "+0 Gold".
TEST(BattleResult, WhoFellReadsAndLeavesAtOnceAndNothingCountsToZero) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    // The walk to the first stage may already have dropped some gold, so what is there is taken
    // off instead of assumed to be none. The float sum is used, as a fraction left over from the
    // rounded one could still count as gold.
    DropManager::instance().AddDropGold(-DropManager::instance().GetStackedFloatDropGold());
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    BattleResultCanvas::instance().RefreshChapterInfo("");
    // Two moments are checked. After 0.3 seconds the words, the advice and the exit are there, so
    // he can leave at once. After 1.5 seconds in all nothing is being counted any more, and gold,
    // seals and tools are missing from the page instead of standing there with a zero.
    scene.Run(0.3f);
    for (const char* part : {"Walk/Lost", "Gains/Advice", "Gains/Exit"})
        EXPECT_TRUE(TestScene::IsShown(std::string("BattleResultCanvas/Panel/") + part)) << part;
    scene.Run(1.2f);
    EXPECT_TRUE(IsAllThere());
    for (const char* part : {"Walk/Gold", "Walk/Seals", "Gains/Tools"})
        EXPECT_FALSE(TestScene::IsShown(std::string("BattleResultCanvas/Panel/") + part)) << part;
    scene.Click("BattleResultCanvas/Panel/Gains/Exit");
    EXPECT_TRUE(scene.RunUntilBuilt());
}

TEST(BattleResult, WhoWinsAnEpicToolTriesItOnAndReadsWhatItDoes) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    BattleResultCanvas::instance().RefreshChapterInfo(
        R"({"ItemGrantResults": [{"ItemId": "Equip0001"}, {"ItemId": "Equip5314"}]})");
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
    const std::string prize = "BattleResultCanvas/Panel/Gains/Tools/Found/Prize";
    EXPECT_EQ(TestScene::TextOf(prize), GetString("EquipName_SparkSabre"));
    EXPECT_EQ(TestScene::TextOf(prize + "/Use"), GetString("JoinsSparks"));
    // Goes beyond the one tool of this test: each row of the table that names a text for joining
    // in must have that text, or the page would have nothing proper to show as its use. Rows
    // without such a name are allowed.
    for (const EquipTableData& row : TableDataManager::instance().equipTable.dataArray)
        EXPECT_TRUE(row.joinsInWith.empty() || UIString::instance().HasString(row.joinsInWith)) << row.joinsInWith;
    SceneObject* stage = TestScene::Find("ResultStage");
    ASSERT_TRUE(stage);
    EXPECT_TRUE(scene.RunUntil([=] { return stage->FindInTree("EquipSabreProud") != nullptr; }, 2))
        << "it has been seen alone";
    EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Gains/New"));
    // Trying on changes only the figure on the stage of the result. His inventory was emptied at
    // the start, so an equipped sword here could only mean that the page had put it on for him.
    EXPECT_FALSE(TimeSpaceData::instance().GetEquippedDataByType(TimeSpaceData::Sword)) << "he still decides";
}

// Of the fourth one a sliver was seen.
TEST(BattleResult, AllToolsBesideAPrizeAreSeenWhole) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    BattleResultCanvas::instance().RefreshChapterInfo(
        R"({"ItemGrantResults": [{"ItemId": "Equip0001"}, {"ItemId": "Equip0001"}, {"ItemId": "Equip0001"}, {"ItemId": "Equip5314"}]})");
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
    scene.Frames(2);
    const Rect& list = TestScene::Find("BattleResultCanvas/Panel/Gains/Tools/Found/List")->Need<Rect>();
    int seen = 0;
    for (const SceneObject* tool :
         TestScene::Find("BattleResultCanvas/Panel/Gains/Tools/Found/List/Content")->children()) {
        const Rect& cell = tool->Need<Rect>();
        // Cell and list each have their own origin, so an x of the cell is carried through world
        // space into the space of the list before the edges are compared. The one unit of slack in
        // the checks below allows for rounding.
        const auto edge = [&](float x) {
            return list.transform().InverseTransformPoint(cell.transform().TransformPoint({x, 0, 0})).x;
        };
        EXPECT_GE(edge(cell.area().min.x), list.area().min.x - 1) << seen;
        EXPECT_LE(edge(cell.area().max.x), list.area().max.x + 1) << seen;
        ++seen;
    }
    // An empty list would pass the loop above without a single check, and a tool that was left out
    // would not be noticed either. Four were granted, so four cells must have been looked at.
    EXPECT_EQ(seen, 4);
}

// It lay among the others as a small tile, and nothing ever spoke of it again.
TEST(BattleResult, AnEpicToolThatIsWeakerThanHisOwnIsSeenAndHasAUse) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    const EquipTableData& carried = *WornTools::FindCarried();
    // Makes the carried tool stronger than the one about to be found, so that the find is weaker
    // beyond doubt. The value is written into the shared data of the equipped tool, which the page
    // reads as well.
    TimeSpaceData::instance().GetEquippedDataByType(carried.equipType)->mainStatusValue = 1e6f;
    // Looks for a row of the same kind as the carried tool that has words for joining in and bears
    // another name. The other name matters: the texts below are compared by name, and with the
    // same one they would not tell which of the two tools is meant.
    const EquipTableData& found =
        *std::ranges::find_if(TableDataManager::instance().equipTable.dataArray, [&](const EquipTableData& row) {
            return row.equipType == carried.equipType && !row.joinsInWith.empty() && row.nameId != carried.nameId;
        });
    BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": ")" + found.equipId +
                                                      R"("}, {"ItemId": "Equip0001"}, {"ItemId": "Equip0001"}]})");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("BattleResultCanvas/Panel/Gains/New"); }, 20));
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/New/Name"), GetString(found.nameId));
    const std::string prize = "BattleResultCanvas/Panel/Gains/Tools/Found/Prize";
    EXPECT_EQ(TestScene::TextOf(prize), GetString(found.nameId));
    const std::string use = TestScene::TextOf(prize + "/Use");
    // Only the beginning and the end of the sentence are compared. What it sharpens and by how
    // much follow from the tables, and a change of balance there should not break this test.
    EXPECT_TRUE(use.starts_with("Sharpens your ") && use.ends_with("%.")) << use;
    EXPECT_TRUE(CutTexts().empty());
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("BattleResultCanvas/Panel/Gains/New"); }, 5));
    scene.Frames(2);
    // His own tool is the stronger one, so the figure must not hold the new one once the view over
    // the stage has closed. The two frames before give the stage time to change, if it were going
    // to.
    EXPECT_FALSE(TestScene::Find("ResultStage")->FindInTree(found.prefabAddress)) << "he keeps what he carries";
}

// "Tools / On the Landing" stood behind "Post Bow / Yours is better".
TEST(BattleResult, AToolWithoutAUseIsNotWrittenOverOtherWords) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    const EquipTableData& carried = *WornTools::FindCarried();
    TimeSpaceData& tools = TimeSpaceData::instance();
    // He will find the same tool that he carries. With a huge value and the highest level in each
    // filled slot, the find is neither better than his own nor of use for sharpening another one,
    // which is what this test needs: a tool for which the page has no use to tell. Empty slots
    // give null and are passed over.
    for (int slot = 0; slot < TimeSpaceData::Amount; ++slot)
        if (const EquipDataPtr own = tools.GetEquippedDataByType(slot))
            own->mainStatusValue = 1e6f, own->enhanceLevel = tools.maxEnhanceLevel();  // no other one sharpens it
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": ")" + carried.equipId +
                                                      R"("}]})");
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
    scene.Frames(2);
    EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Gains/Tools"));
    // Compared with an empty list instead of being asked whether it is empty, so that a failure
    // prints the very words that are covered.
    EXPECT_EQ(CoveredTexts(), std::vector<std::string>());
}

/// What the post has promised is what he then sees, alone and large; a chest waits for him.
TEST(BattleResult, EachRoadEndsWithThePrizeThatWasPromised) {
    // One road and what it has to say. `promise` is a text that takes the prize as its argument.
    // `name` is the text on the card and is read only for chapter 3, where somebody joins; for a
    // tool the card bears the plain name of the tool, so it stays empty. With `isChest` the gold
    // of the chapter's chest is added to what was found.
    struct Case {
        int chapter;
        const char* promise;
        const char* name;
        bool isChest;
    };
    const std::string card = "BattleResultCanvas/Panel/Gains/Prize/Card";
    for (const Case& one : {Case{3, "GameUI_JoinsAtEnd", "GameUI_PrizeJoins", false},
                            Case{4, "GameUI_ToolAtEnd", "", false}, Case{7, "GameUI_ChestAtEnd", "", true}}) {
        SCOPED_TRACE(one.chapter);
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        player.highestPlayChapter = player.selectedChapter = one.chapter;
        // The account of this scene may know her already, and then nobody would join at the end of
        // chapter 3. It is done before ChapterGoal::Of() is asked, because the promise depends on
        // who is still to come.
        std::erase_if(player.listCharacterData,
                      [](const CharacterDataPtr& hero) { return hero->actorId == "Actor0211"; });
        const std::string promise = ChapterGoal::Of(one.chapter);
        SetOutWithNothingLeftAtHome(scene);
        StageManager& stage = StageManager::instance();
        stage.playChapter = one.chapter;
        stage.playStage = stage.GetCurrentMaxStage();
        // Asked only after chapter and stage are set, as it is the prize for this place that is
        // wanted. The same id is then granted to the page and looked up for the promise, so the
        // test compares two texts about one tool and doesn't need to know which it is.
        const std::string tool = DropManager::instance().GetPrizeEquipId();
        const EquipTableData& row = *TableDataManager::instance().FindEquipTableData(tool);
        const std::string toolName = GetString(row.nameId);
        const std::string prize = one.chapter == 3 ? GetString("ActorLowName_0211") : toolName;
        EXPECT_EQ(promise, GetString(one.promise, prize));
        DropManager::instance().AddDropGold(100);
        BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": ")" + tool + R"("}]})");
        ASSERT_TRUE(scene.RunUntil(&IsAllThere, 12));
        if (one.isChest) {
            const int gold = TableDataManager::instance().FindChapterTableData(one.chapter)->chestGold;
            // The gold of the chest is added to that of the walk and shown as one sum, with
            // separators for thousands. With 100 found and a chest of 2,000 it would read +2,100.
            EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Value"),
                      FormatText("+{0:N0}", {FormatValue(100 + gold)}));
        }
        EXPECT_TRUE(TestScene::IsShown(card));
        EXPECT_EQ(TestScene::TextOf(card + "/Name"), one.chapter == 3 ? GetString(one.name, prize) : toolName)
            << "as it was promised";
        if (one.chapter == 3) {
            EXPECT_FALSE(BattleResultCanvas::instance().leadObject->activeSelf()) << "he tries her";
        }
    }
}

/// "Pipe Mallet", and right below "Win the Pipe Mallet at the end."
TEST(BattleResult, WhoHasFoundAToolLikeHisPrizeReadsThatAnotherOneWaits) {
    constexpr int kRoad = 4;
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = kRoad;
    SetOutWithNothingLeftAtHome(scene);
    StageManager::instance().playChapter = kRoad;
    // The tool that the road promises is granted as a find, and he falls before the end. The page
    // then has to tell of the prize without naming it, since the name stands among his finds
    // already.
    const EquipTableData& prize = *DropManager::instance().PromisePrize(kRoad);
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    hero.AddHP(-hero.GetHP());
    BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": ")" + prize.equipId +
                                                      R"("}]})");
    // Read without a frame between: RefreshChapterInfo() has set the words by the time it returns,
    // and only their appearance takes time.
    EXPECT_EQ(BattleResultCanvas::instance().clearRewardText->text, GetString("GameUI_AnotherToolAtEnd"));
}

// The sum of the walk was still running up, and ended over that of both.
TEST(BattleResult, TheGoldOfTheChestIsPartOfTheSum) {
    TestScene scene("loft");
    GoToTheLastLamp(scene);
    const ChapterTableData& road =
        *TableDataManager::instance().FindChapterTableData(StageManager::instance().playChapter);
    ASSERT_GT(road.chestGold, 0);
    PlayerData::instance().originOpenCount = 0;  // no seals come between
    DropManager::instance().AddDropGold(100);
    // Read back instead of taken for 100, because the walk to the first stage may have dropped
    // some as well. If it is 120 and the chest of the road holds 500, the page must end at +620
    // and not at either part alone.
    const int found = DropManager::instance().GetStackedDropGold();
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Value"),
              FormatText("+{0:N0}", {FormatValue(found + road.chestGold)}));
}

// "You have a good Fire Gun already. Take this instead." was read by somebody who had never seen one.
TEST(BattleResult, WhoHasFoundThePromisedToolOnHisWayGetsAnotherThatTellsOfItself) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = 4;
    DropManager& drops = DropManager::instance();
    const EquipTableData& promised = *drops.PromisePrize(4);
    GoToTheLastLamp(scene);
    StageManager::instance().playChapter = 4;
    StageManager::instance().playStage = StageManager::instance().GetCurrentMaxStage();
    // From here on he has the promised tool, if only among the drops of this run.
    // GetPrizeEquipId() has to be asked after this, and must then name a tool with another name
    // than the one that was promised.
    DropManager::instance().AddDropItem(promised.equipId);
    const std::string prize = DropManager::instance().GetPrizeEquipId();
    const EquipTableData& tool = *TableDataManager::instance().FindEquipTableData(prize);
    EXPECT_NE(tool.nameId, promised.nameId);
    BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": ")" + prize + R"("}]})");
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 12));
    // A tool with words of its own for joining in shows those, and any other one shows the general
    // words for a prize. Neither speaks of the promised tool that it replaces.
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Prize/Card/Use"),
              tool.joinsInWith.empty() ? GetString("GameUI_PrizeTool") : GetString(tool.joinsInWith));
}

TEST(BattleResult, APromisedToolStaysPromisedWhateverElseHeBuys) {
    TestScene scene("loft");
    PlayerData::instance().highestPlayChapter = PlayerData::instance().selectedChapter = 4;
    TimeSpaceData& tools = TimeSpaceData::instance();
    const EquipTableData* promised = DropManager::instance().PromisePrize(4);
    ASSERT_TRUE(promised);
    for (const EquipTableData& other : TableDataManager::instance().equipTable.dataArray) {
        // Buys one after the other of the tools that are of another kind than the promised one, of
        // grade 2 at most and dropping from chapter 6 or earlier. Nothing is taken back between,
        // so the promise is checked against a growing inventory. It is compared by its row in the
        // table, so even a tool of the same name from another row would fail.
        if (other.equipType == promised->equipType || other.grade > 2 || other.startingDropChapter > 6) continue;
        const Json found = Json::Object({{"ItemInstanceId", "bought " + other.equipId}, {"ItemId", other.equipId}});
        tools.OnRecvGrantEquip(Json::Object({{"ItemGrantResults", Json::Array({found})}}).Dump());
        EXPECT_EQ(DropManager::instance().PromisePrize(4), promised) << "after buying " << other.equipId;
    }
    tools.grantNewEquip = false;
}

TEST(BattleResult, NotesAboutTheLastStageDoNotStandOverTheHero) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    // The chapter is raised only for the moment in which the note is made, and is put back right
    // after it. The rest of the test, the page above all, works with the chapter that the scene
    // came with.
    const int chapter = std::exchange(PlayerData::instance().highestPlayChapter, 9);  // crowns have a name there
    SceneNews::stageClearedWell(true, true);
    PlayerData::instance().highestPlayChapter = chapter;
    scene.Run(0.5f);
    const SceneObject& note = *TestScene::Find("LobbyCanvas/Notes/NoHit");
    const CanvasGroup& notes = note.parent()->Need<CanvasGroup>();
    EXPECT_TRUE(note.activeInHierarchy() && notes.alpha == 1);
    BattleResultCanvas::instance().RefreshChapterInfo("");
    scene.Run(5);
    // A note is out of sight either when it is switched off or when the group around it has faded
    // to 0, and both will do. It was seen at full strength above, so this cannot pass merely
    // because there never was a note.
    EXPECT_TRUE(!note.activeInHierarchy() || notes.alpha == 0);
}

TEST(BattleResult, AWinnerWithoutToolsHearsWhatMakesHimStronger) {
    TestScene scene("loft");
    GoToTheLastLamp(scene);
    TimeSpaceData::instance().grantNewEquip = false;  // he has seen his tools, and left them there
    // With a higher chapter in the account, the road just walked counts as one that was won
    // before. Other tests below use the same step to get a victory without a first prize and
    // without a newcomer.
    ++PlayerData::instance().highestPlayChapter;      // and had the prize long ago
    ReadToTheEnd(scene);
    EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Clear"));
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Advice/Words"), GetString("GameUI_AdviceTools"));
    EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Gains/Next/Joins")) << "what waited there is his";
}

// "Crammed: title, riddle, lamps, gold, a tool, a choice, a forecast and two buttons."
TEST(BattleResult, AVictoryShowsTheWholeRoadAndCoversNothing) {
    // The first victory shows the most on one page, and a repeated one arranges it differently, so
    // both are played. Each gets gold, which adds one more plate that could cover something.
    for (const bool isFirst : {true, false}) {
        TestScene scene("loft");
        GoToTheLastLamp(scene);
        if (!isFirst) ++PlayerData::instance().highestPlayChapter;
        DropManager::instance().AddDropGold(100);
        ReadToTheEnd(scene);
        EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Road"));
        EXPECT_EQ(CoveredTexts(), std::vector<std::string>());
    }
}

TEST(BattleResult, WhoHasOpenedARoadHearsWhereItLeads) {
    TestScene scene("loft");
    GoToTheLastLamp(scene);
    TimeSpaceData::instance().ClearInventory();
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Next/Joins/Words"), "Next: Bell Shallows.");
}

namespace {

/// Another one than he carries, and stronger than all that he has.
EquipDataPtr WinToolOfAnotherKind() {
    TimeSpaceData& tools = TimeSpaceData::instance();
    // Needs an axe in the inventory, so it cannot follow SetOutWithNothingLeftAtHome(), which
    // clears it. The object is shared with the inventory and changed in place: the tool is his at
    // once, without a grant, and a caller can still set another value through the returned
    // pointer.
    EquipDataPtr won = tools.GetEquipListByType(TimeSpaceData::Axe).at(0);
    // The assignment below resets each field, the id of this one piece included. It is kept here
    // and given back, so that the inventory still knows the piece under the same id.
    const std::string uniqueId = won->uniqueId;
    *won = EquipData();
    won->uniqueId = uniqueId, won->equipId = "Equip0314", won->mainStatusValue = 90000;
    // Both marks are set: one on the tool itself, the other for the inventory as a whole, as after
    // a real find.
    won->newEquip = tools.grantNewEquip = true;
    return won;
}

const std::string kGains = "BattleResultCanvas/Panel/Gains/";

}  // namespace

// He held the new hatchet on the page of the victory, and went on with his old staff. Then it was the new one, and
// nobody had asked him.
TEST(BattleResult, WhoTakesAToolThatFightsOtherwiseHoldsItThereAndOnTheNextRoad) {
    for (const bool isPrize : {false, true}) {
        SCOPED_TRACE(isPrize);
        TestScene scene("loft");
        GoToTheLastLamp(scene);
        PlayerData::instance().originOpenCount = 1;                 // nothing at home has its turn
        if (!isPrize) ++PlayerData::instance().highestPlayChapter;  // and nothing opens
        const EquipDataPtr won = WinToolOfAnotherKind();
        const EquipTableData* row = won->cachedEquipTableData();
        if (isPrize) WornTools::Know(*row);  // also by somebody who has had its like
        BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": "Equip0314"}]})");
        ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        // Two seconds are enough for a change of tools to show on the stage if the page made one
        // by itself. After that only the touch on the won tool may bring its model into his hands,
        // and the exit has to carry the choice into the next scene.
        scene.Run(2);
        EXPECT_FALSE(TestScene::Find("ResultStage")->FindInTree(row->prefabAddress)) << "unasked";
        scene.Click(kGains + "Pair/Won");
        scene.Run(1);
        EXPECT_TRUE(TestScene::Find("ResultStage")->FindInTree(row->prefabAddress));
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil([] { return !BattleResultCanvas::IsShown() && !CurrentScene::IsBuilding(); }, 10));
        EXPECT_EQ(WornTools::FindCarried(), row);
    }
}

// "Attack +33%" said neither where it came from nor what it was compared with, and his staff was gone unasked.
TEST(BattleResult, GrowthNamesItsCauseAndTheNewToolIsOneTouchAway) {
    // Touching nothing, taking the new tool and keeping the old one. The first and the last must
    // end alike, with the tool that he knew; only a touch on the new one changes what he carries.
    for (const char* choice : {"", "Pair/Won", "Pair/Known"}) {
        SCOPED_TRACE(choice);
        TestScene scene("loft");
        PlayerData::instance().originOpenCount = 1;
        GoToTheEndOf(scene, 4);
        const EquipTableData* known = WornTools::FindCarried();
        const EquipDataPtr prize = WinToolOfAnotherKind();
        prize->mainStatusValue = 300;
        // The words about growth stand in the name line of the gold. A run without gold can leave
        // that plate hidden, so a single piece is added to have it there.
        DropManager::instance().AddDropGold(1);
        CurrencyData::instance().gold = 0;  // for levels
        const EquipTableData* won = prize->cachedEquipTableData();
        // Raises the count to 60 through the reference and leaves it alone if it is higher
        // already. It has to happen before the page opens, as the forecast compares the hits that
        // this road took with those it would take with the new tool, and the text looked for below
        // names the 60.
        for (int& hits = HitsHere::instance().Count(); hits < 60;) ++hits;
        RememberVictory();
        BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": "Equip0314"}]})");
        // The page is opened before the account knows of the victory, as in the game. Raised
        // earlier, the chapter would make this a road won before, and the page would treat the
        // first victory as a repeated one.
        ++PlayerData::instance().highestPlayChapter;
        ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
        scene.Run(1.5f);
        EXPECT_EQ(TestScene::TextOf(kGains + "Pair/Won/Name"), GetString("GameUI_TakeTool", GetString(won->nameId)));
        EXPECT_EQ(TestScene::TextOf(kGains + "Pair/Known/Name"),
                  GetString("GameUI_KeepTool", GetString(known->nameId)));
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        for (const std::string card : {"Pair/Won", "Pair/Known"})
            EXPECT_FALSE(TestScene::IsShown(kGains + card + "/Held")) << "he has not chosen";
        if (*choice) {
            scene.Click(kGains + choice);
            scene.Run(0.5f);
            // Compares for equality instead of only looking for the touched card, so it also fails
            // if the other one is marked as held too.
            for (const std::string card : {"Pair/Won", "Pair/Known"})
                EXPECT_EQ(TestScene::IsShown(kGains + card + "/Held"), card == choice);
            EXPECT_EQ(CutTexts(), std::vector<std::string>());
        }
        // The choice is a plain character pointer. Turning one side into a string makes this a
        // comparison of the letters and not of two addresses.
        const bool isTaken = choice == std::string("Pair/Won");
        const std::string growth = TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Name");
        if (isTaken) {
            EXPECT_NE(growth.find(": 60 hits, with "), std::string::npos) << growth;
        }
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil([] { return !BattleResultCanvas::IsShown() && !CurrentScene::IsBuilding(); }, 10));
        EXPECT_EQ(WornTools::FindCarried(), isTaken ? won : known);
    }
}

// "Use new tools" stood on the page, and "New tools: Attack +62%" once more on the Landing.
TEST(BattleResult, WhoGoesHomeAfterAVictoryHasHisBestToolsThere) {
    TestScene scene("loft");
    GoToTheLastLamp(scene);
    ++PlayerData::instance().highestPlayChapter;
    WornTools::Know(*WinToolOfAnotherKind()->cachedEquipTableData());
    // Without a better tool waiting at this point the last check would hold even if the way home
    // changed nothing.
    ASSERT_TRUE(TimeSpaceData::instance().HasBetterEquip());
    ReadToTheEnd(scene);
    scene.Run(1);
    scene.Click(kGains + "Home");
    ASSERT_TRUE(scene.RunUntil([] { return CurrentScene::IsInLobby() && !CurrentScene::IsBuilding(); }, 10));
    EXPECT_FALSE(TimeSpaceData::instance().HasBetterEquip());
}

// It was changed unasked, and a question for a tool lay below the face of who had come.
TEST(BattleResult, WhoMeetsSomebodyNewGoesOnWithTheToolThatHeKnows) {
    TestScene scene("loft");
    GoToTheEndOf(scene, 3);
    const EquipTableData* known = WornTools::FindCarried();
    const EquipDataPtr won = WinToolOfAnotherKind();
    BattleResultCanvas::instance().RefreshChapterInfo(R"({"ItemGrantResults": [{"ItemId": "Equip0314"}]})");
    EventManager::instance().RecallCompany(4);  // at its beginning
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
    scene.Run(1.5f);
    EXPECT_EQ(CutTexts(), std::vector<std::string>());
    EXPECT_EQ(TestScene::TextOf(kGains + "Keep/Label"), GetString("SystemUI_Later"));
    EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Label"), GetString("GameUI_TryHero", GetString("ActorLowName_0211")));
    scene.Click(kGains + "Exit");
    EXPECT_TRUE(scene.RunUntil([] { return !BattleResultCanvas::IsShown(); }, 10)) << "and on to her";
    EXPECT_EQ(WornTools::FindCarried(), known);
    // Being equipped and being carried are two things. The won tool takes the slot of its own kind
    // and helps from there, while the one in his hand stays the one that he knows.
    EXPECT_TRUE(TimeSpaceData::instance().IsEquipped(*won)) << "it helps from its stand";
}

/// "A new hero three times in ten minutes, each with presentation, trial and choice, and I took Pell each time."
TEST(BattleResult, WhoJoinsLateIsTakenAlongByOneTouchOnThePageOfTheVictory) {
    constexpr int kRoad = 12;
    // The touch goes back and forth: none leaves the leader, the first takes the newcomer, the
    // second brings the leader back. So after the exit the newcomer leads only in the run with
    // exactly one touch.
    for (const int touches : {0, 1, 2}) {
        SCOPED_TRACE(touches);
        TestScene scene("loft");
        GoToTheEndOf(scene, kRoad);
        PlayerData& player = PlayerData::instance();
        const std::string leader = player.mainCharacterId,
                          newcomer = TableDataManager::instance().FindActorJoiningAt(kRoad + 1)->actorId;
        scene.backend->ChangeAccount(Json::Object({{"characters", Json::Object({{newcomer, Json::Object()}})}}));
        WinToolOfAnotherKind()->mainStatusValue = 300;  // what it brings stands beside him
        BattleResultCanvas::instance().RefreshChapterInfo("");
        EventManager::instance().RecallCompany(kRoad + 1);
        ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
        scene.Run(1.5f);
        EXPECT_FALSE(TestScene::IsShown(kGains + "Keep")) << "one question is enough";
        for (int i = 0; i < touches; ++i) {
            scene.Click(kGains + "Next/Lead");
            scene.Run(0.5f);
            EXPECT_EQ(player.mainCharacterId, i == 0 ? newcomer : leader);
            EXPECT_EQ(CutTexts(), std::vector<std::string>());
        }
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil([] { return !BattleResultCanvas::IsShown() && !CurrentScene::IsBuilding(); }, 10));
        scene.Run(2);
        EXPECT_FALSE(TestScene::IsShown("RecruitCanvas"));
        EXPECT_EQ(player.mainCharacterId, touches == 1 ? newcomer : leader);
        // Looks for a lamp whose penalty strikes whoever leads now, and leaves it set as the next
        // stage. The loop runs by reference, because the manager keeps the address; that of a copy
        // would be gone after each turn.
        for (const StageTableData& lamp : TableDataManager::instance().stageTable.dataArray) {
            StageDataManager::instance().nextStageTableData = &lamp;
            if (PenaltyAhead(player.mainCharacterId)) break;
        }
        player.chaosMode = false;
        // TellWhomRoadSpares() has nothing to say either where no penalty lies ahead. Only with
        // one in sight does its silence show that his choice is respected.
        ASSERT_TRUE(PenaltyAhead(player.mainCharacterId));
        EXPECT_EQ(GatePillar::TellWhomRoadSpares(), "") << "he has chosen";
    }
}

// "+116%" of the tools stood beside "+114%" of the level, and nobody knew whether they add up. Three tools and a hero
// came one after the other, and the button after eight seconds.
TEST(BattleResult, AllThatAPrizeBringsIsThereAtOnceWithOneSum) {
    for (const int road : {2, 3, 4, 7}) {
        SCOPED_TRACE(road);
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        player.originOpenCount = 1;
        GoToTheEndOf(scene, road);
        const CharacterDataPtr leader = player.GetCharacterData(player.mainCharacterId);
        // Taken before the tool is won and before a level is bought, so that it can be held
        // against the same hero after the exit.
        const HeroScore before = HeroScore::Of(*leader);
        WinToolOfAnotherKind();
        DropManager::instance().AddDropSeal(3);
        DropManager::instance().AddDropGold(1);
        BattleResultCanvas::instance().RefreshChapterInfo(
            R"({"ItemGrantResults": [{"ItemId": "Equip0314"}, {"ItemId": "Equip6101"}, {"ItemId": "Equip4101"}]})");
        // Waits for the exit alone and not for IsAllThere(): the way on has to be there within 1.5
        // seconds, even if something is still being counted then.
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kGains + "Exit"); }, 1.5f));
        scene.Run(1);
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        ExpectInsideThePage(*TestScene::Find(kGains + "Next"));
        // On some of these roads the page asks which tool he wants. It is answered with the new
        // one, so that the forecast and the hero measured later speak of the same tool.
        if (TestScene::IsShown(kGains + "Pair")) scene.Click(kGains + "Pair/Won");
        const std::string sum = TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Name");
        EXPECT_FALSE(TestScene::IsShown("BattleResultCanvas/Panel/Walk/Seals")) << "they wait at the chest";
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil([] { return !BattleResultCanvas::IsShown() && !CurrentScene::IsBuilding(); }, 10));
        // The page gives a forecast, and here the hero is scored again once everything has been
        // put on. Both must come to the same words. Only the end of the line is compared, since
        // the cause of the growth stands before the number.
        const HeroGrowth all{before, HeroScore::Of(*leader)};
        EXPECT_TRUE(all.IsFelt() && sum.ends_with(all.TellAttack())) << sum << ", and it was " << all.TellAttack();
    }
}

TEST(BattleResult, WhoFellHearsHowFarHeCameAndWhatWaits) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    PlayerData::instance().highestClearStage = 3;
    // Falling at stage 5 is further than the 3 that the account remembers, so he reads that he has
    // never come so far. In the next test the account remembers 8, and the same stage 5 brings
    // other words.
    stage.playStage = 5;
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Lost"), GetString("GameUI_ResultFurthest"));
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Next/Joins/Words"),
              GetString("GameUI_ChapterGoalLoft"));
}

// A boss looks unhurt as long as his shield holds.
TEST(BattleResult, OnlyWhoHasFoundSomethingReadsThatHeKeepsIt) {
    for (const int gold : {0, 100}) {
        SCOPED_TRACE(gold);
        TestScene scene("loft");
        RoadPlayer player(scene);
        StageManager& stage = StageManager::instance();
        ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
        PlayerData::instance().highestClearStage = 8;
        stage.playStage = 5;
        // Adds the difference to what the walk has dropped, so that the sum is exactly the wanted
        // one. If 7.5 lie there already and 100 are wanted, 92.5 are added; if none is wanted, the
        // 7.5 are taken off.
        DropManager::instance().AddDropGold(float(gold) - DropManager::instance().GetStackedFloatDropGold());
        BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
        ReadToTheEnd(scene);
        EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Lost"),
                  GetString(gold > 0 ? "GameUI_ResultKept" : "GameUI_ResultFallen"));
    }
}

TEST(BattleResult, WhoFelledSomebodyOnHisWalkIsNoLongerTaughtToStrike) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    stage.playChapter = 1;
    stage.AddExp(1);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    const std::string strike =
        GetString("GameUI_AdviceStrike",
                  CharacterData::GetLowNameByActorId(BattleInstanceManager::instance().playerActor->actorId));
    // The comparison below would also hold for a line that is empty or hidden, so first the advice
    // has to be there at all.
    EXPECT_TRUE(TestScene::IsShown("BattleResultCanvas/Panel/Gains/Advice/Words"));
    EXPECT_NE(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Advice/Words"), strike);
}

TEST(BattleResult, WhoFellToABossHearsItsRuleAgain) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    TimeSpaceData::instance().ClearInventory();
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    MailData::instance().listMyMailData.clear();
    stage.playStage = stage.GetCurrentMaxStage();
    // Writing playStage changes only a number. The row of that stage has to be set along with it,
    // or the advice would still look at the stage where the walk stood and find no boss to name.
    stage.currentStageTableData =
        TableDataManager::instance().FindStageTableData(stage.playChapter, stage.playStage, false);
    EXPECT_EQ(Advice::After(false).words,
              GetString("GameUI_FelledBy", GetString("MonsterName_MotherNet"), GetString("MonsterDesc_MotherNet")));
    // The causes add up from here. With none, the boss is named with the rule of its own; after a
    // blow from the ground it is named with the answer to that; and after the touch of a small one
    // it is not named at all, though the stage is still that of the boss.
    HurtCauses::instance().Add(eHurtBy::Ground, nullptr, "");
    EXPECT_EQ(Advice::After(false).words,
              GetString("GameUI_FelledBy", GetString("MonsterName_MotherNet"), GetString("GameUI_FelledGround")))
        << "her rule helps against another attack";
    HurtCauses::instance().Add(eHurtBy::Touch, nullptr, "Netling");
    EXPECT_EQ(Advice::After(false).words.find("Mother Net"), std::string::npos) << "a small one felled him";
}

// "Hangfrost: Keep walking." stood above "Stop to strike only where the ground is not red."
TEST(BattleResult, WhoFellReadsOneAdviceWithoutNamesHeMayNotKnow) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    HurtCauses& causes = HurtCauses::instance();
    for (const MonsterTableData& monster : TableDataManager::instance().monsterTable.dataArray) {
        if (monster.boss) continue;
        causes.Add(eHurtBy::Ground, nullptr, monster.monsterId, 1, 1000);
        const std::string words = Advice::After(false).words, own = causes.OwnAnswerToWorst();
        EXPECT_EQ(words.find(HurtCauses::KindOf(monster.monsterId)), std::string::npos) << words;
        // For some monsters there is no answer of their own. The words are then compared with
        // themselves, so this check has a say only where such an answer exists, while the one
        // above it, that no name appears, counts in either case.
        EXPECT_EQ(words, own.empty() ? words : own) << "as he has read where he fell";
    }
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::Find("BattleResultCanvas/Panel/Walk/Lost")->children().size(), 0u) << "a second advice";
}

// "Only one lamp was left. The Organist won this time. Stay in one place, and..."
TEST(BattleResult, WhoFellReadsEachLessonWhole) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    std::vector<std::string> ofBosses, ofSmallOnes;
    std::vector<std::string> files, problems;
    for (const ContentEntry* entry : Content::catalog().Find("StringTable"))
        files.push_back(Content::ReadablePathOf(*entry).string());
    // The ids come from the files of the string table, so a lesson that is added later is measured
    // without a change here. GameUI_FelledBy is left out because it is the frame that takes a name
    // and a lesson, and not a lesson itself.
    for (const StringTableData& row : LoadStrings(files, problems).dataArray) {
        const bool isFrame = row.id.starts_with("GameUI_FelledBy");
        if (row.id.starts_with("Blow_") || (row.id.starts_with("GameUI_Felled") && !isFrame))
            ofBosses.push_back(row.id);
        if (row.id.starts_with("MonsterAnswer_")) ofSmallOnes.push_back(row.id);
    }
    // Should a prefix in the table change, one of the lists would be empty and its loop would
    // measure nothing. Both must therefore have something in them.
    ASSERT_FALSE(ofBosses.empty() || ofSmallOnes.empty());
    Text& lost = *BattleResultCanvas::instance().lostText;
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        const auto expectWhole = [&](const std::string& lesson) {
            SetLocalizedText(&lost, GetString("GameUI_ResultFurthest") + " " + lesson);
            EXPECT_FALSE(IsCut(lost)) << lost.text;
        };
        for (const std::string& id : ofSmallOnes) expectWhole(GetString(id));
        for (const MapTableData& arena : TableDataManager::instance().mapTable.dataArray) {
            // Lessons of small monsters stand alone, while those of bosses are put together with
            // the name of each boss, as a long name may push the end of a lesson off the page. A
            // map without a boss has no name to try.
            if (arena.bossName.empty()) continue;
            const std::string name = GetString(arena.nameId);
            if (!arena.descriptionId.empty())
                expectWhole(GetString("GameUI_FelledBy", name, GetString(arena.descriptionId)));
            for (const std::string& id : ofBosses) expectWhole(GetString("GameUI_FelledBy", name, GetString(id)));
        }
    }
}

// A victory paid 16,051 gold and a defeat 12,773: what the last boss had left could not be told from the rest.
TEST(BattleResult, TheTreasureOfTheSeaStandsByItself) {
    TestScene scene("sea");
    SetOutWithNothingLeftAtHome(scene);
    DropManager& drops = DropManager::instance();
    // Brings the sum to exactly 5,000, the treasure of 3,000 included. The page must show the two
    // apart: 3,000 beside the treasure and the remaining 2,000 as the gold of the walk, so that
    // nothing is counted twice.
    drops.AddDropGold(5000 - drops.GetStackedFloatDropGold());
    drops.treasure = {3000, 2};
    StageManager::instance().playStage = OpenWater::LastLamp();
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(1);
    ReadToTheEnd(scene);
    const std::string walk = "BattleResultCanvas/Panel/Walk/";
    EXPECT_EQ(TestScene::TextOf(walk + "Treasure/Value"), "+3,000");
    EXPECT_EQ(TestScene::TextOf(walk + "Gold/Value"), "+2,000");
    EXPECT_FALSE(TestScene::IsShown(walk + "Road")) << "it lies in its place";
    EXPECT_EQ(CoveredTexts(), std::vector<std::string>());
    Text& story = TestScene::Find(walk + "Won/Asks")->Need<Text>();
    Rect& plate = TestScene::Find(walk + "Treasure")->Need<Rect>();
    constexpr float kAir = 4;  // pixels
    // Measures from the lowest edge of the letters, not of their box, to the upper edge of the
    // plate. Both are taken into world space, where y grows upwards, so the text lies above the
    // plate if its value is larger by more than the wanted air.
    EXPECT_GT(story.transform().TransformPoint(Vec3(LettersIn(story).min, 0)).y,
              plate.transform().TransformPoint(Vec3(plate.area().max, 0)).y + kAir)
        << "its lower half was covered";
}

// "Reach lamp 36 with Eira, and the sea get..."
TEST(BattleResult, WhatToWantOnOpenWaterIsReadWhole) {
    TestScene scene("sea");
    SetOutWithNothingLeftAtHome(scene);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    BattleResultCanvas& page = BattleResultCanvas::instance();
    // Shown by hand, whatever the page has decided for this run, so that each wish is laid out and
    // measured in its real place.
    page.clearRewardObject->SetActive(true);
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        // Put together anew for each language, since GetString() answers in the one that was set
        // last. A list made before the loop would be measured twice in the same words.
        std::vector<std::string> wishes = {GetString("GameUI_FlatsToday"), GetString("GameUI_OpenWaterAll"),
                                           GetString("GameUI_LastLamp", OpenWater::LastLamp()),
                                           GetString("GameUI_NextWalkPast", OpenWater::LastLamp()),
                                           OpenWater::TellPrize(OpenWater::LastLamp())};
        for (const ActorTableData& hero : TableDataManager::instance().actorTable.dataArray) {
            const std::string name = GetString(hero.lowNameId);
            wishes.push_back(GetString("GameUI_OpenWaterTurn", OpenWater::LastLamp(), name));
            wishes.push_back(GetString("GameUI_OpenWaterLight", name, 16, 17));
            wishes.push_back(GetString("GameUI_JoinsAtLamp", name, OpenWater::LastLamp()));
        }
        for (const SubQuestTableData& errand : TableDataManager::instance().subQuestTable.dataArray)
            wishes.push_back(GetString("GameUI_ErrandGoal", GetString(errand.descriptionId, "10 / 10"), 1000));
        for (const std::string& wish : wishes) {
            SetLocalizedText(page.clearRewardText, wish);
            scene.Frames(2);
            EXPECT_FALSE(IsCut(*page.clearRewardText)) << wish;
        }
    }
}

/// Behind "Level up" lay his page, a window, the Almanac and the Landing: twelve stops before the next fight.
TEST(BattleResult, WhoFellTakesAlongWhatWouldHaveHelped) {
    for (const bool hasTools : {true, false}) {
        TestScene scene("loft");
        RoadPlayer player(scene);
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
        if (!hasTools) TimeSpaceData::instance().ClearInventory();
        CurrencyData::instance().dia = 0;  // nobody new to be had
        BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
        DropManager::instance().AddDropGold(1);
        ReadToTheEnd(scene);
        // The hero belongs to the player's data and not to the scene, so the reference can still
        // be read after the page has led into the next walk. That is where the last checks see the
        // bought level.
        const CharacterData& hero = *PlayerData::instance().GetCharacterData(PlayerData::instance().mainCharacterId);
        const LevelsInReach levels = LevelsInReach::BeforeWalk(hero);
        // Without a level to pay for, the button would say something else, and the label and price
        // expected below would have no meaning.
        ASSERT_GT(levels.price, 0);
        EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Label"),
                  GetString("GameUI_LevelAndGo", levels.last, CharacterData::GetLowNameByActorId(hero.actorId)));
        EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Plate/Price"), FormatText("{0:N0}", {levels.price}));
        EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Name"),
                  GetString("HeroUI_LevelReady", levels.last))
            << "two levels on one page";
        EXPECT_TRUE(TestScene::IsShown(kGains + "Home")) << "he keeps his gold";
        scene.Click(kGains + "Exit");
        ASSERT_TRUE(scene.RunUntil(
            [] {
                // The old run may still be there, or none at all, while scenes change. So the page
                // must be gone, the lobby must not be the scene, and the manager must exist before
                // it is asked for its stage. Only then does stage 1 mean the new walk.
                return !BattleResultCanvas::IsShown() && !CurrentScene::IsInLobby() && StageManager::Exists() &&
                       StageManager::instance().playStage == 1;
            },
            10));
        EXPECT_EQ(hero.powerLevel, levels.last);
        EXPECT_FALSE(TimeSpaceData::instance().HasBetterEquip());
    }
}

/// The title lies over his first Landing.
TEST(BattleResult, WhoFellOnHisVeryFirstWalkIsLedAsWell) {
    TestScene scene("");
    ASSERT_TRUE(scene.RunUntilBuilt());
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 4; }, 120));
    StageManager::instance().returnScrollUsed = true;  // it has led him back once
    PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
    hero.actorStatus->SetSpRatio(0);
    hero.actorStatus->AddHP(-hero.actorStatus->GetHP());
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 30));
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterInfoCanvas"); }, 5));
}

TEST(BattleResult, WhoIsTooWeakHearsWhatToDoOrWhoIsStronger) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    const std::string& leader = BattleInstanceManager::instance().playerActor->actorId;
    const int winning = TableDataManager::instance().FindChapterTableData(4)->winningPowerLevel;
    CharacterDataPtr other;
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData) {
        // All of them, the leader included, stand one level below the winning one, so nobody else
        // is a better choice and the advice may not name that level either. `other` ends up as the
        // last hero in the list who has not walked.
        hero->powerLevel = winning - 1;
        if (hero->actorId != leader) other = hero;
    }
    StageManager::instance().playChapter = 4;
    const auto nameOf = [](const std::string& id) { return CharacterData::GetLowNameByActorId(id); };
    const std::string words = Advice::After(false).words;
    EXPECT_FALSE(words.empty());
    EXPECT_EQ(words.find(std::to_string(winning)), std::string::npos) << "nobody is sent away for levels";
    other->powerLevel = 9;
    const Advice advice = Advice::After(false);
    EXPECT_EQ(advice.words, GetString("GameUI_AdviceHero", nameOf(other->actorId), 9));
    ASSERT_TRUE(advice.lead);
    // The way that the advice offers is taken from the lobby, so the scene is changed first.
    // `advice` is a copy held by the test and stays usable after the run that it was made from is
    // gone.
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    advice.lead();
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("SwapCanvas/Content/Go"); }, 5));
    scene.Click("SwapCanvas/Content/Go");
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            // Between two scenes there may be no hero yet, so the reference is tested before his
            // id is read.
            const Ref<PlayerActor>& player = BattleInstanceManager::instance().playerActor;
            return player && player->actorId == other->actorId;
        },
        5));
}

/// More levels for somebody whom the place weakens would be gold badly spent.
TEST(BattleResult, WhoFellWhereHeIsWeakHearsWhoIsNot) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    PlayerActor& osk = *BattleInstanceManager::instance().playerActor;
    const std::string marrit = "Actor1002";
    for (const CharacterDataPtr& hero : PlayerData::instance().listCharacterData)
        hero->powerLevel = hero->actorId == marrit ? 5 : hero->actorId == osk.actorId ? 6 : 3;
    const StagePenaltyTableData& dryRot = *TableDataManager::instance().FindStagePenaltyTableData("DryRot");
    const std::string marritIsSpared =
        GetString(dryRot.penaltyMindText, "25%", CharacterData::GetLowNameByActorId(marrit));
    EXPECT_NE(Advice::After(false).words, marritIsSpared);
    osk.RefreshStagePenaltyAffector("DryRot", false);
    EXPECT_EQ(Advice::After(false).words, marritIsSpared);
    PlayerData::instance().GetCharacterData(marrit)->powerLevel = 3;
    EXPECT_NE(Advice::After(false).words, marritIsSpared) << "she is too far behind";
}

TEST(BattleResult, WhoNeverReadHisLettersIsLedToTheGiftsInThem) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    // Done by hand, because SetOutWithNothingLeftAtHome() would clear the letters too, and they
    // are the one thing that has to be left for the advice.
    TimeSpaceData::instance().ClearInventory();
    CurrencyData::instance().gold = CurrencyData::instance().dia = 0;
    ASSERT_GT(MailData::instance().GetReceivableMailPresentCount(), 0);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("MailCanvas"); }, 5));
}

/// The Landing would have only a pale dot for it.
TEST(BattleResult, OneSmallGiftIsNoReasonToGoHome) {
    TestScene scene("loft");
    std::vector<MyMailData>& letters = MailData::instance().listMyMailData;
    // `letters` is the live list and `all` a copy of it. The helper empties the live one along
    // with tools and money, and the copy then brings back the letters alone, so that they are the
    // only help left at home.
    const std::vector<MyMailData> all = letters;
    SetOutWithNothingLeftAtHome(scene);
    letters = all;
    EXPECT_STREQ(Advice::After(false).button, "GameUI_ToLetters");
    std::erase_if(letters, [](const MyMailData& letter) { return letter.id == "ev"; });  // today's
    // Cuts the list down to its first letter. The count checked next makes sure that this one does
    // hold a gift, as otherwise the missing button would only show that there is nothing to fetch.
    letters.resize(1);
    ASSERT_EQ(MailData::instance().GetReceivableMailPresentCount(), 1);
    EXPECT_FALSE(Advice::After(false).button);
}

/// Behind the eighth chapter the fog, which rises with a fall and lifts again at home, has other help than the road.
TEST(BattleResult, WhoFellReadsHowMuchStrongerHisNextWalkBegins) {
    for (const int fallsBefore : {0, 1}) {
        TestScene scene("fog");
        PlayerData& player = PlayerData::instance();
        CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
        player.selectedChapter = player.highestPlayChapter = 9;
        const ChapterTableData& chapter = *TableDataManager::instance().FindChapterTableData(9);
        player.highestClearStage = chapter.maxStage - 1;
        leader.powerLevel = chapter.winningPowerLevel - 1;
        // The earlier falls are noted while he is one level short of the winning one; he gets that
        // level only afterwards and walks with it. The scene is loaded after all this, so that the
        // run is built from the changed account.
        for (int fall = 0; fall < fallsBefore; ++fall) LostTries::Add();
        ++leader.powerLevel;
        player.chaosMode = false;
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        RoadPlayer walker(scene);
        ASSERT_TRUE(walker.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
        BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
        BattleResultCanvas::instance().RefreshChapterInfo("");
        // The page has been opened before the outcome is written into the account, as in the game.
        // Its words are therefore a forecast, made while the fall does not yet count.
        RunOutcome{false, 0, 0, 0}.Apply();
        ClientSaveData::instance().OnEndGame();
        ASSERT_TRUE(scene.RunUntil(&IsAllThere, 20));
        const std::string words = TestScene::TextOf("BattleResultCanvas/Panel/Gains/Advice/Words");
        Scene::Load();
        ASSERT_TRUE(scene.RunUntilBuilt());
        ASSERT_GT(LostTries::Help(), 0);
        // After the outcome is applied and the scene is loaded again, Help() gives what the next
        // walk really gets. The page must have named that very number: a help of 0.1 has to stand
        // there as 10.
        EXPECT_NE(words.find(GetString("GameUI_NextTry", StatusBase::Round(100 * LostTries::Help()))),
                  std::string::npos)
            << words;
    }
}

TEST(BattleResult, WhoHasNothingToDoAtHomeWalksAgainAtOnce) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(scene.RunUntil([] { return StageManager::instance().playStage == 1; }, 5));
}

/// The fog that rises with his fall offers something. It doesn't keep him from trying again at once.
TEST(BattleResult, WhoFellTriesAgainThroughTheFog) {
    TestScene scene("fog");
    PlayerData& player = PlayerData::instance();
    player.chaosMode = false;
    for (const CharacterDataPtr& hero : player.listCharacterData) hero->powerLevel = 1;  // else it would lift by itself
    Scene::Load();
    ASSERT_TRUE(scene.RunUntilBuilt());
    SetOutWithNothingLeftAtHome(scene);
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf(kGains + "Exit/Label"), GetString("SystemUI_TryAgain"));
    // The fog that a fall brings is raised by hand, after the page has settled on its button. The
    // exit must start the road again and also end the fog, which the last check of this test asks
    // for.
    player.chaosMode = true;
    scene.Click(kGains + "Exit");
    ASSERT_TRUE(scene.RunUntilBuilt());
    EXPECT_TRUE(scene.RunUntil([] { return StageManager::instance().playStage == 1; }, 10));
    EXPECT_FALSE(player.chaosMode);
}

TEST(BattleResult, WhoLitTheTenthLampIsNotSentToItAgain) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    PlayerData::instance().highestClearStage = 3;
    // The account still remembers only 3 cleared stages, while this run stands one past
    // TimeSpaceStage. The page has to count the lamps of the run itself, or it would send him to
    // one that he has just lit.
    StageManager::instance().playStage = ContentsManager::TimeSpaceStage + 1;
    BattleInstanceManager::instance().playerActor->actorStatus->SetHpRatio(0);
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Gains/Next/Joins/Words"),
              GetString("GameUI_ChapterGoalLoftGot"));
}

TEST(BattleResult, EachLampOfTheLongestRoadCanBeCounted) {
    TestScene scene("veteran");
    const TableDataManager& tables = TableDataManager::instance();
    const int chapter = tables.GetGlobalConstantInt("ChaosChapterLimit");
    // Counts upwards until a number has no row, so the stages have to begin at 1 and follow each
    // other without a gap. With rows 1 to 50 the search for 51 fails and the count stays at 50.
    int count = 0;
    while (tables.FindStageTableData(chapter, count + 1, true)) ++count;
    StageRoad& road = *BattleResultCanvas::instance().stageRoad;
    road.Initialize(chapter, count, true);
    ASSERT_EQ(int(road.lampRoot->children().size()), count);
    // Starts below any position, so the first lamp passes whatever its place. Each later one must
    // begin where the one before ended, with 0.1 allowed for rounding. This takes the children to
    // be ordered from left to right.
    float end = -std::numeric_limits<float>::infinity();
    for (const SceneObject* lamp : road.lampRoot->children()) {
        const Rect& rect = lamp->Need<Rect>();
        const float middle = lamp->transform.localPosition().x, half = rect.width() / 2;
        EXPECT_GT(middle - half, end - 0.1f) << "it lies under the one before";
        end = middle + half;
    }
}

TEST(BattleResult, WhoHasCrossedOpenWaterHasNeverComeFurther) {
    TestScene scene("veteran");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    PlayerData& account = PlayerData::instance();
    stage.playChapter = account.selectedChapter = account.highestPlayChapter =
        TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    account.chaosMode = true;
    // Everybody who still waits on this chapter is added to the account, as a newcomer would take
    // the place of the words about open water. The id is set in the same statement, so the next
    // search passes over that hero and the loop comes to its end.
    while (const ActorTableData* waits = account.FindWhoWaits(stage.playChapter))
        account.listCharacterData.emplace_back(std::make_shared<CharacterData>())->actorId = waits->actorId;
    const int lamps = stage.GetCurrentMaxStage();
    PlayerActor& walker = *BattleInstanceManager::instance().playerActor;
    walker.actorStatus->SetHpRatio(0);
    // Puts the id of the hero whose turn it is on the one who walks, so that his lamp counts as
    // reached for the first time: 1 out of all whom the account has. The real id is kept and given
    // back before the sea is won.
    const std::string first = std::exchange(walker.actorId, OpenWater::WhoseTurn()->actorId);
    stage.playStage = OpenWater::LampOfLights() + 1;
    BattleResultCanvas::instance().RefreshChapterInfo("");
    EXPECT_EQ(BattleResultCanvas::instance().clearRewardText->text,
              GetString("GameUI_OpenWaterLight", CharacterData::GetLowNameByActorId(walker.actorId), 1,
                        int(account.listCharacterData.size())));
    walker.actorId = first;
    walker.actorStatus->SetHpRatio(1);
    stage.playStage = lamps;
    BattleResultCanvas::instance().RefreshChapterInfo("");
    EXPECT_EQ(BattleResultCanvas::instance().storyText->text, GetString("GameUI_OpenWaterSleeps"));
    EXPECT_TRUE(EventManager::instance().IsStandbyClientEvent(EventManager::SeaLit));
    // A defeat after the victory, three lamps before the end. The best stays at the last lamp and
    // the wins stay at one, so a later and shorter walk takes nothing away and is not counted as
    // another win.
    walker.actorStatus->SetHpRatio(0);
    stage.playStage = lamps - 3;
    ReadToTheEnd(scene);
    EXPECT_EQ(TestScene::TextOf("BattleResultCanvas/Panel/Walk/Lost"), GetString("GameUI_ResultBest", lamps));
    EXPECT_EQ(OpenWater::Furthest(), lamps);
    EXPECT_EQ(OpenWater::Wins(), 1);
    // His HP is still at 0 from before, so this is a fall at the last lamp and not a second
    // victory. Only when it is filled again below does the same stage count as won once more.
    stage.playStage = lamps;
    BattleResultCanvas::instance().RefreshChapterInfo("");
    EXPECT_EQ(BattleResultCanvas::instance().clearRewardText->text,
              GetString("GameUI_NextWalkPast", OpenWater::LampsInPassing()))
        << "he has fallen at the last one";
    walker.actorStatus->SetHpRatio(1);
    BattleResultCanvas::instance().RefreshChapterInfo("");
    EXPECT_EQ(BattleResultCanvas::instance().storyText->text, GetString("GameUI_OpenWaterTurns"))
        << "the story ends once, and the same sea seems to lie ahead";
    EXPECT_EQ(BattleResultCanvas::instance().clearRewardText->text, SeaWish::Tell());
}

TEST(BattleResult, EverybodyWhoseLampOnOpenWaterHeHasLitIsNamedAndWelcomed) {
    TestScene scene("sea");
    RoadPlayer player(scene);
    StageManager& stage = StageManager::instance();
    ASSERT_TRUE(player.PlayUntil([&] { return stage.playStage == 1; }, 60));
    std::vector<std::string> names;
    for (const char* id : {"Actor0114", "Actor1141", "Actor0221"})
        names.push_back(CharacterData::GetLowNameByActorId(id));
    // All three lamps are passed in one walk. The reward must then name all of them in the order
    // of the list above, joined by commas, and this longest form still has to fit in the row.
    stage.playStage = 25;  // behind the lamps of all three
    ActorStatus& hero = *BattleInstanceManager::instance().playerActor->actorStatus;
    hero.AddHP(-hero.GetHP());
    ASSERT_TRUE(scene.RunUntil(&IsAllThere, 30));
    EXPECT_EQ(BattleResultCanvas::instance().clearRewardText->text,
              GetString("GameUI_PrizeJoinAll", fmt::format("{}", fmt::join(names, ", "))));
    scene.Frames(2);
    ExpectInsideThePage(*TestScene::Find("BattleResultCanvas/Panel/Gains/Next"));
    for (const std::string& name : names) {
        const auto isWelcomed = [&] {
            return TestScene::IsShown("RecruitCanvas/Panel/Choice/Stay") &&
                   TestScene::TextOf("RecruitCanvas/Panel/Ribbon/Title").find(name) != std::string::npos;
        };
        // The player goes on by himself, leaves the page and passes each welcome. They are waited
        // for one after the other, so they have to come in the same order as the names; one that
        // came too early would be missed.
        EXPECT_TRUE(player.PlayUntil(isWelcomed, 30)) << name;
    }
}

// Whoever has just joined walks next, but nobody knows him yet.
TEST(BattleResult, GoldIsCountedForWhoeverHasWalked) {
    TestScene scene("loft");
    RoadPlayer player(scene);
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    const std::string walker = BattleInstanceManager::instance().playerActor->actorId;
    // Changed during the walk, so that the account's leader and the hero on the road are two
    // different ones. The next check makes sure that their levels differ in price, or the text
    // could not tell whose was used.
    PlayerData::instance().mainCharacterId = "Actor0104";
    ASSERT_NE(PowerLevelCost::Of(walker).price, PowerLevelCost::Of("Actor0104").price);
    DropManager::instance().AddDropGold(1);
    CurrencyData::instance().gold = 1;
    ReadToTheEnd(scene);
    EXPECT_EQ(
        TestScene::TextOf("BattleResultCanvas/Panel/Walk/Gold/Name"),
        GetString("HeroUI_GoldTo", PowerLevelCost::Of(walker).price - 1,
                  GetString("HeroUI_GoalLevel", PlayerData::instance().GetCharacterData(walker)->powerLevel + 1)));
}

TEST(BattleResult, WhatTheNextLevelNeedsFitsBesideTheGold) {
    TestScene scene("loft");
    SetOutWithNothingLeftAtHome(scene);
    // One piece of gold brings up the plate whose name line is measured here. It then gets one
    // kind of goal after the other, some with large numbers, in both languages.
    DropManager::instance().AddDropGold(1);
    ReadToTheEnd(scene);
    Text& words = *TestScene::Find("BattleResultCanvas/Panel/Walk/Gold/Name")->Get<Text>();
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const std::string& goal :
             {GetString("HeroUI_PracticeNext"), GetString("HeroUI_LevelReady", 48),
              GetString("HeroUI_GoldTo", 158040, GetString("HeroUI_GoalLevel", 48)), GetString("HeroUI_LimitBreak"),
              GetString("HeroUI_GoldTo", 158040, GetString("HeroUI_TabMastery")), GetString("ShopUI_TranscendReward"),
              GetString("HeroUI_PearlsShort", 300), GetString("HeroUI_MasteryGoal", 2, 3),
              GetString("GameUI_CreateWings"), GetString("HeroUI_OtherGoal", "Marrit", 48)}) {
            SetLocalizedText(&words, goal);
            EXPECT_FALSE(IsCut(words)) << words.text;
        }
    }
}

TEST(BattleResult, WhoFellToABossOfOpenWaterReadsHowMuchWasMissing) {
    constexpr int kLeft = 40;
    constexpr int kLamp = 18;
    TestScene scene("sea");
    // Lets the account remember the lamp just before this one, so that the boss stands at the edge
    // of what he has reached.
    OpenWater::Remember(kLamp - 1, "");
    EnterRun(scene);
    VisitStage(scene, kLamp);
    scene.Run(1);
    const BattleInstanceManager& battle = BattleInstanceManager::instance();
    // He must not strike any more, or the boss would lose further HP between here and the end, and
    // the page would name less than the 40 that is expected.
    battle.playerActor->EnableAI(false);
    // Divided as a float: 40 / 100 in whole numbers would be 0, and the bosses would fall instead
    // of keeping 40 percent.
    for (const Ref<MonsterActor>& boss : battle.GetLiveMonsterList()) boss->actorStatus->SetHpRatio(kLeft / 100.f);
    StageManager::instance().returnScrollUsed = true;
    // Far more than any hero has, so he falls at once. With the return scroll marked as used,
    // nothing leads him back, and the page opens by itself from the fight.
    battle.playerActor->actorStatus->AddHP(-1e9f);
    ASSERT_TRUE(scene.RunUntil(&BattleResultCanvas::IsShown, 60));
    EXPECT_EQ(BattleResultCanvas::instance().lostText->text, GetString("GameUI_BossHadLeft", kLeft));
}
