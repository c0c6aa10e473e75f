// Random play: equipment.

#include <fmt/format.h>

#include "data/chapter_gold.h"
#include "data/number_text.h"
#include "game/account/random_client_testing.h"
#include "game/account/random_option.h"

namespace {

// The prices depend on the item's inner grade and on the highest chapter of the player, so they
// have to be worked out for each item. Every inner grade that occurs on an item needs its row in
// the table.
InnerGradeTableData Prices(RandomClient& c, const EquipData& item) {
    return PricesAtChapter(c.tables(), *c.tables().FindInnerGradeTableData(item.cachedEquipTableData()->innerGrade),
                           c.player().highestPlayChapter);
}

bool Wear(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    if (!item) return false;
    // Now and then everything is put on in one go. Otherwise the item changes its state: a worn
    // one comes off, another one goes on.
    if (c.Chance(20))
        c.inventory().AutoEquip();
    else if (c.inventory().IsEquipped(*item))
        c.api().RequestUnequip(item, {});
    else
        c.api().RequestEquip(item, {});
    return true;
}

bool Lock(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    if (!item) return false;
    c.api().RequestLockEquip(item, !item->isLock, {});
    return true;
}

bool Enhance(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    if (!item || item->enhanceLevel >= c.inventory().maxEnhanceLevel()) return false;
    const int slot = item->cachedEquipTableData()->equipType;
    // Only items of the same slot and of inner grade 0 are used up, and never the item itself.
    const auto materials = c.Materials(1, [&](const EquipData& other) {
        return other.uniqueId != item->uniqueId && other.cachedEquipTableData()->equipType == slot &&
               other.cachedEquipTableData()->innerGrade == 0;
    });
    const int price = Prices(c, *item).innerGradeZeroEnhanceGold;
    if (materials.empty() || !c.PaysGold(price)) return false;
    // The roll decides the outcome before the request is sent: an item at level 4 goes out with 4
    // or with 5. The material and the price are the same in both cases.
    c.api().RequestEnhance(item, item->enhanceLevel + c.Roll(0, 1), materials, price, {});
    return true;
}

/// Takes over what the worn item has, and its place.
bool Transfer(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    if (!item) return false;
    const EquipDataPtr worn = c.inventory().GetEquippedDataByType(item->cachedEquipTableData()->equipType);
    const int price = Prices(c, *item).transferGold;
    // The slot must hold another item, neither locked nor enhanced, because that one is given up.
    // The null check has to stay in front of the others.
    if (!worn || worn->uniqueId == item->uniqueId || worn->isLock || worn->enhanceLevel > 0 || !c.PaysGold(price))
        return false;
    c.api().RequestTransfer(item, item->enhanceLevel, worn, price, true, {});
    return true;
}

bool Amplify(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    if (!item) return false;
    // The material has to be another piece of the very same equipment, not just of the same slot.
    const auto materials = c.Materials(
        1, [&](const EquipData& other) { return other.uniqueId != item->uniqueId && other.equipId == item->equipId; });
    const InnerGradeTableData prices = Prices(c, *item);
    if (materials.empty() || !c.PaysGold(prices.amplifyMainGold)) return false;
    // Grows by the smallest factor of the table but not past the item's maximum: 40 with a factor
    // of 1.1 and a maximum of 42 gives 42, not 44.
    const float grown = std::min(item->mainOption * prices.amplifyMainMin, item->cachedEquipTableData()->max);
    // The value travels as text and is truncated first.
    c.api().RequestAmplifyMain(item, NumberText(RandomOption::GetTruncate(grown)), materials, prices.amplifyMainGold,
                               {});
    return true;
}

bool Transmute(RandomClient& c) {
    const EquipDataPtr item = c.AnyItem();
    // Needs an option that can be replaced and at least one transmutation left.
    if (!item || item->optionCount() == 0 || item->transmuteRemainCount < 1) return false;
    const EquipTableData& row = *item->cachedEquipTableData();
    // Here the grade of the material counts, whatever its slot.
    const auto materials = c.Materials(1, [&](const EquipData& other) {
        return other.uniqueId != item->uniqueId && other.cachedEquipTableData()->grade == row.grade;
    });
    const int price = Prices(c, *item).transmuteRandomGold;
    if (materials.empty() || !c.PaysGold(price)) return false;
    eActorStatus status = eActorStatus::ExAmount;
    float value = 0;
    // Fills in both status and value; what they held before are only starting values.
    RandomOption::GenerateRandomOption(row.optionType, row.innerGrade, status, value);
    // The last index is one less than the number of options, which is at least 1 here. The new
    // option is written as name and value with a colon between them.
    c.api().RequestTransmute(item, c.Roll(0, item->optionCount() - 1),
                             fmt::format("{}:{}", ActorStatusName(status), NumberText(value)), materials[0], price, {});
    return true;
}

bool Sell(RandomClient& c) {
    const auto items = c.Materials(c.Roll(1, 3), [](const EquipData& item) { return item.enhanceLevel == 0; });
    if (items.empty()) return false;
    int gold = 0;
    // Each item is priced by its own inner grade. The back end refuses a wrong sum, so this has to
    // add up exactly.
    for (const EquipDataPtr& item : items) gold += Prices(c, *item).sellGold;
    c.api().RequestSellEquip(items, gold, {});
    return true;
}

// Collects points by breaking up items without enhancement, and spends them from 1500 on.
bool Deconstruct(RandomClient& c) {
    if (c.inventory().reconstructPoint >= 1500) {
        if (c.Chance(50))
            c.api().RequestReconstructEquip({}, 1, {});
        else
            c.api().RequestReconstructEquip({c.AnyEquipId(3)}, 0, [](bool, const std::string& itmRet) {
                TimeSpaceData::instance().OnRecvGrantEquip(itmRet, 1);
            });
        return true;
    }
    const auto items = c.Materials(c.Roll(1, 3), [](const EquipData& item) { return item.enhanceLevel == 0; });
    if (items.empty()) return false;
    int points = 0;
    for (const EquipDataPtr& item : items) points += Prices(c, *item).reconstructPoint;
    // The total stops at 10000: with 1400 points, items worth 9000 bring 8600. From 1500 points on
    // the function has returned above, so the limit matters only for items worth more than 8500
    // together.
    c.api().RequestDeconstructEquip(items, std::min(points, 10000 - c.inventory().reconstructPoint), {});
    return true;
}

bool EquipBox(RandomClient& c) {
    const int price = c.tables().FindShopBoxTableData("EquipmentBox1")->requiredDiamond;
    // A full inventory has no room for the item, so the box is not bought.
    if (!c.PaysDia(price) || c.inventory().IsInventoryVisualMax()) return false;
    c.api().RequestEquipBox({c.AnyEquipId(4)}, price, 0, 0, "", {});
    return true;
}

}  // namespace

// The plays are found by this list alone; what is missing from it is not played.
std::vector<RandomClient::Play> ItemPlays() {
    return {{"wear", Wear},
            {"lock", Lock},
            {"enhance", Enhance},
            {"transfer", Transfer},
            {"amplify", Amplify},
            {"transmute", Transmute},
            {"sell", Sell},
            {"deconstruct", Deconstruct},
            {"equipment box", EquipBox}};
}
