#pragma once

#include "game/frame/Game.h"

namespace server {

/// The key of a raid's boss is that of its guild, times this, and its day.
inline constexpr int64_t kDaysInRaidKeys = 100'000;
inline constexpr int64_t kRaidDaysKept = 7;

/// What one member has done to one boss.
struct RaidHits {
    int64_t bossKey = 0;
    int64_t userKey = 0;
    int damage = 0;
};

enum class RaidSide { Guild, Player };

/// The points that a guild or a player has won in a season.
struct RaidScore {
    int64_t season = 0; ///< The Unix time at which it ends.
    RaidSide side = RaidSide::Guild;
    int64_t id = 0;
    int64_t guildId = 0; ///< The one that a player last fought for.
    int points = 0;
};

} // namespace server
