#pragma once

#include "game/tables/RowRef.h"

namespace game {

struct ChallengeRankingRward;

/// What the week's end brings to this rank: all beyond the table's last row get that one. Null without any.
RowRef<ChallengeRankingRward> GetRankingReward(int ranking);

} // namespace game
