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
    save().OnChangedStage(7);
    save().OnChangedExp(1234);
    save().OnChangedHpRatio(0.25f);
    save().OnChangedSpRatio(0.5f);
    save().OnChangedRemainLevelUpCount(2);
    save().OnChangedLevelPackData(R"({"Atk":2,"has___bars":1})");
    save().OnAddedDropItemId("Equip0101");
    save().OnAddedDropItemId("Equip3302");
    save().OnAddedDropGold(12.5f);
    save().OnAddedEliteMonsterIndex(3);

    Kill();
    Login();
    const int energy = wallet().energy;
    ASSERT_TRUE(save().IsCachedInProgressGame());
    EXPECT_NE(Enter(true), key);
    EXPECT_TRUE(save().IsLoadingInProgressGame());
    EXPECT_EQ(save().GetCachedStage(), 7);
    EXPECT_EQ(save().GetCachedExp(), 1234);
    EXPECT_EQ(save().GetCachedHpRatio(), 0.25f);
    EXPECT_EQ(save().GetCachedSpRatio(), 0.5f);
    EXPECT_EQ(save().GetCachedRemainLevelUpCount(), 2);
    EXPECT_EQ(save().GetCachedLevelPackData(), R"({"Atk":2,"has___bars":1})");
    EXPECT_EQ(save().GetCachedDropItemList(), (std::vector<std::string>{"Equip0101", "Equip3302"}));
    EXPECT_EQ(save().GetCachedDropGold(), 12.5f);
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
    save().OnChangedStage(4);
    Disturb("EnterGame", Backend::Disturbance::eKind::LostReply);
    api().RequestEnterGame(true, save().GetCachedEnterFlag(), {});
    Answer();
    Log::TakeErrors();

    Kill();
    Login();
    ASSERT_TRUE(save().IsCachedInProgressGame());
    Enter(true);
    EXPECT_EQ(save().GetCachedStage(), 4);
}

TEST_F(BattleSaveTest, ANewRunSeesNothingOfTheLastOne) {
    PlayAs("fog");
    Enter();
    save().OnChangedExp(500);
    save().OnChangedBattleActor("Actor1002");
    save().OnAddedDropItemId("Equip0101");
    Enter();
    EXPECT_EQ(save().GetCachedExp(), 0);
    EXPECT_EQ(save().GetCachedBattleActor(), "");
    EXPECT_TRUE(save().GetCachedDropItemList().empty());
    EXPECT_EQ(save().GetCachedStage(), 1);
    EXPECT_EQ(save().GetCachedHpRatio(), 1);
}
