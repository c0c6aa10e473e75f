#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/row_ref.h"

class Text;
struct ShopDiamondTableData;

/// A pack of Pearls, for real money.
class DiaListItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> amountText;
    Ref<Text> priceText;
    Ref<SceneObject> addObject;
    Ref<Text> addText;

    void SetInfo(const ShopDiamondTableData& shopDiamondTableData);
    void OnClickButton();
    bool IsBigDiaBox() const;
    /// It has been paid for and credited.
    void DropDiaBox();

private:
    RowRef<ShopDiamondTableData> _shopDiamondTableData;
};
