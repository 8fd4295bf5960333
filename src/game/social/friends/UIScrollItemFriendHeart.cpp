/*
 * Lets the player send a heart to a friend and claim one from them. The state of both buttons is
 * derived from `FriendManager` whenever the row is filled. A click sends a request, and its
 * success redraws the window, which brings the new state into the rows; other errors than full
 * hearts also synchronize it.
 */
#include "game/social/friends/UIScrollItemFriendHeart.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/analytics/LogManager.h"
#include "game/net/ErrorPopups.h"
#include "game/shop/GoodsCheck.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIWindowFriend.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/rewards/RewardFlight.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIScrollItemFriendHeart) {
    FIELD(mHeartDisable);
    FIELD(mClaimButton);
    OPERATION(OnSendClick);
    OPERATION(OnSendDisable);
    OPERATION(OnClaimClick);
}

void UIScrollItemFriendHeart::SetInfo(const FriendData& data) {
    UIScrollItemFriendBase::SetInfo(data);
    HeartButtonRefresh();
}

void UIScrollItemFriendHeart::HeartButtonRefresh() {
    const FriendManager& friends = *FriendManager::Instance();
    // Must follow the base's `SetInfo`, which stores the key used here and puts the mark out.
    ShowNew(friends.IsNewFriend(mFriendKey) || friends.IsNewHeartFriend(mFriendKey));
    mHeartDisable->SetActive(!FriendManager::GetEnoughSendHeartCount() || friends.IsSendedToFriend(mFriendKey));
    mClaimButton->SetInteractable(friends.IsCanClaimFromFriend(mFriendKey));
}

void UIScrollItemFriendHeart::OnSendDisable() {
    // If the friend has today's heart and the sends are used up as well, the first reason is the
    // one told.
    const bool hasOne = FriendManager::Instance()->IsSendedToFriend(mFriendKey);
    UIWindowToast::Open(hasOne ? TextId::HasTodaysHeart : TextId::NoMoreHeartsToSend);
}

void UIScrollItemFriendHeart::OnSendClick() {
    if (!FriendManager::GetEnoughSendHeartCount()) return;
    RequestFriendHeartSend(mFriendKey, [](const auto& answer) {
        // Skipped means that the heart was no longer wanted when its turn came, for instance after
        // a double tap, so there is nothing to tell or log.
        if (answer.IsSkipped()) return;
        if (!answer.success) return UIWindowFriend::ShowErrorAndSynchronize(answer.code);
        LogManager::Send("HeartSend", {{"Send", 1}});
        UIWindowFriend::RedrawShown();
    });
}

void UIScrollItemFriendHeart::OnClaimClick() {
    if (!FriendManager::Instance()->IsCanClaimFromFriend(mFriendKey) || !UIUtils::IsRecivedHeart(1)) return;
    // The position is taken at the click, since the row may have moved, or show someone else, when
    // the answer comes.
    RequestFriendHeartReceive(mFriendKey, [from = mClaimButton->Object().WorldPosition()](const auto& answer) {
        if (answer.IsSkipped()) return;
        // Full hearts are no sign that the lists are out of date, so this refusal is told without
        // synchronizing.
        if (answer.code == ResponseError::FRIEND_HEART_FULL) {
            UIUtils::WebErrPopup(answer.code);
        } else if (!answer.success) {
            UIWindowFriend::ShowErrorAndSynchronize(answer.code);
        } else {
            WaitingReward(static_cast<int>(GoodsType::Heart), 1).FlyFrom(from);
            LogManager::Send("HeartGet", {{"Friend", 1}});
            UIWindowFriend::RedrawShown();
        }
    });
}

} // namespace game
