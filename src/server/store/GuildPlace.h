#pragma once

#include "game/frame/Game.h"

namespace server {

/// A member's place in a guild, or a player's wish for one. Nobody has two.
struct GuildPlace {
    int64_t userKey = 0;
    int64_t guildId = 0;
    bool isMember = false;
    int64_t since = 0; ///< Unix seconds.
};

} // namespace server
