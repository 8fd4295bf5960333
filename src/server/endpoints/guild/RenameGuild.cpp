/*
 * Gives a guild a new name at its leader's request, and answers with the name and the price.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// The game takes the price itself.
Answer<RSGuildNameChangePacketBody> RenameGuild(Call& call, const RQGuildNameChangePacketBody& request) {
    std::optional<GuildData> guild = LedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_LEADER;
    if (const ResponseError refusal = CheckGuildName(call, request.name, guild->id); refusal != ResponseError::NONE)
        return refusal;
    // Stored as requested, since CheckGuildName only gives a verdict, while CleanGuildWords gives
    // back the text to keep.
    guild->name = request.name;
    call.store.WriteGuild(*guild);
    const GuildPrice price = PriceOf(call.catalogue.contents.teamNameChangeCost);
    return RSGuildNameChangePacketBody{.changeName = guild->name, .gold = price.gold, .diamond = price.diamond};
}

const Endpoint kEndpoint(RenameGuild, Access::Player);

} // namespace
} // namespace server
