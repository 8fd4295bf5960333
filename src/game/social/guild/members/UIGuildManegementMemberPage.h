#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/social/guild/UIGuildPageBase.h"

namespace engine {
class Label;
} // namespace engine

namespace game {

class UIListView;

/// All members but the leader, who ticks those to expel, or the one to hand the guild over to.
class UIGuildManegementMemberPage : public UIGuildPageBase {
    COMPONENT(UIGuildManegementMemberPage, UIGuildPageBase);

public:
    void OnCreated() override;
    void ShowPage(bool isShow) override;

private:
    void OnButtonDelegation();
    void OnButtonFired();

    Link<UIListView> mListView;
    Link<Label> mMemberCountLabel;
    Link<SceneObject> mNobody;
    std::vector<GuildMemberData> mGuildMemberDatas;
};

} // namespace game
