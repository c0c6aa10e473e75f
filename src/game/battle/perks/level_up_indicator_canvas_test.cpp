#include "game/battle/perks/level_up_indicator_canvas.h"
#include "engine/ui/canvas/canvas_group.h"
#include "engine/ui/widgets/button_face.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/json.h"
#include "engine/content/load.h"
#include "engine/core/game_time.h"
#include "engine/core/scene_object.h"
#include "engine/input/input.h"
#include "engine/render/scene/camera.h"
#include "engine/render/scene/screen.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/own_records.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/text_extension.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/affector_processor.h"
#include "game/battle/affector/chaining_affectors.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/gauges/head_place.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_pack_cause.h"
#include "game/battle/perks/level_pack_look.h"
#include "game/battle/perks/level_pack_numbers.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/battle/skill_processor.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/road_player_testing.h"
#include "game/run/visit_testing.h"

namespace {

/// On the first stage of a run.
struct LevelUpTest : testing::Test {
    void SetUp() override {
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
        scene.Run(1);
    }
    static PlayerActor& Hero() { return *BattleInstanceManager::instance().playerActor; }
    static void Win(int levelUps, int packs = 0, int noHitPacks = 0) {
        LevelUpIndicatorCanvas::Show(true, levelUps, packs, noHitPacks);
    }
    void Choose() {
        scene.Run(1.5f);
        scene.Click("LevelUpIndicatorCanvas/Content/Cards/Second");
    }
    /// The next walk.
    void BeginAnew() {
        scene.KillAndStartAgain();
        scene.Run(1);
        scene.Click("YesNoCanvas/Panel/No");
        ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    }
    static std::vector<const LevelPackTableData*> Offered() {
        std::vector<const LevelPackTableData*> offer;
        const Json saved = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
        for (const Json& id : saved.elements())
            offer.push_back(TableDataManager::instance().FindLevelPackTableData(id.ToText()));
        return offer;
    }
    static int Perks() { return int(Hero().skillProcessor->dicLevelPack().size()); }

    TestScene scene{"veteran"};
    RoadPlayer player{scene};
};

}  // namespace

// "Fills the ultimate" shone through the cards as if one of them did.
TEST_F(LevelUpTest, NoWordOfTheSceneShinesThroughTheCards) {
    const Vec2 picture(Screen::size());
    const Ref<SceneObject> word = Instantiate(LoadNow("parts/Sign"));
    const auto isSeen = [&] {  // wherever the camera is now
        const Ray sight = Camera::main()->ScreenPointToRay(picture * Vec2(0.3f, 0.2f));
        word->transform.SetPosition(sight.origin + 12.f * sight.direction);
        scene.Frames(1);
        const std::vector<Plate> plates = FindPlates();
        return std::ranges::any_of(plates, [&](const Plate& one) {
            return &one.canvas->object() == word.Get() && one.max.y > 0 && one.min.y < picture.y;
        });
    };
    scene.Frames(2);
    ASSERT_TRUE(isSeen());
    Win(1);
    scene.Run(3);
    EXPECT_FALSE(isSeen());
    Choose();
    scene.Run(1);
    EXPECT_TRUE(isSeen());
}

TEST_F(LevelUpTest, TheStageWaitsForEveryChoice) {
    Hero().playerAI->SetEnabled(false);  // no foe falls meanwhile
    const int before = Perks();
    Hero().EnableAI(false);  // else the fight may end meanwhile
    Win(2);
    Win(0, 1);
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(3);
    for (int choice = 1; choice <= 3; ++choice) {
        EXPECT_TRUE(LevelUpIndicatorCanvas::IsShow());
        EXPECT_FALSE(GatePillar::IsShown());
        scene.Run(1);
        EXPECT_EQ(TestScene::TextOf("LevelUpIndicatorCanvas/Content/Title"),
                  GetString("GameUI_SelectLevelPackOf", choice, 3))
            << "no boss was there";
        Choose();
    }
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
    EXPECT_EQ(Perks(), before + 3);
}

