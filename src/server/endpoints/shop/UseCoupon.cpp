#include "engine/text/Unicode.h"
#include "game/protocol/ShopBodies.h"
#include "server/Endpoint.h"
#include "server/Greetings.h"
#include "server/Identities.h"

namespace server {
namespace {

/// What makes two codes differ: not capitals, blanks, invisible signs, or the wide letters of Japanese keyboards.
std::string EssenceOf(std::string_view code) {
    constexpr char32_t kWider = U'Ａ' - U'A';
    std::string essence;
    for (const char32_t letter : ToCodePoints(code)) {
        if (IsBlank(letter) || IsInvisible(letter)) continue;
        AppendCodePoint(essence, letter >= U'！' && letter <= U'～' ? letter - kWider : letter);
    }
    return ToLower(essence);
}

const Coupon* FindCoupon(const Catalogue& catalogue, std::string_view code) {
    if (code.size() > kLongestWord) return nullptr;
    const std::string wanted = EssenceOf(code);
    for (const Coupon& coupon : catalogue.coupons) {
        if (EssenceOf(coupon.code) == wanted && (catalogue.isDevelopment || coupon.developmentOnly == 0))
            return &coupon;
    }
    return nullptr;
}

Answer<RSCouponUsePacketBody> UseCoupon(Call& call, const RQCouponUsePacketBody& request) {
    const Coupon* coupon = FindCoupon(call.catalogue, request.couponId);
    if (!coupon) return ResponseError::COUPON_NOT_VALID;
    std::vector<int>& used = call.account.usedCoupons;
    if (std::ranges::find(used, coupon->index) != used.end()) return ResponseError::COUPON_ALREADY_USED;
    if (coupon->end != 0 && call.now >= coupon->end) return ResponseError::COUPON_EXPIRED;

    used.push_back(coupon->index);
    call.store.WriteAccount(call.account);
    RSCouponUsePacketBody answer;
    for (size_t i = 0; i < coupon->items.size(); ++i) {
        MailGift(call, call.catalogue.settings.couponTitle, coupon->items[i], coupon->counts[i]);
        answer.received.push_back({.byMail = 1, .itemId = coupon->items[i], .quantity = coupon->counts[i]});
    }
    return answer;
}

const Endpoint kEndpoint(UseCoupon, Access::Player);

} // namespace
} // namespace server
