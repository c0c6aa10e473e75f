/*
 * Sends the backend requests that break one rule each and expects a refusal or an error. The
 * fixture signs in as the rich account, notes the ids it needs and enters a run; its helpers then
 * build requests whose checksums are computed from the altered content. That way the rule under
 * test has to catch the request, not the checksum. Wrong sums, features that are not open and
 * direct writes to user data have tests of their own.
 */
#include <fmt/format.h>

#include "backend/backend_testing.h"

namespace {

/// Calls that no honest client sends, each with sums that are right for what it says.
class TamperedCalls : public BackendTest {
protected:
    TamperedCalls() {
        Play("rich");
        const Json state = State();
        // Only items without a level are noted, which passes over the two worn ones. Of several
        // items of a kind the last one seen stays in the map.
        for (const Json& item : state["UserInventory"].elements())
            if (item["CustomData"]["enhan"].IsNull()) ids[item["ItemId"].ToText()] = item["ItemInstanceId"];
        worn = state["UserData"]["eqPo0"]["Value"];
        hero = CharacterId("Actor0201");
        other = CharacterId("Actor2103");
        run = Ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}}));
    }

    // The sum covers the list, the price and one extra value, which depends on the function: the
    // level for Enhance, the points for DeconstructEquip, and nothing for SellEquip, where the
    // text ends in an underscore.
    Json Revoke(const Json& id, int price, const std::string& extra, Json more) const {
        const Json list = Json::Array({Json::Object({{"ItemInstanceId", id}})});
        more["Lst"] = list;
        more["Pri"] = price;
        more["LstCs"] = sums.Of(fmt::format("{}_{}_{}", list.Dump(), price, extra));
        return more;
    }
    // The name of the list also gives the name of its sum: EqpLst is accompanied by EqpLstCs.
    Json Grant(const Json& item, Json more, const char* list = "Lst") const {
        const Json items = Json::Array({item});
        more[list] = items;
        more[std::string(list) + "Cs"] = sums.Of(items.Dump());
        return more;
    }
    // An ordinary lost run in chapter 3, so that a case changes just the gold, the stage or the
    // item. It carries the flag of the run entered by the constructor.
    Json Run(int gold, int stage, const Json& item) const {
        return Grant(item, Json::Object({{"Flg", run},
                                         {"Cl", 0},
                                         {"Cha", "0"},
                                         {"Plch", 3},
                                         {"St", stage},
                                         {"Go", gold},
                                         {"Se", 0},
                                         {"Qst", 0}}));
    }
    // The sum covers the items alone, so chapter and result can be changed afterwards without
    // making it wrong.
    Json Clear(int chapter, int stage) const {
        Json report = Run(10, stage, RolledItem("Equip0"));
        report["Cl"] = 1;
        report["Plch"] = chapter;
        return report;
    }
    Json RunWith(int items, const char* equipId) const {
        // The report starts with an empty item as a placeholder; list and sum are both replaced
        // below, and must be replaced together.
        Json report = Run(10, 3, {}), list = Json::Array();
        for (int i = 0; i < items; ++i) list.Add(RolledItem(equipId));
        report["Lst"] = list;
        report["LstCs"] = sums.Of(list.Dump());
        return report;
    }
    // Follows the layout of the character box: points, joined, copies, balance, legend. Copies and
    // legend are fixed here, which is why [] and 0 stand in the format itself.
    Json Box(const Json& points, const Json& joined, int balance) const {
        const std::string sum = sums.Of(fmt::format("{}_{}_[]_{}_0", points.Dump(), joined.Dump(), balance));
        return Json::Object({{"LstPp", points},
                             {"Bpp", balance},
                             {"LstGr", joined},
                             {"LstTrp", Json::Array()},
                             {"LeCh", 0},
                             {"LstCs", sum}});
    }
    // The total is what the character has after the gain, so with 300 points at the start 310 and
    // 10 agree, while 320 and 10 do not.
    static Json Points(const Json& character, int total, int add) {
        return Json::Array({Json::Object({{"ChrId", character}, {"pp", total}, {"add", add}})});
    }

    std::map<std::string, Json> ids;
    Json worn, hero, other, run;
};

// Writes an item by hand, with values that RolledItem would not give. They are texts, so even nan
// can be sent, a value for which every comparison with a limit is false.
Json Rolled(const char* equipId, const char* value, const char* option = nullptr) {
    Json data = Json::Object({{"mainOp", value}});
    if (option) data["randOp0"] = option;
    if (option) data["trsmtReCnt"] = "1";
    return Json::Object({{"Data", data}, {"ItemId", equipId}});
}

}  // namespace

