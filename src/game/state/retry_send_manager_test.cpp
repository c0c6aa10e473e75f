/*
 * Disturbs replies of the back end and checks what becomes of the requests: a lost one leads to a
 * question, those behind it wait their turn, and "No" or a refusal starts over. The tests answer
 * by calling the actions kept in g_neighbours.
 */
#include "game/state/account_testing.h"

namespace {
class RetryTest : public AccountTest {};
}  // namespace

/// Two reports at once, and both replies get lost.
TEST_F(RetryTest, NoRequestPushesAnotherOut) {
    PlayAs("veteran");
    Disturb("UpdateUserData", Backend::Disturbance::eKind::Error);
    Disturb("LockEquip", Backend::Disturbance::eKind::LostReply);
    const EquipDataPtr item = inventory().GetEquipListByType(0).back();
    int called = 0;
    api().RequestChangeChapter(2, [&] { ++called; });
    api().RequestLockEquip(item, true, [&] { ++called; });
    Answer();
    // The second request has not reached the back end: it waits while the question about the first
    // is open.
    EXPECT_EQ(Count("LockEquip"), 0);
    ASSERT_TRUE(g_neighbours.yes);
    EXPECT_FALSE(g_neighbours.waiting);
    // Taken out before it is called, so that the next ASSERT_TRUE proves a second question and not
    // a leftover of this one.
    std::exchange(g_neighbours.yes, {})();
    Answer(4);
    EXPECT_EQ(player().selectedChapter, 2);
    ASSERT_TRUE(g_neighbours.yes);
    std::exchange(g_neighbours.yes, {})();
    Answer();
    EXPECT_TRUE(item->isLock);
    // Two requests and two callbacks in all, although both had to be repeated.
    EXPECT_EQ(called, 2);
    EXPECT_FALSE(g_neighbours.waiting);
}

/// "No" starts over. What still comes in from before counts for nothing.
TEST_F(RetryTest, NoStartsOver) {
    PlayAs("veteran");
    Disturb("UpdateUserData", Backend::Disturbance::eKind::Error);
    api().RequestChangeChapter(2, {});
    Answer();
    backend->Disturb("PowerLevelUp", {Backend::Disturbance::eKind::Error, 0, 1123, 503});
    // Still under way when "No" is chosen. Its callback fails the test if it runs, and its error
    // must not bring up a dialog.
    api().RequestCharacterPowerLevelUp(player().listCharacterData[0], 100, [] { FAIL(); });
    std::exchange(g_neighbours.no, {})();
    Answer();
    EXPECT_FALSE(player().loginned);
    EXPECT_TRUE(player().checkRestartScene);
    EXPECT_FALSE(g_neighbours.ok);
}

TEST_F(RetryTest, ARefusalChangesNothingAndStartsOver) {
    PlayAs("veteran");
    const std::string before = State();
    Disturb("PowerLevelUp", Backend::Disturbance::eKind::Refusal);
    api().RequestCharacterPowerLevelUp(player().listCharacterData[0], 100, [] { FAIL(); });
    EXPECT_TRUE(g_neighbours.waiting);
    Answer();
    EXPECT_FALSE(g_neighbours.waiting);
    EXPECT_EQ(State(), before);
    ASSERT_TRUE(g_neighbours.ok);
    g_neighbours.ok();
    Answer();
    EXPECT_FALSE(player().loginned);
}
