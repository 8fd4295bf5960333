/*
 * Lists the fields of the challenge packets by name; both requests have none, so their path says
 * it all.
 */
#include "game/protocol/ChallengeBodies.h"

#include "engine/core/Describe.h"

namespace game {

DESCRIBE(RQChallengeInfoBody) {}

DESCRIBE(RSChallengeInfoBody) {
    FIELD(finalStage);
    FIELD(trophy);
    FIELD(rank);
    FIELD(season);
    FIELD(top100);
}

DESCRIBE(RQChallengeMyRankPacketBody) {}

DESCRIBE(RSChallengeMyRankPacketBody) {
    FIELD(myRank);
}

} // namespace game
