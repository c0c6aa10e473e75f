#pragma once

class Call;

/// Gives what a product of the app store brings, as if it had been paid for. Answers the new balances.
void CreditProduct(Call& call);
