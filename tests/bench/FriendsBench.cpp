/*
 * Fills a server's store with many accounts that have friends and invitations, then sends it each
 * kind of friend request as one logged-in player and keeps the slowest time. Some requests need a
 * row that the store must get first, so their order matters.
 */
#include "bench/Bench.h"
#include "bench/SlowestRequest.h"
#include "game/protocol/FriendBodies.h"
#include "server/LocalServer.h"

#include "game/packages/Folders.h"

namespace game {
namespace {

constexpr int64_t kAccounts = 100'000;
constexpr int64_t kFriends = 30;

/// Every request about friends, with so many accounts stored on a disk. No request may read a whole table.
BENCH(friends) {
    const TemporaryFolder data;
    // Milliseconds, and standing still. The store counts hearts in seconds, hence the division by
    // 1000 below.
    constexpr int64_t kNow = 1'803'895'200'000;
    const auto server = *server::LocalServer::Make(
        {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [] { return kNow; }});
    WirePlayer player("bench-device");
    player.Use(server->Connect(fmt::format("ws://here{}", server::kSocketPath)));
    player.LogIn();
    const int64_t me = player.envelope.userKey;
    server::Store& store = server->Stored();
    for (int64_t key = me + 1; key <= me + kAccounts; ++key) {
        store.WriteCard({.userKey = key, .name = std::to_string(key), .lastSeen = 1'700'000'000 + key});
        store.ReserveName(key, std::to_string(key));
        // Makes 300,000 friendships and as many invitations, so reading a whole table would show
        // in the time.
        for (int64_t each = 1; each <= 3; ++each) {
            store.AddFriend(key, {.friendKey = key + each});
            store.AddInvitation({key, key - each, key, 4'000'000'000});
        }
        // The first 30 accounts and the player are friends in both directions.
        if (key <= me + kFriends) {
            store.AddFriend(key, {.friendKey = me});
            store.AddFriend(me, {.friendKey = key});
        }
    }
    // A failed write is reported as 0 accounts, which misses the minimum and fails the bench.
    if (!store.Flush()) return bench::AtLeast("friends/accounts", 0, kAccounts);

    bench::SlowestRequest friends(player);
    const std::string oneFriend = std::to_string(me + 1);
    // Halfway through the accounts, so well outside the player's 30 friends.
    const std::string stranger = std::to_string(me + kAccounts / 2);
    friends.Ask<RSFriendAllPacketBody>(RQFriendAllPacketBody());
    friends.Ask<RSFriendRecommendPacketBody>(RQFriendRecommendPacketBody());
    friends.Ask<RSFriendFindPacketBody>(RQFriendFindPacketBody{stranger});
    friends.Ask<RSFriendRequestPacketBody>(RQFriendRequestPacketBody{stranger, "0"});
    friends.Ask<RSFriendInfo>(RQFriendInfo{stranger});
    friends.Ask<RSBFriendHeartSendPacketBody>(RQBFriendHeartSendPacketBody{"0"});
    // Puts a heart there for the next request to receive. It comes from a friend who is deleted
    // only afterwards.
    store.SendHeart(me + 1, me, kNow / 1000);
    friends.Ask<RSFriendHeartReceivePacketBody>(RQFriendHeartReceivePacketBody{.friendKey = oneFriend});
    friends.Ask<RSBFriendDeletePacketBody>(RQBFriendDeletePacketBody{{oneFriend}});
    // Account 31 is the first that isn't a friend yet, so there is an invitation to approve.
    store.AddInvitation({me + kFriends + 1, me, 0, 4'000'000'000});
    friends.Ask<RSBFriendApprovePacketBody>(RQBFriendApprovePacketBody{std::to_string(me + kFriends + 1), 1});
    bench::AtMost("friends/slowest-request-milliseconds", friends.milliseconds, 5);
}

} // namespace
} // namespace game
