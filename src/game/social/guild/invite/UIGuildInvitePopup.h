#pragma once

#include "game/ui/windows/UIBasePopup.h"

#include <unordered_set>

namespace game {

class UIListView;

/// The player's friends, whom they can invite to their guild.
class UIGuildInvitePopup : public UIBasePopup {
    COMPONENT(UIGuildInvitePopup, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;

private:
    void Invite(int64_t friendKey);

    Link<UIListView> mListView;
    Link<SceneObject> mNobody;
    std::unordered_set<int64_t> mInvited; ///< Since it was opened.
};

} // namespace game
