#pragma once

struct TableSet;

/// What decides about an item in a transfer.
struct EnhancedItem {
    int innerGrade = 0;
    int enhance = 0;
};

/// The enhance level that an item reaches when that of another moves into it. No limit of the player holds here.
int TransferredLevel(const TableSet& tables, const EnhancedItem& item, const EnhancedItem& giver);
