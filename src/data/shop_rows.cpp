/*
 * Ties the columns of the shop tables to the fields of their rows. ReadRows makes an empty row for
 * each line and calls its Describe, which hands over pairs of column name and field in one chain.
 * Boxes and level packages also have a Key to be found by; the other rows here have none.
 */
#include "data/shop_rows.h"

#include "data/columns.h"

void ShopGoldTableData::Describe(Columns& columns) {
    columns("goldPack", goldPack)("serverItemId", serverItemId)("requiredDiamond", requiredDiamond);
    columns("buyingGold", buyingGold)("addText", addText)("addTextValue", addTextValue);
}

void ShopDiamondTableData::Describe(Columns& columns) {
    columns("diamondPack", diamondPack)("serverItemId", serverItemId)("eng", eng)("kor", kor)("buyingGems", buyingGems);
    columns("addText", addText);
}

void ShopBoxTableData::Describe(Columns& columns) {
    columns("boxPack", boxPack)("requiredDiamond", requiredDiamond)("boxName", boxName)("addText", addText);
}

// The level is the whole key of a package. The text beforEng is the column's name and is
// independent of the field's: whoever renames one must decide about the other separately.
void ShopLevelPackageTableData::Describe(Columns& columns) {
    columns("level", level)("beforEng", beforEng)("beforeKor", beforeKor)("eng", eng)("kor", kor);
    columns("imagePrefab", imagePrefab)("serverItemId", serverItemId)("buyingGems", buyingGems);
    columns("buyingGold", buyingGold)("buyingEnergy", buyingEnergy)("buyingEquipKey", buyingEquipKey);
    columns("buyingLegendEquipKey", buyingLegendEquipKey)("times", times)("boxName", boxName);
    columns("showingDrop", showingDrop)("equipKeyDrop", equipKeyDrop);
}

void ShopDailyDiamondTableData::Describe(Columns& columns) {
    columns("dailyPack", dailyPack)("eng", eng)("kor", kor)("serverItemId", serverItemId)("buyingGems", buyingGems);
    columns("dailyCount", dailyCount)("GemsDailyGems", GemsDailyGems)("boxName", boxName)("addText", addText);
}

void ShopReturnScrollTableData::Describe(Columns& columns) {
    columns("returnScrollPack", returnScrollPack)("serverItemId", serverItemId)("eng", eng)("kor", kor);
    columns("buyingGold", buyingGold)("buyingReturnScrolls", buyingReturnScrolls);
}
