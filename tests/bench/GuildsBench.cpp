/*
 * Fills a store with guilds, members, raid points and one long chat, then leads a single player
 * through the guild and raid requests and keeps the slowest time of each kind. The requests form
 * one story: the player joins a full guild, fights and chats there, leaves, founds a guild, runs
 * it, hands it over and founds another. Each step relies on the state left by those before it, and
 * direct writes to the store supply what other players would have done.
 */
#include "bench/Bench.h"
#include "bench/SlowestRequest.h"
#include "game/protocol/GuildBodies.h"
#include "game/protocol/RaidBodies.h"
#include "server/LocalServer.h"
#include "server/Neighbours.h"

#include "game/packages/Folders.h"

namespace game {
namespace {

// In seconds; the server's clock is given the same moment in milliseconds.
constexpr int64_t kNow = 1'803'895'200;
constexpr int64_t kAccounts = 100'000;
constexpr int64_t kMembers = 20;
constexpr int kLines = 200;

/// Every request about guilds and raids, with all those accounts in guilds that have fought this season, and a full
/// chat in one. No request may read a whole table.
BENCH(guilds) {
    const TemporaryFolder data;
    const auto server = *server::LocalServer::Make(
        {.content = ContentFolders(), .dataFolder = data.Where(), .clock = [] { return kNow * 1000; }});
    server->Content().contents.teamStart = 0;
    // One more than the 20 members each guild is given, which leaves a place for the player.
    server->Content().contents.teamMemberLimit = kMembers + 1;
    server::Store& store = server->Stored();
    server::SettleNeighbours(store, server::Neighbours::Yes, kNow);
    WirePlayer player("bench-device");
    player.Use(server->Connect(fmt::format("ws://here{}", server::kSocketPath)));
    player.LogIn();
    const int64_t me = player.envelope.userKey;
    // Raid points are stored under the season's end, so it has to be asked for before the accounts
    // are written.
    const int64_t season = player.Ask<RSRaidListPacketBody>(RQRaidListPacketBody()).body.end;
    int64_t guild = 0;
    for (int64_t i = 0; i < kAccounts; ++i) {
        const int64_t key = me + 1 + i;
        // Runs from 1 to 1000 and starts again: account 999 has 1000 points, account 1000 has 1.
        // Each score is thus shared by 100 accounts.
        const auto points = static_cast<int>(1 + i % 1000);
        store.WriteCard({.userKey = key, .name = std::to_string(key), .lastSeen = 1'700'000'000 + key});
        // Accounts 0, 20, 40 and so on each found a guild and lead it, and the 19 after them join
        // it. That makes 5,000 guilds.
        if (i % kMembers == 0) {
            guild = store.AddGuild({.name = std::to_string(key), .leader = key});
            store.AddRaidPoints({season, server::RaidSide::Guild, guild, guild, points});
        }
        store.SetGuildPlace({key, guild, true, i});
        store.AddRaidPoints({season, server::RaidSide::Player, key, guild, points});
    }
    for (int i = 0; i < kLines; ++i)
        store.AddGuildLine(guild, {.userKey = me + kAccounts, .name = "Somebody", .msg = std::string(50, 'x')});
    // As 0 accounts miss the minimum, a failed write fails the bench.
    if (!store.Flush()) return bench::AtLeast("guilds/accounts", 0, kAccounts);

    bench::SlowestRequest guilds(player);
    guilds.Ask<RSGuildRecommendPacketBody>(RQGuildRecommendPacketBody());
    guilds.Ask<RSGuildFindPacketBody>(RQGuildFindPacketBody{std::to_string(me + 1)});
    guilds.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{.id = guild});

    store.SetGuildPlace({me, guild, true}); // As if for long, so that there is a boss to be rewarded for.
    // Kept apart from the guild requests, so that each group is held to its own limit.
    bench::SlowestRequest raids(player);
    // The log and the reward below are asked for this same boss, the last in the list.
    const int64_t boss = raids.Ask<RSRaidListPacketBody>(RQRaidListPacketBody()).raidbosss.back().bossKey;
    raids.Ask<RSRaidBossLogPacketBody>(RQRaidBossLogPacketBody{boss});
    raids.Ask<RSRaidRewardPacketBody>(RQRaidRewardPacketBody{.bossKey = boss});
    raids.Ask<RSRaidRankListPacketBody>(RQRaidRankListPacketBody());
    bench::AtMost("raids/slowest-request-milliseconds", raids.milliseconds, 5);

    guilds.Ask<RSGuildGetInfoPacketBody>(RQGuildGetInfoPacketBody{guild});
    guilds.Ask<RSGuildChatAllPacketBody>(RQGuildChatAllPacketBody{guild});
    const auto message = static_cast<int16_t>(GuildChatType::MESSAGE);
    guilds.Ask<RSGuildChatSendPacketBody>(RQGuildChatSendPacketBody{guild, "Hello", message});
    const auto heart = static_cast<int16_t>(GuildChatType::HEART);
    guilds.Ask<RSGuildChatSendPacketBody>(RQGuildChatSendPacketBody{guild, "", heart});
    // The request for help names a line by its sender and time, so both must match the ones
    // written here.
    store.AddGuildLine(guild, {.userKey = me + kAccounts, .type = heart, .time = 7});
    guilds.Ask<RSGuildHeartHelpPacketBody>(RQGuildHeartHelpPacketBody{guild, me + kAccounts, 7});
    // Leaves the big guild before founding one.
    guilds.Ask<RSGuildWithdrawPacketBody>(RQGuildWithdrawPacketBody());

    const int64_t own = guilds.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "The Attic"}).departmentId;
    // A place without the true is still a request to join: me + 1 is there to be approved and me +
    // 2 to be refused, while me + 3 is a member from the start.
    store.SetGuildPlace({me + 1, own});
    store.SetGuildPlace({me + 2, own});
    store.SetGuildPlace({me + 3, own, true});
    store.RemoveGuildPlace({me + 4, guild});
    store.AddFriend(me, {.friendKey = me + 4});
    guilds.Ask<RSGuildApprovePacketBody>(RQGuildApprovePacketBody{own, me + 1});
    guilds.Ask<RSGuildRefusePacketBody>(RQGuildRefusePacketBody{own, me + 2});
    guilds.Ask<RSGuildInvitePacketBody>(RQGuildInvitePacketBody{own, me + 4});
    // Comes after the approval, which made me + 1 a member who can be dismissed.
    guilds.Ask<RSGuildFiredPacketBody>(RQGuildFiredPacketBody{own, {me + 1}});
    guilds.Ask<RSGuildJoinChangePacketBody>(RQGuildJoinChangePacketBody{.id = own, .joinType = 1});
    guilds.Ask<RSGuildNoticeChangePacketBody>(RQGuildNoticeChangePacketBody{own, "Hello"});
    guilds.Ask<RSGuildNameChangePacketBody>(RQGuildNameChangePacketBody{own, "The Cellar"});
    // The guild goes to me + 3 before the player leaves it with the next request.
    guilds.Ask<RSGuildDelegationPacketBody>(RQGuildDelegationPacketBody{me + 3});
    guilds.Ask<RSGuildWithdrawPacketBody>(RQGuildWithdrawPacketBody());
    // Asks to join the guild just left, so that there is a request to cancel.
    guilds.Ask<RSGuildRequestPacketBody>(RQGuildRequestPacketBody{.id = own});
    guilds.Ask<RSGuildCancelPacketBody>(RQGuildCancelPacketBody{own});
    const auto invitation = static_cast<int16_t>(MailType::INVITE_GUILD);
    // The mail carries the guild's key as text, while the request below names only the mail. It
    // expires far beyond the server's fixed clock.
    const Mail mail = store.AddMail(me, {.type = invitation, .expire = kNow * 2, .content = std::to_string(own)});
    guilds.Ask<RSGuildInviteInfoPacketBody>(RQGuildInviteInfoPacketBody{mail.id});
    // Founded only to be given to the last request, which needs a guild of the player's own.
    const int64_t last = guilds.Ask<RSGuildCreatePacketBody>(RQGuildCreatePacketBody{.name = "The Loft"}).departmentId;
    guilds.Ask<RSGuildDefusePacketBody>(RQGuildDefusePacketBody{last});
    bench::AtMost("guilds/slowest-request-milliseconds", guilds.milliseconds, 5);
}

} // namespace
} // namespace game
