/*
 * Ties a proven identity to the caller's account. If another player holds it, nothing is changed
 * and the answer carries that player's stage and name, while kLinked in place of the stage says
 * that the identity is the caller's.
 */
#include "game/protocol/AccountBodies.h"
#include "server/Endpoint.h"
#include "server/Greetings.h"
#include "server/Identities.h"
#include "server/StageNumber.h"

namespace server {
namespace {

/// In place of a stage: the identity is the player's own now.
constexpr int16_t kLinked = -1;
constexpr size_t kMostIdentities = 20;

Answer<RSBAccountLinkPacketBody> Link(Call& call, const RQBAccountLinkPacket& request) {
    const auto identity = ProvenIdentity(request.link, request.uid, request.token, call.catalogue.signingKey);
    if (!identity) return ResponseError::NOT_VERIFIED_ACCOUNT;
    if (!MayTryName(call, *identity, call.session->device)) return ResponseError::NOT_ALLOWED_ACCESS;

    Account& account = call.account;
    const std::optional<int64_t> holder = call.store.HolderOf(*identity);
    if (holder == account.userKey) return RSBAccountLinkPacketBody{kLinked, account.name};
    if (holder) {
        const std::optional<AllTabs> theirs = call.store.ReadTabs(*holder);
        if (!theirs) return ResponseError::SYSTEM_ERROR;
        return RSBAccountLinkPacketBody{StageNumber(theirs->star.finalStage), theirs->user.name};
    }
    // Reached only for an identity that nobody holds, so one's own can be linked again even at the
    // limit. With 19 a twentieth is added; with 20 the request is refused.
    if (call.store.SocialIdentitiesOf(account.userKey).size() >= kMostIdentities)
        return ResponseError::NOT_ALLOWED_ACCESS;

    call.store.AddIdentity(account.userKey, *identity);
    account.linked = call.now;
    const std::vector<int>& reward = call.catalogue.contents.accountLinkReward;
    // Given once per account. A list without both item and count mails nothing and leaves the flag
    // unset, so a later link can still earn it.
    if (!account.hasLinkReward && reward.size() >= 2) {
        MailGift(call, call.catalogue.settings.linkRewardTitle, reward[0], reward[1]);
        account.hasLinkReward = true;
    }
    call.store.WriteAccount(account);
    return RSBAccountLinkPacketBody{kLinked, account.name};
}

const Endpoint kEndpoint(Link, Access::Player);

} // namespace
} // namespace server