// A wave that comes with the ultimate was seen a fight or two later.
TEST_F(LevelUpTest, WhatWaitsForTheUltimateBringsOne) {
    Win(2);
    Hero().actorStatus->SetSpRatio(0.2f);
    LevelUpIndicatorCanvas::OnSelectLevelPack("BowWave");
    EXPECT_FLOAT_EQ(Hero().actorStatus->GetSPRatio(), 0.2f);
    LevelUpIndicatorCanvas::OnSelectLevelPack("RollingWave");
    EXPECT_FLOAT_EQ(Hero().actorStatus->GetSPRatio(), 1);
}

// He stood before starfish for ten seconds, and nothing that he had chosen came.
TEST_F(LevelUpTest, WhatWaitsForSomethingShowsItselfWithTheNextHit) {
    const auto strike = [] {
        CallAffectorValueAffector::OnEvent(*Hero().affectorProcessor, CallAffectorValueAffector::OnStrike);
    };
    const std::map<std::string, std::string> skills = {{"CastNet", "FallingNet"},
                                                       {"WishingStar", "FallingStar"},
                                                       {"Whirlpool", "TurningPool"},
                                                       {"ShortFuse", "FuseBursts"}};
    for (const auto& [skill, thing] : skills) {
        SCOPED_TRACE(skill);
        const auto isThere = [&name = thing] { return TestScene::IsShown(name); };
        Win(1);
        LevelUpIndicatorCanvas::OnSelectLevelPack(skill);
        EXPECT_FALSE(scene.RunUntil(isThere, 0.3f));
        strike();
        EXPECT_TRUE(scene.RunUntil(isThere, 0.3f));
        EXPECT_TRUE(scene.RunUntil([&] { return !isThere(); }, 10));
        strike();
        EXPECT_FALSE(scene.RunUntil(isThere, 0.3f)) << "once by itself";
    }
}

// Lights that circle the hero were seen in the next room, and he had taken them for broken.
TEST_F(LevelUpTest, WhatCirclesHimIsThereAtOnce) {
    Win(1);
    EXPECT_FALSE(TestScene::IsShown("CirclingLights"));
    LevelUpIndicatorCanvas::OnSelectLevelPack("PilotLights");
    EXPECT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CirclingLights"); }, 1));
}

// "It stops the walk after nearly every fight, often twice in a row."
TEST_F(LevelUpTest, ARoomWithoutEndBringsOneChoiceAndTheNextOneAnother) {
    StageManager& stage = StageManager::instance();
    const int level = stage.playerLevel();
    stage.AddExp(1000);
    EXPECT_EQ(stage.playerLevel(), level + 1);
    stage.AddExp(1);
    EXPECT_EQ(stage.playerLevel(), level + 2);
}

TEST_F(LevelUpTest, WhereABossLeavesASkillTheNextFightBringsTheOther) {
    StageManager& stage = StageManager::instance();
    const int level = stage.playerLevel();
    stage.AddExp(1000, true);
    EXPECT_EQ(stage.playerLevel(), level);
    stage.AddExp(1);
    EXPECT_EQ(stage.playerLevel(), level + 1);
}

TEST_F(LevelUpTest, EachChoiceIsWorthTwoSteps) {
    Win(1, 1);
    for (int choice = 0; choice < 2; ++choice) {
        const LevelPackTableData& taken = *Offered().front();
        LevelUpIndicatorCanvas::OnSelectLevelPack(taken.levelPackId);
        EXPECT_EQ(Hero().skillProcessor->GetLevelPackStackCount(taken.levelPackId), std::min(taken.max, 2));
    }
}

// Under the thumb, and the hero above them.
TEST_F(LevelUpTest, TheCardsHideNobody) {
    Win(1);
    scene.Run(2);
    const float title = Hand::PixelOf(*Hand::Find("LevelUpIndicatorCanvas/Content/Title")).y;
    EXPECT_GT(Camera::main()->WorldToScreenPoint(Hero().transform().position()).y, title);
}

