// NodeWar, the daily run on its own ground with levels that are climbed one by one.

#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/equipment_lists.h"
#include "backend/open_run.h"
#include "backend/server_functions.h"
#include "data/chapter_gold.h"
#include "data/drops.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"
#include "data/utc_time.h"

namespace {

// SetNodeWarBonus accepts the numbers 0 to 3.
constexpr int kPowerSources = 4;
// Hidden record with the time of entry, kept from EnterNodeWar until EndNodeWar needs the date.
constexpr const char* kEntered = "nodeEntered";

// The day is checked here but not yet marked as used; EndNodeWar does that. A run that is
// cancelled or never reported therefore leaves the day's entry free.
void EnterNodeWar(Call& call) {
    call.RequireOpen(OpenContents::NodeWar);
    Require(!call.UsedToday(Record::kLastNodeWar), "played today already");
    call.player.hidden.Set(kEntered, UtcText(call.now));
    call.answer = OpenRun(call, "node").Open();
}

void EndNodeWar(Call& call) {
    const OpenRun run(call, "node");
    const std::string key = call.Text("Flg");
    // Has to come before any booking: for a repeated report the kept answer is already in place,
    // and going on would pay twice.
    if (run.Repeats(key)) return;
    Require(call.Flag("Cl"), "only won runs are reported");

    Player& player = call.player;
    const int current = player.readOnlyData.Number(Record::kNodeWarLevel);
    // The player may repeat his level or climb by one: at level 5 the report may say 5 or 6, at 0
    // only 1.
    const int level = call.Whole("PlLv", std::max(current, 1), current + 1);
    const NodeWarTableData& row = Known(call.tables.FindNodeWarTableData(level), "no such level");
    // The first reward goes by the highest level ever cleared, not the current one. Whoever
    // cleared 7 and went down to 6 gets only the repeat reward for winning 6 again.
    if (level > player.statistics.Number(Record::kNodeWarClearLevel)) {
        call.wallet.Add("DI", row.firstRewardDiamond);
        call.wallet.Add("GO", GoldAtChapter(call.tables, row.firstRewardGold, call.HighestChapter()));
        player.statistics.Set(Record::kNodeWarClearLevel, level);
    }
    player.readOnlyData.Set(Record::kNodeWarLevel, level);

    // Read before the boost is taken off, since the last one must still count for this run. It
    // multiplies the repeat gold only, not the first reward.
    const bool boosted = player.readOnlyData.Number(Record::kNodeWarBoosts) > 0;
    if (boosted) player.readOnlyData.Add(Record::kNodeWarBoosts, -1);
    const std::int64_t gold = GoldAtChapter(call.tables, row.repeatRewardGold, call.HighestChapter());
    call.wallet.Add("GO", gold * (boosted ? call.Constant("NodeWarRepeatBoost") : 1));

    const auto& boxes = DropIds::kFlatsBoxes;
    GrantItems(call, "Lst", "LstCs", DropLimits::OfAny(call.tables, {boxes.begin(), boxes.end()}).items);
    // It was the walk of the day on which it began.
    player.readOnlyData.Set(Record::kLastNodeWar, player.hidden.Text(kEntered));
    // A run entered at 23:50 and won at 00:10 carries the date of the day before, so the new day's
    // entry stays free.
    call.answer["date"] = player.hidden.Text(kEntered);
    // Must stay last: Close stores the answer as it stands, and whatever was added later would be
    // missing from a repeat.
    run.Close(key);
}

void CancelNodeWar(Call& call) {
    OpenRun(call, "node").Drop();
}

// Lowers the current level, down to 1 at the least. The cleared level stays, so climbing back does
// not earn first rewards anew.
void DownNodeWar(Call& call) {
    Require(call.player.readOnlyData.Number(Record::kNodeWarLevel) > 1, "there is no lower level");
    call.player.readOnlyData.Add(Record::kNodeWarLevel, -1);
}

// Bought boosts are added to those left over.
void BuyNodeBoost(Call& call) {
    call.RequireOpen(OpenContents::NodeWar);
    call.wallet.Pay("DI", call.Constant("RefillBoostDiamond"));
    call.player.readOnlyData.Add(Record::kNodeWarBoosts, call.Constant("RefillBoostCount"));
}

void SetNodeWarBonus(Call& call) {
    call.player.readOnlyData.Set(Record::kNodeWarBonus, call.Whole("Inf", 0, kPowerSources - 1));
    call.Stamp(Record::kLastNodeWarBonus);
}

// Opens no run itself. It clears the mark that EnterNodeWar checks, and the client still has to
// enter afterwards.
void OpenAgainNodeWar(Call& call) {
    Require(call.UsedToday(Record::kLastNodeWar), "today's entry is still free");
    call.UseToday(Record::kLastNodeWarAgain);
    call.wallet.Pay("DI", call.Constant("NodeWarAgainDiamond"));
    call.player.readOnlyData.Set(Record::kLastNodeWar, "");  // else the next login takes the bought entry away
}

}  // namespace

void AddNodeWarFunctions(ServerFunctions& functions) {
    functions["EnterNodeWar"] = {EnterNodeWar};
    functions["EndNodeWar"] = {EndNodeWar, {"itmRet", "date"}};
    functions["CancelNodeWar"] = {CancelNodeWar};
    functions["DownNodeWar"] = {DownNodeWar};
    functions["BuyNodeBoost"] = {BuyNodeBoost};
    functions["SetNodeWarBonus"] = {SetNodeWarBonus};
    functions["OpenAgainNodeWar"] = {OpenAgainNodeWar, {"date"}};
}
