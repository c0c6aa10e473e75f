/*
 * Plays the hero pages as a player would: it clicks on paths in the scene, lets frames pass, and
 * compares what the pages say with the account's data. The HeroScreens fixture brings up the hero
 * list before each of its tests, and Open goes on from there to one hero's page; the last test
 * builds a scene of its own and is led to the leader. Tests write straight into the singletons to
 * set purse, levels or points. Where a page promises a gain, its words are read before paying and
 * compared with the growth between two HeroScores, one taken before and one after.
 */
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/text.h"
#include "game/account/currency_data.h"
#include "game/account/hero_levels.h"
#include "game/account/player_data.h"
#include "game/basics/dialogs/yes_no_canvas.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/custom_follow_camera.h"
#include "game/battle/honour.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/hero/character_info_canvas.h"
#include "game/hero/character_info_growth_canvas.h"
#include "game/hero/character_list_canvas.h"
#include "game/hero/experience_canvas.h"
#include "game/hero/power_level_cost.h"
#include "game/shop/daily_shop/daily_shop_data.h"
#include "game/showcase/strength_testing.h"
#include "game/test_scene_testing.h"

namespace {

/// The pages about heroes, opened from the lobby.
class HeroScreens : public testing::Test {
protected:
    // The scene is a member and so is built before this body runs. The frames give the list time
    // to come up, for Open calls its instance at once.
    HeroScreens() {
        UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas");
        scene.Frames(3);
    }

    // Needs the list on screen, since the hero is picked there and Show then opens his page. If
    // the page does not come, the EXPECT marks the test as failed but lets it run on.
    void Open(const std::string& actorId) {
        CharacterListCanvas::instance().OnClickListItem(actorId);
        scene.Click("CharacterListCanvas/Panel/Show");
        EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 5));
        scene.Frames(2);
    }
    /// All that gold and practice pay for, with one tap.
    void GrowSeveralLevels(const std::string& actorId, const std::string& button) {
        // Takes the last part of the button's path, such as "Other". It returns while the result
        // is still on screen: Exit is the sign that the show is over, and levels and gold can be
        // compared from then on.
        Open(actorId);
        scene.Click("CharacterInfoGrowthCanvas/Sheet/Grow");
        scene.Frames(3);
        scene.Click("CharacterPowerLevelUpCanvas/Panel/" + button);
        EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Exit"); }, 10));
    }
    // A reference, so that a test can write to the record as well as read it, and sees later
    // changes without asking again. The hero must be one the player has, for the pointer is
    // followed without a check.
    static CharacterData& Character(const std::string& actorId) {
        return *PlayerData::instance().GetCharacterData(actorId);
    }
    /// The last number of a text: 33 in "2,152 +33" as well as in "Attack about +33".
    static int Number(const std::string& path) {
        constexpr const char* kDigits = "0123456789";
        std::string text = TestScene::TextOf(path);
        std::erase(text, ',');
        // Commas go first, or "2,152" would give 152. From the last digit it steps back to the
        // nearest character that is no digit and reads from the one after it: in "2152 +33" the
        // last digit is at 7, the plus at 5, so reading starts at 6 and gives 33. A text that is
        // all digits is read from its start, because npos + 1 is 0; one without digits gives 0. A
        // minus sign is lost.
        return std::atoi(text.c_str() + text.find_last_not_of(kDigits, text.find_last_of(kDigits)) + 1);
    }
    static double AttackOnPage() { return NumberOf(CharacterInfoGrowthCanvas::instance().atkText->text); }

    TestScene scene;
};

}  // namespace

