// How owned characters grow.

#include <fmt/format.h>

#include "backend/call.h"
#include "backend/joining.h"
#include "backend/server_functions.h"
#include "data/chapter_gold.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

constexpr int kFullTraining = 10000;

// Adds up the records with these names, for any list of names that can be looped over.
int Total(const Character& hero, const auto& names) {
    int total = 0;
    for (const char* name : names) total += hero.statistics.Number(name);
    return total;
}

// Returns the row of the level to be reached, not of the current one. Costs and conditions of a
// step are all kept in the row it leads to.
const PowerLevelTableData& NextLevel(const Call& call, const Character& hero) {
    const int next = hero.statistics.Number(Record::kPowerLevel) + 1;
    Require(next <= call.Constant("MaxPowerLevel"), "the highest power level is reached");
    return Known(call.tables.FindPowerLevelTableData(next));
}

void PowerLevelUp(Call& call) {
    Character hero = call.Hero();
    const PowerLevelTableData& next = NextLevel(call, hero);
    Require(hero.statistics.Number(Record::kLimitBreaks) >= next.requiredLimitBreak, "a limit break comes first");
    // Points are never spent: what counts is what came in since the current level.
    const auto& current = Known(call.tables.FindPowerLevelTableData(hero.statistics.Number(Record::kPowerLevel)));
    // The total at which the current level began is taken off. A character with 100 points whose
    // level began at 80 has collected 20 towards the next.
    const int collected = hero.statistics.Number(Record::kPowerPoints) - current.requiredAccumulatedPowerPoint;
    // Taken before the level is raised, so the character's own step cannot change the practice and
    // the price asked for it.
    const int highest = HighestLevel(call.player);
    Require(collected >= next.PracticeFor(highest), "too few power points");
    call.wallet.Pay("GO", next.GoldFor(highest));
    hero.statistics.Add(Record::kPowerLevel, 1);
    // A taught level may be reached with fewer points than its row assumes. The total is then
    // lifted to that of the practised row, or the difference above would start too low at the next
    // step. With 152 in the row, 40 points become 152, while 200 stay.
    if (!next.IsTaught(highest)) return;
    const int practised = Known(call.tables.FindPractisedLevel(next.powerLevel, 0)).requiredAccumulatedPowerPoint;
    if (hero.statistics.Number(Record::kPowerPoints) < practised) hero.statistics.Set(Record::kPowerPoints, practised);
}

void LimitBreak(Call& call) {
    Character hero = call.Hero();
    const PowerLevelTableData& next = NextLevel(call, hero);
    // The counterpart of the check in PowerLevelUp: a break can be bought only while the next
    // level still lacks one. If that level needs two and one is made, this passes once, and then
    // the level can be raised.
    Require(hero.statistics.Number(Record::kLimitBreaks) < next.requiredLimitBreak, "no limit to break");
    const ActorTableData* actor = call.tables.FindActorTableData(hero.actorId);
    // A character without a row in the table pays the price of grade 0.
    call.wallet.Pay("DI", next.LimitBreakDiamond(actor ? actor->grade : 0));
    hero.statistics.Add(Record::kLimitBreaks, 1);
}

void Transcend(Call& call) {
    constexpr const char* prices[] = {"TranscendGoldOne", "TranscendGoldTwo", "TranscendGoldThree"};
    Character hero = call.Hero();
    const int level = hero.statistics.Number(Record::kTranscendLevel);
    Require(level < kTranscendLevelMax, "the highest transcend level is reached");
    // The points are compared as a total and stay in the record, so the need for a level includes
    // that of the levels before it.
    Require(hero.statistics.Number(Record::kTranscendPoints) >= TranscendPoints(level + 1), "too few transcend points");
    // The current level picks the price: the step from 0 to 1 costs TranscendGoldOne, scaled to
    // the highest chapter.
    call.wallet.Pay("GO", GoldAtChapter(call.tables, call.Constant(prices[level]), call.HighestChapter()));
    hero.statistics.Add(Record::kTranscendLevel, 1);
}

void ApplyStats(Call& call) {
    constexpr const char* arguments[] = {"Str", "Dex", "Int", "Vit"};
    Character hero = call.Hero();
    const int points = hero.statistics.Number(Record::kTranscendLevel) * kStatPointsOfLevel;
    // No single value can be negative or exceed all points, so placed points cannot be taken back
    // here and the sum stays small. The total is checked after adding: with 10 points in all and 7
    // placed, another 4 make 11 and are refused.
    for (int i = 0; i < 4; ++i) hero.statistics.Add(Record::kStatPoints[i], call.Whole(arguments[i], 0, points));
    Require(Total(hero, Record::kStatPoints) <= points, "more stat points than there are");
}

void ResetStats(Call& call) {
    Character hero = call.Hero();
    call.wallet.Pay("DI", call.Constant("StatsResetDiamond"));
    for (const char* stat : Record::kStatPoints) hero.statistics.Set(stat, 0);
}

