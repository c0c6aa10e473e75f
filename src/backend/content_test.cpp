// The back end's part of the real content: offers and prepared accounts name only what exists.

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "backend/backend_testing.h"
#include "backend/title_data.h"
#include "data/chapter_gold.h"
#include "data/drops.h"
#include "data/number_text.h"
#include "data/utc_time.h"

namespace {

// Loads the content anew for each test. The rules are const, so a test that needs other values
// changes a copy.
class BackendContent : public testing::Test {
protected:
    BackendContent() : rules(Rulebook::Load("content", problems)) {}

    // A missing row is reported without ending the test, so one run can list several wrong names.
    // The second argument says where the name was found.
    void ExpectItem(const Json& id, const std::string& where) const {
        EXPECT_TRUE(rules.tables.FindEquipTableData(id.ToText())) << where << " names " << id.Dump();
    }
    void ExpectCharacter(const Json& id, const std::string& where) const {
        EXPECT_TRUE(rules.tables.FindActorTableData(id.ToText())) << where << " names " << id.Dump();
    }

    // Has to stand before the rules: members are initialised in this order, and loading the rules
    // already writes into this list.
    std::vector<std::string> problems;
    const Rulebook rules;
};

}  // namespace

TEST_F(BackendContent, OffersWhatExistsOnEveryDay) {
    EXPECT_EQ(problems, std::vector<std::string>());
    TitleData title(rules.offers);
    // February has 28 days, yet the plan still has to hold offers for 31, as the checks below
    // demand.
    const Json& month = title.At(UtcMidnight({2026, 2, 1}));
    std::map<int, int> offersOfDay;
    for (const Json& offer : month["daShp"].elements()) {
        const std::string& type = offer["tp"].ToText();
        // Counts under the day's number, so the size of the map is the number of different days
        // that have an offer.
        ++offersOfDay[offer["dy"].ToInt()];
        // The type decides which table the value points into: "fe" names equipment, while "fp",
        // "fc" and everything that begins with "fl" name a character.
        if (type == "fe") ExpectItem(offer["vl"], "the daily shop");
        if (type == "fp" || type == "fc" || type.starts_with("fl")) ExpectCharacter(offer["vl"], "the daily shop");
        EXPECT_GT(offer["pr"].ToInt(), 0);
        EXPECT_GT(offer["cn"].ToInt(), 0);
    }
    EXPECT_EQ(offersOfDay.size(), 31u);
    EXPECT_EQ(month["daFre"].size(), 31u);
    for (const Json& event : month["evntTp"].elements()) {
        int days = 0;
        // The comparison adds 1 for each gift of this event, and the total has to equal the number
        // of days that the event states.
        for (const Json& gift : month["evntRw"].elements()) days += gift["id"] == event["id"];
        EXPECT_EQ(days, event["td"].ToInt()) << "gifts of event " << event["id"].Dump();
    }
}

/// Whoever reads all letters learns what Pearls are for. From then on somebody new is worth an evening of saving.
TEST_F(BackendContent, TheFirstEveningPaysForOneHero) {
    constexpr int kRoads = 5;
    // Gifts in another currency count as nothing here.
    const auto pearls = [](const Json& gift, const char* code, const char* count) {
        return gift[code] == Json("DI") ? gift[count].ToInt() : 0;
    };
    // The sum starts with the opening balance and then collects letters, the first gift, the
    // chests of the first chapters and the daily box.
    int sum = rules.accounts["new"]["balances"]["DI"].ToInt();
    // Letters tied to a day of the month are left out, as are those whose "cc" lies above the
    // chapters counted here.
    for (const Json& letter : rules.offers["mail"].elements())
        if (!letter.Has("day") && letter["cc"].ToInt() <= kRoads) sum += pearls(letter, "vl", "cn");
    // Only day 1 of the event counts, since everything has to be earned in one evening.
    for (const Json& gift : rules.offers["evntRw"].elements())
        if (gift["id"] == Json("na") && gift["da"].ToInt() == 1) sum += pearls(gift, "vl1", "cn1");
    // Chapters are counted from 0, so five roads are the chapters 0 to 4.
    for (int road = 0; road < kRoads; ++road) sum += rules.tables.FindChapterTableData(road)->chestDiamond;
    const DropTableData& chest = *rules.tables.FindDropTableData(DropIds::kDailyBox);
    // Takes the most that the box can give, so the sum is that of a lucky evening.
    for (std::size_t i = 0; i < chest.dropEnum.size(); ++i)
        if (chest.dropEnum[i] == int(eDropType::Diamond)) sum += int(chest.maxValue[i]);
    const int price = rules.tables.FindShopBoxTableData("CharacterBox")->requiredDiamond;
    EXPECT_GE(sum, price);
    // With a price of 300 the sum has to lie between 300 and 449: enough for one hero, but well
    // short of a second.
    EXPECT_LT(sum, price * 3 / 2);
}

