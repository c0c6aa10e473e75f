#pragma once
#include "engine/core/component.h"
#include "engine/core/fields.h"
#include "game/basics/row_ref.h"

class Text;
struct ShopReturnScrollTableData;

/// A pack of lifelines, for real money.
class ReturnScrollItem final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<Text> buyingGoldText;
    Ref<Text> buyingReturnScrollText;
    Ref<Text> priceText;

    void SetInfo(const ShopReturnScrollTableData& shopReturnScrollTableData);
    void OnClickButton();
    void OnClickDetailButton();
    /// It has been paid for and credited.
    void DropReturnScrollBox();

private:
    RowRef<ShopReturnScrollTableData> _shopReturnScrollTableData;
};
