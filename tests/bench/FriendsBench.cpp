#include "bench/Bench.h"
#include "game/protocol/FriendBodies.h"
#include "server/LocalServer.h"
#include "support/WirePlayer.h"

#include "app/Folders.h"

namespace game {
namespace {

constexpr int64_t kAccounts = 100'000;
constexpr int64_t kFriends = 30;

/// Every request about friends, with so many accounts stored on a disk. No request may read a whole table.
BENCH(friends) {
    const TemporaryFolder data;
    constexpr int64_t kNow = 1'803'895'200'000;
    const auto server = *server::LocalServer::Make(
        {.content = app::ContentFolders(), .dataFolder = data.Where(), .clock = [] { return kNow; }});
    WirePlayer player("bench-device");
    player.Use(server->Connect(fmt::format("ws://here{}", server::kSocketPath)));
    player.LogIn();
    const int64_t me = player.envelope.userKey;
    server::Store& store = server->Stored();
    for (int64_t key = me + 1; key <= me + kAccounts; ++key) {
        store.WriteCard({.userKey = key, .name = std::to_string(key), .lastSeen = 1'700'000'000 + key});
        store.ReserveName(key, std::to_string(key));
        for (int64_t each = 1; each <= 3; ++each) {
            store.AddFriend(key, {.friendKey = key + each});
            store.AddInvitation({key, key - each, key, 4'000'000'000});
        }
        if (key <= me + kFriends) {
            store.AddFriend(key, {.friendKey = me});
            store.AddFriend(me, {.friendKey = key});
        }
    }
    if (!store.Flush()) return bench::AtLeast("friends/accounts", 0, kAccounts);

    double slowest = 0;
    const auto measure = [&]<class Body>(const auto& request, Body) {
        const auto start = std::chrono::steady_clock::now();
        const auto answer = player.Ask<Body>(request);
        const double taken =
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        slowest = std::max(slowest, answer.code == ResponseError::NONE ? taken : 1e9);
    };
    const std::string oneFriend = std::to_string(me + 1);
    const std::string stranger = std::to_string(me + kAccounts / 2);
    measure(RQFriendAllPacketBody(), RSFriendAllPacketBody());
    measure(RQFriendRecommendPacketBody(), RSFriendRecommendPacketBody());
    measure(RQFriendFindPacketBody{stranger}, RSFriendFindPacketBody());
    measure(RQFriendRequestPacketBody{stranger, "0"}, RSFriendRequestPacketBody());
    measure(RQFriendInfo{stranger}, RSFriendInfo());
    measure(RQBFriendHeartSendPacketBody{"0"}, RSBFriendHeartSendPacketBody());
    measure(RQBFriendDeletePacketBody{{oneFriend}}, RSBFriendDeletePacketBody());
    bench::AtMost("friends/slowest-request-milliseconds", slowest, 5);
}

} // namespace
} // namespace game
