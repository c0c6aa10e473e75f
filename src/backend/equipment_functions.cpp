// Equipment: locking, growing with other items as material, selling, and the crate that turns old into new.

#include <cmath>

#include "backend/call.h"
#include "backend/drop_limits.h"
#include "backend/equipment_lists.h"
#include "backend/rulebook.h"
#include "backend/server_functions.h"
#include "backend/value_range.h"
#include "data/actor_status.h"
#include "data/chapter_gold.h"
#include "data/drops.h"
#include "data/equip_transfer.h"
#include "data/game_rules.h"
#include "data/record_names.h"

namespace {

InnerGradeTableData GradeOf(const Call& call, const Item& item) {
    const auto* row = call.tables.FindInnerGradeTableData(RowOf(call, item).innerGrade);
    return PricesAtChapter(call.tables, Known(row, "no prices for this inner grade"), call.HighestChapter());
}

/// The level that an item reaches when the material's enhancement moves into it.
int TransferredLevel(const Call& call, const Item& item, const Item& material) {
    return TransferredLevel(call.tables, {RowOf(call, item).innerGrade, item.Number("enhan")},
                            {RowOf(call, material).innerGrade, material.Number("enhan")});
}

/// How far materials can lift an item. Only a transfer goes beyond.
int EnhanceCap(const Call& call) {
    return std::min(call.Constant("MaxEquipLevel"), EnhanceStepAt(call.HighestChapter()).limit);
}

void LockEquip(Call& call) {
    Item item = OwnedItem(call, "EqpId");
    item.data["lock"] = call.Flag("Lck") ? "1" : "0";
    call.player.StoreItem(item);
}

/// Enhancing and transferring arrive as the same call. With one material nothing but price and level tells them apart.
void Enhance(Call& call) {
    Item item = OwnedItem(call, "EqpId");
    const int target = call.Whole("T");
    const std::string& slot = call.Text("EqpPos");
    const auto materials = SpendItems(call, std::to_string(target), !slot.empty());
    Require(call.player.FindItem(item.id).has_value(), "an item cannot be its own material");

    const InnerGradeTableData prices = GradeOf(call, item);
    std::int64_t enhanceGold = 0;
    for (const Item& material : materials) {
        Require(RowOf(call, item).Takes(RowOf(call, material)), "the wrong kind of material");
        enhanceGold += prices.EnhanceGold(RowOf(call, material).innerGrade);
    }
    const int price = call.Whole("Pri");
    const int level = item.Number("enhan");
    const int highest = std::max(level, std::min(EnhanceCap(call), level + static_cast<int>(materials.size())));
    const bool enhanced = slot.empty() && price == enhanceGold && target >= level && target <= highest;
    const bool transferred =
        materials.size() == 1 && price == prices.transferGold && target == TransferredLevel(call, item, materials[0]);
    Require(enhanced || transferred, "price or level do not fit the materials");

    call.wallet.Pay("GO", price);
    item.data["enhan"] = std::to_string(target);
    call.player.StoreItem(item);
    if (slot.empty()) return;
    Require(slot == Record::kEquippedAt + std::to_string(RowOf(call, item).equipType), "another slot");
    Require(call.player.userData.Text(slot) == materials[0].id, "the material was not worn");
    call.player.userData.Set(slot, item.id);
}

void AmplifyMain(Call& call) {
    Item item = OwnedItem(call, "EqpId");
    const std::string& option = call.Text("Op");
    const auto materials = SpendItems(call, option);
    const EquipTableData& row = RowOf(call, item);
    const InnerGradeTableData grade = GradeOf(call, item);
    const int price = call.Whole("Pri");
    Require(price == std::int64_t{grade.amplifyMainGold} * static_cast<int>(materials.size()), "another price");

    // Every material multiplies the value once, up to the item's maximum. A value outside of the item's range counts as
    // its minimum from the next login on, so the device may go by either.
    const float stored = ReadFloat(item.data["mainOp"].ToText());
    const float shown = stored >= row.min && stored <= row.max ? stored : row.min;
    float least = std::fmin(stored, shown);
    float most = std::fmax(stored, shown);
    for (const Item& material : materials) {
        Require(material.id != item.id && material.equipId == item.equipId, "the wrong kind of material");
        least *= grade.amplifyMainMin;
        most *= grade.amplifyMainMax;
    }
    Require(Within(ReadFloat(option), std::min(least, row.max), std::min(most, row.max)),
            "a value that cannot be rolled");
    call.wallet.Pay("GO", price);
    item.data["mainOp"] = option;
    call.player.StoreItem(item);
}

/// The value after so many steps. They multiply what counts in whole points and add to what counts in shares.
float Amplified(const OptionTableData& range, float value, float step, int count) {
    const bool multiplies =
        range.option == ActorStatusName(eActorStatus::MaxHp) || range.option == ActorStatusName(eActorStatus::Attack);
    for (int i = 0; i < count; ++i) value = multiplies ? value * step : value + step;
    return std::min(value, range.max);
}

/// With "UsC" the option is rolled anew, which uses up one of the item's transmutes. Without, its value grows.
void Transmute(Call& call) {
    Item item = OwnedItem(call, "EqpId");
    const std::string key = "randOp" + call.Text("Pos");
    Require(item.data.Has(key) && key.size() == 7, "no such option");
    const bool reroll = call.arguments.Has("UsC") && call.Flag("UsC");
    const std::string& text = call.Text("Op");
    const auto materials = SpendItems(call, reroll ? text + "_1" : text);
    const EquipTableData& row = RowOf(call, item);
    const InnerGradeTableData grade = GradeOf(call, item);
    const int price = call.Whole("Pri");
    const int count = static_cast<int>(materials.size());
    Require(price == (reroll ? grade.transmuteRandomGold : std::int64_t{grade.amplifyRandomGold} * count),
            "another price");
    for (const Item& material : materials)
        Require(material.id != item.id && RowOf(call, material).grade == row.grade, "the wrong kind of material");

    const RolledOption option = RolledOption::Read(text);
    const OptionTableData& range = Known(FindOption(call, row, option.kind), "an option that the item cannot have");
    if (reroll) {
        const int left = item.Number("trsmtReCnt");
        Require(count == 1 && left > 0, "no transmute left");
        item.data["trsmtReCnt"] = std::to_string(left - 1);
        Require(Within(option.value, range.min, range.max), "a value that cannot be rolled");
    } else {
        const RolledOption before = RolledOption::Read(item.data[key].ToText());
        Require(option.kind == before.kind, "another kind of option");
        Require(Within(option.value, Amplified(range, before.value, range.amplifyMin, count),
                       Amplified(range, before.value, range.amplifyMax, count)),
                "a value that cannot be rolled");
    }
    call.wallet.Pay("GO", price);
    item.data[key] = text;
    call.player.StoreItem(item);
}

void SellEquip(Call& call) {
    std::int64_t gold = 0;
    for (const Item& item : SpendItems(call, "")) gold += GradeOf(call, item).sellGold;
    Require(call.Whole("Pri") == gold, "another price");
    call.wallet.Add("GO", gold);
}

/// The points count double in one case of ten, and stop at a full crate.
void DeconstructEquip(Call& call) {
    const int add = call.Whole("Add", 0, kFullCrate);
    Require(call.Whole("Pri") == 0, "taking apart is free");
    int points = 0;
    for (const Item& item : SpendItems(call, std::to_string(add))) {
        const auto* grade = call.tables.FindInnerGradeTableData(RowOf(call, item).innerGrade);
        if (grade) points += grade->reconstructPoint;
    }
    const int room = kFullCrate - call.player.readOnlyData.Number(Record::kReconstructPoints);
    Require(add == std::min(points, room) || add == std::min(2 * points, room), "points that the items are not worth");
    call.player.readOnlyData.Add(Record::kReconstructPoints, add);
}

/// The whole crate is spent at once: for an item, or with bad luck for a few diamonds.
void ReconstructEquip(Call& call) {
    const int points = call.player.readOnlyData.Number(Record::kReconstructPoints);
    Require(points >= kLeastCrate, "too few points");
    if (call.Flag("Re")) {
        GrantItems(call, "EqpLst", "EqpLstCs", DropLimits::OfAny(call.tables, {DropIds::kBuiltEquip}).items);
    } else {
        const int most = static_cast<int>(std::lround(points * 0.00075 + 0.626));
        const int diamonds = call.Whole("Di", 0, most);
        Require(call.Text("Cs") == call.rules.sums.OfRequest(std::to_string(diamonds), "ReconstructEquip"),
                "the integrity sum differs");
        call.wallet.Add("DI", diamonds);
    }
    call.player.readOnlyData.Set(Record::kReconstructPoints, 0);
}

}  // namespace

void AddEquipmentFunctions(ServerFunctions& functions) {
    functions["LockEquip"] = {LockEquip};
    functions["Enhance"] = {Enhance};
    functions["AmplifyMain"] = {AmplifyMain};
    functions["Transmute"] = {Transmute};
    functions["SellEquip"] = {SellEquip};
    functions["DeconstructEquip"] = {DeconstructEquip};
    functions["ReconstructEquip"] = {ReconstructEquip, {"itmRet"}};
}
