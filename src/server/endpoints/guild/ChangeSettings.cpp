/*
 * Lets the leader change the guild's memo, badge, language and terms of joining. The checks come
 * before the first field is set, so a refusal changes nothing.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildJoinChangePacketBody> ChangeSettings(Call& call, const RQGuildJoinChangePacketBody& request) {
    std::optional<GuildData> guild = LedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_LEADER;
    if (!HasBadgeAndLanguage(call.catalogue, request.badge, request.language)) return ResponseError::NOT_ALLOWED_ACCESS;
    const std::optional<std::string> memo = CleanGuildWords(request.memo);
    if (!memo) return ResponseError::GUILD_WORDS_UNFIT;
    // JoinGuild reads this: 0 or less admits players at once, anything above makes them wait for
    // approval.
    guild->joinType = request.joinType;
    guild->joinLv = request.joinLv;
    guild->memo = *memo;
    guild->badge = request.badge;
    guild->language = request.language;
    call.store.WriteGuild(*guild);
    return RSGuildJoinChangePacketBody();
}

const Endpoint kEndpoint(ChangeSettings, Access::Player);

} // namespace
} // namespace server
