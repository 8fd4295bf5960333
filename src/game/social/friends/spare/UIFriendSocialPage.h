#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace game {

class UIFriendAddPage;
class UIListView;

/// The friends of a social network, beside the suggestions of the page for new friends. No template has it: it would
/// stand on an object around that page.
class UIFriendSocialPage : public Component {
    COMPONENT(UIFriendSocialPage, Component);

public:
    enum class RecommandFriendTab { GameFriend, FacebookFriend };

    void UpdateAddList(RecommandFriendTab tab);

    void OnCreated() override;

private:
    void DrawFacebookList();
    void OnConnectFacebookClick();
    void OnShareFacebookClick();
    void OnSNSFriendCountReward();

    Link<UIFriendAddPage> mGamePage;
    Link<UIListView> mFacebookList; ///< Its rows: ui/friends/social_friend.
};

} // namespace game
