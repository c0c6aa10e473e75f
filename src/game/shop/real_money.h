#pragma once
#include <string>

#include "engine/core/routine.h"

// What the shop sells for real money.

/// "$ 2.99"; in won where the device speaks Korean.
std::string MoneyText(float eng, int kor);
/// `credited` runs once the back end has given what was paid for.
void BuyWithMoney(const std::string& productId, Action credited);
