/*
 * Credits the wallet with the goods of one product and answers the new balances. CreditProduct
 * first sorts out a receipt that the player's hidden data already holds, then searches the shop
 * tables in a fixed order, and the first table with the id decides which currencies are added. A
 * repeated receipt skips the goods but gets the same kind of answer through AnswerBalances.
 */
#include "backend/test_store.h"

#include "backend/call.h"
#include "backend/login.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

template <class Row>
const Row* Find(const Table<Row>& table, const std::string& product) {
    // Searches row by row, so the first of two rows with one id wins. The result points into the
    // table and must not outlive it.
    for (const Row& row : table.dataArray)
        if (row.serverItemId == product) return &row;
    return nullptr;
}

void AnswerBalances(Call& call) {
    call.answer = Json::Object(
        {{"VirtualCurrency", VirtualCurrency(call)}, {"VirtualCurrencyRechargeTimes", RechargeTimes(call)}});
}

}  // namespace

void CreditProduct(Call& call) {
    const std::string& product = call.Text("ProductId");
    Wallet& wallet = call.wallet;
    // A receipt is worth its goods once, however often it is sent.
    if (call.arguments.Has("Receipt")) {
        const std::string credited = "receipt " + call.Text("Receipt");
        if (call.player.hidden.Has(credited)) return AnswerBalances(call);
        call.player.hidden.Set(credited, product);
    }
    if (const auto* diamonds = Find(call.tables.shopDiamondTable, product)) {
        wallet.Add("DI", diamonds->buyingGems);
    } else if (const auto* scrolls = Find(call.tables.shopReturnScrollTable, product)) {
        wallet.Add("GO", scrolls->buyingGold);
        wallet.Add("RE", scrolls->buyingReturnScrolls);
    } else if (const auto* daily = Find(call.tables.shopDailyDiamondTable, product)) {
        wallet.Add("DI", daily->buyingGems);
        wallet.Add("DA", daily->dailyCount);
    } else {
        // The last table to try: a null here means that no table has the id.
        const auto& package = Known(Find(call.tables.shopLevelPackageTable, product), "no such product");
        wallet.Add("DI", package.buyingGems);
        wallet.Add("GO", package.buyingGold);
        wallet.Add("EN", package.buyingEnergy);
        wallet.Add("EQ", package.buyingEquipKey);
        wallet.Add("LQ", package.buyingLegendEquipKey);
        Json bought = Json::ParseOrNull(call.player.userData.Text(Record::kLevelPackages));
        const auto& levels = bought.elements();
        // A level is listed once, though its goods are added with each purchase: "[3]" stays so
        // after another 3 and becomes "[3,5]" after a 5. The list is not read again after Add,
        // which may move its elements.
        if (std::find(levels.begin(), levels.end(), Json(package.level)) == levels.end()) bought.Add(package.level);
        call.player.userData.Set(Record::kLevelPackages, bought.Dump());
    }
    AnswerBalances(call);
}
