#pragma once

#include "engine/core/Routine.h"
#include "game/frame/Singleton.h"
#include "game/net/RSCallBackData.h"
#include "game/protocol/ShopBodies.h"
#include "game/shop/purchase/Store.h"

#include <deque>

namespace game {

struct ShopTable;

/// Buys with real money. The store takes the payment, our server books it and mails the goods, and only then is the
/// store told that the purchase is done. So one that is cut anywhere comes up again with the next `Initialize`.
class InAppPurchaseManager : public Singleton<InAppPurchaseManager> {
public:
    enum class InAppPurchaseState { NONE, INITIALIZE, COMPLETE };
    using Answer = RSCallBackData<RSBShopBuyPacketBody>;
    using PurchaseCallback = Response<RSBShopBuyPacketBody>;

    static bool IsInitializeComplete();

    /// Connects to the store, which then reports what is left over from earlier. It needs a session.
    void Initialize(std::function<void(bool success)> initCallBack = {});

    /// `callback` runs exactly once, perhaps before this returns. It hears the server's success, or one of its three
    /// final refusals. Every other end has the code `NONE` if the store has a payment for it, whose goods will come by
    /// mail, and else `NO_ANSWER`; what there is to say about those, the player is told here.
    void PurchageItem(const ShopTable& row, PurchaseCallback callback);
    /// While the store has the player's attention.
    bool InAppPurchasing() const { return mInAppPurchasing; }

    /// The store's words for the price of a shop row; "..." unless `CanGetPrice`.
    std::string GetProductPrice(int index) const;
    bool CanGetPrice(int index) const;

private:
    /// A purchase that the store has reported.
    struct InAppPurchaseData {
        RQShopBuyBasePacketBody body;
        int64_t productUser = 0; ///< 0 if it belongs to whoever plays here.
        /// It is not the one that the player waits for.
        bool isPending = true;
    };

    // InAppPurchaseManager.cpp: with the player and the store.
    void OnUploaded(bool success, ResponseError code);
    void StartPurchase();
    void OnPurchase(const Store::Purchase& purchase);
    void OnPurchaseFailed(Store::Failure reason);
    void OnPurchaseDeferred();
    void InvokeCallBack(const Answer& answer);
    static void ShowPurchasing();

    // InAppPurchaseManager.Booking.cpp: with the server.
    Routine SendRequestShopBuy();
    void Book(const InAppPurchaseData& purchase);
    void InAppBuyCallBack(const Answer& answer);
    /// Takes the first purchase off the list, and confirms it at the store if the server's word is final. One that the
    /// server may not have heard of, or whose owner is gone, goes to the list's end.
    InAppPurchaseData EndBooking(ResponseError code);
    void MailOpenItem(const Answer& answer);

    InAppPurchaseState mInitialize = InAppPurchaseState::NONE;
    bool mInAppPurchasing = false;
    /// The row that the player is buying, from `PurchageItem` until its callback.
    std::optional<int> mWanted;
    PurchaseCallback mPurchageCallBack;

    /// Those that wait for the server. The first stays until it is answered.
    std::deque<InAppPurchaseData> mPurchaseList;
    RoutineHandle mSendRoutine;
    bool mAwaitsAnswer = false;
};

} // namespace game
