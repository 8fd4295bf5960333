#pragma once

#include "game/social/friends/UIScrollItemFriendBase.h"

namespace engine {
class Button;
}

namespace game {

/// A friend of the social network who is none in the game yet.
class UIScrollItemFriendFacebook : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemFriendFacebook, UIScrollItemFriendBase);

public:
    void SetInfo(const FriendData& data) override;

private:
    void UpdateRequestBtn();
    void OnRequestClick();

    Link<Button> mRequestButton;
    int64_t mUserId = 0;
};

} // namespace game
