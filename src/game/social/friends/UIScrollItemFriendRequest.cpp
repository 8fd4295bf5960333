/*
 * Shows a player who can be asked, with the button on while no request is known. FriendManager
 * holds that state, so the button is read from it when the row is filled and after an ask.
 */
#include "game/social/friends/UIScrollItemFriendRequest.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRefusals.h"
#include "game/social/friends/FriendRequests.h"

namespace game {

DESCRIBE(UIScrollItemFriendRequest) {
    FIELD(mRequestButton);
    OPERATION(OnRequestClick);
}

void UIScrollItemFriendRequest::SetInfo(const FriendData& data) {
    UIScrollItemFriendBase::SetInfo(data);
    UpdateRequestBtn();
}

void UIScrollItemFriendRequest::UpdateRequestBtn() {
    mRequestButton->SetInteractable(!FriendManager::Instance()->IsRequestedFriend(mFriendKey));
}

void UIScrollItemFriendRequest::OnRequestClick() {
    if (mFriendKey <= 0 || CheckCantRequestAndPopup(mFriendKey)) return;
    // The row may be gone, or show another player, by the time of the callback; UpdateRequestBtn
    // reads the key that it has then.
    AskToBeFriends(mFriendKey, [row = Ref(this)] {
        if (row) row->UpdateRequestBtn();
    });
}

} // namespace game
