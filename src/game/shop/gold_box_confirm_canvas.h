/*
 * Declares the dialog that keeps a chosen pack of gold from the moment it is shown until OK buys
 * it.
 */
#pragma once
#include "engine/content/assets.h"
#include "engine/core/fields.h"
#include "engine/core/instances.h"
#include "game/basics/row_ref.h"

class Image;
class PriceButton;
class Text;
struct ShopGoldTableData;
struct Sprite;

/// Asks whether to buy a pack of gold.
class GoldBoxConfirmCanvas final : public SceneInstance<GoldBoxConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Image> goldBoxImage;
    Ref<Text> amountText;
    Ref<PriceButton> priceButton;

    void ShowCanvas(const ShopGoldTableData& shopGoldTableData, const Asset<Sprite>& goldBoxSprite);
    void OnClickOkButton();

private:
    // Set by ShowCanvas and dereferenced by OnClickOkButton, so a click needs an earlier show.
    RowRef<ShopGoldTableData> _shopGoldTableData;
    // The result of GoldOfPack, not the row's plain buyingGold.
    int _gold = 0;
};
