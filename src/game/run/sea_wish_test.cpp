/*
 * Plays the wishes of Open Water through on a test account whose last lamp is already lit.
 * LightTheSea prepares that state for most tests, which then follow the sign into a stage, change
 * levels, or report further victories with OpenWater::Remember. The tests share singletons such as
 * PlayerData with the running scene, so what they write there takes effect at once, and the order
 * of changes and checks matters.
 */
#include "game/run/sea_wish.h"

#include <algorithm>

#include "data/json.h"
#include "data/record_names.h"
#include "data/stage_rows.h"
#include "data/utc_time.h"
#include "game/account/character_data.h"
#include "game/account/event_manager.h"
#include "game/account/hero_levels.h"
#include "game/account/open_water.h"
#include "game/account/player_data.h"
#include "game/account/quest_data.h"
#include "game/account/server_time.h"
#include "game/basics/current_scene.h"
#include "game/basics/table_data_manager.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/field/stage_data_manager.h"
#include "game/battle/field/stage_manager.h"
#include "game/battle/penalty_text.h"
#include "game/battle/player_actor.h"
#include "game/player_view_testing.h"
#include "game/run/gate_pillar.h"
#include "game/run/light_bearer_canvas.h"
#include "game/test_scene_testing.h"

namespace {

/// On the Landing, with all lamps lit by whoever leads.
void LightTheSea(TestScene& scene) {
    // The sea is the last chapter, and the account is put there before its lamp is remembered. The
    // restart comes after both, so the test begins with an account that has been loaded in this
    // state.
    const int sea = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    scene.backend->ChangeAccount(
        Json::Object({{"statistics", Json::Object({{"highestPlayChapter", sea}})},
                      {"userData", Json::Object({{"selectedChapter", std::to_string(sea)}})}}));
    OpenWater::Remember(OpenWater::LastLamp(), PlayerData::instance().mainCharacterId);
    scene.KillAndStartAgain();
    EventManager::instance().ForgetAccount();  // the end of the story has been told
    GatePillar::KeepWhoWalks(sea);             // else he is asked whether he is strong enough
}

}  // namespace

// The sign said "Take Jory", and whoever followed it walked as Pell again.
TEST(SeaWish, WhoFollowsTheSignIsAskedOnceWhoWalks) {
    // Both answers are tried, each in a fresh scene: first the leader stays, then he hands over to
    // the hero who was sent.
    for (const bool changes : {false, true}) {
        SCOPED_TRACE(changes);
        TestScene scene("veteran");
        LightTheSea(scene);
        const std::string leader = PlayerData::instance().mainCharacterId;
        // The id is copied now, because WhoIsSent answers null once the choice is made.
        ASSERT_TRUE(SeaWish::WhoIsSent());
        const std::string sent = SeaWish::WhoIsSent()->actorId;
        EXPECT_NE(SeaWish::Tell().find(CharacterData::GetLowNameByActorId(sent)), std::string::npos);
        GatePillar::SetOut();
        ASSERT_TRUE(scene.RunUntil([] { return LightBearerCanvas::IsShown(); }, 3));
        scene.Run(0.5f);
        EXPECT_EQ(CutTexts(), std::vector<std::string>());
        // Being asked must not change the leader yet; only the click below may do that.
        EXPECT_EQ(PlayerData::instance().mainCharacterId, leader);
        const CharacterData& next = *PlayerData::instance().GetCharacterData(changes ? sent : leader);
        // The promised level is worked out before the click. next is a reference to the live data,
        // so reading next.powerLevel afterwards shows what the click has done to it.
        const int level = std::max(LevelsInReach::BeforeWalk(next).last, next.powerLevel);
        const std::string choice = std::string("LightBearerCanvas/Panel/Choice/") + (changes ? "Lead" : "Stay");
        // Each choice has a second button that also raises levels, so the path becomes for example
        // "LightBearerCanvas/Panel/Choice/LeadGrow". Only where it is shown is its label checked
        // and the click sent there.
        const bool grows = TestScene::IsShown(choice + "Grow");
        if (grows)
            EXPECT_TRUE(
                TestScene::TextOf(choice + "Grow/Label").starts_with(CharacterData::GetLowNameByActorId(next.actorId)))
                << "nobody knows whose level it is";
        scene.Click(grows ? choice + "Grow" : choice);
        // The stage counts as reached only when the lobby is left and a stage plays; before that
        // playerActor may not be the one who walks.
        ASSERT_TRUE(scene.RunUntil(
            [] { return !CurrentScene::IsInLobby() && StageManager::Exists() && StageManager::instance().playStage; },
            12));
        EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorId, changes ? sent : leader);
        EXPECT_EQ(next.powerLevel, level) << "the button has promised it";
        EXPECT_FALSE(SeaWish::WhoIsSent()) << "he has said who walks";
    }
}

