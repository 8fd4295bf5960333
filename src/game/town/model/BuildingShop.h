#pragma once

#include <cstdint>

namespace game {

struct RandomShopData;

// The toy shop's shelf. Each shop building has its own in the save. Null for a building that sells nothing.

/// Seconds after which the shelf is filled anew by itself. Workshops shorten them.
int64_t GetShopRefreshPeriod();
/// The shelf. It is renewed if it is time, and is on its way to the disk then.
const RandomShopData* GetBuildingShopInfo(int64_t buildingId);
enum class Renewal { InTime, Paid };
/// Draws a new shelf, for the commands.
const RandomShopData* RefreshRandomShopSellItemList(int64_t buildingId, Renewal renewal);
/// Whether that row is on the shelf, and nobody has bought it.
bool IsOnSale(int64_t buildingId, int productId);
/// Counts a purchase; false if it wasn't on sale.
bool RandomShopItmeBuyCount(int64_t buildingId, int productId);
/// For a shop that is sold.
void RemoveShopSellItemRemove(int64_t buildingId);

} // namespace game
