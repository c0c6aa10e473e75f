/*
 * Plays runs in a test scene and checks which perk cards are put up for choice: how soon one may
 * come again, how the three of an offer differ, and what chapter, boss, earlier walks and held
 * packs do to them. Most tests follow one path: Win asks for a number of choices, Offered reads
 * the saved ids back as table rows, and taking a card through Choose or OnSelectLevelPack makes
 * way for the next offer. Two tests write the records of past offers through OwnRecords instead of
 * playing that past.
 */
#include <algorithm>
#include <map>
#include <set>

#include "data/json.h"
#include "engine/content/load.h"
#include "engine/core/scene_object.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/button_face.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/own_records.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/perks/level_pack_look.h"
#include "game/battle/perks/level_up_indicator_canvas.h"
#include "game/battle/perks/level_up_testing.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
#include "game/player_view_testing.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

TEST_F(LevelUpTest, EachOfferIsANewOne) {
    constexpr int kChoices = 12;
    // Keeps the number of the choice at which each pack was last seen, so the gap between two
    // showings can be measured.
    std::map<std::string, int> lastOffered;
    Win(kChoices);
    for (int choice = 1; choice <= kChoices; ++choice) {
        SCOPED_TRACE(choice);
        std::set<std::string> pictures, kinds;
        const auto offer = Offered();
        for (const LevelPackTableData* pack : offer) {
            pictures.insert(pack->iconAddress);
            kinds.insert(pack->kind);
            const auto last = lastOffered.find(pack->levelPackId);
            // A pack he holds must stay away for two choices, another for four. Seen at choice 1,
            // a held one may be back at 4 (4 > 1 + 2), one he lacks only at 6 (6 > 1 + 4). What
            // counts is whether he holds it now, not at the last showing.
            const int rest = Hero().skillProcessor->GetLevelPackStackCount(pack->levelPackId) > 0 ? 2 : 4;
            EXPECT_TRUE(last == lastOffered.end() || choice > last->second + rest) << pack->levelPackId;
            lastOffered[pack->levelPackId] = choice;
        }
        EXPECT_EQ(pictures.size(), 3u) << "two of a kind: one would simply be the worse";
        EXPECT_EQ(kinds.size(), 3u) << "they change different things";
        EXPECT_TRUE(kinds.contains("Strike")) << "one of them how he strikes";
        Choose();
    }
}

// Also late in a walk, and for who strikes in a way that leaves little to change.
TEST(LevelUps, EachOfferChangesTheStrikesOfWhoeverWalks) {
    constexpr int kChoices = 12, kDraws = 5;
    for (const char* heroId : {"Actor0201", "Actor2103", "Actor2116", "Actor2121"})
        for (const int chapter : {1, 17}) {
            // Built anew for each pair of hero and chapter, as the packs added below would
            // otherwise pile up over all eight.
            TestScene scene("veteran");
            RoadPlayer player(scene);
            ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
            PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
            hero.actorId = heroId;
            StageManager::instance().playChapter = chapter;
            BattleManager::instance().AddClearPoint(1'000'000);
            // One level-up is enough, because no card is taken through the canvas: the refresh
            // button redraws the same choice, 12 times 5 = 60 draws for each pair.
            LevelUpIndicatorCanvas::Show(true, 1, 0, 0);
            for (int choice = 1; choice <= kChoices; ++choice) {
                std::vector<const LevelPackTableData*> offer;
                for (int draw = 0; draw < kDraws; ++draw) {
                    LevelUpIndicatorCanvas::instance().OnClickRefreshButton();
                    offer = LevelUpTest::Offered();
                    EXPECT_GT(std::ranges::count(offer, "Strike", &LevelPackTableData::kind), 0)
                        << heroId << " in chapter " << chapter << ", choice " << choice;
                }
                // The pack goes straight to the hero, out of the last of the five draws. The index
                // turns with the choice (1, 2, 0, 1, ...), so it needs at least three cards in the
                // offer.
                hero.skillProcessor->AddLevelPack(offer[std::size_t(choice % 3)]->levelPackId, false, 0);
            }
            scene.Run(2);  // until the last offer stands
        }
}

