// Random play: boxes, shop, gifts, mails, events, quests.

#include <fmt/format.h>

#include "backend/random_play_testing.h"
#include "data/utc_time.h"

namespace {

// Box rolls an index from 0 to 4 into this list, so the list's length and that range must change
// together.
constexpr const char* kCharacters[] = {"Actor0104", "Actor1005", "Actor1039", "Actor1002", "Actor0201"};

/// What a box held, as the device rolled it: lists for the request, and the same booked in the model.
struct Box {
    Json points = Json::Array();
    Json joined = Json::Array();
    Json copies = Json::Array();
    int balance = 0;
    bool legend = false;

    // Rolls the content and books it in the model at once, before a request is sent, so callers
    // check their conditions and take payment first. Characters who join are the exception: they
    // wait for Join, because their ids come with the answer.
    Box(RandomPlay& p, int mostPoints) {
        ModelPlayer& m = p.model;
        if (p.Chance(80)) {
            ModelPlayer::Thing& hero = p.Pick(m.heroes);
            // A hero's points and the balance each take at most half, so together they stay within
            // mostPoints: 40 allows 20 and 20, 36 allows 18 and 18.
            const int add = p.Roll(1, mostPoints / 2);
            m.Add(hero.kind + " pp", add);
            // The total is read after the addition: a hero with 300 points who gets 12 is sent as
            // pp 312 and add 12.
            points.Add(Json::Object({{"ChrId", hero.id}, {"pp", m.Number(hero.kind + " pp")}, {"add", add}}));
        }
        if (p.Chance(40)) balance = p.Roll(0, mostPoints / 2);
        m.Add("read balancePp", balance);
        if (!p.Chance(40)) return;
        const std::string actorId = kCharacters[p.Roll(0, 4)];
        legend = actorId == "Actor1039";
        // A character not yet owned joins. One with fewer than 6 copies gets another, so 5 becomes
        // 6. At 6 nothing is given, and the roll no longer counts as a legend.
        if (!m.Owns(actorId)) {
            joined.Add(actorId);
        } else if (m.Number(actorId + " trp") < 6) {
            m.Add(actorId + " trp", 1);
            for (const auto& hero : m.heroes)
                if (hero.kind == actorId)
                    copies.Add(Json::Object({{"ChrId", hero.id}, {"trp", m.Number(actorId + " trp")}}));
        } else {
            legend = false;
        }
    }
    bool drawn() const { return !joined.empty() || !copies.empty(); }
    // The sum depends on this order of parts, and callers append their own values behind it. A box
    // with three empty lists gives []_[]_[].
    std::string text() const { return fmt::format("{}_{}_{}", points.Dump(), joined.Dump(), copies.Dump()); }
    void Join(RandomPlay& p, const Json& answer) const {
        for (const Json& actor : joined.elements())
            p.Join(actor.ToText(), answer["adChrIdPay"][actor.ToText()].ToText());
    }
};

// Luck sets the count back to 0, anything else raises it by misses: 7 becomes 15 after eight items
// without luck.
void Streak(ModelPlayer& m, const char* key, bool lucky, int misses) {
    m.Set(key, lucky ? 0 : m.Number(key) + misses);
}

bool DailyBox(RandomPlay& p) {
    ModelPlayer& m = p.model;
    // Both conditions are tested before Box is built, since building it already changes the model
    // and nothing takes that back.
    if (m.Number("user seal") < 6 || m.Today("lasBxDat")) return false;
    const Box box(p, 40);
    const int gold = p.Roll(0, 300);
    const int diamonds = p.Roll(0, 10);
    const std::string sum = p.sums.Of(fmt::format("{}_{}_{}_{}", box.text(), gold, diamonds, box.balance));
    const Json answer = p.Send("OpenDailyBox", Json::Object({{"Go", gold},
                                                             {"Di", diamonds},
                                                             {"LstPp", box.points},
                                                             {"Bpp", box.balance},
                                                             {"LstGr", box.joined},
                                                             {"LstTrp", box.copies},
                                                             {"LstCs", sum}}));
    box.Join(p, answer);
    m.Add("GO", gold);
    m.Add("DI", diamonds);
    m.Add("read orCnt", 1);
    Streak(m, "read strCh", box.drawn(), 1);
    m.Set("user seal", 0);
    m.Stamp("lasBxDat");
    if (m.Number("stat highestPlayChapter") < 8) return true;
    m.Add("read scDyCnt", 1);
    // From chapter 8 on, every fifth daily box counts twice: scDyCnt goes from 4 to 5, returns to
    // 0, and orCnt rises a second time.
    if (m.Number("read scDyCnt") != 5) return true;
    m.Set("read scDyCnt", 0);
    m.Add("read orCnt", 1);
    return true;
}

bool CharacterBox(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (!p.Pay("DI", 120)) return false;
    const Box box(p, 36);
    const int legend = box.legend ? 1 : 0;
    const std::string sum = p.sums.Of(fmt::format("{}_{}_{}", box.text(), box.balance, legend));
    const Json answer = p.Send("OpenCharBox", Json::Object({{"LstPp", box.points},
                                                            {"Bpp", box.balance},
                                                            {"LstGr", box.joined},
                                                            {"LstTrp", box.copies},
                                                            {"LeCh", legend},
                                                            {"LstCs", sum}}));
    box.Join(p, answer);
    m.Add("read chrBxCnt", 1);
    // A box without a character adds 2 to this streak, where the daily box adds 1 to the same
    // count.
    Streak(m, "read strCh", box.drawn(), 2);
    Streak(m, "read strLeCh", box.legend, 2);
    return true;
}

bool EquipmentBox(RandomPlay& p) {
    ModelPlayer& m = p.model;
    // A box brings at most 8 items, so a player let through with 190 ends with no more than 198.
    if (m.items.size() > 190) return false;
    // Three EQ are used before diamonds and bring 3 items. Otherwise an even chance picks 1 item
    // for 40 diamonds or 8 for 280.
    const bool package = m.Number("EQ") >= 3;
    const int count = package ? 3 : p.Chance(50) ? 1 : 8;
    if (package ? !p.Pay("EQ", 3) : !p.Pay("DI", count == 1 ? 40 : 280)) return false;
    const Json items = p.RollItems(count, {"Equip0", "Equip1", "Equip12", "Equip73", "Equip14"});
    const Json answer = p.Send(
        "OpenEquipBox", Json::Object({{"Lst", items}, {"LstCs", p.SumOf(items)}, {"LvPck", package ? "[3]" : ""}}));
    if (package) m.values["user lvPckLst"] = "[3]";
    bool legend = false;
    for (const Json& item : items.elements()) legend |= item["ItemId"] == Json("Equip14");
    Streak(m, "read strCnt", legend, count);
    p.Receive(items, answer);
    return true;
}

bool DailyShop(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const int slot = p.Roll(0, 3);
    const std::string bought = "lasShpDat" + std::to_string(slot);
    // What the slots share once payment has succeeded: it builds the request, marks the slot as
    // bought today and returns the answer. Called before Pay, it would close the slot for the day
    // without a purchase.
    const auto buy = [&](const char* type, const char* key, const Json& value) {
        Json request = Json::Object({{"Sl", slot}, {"Tp", type}, {key, value}});
        if (value.IsArray()) request["EqpLstCs"] = p.SumOf(value);
        m.Stamp(bought);
        return p.Send("BuyDailyShop", request);
    };
    if (m.Today(bought)) return false;
    switch (slot) {
        case 0:
            if (!p.Pay("GO", 250)) return false;
            buy("fp", "Id", "Actor0201");
            m.Add("Actor0201 pp", 12);
            m.Add("read ppBuyCnt", 12);
            return true;
        case 1: {
            // What the device drew for the day is registered before it is offered.
            if (!m.Today("lasUnfxDat")) {
                // The first visit of a day registers the character and ends the play. The slot's
                // own date is not stamped, so a later play on the same day can still buy from it.
                m.values["read unfxInfo"] = R"({"1":"Actor0201"})";
                m.Stamp("lasUnfxDat");
                p.Send("SetUnfixed", Json::Object({{"Inf", m.values["read unfxInfo"]}}));
                return true;
            }
            if (!p.Pay("GO", 250)) return false;
            buy("upn", "Id", "Actor0201");
            m.Add("Actor0201 pp", 12);
            m.Add("read ppBuyCnt", 12);
            return true;
        }
        case 2: {
            if (!p.Pay("DI", 30)) return false;
            const Json item = p.RollItems(1, {UtcDateOf(m.now).day % 2 ? "Equip1" : "Equip2"});
            p.Receive(item, buy("fe", "EqpLst", item));
            return true;
        }
        default:
            // Ownership is tested first, so no diamonds are spent on a character who is already
            // there.
            if (m.Owns("Actor1005") || !p.Pay("DI", 100)) return false;
            p.Join("Actor1005", buy("fc", "Id", "Actor1005")["adChrId"].ToText());
            return true;
    }
}

bool SmallGifts(RandomPlay& p) {
    ModelPlayer& m = p.model;
    switch (p.Roll(0, 4)) {
        case 0: {
            if (m.Today("lasFreDat")) return false;
            // The gift goes round by the UTC day of the month: day 1 gives 150 GO, day 2 gives 10
            // DI, day 3 gives 10 EN, and day 4 is gold again. Day 31 and the following day 1 both
            // give gold.
            const int turn = (UtcDateOf(m.now).day - 1) % 3;
            const int amounts[] = {150, 10, 10};
            p.Send("GetFreeItem", Json::Object({{"Go", turn == 0 ? 150 : 0}}));
            m.Add(std::vector<const char*>{"GO", "DI", "EN"}[turn], amounts[turn]);
            m.Stamp("lasFreDat");
            return true;
        }
        case 1:
            if (m.Today("lasPckDat") || !p.Pay("DA", 1)) return false;
            p.Send("ReceiveDailyPackage", Json::Object({{"Di", 20}}));
            m.Add("DI", 20);
            m.Stamp("lasPckDat");
            return true;
        case 2: {
            const int level = m.Number("read shpUnlckLv");
            const int prices[] = {100, 200, 350};
            // The level is tested before it is used as an index, which keeps it within the three
            // prices: 0 costs 100, 1 costs 200 and 2 costs 350.
            if (level > 2 || !p.Pay("DI", prices[level])) return false;
            p.Send("BuyShopSlot", Json::Object({{"Lv", 1}}));
            m.Add("read shpUnlckLv", 1);
            return true;
        }
        case 3:
            p.Send("Terms", Json::Object({{"Terms", 1}}));
            m.Stamp("termsDat");
            return true;
        default: {
            const std::pair<const char*, std::map<const char*, int>> products[] = {
                {"diamonds1", {{"DI", 100}}},
                {"scrolls", {{"GO", 10}, {"RE", 3}}},
                {"daily", {{"DI", 50}, {"DA", 14}}},
                {"package3", {{"DI", 90}, {"EQ", 3}}}};
            // While the model still holds EQ the roll ends at 2, which leaves package3 out.
            const auto& [product, gifts] = products[p.Roll(0, m.Number("EQ") > 0 ? 2 : 3)];
            p.SendPlain("CreditProduct", Json::Object({{"ProductId", product}}));
            for (const auto& [code, amount] : gifts) m.Add(code, amount);
            if (std::string_view(product) == "package3") m.values["user lvPckLst"] = "[3]";
            return true;
        }
    }
}

bool BuyWithDiamonds(RandomPlay& p) {
    const bool energy = p.Chance(50);
    const int price = energy ? 10 : 30;
    if (!p.Pay("DI", price)) return false;
    p.SendPlain(
        "PurchaseItem",
        Json::Object({{"ItemId", energy ? "RefillEnergy" : "gold1"}, {"Price", price}, {"VirtualCurrency", "DI"}}));
    p.model.Add(energy ? "EN" : "GO", energy ? 5 : 1000);
    return true;
}

bool Mail(RandomPlay& p) {
    ModelPlayer& m = p.model;
    // Starts as null so that the loop below asks at least once; it asks again for as long as the
    // answer is null.
    Json answer;
    while (answer.IsNull()) answer = p.Send("RefreshMail", Json::Object({{"Mtc", 2}}));
    m.values["read mailDatLst"] = answer["dat"].ToText();  // the device takes the list as it is
    Json mails = Json::ParseOrNull(answer["dat"].ToText());
    for (const Json& mail : mails.elements()) {
        if (mail["id"].ToText() != "ev" || mail["got"].ToInt() == 1) continue;
        const int day = std::stoi(mail["rcvDat"].ToText().substr(8, 2));
        p.Send("GetMail", Json::Object({{"Id", "ev"}, {"Dy", day}, {"Tp", "cu"}}));
        const std::string open = mail.Dump();
        std::string& list = m.values["read mailDatLst"];
        // Marks the mail as taken inside the stored text. Its last two characters are the digit of
        // got and the closing brace, so size minus 2 hits the digit. This relies on got being the
        // last member and on Dump giving back the same text that the list holds.
        list[list.find(open) + open.size() - 2] = '1';
        m.Add("DI", 15);
        break;
    }
    return true;
}

bool LoginEvent(RandomPlay& p) {
    ModelPlayer& m = p.model;
    // The count holds the gifts already taken, so 0 means that day 1 is due. Day 1 brings
    // currency, day 2 two items with their sum, and after that only the other event below is left.
    const int day = m.Number("read evtNewbLogCnt2") + 1;
    if (day <= 2 && !m.Today("evtNewbLogDat2")) {
        const Json items = p.RollItems(day == 1 ? 0 : 2, {"Equip1", "Equip71"});
        Json request = Json::Object({{"Id", "na"}, {"Tp", day == 1 ? "cu" : "be"}});
        if (day == 2) {
            request["EqpLst"] = items;
            request["EqpLstCs"] = p.SumOf(items);
        }
        p.Receive(items, p.Send("GetRewardEvent", request));
        if (day == 1) m.Add("GO", 400);
        if (day == 1) m.Add("RE", 1);
        m.Set("read evtNewbLogCnt2", day);
        m.Stamp("evtNewbLogDat2");
        return true;
    }
    if (m.Number("user SHchaOpn") != 1 || m.Number("read evtOpnChaCnt2") > 0) return false;
    p.Send("GetRewardEvent", Json::Object({{"Id", "co"}, {"Tp", "cu"}}));
    m.Add("EN", 20);
    m.Set("read evtOpnChaCnt2", 1);
    m.Stamp("evtOpnChaDat2");
    return true;
}

bool Quests(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const auto leave = [&] {
        m.values.erase("read qstIdx");
        m.Set("read qstPrcdCnt", 0);
    };
    // A new day replaces the list and drops a quest still in progress. The play then goes on in
    // separate calls: one selects a quest, a later one completes it.
    if (!m.Today("lasUnfxQstDat")) {
        Json quests = Json::Array();
        for (int i = 0; i < 6; ++i)
            quests.Add(Json::Object({{"idx", i},
                                     {"tp", std::to_string(i + 1)},
                                     {"cnt", NeedOfQuest(i)},
                                     {"rwd", i % 2 ? 300 : 180},
                                     {"cdtn", p.Roll(0, 2)},
                                     {"param", p.Roll(0, 2)}}));
        p.Send("SetQuestList",
               Json::Object({{"Lst", quests}, {"LstCs", p.sums.OfRequest(quests.Dump(), "SetQuestList")}}));
        m.values["read qstLst"] = quests.Dump();
        m.Set("read qstRwdCnt", 0);
        m.Stamp("lasUnfxQstDat");
        leave();
        return true;
    }
    const int rewards = m.Number("read qstRwdCnt");
    if (!m.values.contains("read qstIdx")) {
        if (rewards > 2) return false;
        // Quests come in pairs, and each reward opens the next pair: after one reward the choice
        // is between 2 and 3. After three rewards the day is over.
        const int index = 2 * rewards + p.Roll(0, 1);
        p.Send("SelectQuest", Json::Object({{"QstIdx", index}}));
        m.Set("read qstIdx", index);
        m.Set("read qstPrcdCnt", 0);
        return true;
    }
    const bool hard = m.Number("read qstIdx") % 2;
    if (m.Number("read qstPrcdCnt") < NeedOfQuest(m.Number("read qstIdx"))) return false;
    // The chance is tried before Pay, so diamonds are spent only when doubling was chosen. If the
    // payment fails, the quest is still completed for the single reward.
    const bool twice = p.Chance(50) && p.Pay("DI", 10);
    p.Send("CompleteQuest", Json::Object({{"Dbl", twice ? 1 : 0}}));
    m.Add("GO", (hard ? 300 : 180) * (twice ? 2 : 1));
    m.Set("read qstRwdCnt", rewards + 1);
    leave();
    return true;
}

}  // namespace

// Used for the list that is sent and for the test of completion, so the two agree: even indexes
// need 2, odd ones 4.
int NeedOfQuest(int index) {
    return index % 2 ? 4 : 2;
}

// A play returns false when it is not possible at the moment, before it has sent its request; true
// means that the model was brought up to date as well.
std::vector<NamedPlay> ShopPlays() {
    return {{"open the daily box", DailyBox},
            {"open a character box", CharacterBox},
            {"open an equipment box", EquipmentBox},
            {"buy in the daily shop", DailyShop},
            {"take a small gift", SmallGifts},
            {"buy with diamonds", BuyWithDiamonds},
            {"read mail", Mail},
            {"take an event's gift", LoginEvent},
            {"follow the quests", Quests}};
}
