#pragma once

#include "game/social/friends/UIScrollItemFriendBase.h"

namespace engine {
class Button;
}

namespace game {

/// A player who can be asked to be a friend: a suggestion, or the one whom the search found.
class UIScrollItemFriendRequest : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemFriendRequest, UIScrollItemFriendBase);

public:
    void SetInfo(const FriendData& data) override;
    void UpdateRequestBtn();

private:
    void OnRequestClick();

    Link<Button> mRequestButton;
};

} // namespace game
