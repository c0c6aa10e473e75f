/*
 * Plays through both kinds of sign in a real lobby scene: the former leader who takes over at a
 * touch, and the newcomer whose page is opened instead. The tests change the account first, wait
 * until the scene shows it, and then ask both the sign on the screen and CompanySign::FindBearer.
 * The order of the steps matters, because the former leader is held in static state that carries
 * over from one scene to the next.
 */
#include "game/lobby/company_sign.h"

#include "engine/ui/widgets/text.h"
#include "game/account/experience_data.h"
#include "game/account/play_fab_api_manager.h"
#include "game/account/player_data.h"
#include "game/basics/text/ui_string.h"
#include "game/battle/battle_instance_manager.h"
#include "game/battle/player_actor.h"
#include "game/lobby/lobby_testing.h"
#include "game/player_view_testing.h"

namespace {

const std::string kSign = "GroundLanding/CompanySign";

// The sign may come a little after the scene, so it gets 5 seconds. Where none is expected, the
// whole time passes before the answer is false.
bool StandsThere(TestScene& scene) {
    return scene.RunUntil([] { return TestScene::IsShown(kSign); }, 5);
}

std::string NameOf(const std::string& actorId) {
    return CharacterData::GetLowNameByActorId(actorId);
}

}  // namespace

/// Nobody is stuck with somebody whom he only wanted to try.
TEST(CompanySign, WhoeverHasLedTakesOverAgainAtATouch) {
    TestScene scene("loft");
    EndTitle(scene);
    PlayerData& player = PlayerData::instance();
    const std::string mine = player.mainCharacterId, other = "Actor0201";
    // If both were the same hero, Watch would see no change and the rest would prove nothing.
    ASSERT_NE(mine, other);
    EXPECT_FALSE(StandsThere(scene)) << "there is nothing to say";
    PlayFabApiManager::instance().RequestSelectMainCharacter(other, [] { Scene::Load(); });
    // First the account has to change, then the scene is built anew; a look at the sign before
    // that could still meet the old one.
    ASSERT_TRUE(scene.RunUntil([&] { return player.mainCharacterId == other; }, 3));
    ASSERT_TRUE(scene.RunUntilBuilt());
    ASSERT_TRUE(StandsThere(scene));
    EXPECT_EQ(TestScene::TextOf(kSign + "/Plate/Name"), GetString("GameUI_BackToHero", NameOf(mine)));
    scene.Run(3);  // the chest calls, too
    scene.Click(kSign + "/Plate");
    ASSERT_TRUE(scene.RunUntil([&] { return player.mainCharacterId == mine; }, 3));
    ASSERT_TRUE(scene.RunUntilBuilt());
    // The hero on the ground must have changed too, not just the entry in the account.
    EXPECT_EQ(BattleInstanceManager::instance().playerActor->actorId, mine);
    // The way back made Actor0201 the former leader. Two leavings reach kWalksToDecide, so he is
    // forgotten as well.
    CompanySign::OnLeaving();
    CompanySign::OnLeaving();
    EXPECT_EQ(CompanySign::FindBearer(), "") << "he has decided";
}

/// And he isn't asked who walks: the page says what it takes.
TEST(CompanySign, WhoeverHasJustJoinedIsSeenOnHisPage) {
    TestScene scene("loft");
    PlayerData& player = PlayerData::instance();
    const std::string mine = player.mainCharacterId, newcomer = "Actor1039";
    // The size is noted before the hero is added, so he counts as joined since: with 3 aboard, 3
    // is noted and then there are 4.
    player.companyOnLeaving = player.listCharacterData.size();
    player.AddNewCharacter(newcomer, "", 1, false);
    EndTitle(scene);
    ASSERT_TRUE(StandsThere(scene));
    EXPECT_EQ(TestScene::TextOf(kSign + "/Plate/Name"), GetString("GameUI_TryHero", NameOf(newcomer)));
    scene.Click(kSign + "/Plate");
    ASSERT_TRUE(scene.RunUntil([] { return TestScene::IsShown("CharacterInfoCanvas"); }, 10));
    // Opening the page must not make the newcomer the leader.
    EXPECT_EQ(player.mainCharacterId, mine);
    GatePillar::KeepWhoWalks(player.selectedChapter);
    EXPECT_EQ(CompanySign::FindBearer(), "") << "he was offered on the page of the victory";
    // This takes the choice back, and the next line makes sure that he is offered again. Otherwise
    // the last check would pass without the trial having any part in it.
    GatePillar::KeepWhoWalks(0);
    ASSERT_EQ(CompanySign::FindBearer(), newcomer);
    // An entry under his id makes him count as tried, and that alone takes the sign from him.
    ExperienceData::instance().OnRecvData("{\"" + newcomer + "\": 2}");
    EXPECT_EQ(CompanySign::FindBearer(), "") << "he was tried out a moment ago";
}
