#pragma once
#include "engine/core/routine.h"

/// Where somebody who is short of Pearls gets some now for nothing.
struct FreePearls {
    const char* words = nullptr;  ///< none: nowhere today
    const char* screen = nullptr;
    bool isAtHand = false;  ///< a touch on that screen brings them

    static FreePearls Find();
    void Show(Action there) const;
};