TEST_F(HeroScreens, TheStageGivesCameraAndCharacterBack) {
    // The fixture has already opened the list, so it is closed first. Camera and player are then
    // measured in the lobby, and these are the places they must come back to at the end.
    scene.Click("CharacterListCanvas/Panel/Back");
    const Ref<PlayerActor> player = BattleInstanceManager::instance().playerActor;
    const Vec3 camera = CustomFollowCamera::instance().transform().position();
    const Vec3 place = player->transform().position();
    UIInstanceManager::instance().ShowCanvasAsync("CharacterListCanvas");
    scene.Frames(2);
    // The list puts the lobby's own player on the stage, at 75 along z. On the page of a single
    // hero he is switched off, so the way home has both to move him and to switch him on again.
    EXPECT_NEAR(player->transform().position().z, 75, 0.01f);
    Open("Actor0201");
    EXPECT_FALSE(player->object().activeSelf()) << "the stage is for one";
    scene.Click("CharacterInfoCanvas/Panel/Home");
    scene.Frames(3);
    EXPECT_FALSE(StackCanvas::IsStacked() && CharacterListCanvas::IsShown());
    EXPECT_TRUE(player->object().activeSelf());
    EXPECT_LT(Length(player->transform().position() - place), 0.1f);
    EXPECT_LT(Length(CustomFollowCamera::instance().transform().position() - camera), 0.5f);
}

TEST_F(HeroScreens, TheListTakesWhatATallScreenHasBelowTheStage) {
    const Rect& panel = *CharacterListCanvas::instance().panel;
    // The area is copied before the screen changes, while panel refers to the live rectangle and
    // gives the new height afterwards.
    const Area before = panel.area();
    Screen::SetSizeWithoutWindow({720, 1600});
    scene.Run(0.5f);
    EXPECT_FLOAT_EQ(panel.area().size().y, before.size().y + 160);
}

TEST_F(HeroScreens, WhoIsToLeadWalksInTheLobby) {
    // Kept because the manager's playerActor is another one after the change. Without this
    // reference the test could not see that the old leader has been switched off, and two might
    // stand in the lobby.
    const Ref<PlayerActor> before = BattleInstanceManager::instance().playerActor;
    Open("Actor0201");
    scene.Click("CharacterInfoGrowthCanvas/Top/Lead");
    scene.Frames(3);
    scene.Click("CharacterInfoCanvas/Panel/Home");
    scene.Frames(3);
    const Ref<PlayerActor> leader = BattleInstanceManager::instance().playerActor;
    EXPECT_EQ(leader->actorId, "Actor0201");
    EXPECT_TRUE(leader->object().activeSelf());
    EXPECT_FALSE(before->object().activeSelf());
    EXPECT_LT(std::fabs(leader->transform().position().z), 30) << "back from the stage";
    EXPECT_TRUE(CustomFollowCamera::instance().targetTransform == &leader->object());
}

TEST_F(HeroScreens, ALevelIsBoughtAndSeen) {
    Open("Actor1002");
    const int level = Character("Actor1002").powerLevel, gold = CurrencyData::instance().gold;
    // The purse holds the price of one level and no more. So the sign on the Grow button has to be
    // lit now and gone after the purchase.
    CurrencyData::instance().gold = PowerLevelCost::Of("Actor1002").price;
    const HeroScore before = HeroScore::Of(Character("Actor1002"));
    const std::string strength = "CharacterInfoGrowthCanvas/Sheet/Ratings/Attack/";
    // The page's promise is read here and the sheet's gains just before paying. At the end all of
    // them are compared with the growth worked out from the real scores, so neither page may count
    // in a way of its own.
    const std::string promise = TestScene::TextOf(strength + "Promise");
    const std::string sign = "CharacterInfoGrowthCanvas/Sheet/Grow/Alarm/AlarmObject";
    EXPECT_TRUE(TestScene::IsShown(sign));
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    scene.Frames(3);
    const std::string result = "CharacterPowerLevelUpCanvas/Result/";
    const std::string harder = TestScene::TextOf(result + "Attack/Gain");
    const std::string moreHp = TestScene::TextOf(result + "Health/Gain");
    scene.Click("CharacterPowerLevelUpCanvas/Panel/Pay");
    // True if the next level's number has faded out while the other still shows the old level, as
    // if nothing had been bought. The wait below checks this at each look, so it also catches a
    // state that lasts for a moment between start and end.
    const auto isOldLevelAlone = [&] {
        return TestScene::Find(result + "Level/Next")->Need<CanvasGroup>().alpha == 0 &&
               Number(result + "Level/Now") == level;
    };
    EXPECT_TRUE(scene.RunUntil(
        [&] {
            EXPECT_FALSE(isOldLevelAlone());
            return Number(result + "Level/Now") == level + 1;
        },
        10));
    EXPECT_EQ(Character("Actor1002").powerLevel, level + 1);
    EXPECT_LT(CurrencyData::instance().gold, gold);
    EXPECT_TRUE(scene.RunUntil([] { return !TestScene::IsShown("CharacterPowerLevelUpCanvas"); }, 3))
        << "without another touch";
    EXPECT_TRUE(CharacterInfoCanvas::IsShown());
    scene.Frames(2);
    // Another question may come up once the level is bought. It is declined if it is there, so
    // that the growth page is read and not what covers it.
    if (YesNoCanvas::IsShown()) YesNoCanvas::instance().OnClickNoButton();
    EXPECT_EQ(TestScene::TextOf("CharacterInfoGrowthCanvas/Sheet/Power/Step/Now"), std::to_string(level + 1));
    const HeroGrowth growth{before, HeroScore::Of(Character("Actor1002"))};
    EXPECT_GT(growth.HitsHarder(), 0);
    EXPECT_EQ(harder, growth.TellAttack());
    EXPECT_EQ(harder, promise);
    EXPECT_EQ(moreHp, growth.TellHpOfLevel());
    EXPECT_FALSE(TestScene::IsShown(sign)) << "the gold is spent";
}

