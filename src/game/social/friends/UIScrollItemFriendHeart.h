#pragma once

#include "game/social/friends/UIScrollItemFriendBase.h"

namespace engine {
class Button;
}

namespace game {

/// A friend, to whom one sends a heart a day and from whom one may come.
class UIScrollItemFriendHeart : public UIScrollItemFriendBase {
    COMPONENT(UIScrollItemFriendHeart, UIScrollItemFriendBase);

public:
    void SetInfo(const FriendData& data) override;

private:
    void OnSendClick();
    void OnSendDisable();
    void OnClaimClick();
    void HeartButtonRefresh();

    Link<SceneObject> mHeartDisable; ///< Lies over the send button, and says why.
    Link<Button> mClaimButton;
};

} // namespace game
