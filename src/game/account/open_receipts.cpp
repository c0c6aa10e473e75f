/*
 * Stores the receipts as one JSON text in a single setting. Each call reads the whole list anew,
 * and Keep and Forget write it back whole, but only when they have changed it.
 */
#include "game/account/open_receipts.h"

#include "data/json.h"
#include "engine/core/settings.h"

namespace {

constexpr const char* kSetting = "_open_receipts";

std::vector<OpenReceipts::Receipt> ReadAll() {
    std::vector<OpenReceipts::Receipt> all;
    const Json list = Json::ParseOrNull(Settings::GetText(kSetting));
    // The three places must stay in the order in which WriteAll puts them, or lists already stored
    // are misread.
    for (const Json& one : list.elements()) all.push_back({one[0].ToText(), one[1].ToText(), one[2].ToText()});
    return all;
}

void WriteAll(const std::vector<OpenReceipts::Receipt>& all) {
    Json list = Json::Array();
    for (const OpenReceipts::Receipt& one : all) list.Add(Json::Array({one.account, one.product, one.receipt}));
    Settings::Set(kSetting, list.Dump());
    Settings::Save();  // the next moment may be the last
}

}  // namespace

void OpenReceipts::Keep(const Receipt& receipt) {
    std::vector<Receipt> all = ReadAll();
    // The receipt text alone decides what is a duplicate: account and product are not compared,
    // and the first entry stays.
    for (const Receipt& one : all)
        if (one.receipt == receipt.receipt) return;
    all.push_back(receipt);
    WriteAll(all);
}

bool OpenReceipts::Forget(const std::string& receipt) {
    std::vector<Receipt> all = ReadAll();
    if (std::erase_if(all, [&](const Receipt& one) { return one.receipt == receipt; }) == 0) return false;
    WriteAll(all);
    return true;
}

std::vector<OpenReceipts::Receipt> OpenReceipts::Of(const std::string& account) {
    std::vector<Receipt> all = ReadAll();
    std::erase_if(all, [&](const Receipt& one) { return one.account != account; });
    return all;
}