TEST_F(HeroScreens, OnlyANewLookIsWorthAShowAndOtherLevelsFollowEachOtherAtOnce) {
    const CharacterData& hero = Character("Actor0030");
    // The test needs a hero whose very next level brings a new look. If he stands at 9, FindLook
    // from 9 to 11 must give 10; with other tables the test stops here instead of failing later
    // for no clear reason.
    ASSERT_EQ(Honour::FindLook(hero.powerLevel, hero.powerLevel + 2), hero.powerLevel + 1);
    Open(hero.actorId);
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    scene.Frames(3);
    const char* const pay = "CharacterPowerLevelUpCanvas/Panel/Pay";
    scene.Click(pay);
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Banner"); }, 3));
    EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 5));
    scene.Run(1);
    if (YesNoCanvas::IsShown()) YesNoCanvas::instance().OnClickNoButton();

    scene.Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    scene.Frames(3);
    // Copied only now, after the level with the new look, for hero refers to the live record and
    // moves on. The next two levels are counted from here. Grow is clicked once for both, so the
    // sheet has to stay open for the second Pay.
    const int level = hero.powerLevel;
    scene.Click(pay);
    scene.Run(1);
    EXPECT_EQ(hero.powerLevel, level + 1);
    EXPECT_TRUE(CharacterInfoCanvas::IsShown());
    scene.Click(pay);
    EXPECT_TRUE(scene.RunUntil([&] { return hero.powerLevel == level + 2; }, 1)) << "at once";
}

TEST_F(HeroScreens, WhoeverIsBehindCatchesUpAtOnce) {
    CharacterData& hero = Character("Actor0104");
    // The reach is asked for while the purse is still as it was, and the purse is then set to that
    // price and 10 more. After the purchase exactly these 10 must be left.
    const auto [last, price] = LevelsInReach::AtOnce(hero);
    const int gold = CurrencyData::instance().gold = price + 10;  // not enough for another level
    // More than three levels ahead, so that a button that buys a single level could not pass.
    ASSERT_GT(last, hero.powerLevel + 3);
    GrowSeveralLevels("Actor0104", "Other");
    EXPECT_EQ(hero.powerLevel, last);
    EXPECT_EQ(CurrencyData::instance().gold, gold - price);
}

TEST_F(HeroScreens, WhoeverWalksGainsAllThatHeCanPayWithOneTap) {
    CharacterData& hero = Character("Actor0104");
    PlayerData::instance().mainCharacterId = hero.actorId;
    for (const CharacterDataPtr& other : PlayerData::instance().listCharacterData)
        if (other->actorId != hero.actorId) other->powerLevel = 1;  // he need not be behind anybody
    // Asked only after the leader is named and the others are set back, so that it answers for the
    // same account that the sheet will see.
    const int last = LevelsInReach::AtOnce(hero).last;
    ASSERT_GT(last, hero.powerLevel + 1);
    GrowSeveralLevels("Actor0104", "Other");
    EXPECT_EQ(hero.powerLevel, last);
}

