/*
 * Shows an invitation, which can be accepted, refused or left to expire. Either answer goes
 * through `RequestFriendApprove`, which changes the lists before the callback here redraws the
 * window.
 */
#include "game/social/friends/UIScrollItemFriendInvited.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "game/frame/TimeManager.h"
#include "game/net/ErrorPopups.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRefusals.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIWindowFriend.h"

namespace game {

DESCRIBE(UIScrollItemFriendInvited) {
    FIELD(mApproveButton);
    OPERATION(OnAcceptClick);
    OPERATION(OnRefuseClick);
}

void UIScrollItemFriendInvited::SetInfo(const FriendData& data) {
    const FriendManager& friends = *FriendManager::Instance();
    // A copy, so that the nickname from the social network can replace the name without touching
    // the caller's data.
    FriendData shown = data;
    if (const FacebookFriendData* known = friends.GetFacebookFriendUserData(data.facebook))
        shown.name = known->nickName;
    UIScrollItemFriendBase::SetInfo(shown);
    ShowNew(friends.IsNewInvite(mFriendKey));
    // Friends from the social network have a limit of their own, chosen by whether the invitation
    // has such an id.
    mApproveButton->SetInteractable(data.facebook > 0 ? friends.IsAddableSNSFriend() : friends.IsAddableFriend());
    GoAtExpiry(data.expire);
}

void UIScrollItemFriendInvited::GoAtExpiry(int64_t expire) {
    // The row may have shown another invitation, whose timer must not go on beside the new one.
    mUpdateExpire.Cancel();
    const int64_t left = expire - TimeManager::Now();
    if (left <= 0) return;
    // An expiry at 1000 seen at 940 fires after 60 seconds of real time. The key is captured by
    // value, so the invitation removed is the one the timer was set for.
    mUpdateExpire = CallLater(*this, static_cast<float>(left), Time::Real, [key = mFriendKey] {
        FriendManager::Instance()->SetRemoveInviteFriend(key);
        UIWindowFriend::RedrawShown();
    });
}

void UIScrollItemFriendInvited::OnAcceptClick() {
    if (CheckCantApproveAndPopup(mFriendKey)) return;
    RequestFriendApprove(mFriendKey, true, [key = mFriendKey](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return ApproveErrorProcess(answer.code, key);
        UIWindowFriend::RedrawShown();
    });
}

void UIScrollItemFriendInvited::OnRefuseClick() {
    // Refusing needs no check beforehand, as a full friend list doesn't stand in its way.
    RequestFriendApprove(mFriendKey, false, [](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return UIWindowFriend::ShowErrorAndSynchronize(answer.code);
        UIWindowFriend::RedrawShown();
    });
}

} // namespace game
