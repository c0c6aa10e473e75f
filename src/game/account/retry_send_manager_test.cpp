/*
 * Drives the retry queue through the account API while chosen back end calls fail, are refused or
 * lose their reply, and drives the batch calls directly. Disturb sets up the fault, Answer lets
 * replies come in, and the Dialogs helpers press the buttons. The checks then compare the player's
 * data, the dialog that is up and the waiting screen.
 */
#include "game/account/retry_send_manager.h"
#include "game/account/account_testing.h"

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
    // The second request has not left yet, because the first one failed and still holds the front
    // of the queue.
    EXPECT_EQ(Count("LockEquip"), 0);
    ASSERT_TRUE(Dialogs::Ask());
    EXPECT_FALSE(WaitingNetworkCanvas::IsShow());
    Dialogs::Yes();
    Answer(4);
    // The resent first request has succeeded and let the second one go, whose lost reply brings
    // the next question.
    EXPECT_EQ(player().selectedChapter, 2);
    ASSERT_TRUE(Dialogs::Ask());
    Dialogs::Yes();
    Answer();
    EXPECT_TRUE(item->isLock);
    // Both requests went out twice, yet each callback may run only once.
    EXPECT_EQ(called, 2);
    EXPECT_FALSE(WaitingNetworkCanvas::IsShow());
}

/// "No" starts over. What still comes in from before counts for nothing.
TEST_F(RetryTest, NoStartsOver) {
    PlayAs("veteran");
    Disturb("UpdateUserData", Backend::Disturbance::eKind::Error);
    api().RequestChangeChapter(2, {});
    Answer();
    backend->Disturb("PowerLevelUp", {Backend::Disturbance::eKind::Error, 0, 1123, 503});
    // Sent while the question is still open, so its error comes in after "No" and must neither
    // call back nor bring up a message.
    api().RequestCharacterPowerLevelUp(player().listCharacterData[0], 100, [] { FAIL(); });
    Dialogs::No();
    Answer();
    EXPECT_FALSE(player().loginned);
    EXPECT_TRUE(player().checkRestartScene);
    EXPECT_FALSE(Dialogs::Tell());
}

TEST_F(RetryTest, ARefusalChangesNothingAndStartsOver) {
    PlayAs("veteran");
    // A refusal is an answer and not a lost request, so the player gets a message with "Ok"
    // instead of the question, and the state must match this snapshot.
    const std::string before = State();
    Disturb("PowerLevelUp", Backend::Disturbance::eKind::Refusal);
    api().RequestCharacterPowerLevelUp(player().listCharacterData[0], 100, [] { FAIL(); });
    EXPECT_TRUE(WaitingNetworkCanvas::IsShow());
    Answer();
    EXPECT_FALSE(WaitingNetworkCanvas::IsShow());
    EXPECT_EQ(State(), before);
    ASSERT_TRUE(Dialogs::Tell());
    Dialogs::Ok();
    Answer();
    EXPECT_FALSE(player().loginned);
}

/// Else nothing would tell the player any more why nothing works.
TEST_F(RetryTest, AMessageThatAnotherDialogHasHiddenComesAgain) {
    PlayAs("veteran");
    api().HandleCommonError();
    OkCanvas::instance().ShowCanvas(true, "Notice", "Something else");
    // This closes the other message, which had taken the canvas from the first. The next error
    // must therefore not assume that its own message is still up.
    Dialogs::Ok();
    EXPECT_FALSE(Dialogs::Tell());
    api().HandleCommonError();
    EXPECT_TRUE(Dialogs::Tell());
}

/// Else the other answer would be lost, or all that is asked for later would wait for ever.
TEST_F(RetryTest, QuestionsTakeTurns) {
    PlayAs("veteran");
    Disturb("UpdateUserData", Backend::Disturbance::eKind::Error);
    int answers = 0;
    const auto askSomethingElse = [&] {
        YesNoCanvas::instance().ShowCanvas(true, "Notice", "Something else", "Yes", {}, [&] { ++answers; });
    };
    askSomethingElse();
    api().RequestChangeChapter(2, {});
    Answer();
    // Answers the other question, which was there first; the one about the failed request has been
    // waiting behind it.
    Dialogs::No();
    EXPECT_EQ(answers, 1);
    Answer();
    ASSERT_TRUE(Dialogs::Ask());
    // Now the other question covers the one about the request, which must come back once this is
    // answered.
    askSomethingElse();
    Dialogs::No();
    Answer();
    ASSERT_TRUE(Dialogs::Ask());
    Dialogs::Yes();
    Answer();
    EXPECT_EQ(player().selectedChapter, 2);
    EXPECT_FALSE(Dialogs::Ask());
}

TEST_F(RetryTest, SeveralAtOnceAskOnlyOnce) {
    RetrySendManager& retry = RetrySendManager::instance();
    std::vector<int> sent(3);
    retry.RequestActionList({[&] { ++sent[0]; }, [&] { ++sent[1]; }, [&] { ++sent[2]; }}, true);
    retry.OnFailureForList(0);
    retry.OnSuccessForList(1);
    retry.OnFailureForList(2);
    ASSERT_TRUE(Dialogs::Ask());
    Dialogs::Yes();
    EXPECT_FALSE(Dialogs::Ask());
    // Actions 0 and 2 failed and ran twice; action 1 succeeded and is not sent again.
    EXPECT_EQ(sent, (std::vector{2, 1, 2}));
    // The waiting screen stays until both resent actions have reported.
    EXPECT_TRUE(WaitingNetworkCanvas::IsShow());
    retry.OnSuccessForList(0);
    retry.OnSuccessForList(2);
    EXPECT_FALSE(WaitingNetworkCanvas::IsShow());
}
