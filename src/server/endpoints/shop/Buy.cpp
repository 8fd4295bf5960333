#include "engine/core/Text.h"
#include "game/protocol/MailBodies.h"
#include "game/protocol/ShopBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/Players.h"
#include "server/Purchases.h"

namespace server {
namespace {

struct Booking {
    Mail mail;
    bool isFirstPay = false;
};

/// The only store so far is the desktop's stand-in, whose receipts anyone can write.
bool IsProofOfPayment(const RQShopBuyBasePacketBody& purchase, const Catalogue& catalogue) {
    return catalogue.isDevelopment && purchase.store == kAndroidStore && !purchase.orderId.empty() &&
           purchase.orderId.size() <= kLongestWord && purchase.receipt == purchase.orderId;
}

/// Nobody opens this game any more: it has ended, or a guest has loaded another one on the device.
bool IsAbandoned(const Call& call, const Account& buyer) {
    const bool beganHere = call.store.HolderOf({LoginType::DeviceID, call.session->device}) == buyer.userKey;
    return buyer.withdrawn != 0 || (beganHere && call.store.SocialIdentitiesOf(buyer.userKey).empty());
}

/// Anyone may send what was bought by another account of their device. Should they flood it, its owner still has room,
/// and finds the other mails.
bool IsTooMuch(const Call& call, const Account& buyer, const std::vector<BookedPurchase>& booked) {
    constexpr int64_t kMostByOthers = 100;
    constexpr int64_t kMostInAll = 200;
    const auto isToday = [&](const BookedPurchase& each) { return IsToday(buyer, each.time, call.now); };
    const int64_t today = std::ranges::count_if(booked, isToday);
    if (buyer.userKey == call.account.userKey) return today >= kMostInAll;
    return today >= kMostByOthers || call.store.CountUnopenedGoods(buyer.userKey) >= kMostByOthers;
}

/// A purchase is no change of the save: its goods wait as a mail, whatever becomes of the answer.
Answer<Booking> Book(Call& call, const Account& buyer, const RQShopBuyBasePacketBody& purchase) {
    const Catalogue& catalogue = call.catalogue;
    const std::string signature =
        PurchaseSignature(std::to_string(buyer.userKey), purchase.productId, catalogue.signingKey);
    if (!IsSameSecret(call.signature, signature)) return ResponseError::SIGNATURE_FAIL;
    if (!IsProofOfPayment(purchase, catalogue)) return ResponseError::INVALID_RECEIPT;
    if (call.store.IsBooked(purchase.orderId)) return ResponseError::ALREADY_PURCHASED;
    // The purchase stays open at the store until the content is mended, or the game has the new tables. A limit doesn't
    // count here: it may have been reached while a parent was asked.
    const ShopTable* product = CashProduct(catalogue, purchase.productId);
    if (!product || purchase.storeId != product->productId_g || !catalogue.CanGive(product->itemId))
        return ResponseError::NO_PRODUCT;
    const std::vector<BookedPurchase> booked = call.store.PurchasesOf(buyer.userKey);
    // This isn't final either: the game sends it again with each new connection.
    if (IsTooMuch(call, buyer, booked)) return ResponseError::NOT_ALLOWED_ACCESS;

    call.store.AddPurchase(buyer.userKey, purchase.orderId, {product->index, call.now});
    const Mail goods{.itemId = product->itemId,
                     .quantity = product->itemCount + product->bonus,
                     .title = catalogue.settings.purchaseTitle,
                     .paidQty = product->itemCount,
                     .arrived = call.now,
                     .expire = kMailNeverExpires};
    return Booking{call.store.AddMail(buyer.userKey, goods, catalogue.PackageOf(goods.itemId)), booked.empty()};
}

Answer<RSBShopBuyPacketBody> Buy(Call& call, const RQBShopBuyPacketBody& request) {
    const Answer<Booking> booking = Book(call, call.account, request);
    const Booking* booked = std::get_if<Booking>(&booking);
    if (!booked) return std::get<ResponseError>(booking);
    return RSBShopBuyPacketBody{
        {request.productId, request.orderId}, request.isPending, booked->isFirstPay, booked->mail};
}

Answer<RSShopBuyOtherPacketBody> BuyForAnother(Call& call, const RQShopBuyOtherPacketBody& request) {
    const std::optional<Account> buyer = call.store.ReadAccount(ParseNumber<int64_t>(request.payUser).value_or(0));
    if (!buyer || IsAbandoned(call, *buyer)) return ResponseError::USER_NOT_FOUND;
    const Answer<Booking> booking = Book(call, *buyer, request);
    const Booking* booked = std::get_if<Booking>(&booking);
    if (!booked) return std::get<ResponseError>(booking);
    return RSShopBuyOtherPacketBody{{request.productId, request.orderId}, booked->isFirstPay};
}

const Endpoint kEndpoint(Buy, Access::Player);
const Endpoint kOtherEndpoint(BuyForAnother, Access::Player);

} // namespace
} // namespace server
