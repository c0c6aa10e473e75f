#pragma once
#include <string>

#include "engine/core/fields.h"
#include "engine/core/instances.h"

class PriceButton;
class Text;

/// The next extra slot of the daily shop.
struct ShopSlotUnlock {
    std::string nameId;
    std::string explanationId;
    int price = 0;

    /// Not to be asked when all are open.
    static ShopSlotUnlock Next();
};

/// Sells it.
class DailyShopSlotConfirmCanvas final : public SceneInstance<DailyShopSlotConfirmCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<Text> nameText;
    Ref<Text> explanationText;
    Ref<PriceButton> priceButton;

    void OnClickOkButton();

    void OnEnabled() override;
};
