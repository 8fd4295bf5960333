/*
 * Carries one purchase at a time from the player's tap to the store, and puts what the store
 * reports into the list that the booking routine works off. The way is `PurchageItem`, upload of
 * the save, `StartPurchase`, then `OnPurchase`, a failure or a deferral. `mWanted` holds the row
 * until the callback has run, while `mInAppPurchasing` covers only the time in which the store is
 * to answer. Every path that ends the player's purchase goes through `InvokeCallBack`, which
 * clears both the row and the callback.
 */
#include "game/shop/purchase/InAppPurchaseManager.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/frame/LoginState.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr float kIndicatorSeconds = 15;
// Real seconds for the store's own screen to go, and then for the caller's window.
constexpr float kFailureDelay = 0.1f;
constexpr float kDialogDelay = 0.3f;

GameAccountManager& Account() {
    return *GameAccountManager::Instance();
}

void RestoreSession() {
    if (!Account().RequestLoginSession()) UINetworkErrorPopup::OpenModal();
}

// The row index, written as text, is the id under which the store knows a product here.
// `OnPurchase` parses it back to find the row, so both must keep the same form.
std::vector<Store::Product> CashProducts() {
    std::vector<Store::Product> products;
    for (const auto& row : GameTableManager::Instance()->InAppPurchaseList())
        products.push_back({std::to_string(row->index), row->productId_g, row->productId_i});
    return products;
}

/// Connecting anew makes the store report the purchase that is in the way.
void ExplainDuplicate() {
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::PurchasePending,
                               [](DialogButtonClickType) { InAppPurchaseManager::Instance()->Initialize(); });
}

} // namespace

bool InAppPurchaseManager::IsInitializeComplete() {
    return IsInstance() && Instance()->mInitialize == InAppPurchaseState::COMPLETE;
}

// Without a session or a server connection it reports false and leaves `mInitialize` as it was.
// Otherwise prices are unavailable from here until the store has connected.
void InAppPurchaseManager::Initialize(std::function<void(bool)> initCallBack) {
    // Whatever the last connection still owes will come as a purchase that nobody waits for.
    if (std::exchange(mInAppPurchasing, false)) InvokeCallBack({});
    if (!GameAccountManager::IsLogging() || !WebManager::IsConnectServer()) {
        if (initCallBack) initCallBack(false);
        return;
    }

    const Deadline moment = UIIndicator::StartMoment();
    mInitialize = InAppPurchaseState::INITIALIZE;
    const auto onConnected = [this, moment, initCallBack = std::move(initCallBack)](bool success) {
        mInitialize = success ? InAppPurchaseState::COMPLETE : InAppPurchaseState::NONE;
        UIIndicator::EndMoment(moment);
        if (initCallBack) initCallBack(success);
    };
    Store::Current().Connect(CashProducts(), {.onConnected = onConnected,
                                              .onPurchase = std::bind_front(&InAppPurchaseManager::OnPurchase, this),
                                              .onFailure = [this](Store::Failure reason) { OnPurchaseFailed(reason); },
                                              .onDeferred = [this] { OnPurchaseDeferred(); }});
}

bool InAppPurchaseManager::CanGetPrice(int index) const {
    return mInitialize == InAppPurchaseState::COMPLETE && Store::Current().PriceOf(std::to_string(index));
}

std::string InAppPurchaseManager::GetProductPrice(int index) const {
    return CanGetPrice(index) ? Store::Current().PriceOf(std::to_string(index)).value_or("") : "...";
}

void InAppPurchaseManager::PurchageItem(const ShopTable& row, PurchaseCallback callback) {
    // A second call during a purchase gets an empty answer at once, and the first one keeps its
    // row and callback.
    if (mWanted) {
        if (callback) callback({});
        return;
    }
    // Set before the checks below, since their failures end in `InvokeCallBack`, which needs the
    // callback in place.
    mWanted = row.index;
    mPurchageCallBack = std::move(callback);

    if (!GameAccountManager::IsLogging()) UINetworkErrorPopup::OpenModal();
    else if (!WebManager::IsConnectServer()) RestoreSession();
    else {
        UIIndicator::SetIndicator(true);
        // The save goes up before any money is taken. This returns early because the callback is
        // still owed; the other branches fall through to the empty answer below.
        return SaveSync::RequestUploadChangedCache(std::bind_front(&InAppPurchaseManager::OnUploaded, this));
    }
    InvokeCallBack({});
}

void InAppPurchaseManager::OnUploaded(bool success, ResponseError code) {
    UIIndicator::SetIndicator(false);
    if (success) return StartPurchase();
    if (IsAnsyncCacheError(code)) {
        // The save is out of step with the server, so the session ends here and a fresh login has
        // to come before the next purchase.
        Account().OnLogout(GameAccountManager::SignOut::No);
        UINetworkErrorPopup::OpenModal();
    } else if (WebManager::IsConnectInternet()) {
        RestoreSession();
    }
    InvokeCallBack({});
}