TEST_F(HeroScreens, TheLastLimitBreakPromisesNoLevelBeyondTheLast) {
    CharacterData& hero = Character("Actor1002");
    const TableDataManager& tables = TableDataManager::instance();
    const int last = tables.GetGlobalConstantInt("MaxPowerLevel");
    // He stands one level before the last and one limit break short of what the last asks for, so
    // the break is all that lies between. If the last were 100, he is at 99 and the text has to
    // name 100. Both values are set before the page opens and reads them.
    hero.powerLevel = last - 1;
    hero.limitBreakLevel = tables.FindPowerLevelTableData(last)->requiredLimitBreak - 1;
    Open("Actor1002");
    EXPECT_EQ(TestScene::TextOf("CharacterInfoGrowthCanvas/Sheet/Power/Step/LimitBreak"),
              GetString("HeroUI_LevelsAfterBreak", last));
}

TEST_F(HeroScreens, ATapHurriesALevelAndTheNextOneNeedsNone) {
    CharacterData& hero = Character("Actor1108");
    const int level = hero.powerLevel;
    ASSERT_GT(Honour::FindLook(level, level + 1), 0) << "there is something to be shown";
    Open(hero.actorId);
    // Buys the same level each time, as the record is set back first, and returns how many frames
    // pass until Exit shows. A tap falls in the turn where frames is 10, early in the show. The
    // count ends at 600, so a show without an end cannot hang the test. Before returning it waits
    // for the hero's page, where the next call has to begin.
    const auto framesOfALevel = [&](bool isTapped) {
        hero.powerLevel = level;
        CharacterInfoCanvas::instance().OfferLevel();
        scene.Frames(3);
        scene.Click("CharacterPowerLevelUpCanvas/Panel/Pay");
        int frames = 0;
        for (; frames < 600 && !TestScene::IsShown("CharacterPowerLevelUpCanvas/Exit"); ++frames) {
            scene.Frames(1);
            if (isTapped && frames == 10) scene.Click("CharacterPowerLevelUpCanvas/Lock");
        }
        EXPECT_EQ(Time::scale(), 1) << "only for the show";
        EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 3));
        if (YesNoCanvas::IsShown()) YesNoCanvas::instance().OnClickNoButton();
        return frames;
    };
    // Four shows are compared with the first. If that took 300 frames, the second, right behind
    // it, must stay under 150; the third, after a pause, must be above 295 again; the fourth is
    // tapped and must stay under 150.
    const int first = framesOfALevel(false);
    EXPECT_LT(framesOfALevel(false), first / 2) << "in a row";
    scene.Run(30);
    EXPECT_GT(framesOfALevel(false), first - 5);
    // Without this pause the last show would be short for following another, and the tap would
    // prove nothing.
    scene.Run(30);
    EXPECT_LT(framesOfALevel(true), first / 2);
}

TEST_F(HeroScreens, ABoxForPracticeIsOpenedWhereItIsSeen) {
    const std::string& leader = PlayerData::instance().mainCharacterId;
    DailyShopData::instance().OnRecvShopData(Json());  // no shelf has any for him
    PlayerData::instance().balancePp = 0;              // nor have the Scales
    Open(leader);
    // With the shop's shelves and the Scales both empty, practice has to come from a box, so the
    // same button leads to the box's question and not to the level sheet.
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Grow");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("CharacterBoxConfirmCanvas"); }, 5));
    scene.Frames(5);
    scene.Click("CharacterBoxConfirmCanvas/Panel/Pay");
    ASSERT_TRUE(scene.RunUntil([&] { return scene.IsShown("RandomBoxScreenCanvas"); }, 5));
    scene.Run(0.5f);
    EXPECT_LT(CustomFollowCamera::instance().transform().position().z, 20) << "still before the heroes' stage";
}

