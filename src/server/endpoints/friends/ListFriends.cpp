/*
 * Gathers what the player needs to see about friends: the friends themselves, the invitations sent
 * and received, and the hearts sent today. VisitByNeighbours goes first, so the lists are read
 * after it.
 */
#include "game/protocol/FriendBodies.h"
#include "server/Endpoint.h"
#include "server/Neighbours.h"
#include "server/Players.h"

namespace server {
namespace {

Answer<RSFriendAllPacketBody> ListFriends(Call& call, const RQFriendAllPacketBody&) {
    VisitByNeighbours(call);

    const Account& account = call.account;
    RSFriendAllPacketBody answer;
    // Less kDaySeconds this is the start of today, the earliest time given to a heart below. With
    // an end of 200000 and a day of 86400, a heart of 100000 is reported as 113600.
    answer.hsRefresh = EndOfToday(account, call.now);
    // The stored count isn't cleared at midnight. One from an earlier day reads as 0 here, and
    // SendHeart starts it anew.
    answer.hsCnt = static_cast<int16_t>(IsToday(account, account.heartTime, call.now) ? account.heartsSent : 0);
    for (const Friendship& friendship : call.store.FriendsOf(account.userKey)) {
        std::optional<FriendData> data = FriendDataOf(call, friendship.friendKey);
        if (!data) continue;
        data->time = friendship.since;
        data->sent = friendship.sent;
        // The game lets only today's be taken, so one of yesterday's counts as come at midnight.
        if (const int64_t heart = HeartToTake(account, friendship, call.now); heart != 0)
            data->received = std::max(heart, answer.hsRefresh - kDaySeconds);
        data->facebook = friendship.facebook;
        answer.friends.push_back(std::move(*data));
    }
    // Serves both lists; whom is the other side, so the receiver of a sent invitation and the
    // sender of a received one.
    const auto add = [&](std::vector<FriendData>& list, int64_t whom, const Invitation& invitation) {
        std::optional<FriendData> data = FriendDataOf(call, whom);
        if (!data) return;
        data->time = invitation.time;
        // The social id is given only for an invitation made through one.
        data->facebook = invitation.isSocial ? SocialIdOf(call.store, whom) : 0;
        data->expire = invitation.expire;
        list.push_back(std::move(*data));
    };
    for (const Invitation& invitation : call.store.InvitationsFrom(account.userKey, call.now, kMostInvitations))
        add(answer.requests, invitation.to, invitation);
    const int mostInvitations = call.catalogue.contents.friendInviteReceiveMax;
    for (const Invitation& invitation : call.store.InvitationsTo(account.userKey, call.now, mostInvitations))
        add(answer.receives, invitation.from, invitation);
    return answer;
}

const Endpoint kEndpoint(ListFriends, Access::Player);

} // namespace
} // namespace server
