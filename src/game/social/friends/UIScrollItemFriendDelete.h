#pragma once

#include "game/social/friends/UIScrollItemFriendBase.h"

namespace game {

/// A friend who can be ticked, to be removed with the other ticked ones.
class UIScrollItemFriendDelete : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemFriendDelete, UIScrollItemFriendBase);

public:
    void SetInfo(const FriendData& data) override;

private:
    void OnDeleteClick();

    Link<SceneObject> mFriendCheck;
};

} // namespace game