TEST_F(HeroScreens, WhoeverIsChosenInTheListComesToTheStage) {
    // The first hero comes a second time after another has taken his place, so a return to
    // somebody who has already stood on the stage is tried as well as a first visit.
    for (const char* actorId : {"Actor0201", "Actor2103", "Actor0201"}) {
        CharacterListCanvas::instance().OnClickListItem(actorId);
        EXPECT_TRUE(scene.RunUntil(
            [&] { return CharacterListCanvas::instance().selectedPlayerActor()->actorId == actorId; }, 2));
    }
    // To pick somebody in the list opens no page; that takes the Show button, which Open clicks
    // and this test does not.
    EXPECT_FALSE(CharacterInfoCanvas::IsShown());
}

TEST_F(HeroScreens, TheSheetComesUpAgainAfterALookFromCloseBy) {
    Open("Actor1002");
    // Measured anew at each call, because the sheet is moving. On the return from the close look
    // it must first be more than 100 below its place, and half a second later exactly there; a
    // sheet that simply stood there again would fail the first check.
    const auto height = [] {
        return TestScene::Find("CharacterInfoGrowthCanvas/Sheet")->Need<Rect>().anchoredPosition().y;
    };
    const float place = height();
    scene.Click("CharacterInfoCanvas/Top/Closer");
    scene.Run(1);
    scene.Press(eKey::Escape);
    ASSERT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 2));
    EXPECT_LT(height(), place - 100);
    scene.Run(0.5f);
    EXPECT_FLOAT_EQ(height(), place);
}

TEST_F(HeroScreens, MasteryLeadsToItsPointsWhichMakeHimAsStrongAsItsButtonSaid) {
    // The points he has placed are all in the first stat, Strength, which is why the page is
    // expected to suggest Strength for the new ones further down.
    Character("Actor2103").listStatPoint = {5, 0, 0, 0};
    Character("Actor2103").transcendPoint = CharacterData::GetTranscendPoint(2) + 1;
    Open("Actor2103");
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Mastery");
    EXPECT_TRUE(TestScene::IsShown("CharacterInfoCanvas/Panel/Tabs/Wings")) << "somebody else has got that far";
    EXPECT_EQ(TestScene::TextOf("CharacterInfoTranscendCanvas/Sheet/Content/Again/Count"), "2 / 2")
        << "one more counts for the next";
    // These words are followed through the whole test. The Apply button of the points page has to
    // repeat them after the mastery is paid and again after a look at another page, must differ
    // while a point is moved elsewhere, and in the end the real growth has to say the same.
    const std::string promised = TestScene::TextOf("CharacterInfoTranscendCanvas/Sheet/Content/Pay/Gain");
    // Taken before the mastery is paid and not before the points are applied, so that the growth
    // at the end covers both, as the promise did.
    const HeroScore before = HeroScore::Of(Character("Actor2103"));
    scene.Click("CharacterInfoTranscendCanvas/Sheet/Content/Pay");
    scene.Run(1);
    EXPECT_FALSE(TestScene::IsShown("FadeCanvas")) << "the stars fall before the light covers everything";
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterTranscendResultCanvas/Exit"); }, 12));
    EXPECT_EQ(Character("Actor2103").transcendLevel, 2);
    scene.Press(eKey::Escape);
    EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 2));
    EXPECT_TRUE(TestScene::IsShown("CharacterInfoCanvas/Panel/Tabs/Training")) << "what it has opened";
    const std::string points = "CharacterInfoStatsCanvas/Sheet/Content/";
    ASSERT_TRUE(TestScene::IsShown(points + "Apply")) << "they are placed already";
    EXPECT_EQ(TestScene::TextOf(points + "Left/Name"), GetString("HeroUI_WeSuggest", GetString("HeroUI_Strength")));
    EXPECT_EQ(TestScene::TextOf(points + "Apply/Gain"), promised);
    scene.Run(0.5f);  // the sheet comes up
    scene.Click("CharacterInfoCanvas/Panel/Tabs/Level");
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Points");
    EXPECT_EQ(TestScene::TextOf(points + "Apply/Gain"), promised) << "a look at another page takes nothing back";
    scene.Run(0.5f);
    // Minus goes first, to free the point that Plus then places; the way back below keeps the same
    // order. One point leaves Strength for Health and returns, so the promise holds again before
    // Apply.
    scene.Click(points + "Strength/Minus");
    scene.Click(points + "Health/Plus");
    EXPECT_EQ(TestScene::TextOf(points + "Left/Name"), GetString("HeroUI_PointsLeft")) << "that is his own choice";
    EXPECT_NE(TestScene::TextOf(points + "Apply/Gain"), promised) << "whoever wants it otherwise moves them";
    scene.Click(points + "Health/Minus");
    scene.Click(points + "Strength/Plus");
    scene.Click(points + "Apply");
    scene.Frames(3);
    EXPECT_EQ((HeroGrowth{before, HeroScore::Of(Character("Actor2103"))}).TellMost(), promised);
}

