#pragma once

#include "engine/scene/Component.h"
#include "game/protocol/PlayerRecords.h"

namespace engine {
class Label;
class Picture;
class TexturePicture;
} // namespace engine

namespace game {

/// A player in one of the lists of `UIWindowFriend`: picture, name, stage, and when they last played.
class UIScrollItemFriendBase : public Component {
    COMPONENT(UIScrollItemFriendBase, Component);

public:
    virtual void SetInfo(const FriendData& data);

protected:
    int64_t mFriendKey = 0;

    void ShowNew(bool isNew);
    /// The picture of a friend of the social network, once it is there. With an unknown id the avatar stays.
    void SetSnsProfilePicture(int64_t facebookId);

private:
    Link<Picture> mSpriteThumbNail;
    Link<TexturePicture> mPictureTexture;
    Link<Label> mLabelUserName;
    Link<Label> mLabelStage;
    Link<Label> mLabelTime;
    Link<SceneObject> mObjNew;
    int64_t mFacebookId = 0;
};

} // namespace game
