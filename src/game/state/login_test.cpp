/*
 * Logs in as a new player and checks that his character is there before EnterGame has run, while
 * the server's keys follow later.
 */
#include "game/state/account_testing.h"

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
