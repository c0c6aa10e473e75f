// Random play: runs, fog, NodeWar, and time that passes.

#include <fmt/format.h>

#include "backend/random_play_testing.h"
#include "data/utc_time.h"

namespace {

bool Wait(RandomPlay& p) {
    // Sometimes a while, sometimes into the next day.
    p.model.Wait((p.Chance(30) ? p.Roll(20000, 80000) : p.Roll(1, 3000)) * kSecond);
    // Both clocks must agree, or the day checks of the model would differ from those of the play.
    p.now = p.model.now;
    return true;
}

// Starts a run or resumes one by its key. It returns false before sending anything when the energy
// cannot be paid.
bool EnterChapter(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const bool resumes = !p.runKey.empty() && p.Chance(30);
    // Mirrors EnterGame: resuming is free, and so is the first chapter. The order matters, because
    // Pay is reached only when energy is really due.
    if (!resumes && m.Number("stat highestPlayChapter") > 0 && !p.Pay("EN", 5)) return false;
    const Json key =
        p.Send("EnterGame", Json::Object({{"ByCrash", resumes ? 1 : 0}, {"Flg", resumes ? p.runKey : ""}}));
    // Without an answer the device still has the old key, which stays good for resuming, and for nothing else.
    p.running = !key.IsNull();
    // Only a resume with a null answer keeps the old key. In the other three cases the key comes
    // from the answer.
    if (p.running || !resumes) p.runKey = key.ToText();
    return true;
}

// Repeats on the model what ClearNewestChapter does on the server, with the expected numbers
// written out instead of read from the tables.
void ClearNewest(RandomPlay& p, const std::string& joined) {
    ModelPlayer& m = p.model;
    // Must come before the chapter is raised, since the chest belongs to the chapter that was won,
    // not to the one reached.
    if (m.Number("stat highestPlayChapter") == 6) m.Add("GO", 700), m.Add("DI", 40);
    m.Add("stat highestPlayChapter", 1);
    m.Set("stat highestClearStage", 0);
    m.Add("user selectedChapter", 1);
    const int highest = m.Number("stat highestPlayChapter");
    if (highest >= 9) m.Set("user SHcha", 1);
    // Reaching chapter 1 brings Actor1002 and chapter 2 brings Actor2103, unless the model owns
    // them already.
    if (highest <= 2) {
        const char* actorId = highest == 1 ? "Actor1002" : "Actor2103";
        if (!m.Owns(actorId)) p.Join(actorId, joined);
    }
    if (highest == 9) p.Join("Actor1017", joined);
    // Chapter 8 unlocks the big chest; a box already taken today adds to its fill, as on the
    // server.
    if (highest == 8 && m.Today("lasBxDat")) m.Add("read scDyCnt", 1);
}

/// The unlocks that the device presents next. It sends the whole list itself later.
void Announce(ModelPlayer& m, const char* event) {
    Json events = Json::ParseOrNull(m.values["user even"]);
    if (!events.Has(event)) events[event] = 1;
    m.values["user even"] = events.Dump();
}

// Sends a random end of a run and then applies to the model what the server should have granted.
// The random values are drawn before the request, so that both sides work with the same ones.
bool EndChapter(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (!p.running) return false;
    const int highest = m.Number("stat highestPlayChapter");
    const int chapter = m.Number("user selectedChapter");
    const bool fog = chapter >= highest && m.Number("user SHcha") == 1;
    // At chapter 9 no run is reported as cleared, which matches the server, where that chapter has
    // no end to win.
    const bool clear = highest < 9 && p.Chance(40);
    // A clear reports stage 9, the last one; any other run ends at 0 to 8.
    const int stage = clear ? 9 : p.Roll(0, 8);
    const int litBefore = p.Roll(0, 5);  // lamps, on an earlier walk
    const int gold = p.Roll(0, 400);
    const int seals = p.Roll(0, 3);
    const int done = p.Roll(0, 3);
    const char* best = m.Number("LE") >= 20 ? "Equip4" : "Equip3";  // two legends cost twenty keys
    // From 190 items on nothing is rolled. At most 189 + 2 = 191 are then held after this run, so
    // the server's limit of 250 does not shorten the list and the model needs no rule for it.
    const Json items = p.RollItems(m.items.size() < 190 ? p.Roll(0, 2) : 0, {"Equip0", "Equip10", "Equip71", best});
    const Json answer = p.Send("EndGame", Json::Object({{"Flg", p.runKey},
                                                        {"Cl", clear ? 1 : 0},
                                                        {"Cha", fog ? "1" : "0"},
                                                        {"Plch", chapter},
                                                        {"Best", litBefore},
                                                        {"St", stage},
                                                        {"Go", gold},
                                                        {"Se", seals},
                                                        {"Qst", done},
                                                        {"Lst", items},
                                                        {"LstCs", p.SumOf(items)}}));
    // The key is used up even if the answer was null, so the next entry starts a new run.
    p.runKey.clear();
    p.running = false;
    m.Add("GO", gold);
    m.Add("user seal", seals);
    // Progress stops at the need of the quest: with a need of 5, a count of 4 and 3 more done, it
    // becomes 5, not 7.
    if (m.values.contains("read qstIdx"))
        m.Set("read qstPrcdCnt", std::min(m.Number("read qstPrcdCnt") + done, NeedOfQuest(m.Number("read qstIdx"))));
    // Two Equip4 take 2 * 10 = 20 keys, which is why that item is offered only from 20 keys on.
    for (const Json& item : items.elements())
        if (item["ItemId"] == Json("Equip4")) m.Add("LE", -10);
    p.Receive(items, answer);
    if (fog) {
        m.Add("user SHpur", 1);
        // The server adds 1 to the stage for a clear. The model can leave that out, since no clear
        // is rolled once the highest chapter is 9.
        if (chapter == 9 && std::max(stage, litBefore) >= 4 && !m.Owns("Actor1141"))
            p.Join("Actor1141", Json::ParseOrNull(answer["adChrId"].ToText())["Actor1141"].ToText());
    } else if (chapter == highest && clear) {
        ClearNewest(p, answer["adChrId"].ToText());
        // Keyed by the chapter reached. Chapter 9 has three entries, and a multimap keeps equal
        // keys in the order written, which is the order the server announces them in.
        const std::multimap<int, const char*> unlocks = {{3, "research"},  {5, "node"},     {6, "powers"},
                                                         {7, "balance"},   {8, "bigChest"}, {9, "reconstruct"},
                                                         {9, "lifelines"}, {9, "crowns"}};
        // highest was read before ClearNewest raised it, hence the + 1: winning chapter 2 looks up
        // 3 and announces "research".
        for (auto [it, last] = unlocks.equal_range(highest + 1); it != last; ++it) Announce(m, it->second);
    } else if (chapter == highest) {
        if (stage > m.Number("stat highestClearStage")) m.Set("stat highestClearStage", stage);
        // Returns true although no fog comes, because the run was sent and applied.
        if (highest < 4) return true;
        m.Set("user SHcha", 1);
        m.Set("user SHchaOpn", 1);
        Announce(m, "chaos");
    }
    return true;
}

// Gives up a run that has a key, even one whose resume got no answer. Most tries are skipped, so
// that more runs reach their end.
bool LeaveChapter(RandomPlay& p) {
    if (p.runKey.empty() || p.Chance(70)) return false;
    p.runKey.clear();
    p.running = false;
    ModelPlayer& m = p.model;
    if (p.Chance(50)) {
        p.Send("CancelGame");
        return true;
    }
    p.Send("CancelChallenge");
    const int highest = m.Number("stat highestPlayChapter");
    // CancelChallenge brings the fog back under the same condition as on the server. CancelGame
    // above changes nothing in the model.
    if (highest >= 4 && m.Number("user selectedChapter") >= highest) m.Set("user SHcha", 1);
    return true;
}

bool UseScroll(RandomPlay& p) {
    // The first pull of a run costs one scroll. Later pulls with the same key skip Pay, just as
    // the server charges a run's line once.
    if (!p.running || (p.pulledRun != p.runKey && !p.Pay("RE", 1))) return false;
    p.Send("UseReturnScroll", Json::Object({{"Ret", 1}, {"Flg", p.runKey}}));
    p.pulledRun = p.runKey;
    return true;
}

bool BurnFog(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (m.Number("user SHcha") != 1) return false;
    const bool free = !m.Today("lasFrePurDat");
    if (!free && !p.Pay("GO", 500)) return false;
    const Json answer = p.Send("PurifyChaos", Json::Object({{"Puri", 0}}));
    // A null answer says nothing about the price, so it is accepted; otherwise retFre must agree
    // with the model on whether this burn was free.
    EXPECT_TRUE(answer.IsNull() || answer["retFre"].ToText() == (free ? "1" : "0"));
    // Only a free burn is stamped; a paid one leaves the free one of the day untouched.
    if (free) m.Stamp("lasFrePurDat");
    m.Set("user SHcha", 0);
    return true;
}

bool LeaveFullFog(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (m.Number("user SHpur") < 3) return false;
    // Both ways out use up the count of 3. The challenge also lifts the fog, while the other way
    // leaves the fog as it is and brings loot.
    m.Set("user SHpur", 0);
    if (p.Chance(50)) {
        p.Send("SelectFullChaos", Json::Object({{"Chl", 1}}));
        m.Set("user SHcha", 0);
        return true;
    }
    const int gold = p.Roll(0, 900);
    const int diamonds = p.Roll(0, 8);
    const Json items = p.RollItems(p.Roll(0, 1), {"Equip1", "Equip11"});
    // The sum covers both amounts joined by an underscore, such as "120_3", so it must be made
    // from the very numbers that are sent.
    const std::string sum = p.sums.OfRequest(fmt::format("{}_{}", gold, diamonds), "SelectFullChaosRevert");
    const Json answer = p.Send(
        "SelectFullChaosRevert",
        Json::Object({{"Go", gold}, {"Di", diamonds}, {"CrcyCs", sum}, {"Lst", items}, {"LstCs", p.SumOf(items)}}));
    m.Add("GO", gold);
    m.Add("DI", diamonds);
    p.Receive(items, answer);
    return true;
}

// A fight spans two plays: the first one enters and keeps the key, and a later one cancels or
// wins. Time may pass in between.
bool NodeWar(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (m.Number("stat highestPlayChapter") < 5) return false;
    if (p.nodeKey.empty()) {
        if (m.Today("lasNodDat")) return false;
        p.nodeKey = p.Send("EnterNodeWar", Json::Object({{"Enter", 1}})).ToText();
        // The entry time is kept because the fight counts for the day it was entered, even if it
        // ends after midnight.
        p.nodeEntered = UtcText(m.now);
        return true;
    }
    if (p.Chance(20)) {
        p.Send("CancelNodeWar");
        p.nodeKey.clear();
        return true;
    }
    const int current = m.Number("read nodCuLv");
    // Held within 1 to 20: a current level of 0 with a roll of 0 gives 1, and 20 with a roll of 1
    // stays 20.
    const int level = std::min(20, std::max(1, current + p.Roll(0, 1)));
    const Json items = p.RollItems(p.Roll(0, 2), {"Equip0", "Equip12"});
    const Json answer = p.Send(
        "EndNodeWar",
        Json::Object({{"Flg", p.nodeKey}, {"Cl", 1}, {"PlLv", level}, {"Lst", items}, {"LstCs", p.SumOf(items)}}));
    p.nodeKey.clear();
    // The bonus is paid once per level; winning a level again brings just the gold below.
    if (level > m.Number("stat nodClLv")) {
        m.Add("DI", 20);
        m.Add("GO", 300);
        m.Set("stat nodClLv", level);
    }
    m.Set("read nodCuLv", level);
    // Read before the count drops, so the last boost still works: with 1 left, this win brings 750
    // instead of 250 and leaves 0.
    const bool boosted = m.Number("read nodBst") > 0;
    if (boosted) m.Add("read nodBst", -1);
    m.Add("GO", boosted ? 750 : 250);
    m.values["read lasNodDat"] = p.nodeEntered;
    p.Receive(items, answer);
    return true;
}

bool NodeWarOffers(RandomPlay& p) {
    ModelPlayer& m = p.model;
    switch (p.Roll(0, 3)) {
        case 0: {
            const int source = p.Roll(0, 3);
            p.Send("SetNodeWarBonus", Json::Object({{"Inf", source}}));
            m.Set("read nodBnsPs", source);
            m.Stamp("lasUnfxNodDat");
            return true;
        }
        case 1:
            // Going down needs level 2 at least, so the level does not fall below 1 here.
            if (m.Number("read nodCuLv") < 2) return false;
            p.Send("DownNodeWar", Json::Object({{"Down", 1}}));
            m.Add("read nodCuLv", -1);
            return true;
        case 2:
            if (m.Number("stat highestPlayChapter") < 5 || !p.Pay("DI", 50)) return false;
            p.Send("BuyNodeBoost", Json::Object({{"Buy", 1}}));
            m.Add("read nodBst", 5);
            return true;
        default:
            if (!m.Today("lasNodDat") || m.Today("lasNodAgDat") || !p.Pay("DI", 30)) return false;
            p.Send("OpenAgainNodeWar", Json::Object({{"Ent", 1}}));
            m.Stamp("lasNodAgDat");
            // Emptying the date lets NodeWar be entered again today, and the stamp above limits
            // this to once a day.
            m.values["read lasNodDat"] = "";
            return true;
    }
}

}  // namespace

std::vector<NamedPlay> RunPlays() {
    // Ending a run is listed twice, so an even pick from this list lands on it twice as often.
    return {{"wait", Wait},
            {"enter a chapter", EnterChapter},
            {"end a run", EndChapter},
            {"end a run", EndChapter},
            {"leave a run", LeaveChapter},
            {"use a scroll", UseScroll},
            {"burn the fog", BurnFog},
            {"leave the full fog", LeaveFullFog},
            {"play NodeWar", NodeWar},
            {"use an offer of NodeWar", NodeWarOffers}};
}
