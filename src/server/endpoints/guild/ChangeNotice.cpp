/*
 * Lets the leader replace the guild's notice.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

Answer<RSGuildNoticeChangePacketBody> ChangeNotice(Call& call, const RQGuildNoticeChangePacketBody& request) {
    std::optional<GuildData> guild = LedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_LEADER;
    const std::optional<std::string> notice = CleanGuildWords(request.notice);
    if (!notice) return ResponseError::GUILD_WORDS_UNFIT;
    // What is stored is the text CleanGuildWords gives back, not the one requested. The answer
    // carries it too, so the game shows what others will read.
    guild->notice = *notice;
    call.store.WriteGuild(*guild);
    return RSGuildNoticeChangePacketBody{guild->notice};
}

const Endpoint kEndpoint(ChangeNotice, Access::Player);

} // namespace
} // namespace server