TEST_F(HeroScreens, PointsAreSettledAndTakenBack) {
    Open("Actor0201");
    const double attack = AttackOnPage();
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Points");
    // The first entry is Strength: a Plus on that line leaves it as it is, and Apply raises it by
    // one. A Plus therefore lives on the page alone until it is applied.
    const int before = Character("Actor0201").listStatPoint[0];
    const HeroScore score = HeroScore::Of(Character("Actor0201"));
    scene.Click("CharacterInfoStatsCanvas/Sheet/Content/Strength/Plus");
    const std::string promised = TestScene::TextOf("CharacterInfoStatsCanvas/Sheet/Content/Apply/Gain");
    EXPECT_EQ(Character("Actor0201").listStatPoint[0], before) << "only placed";
    scene.Click("CharacterInfoStatsCanvas/Sheet/Content/Apply");
    scene.Frames(3);
    EXPECT_EQ(Character("Actor0201").listStatPoint[0], before + 1);
    scene.Click("CharacterInfoCanvas/Panel/Tabs/Level");
    EXPECT_GT(AttackOnPage(), attack);
    EXPECT_EQ((HeroGrowth{score, HeroScore::Of(Character("Actor0201"))}).TellMost(), promised);
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Points");
    scene.Click("CharacterInfoStatsCanvas/Sheet/Content/Reset");
    scene.Frames(3);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Frames(3);
    // The reset gives back whatever was settled, the point applied above among it, so all of them
    // count as unspent again.
    EXPECT_EQ(Character("Actor0201").remainStatPoint(), 15);
}

TEST_F(HeroScreens, TrainingAndWingsArePaidOnce) {
    Open("Actor0201");
    const double attack = AttackOnPage();
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Training");
    const int training = Character("Actor0201").trainingValue;
    const std::string byTraining = "CharacterInfoTrainingCanvas/Sheet/Content/Attack/Value/Now";
    // The training page tells its own share of the attack, while AttackOnPage gives the whole.
    // Both are read before and after, and the whole has to grow by what the share grew.
    const int before = Number(byTraining);
    scene.Click("CharacterInfoTrainingCanvas/Sheet/Content/Pay");
    scene.Frames(3);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Run(5);
    EXPECT_GT(Character("Actor0201").trainingValue, training);
    EXPECT_TRUE(TestScene::IsShown("CharacterInfoTrainingCanvas/Sheet/Content/Time")) << "the rest costs Pearls today";
    const int after = Number(byTraining);
    EXPECT_GT(after, before);
    scene.Click("CharacterInfoCanvas/Panel/Tabs/Level");
    // Two differences of rounded numbers can be 1 apart for the same gain. A gain of 10.2 from
    // 100.4 to 110.6 reads as 100 to 111, which is 11, while from 20 to 30.2 it reads as 10.
    EXPECT_NEAR(AttackOnPage() - attack, after - before, 1.01) << "both as they are rounded";

    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Wings");
    const int look = Character("Actor0201").wingLookId;
    scene.Click("CharacterInfoWingCanvas/Sheet/Content/Look");
    scene.Frames(3);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Run(5);
    // Which look comes is left open; it must be another than before.
    EXPECT_NE(Character("Actor0201").wingLookId, look);
    scene.Click("CharacterInfoWingCanvas/Sheet/Content/Hide/Switch");
    scene.Frames(3);
    EXPECT_TRUE(Character("Actor0201").wingHide);
}

