#pragma once

// What a row of the shop's table grants, and how it stands for this player.

#include "game/protocol/RewardItem.h"
#include "game/tables/RowRef.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"

namespace game {

enum class ShopButtonType { PERCHASE, AD, COOLTIME, SOLD_OUT };

inline GoodsType MoneyOf(const ShopTable& offer) {
    return static_cast<GoodsType>(offer.moneyType);
}

inline bool Sells(const ShopTable& offer, GoodsType goods) {
    return static_cast<GoodsType>(offer.itemId) == goods;
}

inline int TotalOf(const ShopTable& offer) {
    return offer.itemCount + offer.bonus;
}

/// Each entry of the package that has both an item and a count; nothing for an id without a package.
std::vector<RewardItem> ContentsOfPackage(int itemId);
/// The contents of its package, or else its one item.
std::vector<RewardItem> GoodsOf(const ShopTable& offer);
/// Empty for an id without a row.
std::string_view IconOfItem(int itemId);

/// The offer itself or, once its limit is reached, the one that follows it.
RowRef<ShopTable> OfferOrSuccessor(const RowRef<ShopTable>& offer);
ShopButtonType ButtonTypeOf(const ShopTable& offer);
/// Seconds until its pause after the last purchase is over; never below 0.
int64_t SecondsOfCooltime(const ShopTable& offer);
/// Seconds until the day, week or month of its limit ends. None for a limit that is never renewed.
std::optional<int64_t> SecondsUntilRenewal(const ShopTable& offer);
/// Whether it is sold out for a period that is still running.
bool ShopLimitDayCheck(const ShopTable& offer);
/// Whether it may be bought only while the server's time is known.
bool NeedsServerTime(const ShopTable& offer);

} // namespace game
