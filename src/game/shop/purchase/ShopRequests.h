#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/ShopBodies.h"

namespace game {

/// Whether a purchase is left over from earlier, or was made just now.
enum class Pending { No, Yes };

/// With success the goods' mail is in the save, and the purchase is counted against its limit.
Sent RequestShopBuy(const RQShopBuyBasePacketBody& purchase, Pending pending, Response<RSBShopBuyPacketBody> callback);
/// The goods go to the mailbox of `user`.
Sent RequestShopBuyOther(const RQShopBuyBasePacketBody& purchase, int64_t user,
                         Response<RSShopBuyOtherPacketBody> callback);

/// Without a session or a connection it opens the network error popup, and is `Dropped`.
Sent RequestShopCheck(int productID, Response<RSShopBuyCheckBody> callback);
/// It only draws: the caller takes the price and grants the prize.
Sent RequestShopGachaWeb(int16_t gachaType, Response<RSShopBuyGacha> callback);
/// A coupon's goods go to the mailbox.
Sent RequestCouponUse(std::string couponID, Response<RSCouponUsePacketBody> callback);

} // namespace game