// They come up where it has just been walking, and strikes the ultimate.
TEST_F(LevelUpTest, ABusyThumbChoosesNothing) {
    const int before = Perks();
    Win(2);
    const char* card = "LevelUpIndicatorCanvas/Content/Cards/Second";
    ASSERT_TRUE(scene.RunUntil([&] { return TestScene::IsShown(card); }, 5));
    const Vec2 pixel = Hand::PixelOf(*Hand::Find(card));
    const auto touch = [&](const Vec2& way) {
        Input::Feed({0, Touch::ePhase::Down, pixel});
        scene.Frames(2);
        Input::Feed({0, Touch::ePhase::Up, pixel + way});
        scene.Frames(2);
    };
    scene.Run(0.5f);
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before) << "unread";
    scene.Run(1);
    touch({0, 60});
    EXPECT_EQ(Perks(), before) << "a step";
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 1);
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 1) << "twice on the same card";
    scene.Run(0.5f);
    touch(Vec2(0));
    EXPECT_EQ(Perks(), before + 2) << "he knows that another one comes";
}

// The pick-up may lie beside the player while the last monster still stands.
TEST_F(LevelUpTest, WhatWasChosenBeforeTheEndCounts) {
    Win(0, 1);
    Choose();
    scene.Run(1);
    EXPECT_FALSE(GatePillar::IsShown());
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(1);
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
}

TEST_F(LevelUpTest, ARunCutShortLeavesTheNextStageNothingToWaitFor) {
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(2);  // both still lie on the ground
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/Yes");
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    Win(1);
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(1);
    Choose();
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
}

// It lay over half of him while the camera was still on its way.
TEST_F(LevelUpTest, WhatAHeroGetsByHimselfIsWrittenBelowHim) {
    LevelUpIndicatorCanvas::ShowExclusive(true, "SkippingSparks");
    Win(1);
    bool isWritten = false;
    for (int i = 0; i < 30; ++i) {
        scene.Run(0.1f);
        const SceneObject& plate = *LevelUpIndicatorCanvas::instance().ownPackObject;
        if (!plate.activeInHierarchy() || plate.transform.localScale().x < 0.5f) continue;
        isWritten = true;
        const float top = plate.transform.TransformPoint({0, plate.Need<Rect>().area().max.y, 0}).y;
        ASSERT_GE(FigureOnScreen(Hero()).feet.y, top) << i;
    }
    EXPECT_TRUE(isWritten);
}

// It was there for some choices and missing for others, and nobody knew why.
TEST_F(LevelUpTest, WhoHasNotEarnedOtherSkillsIsToldHow) {
    PlayerData::instance().highestPlayChapter = 3;  // crowns have no name yet
    BattleManager& battle = BattleManager::instance();
    battle.AddClearPoint(-battle.GetClearPoint());
    Win(1);
    scene.Run(2);
    const std::string offer = ClientSaveData::instance().randomLevelPackData();
    ASSERT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Refresh"));
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Refresh/Cost/Price"));
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf("ToastCanvas/Toast/Message"), GetString("GameUI_NoOtherSkills"));
    EXPECT_EQ(ClientSaveData::instance().randomLevelPackData(), offer);
}

