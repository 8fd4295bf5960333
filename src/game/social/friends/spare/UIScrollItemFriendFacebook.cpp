/*
 * Shows a friend from the social network, known by mUserId and not by a key of the game. The
 * button is on while that person is neither asked nor a friend and FriendManager still has room
 * for more such friends.
 */
#include "game/social/friends/spare/UIScrollItemFriendFacebook.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRefusals.h"
#include "game/social/friends/FriendRequests.h"

namespace game {

DESCRIBE(UIScrollItemFriendFacebook) {
    FIELD(mRequestButton);
    OPERATION(OnRequestClick);
}

void UIScrollItemFriendFacebook::SetInfo(const FriendData& data) {
    UIScrollItemFriendBase::SetInfo(data);
    mUserId = data.facebook;
    UpdateRequestBtn();
}

void UIScrollItemFriendFacebook::UpdateRequestBtn() {
    const FriendManager& friends = *FriendManager::Instance();
    mRequestButton->SetInteractable(!friends.IsRequestedFacebookFriend(mUserId) && friends.IsAddableSNSFriend() &&
                                    !friends.IsMyFacebookFriend(mUserId));
}

void UIScrollItemFriendFacebook::OnRequestClick() {
    if (mUserId <= 0) return;
    // The id and key are copied because the row may show someone else when the answer comes: the
    // mark has to go to the one who was asked, while the button follows the row.
    RequestFriendRequest(0, mUserId, [row = Ref(this), id = mUserId, key = mFriendKey](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return RequestErrorProcess(answer.code, key);
        FriendManager::Instance()->SetRequestedFacebookFriend(id);
        if (row) row->UpdateRequestBtn();
    });
}

} // namespace game
