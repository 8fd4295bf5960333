/*
 * Lets friends be ticked for removal. The ticks are held by `UIWindowFriend`, not by the row, so
 * they survive when a row is filled with another friend.
 */
#include "game/social/friends/UIScrollItemFriendDelete.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/friends/UIWindowFriend.h"

namespace game {

DESCRIBE(UIScrollItemFriendDelete) {
    FIELD(mFriendCheck);
    OPERATION(OnDeleteClick);
}

void UIScrollItemFriendDelete::SetInfo(const FriendData& data) {
    UIScrollItemFriendBase::SetInfo(data);
    const UIWindowFriend* window = UIWindowFriend::Instance();
    mFriendCheck->SetActive(window && window->IsTicked(mFriendKey));
}

void UIScrollItemFriendDelete::OnDeleteClick() {
    UIWindowFriend* window = UIWindowFriend::Instance();
    if (!window) return;
    window->Tick(mFriendKey);
    // Read back from the window instead of being flipped here, so that the mark can't differ from
    // what the window holds.
    mFriendCheck->SetActive(window->IsTicked(mFriendKey));
}

} // namespace game
