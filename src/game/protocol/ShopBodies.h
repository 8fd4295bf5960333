#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"
#include "game/protocol/RewardItem.h"

namespace game {

/// The `store` of a purchase in the Android store, which is the only one so far.
inline constexpr int16_t kAndroidStore = 1;

/// What the envelope of a purchase carries as `sig`. `payUser` is a user key in decimal; without one it is empty.
std::string PurchaseSignature(std::string_view payUser, int productId, std::string_view signingKey);

/// A purchase that the store has been paid for.
struct RQShopBuyBasePacketBody {
    int16_t store = 0;
    int productId = 0;   ///< The index of the shop row.
    std::string storeId; ///< The store's name for the product.
    std::string receipt;
    std::string orderId; ///< The store's id of the transaction.

    DESCRIBED(RQShopBuyBasePacketBody);
};

struct RQBShopBuyPacketBody : RQShopBuyBasePacketBody {
    static constexpr std::string_view kApi = "api/shop/buy";

    int16_t isPending = 0;                  ///< 1: it is left over from earlier, and nobody waits for it.
    std::vector<PurchaseApiData> purchases; ///< The product's limit with this purchase counted, if it has one.

    std::string GetSig() const;

    DESCRIBED(RQBShopBuyPacketBody, RQShopBuyBasePacketBody);
};

/// A purchase that was made on this device for another account.
struct RQShopBuyOtherPacketBody : RQShopBuyBasePacketBody {
    static constexpr std::string_view kApi = "api/shop/buy/other";

    std::string payUser; ///< That account's user key, in decimal.

    std::string GetSig() const;

    DESCRIBED(RQShopBuyOtherPacketBody, RQShopBuyBasePacketBody);
};

struct RSShopBuyBasePacketBody {
    int productId = 0;
    std::string orderId;

    DESCRIBED(RSShopBuyBasePacketBody);
};

struct RSBShopBuyPacketBody : RSShopBuyBasePacketBody {
    int16_t isPending = 0;
    int16_t isFirstPay = 0;
    Mail mail; ///< Holds the goods; the id 0 stands for none.

    DESCRIBED(RSBShopBuyPacketBody, RSShopBuyBasePacketBody);
};

struct RSShopBuyOtherPacketBody : RSShopBuyBasePacketBody {
    int16_t isFirstPay = 0;

    DESCRIBED(RSShopBuyOtherPacketBody, RSShopBuyBasePacketBody);
};

/// Asks whether the product may be bought, before the store takes money for it.
struct RQShopBuyCheckBody {
    static constexpr std::string_view kApi = "api/shop/check";

    int productId = 0;

    DESCRIBED(RQShopBuyCheckBody);
};

struct RSShopBuyCheckBody {
    DESCRIBED(RSShopBuyCheckBody);
};

struct RQShopBuyGacha {
    static constexpr std::string_view kApi = "api/shop/gacha";

    int16_t type = 0; ///< The group to draw from.

    DESCRIBED(RQShopBuyGacha);
};

struct RSShopBuyGacha {
    int itemId = 0;
    int quantity = 0;

    DESCRIBED(RSShopBuyGacha);
};

struct RQCouponUsePacketBody {
    static constexpr std::string_view kApi = "api/coupon/use";

    std::string couponId;

    DESCRIBED(RQCouponUsePacketBody);
};

struct RSCouponUsePacketBody {
    std::vector<RewardItem> received;

    DESCRIBED(RSCouponUsePacketBody);
};

} // namespace game
