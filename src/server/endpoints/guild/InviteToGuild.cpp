/*
 * Mails a friend an invitation to the player's guild. Once the checks have passed, an earlier
 * invitation in the friend's mailbox decides whether the mail is left, replaced or added.
 */
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// Members invite their friends. Of each member only the latest invitation waits, and none is added to a full mailbox.
Answer<RSGuildInvitePacketBody> InviteToGuild(Call& call, const RQGuildInvitePacketBody& request) {
    const std::optional<GuildData> guild = JoinedGuild(call, request.id);
    if (!guild) return ResponseError::GUILD_NOT_MEMBER;
    const int64_t whom = request.inviteuserKey;
    if (!call.store.FriendOf(call.account.userKey, whom)) return ResponseError::NO_FRIEND_REQUEST;
    const std::optional<GuildPlace> place = call.store.GuildPlaceOf(whom);
    // Someone who has merely applied to a guild can still be invited.
    if (place && place->isMember) return ResponseError::GUILD_ALREADY_JOINED;
    if (!HasRoom(call, *guild)) return ResponseError::GUILD_FULL;

    const std::string guildId = std::to_string(guild->id);
    const std::vector<Mail> waiting = call.store.Mailbox(whom, call.now);
    // Matched by sender, so invitations from other members stay.
    const auto earlier = std::ranges::find_if(waiting, [&](const Mail& mail) {
        return MailType{mail.type} == MailType::INVITE_GUILD && mail.sender == call.account.userKey;
    });
    // The same invitation still waits, so this succeeds without a second mail.
    if (earlier != waiting.end() && earlier->content == guildId) return RSGuildInvitePacketBody();
    // Deleting the old one makes room for the new, so only a mailbox without one has to be checked
    // for space.
    if (earlier != waiting.end()) call.store.DeleteMail(whom, earlier->id);
    else if (std::ssize(waiting) >= Store::kMostMails) return ResponseError::NOT_ALLOWED_ACCESS;

    Mail mail = GuildMail(call, MailType::INVITE_GUILD, call.catalogue.settings.guildInvitationTitle);
    mail.sender = call.account.userKey;
    // ReadInvitation turns this text back into the guild's id.
    mail.content = guildId;
    call.store.AddMail(whom, mail);
    return RSGuildInvitePacketBody();
}

const Endpoint kEndpoint(InviteToGuild, Access::Player);

} // namespace
} // namespace server
