/*
 * Handles a player's wish to befriend another, named by a player key or by a social identity. The
 * target is resolved and checked first. Then the friendship is either made at once or left as an
 * invitation that waits for an answer.
 */
#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/Neighbours.h"
#include "server/Players.h"

namespace server {
namespace {

/// Empty if the request names a player of ours.
std::optional<Identity> SocialIdentityIn(const RQFriendRequestPacketBody& request) {
    // Text that is no number counts as 0, and 0 or less means that friendKey names the target
    // instead.
    const int64_t id = ParseNumber<int64_t>(request.facebook).value_or(0);
    return id > 0 ? std::optional(Identity{LoginType::Facebook, std::to_string(id)}) : std::nullopt;
}

Answer<RSFriendRequestPacketBody> AskForFriendship(Call& call, const RQFriendRequestPacketBody& request) {
    const int64_t userKey = call.account.userKey;
    const std::optional<Identity> identity = SocialIdentityIn(request);
    // Comes before HolderOf, so a refused try doesn't tell whether the identity has a holder.
    if (identity && !MayTryName(call, *identity, call.session->device)) return ResponseError::NOT_ALLOWED_ACCESS;
    const Meeting meeting = identity ? Meeting::Social : Meeting::InGame;
    const std::optional<int64_t> target =
        identity ? call.store.HolderOf(*identity) : ParseNumber<int64_t>(request.friendKey);
    if (!target || !call.store.ReadCard(*target)) return ResponseError::USER_NOT_FOUND;
    if (*target == userKey) return ResponseError::FRIEND_CANT_ADD_ME;
    // An invitation of the player's own that still waits counts as well, so asking twice doesn't
    // add a second.
    if (call.store.FriendOf(userKey, *target) || call.store.FindInvitation(userKey, *target, call.now))
        return ResponseError::ALREADY_FRIEND;

    // Who has invited the player has agreed already, and a neighbour always does.
    if (IsNeighbour(*target) || call.store.FindInvitation(*target, userKey, call.now)) {
        const ResponseError refusal = Befriend(call, userKey, *target, meeting);
        if (refusal != ResponseError::NONE) return refusal;
    } else if (std::ssize(call.store.InvitationsFrom(userKey, call.now, kMostInvitations)) == kMostInvitations) {
        // The query is capped at kMostInvitations, so a full result means the limit is reached.
        // Befriending at once isn't held to it.
        return ResponseError::TOO_MANY_INVITATIONS;
    } else {
        Invite(call, userKey, *target, meeting);
    }
    return RSFriendRequestPacketBody();
}

const Endpoint kEndpoint(AskForFriendship, Access::Player);

} // namespace
} // namespace server
