/*
 * Fills the part that the friend rows have in common: the summary, the mark for something new and
 * the picture from the social network. A derived row calls `SetInfo` here first, then adds what is
 * its own.
 */
#include "game/social/friends/UIScrollItemFriendBase.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Picture.h"
#include "game/net/WebTextures.h"
#include "game/social/friends/FriendManager.h"

namespace game {

DESCRIBE(UIScrollItemFriendBase) {
    FIELD(mPictureTexture);
    FIELD(mObjNew);
}

void UIScrollItemFriendBase::SetInfo(const FriendData& data) {
    mFriendKey = data.friendKey;
    Show({.name = data.name, .avatar = data.buddy, .finalStage = data.lastStage, .lastTime = data.lastTime});
    // A row used before may still be marked; derived rows light the mark again where it applies.
    ShowNew(false);
    SetSnsProfilePicture(data.facebook);
}

void UIScrollItemFriendBase::ShowNew(bool isNew) {
    mObjNew->SetActive(isNew);
}

void UIScrollItemFriendBase::SetSnsProfilePicture(int64_t facebookId) {
    mFacebookId = facebookId;
    const FacebookFriendData* known = FriendManager::Instance()->GetFacebookFriendUserData(facebookId);
    mPictureTexture->SetTexture(known ? Asset<Texture>(known->texture) : nullptr);
    if (!known || known->texture || known->url.empty()) return;

    RequestTextureURL2(known->url, [row = Ref(this), facebookId](const std::shared_ptr<Texture>& texture) {
        FriendManager* friends = FriendManager::Instance();
        if (!texture || !friends) return;
        // Kept with the friend even if the row is gone, so the next row to show them needs no
        // download.
        friends->SetFacebookFriendTexture(facebookId, texture);
        // The row may show another friend by now, whose picture this isn't.
        if (row && row->mFacebookId == facebookId) row->mPictureTexture->SetTexture(texture);
    });
}

} // namespace game