// "Practice, Mastery, Stats and Training are four kinds of growth, and none says what it does."
TEST_F(HeroScreens, WhatElseMakesHimStrongerIsAFewLinesThatSayTheSameAsTheirPages) {
    const std::string others = "CharacterInfoGrowthCanvas/Sheet/Others/";
    // The loop goes over a copy of the list, so it stays valid even if the pages opened on the way
    // put the account's own list in another order.
    for (const CharacterDataPtr& hero : std::vector(PlayerData::instance().listCharacterData)) {
        SCOPED_TRACE(hero->actorId);
        if (!CharacterInfoCanvas::IsShown()) Open(hero->actorId);
        int lines = 0;
        for (const char* line : {"Mastery", "Points", "Training", "Wings"}) {
            if (!TestScene::IsShown(others + line)) continue;
            ++lines;
            EXPECT_NE(TestScene::TextOf(others + line + "/Gain"), "") << line;
        }
        // Four lines are tried, but no hero may show all four, and none may be left without a
        // single one. Hidden lines are skipped, and each one that shows must name a gain.
        EXPECT_TRUE(lines >= 1 && lines <= 3) << lines;
        scene.Click("CharacterInfoCanvas/Panel/Back");
        scene.Frames(3);
    }
    Character("Actor0201").listStatPoint = {5, 0, 0, 0};
    Open("Actor0201");
    // Both gains are read from the short lines first, then each is compared with the button on its
    // own page. The words have to be equal to the letter.
    const std::string byPoints = TestScene::TextOf(others + "Points/Gain");
    const std::string byTraining = TestScene::TextOf(others + "Training/Gain");
    scene.Click(others + "Training");
    EXPECT_EQ(TestScene::TextOf("CharacterInfoTrainingCanvas/Sheet/Content/Pay/Gain"), byTraining);
    CharacterInfoCanvas::instance().OfferPoints();
    EXPECT_EQ(TestScene::TextOf("CharacterInfoStatsCanvas/Sheet/Content/Apply/Gain"), byPoints);
}

TEST_F(HeroScreens, TheLastTrainingPromisesOnlyWhatIsLeft) {
    Character("Actor0201").trainingValue = 9600;
    Open("Actor0201");
    const double attack = AttackOnPage();
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Training");
    const std::string promised = TestScene::TextOf("CharacterInfoTrainingCanvas/Sheet/Content/Pay/Gain");
    const HeroScore before = HeroScore::Of(Character("Actor0201"));
    // The training is given straight to the record, without the button and its price. It is 400
    // because the test takes that as all that is left after 9600; the promise has to be for these
    // 400 and no more. The Level tab is clicked afterwards so that the page shows the new attack.
    Character("Actor0201").OnTraining(400);
    scene.Click("CharacterInfoCanvas/Panel/Tabs/Level");
    EXPECT_GT(AttackOnPage(), attack);
    EXPECT_EQ(promised, (HeroGrowth{before, HeroScore::Of(Character("Actor0201"))}).TellAboutAttack());
}

TEST_F(HeroScreens, AQuestionLeftOpenOverMidnightAsksAgainForTodaysPrice) {
    Open("Actor0201");
    scene.Click("CharacterInfoGrowthCanvas/Sheet/Others/Training");
    const auto ask = [&] {
        scene.Click("CharacterInfoTrainingCanvas/Sheet/Content/Pay");
        scene.Frames(3);
    };
    ask();
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Run(5);
    ask();  // the second one costs Pearls
    scene.WatchMidnight();
    // Noted after the first training, so that its price does not count. The open question still
    // names Pearls, though a new day has begun: the first Pay must train nobody, hence still one
    // call, and ask again. The second one trains him for gold, and the Pearls stay untouched.
    const int gold = CurrencyData::instance().gold, pearls = CurrencyData::instance().dia;
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Run(1);
    EXPECT_EQ(scene.CountCalls("Training"), 1);
    scene.Click("ConfirmSpendCanvas/Panel/Pay");
    scene.Run(5);
    EXPECT_EQ(scene.CountCalls("Training"), 2);
    EXPECT_LT(CurrencyData::instance().gold, gold);
    EXPECT_EQ(CurrencyData::instance().dia, pearls);
}

