/*
 * Gives a member the guild's chat, both messages and hearts.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"
#include "server/Neighbours.h"

namespace server {
namespace {

Answer<RSGuildChatAllPacketBody> ReadChat(Call& call, const RQGuildChatAllPacketBody& request) {
    if (!JoinedGuild(call, request.id)) return ResponseError::GUILD_NOT_MEMBER;
    // Comes before the chat is read, so the answer shows it as it stands afterwards.
    HelpByNeighbours(call, request.id);
    GuildChat chat = ReadGuildChat(call, request.id);
    return RSGuildChatAllPacketBody{request.id, std::move(chat.messages), std::move(chat.hearts)};
}

const Endpoint kEndpoint(ReadChat, Access::Player);

} // namespace
} // namespace server
