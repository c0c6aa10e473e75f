#include "data/shop_rows.h"

#include "data/columns.h"

void ShopGoldTableData::Describe(Columns& columns) {
    columns("goldPack", goldPack)("serverItemId", serverItemId)("requiredDiamond", requiredDiamond)
        ("buyingGold", buyingGold)("addText", addText)("addTextValue", addTextValue);
}

void ShopDiamondTableData::Describe(Columns& columns) {
    columns("diamondPack", diamondPack)("serverItemId", serverItemId)("eng", eng)("kor", kor)
        ("buyingGems", buyingGems)("addText", addText);
}

void ShopBoxTableData::Describe(Columns& columns) {
    columns("boxPack", boxPack)("requiredDiamond", requiredDiamond)("boxName", boxName)("addText", addText);
}

void ShopLevelPackageTableData::Describe(Columns& columns) {
    columns("level", level)("beforEng", beforEng)("beforeKor", beforeKor)("eng", eng)("kor", kor)
        ("imagePrefab", imagePrefab)("serverItemId", serverItemId)("buyingGems", buyingGems)("buyingGold", buyingGold)
        ("buyingEnergy", buyingEnergy)("buyingEquipKey", buyingEquipKey)("buyingLegendEquipKey", buyingLegendEquipKey)
        ("times", times)("boxName", boxName)("showingDrop", showingDrop)("equipKeyDrop", equipKeyDrop);
}

void ShopDailyDiamondTableData::Describe(Columns& columns) {
    columns("dailyPack", dailyPack)("eng", eng)("kor", kor)("serverItemId", serverItemId)("buyingGems", buyingGems)
        ("dailyCount", dailyCount)("GemsDailyGems", GemsDailyGems)("boxName", boxName)("addText", addText);
}

void ShopReturnScrollTableData::Describe(Columns& columns) {
    columns("returnScrollPack", returnScrollPack)("serverItemId", serverItemId)("eng", eng)("kor", kor)
        ("buyingGold", buyingGold)("buyingReturnScrolls", buyingReturnScrolls);
}
