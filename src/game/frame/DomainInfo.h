#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// One version of the app that the servers still serve.
struct Version {
    short isReview = 0; ///< 1 while the store reviews it.
    std::string version;
    std::string resource; ///< Where its content packages are.

    DESCRIBED(Version);
};

/// What the servers say about themselves. Times are Unix seconds.
struct DomainInfo {
    int state = 0;   ///< 0 announces maintenance.
    int timeout = 0; ///< Seconds for a request.
    int64_t beginDown = 0;
    int64_t endDown = 0;
    std::string service; ///< The game's host.
    std::string apk;
    std::string resource; ///< The content server.
    std::vector<Version> versions;
    short lastStage = 0;

    DESCRIBED(DomainInfo);
};

} // namespace game
