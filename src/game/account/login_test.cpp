#include "game/account/account_testing.h"
#include "game/account/contents_manager.h"
#include "game/account/event_manager.h"

class LoginTest : public AccountTest {};

TEST_F(LoginTest, ANewPlayerStartsAtOnce) {
    Login(true);
    EXPECT_TRUE(player().newlyCreated);
    ASSERT_EQ(player().listCharacterData.size(), 1u);
    EXPECT_EQ(player().mainCharacterId, "Actor0201");
    EXPECT_FALSE(Executed("EnterGame"));
    Wait(4.2f);
    EXPECT_NE(api().serverEnterKey, "");
    Wait(30);
    EXPECT_NE(player().listCharacterData[0]->serverCharacterId, "");
}

/// Somebody else signs in on the same device.
TEST_F(LoginTest, ANewAccountHasNothingOfTheOneBefore) {
    Login(true);
    const std::string first = State();
    PlayAs("veteran");
    ASSERT_NE(State(), first);
    EventManager::instance().OnEventClearHighestChapter(ContentsManager::EquipOption, "");
    player().ResetData();
    device = "somebody else";
    Login(true);
    EXPECT_EQ(State(), first);
    EXPECT_FALSE(EventManager::instance().reservedOpenEquipOptionEvent);
    EXPECT_FALSE(EventManager::instance().IsStandbyClientEvent(EventManager::NewChapter));
}
