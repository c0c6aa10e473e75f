/*
 * Tests the back end through its calls, with the clock, the player and the small tables that
 * PlayerSession supplies. Each test starts with its own store in memory and the account of
 * "device" signed in; Play changes to a prepared account, and adding to `now` moves the time that
 * the next call sees. Refuses compares the stored state before and after, so a refusal that leaves
 * a trace fails as well.
 */
#include "backend/backend.h"

#include "backend/backend_testing.h"
#include "data/utc_time.h"

namespace {

class BackendCalls : public BackendTest {
protected:
    int Error(const std::string& path, const Json& request) { return backend.Execute(path, request).errorCode; }
    // Reports differ in nothing but the key, so two of them with the same key are the same
    // request.
    Json End(const std::string& key) {
        return Json::Object({{"Flg", key},
                             {"Cl", 1},
                             {"Cha", "0"},
                             {"Plch", 0},
                             {"St", 9},
                             {"Go", 20},
                             {"Se", 0},
                             {"Qst", 0},
                             {"Lst", Json::Array()},
                             {"LstCs", ""}});
    }
    std::string Enter() { return Ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}})).ToText(); }
};

}  // namespace

TEST_F(BackendCalls, StartANewPlayerWithTheFirstCharacter) {
    const Json login = Login("another device");
    EXPECT_TRUE(login["NewlyCreated"].ToBool());
    EXPECT_EQ(login["CharacterList"][0]["CharacterName"].ToText(), "Actor0201");
    EXPECT_EQ(login["UserVirtualCurrency"]["EN"].ToInt(), 30);
    // The fallback of -1 makes a missing field fail, as 0 is the value expected.
    EXPECT_EQ(login["UserVirtualCurrencyRechargeTimes"]["EN"]["SecondsToRecharge"].ToInt(-1), 0) << "it is full";
    EXPECT_EQ(login["PlayerStatistics"].size(), 3u);
    EXPECT_FALSE(Login("another device")["NewlyCreated"].ToBool());
    EXPECT_NE(Login("device")["PlayFabId"], login["PlayFabId"]);
}

TEST_F(BackendCalls, NeedASignedInPlayer) {
    Backend fresh({}, SmallRules());
    EXPECT_EQ(fresh.Execute("GetUserInventory", {}).errorCode, kNotSignedIn);
    const Json unknown = Json::Object({{"CustomId", "nobody"}, {"CreateAccount", false}});
    // CreateAccount is false, so SignIn throws before _account is set, and the call after it meets
    // account 0 again.
    EXPECT_EQ(fresh.Execute("LoginWithCustomID", unknown).errorCode, kUnknownAccount);
    EXPECT_EQ(fresh.Execute("GetUserInventory", {}).errorCode, kNotSignedIn) << "a failed login signs nobody in";
}

TEST_F(BackendCalls, KeepTheRunOfAFirstClear) {
    const std::string key = Enter();
    const Json answer = Ask("EndGame", End(key));
    EXPECT_EQ(answer["adChrId"].ToText(), CharacterId("Actor1002"));
    EXPECT_EQ(UserData("mainCharacterId"), "Actor0201") << "the player says who leads";
    // Taken after the first report, so that the comparison below shows what the second one would
    // add.
    const Json before = State();
    EXPECT_EQ(Ask("EndGame", End(key)), answer) << "a repeated report gets the same answer";
    EXPECT_TRUE(State() == before) << "and is booked once";
    EXPECT_TRUE(Refuses("EndGame", End("0123456789abcdef")));
}

TEST_F(BackendCalls, ResumeARunWithTheKeyThatWasSaved) {
    Play("rich");
    const auto resume = [](const std::string& key) { return Json::Object({{"ByCrash", 1}, {"Flg", key}}); };
    const std::string first = Enter();
    const std::string second = Ask("EnterGame", resume(first)).ToText();
    EXPECT_EQ(second.size(), first.size());
    EXPECT_NE(second, first);
    // The first key still works after it has been exchanged once. The third takes the place of the
    // second, which is refused from then on.
    const std::string third = Ask("EnterGame", resume(first)).ToText();
    EXPECT_NE(third, "1") << "the device was killed before it saved the second key";
    EXPECT_TRUE(Refuses("EnterGame", resume(second)));
    EXPECT_TRUE(Refuses("EnterGame", resume("")));
    Ask("CancelGame");
    EXPECT_TRUE(Refuses("EnterGame", resume(third)));
}

