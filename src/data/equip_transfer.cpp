/*
 * Turns the share of the giver's worth that moves into levels for the item, paid one after the
 * other until the worth or the table ends.
 */
#include "data/equip_transfer.h"

#include "data/tables.h"

int TransferredLevel(const TableSet& tables, const EnhancedItem& item, const EnhancedItem& giver) {
    int level = item.enhance;
    const TransferTableData* given = tables.FindTransferTableData(giver.innerGrade, giver.enhance);
    if (!given) return level;
    const float worth = given->transferRate * given->sameSum;
    float cost = 0;
    while (const TransferTableData* next = tables.FindTransferTableData(item.innerGrade, level + 1)) {
        cost += next->Amount(giver.innerGrade);
        // A worth that is used up exactly still pays: 10 against amounts of 4, 6 and 5 brings two
        // levels.
        if (cost > worth) break;
        ++level;
    }
    return level;
}