// Rare skills were all about more shots, and who can't use those chose from three times the same card.
TEST_F(LevelUpTest, WhoWinsUnhurtChoosesBetweenDifferentThings) {
    for (const char* heroId : {"Actor0201", "Actor2121"})
        for (const int chapter : {1, 3}) {
            SCOPED_TRACE(heroId);
            Hero().actorId = heroId;
            StageManager::instance().playChapter = chapter;
            // Only the third count is set, so the offer comes from that source alone. All four
            // rounds share one run, and cards taken earlier are still held in the later ones.
            Win(0, 0, 1);
            std::set<std::string> kinds;
            for (const LevelPackTableData* pack : Offered()) kinds.insert(pack->kind);
            EXPECT_EQ(kinds.size(), 3u);
            EXPECT_TRUE(kinds.contains("Strike"));
            Choose();
            scene.Run(1);
        }
}

TEST_F(LevelUpTest, WhoHasTwoThatStrikeByThemselvesIsOfferedOthers) {
    // Given directly, so that he holds both before the first offer, whatever is drawn.
    for (const char* flight : {"BowWave", "CastNet"}) Hero().skillProcessor->AddLevelPack(flight, false, 0);
    Win(9);
    for (int choice = 0; choice < 9; ++choice) {
        for (const LevelPackTableData* pack : Offered()) EXPECT_NE(pack->kind, "Flight") << pack->levelPackId;
        Choose();
    }
}

TEST_F(LevelUpTest, TheNextWalkBringsOthers) {
    Win(1);
    // These are pointers to table rows and are read again after the restart, so the rows have to
    // stay in place through BeginAnew.
    const auto first = Offered();
    BeginAnew();
    Win(1);
    for (const LevelPackTableData* pack : Offered())
        EXPECT_TRUE(std::ranges::none_of(first, [&](const auto* old) { return old->levelPackId == pack->levelPackId; }))
            << pack->levelPackId;
}

// "The same plain cards come again in every chapter": More HP, Thick Coat and Winning Heals in more than every second
// walk.
TEST_F(LevelUpTest, EachWalkOffersOthersAndFewThatAreOnlyFigures) {
    // Six walks of five choices make 30 offers. One figure in each would still pass the check on
    // the single offer, so it is the cap of 11 over all walks that keeps them rare.
    constexpr int kWalks = 6, kChoices = 5, kFigures = 11;
    int figures = 0;
    std::set<std::string> last;
    for (int walk = 0; walk < kWalks; ++walk) {
        SCOPED_TRACE(walk);
        scene.Frames(2);
        if (walk > 0) BeginAnew();
        // Integer division gives each chapter two walks: 2, 2, 3, 3, 4, 4.
        StageManager::instance().playChapter = 2 + walk / 2;
        Win(kChoices);
        std::set<std::string> offered;
        int ofLastWalk = 0, forHealth = 0;
        for (int choice = 0; choice < kChoices; ++choice) {
            const auto offer = Offered();
            const auto ofThis = std::ranges::count_if(offer, [](const auto* pack) { return IsOnlyFigure(*pack); });
            EXPECT_LE(ofThis, 1);
            figures += int(ofThis);
            for (const LevelPackTableData* pack : offer) {
                // insert reports false for an id it already has, so no pack may come twice in a
                // walk, even at different choices.
                EXPECT_TRUE(offered.insert(pack->levelPackId).second) << pack->levelPackId << " twice";
                ofLastWalk += int(last.contains(pack->levelPackId));
                forHealth += int(KeepsAlive(*pack));
            }
            LevelUpIndicatorCanvas::OnSelectLevelPack(offer[std::size_t(choice) % offer.size()]->levelPackId);
        }
        // At most five cards may be known from the walk just before. Older walks don't count,
        // since last is replaced each time, and in the first walk it is still empty.
        EXPECT_LE(ofLastWalk, kChoices);
        EXPECT_GE(forHealth, 1);
        last = offered;
    }
    EXPECT_LE(figures, kFigures);
    scene.Frames(2);  // until the last offer stands
}

