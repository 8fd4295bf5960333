#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

bool IsInvitedAlready(Call& call, int64_t userKey, std::string_view guildId) {
    return std::ranges::any_of(call.store.Mailbox(userKey, call.now), [&](const Mail& mail) {
        return MailType{mail.type} == MailType::INVITE_GUILD && mail.sender == call.account.userKey &&
               mail.content == guildId;
    });
}

/// Members invite their friends.
Answer<RSGuildInvitePacketBody> InviteToGuild(Call& call, const RQGuildInvitePacketBody& request) {
    const std::optional<GuildData> guild = JoinedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_MEMBER;
    const int64_t whom = request.inviteuserKey;
    if (!call.store.FriendOf(call.account.userKey, whom)) return ResponseError::NO_FRIEND_REQUEST;
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(whom);
    if (place && place->isMember) return ResponseError::GUILD_ALREADY_JOINED;
    if (!HasRoom(call, *guild)) return ResponseError::GUILD_FULL;
    const std::string guildId = std::to_string(guild->id);
    if (IsInvitedAlready(call, whom, guildId)) return RSGuildInvitePacketBody();

    Mail mail = GuildMail(call, MailType::INVITE_GUILD, call.catalogue.settings.guildInvitationTitle);
    mail.sender = call.account.userKey;
    mail.content = guildId;
    call.store.AddMail(whom, mail);
    return RSGuildInvitePacketBody();
}

const Endpoint kEndpoint(InviteToGuild, Access::Player);

} // namespace
} // namespace server
