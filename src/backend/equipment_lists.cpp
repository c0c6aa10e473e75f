/*
 * Takes lists of items out of a request and turns them into changes to what the player owns.
 * Granting and spending follow the same path: the sum behind the list is checked first, then the
 * entries are walked in order, and each is looked up, tested and applied before the next. The
 * option table decides which rolled values may enter, and the player's own records decide which
 * items may leave. Callers get back rows or items, so they can work out prices and effects
 * afterwards.
 */
#include "backend/equipment_lists.h"

#include <fmt/format.h>

#include "backend/call.h"
#include "backend/value_range.h"
#include "data/number_text.h"
#include "data/record_names.h"
#include "data/tables.h"

namespace {

constexpr int kMostOptions = 3;
constexpr int kMostTransmutes = 7;
constexpr std::size_t kMostMaterials = 20;
constexpr std::size_t kLongestValue = 60;

/// "Kind:value" as the option table could have rolled it for that item.
void CheckOption(const Call& call, const EquipTableData& item, const std::string& text) {
    const RolledOption option = RolledOption::Read(text);
    // With a row for this kind, its range decides. Without one, the option passes only if the
    // table has no row at all for the item's type and inner grade.
    if (const OptionTableData* row = FindOption(call, item, option.kind)) {
        Require(Within(option.value, row->min, row->max), "an option value that cannot be rolled");
        return;
    }
    // Where the table has no option for an item, the device writes one that means nothing.
    for (const OptionTableData& row : call.tables.optionTable.dataArray)
        Require(row.optionType != item.optionType || row.innerGrade != item.innerGrade,
                "an option that cannot be rolled");
}

void CheckRoll(const Call& call, const EquipTableData& item, const Json& data) {
    for (const auto& [name, value] : data.members())
        Require(value.IsText() && value.ToText().size() <= kLongestValue, "an item with a value that is no short text");
    Require(Within(ReadFloat(data["mainOp"].ToText()), item.min, item.max), "a main value that cannot be rolled");
    // Counts the values that are accounted for, starting with "mainOp". An item with two options
    // has mainOp, randOp0, randOp1 and trsmtReCnt, so 1 + 2 + 1 = 4 must equal the size. A gap in
    // the numbering ends the loop early, and the uncounted option is then refused.
    std::size_t known = 1;
    for (int i = 0; i < kMostOptions && data.Has("randOp" + std::to_string(i)); ++i, ++known)
        CheckOption(call, item, data["randOp" + std::to_string(i)].ToText());
    if (known > 1) {
        // Starts outside the range, so a text that sets no number is refused.
        int transmutes = -1;
        ParseNumber(data["trsmtReCnt"].ToText(), transmutes);
        Require(transmutes >= 0 && transmutes <= kMostTransmutes, "transmutes that cannot be rolled");
        ++known;
    }
    Require(data.size() == known, "an item with unknown values");
}

}  // namespace

const OptionTableData* FindOption(const Call& call, const EquipTableData& item, std::string_view kind) {
    for (const OptionTableData& row : call.tables.optionTable.dataArray)
        if (row.optionType == item.optionType && row.innerGrade == item.innerGrade && row.option == kind) return &row;
    return nullptr;
}

void RequireListSum(const Call& call, const Json& list, const char* sumKey, const std::string& summed) {
    if (list.empty())
        Require(call.Text(sumKey).empty(), "a sum without a list");
    else
        call.RequireSum(sumKey, summed);
}

std::vector<const EquipTableData*> GrantItems(Call& call, const char* listKey, const char* sumKey, std::size_t most) {
    const Json& list = call.List(listKey, most);
    // The sum is taken over the list written out again, so Dump must give the same text that the
    // client summed.
    RequireListSum(call, list, sumKey, list.Dump());
    std::vector<const EquipTableData*> rows;
    Json results = Json::Array();
    for (const Json& entry : list.elements()) {
        const std::string& equipId = entry["ItemId"].ToText();
        rows.push_back(&Known(call.tables.FindEquipTableData(equipId), "unknown equipment"));
        // Must come before AddItem, which receives these values as they are.
        CheckRoll(call, *rows.back(), entry["Data"]);
        const Item item = call.player.AddItem(equipId, entry["Data"]);
        results.Add(Json::Object({{"ItemId", item.equipId}, {"ItemInstanceId", item.id}, {"CustomData", item.data}}));
    }
    if (!rows.empty()) call.answer["itmRet"] = Json::Object({{"ItemGrantResults", results}}).Dump();
    return rows;
}

int CountLegends(const std::vector<const EquipTableData*>& items) {
    return static_cast<int>(
        std::count_if(items.begin(), items.end(), [](const auto* item) { return item->IsLegend(); }));
}

const EquipTableData& RowOf(const Call& call, const Item& item) {
    return Known(call.tables.FindEquipTableData(item.equipId), "equipment without a row");
}

Item OwnedItem(const Call& call, const char* key) {
    auto item = call.player.FindItem(call.Text(key));
    Require(item.has_value(), "no such item");
    return *item;
}

// The slot record holds the id of one instance, so a second item of the same kind does not count
// as worn.
bool IsWorn(const Call& call, const Item& item) {
    return call.player.userData.Text(Record::kEquippedAt + std::to_string(RowOf(call, item).equipType)) == item.id;
}

std::vector<Item> SpendItems(Call& call, const std::string& extra, bool mayBeWorn) {
    const Json& list = call.List("Lst", kMostMaterials);
    RequireListSum(call, list, "LstCs", fmt::format("{}_{}_{}", list.Dump(), call.Whole("Pri"), extra));
    std::vector<Item> items;
    for (const Json& entry : list.elements()) {
        // Earlier entries are already removed here, which is why an id named twice fails as not
        // owned.
        auto item = call.player.FindItem(entry["ItemInstanceId"].ToText());
        Require(item.has_value(), "an item that is not owned, or named twice");
        Require(item->Number("lock") != 1, "a locked item");
        Require(mayBeWorn || !IsWorn(call, *item), "an item that is worn");
        // Needs the id before the next line moves the item away.
        call.player.RemoveItem(item->id);
        items.push_back(std::move(*item));
    }
    return items;
}
