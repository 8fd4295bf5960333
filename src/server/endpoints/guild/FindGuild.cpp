/*
 * Looks up a guild by its name. A name that is too long or unknown gets an ordinary answer without
 * a guild, where FindFriend would refuse.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"
#include "server/Identities.h"

namespace server {
namespace {

Answer<RSGuildFindPacketBody> FindGuild(Call& call, const RQGuildFindPacketBody& request) {
    if (request.name.size() > kLongestWord) return RSGuildFindPacketBody();
    const std::optional<int64_t> id = call.store.FindGuild(request.name);
    return RSGuildFindPacketBody{id ? SeenGuild(call, *id) : std::nullopt};
}

const Endpoint kEndpoint(FindGuild, Access::Player);

} // namespace
} // namespace server
