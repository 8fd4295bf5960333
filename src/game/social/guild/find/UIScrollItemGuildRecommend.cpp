/*
 * Fills one row of the guild list and offers either the join button or the waiting state, never
 * both. Both buttons act on the id that SetInfo stored last, so a row that is reused for another
 * guild needs SetInfo before it can be tapped.
 */
#include "game/social/guild/find/UIScrollItemGuildRecommend.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/GuildRequests.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/social/guild/find/UIGuildInfoPopup.h"

namespace game {

DESCRIBE(UIScrollItemGuildRecommend) {
    FIELD(mGuild);
    FIELD(mJoinButton);
    FIELD(mJoinWait);
    OPERATION(OnButtonRequest);
    OPERATION(OnButtonCancel);
}

void UIScrollItemGuildRecommend::SetInfo(const GuildData& guild) {
    mGuildId = guild.id;
    mGuild->Show(guild);
    const GuildManager& guilds = *GuildManager::Instance();
    // Matching ids don't suffice: without a pending application the row keeps its join button.
    const bool isWaiting = guilds.IsJoinWait() && guilds.MyGuildID() == mGuildId;
    mJoinButton->SetActive(!isWaiting);
    mJoinWait->SetActive(isWaiting);
}

void UIScrollItemGuildRecommend::OnButtonRequest() {
    UIGuildInfoPopup::Ask(mGuildId);
}

void UIScrollItemGuildRecommend::OnButtonCancel() {
    RequestGuildCancel(mGuildId, {});
}

} // namespace game
