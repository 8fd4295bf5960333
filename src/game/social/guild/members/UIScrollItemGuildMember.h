#pragma once

#include "game/protocol/GuildBodies.h"
#include "game/social/UIPlayerSummary.h"

namespace engine {
class Button;
} // namespace engine

namespace game {

class UIListView;

/// A guild's member on a card: `ui/guild/member`. Beside it stand the cards for what a leader decides:
/// `ui/guild/member_choice` can be ticked, `ui/guild/applicant` let in or sent away.
class UIScrollItemGuildMember : public UIPlayerSummary {
    COMPONENT(UIScrollItemGuildMember, UIPlayerSummary);

public:
    void SetInfo(const GuildMemberData& member, bool isLeader);

private:
    void OnCheckBox();
    void OnButtonUserDetail();
    void OnButtonApprove();
    void OnButtonRefuse();
    void ShowTick();

    Link<Label> mScore;
    Link<SceneObject> mLeaderIcon;
    Link<Button> mCheckBox;
    Link<SceneObject> mCheckMark;
    GuildMemberData mGuildMemberData; ///< Whom it shows. Whether they are ticked, `GuildManager` knows.
};

/// Fills a list of `ui/guild/member`, from its top.
void ShowGuildMembers(UIListView& list, std::vector<GuildMemberData> members, int64_t leader);

} // namespace game
