#pragma once
#include <string>
#include <vector>

#include "data/row_key.h"

class Columns;

/// Gold for diamonds.
struct ShopGoldTableData {
    std::string goldPack;
    std::string serverItemId;  ///< what the back end calls it
    int requiredDiamond = 0;
    int buyingGold = 0;
    std::string addText;   ///< text of the bonus
    int addTextValue = 0;  ///< its number

    void Describe(Columns& columns);
};

/// Diamonds for money.
struct ShopDiamondTableData {
    std::string diamondPack;   ///< a last digit of 4, 5 or 6 marks a big pack
    std::string serverItemId;  ///< what the store calls it
    float eng = 0;             ///< dollars
    int kor = 0;               ///< won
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

    RowKey Key() const { return {boxPack}; }
    void Describe(Columns& columns);
};

/// The package offered from a research level on.
struct ShopLevelPackageTableData {
    int level = 0;            ///< of research; also names the package in the list of bought ones
    float beforEng = 0;       ///< crossed out, in dollars
    int beforeKor = 0;        ///< crossed out, in won
    float eng = 0;            ///< dollars
    int kor = 0;              ///< won
    std::string imagePrefab;  ///< picture
    std::string serverItemId;
    int buyingGems = 0;
    int buyingGold = 0;
    int buyingEnergy = 0;
    int buyingEquipKey = 0;
    int buyingLegendEquipKey = 0;
    int times = 0;  ///< worth so many times its price
    std::string boxName;
    std::string showingDrop;   ///< what spills out when it is opened
    std::string equipKeyDrop;  ///< the equipment that its keys open

    RowKey Key() const { return {level}; }
    void Describe(Columns& columns);
};

/// Diamonds on each of several days.
struct ShopDailyDiamondTableData {
    std::string dailyPack;
    float eng = 0;
    int kor = 0;
    std::string serverItemId;
    int buyingGems = 0;     ///< at once
    int dailyCount = 0;     ///< days
    int GemsDailyGems = 0;  ///< each day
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
