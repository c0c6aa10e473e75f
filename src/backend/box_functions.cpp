// Boxes: the daily chest for seals, the boxes with characters and with equipment. The device rolls what they hold.
// Their streaks without luck are counted on both sides by the same rule.

#include <fmt/format.h>

#include "backend/box_contents.h"
#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/equipment_lists.h"
#include "backend/server_functions.h"
#include "data/chapter_gold.h"
#include "data/drops.h"
#include "data/game_rules.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

// A lucky opening clears the streak, whatever else was in it. Otherwise all misses are added at
// once: a streak of 12 with 8 misses becomes 20.
void CountStreak(Records& records, const char* key, bool lucky, int misses) {
    records.Set(key, lucky ? 0 : records.Number(key) + misses);
}

void OpenDailyBox(Call& call) {
    Records& records = call.player.readOnlyData;
    Require(call.player.userData.Number(Record::kSeals) >= call.Constant("SealMaxCount"), "too few seals");
    call.UseToday(Record::kLastDailyBox);

    // The fill counts the chests since the last big one. If SealBigCount were 5, a fill of 4 would
    // make this chest the big one, and the fill would start again at 0 below.
    const int bigCount = call.Constant("SealBigCount");
    const bool big = records.Number(Record::kSecondDailyBoxFill) + 1 == bigCount;
    const auto limits = DropLimits::OfAny(call.tables, {big ? DropIds::kBigDailyBox : DropIds::kDailyBox});
    // The gold limit of the drop is scaled to the highest chapter reached before it bounds what
    // the device claims.
    const int gold = call.Whole("Go", 0, GoldAtChapter(call.tables, int(limits.gold), call.HighestChapter()));
    const int diamonds = call.Whole("Di", 0, limits.diamonds);
    // The parts have to be joined in the same order as on the device, or the sums differ. Bpp is
    // read here with the wide default range; TakeBoxContents holds it against the drop limit
    // afterwards.
    call.RequireSum("LstCs", fmt::format("{}_{}_{}_{}_{}_{}", call.List("LstPp").Dump(), call.List("LstGr").Dump(),
                                         call.List("LstTrp").Dump(), gold, diamonds, call.Whole("Bpp")));
    // The contents are booked while the arguments are evaluated, and the result decides the
    // streak. A chest without a character is one miss, however many power points it held.
    CountStreak(records, Record::kChancesWithoutCharacter, TakeBoxContents(call, limits), 1);
    call.wallet.Add("GO", gold);
    call.wallet.Add("DI", diamonds);

    // All seals go, also those above the needed number, so nothing carries over to the next chest.
    call.player.userData.Set(Record::kSeals, 0);
    records.Add(Record::kDailyBoxesOpened, 1);
    // Before that chapter the fill stays as it is, so chests opened early do not bring the big one
    // nearer.
    if (call.HighestChapter() < OpenContents::SecondDailyBox) return;
    records.Set(Record::kSecondDailyBoxFill, big ? 0 : records.Number(Record::kSecondDailyBoxFill) + 1);
    // A big chest counts as two opened ones, together with the one added above.
    if (big) records.Add(Record::kDailyBoxesOpened, 1);
}

void OpenCharBox(Call& call) {
    Records& records = call.player.readOnlyData;
    // Whether a legend was among the characters is the device's word. It is part of the summed
    // text and serves only the streak of legends below.
    const bool legend = call.Flag("LeCh");
    call.RequireSum("LstCs", fmt::format("{}_{}_{}_{}_{}", call.List("LstPp").Dump(), call.List("LstGr").Dump(),
                                         call.List("LstTrp").Dump(), call.Whole("Bpp"), legend ? 1 : 0));
    call.wallet.Pay("DI", Known(call.tables.FindShopBoxTableData("CharacterBox")).requiredDiamond);
    const bool drawn = TakeBoxContents(call, DropLimits::OfAny(call.tables, {DropIds::kCharacterBox}));
    CountStreak(records, Record::kChancesWithoutCharacter, drawn, kMissesOfCharacterBox);
    // Each box adds two misses here, independent of how many characters TakeBoxContents has
    // booked.
    CountStreak(records, Record::kCharactersWithoutLegend, legend, 2);
    records.Add(Record::kCharacterBoxesOpened, 1);
}

