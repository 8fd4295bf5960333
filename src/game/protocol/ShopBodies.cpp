/*
 * Signs shop purchases and lists the fields of the shop and coupon bodies. Both `GetSig` methods
 * end in `PurchaseSignature`: a player's own purchase is signed with the user key of the current
 * login, one for another account with the `payUser` that it carries. A description names only the
 * struct's own fields, as the header ties it to its base.
 */
#include "game/protocol/ShopBodies.h"

#include "engine/core/Describe.h"
#include "game/frame/Encodings.h"
#include "game/frame/GameConfiguration.h"
#include "game/frame/LoginState.h"

namespace game {

// For the user "42" and the product 7 the signed text is "42.7".
std::string PurchaseSignature(std::string_view payUser, int productId, std::string_view signingKey) {
    if (payUser.empty()) return "";
    return GetHmacSHA256(signingKey, fmt::format("{}.{}", payUser, productId));
}

std::string RQBShopBuyPacketBody::GetSig() const {
    const int64_t userKey = LoginState::Current().userKey;
    // The key 0 would otherwise be signed as the text "0", which `PurchaseSignature` doesn't take
    // for empty.
    if (userKey == 0) return "";
    return PurchaseSignature(std::to_string(userKey), productId, GameConfiguration::Current().SigningKey());
}

std::string RQShopBuyOtherPacketBody::GetSig() const {
    return PurchaseSignature(payUser, productId, GameConfiguration::Current().SigningKey());
}

DESCRIBE(RQShopBuyBasePacketBody) {
    FIELD(store);
    FIELD(productId);
    FIELD(storeId);
    FIELD(receipt);
    FIELD(orderId);
}

DESCRIBE(RQBShopBuyPacketBody) {
    FIELD(isPending);
    FIELD(purchases);
}

DESCRIBE(RQShopBuyOtherPacketBody) {
    FIELD(payUser);
}

DESCRIBE(RSShopBuyBasePacketBody) {
    FIELD(productId);
    FIELD(orderId);
}

DESCRIBE(RSBShopBuyPacketBody) {
    FIELD(isPending);
    FIELD(isFirstPay);
    FIELD(mail);
}

DESCRIBE(RSShopBuyOtherPacketBody) {
    FIELD(isFirstPay);
}

DESCRIBE(RQShopBuyCheckBody) {
    FIELD(productId);
}

DESCRIBE(RSShopBuyCheckBody) {}

DESCRIBE(RQShopBuyGacha) {
    FIELD(type);
}

DESCRIBE(RSShopBuyGacha) {
    FIELD(itemId);
    FIELD(quantity);
}

DESCRIBE(RQCouponUsePacketBody) {
    FIELD(couponId);
}

DESCRIBE(RSCouponUsePacketBody) {
    FIELD(received);
}

} // namespace game
