/*
 * Sends the shop's requests and brings the save in line with the answers before the caller hears
 * of them. A booked purchase adds its mail and counts against its limit, while certain refusals
 * use the limit up. The other requests at most take over the server's sync id. Changes to goods
 * and limits go through `ChangeSave`, which also tells the open windows.
 */
#include "game/shop/purchase/ShopRequests.h"

#include "game/account/GameAccountManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ShopRows.h"

namespace game {
namespace {

/// `InAppPurchaseManager` paces these, and knows whether a player waits for them.
constexpr RequestOptions kPurchaseOptions{.networkPopup = RequestOptions::NetworkPopup::Hide,
                                          .repeats = RequestOptions::Repeats::Allow};

CachingManager& Save() {
    return *CachingManager::Instance();
}

/// The product's limit as it will be after this purchase.
std::vector<PurchaseApiData> GetPurchaseApiData(int index) {
    const auto row = TableStore::GetNullableData<ShopTable>(index);
    // A product that is unknown, not on sale or without a limit sends an empty list.
    if (!row || row->onSale != 1 || row->limitType == LimitDayType::None) return {};
    const PurchaseApiData unbought{.productId = index, .date = CachingManager::GetExpireTime(row->limitType)};
    PurchaseApiData limit = Save().GetCopyLimitInfo(index).value_or(unbought);
    // Only the local copy is raised: a saved count of 2 goes out as 3, and the save itself follows
    // in `TakePurchase` once the server agrees.
    ++limit.count;
    return {limit};
}

void CountPurchase(int index) {
    Save().LimitCountAdd(index, TimeManager::Now(), Paid::Yes);
}

// Runs inside `ChangeSave`. A mail id of 0 means that no mail came with the answer.
void TakePurchase(const RSBShopBuyPacketBody& bought) {
    if (bought.mail.id != 0) Save().AddMail(bought.mail);
    CountPurchase(bought.productId);
    const auto row = TableStore::GetNullableData<ShopTable>(bought.productId);
    // Only a purchase that the server did not book as pending is logged as spending, with the
    // price as a negative amount.
    if (row && bought.isPending == 0)
        Save().AddCommonItemLogCache(LogSubType::SHOP_USE, row->moneyType, -row->price, row->index);
    if (bought.isFirstPay == 1) Save().SetFirstPay();
}

/// The server has counted purchases whose answers never came, so the offer must not stand in the shop any longer.
void UseUpLimit(const ShopTable& row) {
    // With a limit of 3 and a saved count of 1 this adds two purchases. If the limit is already
    // reached it adds none, so repeating it is harmless.
    for (int count = Save().GetLimitUseCount(row.index); count < row.limitCount; ++count) CountPurchase(row.index);
}

// The callers pass 0 as `syncId` when the change follows from a refusal instead of a success.
void ChangeSave(int64_t syncId, const std::function<void()>& change) {
    Save().UpdateGameCache(syncId, [&] {
        change();
        Save().DirtyCaching();
    });
    // Raised after the update, so that listeners which redraw their offers read the new counts.
    UIEvent::Invoke<EventGoodsChange>();
}

// The sync id is taken before the callback runs. The wrapper can be called even if `callback` is
// empty, which `RequestShopCheck` relies on.
template <class Body> Response<Body> TakingSyncId(Response<Body> callback) {
    return [callback = std::move(callback)](const RSCallBackData<Body>& answer) {
        if (answer.success) Save().UpdateGameCache(answer.syncId);
        if (callback) callback(answer);
    };
}

} // namespace

Sent RequestShopBuy(const RQShopBuyBasePacketBody& purchase, Pending pending, Response<RSBShopBuyPacketBody> callback) {
    using Rq = RQBShopBuyPacketBody;
    using Rs = RSBShopBuyPacketBody;
    // The body is built when this is called, so the limit is read from the save at that moment. It
    // holds its own copy of the purchase, since the reference may not outlive this call.
    const auto makeBody = [purchase, pending]() -> std::optional<Rq> {
        return Rq{purchase, pending == Pending::Yes, GetPurchaseApiData(purchase.productId)};
    };
    const auto onAnswer = [index = purchase.productId,
                           callback = std::move(callback)](const RSCallBackData<Rs>& answer) {
        const auto row = TableStore::GetNullableData<ShopTable>(index);
        // `ALREADY_PURCHASED` may only mean that this transaction was booked before. That proves
        // the limit is used up just where a single purchase is all there is; with a limit of 3,
        // two might be left.
        const bool isSoldOnlyOnce = row && row->limitType == LimitDayType::Once && row->limitCount == 1;
        // The save changes before the callback, which may go on to open the mail that was just
        // added.
        if (answer.success) ChangeSave(answer.syncId, [&] { TakePurchase(*answer.body); });
        else if (answer.code == ResponseError::ALREADY_PURCHASED && isSoldOnlyOnce)
            ChangeSave(0, [&] { UseUpLimit(*row); });
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<Rq, Rs>(makeBody, onAnswer, kPurchaseOptions);
}

Sent RequestShopBuyOther(const RQShopBuyBasePacketBody& purchase, int64_t user,
                         Response<RSShopBuyOtherPacketBody> callback) {
    // Nothing is counted or added to the save here, because the goods and the limit belong to
    // another account.
    return WebManager::Instance()->Request<RQShopBuyOtherPacketBody, RSShopBuyOtherPacketBody>(
        RQShopBuyOtherPacketBody{purchase, std::to_string(user)}, TakingSyncId(std::move(callback)), kPurchaseOptions);
}

Sent RequestShopCheck(int productID, Response<RSShopBuyCheckBody> callback) {
    using Rs = RSShopBuyCheckBody;
    if (!GameAccountManager::IsLogging() || !WebManager::IsConnectServer()) {
        // A lost connection starts a new login, but only for a player who is logged in. Either way
        // `callback` does not run, so the caller has to act on `Dropped`.
        if (GameAccountManager::IsLogging()) GameAccountManager::Instance()->RequestLoginSession();
        UINetworkErrorPopup::OpenModal();
        return Sent::Dropped;
    }
    const auto onAnswer = [productID, callback = TakingSyncId(std::move(callback))](const RSCallBackData<Rs>& answer) {
        const auto row = TableStore::GetNullableData<ShopTable>(productID);
        // The server knows of more purchases than the save does. Raising the count first lets the
        // caller's callback see the offer as used up.
        if (row && answer.code == ResponseError::PURCHASED_LIMIT) ChangeSave(0, [&] { UseUpLimit(*row); });
        callback(answer);
    };
    return WebManager::Instance()->Request<RQShopBuyCheckBody, Rs>(RQShopBuyCheckBody{productID}, onAnswer);
}

Sent RequestShopGachaWeb(int16_t gachaType, Response<RSShopBuyGacha> callback) {
    // The callback is passed on unwrapped, so this answer changes neither the sync id nor anything
    // else in the save.
    return WebManager::Instance()->Request<RQShopBuyGacha, RSShopBuyGacha>(RQShopBuyGacha{gachaType},
                                                                           std::move(callback));
}

Sent RequestCouponUse(std::string couponID, Response<RSCouponUsePacketBody> callback) {
    // Only the sync id is taken over; no mail is added to the save here.
    return WebManager::Instance()->Request<RQCouponUsePacketBody, RSCouponUsePacketBody>(
        RQCouponUsePacketBody{std::move(couponID)}, TakingSyncId(std::move(callback)));
}

} // namespace game