TEST_F(LevelUpTest, AnotherOfferCostsMoreEachTime) {
    PlayerData::instance().highestPlayChapter = 9;  // crowns have a name
    BattleManager& battle = BattleManager::instance();
    battle.AddClearPoint(7 - battle.GetClearPoint());
    Win(1);
    scene.Run(2);
    const auto price = [] { return TestScene::TextOf("LevelUpIndicatorCanvas/Content/Refresh/Cost/Price"); };
    EXPECT_EQ(price(), "2");
    const std::string offer = ClientSaveData::instance().randomLevelPackData();
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(price(), "4");
    EXPECT_NE(ClientSaveData::instance().randomLevelPackData(), offer);
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(battle.GetClearPoint(), 1);
    const SceneObject& button = *TestScene::Find("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_TRUE(button.Need<ButtonFace>().flat) << "he can't pay";
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(battle.GetClearPoint(), 1);
    const SceneObject& words = *TestScene::Find("ToastCanvas/Toast");
    const SceneObject& cards = *TestScene::Find("LevelUpIndicatorCanvas/Content/Cards");
    EXPECT_GT(words.transform.position().y, cards.transform.TransformPoint({0, cards.Need<Rect>().area().max.y, 0}).y)
        << "he reads them while he chooses";
    EXPECT_LT(TestScene::Find("SkillSlotCanvas/Slot/SkillSlotIcon")->Need<CanvasGroup>().alpha, 0.1f)
        << "in some windows a piece of it looked out beside the cards";
}

TEST_F(LevelUpTest, WhatCrownsAreForIsToldOnceWhenTheyAreEnough) {
    constexpr const char* kNote = "LevelUpIndicatorCanvas/Content/Bonus";
    ChangeActorStatusAffector::Add(Hero(), eActorStatus::AttackAddRate, -1);  // a won fight would bring more crowns
    PlayerData::instance().highestPlayChapter = 9;
    BattleManager& battle = BattleManager::instance();
    battle.AddClearPoint(1 - battle.GetClearPoint());
    for (const bool isTold : {false, true, false}) {
        Win(1);
        scene.Run(2);
        const bool isShown = TestScene::IsShown(kNote) &&
                             TestScene::TextOf(std::string(kNote) + "/Words") == GetString("GameUI_CrownsSwap");
        EXPECT_EQ(isShown, isTold) << battle.GetClearPoint();
        Choose();
        scene.Run(1);
        battle.AddClearPoint(1);
    }
}

// A white sign beside a painted fish looked like a card that nobody had finished.
TEST_F(LevelUpTest, EachSkillHasAPaintedPictureOfItsOwn) {
    std::map<std::string, std::string> shownBy;
    for (const LevelPackTableData& pack : TableDataManager::instance().levelPackTable.dataArray) {
        EXPECT_TRUE(LoadNow<Sprite>(pack.iconAddress)->IsPicture()) << pack.levelPackId;
        if (pack.dropWeight <= 0) continue;  // what only one hero learns may look like it
        const auto [other, isNew] = shownBy.try_emplace(pack.iconAddress, pack.levelPackId);
        EXPECT_TRUE(isNew) << pack.levelPackId << " looks like " << other->second;
    }
}

TEST_F(LevelUpTest, EachOfferIsANewOne) {
    constexpr int kChoices = 12;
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
            TestScene scene("veteran");
            RoadPlayer player(scene);
            ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
            PlayerActor& hero = *BattleInstanceManager::instance().playerActor;
            hero.actorId = heroId;
            StageManager::instance().playChapter = chapter;
            BattleManager::instance().AddClearPoint(1'000'000);
            LevelUpIndicatorCanvas::Show(true, 1, 0, 0);
            for (int choice = 1; choice <= kChoices; ++choice) {
                std::vector<const LevelPackTableData*> offer;
                for (int draw = 0; draw < kDraws; ++draw) {
                    LevelUpIndicatorCanvas::instance().OnClickRefreshButton();
                    offer = LevelUpTest::Offered();
                    EXPECT_GT(std::ranges::count(offer, "Strike", &LevelPackTableData::kind), 0)
                        << heroId << " in chapter " << chapter << ", choice " << choice;
                }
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
    for (const char* flight : {"BowWave", "CastNet"}) Hero().skillProcessor->AddLevelPack(flight, false, 0);
    Win(9);
    for (int choice = 0; choice < 9; ++choice) {
        for (const LevelPackTableData* pack : Offered()) EXPECT_NE(pack->kind, "Flight") << pack->levelPackId;
        Choose();
    }
}

TEST_F(LevelUpTest, TheNextWalkBringsOthers) {
    Win(1);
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
    constexpr int kWalks = 6, kChoices = 5, kFigures = 11;
    int figures = 0;
    std::set<std::string> last;
    for (int walk = 0; walk < kWalks; ++walk) {
        SCOPED_TRACE(walk);
        scene.Frames(2);
        if (walk > 0) BeginAnew();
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
                EXPECT_TRUE(offered.insert(pack->levelPackId).second) << pack->levelPackId << " twice";
                ofLastWalk += int(last.contains(pack->levelPackId));
                forHealth += int(KeepsAlive(*pack));
            }
            LevelUpIndicatorCanvas::OnSelectLevelPack(offer[std::size_t(choice) % offer.size()]->levelPackId);
        }
        EXPECT_LE(ofLastWalk, kChoices);
        EXPECT_GE(forHealth, 1);
        last = offered;
    }
    EXPECT_LE(figures, kFigures);
    scene.Frames(2);  // until the last offer stands
}