// "After a boss, something that only bosses give": each time it was More HP.
TEST_F(LevelUpTest, BossesLeaveWhatNobodyElseGivesAndEachTimeAnother) {
    constexpr int kWalks = 3;
    std::set<std::string> left;
    for (int walk = 0; walk < kWalks; ++walk) {
        scene.Frames(2);
        if (walk > 0) BeginAnew();
        StageManager::instance().playChapter = 1;
        // Four level-ups and one pack make five offers, and the check on choice 4 needs the pack's
        // to come last.
        Win(4, 1);
        for (int choice = 0; choice < 5; ++choice) {
            const auto offer = Offered();
            const auto prizes = std::ranges::count_if(offer, [](const auto* pack) { return !pack->leftBy.empty(); });
            // This holds both ways: the last offer must have a prize, and none may slip into the
            // four before it.
            EXPECT_EQ(prizes > 0, choice == 4);
            if (choice == 4) {
                // The set outlives the walks, so the first card must be a new one each time,
                // although the second is always taken and the first left lying.
                EXPECT_TRUE(left.insert(offer[0]->levelPackId).second) << offer[0]->levelPackId;
            }
            LevelUpIndicatorCanvas::OnSelectLevelPack(offer[1]->levelPackId);
        }
    }
    scene.Frames(2);  // until the last offer stands
}

// Half an hour: somebody met the same one nine times and never took it.
TEST_F(LevelUpTest, WhatHeNeverTakesStaysAwayLongerEachTime) {
    // Eight walks of six choices make 48 offers, and the crab may be in at most six of them.
    constexpr int kWalks = 8, kChoices = 6, kMost = 6;
    constexpr const char* kCrab = "WindUpCrab";
    int offers = 0;
    for (int walk = 0; walk < kWalks; ++walk) {
        scene.Frames(2);
        if (walk > 0) BeginAnew();
        StageManager::instance().playChapter = 2;
        Win(kChoices);
        for (int choice = 0; choice < kChoices; ++choice) {
            const auto offer = Offered();
            offers += int(std::ranges::count(offer, kCrab, &LevelPackTableData::levelPackId));
            // Turns through the places, but steps one on where the crab lies: with three cards,
            // choice 2 points to the third, and if that is the crab, the first is taken.
            const std::string& liked = offer[std::size_t(choice) % offer.size()]->levelPackId;
            LevelUpIndicatorCanvas::OnSelectLevelPack(
                liked != kCrab ? liked : offer[std::size_t(choice + 1) % offer.size()]->levelPackId);
        }
    }
    scene.Frames(2);  // until the last offer stands
    EXPECT_LE(offers, kMost);
}

// All others had been left lying so often that the next level of what he had came in every second choice.
TEST_F(LevelUpTest, WhatHeHasAndLeavesIsSeldomOfferedAgain) {
    constexpr int kChoices = 7, kMost = 2;
    constexpr const char* kCoat = "ThickCoat";
    StageManager::instance().playChapter = 12;
    // Every other pack is recorded as offered at the present count of choices, while the coat's
    // own record stays as it was. So the others look just seen, and the coat has the best claim to
    // come.
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        if (row.levelPackId != kCoat)
            OwnRecords::Set("PerkOffered_" + row.levelPackId, OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices));
    Hero().skillProcessor->AddLevelPack(kCoat, false, 0);
    Win(kChoices);
    int offers = 0;
    for (int choice = 0; choice < kChoices; ++choice) {
        const auto offer = Offered();
        offers += int(std::ranges::count(offer, kCoat, &LevelPackTableData::levelPackId));
        // The comparison serves as the index: false is 0, true is 1. He takes the first card
        // unless it is the coat, and then the second.
        LevelUpIndicatorCanvas::OnSelectLevelPack(offer[offer[0]->levelPackId == kCoat]->levelPackId);
    }
    scene.Run(2);  // until the last offer stands
    EXPECT_LE(offers, kMost);
}

