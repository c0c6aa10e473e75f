/*
 * Drives the save of a battle through kills of the program, new logins and entries, against a back
 * end the test can disturb. Enter sends the request, lets the answer arrive and returns the enter
 * key the API then holds. The tests write the fields of the save directly, as a running battle
 * would, and read them back through the same object. What has to survive a kill is written before
 * Kill and checked after Login and Enter(true), for a resumed entry needs the cached flag of the
 * one before.
 */
#include "game/account/account_testing.h"

namespace {

class BattleSaveTest : public AccountTest {
public:
    ClientSaveData& save() { return ClientSaveData::instance(); }

    std::string Enter(bool resumed = false) {
        bool refused = false;
        api().RequestEnterGame(resumed, resumed ? save().GetCachedEnterFlag() : "",
                               [&](bool serverFailure) { refused = serverFailure; });
        Answer();
        EXPECT_FALSE(refused) << backend->executed().back().outcome;
        return api().serverEnterKey;
    }
};

}  // namespace

TEST_F(BattleSaveTest, AKilledBattleGoesOnWhereItWas) {
    PlayAs("fog");
    const std::string key = Enter();
    save().stage = 7;
    save().exp = 1234;
    // Quarters and halves are exact in binary, so the ratios and the 12.5 gold can be compared for
    // equality after they have been stored and read.
    save().hpRatio = 0.25f;
    save().spRatio = 0.5f;
    save().remainLevelUpCount = 2;
    save().levelPackData = R"({"Atk":2,"has___bars":1})";
    save().OnAddedDropItemId("Equip0101");
    save().OnAddedDropItemId("Equip3302");
    save().dropGold += 12.5f;
    save().OnAddedEliteMonsterIndex(3);

    Kill();
    Login();
    // Taken after the new login and before the battle is resumed, so the last check shows that
    // neither resuming nor ending it has cost energy at the back end.
    const int energy = wallet().energy;
    ASSERT_TRUE(save().IsCachedInProgressGame());
    EXPECT_NE(Enter(true), key);
    EXPECT_TRUE(save().IsLoadingInProgressGame());
    EXPECT_EQ(save().stage(), 7);
    EXPECT_EQ(save().exp(), 1234);
    EXPECT_EQ(save().hpRatio(), 0.25f);
    EXPECT_EQ(save().spRatio(), 0.5f);
    EXPECT_EQ(save().remainLevelUpCount(), 2);
    EXPECT_EQ(save().levelPackData(), R"({"Atk":2,"has___bars":1})");
    EXPECT_EQ(save().GetCachedDropItemList(), (std::vector<std::string>{"Equip0101", "Equip3302"}));
    EXPECT_EQ(save().dropGold(), 12.5f);
    EXPECT_EQ(save().GetCachedEliteMonsterIndexList(), std::vector{3});

    api().RequestEndGame(false, true, 5, 6, 12, 0, save().GetCachedDropItemList(), {});
    Answer();
    EXPECT_FALSE(save().IsCachedInProgressGame());
    LoginAgain();
    EXPECT_EQ(wallet().energy, energy);
}

TEST_F(BattleSaveTest, KilledBeforeTheNewKeyWasSavedItStillGoesOn) {
    PlayAs("fog");
    Enter();
    save().stage = 4;
    // The second entry loses its answer, so the program is killed with the flag of the first one.
    // The battle must still be found, and Enter(true) must bring back stage 4.
    Disturb("EnterGame", Backend::Disturbance::eKind::LostReply);
    api().RequestEnterGame(true, save().GetCachedEnterFlag(), {});
    Answer();
    Log::TakeErrors();

    Kill();
    Login();
    ASSERT_TRUE(save().IsCachedInProgressGame());
    Enter(true);
    EXPECT_EQ(save().stage(), 4);
}

TEST_F(BattleSaveTest, TheWellHasNothingOfTheStageWhereHeFell) {
    PlayAs("fog");
    Enter();
    save().lastPowerSourceStage = 5;
    save().stage = 8;
    save().stagePenalty = "Rust";
    save().OnAddedEliteMonsterIndex(3);
    save().ReturnToLastPowerSource();
    EXPECT_EQ(save().stage(), 5);
    EXPECT_EQ(save().stagePenalty(), "");
    EXPECT_TRUE(save().GetCachedEliteMonsterIndexList().empty());
}

TEST_F(BattleSaveTest, ANewRunSeesNothingOfTheLastOne) {
    PlayAs("fog");
    Enter();
    save().exp = 500;
    save().battleActor = "Actor1002";
    save().OnAddedDropItemId("Equip0101");
    // An entry that is not resumed puts the fields back to their starting values: stage 1 and full
    // health, not zero for all.
    Enter();
    EXPECT_EQ(save().exp(), 0);
    EXPECT_EQ(save().battleActor(), "");
    EXPECT_TRUE(save().GetCachedDropItemList().empty());
    EXPECT_EQ(save().stage(), 1);
    EXPECT_EQ(save().hpRatio(), 1);
}
