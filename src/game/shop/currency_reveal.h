#pragma once
#include "engine/core/routine.h"
#include "game/drops/drop_processor.h"
#include "game/shop/random_box_screen_canvas.h"

/// Money that the back end has given already, and how it is to be seen.
struct CurrencyReveal {
    RandomBoxScreenCanvas::eBoxType boxType;
    const char* dropId;
    int gold = 0;
    int dia = 0;
    int returnScroll = 0;
    bool includesFirstDay = false;
    bool claim = false;  ///< a gift, not a purchase
    float range = DropProcessor::kBoxRange;
};

/// Spills it out of a box, then says how much it was. `shown` closes the window that has asked for it.
void RevealCurrency(const CurrencyReveal& reveal, Action shown = {});
/// The wallet of the shop anew.
void RefreshShopWallet();
