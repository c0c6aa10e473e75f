/*
 * Declares a list entry that shows one pack of gold and leads to its confirmation.
 */
#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/row_ref.h"

class Image;
class PriceButton;
class Text;
struct ShopGoldTableData;

/// A pack of gold, for Pearls.
class GoldListItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Image> goldBoxImage;
    Ref<Text> amountText;
    Ref<PriceButton> priceButton;
    // Active only while the row has an addText; extraText is left untouched otherwise.
    Ref<SceneObject> extraObject;
    Ref<Text> extraText;

    void SetInfo(const ShopGoldTableData& shopGoldTableData);
    void OnClickButton();

private:
    // Set by SetInfo; OnClickButton takes the price from it and passes the row on.
    RowRef<ShopGoldTableData> _shopGoldTableData;
};