// What the chapter brings came again after three choices.
TEST_F(LevelUpTest, WhatHeHasJustLeftStaysAway) {
    constexpr int kChoices = 10, kNow = 100, kLongAgo = 60;
    constexpr const char* kLullaby = "Lullaby";
    StageManager::instance().playChapter = 10;
    OwnRecords::Set(LevelUpIndicatorCanvas::kPerkChoices, kNow);
    // By these records Lullaby was offered 0 choices ago and each other pack 40 ago (100 - 60).
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        OwnRecords::Set("PerkOffered_" + row.levelPackId, row.levelPackId == kLullaby ? kNow : kLongAgo);
    Win(kChoices);
    for (int choice = 0; choice < kChoices; ++choice) {
        // Offered only reads what is saved, so the second call below gives the same offer as long
        // as nothing was selected in between.
        EXPECT_EQ(std::ranges::count(Offered(), kLullaby, &LevelPackTableData::levelPackId), 0) << choice;
        LevelUpIndicatorCanvas::OnSelectLevelPack(Offered()[0]->levelPackId);
    }
    scene.Run(2);  // until the last offer stands
}

// Whoever likes them had "More Criticals" before him in every second choice.
TEST_F(LevelUpTest, FewChoicesOfferMoreOfAFigure) {
    constexpr int kChoices = 12;
    // The chapters share one run, so figures taken in one are still held in the next.
    for (const int chapter : {1, 5, 12}) {
        SCOPED_TRACE(chapter);
        StageManager::instance().playChapter = chapter;
        Win(kChoices);
        int figures = 0;
        for (int choice = 0; choice < kChoices; ++choice) {
            const auto offer = Offered();
            const auto figure = std::ranges::find(offer, "Number", &LevelPackTableData::kind);
            // Adds 1 for an offer with a figure, however many are in it.
            figures += figure != offer.end();
            // Takes a figure wherever there is one, so the limit is tested on somebody who gathers
            // them.
            LevelUpIndicatorCanvas::OnSelectLevelPack((figure != offer.end() ? *figure : offer[0])->levelPackId);
        }
        // 12 / 3 = 4, so at most every third choice may hold a figure; the lower bound keeps them
        // from vanishing altogether.
        EXPECT_LE(figures, kChoices / 3);
        EXPECT_GE(figures, 1);
        scene.Run(2);
    }
}

TEST_F(LevelUpTest, TheFirstChoiceShowsWhatTheChapterBrings) {
    StageManager::instance().playChapter = 12;
    Win(1);
    scene.Run(2);
    const Json offer = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
    EXPECT_EQ(offer[0].ToText(), "JumpingFish");
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/Marks/New"));
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/Second/Marks/New"));
}

TEST(BossMoment, EachLeavesWhatOnlyHeDoes) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 10);
    // The boss is looked up by the map of the stage being played, so the test follows the tables
    // instead of naming one.
    const std::string map = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    const std::string& boss = BattleInstanceManager::instance().GetCachedMapTableData(map)->bossName;
    ASSERT_NE(boss, "");
    LevelUpIndicatorCanvas::Show(true, 0, 1, 0);
    const auto offer = LevelUpTest::Offered();
    EXPECT_EQ(std::ranges::count(offer[0]->leftBy, boss), 1) << boss << ": " << offer[0]->levelPackId;
    // The other cards may be ordinary ones or this boss's own, but not something that only another
    // boss leaves.
    for (std::size_t i = 1; i < offer.size(); ++i)
        EXPECT_TRUE(offer[i]->leftBy.empty() || std::ranges::count(offer[i]->leftBy, boss)) << offer[i]->levelPackId;
    scene.Run(2);  // until the offer stands
}