TEST_F(BackendCalls, AreDisturbedAsATestWants) {
    using Disturbance = Backend::Disturbance;
    Play("rich");
    const Json buy = Json::Object({{"ItemId", "gold1"}, {"Price", 30}, {"VirtualCurrency", "DI"}});
    // The two wait in line: the first PurchaseItem meets the error, the second the lost reply with
    // 3 frames of delay. The calls that Balance makes bear other names and use up neither.
    backend.Disturb("PurchaseItem", {Disturbance::eKind::Error});
    backend.Disturb("PurchaseItem", {Disturbance::eKind::LostReply, 3});
    backend.Disturb("BuyShopSlot", {Disturbance::eKind::Refusal});
    EXPECT_EQ(Error("PurchaseItem", buy), kServiceUnavailable);
    // The error is thrown before Carry, so all 100000 are still there; the lost reply comes after
    // the commit and costs the 30 of the price.
    EXPECT_EQ(Balance("DI"), 100000);
    const BackendAnswer lost = backend.Execute("PurchaseItem", buy);
    EXPECT_EQ(lost.errorCode, kServiceUnavailable);
    EXPECT_EQ(lost.delayFrames, 3);
    EXPECT_EQ(Balance("DI"), 99970) << "carried out, only the reply is gone";
    EXPECT_TRUE(Refuses("BuyShopSlot", Json::Object({{"Lv", 1}})));
    EXPECT_EQ(Ask("BuyShopSlot", Json::Object({{"Lv", 1}})).ToText(), "0") << "only the next call";
    EXPECT_EQ(backend.executed().back().name, "BuyShopSlot");
    EXPECT_EQ(backend.executed().back().outcome, "done");
}

TEST_F(BackendCalls, LinkAnIdentityThatTheProviderVouchesFor) {
    const Json code = Json::Object({{"ServerAuthCode", "code of Ann"}});
    // The fixture has no identityOf, so ExternalIdentity ends up with an empty identity for this
    // code.
    EXPECT_EQ(Error("LinkGoogleAccount", code), kUnknownIdentity) << "nobody vouches for anything";

    PlayerSession session({.identityOf = [](const std::string& auth) {
        return auth == "code of Ann" ? std::string("Ann") : std::string();
    }});
    const Json mine = session.Login()["PlayFabId"];
    EXPECT_EQ(session.backend.Execute("UnlinkCustomID", Json::Object({{"CustomId", ""}})).errorCode, kInvalidRequest)
        << "nobody could sign in any more";
    session.Get("LinkGoogleAccount", code);
    session.Get("UnlinkCustomID", Json::Object({{"CustomId", ""}}));
    // The device id is free now, so this login opens a second account and leaves it signed in. The
    // external identity still belongs to the first, which is why linking it below is turned down
    // and logging in with it leads back to `mine`.
    EXPECT_NE(session.Login()["PlayFabId"], mine) << "the device starts anew";
    EXPECT_EQ(session.backend.Execute("LinkGoogleAccount", code).errorCode, kIdentityTaken);
    EXPECT_EQ(session.Get("LoginWithGoogleAccount", code)["PlayFabId"], mine);
}

