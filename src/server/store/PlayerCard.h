#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace server {

using namespace engine;

/// What players may see of each other, kept apart from the saves, so that a list of players reads none of those.
/// It is stored by its fields' names. Times are Unix seconds.
struct PlayerCard {
    int64_t userKey = 0;
    std::string name;
    int16_t avatar = 0;
    int16_t lastStage = 0; ///< The best cleared normal stage.
    int64_t lastSeen = 0;
    std::string country; ///< Two letters, or empty.
    // Cards from before these were kept know none. No list shows them.
    int64_t gold = -1;
    int64_t diamonds = -1;

    DESCRIBED(PlayerCard);
};

/// One player's side of a friendship. 0 is never.
struct Friendship {
    int64_t friendKey = 0;
    int64_t since = 0;
    int64_t sent = 0;     ///< When the player last sent a heart.
    int64_t received = 0; ///< When the friend's came; 0 once it is taken.
    int64_t facebook = 0; ///< The friend's id in the social network, if they met there.
    int64_t earlier = 0;  ///< When the heart before `received` came, if that wasn't taken either.
};

struct Invitation {
    int64_t from = 0;
    int64_t to = 0;
    int64_t time = 0;
    int64_t expire = 0;
    bool isSocial = false; ///< By an id of the social network.
};

} // namespace server