/// There no further chapter pays more, but levels cost ever more.
TEST_F(BackendContent, FreeGoldIsWorthHalfALevelOnOpenWater) {
    // The account is placed at this chapter, and the gold is converted for the same one, so both
    // sides of the comparison agree.
    const int sea = rules.tables.GetGlobalConstantInt("ChaosChapterLimit");
    for (const int level : {65, 90}) {
        // A fresh copy for each level keeps the changes of one round out of the next. The account
        // has to be changed before the backend is built from these rules.
        Rulebook here = rules;
        Json& account = here.accounts["veteran"];
        account["statistics"]["highestPlayChapter"] = sea;
        account["characters"]["Actor0201"]["pow"] = level;
        Backend backend({}, here);
        const Json request = Json::Object({{"CustomId", backend.PrepareAccount("veteran")}, {"CreateAccount", false}});
        const Json login = backend.Execute("LoginWithCustomID", request).result;
        // Title data carries its values as text, so the list inside the login answer has to be
        // parsed once more.
        const Json items = Json::ParseOrNull(login["TitleData"]["daFre"].ToText());
        const auto gold =
            std::ranges::find_if(items.elements(), [](const Json& item) { return item["cd"] == Json("GO"); });
        // The row of the next level holds the price of reaching it: at level 65 this is the row of
        // 66.
        const int price = here.tables.FindPowerLevelTableData(level + 1)->requiredGold;
        ASSERT_NE(gold, items.elements().end());
        // A price of 5000 asks for 2500 gold, give or take 100. Both divisions drop fractions.
        EXPECT_NEAR(GoldAtChapter(here.tables, (*gold)["cn"].ToInt(), sea), price / 2, price / 50);
    }
}

/// What costs nothing is not for sale, and gold is counted in few coins at first.
TEST_F(BackendContent, WhoeverIsBehindPaysACoinForEachLevelAtLeast) {
    for (const PowerLevelTableData& row : rules.tables.powerLevelTable.dataArray)
        if (row.powerLevel > 1) EXPECT_GT(row.GoldFor(row.powerLevel), 0) << row.powerLevel;
}

