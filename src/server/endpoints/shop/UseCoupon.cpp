/*
 * Redeems a coupon once per account and sends its items by mail. The code is looked up in the
 * catalogue, then checked for earlier use, then for its end. The use is written to the account
 * before the first gift is mailed.
 */
#include "game/protocol/ShopBodies.h"
#include "server/CodeWord.h"
#include "server/Endpoint.h"
#include "server/Greetings.h"
#include "server/Identities.h"

namespace server {
namespace {

const Coupon* FindCoupon(const Catalogue& catalogue, std::string_view code) {
    if (code.size() > kLongestWord) return nullptr;
    const std::string wanted = CodeWord(code);
    for (const Coupon& coupon : catalogue.coupons) {
        // Both codes go through CodeWord, so they are compared in that form and not as typed.
        // Outside development, a coupon meant for it is passed over and the search goes on.
        if (CodeWord(coupon.code) == wanted && (catalogue.isDevelopment || coupon.developmentOnly == 0)) return &coupon;
    }
    return nullptr;
}

Answer<RSCouponUsePacketBody> UseCoupon(Call& call, const RQCouponUsePacketBody& request) {
    const Coupon* coupon = FindCoupon(call.catalogue, request.couponId);
    if (!coupon) return ResponseError::COUPON_NOT_VALID;
    // A reference into the account, so that the index added below is part of what WriteAccount
    // gets.
    std::vector<int>& used = call.account.usedCoupons;
    if (std::ranges::find(used, coupon->index) != used.end()) return ResponseError::COUPON_ALREADY_USED;
    // An end of 0 means that the coupon has none. Otherwise it is refused from the very moment of
    // its end.
    if (coupon->end != 0 && call.now >= coupon->end) return ResponseError::COUPON_EXPIRED;

    used.push_back(coupon->index);
    call.store.WriteAccount(call.account);
    RSCouponUsePacketBody answer;
    // Each item takes the count at the same index, so a coupon needs at least as many counts as
    // items.
    for (size_t i = 0; i < coupon->items.size(); ++i) {
        MailGift(call, call.catalogue.settings.couponTitle, coupon->items[i], coupon->counts[i]);
        answer.received.push_back({.byMail = 1, .itemId = coupon->items[i], .quantity = coupon->counts[i]});
    }
    return answer;
}

const Endpoint kEndpoint(UseCoupon, Access::Player);

} // namespace
} // namespace server