TEST_F(TamperedCalls, AreRefusedAndChangeNothing) {
    const Json fine = RolledItem("Equip0");
    // The whole list is built before the first case is sent, so the node war is entered up front
    // and its flag is ready. Many cases miss a limit narrowly, to show where it lies: 37 points in
    // a box of 36, a training gain of 141 where 140 is the most, an item sold for 16 instead of
    // 15.
    const struct {
        const char* reason;
        const char* function;
        Json arguments;
    } cases[] = {
        {"more gold than a run can bring", "EndGame", Run(2000000, 3, fine)},
        {"St is 11, not within 0 and 10", "EndGame", Run(10, 11, fine)},
        {"the chapter's last stage was not won", "EndGame", Clear(8, 8)},
        {"the balance is short", "EndGame", RunWith(4, "Equip4")},
        {"a main value that cannot be rolled", "EndGame", Run(10, 3, Rolled("Equip0", "20.01"))},
        {"a main value that cannot be rolled", "EndGame", Run(10, 3, Rolled("Equip0", "nan"))},
        {"an option that cannot be rolled", "EndGame", Run(10, 3, Rolled("Equip0", "15", "Attack:2"))},
        {"an option value that cannot be rolled", "EndGame", Run(10, 3, Rolled("Equip0", "15", "MaxHp:3.1"))},
        {"unknown equipment", "EndGame", Run(10, 3, Rolled("Equip99", "15"))},
        {"another price", "SellEquip", Revoke(ids["Equip73"], 16, "", {})},
        {"an item that is worn", "SellEquip", Revoke(worn, 15, "", {})},
        {"an item that is not owned, or named twice", "SellEquip", Revoke("I0000FFFF", 15, "", {})},
        {"price or level do not fit the materials", "Enhance",
         Revoke(ids["Equip1"], 50, "2", Json::Object({{"EqpId", ids["Equip14"]}, {"T", 2}, {"EqpPos", ""}}))},
        {"an item cannot be its own material", "Enhance",
         Revoke(ids["Equip1"], 50, "1", Json::Object({{"EqpId", ids["Equip1"]}, {"T", 1}, {"EqpPos", ""}}))},
        {"price or level do not fit the materials", "Enhance",
         Revoke(ids["Equip1"], 40, "1", Json::Object({{"EqpId", ids["Equip14"]}, {"T", 1}, {"EqpPos", ""}}))},
        {"the wrong kind of material", "Enhance",
         Revoke(ids["Equip73"], 70, "1", Json::Object({{"EqpId", ids["Equip14"]}, {"T", 1}, {"EqpPos", ""}}))},
        {"points that the items are not worth", "DeconstructEquip",
         Revoke(ids["Equip73"], 0, "1700", Json::Object({{"Add", 1700}}))},
        {"more power points than the box can hold", "OpenCharBox", Box(Points(hero, 337, 37), Json::Array(), 0)},
        {"power points that do not add up", "OpenCharBox", Box(Points(hero, 320, 10), Json::Array(), 0)},
        {"points for a character that is not owned", "OpenCharBox", Box(Points("C0000FFFF", 10, 10), Json::Array(), 0)},
        {"more characters than the box can hold", "OpenCharBox",
         Box(Json::Array(), Json::Array({"Actor0104", "Actor1039"}), 0)},
        {"the quest belongs to another pair", "SelectQuest", Json::Object({{"QstIdx", 3}})},
        {"Add is 141, not within 60 and 140", "Training", Json::Object({{"ChrId", hero}, {"Add", 141}})},
        {"training is not open", "Training", Json::Object({{"ChrId", other}, {"Add", 100}})},
        {"more stat points than there are", "ApplyStats",
         Json::Object({{"ChrId", hero}, {"Str", 15}, {"Dex", 1}, {"Int", 0}, {"Vit", 0}})},
        {"too few power points", "PowerLevelUp", Json::Object({{"ChrId", other}})},
        {"Bpp is 51, not within 1 and 50", "Balance", Json::Object({{"ChrId", other}, {"Bpp", 51}})},
        {"levels come one after the other", "Research",
         Json::Object({{"Ta", 2}, {"Cs", sums.OfRequest("2", "Research")}})},
        {"PlLv is 4, not within 2 and 3", "EndNodeWar",
         Grant(fine,
               Json::Object({{"Flg", Ask("EnterNodeWar", Json::Object({{"Enter", 1}}))}, {"Cl", 1}, {"PlLv", 4}}))},
        {"another item is free today", "GetFreeItem", Json::Object({{"Go", 150}})},
        {"another character is offered", "BuyDailyShop", Json::Object({{"Sl", 0}, {"Tp", "fp"}, {"Id", "Actor1002"}})},
        {"a closed slot", "BuyDailyShop", Json::Object({{"Sl", 5}, {"Tp", "fl1"}, {"Id", "Actor0201"}})},
        {"another item is offered", "BuyDailyShop",
         Grant(RolledItem("Equip14"), Json::Object({{"Sl", 2}, {"Tp", "fe"}}), "EqpLst")},
        {"another gift is due", "GetRewardEvent",
         Grant(RolledItem("Equip1"), Json::Object({{"Id", "na"}, {"Tp", "be"}}), "EqpLst")},
        {"Di is 3, not within 0 and 2", "ReconstructEquip",
         Json::Object({{"Re", 0}, {"Di", 3}, {"Cs", sums.OfRequest("3", "ReconstructEquip")}})},
        {"no such item", "LockEquip", Json::Object({{"EqpId", "x' OR 1=1; --"}, {"Lck", 1}})},
    };
    // The cases share one account and one run, so a call that got through would also change the
    // ground for those after it.
    for (const auto& [reason, function, arguments] : cases) {
        EXPECT_EQ(Refusal(function, arguments), reason) << function << " " << arguments.Dump();
    }
}

