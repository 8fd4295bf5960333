#include "engine/core/Text.h"
#include "game/protocol/GuildBodies.h"
#include "server/Endpoint.h"
#include "server/Guilds.h"

namespace server {
namespace {

/// An invitation is read once. If its guild is gone, the answer holds none: a refusal would leave the mail where it is.
Answer<RSGuildInviteInfoPacketBody> ReadInvitation(Call& call, const RQGuildInviteInfoPacketBody& request) {
    const std::optional<Mail> mail = call.store.OpenMail(call.account.userKey, request.mailId, call.now);
    if (!mail || MailType{mail->type} != MailType::INVITE_GUILD) return ResponseError::MAIL_EXPIRED;
    call.store.DeleteMail(call.account.userKey, mail->id);

    const std::optional<PlayerCard> sender = call.store.ReadCard(mail->sender);
    return RSGuildInviteInfoPacketBody{.name = sender ? sender->name : "",
                                       .departmentData =
                                           SeenGuild(call, ParseNumber<int64_t>(mail->content).value_or(0))};
}

const Endpoint kEndpoint(ReadInvitation, Access::Player);

} // namespace
} // namespace server