/// Gold prices keep up with the road, planned ones like those of shelves that are filled for one account.
TEST_F(BackendContent, MeetingSomebodyAgainCostsTheSameOnEveryShelf) {
    Backend backend({}, rules);
    std::int64_t now = UtcMidnight({2026, 3, 1});
    // The clock holds a reference to the local time, so advancing that variable in the loop moves
    // the backend to the next day. The variable has to outlive all calls to the backend.
    backend.clock = [&] { return now; };
    const Json request = Json::Object({{"CustomId", backend.PrepareAccount("veteran")}, {"CreateAccount", false}});
    const int road = rules.accounts["veteran"]["statistics"]["highestPlayChapter"].ToInt();
    // Remembers which types were seen, so that the test cannot pass merely because no such offer
    // turned up.
    std::set<std::string> shelves;
    // March has 31 days, so the loop's day and the day of the month stay equal throughout. Logging
    // in each day fetches the offers as they stand then.
    for (int day = 1; day <= 31; ++day, now += kDay) {
        const Json login = backend.Execute("LoginWithCustomID", request).result;
        const Json offers = Json::ParseOrNull(login["TitleData"]["daShp"].ToText());
        for (const Json& offer : offers.elements()) {
            const std::string& type = offer["tp"].ToText();
            if (offer["dy"].ToInt() != day || !type.starts_with("fl")) continue;
            shelves.insert(type);
            // The digits after "fl" set the base price: "fl2" gives 50 * 2 = 100 gold, which is
            // then converted to the account's chapter.
            EXPECT_EQ(offer["pr"].ToInt(), GoldAtChapter(rules.tables, 50 * std::stoi(type.substr(2)), road)) << type;
        }
    }
    EXPECT_GT(shelves.size(), 3u);
}

/// Five of six goods were steps to Mastery, as soon as nobody lacked practice or a tool.
TEST_F(BackendContent, TheShelfOfADayHasAtMostTwoWhoAreMetAgain) {
    constexpr int kPlanned = 8;  // from here on; of those, one is for him
    Rulebook late = rules;
    Json& account = late.accounts["fog"];
    // With this much practice for each hero and the best tool of each kind below, the account
    // lacks nothing that the shop could offer instead.
    for (const char* hero : {"Actor0201", "Actor1002", "Actor2103", "Actor0104", "Actor1005", "Actor0030"})
        account["characters"][hero]["pp"] = 99999;
    std::map<int, const EquipTableData*> best;
    // The reference points into the map. A new kind starts as null and takes its first row, and
    // later rows replace it only with a higher maximum.
    for (const EquipTableData& row : late.tables.equipTable.dataArray)
        if (const EquipTableData*& one = best[row.equipType]; !one || row.max > one->max) one = &row;
    // The old items go first, so the account owns exactly one tool of each kind.
    account["items"] = Json::Array();
    for (const auto& [kind, row] : best) account["items"].Add(Json::Object({{"equipId", row->equipId}}));
    Backend backend({}, late);
    std::int64_t now = UtcMidnight({2026, 3, 1});
    backend.clock = [&] { return now; };
    const Json request = Json::Object({{"CustomId", backend.PrepareAccount("fog")}, {"CreateAccount", false}});
    for (int day = 1; day <= 31; ++day, now += kDay) {
        const Json login = backend.Execute("LoginWithCustomID", request).result;
        const Json offers = Json::ParseOrNull(login["TitleData"]["daShp"].ToText());
        // Looks only at today's offers in the slots 0 to 7, and exactly one of them has to be
        // somebody met again. Offers from slot 8 on are not counted.
        EXPECT_EQ(std::ranges::count_if(offers.elements(),
                                        [&](const Json& offer) {
                                            return offer["dy"].ToInt() == day && offer["sl"].ToInt() < kPlanned &&
                                                   offer["tp"].ToText().starts_with("fl");
                                        }),
                  1);
    }
}

