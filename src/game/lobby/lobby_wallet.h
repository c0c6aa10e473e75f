#pragma once
#include <array>

#include "engine/core/component.h"
#include "engine/core/fields.h"

class CurrencySmallInfo;

/// Gold and Pearls over the lobby. It is always there, so it looks for changes by itself.
class LobbyWallet final : public Component {
public:
    static void Describe(Fields& fields);

    Ref<CurrencySmallInfo> currencySmallInfo;

    void OnUpdate() override;

private:
    std::array<int, 2> _shown{-1, -1};
};
