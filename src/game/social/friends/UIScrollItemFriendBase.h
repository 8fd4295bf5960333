#pragma once

#include "game/protocol/PlayerRecords.h"
#include "game/social/UIPlayerSummary.h"

namespace engine {
class TexturePicture;
} // namespace engine

namespace game {

/// A player in one of the lists of `UIWindowFriend`.
class UIScrollItemFriendBase : public UIPlayerSummary {
    COMPONENT(UIScrollItemFriendBase, UIPlayerSummary);

public:
    virtual void SetInfo(const FriendData& data);

protected:
    int64_t mFriendKey = 0;

    void ShowNew(bool isNew);
    /// The picture of a friend of the social network, once it is there. With an unknown id the avatar stays.
    void SetSnsProfilePicture(int64_t facebookId);

private:
    Link<TexturePicture> mPictureTexture;
    Link<SceneObject> mObjNew;
    int64_t mFacebookId = 0;
};

} // namespace game
