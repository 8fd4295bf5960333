#pragma once

#include "game/protocol/PlayerRecords.h"
#include "game/ui/windows/UIBasePopup.h"

#include <unordered_set>

namespace game {

class UIListView;

/// The player's friends, whom they can invite to their guild. It closes by itself if they aren't in one any more.
class UIGuildInvitePopup : public UIBasePopup {
    COMPONENT(UIGuildInvitePopup, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnGuildChange();
    void Invite(int64_t friendKey);

    Link<UIListView> mListView;
    Link<SceneObject> mNobody;
    std::vector<FriendData> mFriends;
    std::unordered_set<int64_t> mInvited; ///< Since it was opened.
};

} // namespace game
