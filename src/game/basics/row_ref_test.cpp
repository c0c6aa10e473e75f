#include "game/basics/row_ref.h"

#include <gtest/gtest.h>

#include "data/shop_rows.h"

/// A button may be pressed whose screen was never filled. That costs the touch, not the game.
TEST(RowRef, NoRowIsMissingAndNoCrash) {
    RowRef<ShopGoldTableData> row;
    EXPECT_FALSE(row);
    EXPECT_THROW((void)row->buyingGold, Missing);
    const ShopGoldTableData gold{.buyingGold = 5};
    row = &gold;
    EXPECT_EQ(row->buyingGold, 5);
}
