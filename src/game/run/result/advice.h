#pragma once
#include <string>

#include "engine/core/routine.h"

/// What would have helped most on a walk that ends now, and where that is to be had.
struct Advice {
    std::string words;
    const char* button = nullptr;  ///< leads there; none: nothing is to be done
    Action lead;
    bool isOnTheWay = false;  ///< whoever sets out again takes it along

    /// Who has lost is told the first thing that would have helped, who has won only what makes him stronger.
    static Advice After(bool won);
    /// What makes that hero stronger at once; without words: nothing.
    static Advice ToGrow(const std::string& actorId);
};
