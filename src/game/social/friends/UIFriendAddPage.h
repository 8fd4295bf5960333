#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/net/RSCallBackData.h"

namespace engine {
class TextField;
}

namespace game {

class UICustomLabel;
class UIListView;
class UIScrollItemFriendRequest;
struct RSFriendFindPacketBody;

/// Where new friends are found: suggestions, or in their place whom the search for a name has brought.
class UIFriendAddPage : public Component {
    COMPONENT(UIFriendAddPage, Component);

public:
    /// Clears the search and makes other suggestions. The server renews them once a day.
    void OnClickRefreshRecommend();
    /// Draws what it shows anew.
    void UpdateAddList();

    void OnCreated() override;

private:
    void OnChangeFindUser();
    void OnSubmitFindUser();
    void OnFound(const RSCallBackData<RSFriendFindPacketBody>& answer);
    void OnClearFindClick();

    Link<TextField> mInputFindUser;
    Link<SceneObject> mBtnClearFind;
    Link<SceneObject> mFindResult;
    Link<UIScrollItemFriendRequest> mFoundUser;
    Link<SceneObject> mNotFound;
    Link<UICustomLabel> mWhyNotFound;
    Link<UIListView> mAddList;
    Link<SceneObject> mObjEmptyRecommend;

    std::string mPreUser; ///< What the search field holds.
};

} // namespace game