// "Until hit, you do 120% more damage" lay beside "You do 120% more damage".
TEST_F(LevelUpTest, WhatHoldsOnlyAtTimesGivesHalfAsMuchAgain) {
    const struct {
        const char *always, *atTimes;
    } pairs[] = {{"AtkBest", "CleanShirt"},
                 {"AtkBest", "SkippingStone"},
                 {"AtkBest", "CloseQuarters"},
                 {"AtkSpeedBest", "GoodRun"},
                 {"Diagonal", "DigIn"}};
    const auto numberOf = [](const char* id) {
        return std::stof(TableDataManager::instance()
                             .FindLevelPackLevelTableData(id, LevelUpIndicatorCanvas::kSteps)
                             ->parameter.front());
    };
    for (const auto& [always, atTimes] : pairs) EXPECT_GE(numberOf(atTimes), 1.49f * numberOf(always)) << atTimes;
}

// "After a boss, something that only bosses give": each time it was More HP.
TEST_F(LevelUpTest, BossesLeaveWhatNobodyElseGivesAndEachTimeAnother) {
    constexpr int kWalks = 3;
    std::set<std::string> left;
    for (int walk = 0; walk < kWalks; ++walk) {
        scene.Frames(2);
        if (walk > 0) BeginAnew();
        StageManager::instance().playChapter = 1;
        Win(4, 1);
        for (int choice = 0; choice < 5; ++choice) {
            const auto offer = Offered();
            const auto prizes = std::ranges::count_if(offer, [](const auto* pack) { return !pack->leftBy.empty(); });
            EXPECT_EQ(prizes > 0, choice == 4);
            if (choice == 4) {
                EXPECT_TRUE(left.insert(offer[0]->levelPackId).second) << offer[0]->levelPackId;
            }
            LevelUpIndicatorCanvas::OnSelectLevelPack(offer[1]->levelPackId);
        }
    }
    scene.Frames(2);  // until the last offer stands
}

