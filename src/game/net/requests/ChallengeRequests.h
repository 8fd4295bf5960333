#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/ChallengeBodies.h"

namespace game {

/// With success the save has the player's rank and the top hundred.
Sent RequestChallengeLobby(Response<RSChallengeInfoBody> callback);
/// With success it has those around the player.
Sent RequestChallengeMyRank(Response<RSChallengeMyRankPacketBody> callback);

} // namespace game
