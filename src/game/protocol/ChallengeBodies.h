#pragma once

#include "game/protocol/PacketBody.h"
#include "game/protocol/PlayerRecords.h"

namespace game {

struct RQChallengeInfoBody {
    static constexpr std::string_view kApi = "api/challenge/lobby";

    DESCRIBED(RQChallengeInfoBody);
};

struct RSChallengeInfoBody {
    int16_t finalStage = 0; ///< This and the trophies the game knows better itself.
    int trophy = 0;
    int rank = 0;       ///< 0 without a trophy.
    int64_t season = 0; ///< The end of the week.
    std::vector<RankData> top100;

    DESCRIBED(RSChallengeInfoBody);
};

struct RQChallengeMyRankPacketBody {
    static constexpr std::string_view kApi = "api/challenge/myrank";

    DESCRIBED(RQChallengeMyRankPacketBody);
};

struct RSChallengeMyRankPacketBody {
    std::vector<RankData> myRank; ///< The player, and those around.

    DESCRIBED(RSChallengeMyRankPacketBody);
};

} // namespace game
