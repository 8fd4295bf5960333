#pragma once

#include "support/WirePlayer.h"

namespace game {

/// Many players on real loopback sockets. Each has 100 stages in the save, and uploads a little more gold each time.
class ServerLoad {
public:
    explicit ServerLoad(int playerCount);

    /// All connect, log in and download. Fails if one is refused, or finds an upload missing that was confirmed.
    Result<> Join(uint16_t port);

    /// The players upload in turn, on time however slow the server is, and each pings as a game does. `atTheEnd` is
    /// called in mid-flight. Answers the seconds that each confirmed upload took from when it was due.
    std::vector<double> Upload(double perSecond, double seconds, const std::function<void()>& atTheEnd = {});

private:
    struct Player {
        WirePlayer wire;
        int descriptor = -1;
        int64_t confirmedGold = 0;
        int64_t sentGold = 0;
        double due = 0;

        bool IsWaiting() const { return sentGold != confirmedGold; }
    };

    static Result<> Join(std::span<Player> players, uint16_t port);

    std::vector<Player> mPlayers;
    size_t mNextPlayer = 0;
};

} // namespace game
