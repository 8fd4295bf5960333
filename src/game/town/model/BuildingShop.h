#pragma once

#include <cstdint>

namespace game {

struct RandomShopData;

// The toy shop's shelf. Each shop building has its own in the save. Null for a building that sells nothing.

/// Seconds after which the shelf is filled anew by itself. Workshops shorten them.
int64_t GetShopRefreshPeriod();
/// The shelf, renewed if it is time.
const RandomShopData* GetBuildingShopInfo(int64_t buildingId);
enum class Renewal { InTime, Paid };
/// Draws a new shelf, and writes the save.
const RandomShopData* RefreshRandomShopSellItemList(int64_t buildingId, Renewal renewal);
/// Whether that row is on the shelf, and nobody has bought it.
bool IsOnSale(int64_t buildingId, int productId);
/// Counts a purchase; false if it wasn't on sale.
bool RandomShopItmeBuyCount(int64_t buildingId, int productId);
/// For a shop that is sold.
void RemoveShopSellItemRemove(int64_t buildingId);

} // namespace game
