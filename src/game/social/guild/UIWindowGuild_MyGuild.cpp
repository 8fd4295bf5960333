/*
 * Fills the page of the player's guild whenever it is shown: `ShowPage` hands the guild's data to
 * the summary, and its members with their leader to the list, while hiding leaves both as they
 * were.
 */
#include "game/social/guild/UIWindowGuild_MyGuild.h"

#include "engine/core/Describe.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/social/guild/members/UIScrollItemGuildMember.h"
#include "game/ui/list/UIListView.h"

namespace game {

DESCRIBE(UIWindowGuild_MyGuild) {
    FIELD(mGuild);
    FIELD(mListView);
}

void UIWindowGuild_MyGuild::ShowPage(bool isShow) {
    UIGuildPageBase::ShowPage(isShow);
    if (!isShow) return;
    const GuildManager& guilds = *GuildManager::Instance();
    mGuild->Show(guilds.GetMyGuildData());
    ShowGuildMembers(*mListView, guilds.GetMyGuildMemberDatas(), guilds.GetMyGuildData().leader);
}

} // namespace game