/// The package that has just been added to the list of bought ones. When the list is known already, its boxes were left
/// unopened: then it is the one whose keys are in the wallet.
const ShopLevelPackageTableData& PackageOfKeys(const Call& call, const Json& bought) {
    // The stored list must still be the old one at this point, so OpenEquipBox overwrites it only
    // after this function has returned.
    const Json before = Json::ParseOrNull(call.player.userData.Text(Record::kLevelPackages));
    const auto known = [&](int level) {
        const auto& levels = before.elements();
        return std::find(levels.begin(), levels.end(), Json(level)) != levels.end();
    };
    // The first level that the old list lacks is the package just bought: with [3,5] stored and
    // [3,5,8] sent, it is 8. Further new levels behind it are not looked at.
    for (const Json& level : bought.elements())
        if (!known(level.ToInt()))
            return Known(call.tables.FindShopLevelPackageTableData(level.ToInt()), "no such package");
    // Both key counts must match the wallet exactly. When several packages have the same counts,
    // the first row of the table is taken.
    for (const ShopLevelPackageTableData& row : call.tables.shopLevelPackageTable.dataArray)
        if (row.buyingEquipKey == call.player.balances.Number("EQ") &&
            row.buyingLegendEquipKey == call.player.balances.Number("LQ"))
            return row;
    Refuse("no package has these keys");
}

void OpenEquipBox(Call& call) {
    std::size_t most = 0;
    // Without a list of packages the box is paid for with diamonds. With one, the keys of the
    // package pay and its drops set the limit.
    if (call.Text("LvPck").empty()) {
        const std::size_t count = call.List("Lst").size();
        Require(count > 0, "an empty box");
        // The length of the list decides which box it was. Every count above one is treated as
        // EquipmentBox8, with its price and its item limit.
        most = DropLimits::OfAny(call.tables, {count == 1 ? DropIds::kEquipBox1 : DropIds::kEquipBox8}).items;
        const char* box = count == 1 ? "EquipmentBox1" : "EquipmentBox8";
        call.wallet.Pay("DI", Known(call.tables.FindShopBoxTableData(box)).requiredDiamond);
    } else {
        Json bought;
        Require(Json::Parse(call.Text("LvPck"), bought) && bought.IsArray(), "no list of packages");
        const ShopLevelPackageTableData& row = PackageOfKeys(call, bought);
        // With no keys in the wallet, the search by key counts can find a package that gives none.
        // Without this check it would be opened for nothing.
        Require(row.buyingEquipKey > 0 || row.buyingLegendEquipKey > 0, "the package has no boxes");
        // The package holds items of two drops, which arrive in one list, so their limits are
        // added.
        most = DropLimits::OfAny(call.tables, {row.showingDrop}).items +
               DropLimits::OfAny(call.tables, {row.equipKeyDrop}).items;
        call.wallet.Pay("EQ", row.buyingEquipKey);
        call.wallet.Pay("LQ", row.buyingLegendEquipKey);
        call.player.userData.Set(Record::kLevelPackages, bought.Dump());
    }
    const auto items = GrantItems(call, "Lst", "LstCs", most);
    // One legend clears the streak for the whole opening. Without any, every item counts as a miss
    // of its own.
    CountStreak(call.player.readOnlyData, Record::kItemsWithoutLegend, CountLegends(items) > 0,
                static_cast<int>(items.size()));
}

}  // namespace

// Both equipment names lead to the same handler, which tells the cases apart by LvPck and not by
// the name called.
void AddBoxFunctions(ServerFunctions& functions) {
    functions["OpenDailyBox"] = {OpenDailyBox, {"date", "adChrIdPay"}};
    functions["OpenCharBox"] = {OpenCharBox, {"adChrIdPay"}};
    functions["OpenEquipBox"] = {OpenEquipBox, {"itmRet"}};
    functions["OpenLEquipBox"] = {OpenEquipBox, {"itmRet"}};
}
