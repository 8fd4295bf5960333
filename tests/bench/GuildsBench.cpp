#include "bench/Bench.h"
#include "game/protocol/GuildBodies.h"
#include "server/LocalServer.h"
#include "support/WirePlayer.h"

#include "app/Folders.h"

namespace game {
namespace {

constexpr int64_t kAccounts = 100'000;
constexpr int64_t kMembers = 20;
constexpr int kLines = 200;

/// Every frequent request about guilds, with all those accounts in guilds, and a full chat in one. No request may read
/// a whole table.
BENCH(guilds) {
    const TemporaryFolder data;
    const auto server = *server::LocalServer::Make({.content = app::ContentFolders(), .dataFolder = data.Where()});
    server->Content().contents.teamStart = 0;
    server->Content().contents.teamMemberLimit = kMembers + 1;
    WirePlayer player("bench-device");
    player.Use(server->Connect(fmt::format("ws://here{}", server::kSocketPath)));
    player.LogIn();
    const int64_t me = player.envelope.userKey;
    server::Store& store = server->Stored();
    int64_t guild = 0;
    for (int64_t i = 0; i < kAccounts; ++i) {
        const int64_t key = me + 1 + i;
        store.WriteCard({.userKey = key, .name = std::to_string(key), .lastSeen = 1'700'000'000 + key});
        if (i % kMembers == 0) guild = store.AddGuild({.name = std::to_string(key), .leader = key});
        store.SetGuildPlace({key, guild, true, i});
    }
    for (int i = 0; i < kLines; ++i)
        store.AddGuildLine(guild, {.userKey = me + kAccounts, .name = "Somebody", .msg = std::string(50, 'x')});
    if (!store.Flush()) return bench::AtLeast("guilds/accounts", 0, kAccounts);

    double slowest = 0;
    const auto measure = [&]<class Body>(const auto& request, Body) {
        const auto start = std::chrono::steady_clock::now();
        const auto answer = player.Ask<Body>(request);
        const double taken =
            std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
        slowest = std::max(slowest, answer.code == ResponseError::NONE ? taken : 1e9);
    };
    measure(RQGuildRecommendPacketBody(), RSGuildRecommendPacketBody());
    measure(RQGuildFindPacketBody{std::to_string(me + 1)}, RSGuildFindPacketBody());
    measure(RQGuildGetInfoPacketBody{guild}, RSGuildGetInfoPacketBody());
    measure(RQGuildRequestPacketBody{.id = guild}, RSGuildRequestPacketBody());
    measure(RQGuildChatAllPacketBody{guild}, RSGuildChatAllPacketBody());
    measure(RQGuildChatSendPacketBody{guild, "Hello", static_cast<int16_t>(GuildChatType::MESSAGE)},
            RSGuildChatSendPacketBody());
    measure(RQGuildChatSendPacketBody{guild, "", static_cast<int16_t>(GuildChatType::HEART)},
            RSGuildChatSendPacketBody());
    measure(RQGuildWithdrawPacketBody(), RSGuildWithdrawPacketBody());
    measure(RQGuildCreatePacketBody{.name = "The Attic"}, RSGuildCreatePacketBody());
    const int64_t own = player.Ask<RSGuildGetInfoPacketBody>(RQGuildGetInfoPacketBody()).body.departmentData->id;
    measure(RQGuildNameChangePacketBody{own, "The Cellar"}, RSGuildNameChangePacketBody());
    measure(RQGuildDefusePacketBody{own}, RSGuildDefusePacketBody());
    bench::AtMost("guilds/slowest-request-milliseconds", slowest, 5);
}

} // namespace
} // namespace game
