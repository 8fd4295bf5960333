/*
 * Drives many players from one thread against a server on a loopback port and measures how long
 * their uploads take. `Join` brings them in by groups and compares the downloaded gold with what
 * earlier runs had confirmed; `Upload` then sends on a fixed timetable and collects answers
 * through epoll. Both rest on `sentGold` and `confirmedGold` of a player, which differ exactly
 * while an upload is unanswered. `Join` must come before `Upload`, as it opens the sockets, and
 * may come again, for example after the server has restarted.
 */
#include "support/ServerLoad.h"

#include "game/protocol/SaveBodies.h"
#include "support/RawSocket.h"

#include <sys/epoll.h>
#include <sys/resource.h>
#include <unistd.h>

namespace game {
namespace {

constexpr double kPatience = 30;
constexpr double kPingSeconds = 3;
constexpr size_t kJoiningAtOnce = 250;

RQCacheUploadAllPacket SeasonedSave(AllTabs tabs) {
    tabs.stage.emplace();
    // Stages 10001 to 10100 make 100 entries, each with grade 3.
    for (int16_t stage = 10001; stage <= 10100; ++stage) tabs.stage->stages.push_back({stage, 3});
    return {std::move(tabs)};
}

/// What a won stage changes.
RQCacheChangeUploadPacket Win(int64_t gold) {
    // The quantity runs through 0 to 4 as gold rises, so that the item tab changes from one win to
    // the next: gold 7 gives 2.
    return {.items = {{{.itemId = 1011, .quantity = gold % 5}}},
            .heart = HeartTabData{.heart = 5, .exp = gold},
            .gold = GoldTabData{.gold = gold},
            .star = StarTabData{.star = 9, .finalStage = 10100},
            .stages = {{{10100, 3}}}};
}

} // namespace

ServerLoad::ServerLoad(int playerCount) {
    rlimit descriptors{};
    getrlimit(RLIMIT_NOFILE, &descriptors);
    // Each player holds a socket, so the soft limit on open descriptors is raised to the hard one.
    descriptors.rlim_cur = descriptors.rlim_max;
    setrlimit(RLIMIT_NOFILE, &descriptors);
    for (int i = 0; i < playerCount; ++i) mPlayers.push_back({WirePlayer(fmt::format("device{}", i))});
}

Result<> ServerLoad::Join(uint16_t port) {
    // 600 players come as groups of 250, 250 and 100, each of which is finished before the next
    // connects.
    for (size_t first = 0; first < mPlayers.size(); first += kJoiningAtOnce) {
        const size_t count = std::min(kJoiningAtOnce, mPlayers.size() - first);
        if (Result<> joined = Join(std::span(mPlayers).subspan(first, count), port); !joined) return joined;
    }
    return {};
}

Result<> ServerLoad::Join(std::span<Player> players, uint16_t port) {
    for (Player& player : players) {
        std::unique_ptr<RawSocket> socket = RawSocket::ToGame(port);
        // The descriptor is noted before the socket is handed over, because `Upload` needs it for
        // epoll.
        player.descriptor = socket->Descriptor();
        player.wire.Use(std::move(socket));
        player.wire.patience = kPatience;
    }
    // Each step is sent for the whole group before the first answer is read, so the server has the
    // group's requests at once.
    for (Player& player : players) player.wire.SendLogin();
    for (Player& player : players) {
        if (player.wire.ReceiveLogin().code != ResponseError::NONE) return Fail("{} can't log in.", player.wire.udid);
        player.wire.Send(RQCacheDownloadAllPacket());
    }

    std::vector<Player*> newcomers;
    for (Player& player : players) {
        const auto [code, tabs] = player.wire.Receive<RSCacheDownloadAllPacket>();
        if (code != ResponseError::NONE) return Fail("{} can't download.", player.wire.udid);
        // No confirmed gold yet marks a player who joins for the first time and has to upload the
        // 100 stages.
        if (player.confirmedGold == 0) {
            player.wire.Send(SeasonedSave(tabs));
            // The upload's answer is read in a loop of its own below, after the whole group has
            // sent.
            newcomers.push_back(&player);
        } else if (tabs.gold.gold != player.confirmedGold && tabs.gold.gold != player.sentGold) {
            return Fail("{} has {} gold, but {} was confirmed.", player.wire.udid, tabs.gold.gold,
                        player.confirmedGold);
        }
        // An upload may have been stored though its answer was lost, so the server's gold may
        // equal either number. With 7 confirmed and 8 sent, 7 and 8 pass. Setting both to what was
        // found ends the waiting.
        player.confirmedGold = player.sentGold = tabs.gold.gold;
    }
    for (Player* player : newcomers) {
        if (player->wire.Receive<RSCacheAllUploadPacket>().code != ResponseError::NONE)
            return Fail("{} can't upload.", player->wire.udid);
    }
    return {};
}

std::vector<double> ServerLoad::Upload(double perSecond, double seconds, const std::function<void()>& atTheEnd) {
    const int watcher = epoll_create1(EPOLL_CLOEXEC);
    for (Player& player : mPlayers) {
        player.wire.patience = 0;
        // epoll hands this pointer back with the event, so `mPlayers` must not grow or move while
        // the watcher is in use.
        epoll_event readable{.events = EPOLLIN, .data = {.ptr = &player}};
        epoll_ctl(watcher, EPOLL_CTL_ADD, player.descriptor, &readable);
    }
    const auto now = [start = std::chrono::steady_clock::now()] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };

