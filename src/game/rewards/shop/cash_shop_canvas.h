/*
 * Declares the shop screen, whose wallet display and daily offers can be refreshed from other
 * windows.
 */
#pragma once
#include "engine/core/fields.h"
#include "engine/core/instances.h"

class CurrencySmallInfo;

/// The shop.
class CashShopCanvas final : public SceneInstance<CashShopCanvas> {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;

    void RefreshInfo();
    void RefreshDailyShopInfo();
};