TEST_F(BackendCalls, CreditProductsOnlyInTheTestStore) {
    EXPECT_EQ(Error("CreditProduct", Json::Object({{"ProductId", "diamonds1"}})), kInvalidRequest);
    PlayerSession session({.testStore = true});
    const Json balances = session.Get("CreditProduct", Json::Object({{"ProductId", "package1"}}))["VirtualCurrency"];
    EXPECT_EQ(balances["DI"].ToInt(), 80);
    // A new player holds 30, where recharging ends, so credited energy goes beyond that limit.
    EXPECT_EQ(balances["EN"].ToInt(), 40);

    const Json paid = Json::Object({{"ProductId", "diamonds1"}, {"Receipt", "r1"}});
    const int credited = session.Get("CreditProduct", paid)["VirtualCurrency"]["DI"].ToInt();
    EXPECT_GT(credited, 80);
    // Another receipt comes in between, so remembering the last one alone would not be enough.
    session.Get("CreditProduct", Json::Object({{"ProductId", "scrolls"}, {"Receipt", "r2"}}));
    EXPECT_EQ(session.Get("CreditProduct", paid)["VirtualCurrency"]["DI"].ToInt(), credited) << "sent again";
}

TEST_F(BackendCalls, DeliverMailsInTheirTime) {
    Play("rich");
    const auto refresh = [&](int known) { return Ask("RefreshMail", Json::Object({{"Mtc", known}})); };
    Json answer = refresh(0);
    EXPECT_EQ(Json::ParseOrNull(answer["dat"].ToText()).size(), 2u) << "the daily mail, and a tool from the third on";
    EXPECT_EQ(Json::ParseOrNull(answer["mtd"].ToText()).size(), 2u);
    // With both mails known nothing is added: the two texts join to "0" when one of them is "0"
    // and the other is empty.
    EXPECT_EQ(refresh(2)["add"].ToText() + refresh(2)["mtd"].ToText(), "0");

    const Json item = Json::Array({RolledItem("Equip2")});
    // The sum is taken over the item list exactly as Dump writes it, with the sums of the same
    // small tables that the back end uses.
    Json claim =
        Json::Object({{"Id", "tool"}, {"Dy", 3}, {"Tp", "be"}, {"EqpLst", item}, {"EqpLstCs", sums.Of(item.Dump())}});
    EXPECT_NE(Ask("GetMail", claim)["itmRet"].ToText(), "");
    EXPECT_TRUE(Refuses("GetMail", claim)) << "taken already";

    now += 4 * kDay;
    answer = refresh(2);
    EXPECT_EQ(answer["del"].ToText(), "1");
    EXPECT_EQ(Json::ParseOrNull(answer["dat"].ToText()).size(), 2u) << "a new daily mail in place of the old one";
    // On 4 June the claim still names day 3, and having taken the tool in May no longer counts.
    now = UtcMidnight({2026, 6, 4});
    refresh(2);
    EXPECT_NE(Ask("GetMail", claim)["itmRet"].ToText(), "") << "the tool comes every month";
}

/// It may have missed the list in which the letter is no more.
TEST_F(BackendCalls, GiveARewardThatADeviceStillShows) {
    Play("rich");
    const Json list = Json::Object({{"Mtc", 2}});
    Ask("RefreshMail", list);
    // The day is fixed here as 3, before the clock goes on to 6 May, 12:05, so the claim names the
    // letter as the device first saw it.
    const Json claim = Json::Object({{"Id", "ev"}, {"Dy", UtcDateOf(now).day}, {"Tp", "cu"}});
    now += 3 * kDay + 300 * kSecond;
    Ask("RefreshMail", list);
    EXPECT_FALSE(Refuses("GetMail", claim));
}

TEST_F(BackendCalls, CountAWalkThroughTheFlatsForTheDayOnWhichItBegan) {
    Play("rich");
    // One second before midnight, 23:59:59 on 3 May. The 300 seconds below lead to 00:04:59 on 4
    // May, and the answer must carry the earlier time.
    now = UtcMidnight(UtcDateOf(now)) + kDay - kSecond;
    const Json enter = Json::Object({{"Enter", 1}});
    const std::string key = Ask("EnterNodeWar", enter).ToText();
    const std::string entered = UtcText(now);
    now += 300 * kSecond;
    const Json won = Json::Object({{"Flg", key}, {"Cl", 1}, {"PlLv", 2}, {"Lst", Json::Array()}, {"LstCs", ""}});
    EXPECT_EQ(Ask("EndNodeWar", won)["date"].ToText(), entered);
    EXPECT_FALSE(Refuses("EnterNodeWar", enter)) << "today's walk is still to come";
}

