#include "game/battle/perks/level_up_indicator_canvas.h"

#include <algorithm>
#include <map>
#include <set>

#include "data/json.h"
#include "engine/core/game_time.h"
#include "engine/render/scene/camera.h"
#include "engine/ui/events/hand.h"
#include "engine/ui/layout/rect.h"
#include "engine/ui/widgets/image.h"
#include "engine/ui/widgets/text.h"
#include "game/account/client_save_data.h"
#include "game/account/player_data.h"
#include "game/basics/table_data_manager.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/actor_status.h"
#include "game/battle/affector/status_affectors.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/battle_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/perks/level_up_indicator_button.h"
#include "game/battle/player_actor.h"
#include "game/battle/skill_processor.h"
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
    static std::vector<const LevelPackTableData*> Offered() {
        std::vector<const LevelPackTableData*> offer;
        const Json saved = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
        for (const Json& id : saved.elements())
            offer.push_back(TableDataManager::instance().FindLevelPackTableData(id.ToText()));
        return offer;
    }
    static int Perks() {
        int count = 0;
        for (const auto& [id, pack] : Hero().skillProcessor->dicLevelPack()) count += pack.stackCount;
        return count;
    }

    TestScene scene{"veteran"};
    RoadPlayer player{scene};
};

}  // namespace

TEST_F(LevelUpTest, TheStageWaitsForEveryChoice) {
    const int before = Perks();
    Win(2);
    Win(0, 1);
    LevelUpIndicatorCanvas::SetTargetLevelUpCount(3);
    Choose();
    Choose();
    EXPECT_TRUE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_FALSE(GatePillar::IsShown());
    EXPECT_EQ(TestScene::TextOf("LevelUpIndicatorCanvas/Content/Title"), GetString("GameUI_BossClearReward"));
    Choose();
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    EXPECT_TRUE(scene.RunUntil([] { return GatePillar::IsShown(); }, 2));
    EXPECT_EQ(Perks(), before + 3);
}

// By the third menu in a row nobody reads any more.
TEST_F(LevelUpTest, ARoomWithoutEndBringsTwoChoicesAndTheNextOneAThird) {
    StageManager& stage = StageManager::instance();
    const int level = stage.playerLevel();
    stage.AddExp(1000);
    EXPECT_EQ(stage.playerLevel(), level + 2);
    stage.AddExp(1);
    EXPECT_EQ(stage.playerLevel(), level + 3);
}

// Under the thumb, and the hero above them.
TEST_F(LevelUpTest, TheCardsHideNobody) {
    Win(1);
    scene.Run(2);
    const float title = Hand::PixelOf(*Hand::Find("LevelUpIndicatorCanvas/Content/Title")).y;
    EXPECT_GT(Camera::main()->WorldToScreenPoint(Hero().transform().position()).y, title);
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
    scene.Click("LevelUpIndicatorCanvas/Content/Refresh");
    EXPECT_EQ(battle.GetClearPoint(), 1);
    EXPECT_TRUE(TestScene::IsShown("ToastCanvas"));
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
        EXPECT_EQ(TestScene::IsShown(kNote), isTold) << battle.GetClearPoint();
        Choose();
        scene.Run(1);
        battle.AddClearPoint(1);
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
    scene.KillAndStartAgain();
    scene.Run(1);
    scene.Click("YesNoCanvas/Panel/No");
    ASSERT_TRUE(player.PlayUntil([] { return StageManager::instance().playStage == 1; }, 60));
    Win(1);
    for (const LevelPackTableData* pack : Offered())
        EXPECT_TRUE(std::ranges::none_of(first, [&](const auto* old) { return old->levelPackId == pack->levelPackId; }))
            << pack->levelPackId;
}

TEST_F(LevelUpTest, ACardSaysWhatItDoesWithAnother) {
    constexpr const char* kPartner = "LevelUpIndicatorCanvas/Content/Cards/First/Pips/Partner";
    Win(1);
    scene.Run(2);
    EXPECT_FALSE(TestScene::IsShown(kPartner));
    Hero().skillProcessor->AddLevelPack("BrightSteps", false, 0);
    LevelUpIndicatorCanvas::instance().buttonList[0]->SetInfo(
        *TableDataManager::instance().FindLevelPackTableData("LastEmbers"), 1);
    EXPECT_EQ(TestScene::TextOf(kPartner), "With Hot Footprints: your trail burns");
}