// Half an hour: somebody met the same one nine times and never took it.
TEST_F(LevelUpTest, WhatHeNeverTakesStaysAwayLongerEachTime) {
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
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        if (row.levelPackId != kCoat)
            OwnRecords::Set("PerkOffered_" + row.levelPackId, OwnRecords::Get(LevelUpIndicatorCanvas::kPerkChoices));
    Hero().skillProcessor->AddLevelPack(kCoat, false, 0);
    Win(kChoices);
    int offers = 0;
    for (int choice = 0; choice < kChoices; ++choice) {
        const auto offer = Offered();
        offers += int(std::ranges::count(offer, kCoat, &LevelPackTableData::levelPackId));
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
    for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
        OwnRecords::Set("PerkOffered_" + row.levelPackId, row.levelPackId == kLullaby ? kNow : kLongAgo);
    Win(kChoices);
    for (int choice = 0; choice < kChoices; ++choice) {
        EXPECT_EQ(std::ranges::count(Offered(), kLullaby, &LevelPackTableData::levelPackId), 0) << choice;
        LevelUpIndicatorCanvas::OnSelectLevelPack(Offered()[0]->levelPackId);
    }
    scene.Run(2);  // until the last offer stands
}

// Whoever likes them had "More Criticals" before him in every second choice.
TEST_F(LevelUpTest, FewChoicesOfferMoreOfAFigure) {
    constexpr int kChoices = 12;
    for (const int chapter : {1, 5, 12}) {
        SCOPED_TRACE(chapter);
        StageManager::instance().playChapter = chapter;
        Win(kChoices);
        int figures = 0;
        for (int choice = 0; choice < kChoices; ++choice) {
            const auto offer = Offered();
            const auto figure = std::ranges::find(offer, "Number", &LevelPackTableData::kind);
            figures += figure != offer.end();
            LevelUpIndicatorCanvas::OnSelectLevelPack((figure != offer.end() ? *figure : offer[0])->levelPackId);
        }
        EXPECT_LE(figures, kChoices / 3);
        EXPECT_GE(figures, 1);
        scene.Run(2);
    }
}

TEST_F(LevelUpTest, ACardSaysWhatItDoesWithAnother) {
    constexpr const char* kPartner = "LevelUpIndicatorCanvas/Content/Cards/First/Foot/Partner";
    Win(1);
    scene.Run(2);
    EXPECT_FALSE(TestScene::IsShown(kPartner));
    Hero().skillProcessor->AddLevelPack("BrightSteps", false, 0);
    LevelUpIndicatorCanvas::instance().buttonList[0]->SetInfo(
        *TableDataManager::instance().FindLevelPackTableData("LastEmbers"), 0);
    scene.Frames(2);
    EXPECT_EQ(TestScene::TextOf(kPartner), "Your trail burns.");
}

/// What stands on a card and can be seen, within the edges of the card.
struct CardTest : LevelUpTest {
    void SetUp() override {
        LevelUpTest::SetUp();
        Win(1);
        scene.Run(2);
    }
    static LevelUpIndicatorButton& Card() { return *LevelUpIndicatorCanvas::instance().buttonList[0]; }
    static Area On(const SceneObject& card, const Rect& part) {
        const auto place = [&](const Vec2& corner) {
            return Vec2(card.transform.InverseTransformPoint(part.transform().TransformPoint(Vec3(corner, 0))));
        };
        return {place(part.area().min), place(part.area().max)};
    }
    /// What tells of another skill and takes the most room; "" when nothing does.
    static std::string LongestLineWithAnother(const LevelPackTableData& row) {
        std::set<std::string> lines{""};
        for (const LevelPackTableData& other : TableDataManager::instance().levelPackTable.dataArray) {
            for (const auto& [helped, helper] : {std::pair(&row, &other), std::pair(&other, &row)})
                if (std::ranges::count(helped->goesWith, helper->levelPackId))
                    lines.insert(GetString("PerkWith_" + helped->levelPackId + "_" + helper->levelPackId));
            if (!other.exclusive && other.levelPackId != row.levelPackId && Feeds(row, other))
                lines.insert(GetString("PerkMore_" + other.levelPackId));
        }
        return *std::ranges::max_element(lines, {}, [](const std::string& line) {
            Card().partnerText->text = line;
            return Card().partnerText->Measure().x;
        });
    }
    static int LinesOf(Text& text) {
        const float line = text.size * text.lineStep;
        return text.object().activeSelf() ? int(std::lround(text.Measure(text.area().size().x).y / line)) : 0;
    }
};

TEST_F(CardTest, NothingIsCutOrTouchesTheEdge) {
    constexpr float kMargin = 6;
    LevelUpIndicatorButton& card = Card();
    const glm::ivec2 usual = Screen::size();
    for (const glm::ivec2 window : {usual, glm::ivec2(1280, 720)})
        for (const char* language : {"ENG", "KOR"}) {
            Screen::SetSizeWithoutWindow(window);
            UIString::instance().Initialize(language);
            for (const LevelPackTableData& row : TableDataManager::instance().levelPackTable.dataArray)
                for (int have = 0; have < row.max && !row.exclusive && row.dropWeight > 0;
                     have += LevelUpIndicatorCanvas::kSteps) {
                    const std::string line = have == 0 ? LongestLineWithAnother(row) : "";
                    card.SetInfo(row, have);
                    SCOPED_TRACE(card.nameText->text + ": " + card.descriptionText->text + " " + line);
                    card.partnerText->text = line;
                    card.foot->object().SetActive(!line.empty());  // as where he has the other one
                    scene.Frames(2);
                    const Area whole = card.Need<Rect>().area();
                    std::vector<Rect*> parts;
                    card.object().GetAllInChildren(parts);
                    const Area picture = On(card.object(), *card.picture);
                    for (const Rect* part : parts) {
                        if (!part->object().activeInHierarchy() || &part->object() == &card.object()) continue;
                        if (part->object().name == "Gold" || part->object().parent()->name == "Gold")
                            continue;  // its face
                        const Area area = On(card.object(), *part);
                        EXPECT_TRUE(area.min.x > whole.min.x + kMargin && area.max.x < whole.max.x - kMargin &&
                                    area.min.y > whole.min.y + kMargin && area.max.y < whole.max.y - kMargin)
                            << part->object().name;
                        if (part->object().parent()->name == "Marks") {
                            EXPECT_LT(area.max.x, picture.max.x) << "its marks lie over words";
                        }
                    }
                    const Area told = On(card.object(), card.descriptionText->Need<Rect>());
                    const Area foot = On(card.object(), *card.foot);
                    EXPECT_TRUE(told.min.y >= foot.max.y || told.min.x >= foot.max.x) << "it runs into its gain";
                    for (Text* text : {card.nameText.Get(), card.descriptionText.Get(), card.partnerText.Get()})
                        EXPECT_FALSE(text->object().activeInHierarchy() && IsCut(*text)) << text->text;
                    const int own = LinesOf(*card.descriptionText), others = LinesOf(*card.partnerText);
                    EXPECT_TRUE((own <= 3 && others <= 2 && own + others <= 5) || window != usual)
                        << "not read at a glance";
                }
        }
    Screen::SetSizeWithoutWindow(usual);
}

TEST_F(CardTest, WhatAHeroGetsByHimselfFitsAboveHim) {
    Text& words = *LevelUpIndicatorCanvas::instance().ownPackText;
    const TableDataManager& tables = TableDataManager::instance();
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
            if (!row.exclusive) continue;
            words.text = LevelUpIndicatorCanvas::TellOfOwn(row);
            EXPECT_FALSE(IsCut(words)) << words.text;
        }
    }
}