/// Of the three heroes only the last can use practice.
TEST_F(BackendCalls, OfferPracticeToWhoCanUseIt) {
    Play("rich");
    // Looks up one slot of today's offers in a fresh login, since they travel as JSON text inside
    // its title data. A slot without an offer gives null, which the check on the second day relies
    // on.
    const auto shelf = [&](int slot) {
        const Json offers = Json::ParseOrNull(Login(device, false)["TitleData"]["daShp"].ToText());
        for (const Json& offer : offers.elements())
            if (offer["dy"].ToInt() == UtcDateOf(now).day && offer["sl"].ToInt() == slot) return offer;
        return Json();
    };
    const std::string guest = shelf(7)["vl"].ToText();
    EXPECT_TRUE(guest == "Actor2103") << guest << " is not aboard, or has been met too often";
    const Json practice = shelf(9), again = shelf(10);
    EXPECT_EQ(practice["tp"].ToText() + practice["vl"].ToText(), "fpActor2103");
    EXPECT_EQ(again["tp"].ToText() + again["vl"].ToText(), "fl6Actor0201")
        << "the strongest, whom he has met five times";
    EXPECT_EQ(shelf(11)["tp"].ToText(), "fe") << "whoever saves for no Mastery chooses between a level and a tool";

    const auto buy = [](const Json& offer) {
        return Json::Object({{"Sl", offer["sl"]}, {"Tp", offer["tp"]}, {"Id", offer["vl"]}});
    };
    const int gold = Balance("GO"), points = Statistic("Actor2103", "pp");
    EXPECT_FALSE(Refuses("BuyDailyShop", buy(practice)));
    EXPECT_FALSE(Refuses("BuyDailyShop", buy(again)));
    EXPECT_EQ(Statistic("Actor2103", "pp"), points + practice["cn"].ToInt());
    EXPECT_EQ(Balance("GO"), gold - practice["pr"].ToInt() - again["pr"].ToInt());
    EXPECT_EQ(shelf(9), practice) << "what he has seen stays for the day";
    now += kDay;
    EXPECT_TRUE(shelf(10).IsNull()) << "the plan itself offers the only one whom he can meet again";
    now += kDay;
    EXPECT_EQ(shelf(9)["tp"].ToText(), "fl1") << "he has practised for his next two levels";
    EXPECT_EQ(shelf(11)["tp"].ToText(), "fe") << "nobody else can use anything: a tool stands there";
}

TEST_F(BackendCalls, RechargeEnergyThoughTheClockWasSetBack) {
    Play("tired");
    const auto energy = [&] { return Get("GetUserInventory", {}); };
    EXPECT_EQ(energy()["VirtualCurrencyRechargeTimes"]["EN"]["SecondsToRecharge"].ToInt(), 240);
    // One energy takes 240 seconds. After 250 there is one more, 11, and 10 seconds of the next
    // have run, which leaves 230.
    now += 250 * kSecond;
    EXPECT_EQ(energy()["VirtualCurrency"]["EN"].ToInt(), 11);
    EXPECT_EQ(energy()["VirtualCurrencyRechargeTimes"]["EN"]["RechargeTime"].ToText(), UtcText(now + 230 * kSecond));
    // The clock goes back by 400 days. Nothing is lost, and 240 seconds on from there bring the
    // next energy, so the count starts anew at the earlier time instead of waiting for the old
    // one.
    now -= 400 * kDay;
    EXPECT_EQ(energy()["VirtualCurrency"]["EN"].ToInt(), 11);
    now += 240 * kSecond;
    EXPECT_EQ(energy()["VirtualCurrency"]["EN"].ToInt(), 12);
    now += 400 * kDay;
    EXPECT_EQ(energy()["VirtualCurrency"]["EN"].ToInt(), 30);
}