void InAppPurchaseManager::StartPurchase() {
    const int64_t userKey = LoginState::Current().userKey;
    // The upload took time, and a new `Initialize` may have begun meanwhile, so the price is
    // checked again. A user key of 0 would mark the purchase as belonging to anybody.
    if (!mWanted || !CanGetPrice(*mWanted) || userKey == 0) return InvokeCallBack({});
    // This must be set before the store is called: `OnPurchase` takes a report for a leftover, and
    // the failure handlers ignore theirs, while it is false.
    mInAppPurchasing = true;
    ShowPurchasing();
    Store::Current().StartPurchase(std::to_string(*mWanted), std::to_string(userKey));
}

void InAppPurchaseManager::ShowPurchasing() {
    UIIndicator::Instance()->StartIndicator(true, kIndicatorSeconds, TextId::Purchasing);
}

void InAppPurchaseManager::OnPurchase(const Store::Purchase& purchase) {
    const auto row = TableStore::GetNullableData<ShopTable>(ParseNumber<int>(purchase.productId).value_or(0));
    if (!row) return LogWarning("The store reports a purchase of {}, which the shop lacks.", purchase.productId);
    const auto isSame = [&](const InAppPurchaseData& known) { return known.body.orderId == purchase.transactionId; };
    // The store may report a transaction again after a new connection while its first report still
    // waits in the list.
    if (std::ranges::any_of(mPurchaseList, isSame)) return;

    const int64_t userKey = LoginState::Current().userKey;
    // A purchase without a readable owner counts as the current player's. If nobody is logged in
    // either, that gives 0, which the booking takes as anybody.
    const int64_t owner = ParseNumber<int64_t>(purchase.owner).value_or(userKey);
    // The session may have dropped while the player was paying.
    const bool isWanted = mInAppPurchasing && mWanted == row->index && (owner == userKey || userKey == 0);
    if (isWanted) {
        // From here a late failure, a deferral or a new `Initialize` can no longer end the
        // purchase; the booking does. `mWanted` stays, so that no second purchase can begin.
        mInAppPurchasing = false;
        ShowPurchasing();
    }
    // Those that wait for a session must not keep the player waiting.
    const auto place = isWanted ? mPurchaseList.begin() + (mAwaitsAnswer ? 1 : 0) : mPurchaseList.end();
    // While the first entry awaits its answer, a wanted purchase goes second, because `EndBooking`
    // removes whatever is in front. Otherwise it goes first, where it also ends the routine's wait
    // for a session, as it is not pending.
    mPurchaseList.insert(place, {.body = {.store = kAndroidStore,
                                          .productId = row->index,
                                          .storeId = row->productId_g,
                                          .receipt = purchase.token,
                                          .orderId = purchase.transactionId},
                                 .productUser = owner,
                                 .isPending = !isWanted});
    // One routine serves the whole list. If it is still running, its loop reaches the new entry by
    // itself; a second one would send requests side by side and mix up the answers.
    if (!mSendRoutine.IsRunning()) mSendRoutine = GameSceneManager::Instance()->StartRoutine(SendRequestShopBuy());
}

void InAppPurchaseManager::OnPurchaseFailed(Store::Failure reason) {
    // Only the first end of a purchase counts. Without this a failure reported after the purchase
    // would run the callback too early.
    if (!std::exchange(mInAppPurchasing, false)) return;
    UIIndicator::SetIndicator(false);
    // `mWanted` is still set during the delay, so another purchase is refused until the callback
    // has run.
    GameSceneManager::Instance()->RealTimeDelayAction(kFailureDelay, [this, reason] {
        if (reason == Store::Failure::DuplicateTransaction) {
            // `NONE` tells the caller that a payment exists. The dialog follows 0.3 seconds later,
            // so about 0.4 seconds after the failure.
            InvokeCallBack({.code = ResponseError::NONE});
            GameSceneManager::Instance()->RealTimeDelayAction(kDialogDelay, ExplainDuplicate);
        } else {
            UIWindowToast::Open(TextId::PurchaseFailed);
            InvokeCallBack({});
        }
    });
}

void InAppPurchaseManager::OnPurchaseDeferred() {
    // The payment may still be approved later. It then arrives in `OnPurchase` with the flag down,
    // and is queued as pending.
    if (std::exchange(mInAppPurchasing, false)) InvokeCallBack({});
}

void InAppPurchaseManager::InvokeCallBack(const Answer& answer) {
    UIIndicator::SetIndicator(false);
    // The row and the callback are cleared before the call, so the callback may itself start the
    // next purchase, and cannot run twice.
    mWanted.reset();
    if (const PurchaseCallback callback = std::exchange(mPurchageCallBack, {})) callback(answer);
}

} // namespace game