TEST_F(CardTest, TheTitleTakesOneLine) {
    Text& title = *LevelUpIndicatorCanvas::instance().titleText;
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const char* words : {"GameUI_NoHitClearReward", "GameUI_BossClearReward", "GameUI_SelectLevelPack"}) {
            SetLocalizedText(&title, GetString(words));
            EXPECT_EQ(LinesOf(title), 1) << "it runs over the hero's feet: " << title.text;
        }
        SetLocalizedText(&title, GetString("GameUI_SelectLevelPackOf", 4, 5));
        EXPECT_EQ(LinesOf(title), 1) << title.text;
    }
}

TEST_F(CardTest, WhatHeHasIsBetterAndSaysHowMuch) {
    const auto isMarked = [](const char* mark) {
        return TestScene::IsShown(std::string("LevelUpIndicatorCanvas/Content/Cards/First/Marks/") + mark);
    };
    const LevelPackTableData& damage = *TableDataManager::instance().FindLevelPackTableData("AtkBest");
    StageManager::instance().playChapter = 1;
    Card().SetInfo(damage, 0);
    EXPECT_FALSE(isMarked("Better"));
    EXPECT_NE(Card().descriptionText->text.find("<color=#FFD15E>120%</color>"), std::string::npos);
    Card().SetInfo(damage, 1);
    EXPECT_TRUE(isMarked("Better"));
    EXPECT_NE(Card().descriptionText->text.find("60\u00A0›\u00A0<color=#FFD15E>150%</color>"), std::string::npos)
        << Card().descriptionText->text;
}

