/*
 * Founds a guild with the player as its leader and first member, and answers with its id and
 * price. The checks come before the first write, so a refusal leaves no half-made guild.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// The game takes the price itself.
Answer<RSGuildCreatePacketBody> FoundGuild(Call& call, const RQGuildCreatePacketBody& request) {
    const int64_t userKey = call.account.userKey;
    // An application is a place as well, so it has to be cancelled first.
    if (call.store.GuildPlaceOf(userKey)) return ResponseError::GUILD_ALREADY_JOINED;
    if (!HasStageFor(call, 0)) return ResponseError::GUILD_STAGE_TOO_LOW;
    // There is no guild yet, so 0 is passed where RenameGuild passes the guild's own id.
    if (const ResponseError refusal = CheckGuildName(call, request.name, 0); refusal != ResponseError::NONE)
        return refusal;
    if (!HasBadgeAndLanguage(call.catalogue, request.badge, request.language)) return ResponseError::NOT_ALLOWED_ACCESS;
    const std::optional<std::string> memo = CleanGuildWords(request.memo);
    if (!memo) return ResponseError::GUILD_WORDS_UNFIT;

    const int64_t id = call.store.AddGuild({.name = request.name,
                                            .badge = request.badge,
                                            .leader = userKey,
                                            .memo = *memo,
                                            .joinLv = request.joinLv,
                                            .joinType = request.joinType,
                                            .language = request.language});
    // Naming the leader in the guild isn't enough: membership is read from places, and without
    // this one the founder could found another guild.
    call.store.SetGuildPlace({userKey, id, true, call.now});
    const GuildPrice price = PriceOf(call.catalogue.contents.teamMakeCost);
    return RSGuildCreatePacketBody{.gold = price.gold, .diamond = price.diamond, .departmentId = id};
}

const Endpoint kEndpoint(FoundGuild, Access::Player);

} // namespace
} // namespace server
