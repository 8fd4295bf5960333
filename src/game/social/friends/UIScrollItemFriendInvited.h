#pragma once

#include "engine/motion/Timers.h"
#include "game/social/friends/UIScrollItemFriendBase.h"

namespace engine {
class Button;
}

namespace game {

/// Someone who wants to be the player's friend. The invitation goes by itself when it expires.
class UIScrollItemFriendInvited : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemFriendInvited, UIScrollItemFriendBase);

public:
    void SetInfo(const FriendData& data) override;

private:
    void OnAcceptClick();
    void OnRefuseClick();
    void GoAtExpiry(int64_t expire);

    Link<Button> mApproveButton;
    Timer mUpdateExpire;
};

} // namespace game
