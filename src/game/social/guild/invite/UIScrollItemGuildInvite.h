#pragma once

#include "game/social/friends/UIScrollItemFriendBase.h"

namespace game {

/// A friend in `UIGuildInvitePopup`.
class UIScrollItemGuildInvite : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemGuildInvite, UIScrollItemFriendBase);

public:
    using UIScrollItemFriendBase::SetInfo;
    void SetInfo(const FriendData& data, bool isInvited, std::function<void(int64_t friendKey)> onInvite);

private:
    void OnButtonInvite();

    Link<SceneObject> mInviteButton;
    Link<SceneObject> mDisableButton; ///< They belong to another guild.
    Link<SceneObject> mOffButton;     ///< They belong to this one, or have just been invited.
    std::function<void(int64_t)> mOnInvite;
};

} // namespace game