TEST_F(TamperedCalls, ForWhatIsNotOpenYetAreRefused) {
    // Replaces the rich account of the constructor. Research asks for level 1, the first in order,
    // so that only the missing access can be the reason.
    Play("new");
    const std::pair<const char*, Json> cases[] = {
        {"EnterNodeWar", Json::Object({{"Enter", 1}})},
        {"BuyNodeBoost", Json::Object({{"Buy", 1}})},
        {"Research", Json::Object({{"Ta", 1}, {"Cs", sums.OfRequest("1", "Research")}})},
        {"PurchaseBalance", Json::Object({{"Bpp", 10}})},
    };
    for (const auto& [function, arguments] : cases) EXPECT_EQ(Refusal(function, arguments), "it is not open yet");
}

/// The fog has fewer stages, and is no way around the chapter's own.
TEST_F(TamperedCalls, ClearNoChapterInTheFog) {
    // Ends the run that the constructor entered, so that the next one can start with a flag of its
    // own.
    Ask("EndGame", Run(0, 3, RolledItem("Equip0")));
    // Clear reports a victory, so the result is set back to 0: this run has to be lost in chapter
    // 8.
    Json lost = Clear(8, 3);
    lost["Cl"] = 0;
    lost["Flg"] = Ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}}));
    Ask("EndGame", lost);
    // Stops the test if the loss did not lead into the fog, since the refusal below would then
    // show nothing.
    ASSERT_EQ(UserData("SHcha"), "1");
    Json won = Clear(8, 9);
    won["Flg"] = Ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}}));
    EXPECT_EQ(Refusal("EndGame", won), "nobody clears a chapter in the fog");
}

TEST_F(TamperedCalls, WithAWrongSumAreRefused) {
    Json box = Box(Points(hero, 310, 10), Json::Array(), 0);
    // The sum was made for a balance of 0, so changing the balance afterwards leaves it behind.
    box["Bpp"] = 1;
    EXPECT_TRUE(Refuses("OpenCharBox", box));
    Json items = Revoke(ids["Equip73"], 15, "", {});
    items["LstCs"] = "0";
    EXPECT_TRUE(Refuses("SellEquip", items));
}

TEST_F(TamperedCalls, ToWriteUserDataAreErrors) {
    const std::pair<const char*, Json> cases[] = {
        {"selectedChapter", "9"},
        {"selectedChapter", "-1"},
        {"selectedChapter", 3},
        {"mainCharacterId", "Actor1039"},
        {"eqPo0", ids["Equip73"]},
        {"eqPo9", ""},
        {"seal", "6"},
        {"SHpur", "3"},
        {"even", "[1]"},
        {"even", R"({"gold":1})"},
        {"lvPckLst", "[99]"},
        {"anything", "x"},
    };
    const Json before = State();
    for (const auto& [key, value] : cases) {
        // Each request also takes off the item at eqPo0, a change that would show if the request
        // were carried out in part.
        const Json request = Json::Object({{"Data", Json::Object({{"eqPo0", ""}, {key, value}})}});
        EXPECT_EQ(backend.Execute("UpdateUserData", request).errorCode, kInvalidRequest) << key << " " << value.Dump();
    }
    const Json unheard = Json::Object({{"FunctionName", "GiveMeGold"}});
    EXPECT_EQ(backend.Execute("ExecuteCloudScript", unheard).errorCode, kInvalidRequest);
    // The rules ask 30 diamonds for gold1, so the price named here does not match.
    const Json cheap = Json::Object({{"ItemId", "gold1"}, {"Price", 3}, {"VirtualCurrency", "DI"}});
    EXPECT_EQ(backend.Execute("PurchaseItem", cheap).errorCode, kInvalidRequest);
    // One comparison at the end covers all the requests above, including the unknown function and
    // the purchase.
    EXPECT_TRUE(State() == before);
}
