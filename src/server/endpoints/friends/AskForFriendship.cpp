#include "engine/core/Text.h"
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Neighbours.h"
#include "server/Players.h"

namespace server {
namespace {

/// Who is meant: a player, or the player behind an id of the social network.
std::optional<int64_t> TargetOf(Call& call, const RQFriendRequestPacketBody& request, Meeting& meeting) {
    const std::optional<int64_t> socialId = ParseNumber<int64_t>(request.facebook);
    if (socialId.value_or(0) <= 0) return ParseNumber<int64_t>(request.friendKey);
    meeting = Meeting::Social;
    return call.store.HolderOf({LoginType::Facebook, std::to_string(*socialId)});
}

Answer<RSFriendRequestPacketBody> AskForFriendship(Call& call, const RQFriendRequestPacketBody& request) {
    const int64_t userKey = call.account.userKey;
    Meeting meeting = Meeting::InGame;
    const std::optional<int64_t> target = TargetOf(call, request, meeting);
    if (!target || !call.store.ReadCard(*target)) return ResponseError::USER_NOT_FOUND;
    if (*target == userKey) return ResponseError::FRIEND_CANT_ADD_ME;
    if (call.store.FriendOf(userKey, *target) || call.store.FindInvitation(userKey, *target, call.now))
        return ResponseError::ALREADY_FRIEND;

    // Who has invited the player has agreed already, and a neighbour always does.
    if (IsNeighbour(*target) || call.store.FindInvitation(*target, userKey, call.now)) {
        const ResponseError refusal = Befriend(call, userKey, *target, meeting);
        if (refusal != ResponseError::NONE) return refusal;
    } else if (std::ssize(call.store.InvitationsFrom(userKey, call.now, kMostInvitations)) == kMostInvitations) {
        return ResponseError::TOO_MANY_INVITATIONS;
    } else {
        Invite(call, userKey, *target, meeting);
    }
    return RSFriendRequestPacketBody();
}

const Endpoint kEndpoint(AskForFriendship, Access::Player);

} // namespace
} // namespace server
