// Random play: how characters grow, research, and what the player writes.

#include <fmt/format.h>

#include "backend/random_play_testing.h"

namespace {

// Plays one step for a random character: a limit break when the next level needs one, else the
// level itself. The rules are written again here with plain numbers, so the model can be compared
// with what the server books. False means that nothing was sent.
bool LevelUp(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    const int next = m.Number(hero.kind + " pow") + 1;
    if (next > 20) return false;
    // The need rises by one every second level from 13 on: level 13 needs one break, 15 two and 19
    // four. Below that the result is zero or negative, and the maximum makes it zero.
    if (m.Number(hero.kind + " lb") < std::max(0, (next - 11) / 2)) {
        const bool heroic = hero.kind == "Actor1002" || hero.kind == "Actor2103";
        if (!p.Pay("DI", heroic ? 80 : hero.kind == "Actor1039" ? 120 : 60)) return false;
        p.Send("LimitBreak", Json::Object({{"ChrId", hero.id}}));
        m.Add(hero.kind + " lb", 1);
        return true;
    }
    const bool isTaught = next <= m.HighestLevel();
    // Level 5 needs 32 points in all. A taught level skips this and is also cheaper: level 6 costs
    // 30 gold instead of 600.
    if (!isTaught && m.Number(hero.kind + " pp") < 8 * (next - 1)) return false;
    if (!p.Pay("GO", isTaught ? 5 * next : 100 * next)) return false;
    p.Send("PowerLevelUp", Json::Object({{"ChrId", hero.id}}));
    m.Add(hero.kind + " pow", 1);
    constexpr int kPractised = 8 * 19;
    // Whether the level was taught was settled before the level was raised, as on the server. The
    // points are lifted to 152 and never lowered.
    if (isTaught && m.Number(hero.kind + " pp") < kPractised) m.Set(hero.kind + " pp", kPractised);
    return true;
}

bool Transcend(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    const int level = m.Number(hero.kind + " tr");
    // The current level is the index. The fourth entry keeps the index valid for a character of
    // level 3 and stops it there, as long as its points stay below 100.
    const int points[] = {1, 3, 6, 100};
    const int prices[] = {3000, 12000, 40000, 0};
    // The payment is asked for last, so a character with too few points costs the model nothing.
    if (m.Number(hero.kind + " trp") < points[level] || !p.Pay("GO", prices[level])) return false;
    p.Send("Transcend", Json::Object({{"ChrId", hero.id}}));
    m.Add(hero.kind + " tr", 1);
    return true;
}

bool Stats(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    const char* names[] = {" str", " dex", " int", " vit"};
    // Five points for each transcend level, less those already placed.
    int left = 5 * m.Number(hero.kind + " tr");
    for (const char* name : names) left -= m.Number(hero.kind + name);
    // Nothing left means either that all points are placed, and they can be reset for diamonds, or
    // that the character has no transcend level yet and there is nothing to do.
    if (left == 0) {
        if (m.Number(hero.kind + " tr") == 0 || !p.Pay("DI", 30)) return false;
        p.Send("ResetStats", Json::Object({{"ChrId", hero.id}}));
        for (const char* name : names) m.Set(hero.kind + name, 0);
        return true;
    }
    // All open points are split between the first and the last stat: of 10, a roll of 3 gives 3
    // and 7. So the next play for this character is a reset, unless it transcends before.
    const int first = p.Roll(0, left);
    const int last = left - first;
    p.Send("ApplyStats", Json::Object({{"ChrId", hero.id}, {"Str", first}, {"Dex", 0}, {"Int", 0}, {"Vit", last}}));
    m.Add(hero.kind + " str", first);
    // The zeros are added too, because ApplyStats on the server adds to all four records.
    m.Add(hero.kind + " dex", 0);
    m.Add(hero.kind + " int", 0);
    m.Add(hero.kind + " vit", last);
    return true;
}

bool Train(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    const int before = m.Number(hero.kind + " train");
    if (m.Number(hero.kind + " tr") < 2 || before >= 10000) return false;
    // Gold comes first each day and diamonds second, the same choice that the server makes from
    // its dates.
    const bool forGold = !m.Today("lasTrGoDat");
    if (!forGold && m.Today("lasTrDiDat")) return false;
    if (!p.Pay(forGold ? "GO" : "DI", forGold ? 300 : 15)) return false;
    // The roll is cut to what is missing before it is multiplied, in the server's order. From
    // 9950, a roll of 100 for diamonds gives 50 times 3, and the training ends at 10100.
    const int add = std::min(p.Roll(60, 140), 10000 - before) * (forGold ? 1 : 3);
    p.Send("Training", Json::Object({{"ChrId", hero.id}, {"Add", add}}));
    m.Set(hero.kind + " train", before + add);
    m.Stamp(forGold ? "lasTrGoDat" : "lasTrDiDat");
    return true;
}

bool Wings(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    if (m.Number(hero.kind + " tr") < 3) return false;
    const bool winged = m.Number(hero.kind + " wgLk") > 0;
    if (winged && p.Chance(30)) {
        const int hidden = p.Roll(0, 1);
        p.Send("HideWing", Json::Object({{"ChrId", hero.id}, {"Hid", hidden}}));
        m.Set(hero.kind + " wgHd", hidden);
        return true;
    }
    // The first change has to be type 0, since the server refuses the others while there are no
    // wings.
    const int type = winged ? p.Roll(0, 2) : 0;
    const int prices[] = {150, 50, 80};
    if (!p.Pay("DI", prices[type])) return false;
    // For a change of grades only, the look is sent as 0 and the server leaves the stored one
    // alone.
    const int look = type == 2 ? 0 : p.Roll(1, 3);
    // The first grade is at least 1 whenever grades are set, so the character has wings afterwards
    // in the server's sense too. A change of look sends zeros, which are not booked.
    const int grades[] = {type == 1 ? 0 : p.Roll(1, 3), 0, type == 1 ? 0 : p.Roll(0, 3), 0};
    // The order has to be that of ChangeWing on the server: character, type, look, then the four
    // grades.
    const std::string sum =
        p.sums.Of(fmt::format("{}_{}_{}_{}_{}_{}_{}", hero.id, type, look, grades[0], grades[1], grades[2], grades[3]));
    p.Send("ChangeWing", Json::Object({{"ChrId", hero.id},
                                       {"ChTp", type},
                                       {"Look", look},
                                       {"Gr0", grades[0]},
                                       {"Gr1", grades[1]},
                                       {"Gr2", grades[2]},
                                       {"Gr3", grades[3]},
                                       {"InCs", sum}}));
    // The model takes over only what the type changes; copying the zeros sent as filler would make
    // it differ from the server.
    if (type != 2) m.Set(hero.kind + " wgLk", look);
    for (int i = 0; type != 1 && i < 4; ++i) m.Set(hero.kind + " wgGr" + std::to_string(i), grades[i]);
    return true;
}

bool BalancePoints(RandomPlay& p) {
    ModelPlayer& m = p.model;
    if (m.Number("stat highestPlayChapter") < 7) return false;
    // The purchase is possible once a day. When it is used up or the roll goes against it, the
    // play goes on to pouring points.
    if (!m.Today("lasBppDat") && p.Chance(50)) {
        if (!p.Pay("DI", 30)) return false;
        p.Send("PurchaseBalance", Json::Object({{"Bpp", 10}}));
        m.Add("read balancePp", 10);
        m.Add("read bppBuyCnt", 10);
        m.Stamp("lasBppDat");
        return true;
    }
    int best = 0;
    for (const auto& hero : m.heroes) best = std::max(best, m.Number(hero.kind + " pp"));
    const ModelPlayer::Thing& hero = p.Pick(m.heroes);
    // The amount is bounded by the distance to the best character, the pool and the gold. With
    // distances of 20, a pool of 35 and 1000 gold, it is 12 at most.
    const int most = std::min({best - m.Number(hero.kind + " pp"), m.Number("read balancePp"), m.Number("GO") / 80});
    if (most < 1) return false;
    const int points = p.Roll(1, most);
    // The result need not be looked at, as the amount was chosen to fit the gold.
    p.Pay("GO", 80 * points);
    p.Send("Balance", Json::Object({{"ChrId", hero.id}, {"Bpp", points}}));
    m.Add("read balancePp", -points);
    m.Add(hero.kind + " pp", points);
    return true;
}

bool Research(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const int target = m.Number("read rsrLv") + 1;
    // The levels of all characters count together: the third research needs a sum of 9.
    int levels = 0;
    for (const auto& hero : m.heroes) levels += m.Number(hero.kind + " pow");
    if (m.Number("stat highestPlayChapter") < 3) return false;
    if (target > 5 || levels < 3 * target || !p.Pay("GO", 500)) return false;
    p.Send("Research", Json::Object({{"Ta", target}, {"Cs", p.sums.OfRequest(std::to_string(target), "Research")}}));
    // The research also pays out 10 diamonds, which the model books beside the new level.
    m.Add("DI", 10);
    m.Set("read rsrLv", target);
    return true;
}

bool TryOut(RandomPlay& p) {
    ModelPlayer& m = p.model;
    const char* actorId = p.Chance(50) ? "Actor1039" : "Actor0104";
    Json states = Json::ParseOrNull(m.values["read expr"]);
    // Reading the value by its key has created it if it was missing. It is removed again, so that
    // a play that ends early leaves no record the server does not have.
    if (m.values["read expr"].empty()) m.values.erase("read expr");
    // A character not listed yet is in state 0. Before chapter 3 a try leads to state 1 without a
    // reward; from then on it leads to 2 and gives one diamond, also for a character in state 1.
    // State 2 is the end.
    const int state = states.Find(actorId) ? states[actorId].ToInt() : 0;
    const bool pays = m.Number("stat highestPlayChapter") >= 3;
    if (state == 2 || (state == 1 && !pays)) return false;
    p.Send("Experience", Json::Object({{"Id", actorId}, {"Ply", pays ? 0 : 1}}));
    if (pays) m.Add("DI", 1);
    states[actorId] = pays ? 2 : 1;
    m.values["read expr"] = states.Dump();
    return true;
}

// Writes one randomly chosen thing. The first three cases fill a set of user data that is sent
// together below, while a letter goes through its own function and returns early.
bool Write(RandomPlay& p) {
    ModelPlayer& m = p.model;
    Json data = Json::Object();
    switch (p.Roll(0, 3)) {
        case 0:
            data["mainCharacterId"] = p.Pick(m.heroes).kind;
            break;
        case 1:
            data["selectedChapter"] = std::to_string(p.Roll(0, m.Number("stat highestPlayChapter")));
            break;
        case 2: {
            if (m.items.empty()) return false;
            const ModelPlayer::Thing& item = p.Pick(m.items);
            // A kind of six characters belongs to slot 0. For others the sixth character of the
            // kind names the slot.
            const std::string slot = item.kind.size() == 6 ? "0" : item.kind.substr(5, 1);
            data["eqPo" + slot] = p.Chance(20) ? "" : item.id;
            break;
        }
        default: {
            Json letters = Json::ParseOrNull(m.values["read sptDatLst"]);
            // At 50 letters no further one is sent. The list is written back unchanged, and the
            // comma makes the result false.
            if (letters.size() == 50) return m.values["read sptDatLst"] = letters.Dump(), false;
            letters.Add(Json::Object({{"type", 0}, {"sid", ""}, {"body", "Hello \"there\""}}));
            p.Send("Inquiry", Json::Object({{"Body", "Hello \"there\""}}));
            m.values["read sptDatLst"] = letters.Dump();
            return true;
        }
    }
    p.SendPlain("UpdateUserData", Json::Object({{"Data", data}}));
    // The model keeps each value as text, under its name with "user " before it.
    for (const auto& [key, value] : data.members()) m.values["user " + key] = value.ToText();
    return true;
}

}  // namespace

std::vector<NamedPlay> CharacterPlays() {
    return {{"raise a level", LevelUp}, {"transcend", Transcend},    {"place stat points", Stats},
            {"train", Train},           {"change wings", Wings},     {"use the balance", BalancePoints},
            {"research", Research},     {"try a character", TryOut}, {"write user data", Write}};
}