    std::vector<double> durations;
    const auto takeAnswers = [&] {
        std::array<epoll_event, 256> events{};
        const int count = std::max(0, epoll_wait(watcher, events.data(), events.size(), 1));
        for (const epoll_event& event : std::span(events).first(count)) {
            Player& player = *static_cast<Player*>(event.data.ptr);
            const bool isConfirmed = player.wire.Receive<RSCacheChangeUploadPacket>().code == ResponseError::NONE;
            // epoll reports a closed socket as readable again and again, which would keep the loop
            // spinning.
            if (player.wire.isClosed) epoll_ctl(watcher, EPOLL_CTL_DEL, player.descriptor, nullptr);
            if (!isConfirmed) continue;
            player.confirmedGold = player.sentGold;
            durations.push_back(now() - player.due);
        }
    };

    // 3000 players who ping every 3 seconds make 1000 pings a second, spread evenly over the
    // players.
    const double pingsPerSecond = static_cast<double>(mPlayers.size()) / kPingSeconds;
    for (double uploads = 0, pings = 0; now() < seconds; takeAnswers()) {
        for (const double due = now() * pingsPerSecond; pings < due; ++pings)
            mPlayers[static_cast<size_t>(pings) % mPlayers.size()].wire.link->Send(std::string(kPingFrame));
        // At 100 uploads a second, 50 are due after half a second. If the loop was held up, it
        // sends the missing ones in one go.
        for (const double due = now() * perSecond; uploads < due; ++uploads) {
            Player& player = mPlayers[mNextPlayer++ % mPlayers.size()];
            // A player has at most one upload in flight. The turn of one who still waits is used
            // up without a sending, so the timetable goes on.
            if (player.IsWaiting()) continue;
            // Counted from the timetable and not from the sending: upload 50 at 100 a second is
            // due at 0.5, and if it is confirmed at 0.8 it took 0.3 seconds, the delay in this
            // loop included.
            player.due = uploads / perSecond;
            player.wire.Send(Win(++player.sentGold));
        }
    }
    if (atTheEnd) atTheEnd();
    // A closed connection brings no more answers, so waiting for it would use up the whole
    // patience.
    const auto awaitsAnswer = [](const Player& player) { return player.IsWaiting() && !player.wire.isClosed; };
    while (now() < seconds + kPatience && std::ranges::any_of(mPlayers, awaitsAnswer)) takeAnswers();
    close(watcher);
    return durations;
}

} // namespace game