/// Else nobody could say why one costs more.
TEST_F(BackendContent, OfTwoToolsForPearlsTheDearerOneDoesMore) {
    Backend backend({}, rules);
    std::int64_t now = UtcMidnight({2026, 3, 1});
    backend.clock = [&] { return now; };
    const Json request = Json::Object({{"CustomId", backend.PrepareAccount("fog")}, {"CreateAccount", false}});
    // A tool is judged by the middle of its range: 10 to 20 counts as 15.
    const auto worth = [](const EquipTableData& row) { return (row.min + row.max) / 2; };
    std::map<int, float> hangsThere;  // by kind
    for (const Json& item : rules.accounts["fog"]["items"].elements()) {
        const EquipTableData& row = *rules.tables.FindEquipTableData(item["equipId"].ToText());
        // Keeps the best tool of each kind that the account owns. The map starts a new kind at 0,
        // so a kind without a tool gains the full worth of an offer.
        hangsThere[row.equipType] = std::max(hangsThere[row.equipType], worth(row));
    }
    int pairs = 0;
    for (int day = 1; day <= 31; ++day, now += kDay) {
        const Json login = backend.Execute("LoginWithCustomID", request).result;
        const Json offers = Json::ParseOrNull(login["TitleData"]["daShp"].ToText());
        // The map sorts by price, so the loop below walks from the cheapest tool to the dearest
        // and compares neighbours.
        std::map<int, const EquipTableData*> byPrice;
        for (const Json& offer : offers.elements()) {
            if (offer["dy"].ToInt() != day || offer["tp"] != Json("fe") || offer["pt"] != Json("DI")) continue;
            const EquipTableData* tool = rules.tables.FindEquipTableData(offer["vl"].ToText());
            // The first tool at a price keeps its place. A second one at the same price is allowed
            // only if it joins in with something else, and it takes no part in the comparison
            // below.
            const auto [other, isNew] = byPrice.try_emplace(offer["pr"].ToInt(), tool);
            EXPECT_TRUE(isNew || other->second->joinsInWith != tool->joinsInWith) << "two for the same price";
        }
        const EquipTableData* cheaper = nullptr;
        for (const auto& [price, tool] : byPrice) {
            // What counts is the improvement over the tool already owned, not the worth alone.
            const auto gain = [&](const EquipTableData& row) { return worth(row) - hangsThere[row.equipType]; };
            if (cheaper && cheaper->joinsInWith == tool->joinsInWith) {
                // If the cheaper tool gains 10, the dearer one has to gain more than 12.
                EXPECT_GT(gain(*tool), 1.2f * gain(*cheaper)) << tool->equipId << " and " << cheaper->equipId;
            }
            pairs += cheaper != nullptr;
            cheaper = tool;
        }
    }
    // At least four pairs of neighbouring prices must have turned up, or the month held too little
    // to compare.
    EXPECT_GT(pairs, 3);
}

/// A mail that starts anew each month has to be over before, or its last days are lost.
TEST_F(BackendContent, MailsEndWithinTheirMonth) {
    constexpr int shortestMonth = 28;
    for (const Json& mail : rules.offers["mail"].elements())
        if (mail.Has("day")) {
            // A mail of day 22 that stays open for 7 days gives 29 and just passes, as its last
            // day is the 28th. Without "open" it lasts one day.
            EXPECT_LE(mail["day"].ToInt() + mail["open"].ToInt(1), shortestMonth + 1) << mail["id"].Dump();
        }
}

/// Whoever has cleared a chapter hears from those who live there.
TEST_F(BackendContent, ALetterCelebratesEachClearedChapter) {
    // Chapters below this one need no letter.
    constexpr int kFirst = 3;
    const auto& letters = rules.offers["mail"].elements();
    for (const ChapterTableData& row : rules.tables.chapterTable.dataArray) {
        const Json id = "chapter" + std::to_string(row.chapter);
        // Both the id and the condition have to fit: a letter "chapter7" with another "cc" would
        // reach players at the wrong time.
        const auto isFor = [&](const Json& mail) { return mail["id"] == id && mail["cc"].ToInt() == row.chapter; };
        EXPECT_TRUE(row.chapter < kFirst || std::any_of(letters.begin(), letters.end(), isFor)) << row.chapter;
    }
}

