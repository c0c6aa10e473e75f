#pragma once
#include <string>
#include <tuple>
#include <vector>

class Columns;

/// Gold for diamonds.
struct ShopGoldTableData {
    std::string goldPack;
    std::string serverItemId;
    int requiredDiamond = 0;
    int buyingGold = 0;
    std::string addText;
    int addTextValue = 0;

    void Describe(Columns& columns);
};

/// Diamonds for money.
struct ShopDiamondTableData {
    std::string diamondPack;
    std::string serverItemId;
    float eng = 0;
    int kor = 0;
    int buyingGems = 0;
    std::string addText;

    void Describe(Columns& columns);
};

/// A box that is opened for diamonds.
struct ShopBoxTableData {
    std::string boxPack;
    int requiredDiamond = 0;
    std::string boxName;
    std::string addText;

    auto Key() const { return std::tie(boxPack); }
    void Describe(Columns& columns);
};

/// The package offered from a research level on.
struct ShopLevelPackageTableData {
    int level = 0;
    float beforEng = 0;
    int beforeKor = 0;
    float eng = 0;
    int kor = 0;
    std::string imagePrefab;
    std::string serverItemId;
    int buyingGems = 0;
    int buyingGold = 0;
    int buyingEnergy = 0;
    int buyingEquipKey = 0;
    int buyingLegendEquipKey = 0;
    int times = 0;
    std::string boxName;
    std::string showingDrop;
    std::string equipKeyDrop;

    auto Key() const { return std::tie(level); }
    void Describe(Columns& columns);
};

/// Diamonds on each of several days.
struct ShopDailyDiamondTableData {
    std::string dailyPack;
    float eng = 0;
    int kor = 0;
    std::string serverItemId;
    int buyingGems = 0;
    int dailyCount = 0;
    int GemsDailyGems = 0;
    std::string boxName;
    std::string addText;

    void Describe(Columns& columns);
};

/// Return scrolls for money.
struct ShopReturnScrollTableData {
    std::string returnScrollPack;
    std::string serverItemId;
    float eng = 0;
    int kor = 0;
    int buyingGold = 0;
    int buyingReturnScrolls = 0;

    void Describe(Columns& columns);
};
