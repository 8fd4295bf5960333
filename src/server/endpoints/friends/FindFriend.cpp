/*
 * Looks up a player by name and answers with a few fields of the card. A name without a bearer and
 * a bearer without a card get the same refusal.
 */
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Identities.h"
#include "server/Players.h"

namespace server {
namespace {

Answer<RSFriendFindPacketBody> FindFriend(Call& call, const RQFriendFindPacketBody& request) {
    // Turned away before the store is searched.
    if (request.name.size() > kLongestWord) return ResponseError::USER_NOT_FOUND;
    const std::optional<int64_t> bearer = call.store.BearerOf(request.name);
    const std::optional<PlayerCard> card = bearer ? call.store.ReadCard(*bearer) : std::nullopt;
    if (!card) return ResponseError::USER_NOT_FOUND;
    return RSFriendFindPacketBody{card->avatar, card->userKey, card->name, card->lastStage, card->lastSeen};
}

const Endpoint kEndpoint(FindFriend, Access::Player);

} // namespace
} // namespace server
