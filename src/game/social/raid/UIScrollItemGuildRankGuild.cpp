/*
 * Fills a guild's row in the rankings: the base takes rank, points and tap, and the guild summary
 * the rest. One's own guild is recognised by its id.
 */
#include "game/social/raid/UIScrollItemGuildRankGuild.h"

#include "engine/core/Describe.h"
#include "game/social/guild/GuildManager.h"
#include "game/social/guild/UIGuildSummary.h"

namespace game {

DESCRIBE(UIScrollItemGuildRankGuild) {
    FIELD(mGuild);
}

void UIScrollItemGuildRankGuild::SetInfo(const GuildRankData& guild, OnDetail onDetail) {
    SetRow(guild.rank, guild.point, GuildManager::Instance()->IsMyGuild(guild.id), std::move(onDetail));
    mGuild->Show(guild);
}

} // namespace game
