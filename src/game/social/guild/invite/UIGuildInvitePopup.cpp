#include "game/social/guild/invite/UIGuildInvitePopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/friends/FriendManager.h"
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
        const std::vector<FriendData>& friends = FriendManager::ListFriend();
        if (index >= std::ssize(friends)) return;
        const FriendData& shown = friends[index];
        row.Get<UIScrollItemGuildInvite>().SetInfo(shown, mInvited.contains(shown.friendKey),
                                                   [this](int64_t friendKey) { Invite(friendKey); });
    };
    mListView->Init(0);
}

void UIGuildInvitePopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mInvited.clear();
    const int count = static_cast<int>(FriendManager::ListFriend().size());
    mListView->SetItemCount(count, Refill::Now);
    mListView->Reset();
    mNobody->SetActive(count == 0);
}

void UIGuildInvitePopup::Invite(int64_t friendKey) {
    RequestGuildInvite(friendKey, [popup = Ref(this), friendKey](const auto& answer) {
        if (!popup || !answer.success) return;
        popup->mInvited.insert(friendKey);
        popup->mListView->Refresh(KeepInBounds::No);
    });
}

} // namespace game
