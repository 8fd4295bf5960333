/*
 * Lists the player's friends and sends an invitation when a row asks for it. Rows read mFriends by
 * index and mInvited by friend key, so both must be current before the list is filled. Successful
 * invitations are remembered until the popup is opened again.
 */
#include "game/social/guild/invite/UIGuildInvitePopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/UIEvent.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/invite/UIScrollItemGuildInvite.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIGuildInvitePopup) {
    FIELD(mListView);
    FIELD(mNobody);
}

void UIGuildInvitePopup::OnCreated() {
    UIBasePopup::OnCreated();
    mListView->OnUpdateItem = [this](int index, SceneObject& row) {
        const FriendData& shown = mFriends[index];
        row.Get<UIScrollItemGuildInvite>().SetInfo(shown, mInvited.contains(shown.friendKey),
                                                   [this](int64_t friendKey) { Invite(friendKey); });
    };
    mListView->Init(0);
    UIEvent::AddEvent<EventGuildRefresh, &UIGuildInvitePopup::OnGuildChange>(*this);
}

void UIGuildInvitePopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mFriends = FriendManager::ListFriend();
    // Has to be emptied before the refill below, or rows would still show invitations from the
    // last opening.
    mInvited.clear();
    mListView->SetItemCount(static_cast<int>(mFriends.size()), Refill::Now);
    mListView->Reset();
    mNobody->SetActive(mFriends.empty());
}

void UIGuildInvitePopup::OnGuildChange() {
    if (!IsClose() && !GuildManager::Instance()->IsGuildJoined()) Close();
}

void UIGuildInvitePopup::Invite(int64_t friendKey) {
    RequestGuildInvite(friendKey, [popup = Ref(this), friendKey](const auto& answer) {
        if (!popup || !answer.success) return;
        // Recorded only on success, so a failed invitation can be tried again. The refresh then
        // redraws the row from this set.
        popup->mInvited.insert(friendKey);
        popup->mListView->Refresh(KeepInBounds::No);
    });
}

} // namespace game