TEST_F(HeroScreens, ACharacterIsTriedOut) {
    Open("Actor0201");
    scene.Click("CharacterInfoGrowthCanvas/Top/TryOut");
    scene.Run(3);
    Transform& hero = CharacterListCanvas::instance().selectedPlayerActor()->transform();
    // Bound once and looked at throughout: the list empties as he strikes them down and fills
    // again with the next ones, and the waits below rely on seeing that.
    const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
    ASSERT_FALSE(foes.empty());
    EXPECT_GT(foes[0]->transform().position().z, hero.position().z + 4) << "the way to them leads up, as everywhere";
    EXPECT_EQ(CharacterListCanvas::instance().selectedPlayerActor()->actorStatus->GetSPRatio(), 1);
    EXPECT_TRUE(scene.RunUntil([] { return BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 30))
        << "he strikes by himself, from where he stands";
    // He is moved by hand while nobody is left. The next ones must then appear less than 4 from
    // this new place, so they cannot come at a fixed spot.
    hero.SetPosition({0, 0, 81});
    EXPECT_TRUE(scene.RunUntil([&] { return !foes.empty(); }, 1)) << "nobody waits for the next ones, wherever he is";
    EXPECT_LT(Length(foes[0]->transform().position() - hero.position()), 4) << "where he sees them";
    scene.Click("ExperienceCanvas/Back");
    EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 2));
    scene.Run(1);  // its panel comes up
    scene.Click("CharacterInfoCanvas/Panel/Home");
    scene.Frames(3);
    EXPECT_FALSE(CharacterListCanvas::IsShown());
}

/// Whoever only looked on was shut in there.
TEST_F(HeroScreens, NobodyHasToWinToLeaveTheArena) {
    const auto& foes = BattleInstanceManager::instance().GetLiveMonsterList();
    Open("Actor0201");
    // Two rounds, first with the Back button, then with the Escape key. The second starts from the
    // hero's page to which the first has led back, so leaving must also keep the arena ready for
    // another visit.
    for (const bool byKey : {false, true}) {
        SCOPED_TRACE(byKey);
        scene.Click("CharacterInfoGrowthCanvas/Top/TryOut");
        ASSERT_TRUE(scene.RunUntil([&] { return !foes.empty() && TestScene::IsShown("SkillSlotCanvas"); }, 5));
        scene.Run(0.5f);
        // Somebody must still be alive at the moment of leaving, or the test would only show that
        // a winner may go. Afterwards the list has to be empty.
        ASSERT_FALSE(foes.empty());
        byKey ? scene.Press(eKey::Escape) : scene.Click("ExperienceCanvas/Back");
        EXPECT_TRUE(scene.RunUntil([] { return CharacterInfoCanvas::IsShown(); }, 2));
        EXPECT_TRUE(foes.empty());
        scene.Run(1);
    }
}

TEST(LedToHisHero, HeIsBackWithOneTap) {
    TestScene scene("loft");
    const PlayerData& player = PlayerData::instance();
    const CharacterData& leader = *player.GetCharacterData(player.mainCharacterId);
    CurrencyData::instance().gold = PowerLevelCost::Of(leader.actorId).price;
    // Asked after the purse is set to the price of a level, since the reach depends on what the
    // purse holds.
    const int last = LevelsInReach::AtOnce(leader).last;
    ASSERT_GT(last, leader.powerLevel);
    CharacterListCanvas::ShowLeader();
    // Nobody clicks on a hero or on Grow here: ShowLeader alone has to bring him as far as the Pay
    // button. One click there must then buy the levels and close every stacked page.
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterPowerLevelUpCanvas/Panel/Pay"); }, 10));
    scene.Frames(10);
    scene.Click("CharacterPowerLevelUpCanvas/Panel/Pay");
    EXPECT_TRUE(scene.RunUntil([] { return !StackCanvas::IsStacked(); }, 10));
    EXPECT_EQ(leader.powerLevel, last);
}
