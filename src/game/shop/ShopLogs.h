#pragma once

namespace game {

struct ShopTable;

/// Queues the entry that tells our server of the purchase.
void AddShopLogData(const ShopTable& offer);

/// Tells the analytics of gold that was spent.
void ShopUseItemLog(const ShopTable& offer);
/// Tells them of hearts or gold that were gained. They know a purchase with money by the offer's index, and any other
/// by its item: that is `shopId`.
void ShopGetItemLog(const ShopTable& offer, int shopId);

} // namespace game
