/*
 * Books one gift according to its type, either into the wallet or as granted items that are then
 * compared with what was due.
 */
#include "backend/gifts.h"

#include "backend/call.h"
#include "backend/equipment_lists.h"
#include "data/chapter_gold.h"
#include "data/tables.h"

void TakeGift(Call& call, const std::string& type, const std::string& value, int count) {
    if (type == "cu") {
        // Other codes are booked as "RE".
        const bool known = value == "GO" || value == "DI" || value == "EN";
        call.wallet.Add(known ? value : "RE",
                        value == "GO" ? GoldAtChapter(call.tables, count, call.HighestChapter()) : count);
        return;
    }
    const auto items = GrantItems(call, "EqpLst", "EqpLstCs", 5);
    Require(type == "be" || type == "fe", "unknown kind of gift");
    // "be" with a count of 3 needs three items, while "fe" needs exactly one whatever the count.
    Require(static_cast<int>(items.size()) == (type == "be" ? count : 1), "another number of items is due");
    for (const EquipTableData* item : items)
        Require(type == "be" ? std::to_string(item->grade) == value : item->equipId == value, "another item is due");
}
