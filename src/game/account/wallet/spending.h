#pragma once
#include <string>

#include "engine/core/routine.h"
#include "game/account/currency_data.h"

/// Whether the wallet holds as much. If not, a toast says so.
bool CheckCurrency(CurrencyData::eCurrencyType currencyType, int price);

/// Asks whether to pay. The question stays until the back end has accepted: `okAction` ends with CloseSpendQuestion.
void AskToSpend(const std::string& titleId, const std::string& messageId, const std::string& yesId,
                CurrencyData::eCurrencyType currencyType, int price, Action okAction);
/// With a text instead of an id.
void AskToSpendFor(const std::string& titleId, const std::string& message, const std::string& yesId,
                   CurrencyData::eCurrencyType currencyType, int price, Action okAction);
void CloseSpendQuestion();