// After a victory at level 62 somebody was sent who had 49, with a bill for thirteen levels.
TEST(SeaWish, SendsNobodyWhoseLevelsHaveYetToBePaidFor) {
    TestScene scene("veteran");
    LightTheSea(scene);
    const PlayerData& player = PlayerData::instance();
    ASSERT_TRUE(SeaWish::WhoIsSent());
    // Thirteen levels go far beyond the three that IsNearWalker allows: if both had 49, the walker
    // now has 62, and 49 + 3 is less than that.
    player.GetCharacterData(player.mainCharacterId)->powerLevel += 13;
    EXPECT_FALSE(SeaWish::WhoIsSent());
    // WhoseTurn still names the hero, since the turn itself hasn't changed; the sign has to pass
    // over to another wish and leave his name out.
    EXPECT_EQ(SeaWish::Tell().find(CharacterData::GetLowNameByActorId(OpenWater::WhoseTurn()->actorId)),
              std::string::npos);
}

// "Take Eira", and on the way: "Pell would walk 25% faster here."
TEST(SeaWish, NobodyElseIsPraisedBesideWhomItHasSent) {
    TestScene scene("veteran");
    LightTheSea(scene);
    PlayerData& player = PlayerData::instance();
    // All heroes get the same level, so that a difference in levels can't sway the count.
    for (const CharacterDataPtr& hero : player.listCharacterData) hero->powerLevel = 30;
    // The hero whose turn it is leads here himself, as if the player had followed the sign.
    const std::string sent = player.mainCharacterId = OpenWater::WhoseTurn()->actorId;
    // Counts over the whole penalty table the rows for which somebody else would be recommended,
    // so the checks don't hang on one stage.
    const auto countPraise = [&] {
        return std::ranges::count_if(
            TableDataManager::instance().stagePenaltyTable.dataArray,
            [&](const StagePenaltyTableData& row) { return !TellWhoFitsHere(row, sent).empty(); });
    };
    EXPECT_EQ(countPraise(), 0);
    OpenWater::Remember(OpenWater::LastLamp(), sent);
    // This also proves that the zero above came from his turn, and not from a table in which
    // nobody is ever praised.
    EXPECT_GT(countPraise(), 0) << "he has his light";
    QuestData& errands = QuestData::instance();
    const int grade = TableDataManager::instance().FindActorTableData(sent)->grade;
    // All entries are the same errand for the hero's grade, so it doesn't matter which of them is
    // offered.
    const std::vector<QuestData::QuestInfo> list(2 * QuestData::DailyMaxCount, {0, "1", 9, 9, QuestData::Grade, grade});
    errands.OnRecvQuestData(
        Json::Object({{Record::kQuests, Json::Object({{"Value", QuestData::ToJson(list).Dump()}})},
                      {Record::kLastQuests, Json::Object({{"Value", UtcText(ServerTime::UtcNow())}})}}));
    errands.LateInitialize();
    // Step and index are set after LateInitialize, so that nothing done there can replace them;
    // together they make the first errand the running one.
    errands.currentQuestStep = QuestData::Proceeding;
    errands.currentQuestIndex = 0;
    EXPECT_EQ(countPraise(), 0) << "his errand asks for him";
}

TEST(SeaWish, NoTwoVictoriesInARowSayTheSame) {
    TestScene scene("veteran");
    LightTheSea(scene);
    std::string last;
    // Six rounds pass through turns of heroes and other wishes alike. As last starts empty, the
    // first round only asks that the sign says something.
    for (int win = 0; win < 6; ++win) {
        const std::string wish = SeaWish::Tell();
        EXPECT_NE(wish, last) << "victory " << win;
        last = wish;
        OpenWater::Remember(OpenWater::LastLamp(), PlayerData::instance().mainCharacterId);
    }
}

// Four walks in ten minutes ended with the same fight.
TEST(SeaWish, OnceTheSeaHasItsLampOthersWaitAtTheLastOneToo) {
    TestScene scene("veteran");
    const int sea = TableDataManager::instance().GetGlobalConstantInt("ChaosChapterLimit");
    PlayerData& player = PlayerData::instance();
    player.highestPlayChapter = player.selectedChapter = sea;
    player.chaosMode = true;
    std::vector<std::string> bosses;
    for (int walk = 0; walk < 5; ++walk) {
        // The old instance goes and a frame passes before each walk, so that the boss is chosen
        // anew and not read from the walk before.
        StageDataManager::DestroyInstance();
        scene.Frames(1);
        StageDataManager::instance().CalcNextStageInfo(sea, 1, sea, 0);
        const MapTableData* last = StageDataManager::instance().FindLastBoss();
        ASSERT_TRUE(last);
        bosses.push_back(last->bossName);
        StageDataManager::MeetBoss(bosses.back());
        // The first walk ends without a victory, so the second must meet the same boss. From then
        // on each walk is won, and walks 2 to 4 must differ from the one before.
        if (walk > 0) OpenWater::Remember(OpenWater::LastLamp(), player.mainCharacterId);
    }
    EXPECT_EQ(bosses[0], "TheSea");
    EXPECT_EQ(bosses[1], "TheSea") << "he has not won yet";
    // Only neighbours are compared; a boss may come back after another one.
    for (std::size_t walk = 2; walk < bosses.size(); ++walk) EXPECT_NE(bosses[walk], bosses[walk - 1]);
}
