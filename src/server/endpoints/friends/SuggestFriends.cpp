#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Players.h"

namespace server {
namespace {

/// The game shows any 20 of them, so those who came last don't fill the list.
constexpr int kMostSuggested = 100;

Answer<RSFriendRecommendPacketBody> SuggestFriends(Call& call, const RQFriendRecommendPacketBody&) {
    const int64_t userKey = call.account.userKey;
    RSFriendRecommendPacketBody answer;
    for (const PlayerCard& card : call.store.LatestCards(kMostSuggested)) {
        const bool isKnown = card.userKey == userKey || call.store.FriendOf(userKey, card.userKey) ||
                             call.store.FindInvitation(userKey, card.userKey, call.now) ||
                             call.store.FindInvitation(card.userKey, userKey, call.now);
        if (!isKnown) answer.friends.push_back(FriendDataOf(card));
    }
    return answer;
}

const Endpoint kEndpoint(SuggestFriends, Access::Player);

} // namespace
} // namespace server