/// Once a day for gold, then once for diamonds. Which one it is goes by what was used today.
void Training(Call& call) {
    Character hero = call.Hero();
    const ActorTableData& actor = Known(call.tables.FindActorTableData(hero.actorId));
    Require(hero.statistics.Number(Record::kTranscendLevel) >= 2, "training is not open");
    // A diamond training can end above the full value, which makes this negative; the check below
    // refuses that like an exact zero.
    const int missing = kFullTraining - hero.statistics.Number(Record::kTraining);
    Require(missing > 0, "the training is complete");

    // When the gold training is used up, UseToday is asked about the diamond one and refuses a
    // third training on the same day.
    const bool forGold = !call.UsedToday(Record::kLastGoldTraining);
    call.UseToday(forGold ? Record::kLastGoldTraining : Record::kLastDiamondTraining);
    if (forGold)
        call.wallet.Pay("GO", GoldAtChapter(call.tables, call.Constant("TrainingGold"), call.HighestChapter()));
    else
        call.wallet.Pay("DI", call.Constant("TrainingDiamond"));
    // The gain stops at the full training first and is multiplied then.
    const int factor = forGold ? 1 : call.Constant("TrainingMulti");
    // With a gain of 60 to 140, 100 missing and a factor of 3, the device may claim 180 to 300.
    // Both ends are cut to what is missing, so the range does not become empty near the end.
    const int least = std::min(actor.trainingMin, missing) * factor;
    const int most = std::min(actor.trainingMax, missing) * factor;
    hero.statistics.Add(Record::kTraining, call.Whole("Add", least, most));
}

void ChangeWing(Call& call) {
    constexpr const char* prices[] = {"WingsChange", "WingsLook", "WingsAbility"};
    constexpr const char* arguments[] = {"Gr0", "Gr1", "Gr2", "Gr3"};
    Character hero = call.Hero();
    const int type = call.Whole("ChTp", 0, 2);
    const int look = call.Whole("Look");
    // The sum holds all four grades and the look, also those that this type of change ignores
    // below.
    std::string summed = fmt::format("{}_{}_{}", hero.id, type, look);
    for (const char* grade : arguments) summed += fmt::format("_{}", call.Whole(grade));
    call.RequireSum("InCs", summed);
    Require(hero.statistics.Number(Record::kTranscendLevel) >= 3, "wings are not open");
    // Wings need a look and at least one grade above zero. Only type 0 can give the first ones.
    const bool hasWing = hero.statistics.Number(Record::kWingLook) > 0 && Total(hero, Record::kWingGrades) > 0;
    Require(type == 0 || hasWing, "there are no wings yet");
    call.wallet.Pay("DI", call.Constant(prices[type]));

    // Type 0 sets look and grades, type 1 only the look and type 2 only the grades.
    if (type != 2) {
        Require(look == 0 || call.tables.FindWingLookTableData(look), "unknown wings");
        hero.statistics.Set(Record::kWingLook, look);
    }
    if (type == 1) return;
    // The position of the argument is the kind of power, both in the table and in the records.
    // Grade 0 needs no row and leaves that kind without power.
    for (int kind = 0; kind < 4; ++kind) {
        const int grade = call.Whole(arguments[kind]);
        Require(grade == 0 || call.tables.FindWingPowerTableData(kind, grade), "unknown power of wings");
        hero.statistics.Set(Record::kWingGrades[kind], grade);
    }
}

void HideWing(Call& call) {
    call.Hero().statistics.Set(Record::kWingHidden, call.Whole("Hid", 0, 1));
}

/// Pours points from the account's pool into a character, up to the points of the best one.
void Balance(Call& call) {
    call.RequireOpen(OpenContents::Balance);
    Character hero = call.Hero();
    // The character itself is among those compared, so the best is never below its own points.
    int best = 0;
    for (const Character& other : call.player.Characters())
        best = std::max(best, other.statistics.Number(Record::kPowerPoints));
    // With an empty pool the range runs from 1 to 0, and every amount is refused.
    const int points = call.Whole("Bpp", 1, call.player.readOnlyData.Number(Record::kBalancePoints));
    Require(hero.statistics.Number(Record::kPowerPoints) + points <= best, "more points than the best character has");
    // The product is made in 64 bits, as price and points together could exceed an int.
    call.wallet.Pay("GO", std::int64_t{call.Constant("BalanceGoldOnce")} * points);
    call.player.readOnlyData.Add(Record::kBalancePoints, -points);
    hero.statistics.Add(Record::kPowerPoints, points);
}

void PurchaseBalance(Call& call) {
    call.RequireOpen(OpenContents::Balance);
    const int points = call.Constant("BalancePowerPointsDay");
    // The amount is fixed by the table. The device still names it, so that a device with another
    // amount in mind is refused before it pays.
    Require(call.Whole("Bpp") == points, "another amount is sold");
    call.UseToday(Record::kLastBalancePurchase);
    call.wallet.Pay("DI", call.Constant("BalancePowerPointsDiamond"));
    call.player.readOnlyData.Add(Record::kBalancePoints, points);
    // This record only grows with purchases; pouring points into a character lowers the pool
    // alone.
    call.player.readOnlyData.Add(Record::kBalancePointsBought, points);
}

}  // namespace

void AddCharacterFunctions(ServerFunctions& functions) {
    functions["PowerLevelUp"] = {PowerLevelUp};
    functions["LimitBreak"] = {LimitBreak};
    functions["Transcend"] = {Transcend};
    functions["ApplyStats"] = {ApplyStats};
    functions["ResetStats"] = {ResetStats};
    functions["Training"] = {Training, {"date"}};
    functions["ChangeWing"] = {ChangeWing};
    functions["HideWing"] = {HideWing};
    functions["Balance"] = {Balance};
    functions["PurchaseBalance"] = {PurchaseBalance, {"date"}};
}
