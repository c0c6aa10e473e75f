#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/row_ref.h"

class DropProcessor;
class Image;
class Text;
struct ShopLevelPackageTableData;

/// The package of the shop: one at a time, each offered once, from its research level on.
///
/// When the game ends between paying and opening, the keys of its tools are still in the wallet: then it goes on here.
class LevelPackageInfo final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> pictureImage;
    Ref<Text> nameText;
    Ref<Text> valueXText;
    Ref<Text> priceText;
    Ref<Text> prevPriceText;
    // What is in it; each goes where there is none.
    Ref<Text> goldText;
    Ref<Text> diaText;
    Ref<Text> energyText;
    Ref<Text> equipBoxKeyText;

    void RefreshInfo();
    void OnClickButton();
    /// It has been paid for and credited.
    static void DropLevelPackage(const ShopLevelPackageTableData& package);

private:
    void CheckUnprocessed();
    static const ShopLevelPackageTableData* FindPaidPackage();
    static void Reveal(const ShopLevelPackageTableData& package, const Ref<DropProcessor>& reward,
                       const std::string& itmRet);

    RowRef<ShopLevelPackageTableData> _shopLevelPackageTableData;
    bool _standbyUnprocessed = false;  // there is no room for its tools
};