TEST_F(BackendContent, PreparesAccounts) {
    Backend backend({}, rules);
    // Goes through all prepared accounts, so a new one in the content is tested without a change
    // here.
    for (const auto& [name, state] : rules.accounts.members()) {
        int items = 0;
        for (const Json& item : state["items"].elements()) {
            ExpectItem(item["equipId"], name);
            // An entry without a count stands for one item. The login lists items singly, so a
            // count of 3 has to appear as three.
            items += item["count"].ToInt(1);
        }
        for (const auto& [actorId, statistics] : state["characters"].members()) ExpectCharacter(actorId, name);
        const Json request = Json::Object({{"CustomId", backend.PrepareAccount(name)}, {"CreateAccount", false}});
        const Json login = backend.Execute("LoginWithCustomID", request).result;
        EXPECT_EQ(login["UserInventory"].size(), static_cast<std::size_t>(items)) << name;
        // The main character is stored by name, so it is looked up among the names of the owned
        // characters and not among their ids.
        const Json& main = login["UserData"]["mainCharacterId"]["Value"];
        EXPECT_TRUE(std::any_of(login["CharacterList"].elements().begin(), login["CharacterList"].elements().end(),
                                [&](const Json& hero) { return hero["CharacterName"] == main; }))
            << name << " plays with a character that it does not own";
    }
}

/// Devices cut rolled values to four decimals, so the ends of all ranges lie a little outside of them.
TEST_F(BackendContent, AcceptsTheWorstAndBestRollOfEveryItem) {
    // Cuts towards zero, so 1.23456 becomes 1.2345 and may fall just below a minimum. Multiplying
    // as double keeps float rounding from changing the digit at the cut.
    const auto text = [](float value) { return NumberText(float(std::trunc(double(value) * 10000) / 10000)); };
    Rulebook withKeys = rules;
    withKeys.accounts["fog"]["balances"]["LE"] = 1000;
    for (const EquipTableData& row : rules.tables.equipTable.dataArray) {
        // Holds the lowest and the highest value of each option that this item can have, always as
        // neighbours.
        std::vector<std::string> options;
        for (const OptionTableData& option : rules.tables.optionTable.dataArray)
            if (option.optionType == row.optionType && option.innerGrade == row.innerGrade)
                for (float value : {option.min, option.max}) options.push_back(option.option + ":" + text(value));
        Json items = Json::Array();
        // Steps by two, so both rolls of an item come from the same option, one at each end. The
        // main value alternates: the highest at i = 0, the lowest at i = 2.
        for (std::size_t i = 0; i + 1 < options.size(); i += 2)
            items.Add(Json::Object({{"Data", Json::Object({{"mainOp", text(i % 4 ? row.min : row.max)},
                                                           {"randOp0", options[i]},
                                                           {"randOp1", options[i + 1]},
                                                           {"trsmtReCnt", "7"}})},
                                    {"ItemId", row.equipId}}));
        EXPECT_GT(items.size(), 3u) << row.equipId << " has too few options";

        // Each kind of equipment gets a new backend, so what an earlier run left in the account
        // cannot influence this one.
        Backend backend({}, withKeys);
        const auto ask = [&](const char* function, const Json& arguments) {
            const Json request = Json::Object({{"FunctionName", function}, {"FunctionParameter", arguments}});
            return backend.Execute("ExecuteCloudScript", request).result["FunctionResult"];
        };
        backend.Execute("LoginWithCustomID",
                        Json::Object({{"CustomId", backend.PrepareAccount("fog")}, {"CreateAccount", false}}));
        // The run has to be opened first: the key answered here goes back as "Flg" when the run
        // ends.
        const Json key = ask("EnterGame", Json::Object({{"ByCrash", 0}, {"Flg", ""}}));
        // The integrity sum is taken over the dumped list, so it has to be built from the very
        // items that are sent.
        const Json answer = ask("EndGame", Json::Object({{"Flg", key},
                                                         {"Cl", 0},
                                                         {"Cha", "1"},
                                                         {"Plch", 5},
                                                         {"Best", 0},
                                                         {"St", 3},
                                                         {"Go", 900},
                                                         {"Se", 4},
                                                         {"Qst", 0},
                                                         {"Lst", items},
                                                         {"LstCs", rules.sums.Of(items.Dump())}}));
        // On failure the message names the equipment and the outcome that the backend noted for
        // its last call.
        EXPECT_EQ(answer["retErr"].ToText(), "0") << row.equipId << " " << backend.executed().back().outcome;
    }
}
