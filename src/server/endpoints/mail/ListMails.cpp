/*
 * MailRankingPrizes runs before the mailbox is read, so whatever it mails is already in this
 * answer and in its count.
 */
#include "game/protocol/MailBodies.h"
#include "server/Endpoint.h"
#include "server/Parcels.h"
#include "server/Ranking.h"

namespace server {
namespace {

Answer<RSMailListPacketBody> ListMails(Call& call, const RQMailListPacketBody&) {
    MailRankingPrizes(call);
    const std::vector<Mail> mails = ReadMailbox(call);
    return RSMailListPacketBody{static_cast<int>(mails.size()), mails};
}

const Endpoint kEndpoint(ListMails, Access::Player);

} // namespace
} // namespace server
