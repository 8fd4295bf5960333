/*
 * Settles a waiting friend invitation. Declining removes it; accepting passes both players on to
 * Befriend, whose refusal becomes the answer.
 */
#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Players.h"

namespace server {
namespace {

Answer<RSBFriendApprovePacketBody> AnswerInvitation(Call& call, const RQBFriendApprovePacketBody& request) {
    const int64_t userKey = call.account.userKey;
    const int64_t inviter = ParseNumber<int64_t>(request.friendKey).value_or(0);
    if (call.store.FriendOf(userKey, inviter)) return ResponseError::ALREADY_FRIEND;
    const std::optional<Invitation> invitation = call.store.FindInvitation(inviter, userKey, call.now);
    // Checked before approve is looked at, so declining an invitation that is no longer found gets
    // USER_NOT_FOUND too.
    if (!invitation || !call.store.ReadCard(inviter)) return ResponseError::USER_NOT_FOUND;

    // Only 0 declines; any other value accepts.
    if (request.approve == 0) {
        call.store.RemoveInvitation(inviter, userKey);
        return RSBFriendApprovePacketBody();
    }
    const ResponseError refusal =
        Befriend(call, userKey, inviter, invitation->isSocial ? Meeting::Social : Meeting::InGame);
    if (refusal != ResponseError::NONE) return refusal;
    return RSBFriendApprovePacketBody();
}

const Endpoint kEndpoint(AnswerInvitation, Access::Player);

} // namespace
} // namespace server
