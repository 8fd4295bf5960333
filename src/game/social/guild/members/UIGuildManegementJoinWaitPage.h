#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/social/guild/UIGuildPageBase.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class UIListView;

/// Those who want to join. An answer about one of them has `UIGuildManagementPopup` draw it anew.
class UIGuildManegementJoinWaitPage : public UIGuildPageBase {
    COMPONENT(UIGuildManegementJoinWaitPage, UIGuildPageBase);

public:
    void OnCreated() override;
    void ShowPage(bool isShow) override;

private:
    Link<UIListView> mListView;
    Link<Label> mJoinWaitCountLabel;
    Link<SceneObject> mNobody;
    std::vector<GuildMemberData> mGuildJoinWaitMemberDatas;
};

} // namespace game
