#include "game/lobby/hero_trial_canvas.h"

#include "engine/ui/widgets/text.h"
#include "game/account/event_manager.h"
#include "game/account/player_data.h"
#include "game/basics/holds_player.h"
#include "game/basics/screens/stack_canvas.h"
#include "game/basics/screens/ui_instance_manager.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/actor_status.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/monster_actor.h"
#include "game/battle/player_actor.h"
#include "game/battle/player_ai.h"
#include "game/lobby/hero_choice.h"
#include "game/lobby/lobby_testing.h"
#include "game/lobby/recruit_canvas.h"
#include "game/run/road_player_testing.h"

namespace {

const std::string kEnding = "HeroTrialCanvas/Ending/Panel/Choice/";

void BeginTrial(TestScene& scene, const std::string& actorId) {
    EndTitle(scene);
    HeroTrialCanvas::Begin(actorId);
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("HeroTrialCanvas/Lesson"); }, 10));
}

bool IsFree() {
    return !HeroTrialCanvas::IsShown() && !StackCanvas::IsStacked() && !HoldsPlayer::IsAny();
}

}  // namespace

TEST(HeroTrial, WhoeverWantsToTryANewHeroFightsWithHimAndThenSaysWhoWalks) {
    for (const char* answer : {"Lead", "Stay"}) {
        SCOPED_TRACE(answer);
        TestScene scene("loft");
        EndTitle(scene);
        RoadPlayer player(scene);
        PlayerData& account = PlayerData::instance();
        const std::string leader = account.mainCharacterId, newcomer = "Actor0104";
        UIInstanceManager::instance().ShowCanvasAsync("RecruitCanvas",
                                                      [=] { RecruitCanvas::instance().ShowCanvas(newcomer); });
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("RecruitCanvas/Panel/Trial/Try"); }));
        scene.Run(1);
        scene.Click("RecruitCanvas/Panel/Trial/Try");
        ASSERT_TRUE(scene.RunUntil([] { return bool(BattleInstanceManager::instance().experienceActor); }, 20));
        EXPECT_EQ(BattleInstanceManager::instance().experienceActor->actorId, newcomer);
        EXPECT_EQ(account.mainCharacterId, leader) << "he was not asked yet";
        ASSERT_TRUE(player.PlayUntil([] { return TestScene::IsShown(kEnding + "Lead"); }, 45));
        scene.Run(0.5f);
        scene.Click(kEnding + answer);
        ASSERT_TRUE(scene.RunUntil(&IsFree, 10));
        const std::string& chosen = std::string(answer) == "Lead" ? newcomer : leader;
        EXPECT_EQ(account.mainCharacterId, chosen);
        EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorId, chosen);
        EXPECT_TRUE(BattleInstanceManager::instance().playerActor->object().activeInHierarchy());
    }
}

TEST(HeroTrial, EverybodyBeatsAllWhoCome) {
    constexpr float kInTime = 36;
    TestScene scene("veteran");
    EndTitle(scene);
    RoadPlayer player(scene);
    for (const ActorTableData& hero : TableDataManager::instance().actorTable.dataArray) {
        SCOPED_TRACE(hero.actorId);
        if (!PlayerData::instance().ContainsActor(hero.actorId))
            PlayerData::instance().AddNewCharacter(hero.actorId, "", 5, false);
        HeroTrialCanvas::Begin(hero.actorId);
        EXPECT_TRUE(player.PlayUntil([] { return TestScene::IsShown(kEnding + "Stay"); }, kInTime));
        ASSERT_TRUE(player.PlayUntil(&IsFree, 20));
    }
}

TEST(HeroTrial, TheGoldenButtonNeverStandsForWhoeverIsWeakerOnTheNextRoad) {
    struct Case {
        int levelsMore;
        bool isGolden;
    };
    for (const auto& [levelsMore, isGolden] : {Case{-1, false}, Case{0, true}, Case{1, true}}) {
        SCOPED_TRACE(levelsMore);
        TestScene scene("loft");
        PlayerData& player = PlayerData::instance();
        const std::string newcomer = "Actor0201";
        player.selectedChapter = 1;  // spares everybody
        player.GetCharacterData(newcomer)->powerLevel =
            player.GetCharacterData(player.mainCharacterId)->powerLevel + levelsMore;
        BeginTrial(scene, newcomer);
        scene.Click("HeroTrialCanvas/Lesson/Enough");
        ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown(kEnding + "Lead"); }, 10));
        EXPECT_EQ(TestScene::IsShown(kEnding + "Lead/Best"), isGolden);
        EXPECT_EQ(TestScene::IsShown(kEnding + "Stay/Best"), !isGolden);
    }
}

TEST(HeroTrial, ARoadThatWeakensOneOfTwoEqualsIsForTheOther) {
    TestScene scene("veteran");
    PlayerData& player = PlayerData::instance();
    std::string weak, spared;
    for (player.selectedChapter = 1; player.selectedChapter < 18; ++player.selectedChapter) {
        weak = spared = "";
        for (const CharacterDataPtr& hero : player.listCharacterData)
            (HeroChoice::WeaknessAhead(hero->actorId).empty() ? spared : weak) = hero->actorId;
        if (!weak.empty() && !spared.empty()) break;
    }
    ASSERT_FALSE(weak.empty() || spared.empty());
    player.GetCharacterData(weak)->powerLevel = player.GetCharacterData(spared)->powerLevel;
    EXPECT_FALSE(HeroChoice::DoesAsWell(weak, spared));
    EXPECT_TRUE(HeroChoice::DoesAsWell(spared, weak));
}
