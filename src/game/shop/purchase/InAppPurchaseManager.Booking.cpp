// From the store's report to the goods. The server books a transaction only once, so sending one again does no harm.

#include "game/shop/purchase/InAppPurchaseManager.h"

#include "game/account/GameAccountManager.h"
#include "game/analytics/AttributionManager.h"
#include "game/frame/LocalPrefs.h"
#include "game/frame/LoginState.h"
#include "game/net/ErrorPopups.h"
#include "game/net/requests/MailRequests.h"
#include "game/save/Settings.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/shop/purchase/PaidAdRemoval.h"
#include "game/shop/purchase/ShopRequests.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

using enum ResponseError;

/// Real seconds from one answer to the next request.
constexpr float kSpacing = 0.6f;

/// In place of an owner: whoever plays here.
constexpr int64_t kAnybody = 0;

/// Asking again would not change it.
bool IsFinal(ResponseError code) {
    return code == NONE || code == PURCHASED_LIMIT || code == ALREADY_PURCHASED || code == INVALID_RECEIPT;
}

void ShowBuySendMailExplain() {
    using namespace LocalPrefs;
    const std::string key = GetKey("{0}_{1}", PREFS_SETTING_SHOPBUY_SEND_MAIL, LoginState::Current().userKey);
    const int timesExplained = GetIntFromKey(key, 0);
    if (timesExplained == 0) UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::PurchaseInMailbox);
    else UIWindowToast::Open(TextId::PurchaseInMailbox);
    SetIntFromKey(key, timesExplained + 1);
}

void PointToMailbox() {
    ShowBuySendMailExplain();
    MailBadge::Set(true);
}

/// The player has paid, and must not be left wondering.
void ExplainDelay(ResponseError code) {
    if (!IsAccountError(code)) UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, TextId::PurchaseOnItsWay);
}

/// Nobody waits for them any more.
void TellOfLateGoods(int productId) {
    const auto row = TableStore::GetNullableData<ShopTable>(productId);
    if (row && row->itemId == Settings().adRemove) LookForPaidAdRemoval();
    else MailBadge::Set(true);
}

/// With the save in step.
bool HasSession() {
    const GameAccountManager& account = *GameAccountManager::Instance();
    return !GameAccountManager::IsLogout() && GameAccountManager::IsLogging() && !account.IsSessionComing();
}

bool OpensAtOnce(const RSBShopBuyPacketBody& bought) {
    const auto row = TableStore::GetNullableData<ShopTable>(bought.productId);
    const auto item = TableStore::GetNullableData<ItemTable>(row ? row->itemId : 0);
    return item && item->package == 0;
}

} // namespace

Routine InAppPurchaseManager::SendRequestShopBuy() {
    while (!mPurchaseList.empty()) {
        // Who took long to pay may have lost it.
        co_await GameAccountManager::Instance()->WhileSessionComes();
        co_await Until([this] { return HasSession() || !mPurchaseList.front().isPending; });
        mAwaitsAnswer = true;
        Book(mPurchaseList.front());
        co_await Until([this] { return !mAwaitsAnswer; });
        co_await Seconds(kSpacing, Time::Real);
    }
}

void InAppPurchaseManager::Book(const InAppPurchaseData& purchase) {
    const bool isAnothersPurchase = purchase.productUser != kAnybody &&
                                    purchase.productUser != LoginState::Current().userKey &&
                                    purchase.body.productId != Settings().advanceReservation;
    if (isAnothersPurchase && purchase.isPending) {
        const auto onAnswer = [this](const RSCallBackData<RSShopBuyOtherPacketBody>& answer) {
            EndBooking(answer.code);
        };
        if (RequestShopBuyOther(purchase.body, purchase.productUser, onAnswer) == Sent::Dropped) EndBooking(NO_ANSWER);
        return;
    }
    // One that was made just now has lost its session if it seems another's. It waits for the next.
    const Pending pending = purchase.isPending ? Pending::Yes : Pending::No;
    const auto onAnswer = [this](const Answer& answer) { InAppBuyCallBack(answer); };
    if (isAnothersPurchase || RequestShopBuy(purchase.body, pending, onAnswer) == Sent::Dropped) InAppBuyCallBack({});
}

InAppPurchaseManager::InAppPurchaseData InAppPurchaseManager::EndBooking(ResponseError code) {
    InAppPurchaseData purchase = std::move(mPurchaseList.front());
    mPurchaseList.pop_front();
    mAwaitsAnswer = false;
    if (IsFinal(code)) Store::Current().ConfirmPendingPurchase(purchase.body.orderId);
    if (code == ResponseError::NONE) {
        AttributionManager::SendEvent("Purchase_yes");
        AttributionManager::SendPurchaseEvent(purchase.body.productId);
    }
    // Whose it was plays here no longer, or under a new key.
    const bool isOwnerGone = code == USER_NOT_FOUND && purchase.productUser != kAnybody;
    if (code == NO_ANSWER || isOwnerGone)
        mPurchaseList.push_back({purchase.body, isOwnerGone ? kAnybody : purchase.productUser});
    return purchase;
}

void InAppPurchaseManager::InAppBuyCallBack(const Answer& answer) {
    if (const InAppPurchaseData purchase = EndBooking(answer.code); purchase.isPending) {
        // An earlier try may have been booked without the game ever hearing of it.
        if (answer.success || answer.code == ALREADY_PURCHASED) TellOfLateGoods(purchase.body.productId);
    } else if (answer.success) {
        MailOpenItem(answer);
    } else if (IsFinal(answer.code)) {
        // The store tells all devices of its customer, and another was faster.
        if (answer.code == ALREADY_PURCHASED) PointToMailbox();
        InvokeCallBack(answer);
    } else {
        InvokeCallBack({.code = NONE});
        ExplainDelay(answer.code);
    }
}

void InAppPurchaseManager::MailOpenItem(const Answer& answer) {
    const RSBShopBuyPacketBody& bought = *answer.body;
    if (bought.mail.id == 0) return InvokeCallBack(answer);

    const auto onOpened = [this, answer](const RSCallBackData<RSMailOpenPacketBody>& opened) {
        if (!opened.success || opened.body->openMails.empty()) PointToMailbox();
        InvokeCallBack(answer);
    };
    if (!OpensAtOnce(bought) || RequestMailOpen({bought.mail}, onOpened) == Sent::Dropped) onOpened({});
}

} // namespace game
