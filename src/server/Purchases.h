#pragma once

// What is bought with money. Its limits are counted from the booked purchases, never from what a game uploads.

#include "server/Call.h"

namespace server {

/// The shop's row, if it is sold for money.
const ShopTable* CashProduct(const Catalogue& catalogue, int productId);

/// How often `buyer` has bought the product in its present period, by the buyer's own calendar.
PurchaseApiData LimitOf(Call& call, const Account& buyer, const ShopTable& product);
bool IsSoldOut(Call& call, const Account& buyer, const ShopTable& product);

/// Puts the limits of `call.account` into a save that goes to a device.
void AddCashLimits(Call& call, AllTabs& tabs);

} // namespace server
