// The fog over the newest chapter: burning it off, or choosing what follows when enough runs were made in it.

#include <fmt/format.h>

#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/equipment_lists.h"
#include "backend/rulebook.h"
#include "backend/server_functions.h"
#include "data/record_names.h"

namespace {

// The chapter comes from the player's own record, not from the arguments, so price and drops
// follow what is stored.
const ChapterTableData& SelectedChapter(const Call& call) {
    return Known(call.tables.FindChapterTableData(call.player.userData.Number(Record::kSelectedChapter)),
                 "no such chapter");
}

void PurifyChaos(Call& call) {
    // This is read before the stamp, which would make it false. The first purify of a UTC day
    // costs nothing, and each later one costs the gold of the selected chapter without moving the
    // date.
    const bool free = !call.UsedToday(Record::kLastFreePurify);
    call.answer["retFre"] = free ? "1" : "0";
    if (free)
        call.Stamp(Record::kLastFreePurify);
    else
        call.wallet.Pay("GO", SelectedChapter(call).purifyGold);
    call.player.userData.Set(Record::kChaos, 0);
}

// Both choices start with this step. It clears the count of runs, so one filled count pays for one
// choice.
void UseFullChaos(Call& call) {
    Records& records = call.player.userData;
    Require(records.Number(Record::kPurifyCount) >= call.Constant("PurifyMaxCount"), "too few runs in the fog");
    records.Set(Record::kPurifyCount, 0);
}

void SelectFullChaos(Call& call) {
    UseFullChaos(call);
    call.player.userData.Set(Record::kChaos, 0);
}

void SelectFullChaosRevert(Call& call) {
    UseFullChaos(call);
    const ChapterTableData& chapter = SelectedChapter(call);
    // The request does not say which of the two drops was rolled, so the limits are made from
    // both.
    const auto limits = DropLimits::OfAny(call.tables, {chapter.revertDropId, chapter.noneRevertDropId});
    const int gold = call.Whole("Go", 0, limits.gold);
    const int diamonds = call.Whole("Di", 0, limits.diamonds);
    // This sum covers only the currencies and is bound to the function's name as well: 500 gold
    // and 20 diamonds are summed as "500_20". The items have their own sum in LstCs.
    Require(
        call.Text("CrcyCs") == call.rules.sums.OfRequest(fmt::format("{}_{}", gold, diamonds), "SelectFullChaosRevert"),
        "the integrity sum differs");
    call.wallet.Add("GO", gold);
    call.wallet.Add("DI", diamonds);
    GrantItems(call, "Lst", "LstCs", limits.items);
}

}  // namespace

void AddChaosFunctions(ServerFunctions& functions) {
    functions["PurifyChaos"] = {PurifyChaos, {"retFre", "date"}};
    functions["SelectFullChaos"] = {SelectFullChaos};
    functions["SelectFullChaosRevert"] = {SelectFullChaosRevert, {"itmRet"}};
}