TEST_F(LevelUpTest, WhatTwoSkillsDoTogetherFitsOnTheCard) {
    constexpr float kTimes = 60;  // "×2" in the corner
    Win(1);
    scene.Run(2);
    const LevelUpIndicatorButton& card = *LevelUpIndicatorCanvas::instance().buttonList[0];
    const Rect& words = card.partnerText->object().Need<Rect>();
    const Rect& whole = card.object().Need<Rect>();
    const TableDataManager& tables = TableDataManager::instance();
    const auto nameOf = [&](const std::string& id) { return GetString(tables.FindLevelPackTableData(id)->nameId); };
    for (const Ref<Image>& pip : card.levelPipList) pip->object().SetActive(false);
    std::set<std::string> lines;
    for (const LevelPackTableData& row : tables.levelPackTable.dataArray) {
        for (const std::string& other : row.goesWith)
            for (const std::string& own : {row.levelPackId, other})
                lines.insert(
                    GetString("GameUI_GoesWith", nameOf(own), GetString("PerkWith_" + row.levelPackId + "_" + other)));
        if (row.goesWith.size() == 2 && !row.effectAddress.empty())
            lines.insert(GetString("GameUI_GoesWithBoth", nameOf(row.goesWith[0]), nameOf(row.goesWith[1])));
    }
    for (const std::string& line : lines) {
        card.partnerText->object().SetActive(true);
        card.partnerText->text = line;
        scene.Frames(1);
        const float right = words.transform().TransformPoint(Vec3(words.area().max, 0)).x;
        EXPECT_LT(whole.transform().InverseTransformPoint({right, 0, 0}).x, whole.area().max.x - kTimes) << line;
    }
}

TEST_F(LevelUpTest, ACardSaysInOneLineWhatGetsBetter) {
    Win(1);
    scene.Run(2);
    LevelUpIndicatorButton& card = *LevelUpIndicatorCanvas::instance().buttonList[0];
    const TableDataManager& tables = TableDataManager::instance();
    card.SetInfo(*tables.FindLevelPackTableData("BowWave"), 2);
    EXPECT_NE(card.descriptionText->text.find("0.5 › <color"), std::string::npos) << card.descriptionText->text;
    for (const char* language : {"ENG", "KOR"}) {
        UIString::instance().Initialize(language);
        for (const LevelPackTableData& row : tables.levelPackTable.dataArray)
            for (int level = 1; level <= row.max && !row.exclusive; ++level) {
                card.SetInfo(row, level);
                const float width = card.descriptionText->object().Need<Rect>().area().size().x;
                EXPECT_LT(card.descriptionText->Measure().x * 0.85f, width) << card.descriptionText->text;
            }
    }
}

TEST_F(LevelUpTest, TheFirstChoiceShowsWhatTheChapterBrings) {
    StageManager::instance().playChapter = 12;
    Win(1);
    scene.Run(2);
    const Json offer = Json::ParseOrNull(ClientSaveData::instance().randomLevelPackData());
    EXPECT_EQ(offer[0].ToText(), "JumpingFish");
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/First/New"));
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/Second/New"));
}

TEST_F(LevelUpTest, NoCardComesUpAfterTheChoice) {
    Win(1);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/Second"); }, 2));
    scene.Run(0.15f);
    scene.Click("LevelUpIndicatorCanvas/Content/Cards/First");
    EXPECT_FALSE(LevelUpIndicatorCanvas::IsShow());
    scene.Run(0.18f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title")) << "it fades";
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Cards/Third"));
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
    constexpr const char* kOwn = "LevelUpIndicatorCanvas/Own";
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
    ASSERT_TRUE(player.PlayUntil([] { return LevelUpIndicatorCanvas::IsShow(); }, 60));
    scene.Run(2.8f);
    EXPECT_FALSE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
    scene.Run(0.5f);
    EXPECT_TRUE(TestScene::IsShown("LevelUpIndicatorCanvas/Content/Title"));
}