// "Rather: a stronger second version once I know them."
TEST_F(CardTest, AFigureThatHeHasKnownForManyRoadsIsBetter) {
    const TableDataManager& tables = TableDataManager::instance();
    StageManager::instance().playChapter = 12;
    Card().SetInfo(*tables.FindLevelPackTableData("AtkBest"), 0);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/Marks/Better"));
    EXPECT_NE(Card().descriptionText->text.find("<color=#FFD15E>150%</color>"), std::string::npos);
    LevelUpIndicatorCanvas::OnSelectLevelPack("AtkBest");
    EXPECT_EQ(Hero().skillProcessor->GetLevelPackStackCount("AtkBest"), 3) << "he gets what it said";
    Card().SetInfo(*tables.FindLevelPackTableData("Pierce"), 0);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/Marks/Better"));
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

TEST_F(LevelUpTest, AllCardsComeAtOnceAndNothingAfterTheChoice) {
    constexpr const char* kCrowns = "LevelUpIndicatorCanvas/Content/Points";
    PlayerData::instance().highestPlayChapter = 9;  // crowns have a name
    const auto isCardShown = [](const char* name) {
        return TestScene::IsShown(std::string("LevelUpIndicatorCanvas/Content/Cards/") + name);
    };
    Win(1);
    ASSERT_TRUE(scene.RunUntil([&] { return isCardShown("First"); }, 2));
    EXPECT_TRUE(isCardShown("Second") && isCardShown("Third"));
    scene.Run(0.35f);
    EXPECT_FALSE(TestScene::IsShown(kCrowns));
    scene.Click("LevelUpIndicatorCanvas/Content/Cards/First");
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    scene.Run(0.18f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title")) << "it fades";
    EXPECT_FALSE(TestScene::IsShown(kCrowns));
}

TEST_F(LevelUpTest, AChoiceDuringTheFadeCanBeMade) {
    Win(1);
    Choose();
    scene.Run(0.1f);
    const int before = Perks();
    Win(1);
    Choose();
    EXPECT_EQ(Perks(), before + 1);
}

TEST_F(LevelUpTest, WhatAHeroGetsByHimselfAsksForNothing) {
    constexpr const char* kOwn = "LevelUpIndicatorCanvas/Content/Own";
    LevelUpIndicatorCanvas::ShowExclusive(true, "SkippingSparks");
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    Win(1);
    scene.Run(1.5f);
    EXPECT_TRUE(TestScene::TextOf(std::string(kOwn) + "/Words").ends_with(GetString("PerkDesc_SkippingSparks")));
    Choose();
    scene.Run(1);
    Win(1);
    scene.Run(1.5f);
    EXPECT_TRUE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_FALSE(TestScene::IsShown(kOwn));
}

TEST_F(LevelUpTest, WhoHasFallenChoosesNothingMore) {
    Win(1);
    scene.Run(2);
    Hero().actorStatus->AddHP(-Hero().actorStatus->GetHP());
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("BattleResultCanvas"); }, 20));
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas"));
}

// Whoever was fought for so long is seen to fall.
TEST(BossMoment, TheChoiceWaitsUntilTheBossHasFallen) {
    TestScene scene("loft");  // the last boss of a road leaves nothing to choose, one on the way does
    RoadPlayer player(scene);
    EnterRun(scene);
    VisitStage(scene, 10);
    ASSERT_TRUE(scene.RunUntil([] { return !BattleInstanceManager::instance().GetLiveMonsterList().empty(); }, 20));
    const Ref<MonsterActor> boss = BattleInstanceManager::instance().GetLiveMonsterList().front();
    ASSERT_TRUE(boss->bossMonster);
    boss->actorStatus->AddHP(1 - boss->actorStatus->GetHP());
    ASSERT_TRUE(player.PlayUntil([&] { return !boss || boss->actorStatus->IsDie(); }, 60));
    scene.Run(2.8f);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
    scene.Run(1.5f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
}

TEST(BossMoment, EachLeavesWhatOnlyHeDoes) {
    TestScene scene("loft");
    EnterRun(scene);
    VisitStage(scene, 10);
    const std::string map = StageDataManager::instance().GetCachedMap(StageManager::instance().playStage);
    const std::string& boss = BattleInstanceManager::instance().GetCachedMapTableData(map)->bossName;
    ASSERT_NE(boss, "");
    LevelUpIndicatorCanvas::Show(true, 0, 1, 0);
    const auto offer = LevelUpTest::Offered();
    EXPECT_EQ(std::ranges::count(offer[0]->leftBy, boss), 1) << boss << ": " << offer[0]->levelPackId;
    for (std::size_t i = 1; i < offer.size(); ++i)
        EXPECT_TRUE(offer[i]->leftBy.empty() || std::ranges::count(offer[i]->leftBy, boss)) << offer[i]->levelPackId;
    scene.Run(2);  // until the offer stands
}

// "2 Epic tools" were promised, and the skills lay over them as soon as they had landed.
TEST(BossMoment, OnOpenWaterHisPrizeIsReadFirst) {
    constexpr int kOpenWater = 18, kBossLamp = 6;
    TestScene scene("loft");
    EnterRun(scene);
    OpenChapter(scene, kOpenWater, true);
    for (int lamp = 1; lamp <= kBossLamp; ++lamp) VisitStage(scene, lamp);
    ASSERT_TRUE(StageManager::instance().bossStage());
    LevelUpIndicatorCanvas::Show(true, 1, 0, 0);  // as his fall does
    scene.Run(3.8f);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
    scene.Run(0.5f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
}
